/*
 * Checks how file URIs are turned into paths, taken apart and normalised, using in-memory files
 * whose home directory is /home/ann. The tables hold one input per row with its expected results,
 * and the last test covers the base service without a file system.
 */
import { expect, test } from 'vitest';
import { FileHandlingService } from '../../workbench/files/FileHandlingService';
import { straightenFileUri } from '../../workbench/files/straightenFileUri';
import { MemoryFiles } from './MemoryFiles';

const files = new MemoryFiles();

// Home is matched as a whole path segment: /home/anna starts with the same letters as /home/ann
// but is not shortened.
test.each([
  ['/home/ann/a.bpmn', '~/a.bpmn'],
  ['/home/ann', '~'],
  ['/home/anna/a.bpmn', '/home/anna/a.bpmn'],
])('%s is shown as %s', (path, expected) => {
  const uri = files.getUriForFilename(path);
  expect(files.getLocalFilenameForUri(uri)).toBe(path);
  expect(files.getLocalFilenameForUri(uri, true)).toBe(expected);
});

// A file directly under the root has no containing directory, hence null. A buffer can be saved,
// but not immediately.
test.each([
  ['file:///x/y/order.bpmn', 'file', '/x/y', true, true],
  ['file:///b.bpmn', 'file', null, true, true],
  ['file:///x/a\\b.md', 'file', '/x', true, true],
  ['file://C:\\x\\a.md', 'file', 'C:\\x', true, true],
  ['buffer:Untitled-1', 'buffer', null, true, false],
  ['https://example.org/a', 'https', null, false, false],
  ['about:', null, null, false, false],
])('%s is taken apart', (uri, protocol, directory, canSave, canSaveImmediately) => {
  expect(files.getProtocol(uri)).toBe(protocol);
  expect(files.getContainingDirectoryOrNull(uri)).toBe(directory);
  expect([files.canSave(uri), files.canSaveImmediately(uri)]).toEqual([canSave, canSaveImmediately]);
});

// A backslash separates segments only after a drive or a server. Surplus ".." stops at the root:
// C:\w/a loses a, then w, and the third step has nothing left to remove.
test.each([
  ['file:///w//a/./b/../order 1.bpmn', 'file:///w/a/order 1.bpmn'],
  ['file:///w/a\\..\\b.md', 'file:///w/a\\..\\b.md'],
  ['file://C:\\w/a\\..\\..\\..\\b.md', 'file://C:\\b.md'],
  ['file://\\\\server\\share\\..\\..\\other\\b.md', 'file://\\\\server\\share\\other\\b.md'], // never another computer's
  ['https://example.org/a//b', 'https://example.org/a//b'],
])('%s is the file %s', (written, uri) => {
  expect(straightenFileUri(written)).toBe(uri);
});

test('a plain page says that it has no files', async () => {
  await expect(new FileHandlingService().load('file:///a')).rejects.toThrow('UriLoader.load: file:///a TODO');
});
