/*
 * Runs the host's file functions and watchers against a real temporary folder. Each test gets its
 * own folder, watchers and list of reports. The first tests read, write and rename directly, the
 * next ones list a tree, and the last ones change files behind the watchers and poll until the
 * expected reports have come in.
 */
import { execFileSync } from 'node:child_process';
import {
  appendFileSync,
  chmodSync,
  existsSync,
  linkSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  symlinkSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import type { FileChange, HostFiles } from '../../contract/files';
import { createHostFiles } from '../../host/files/createHostFiles';
import { FileWatchers } from '../../host/files/FileWatchers';
import type { SystemServices } from '../../host/shell/DesktopShell';

let folder: string;
let files: HostFiles;
let batches: FileChange[][];
const at = (name: string) => join(folder, name);

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'quarrow-files-'));
  batches = [];
  // Each call delivers one report with one or more changes. The callback looks up the variable
  // every time, so a test may replace the array to start afresh.
  const watchers = new FileWatchers((_, changes) => batches.push(changes));
  files = createHostFiles({} as SystemServices, watchers);
  onTestFinished(async () => {
    // The watchers end before the folder goes, so its removal is not watched.
    await watchers.dispose();
    rmSync(folder, { recursive: true });
  });
});

test('a file keeps its mode, its links and what nobody wanted to change', async () => {
  writeFileSync(at('script'), 'old');
  chmodSync(at('script'), 0o750);
  symlinkSync('script', at('link'));
  // Writing through the link has to change its target and keep the link. The byte order mark and
  // the CRLF must come back untouched.
  await files.writeText(at('link'), '\uFEFFnew\r\n');
  expect(await files.readText(at('script'))).toBe('\uFEFFnew\r\n');
  expect(statSync(at('script')).mode & 0o777).toBe(0o750);

  linkSync(at('script'), at('other name'));
  symlinkSync('created', at('link to nothing'));
  // The second name shows 'both' only if the existing file is written in place. Renaming a new
  // file over it would leave 'other name' with the old text.
  await files.writeText(at('script'), 'both');
  await files.writeBytes(at('link to nothing'), 'AP8=');
  expect(readFileSync(at('other name'), 'utf8')).toBe('both');
  expect(await files.readBytes(at('created'))).toBe('AP8=');
  // The five are script, link, other name, link to nothing and created, so no temporary file is
  // left behind.
  expect(readdirSync(folder)).toHaveLength(5);
});

test('nothing takes the place of another file by being renamed', async () => {
  writeFileSync(at('a'), 'a');
  writeFileSync(at('b'), 'b');
  // A plain rename on POSIX systems silently replaces the target, so the host has to refuse before
  // it gets that far.
  await expect(files.rename(at('a'), at('b'))).rejects.toThrow('There is something already');
  expect(readFileSync(at('b'), 'utf8')).toBe('b');
});

test('only what is missing does not exist', async () => {
  writeFileSync(at('file'), '');
  expect(await files.exists(at('missing'))).toBe(false);
  // Below a plain file the system answers ENOTDIR and not ENOENT. That is passed on as an error,
  // because false is kept for what is missing.
  await expect(files.exists(at('file/below'))).rejects.toMatchObject({ code: 'ENOTDIR', message: `Not a directory: ${at('file/below')}` });
});

test('a pipe is refused: reading it would last until the computer is switched off', async () => {
  // Node has no function that creates a named pipe, hence the command.
  execFileSync('mkfifo', [at('pipe')]);
  await expect(files.readText(at('pipe'))).rejects.toThrow('no file that can be read');
});

test('the tree leaves out what is excluded, and ends at a link to a folder above', async () => {
  const [abandoned, fresh] = [1, 2].map((digit) => at(`.quarrow-00000000-0000-4000-8000-00000000000${digit}.tmp`)) as [string, string];
  for (const path of [abandoned, fresh]) writeFileSync(path, 'half of a tex');
  // A time of zero makes the first temporary file look long abandoned. The second is fresh and
  // could belong to a write still under way, so reading the tree may remove only the first.
  utimesSync(abandoned, 0, 0);
  mkdirSync(at('src/node_modules'), { recursive: true });
  mkdirSync(at('.git'));
  for (const name of ['src/a.bpmn', 'src/node_modules/b.js', '.git/config']) writeFileSync(at(name), '');
  // Seen from src this link leads back to the folder itself, and following it would never end.
  symlinkSync('..', at('src/up'));
  symlinkSync('src/a.bpmn', at('z.bpmn'));
  symlinkSync('nowhere', at('dead'));
  expect(await files.readTree(folder, ['.*', '**/node_modules'])).toEqual([
    { name: 'src', type: 'directory', entries: [{ name: 'a.bpmn', type: 'file' }] },
    { name: 'z.bpmn', type: 'file' },
  ]);
  expect([abandoned, fresh].map((path) => existsSync(path))).toEqual([false, true]);
});

test('a watch reports a burst together, and neither what was there nor what is excluded', async () => {
  writeFileSync(at('old'), '');
  mkdirSync(at('.git'));
  // One pattern covers the hidden entry itself, the other what lies below it.
  await files.watchDirectory('1', folder, ['.*', '.*/**']);
  writeFileSync(at('.git/index'), '');
  // The numbers run from 10 to 59, all with two digits, so sorting by path gives the order of
  // creation.
  const created = Array.from({ length: 50 }, (_, index) => at(`new ${10 + index}`));
  for (const path of created) writeFileSync(path, '');
  await expect.poll(() => batches.flat()).toHaveLength(created.length);
  expect(batches.flat().sort((a, b) => a.path.localeCompare(b.path))).toEqual(created.map((path) => ({ kind: 'add', path })));
  // For 50 files this allows at most 24 reports.
  expect(batches.length).toBeLessThan(created.length / 2); // on a busy computer a burst may take longer than one report
});

test('the watch of a file follows it, whatever happens to it and to its folder', async () => {
  // The watch starts before the file or even its folder exists.
  await files.watchFile('1', at('folder/a'));
  // each at one blow: a file that is seen half written is reported twice
  const steps: [kind: string, path: string, change: () => unknown][] = [
    ['add', 'folder/a', () => renameSync(at('oldest'), at('folder'))],
    ['change', 'folder/a', () => files.writeText(at('folder/a'), 'second')],
    ['rename', 'folder/b', () => renameSync(at('folder/a'), at('folder/b'))],
    ['add', 'folder/a', () => files.writeText(at('folder/a'), 'third')],
    ['unlink', 'folder/a', () => renameSync(at('folder'), at('gone'))],
    ['add', 'folder/a', () => renameSync(at('older'), at('folder'))],
    ['change', 'folder/a', () => appendFileSync(at('folder/a'), 'fifth')],
  ];
  // Both folders are filled outside the watched path, so renaming one to 'folder' makes folder and
  // file appear in a single step.
  for (const name of ['oldest', 'older']) {
    mkdirSync(at(name));
    writeFileSync(at(`${name}/a`), name);
  }
  // The steps depend on their order, as each starts from what the one before left. After the
  // rename to folder/b, for example, writing folder/a creates it anew and counts as 'add'.
  for (const [kind, path, change] of steps) {
    await change();
    await expect.poll(() => batches.flat()).toEqual([{ kind, path: at(path) }]);
    batches = [];
  }
});
