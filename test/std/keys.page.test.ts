/*
 * Sends Ctrl key presses to a workbench that is never drawn and checks their effect on
 * notifications and files. The setup gives each test a fresh workbench with the standard and the
 * text extension loaded directly.
 */
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { Icon } from '../../components/frame/Icon';
import { onLoad } from '../../extensions/std';
import { onLoad as loadTextEditor } from '../../extensions/text-editor';
import { TextDocumentModel } from '../../extensions/text-editor/TextDocumentModel';
import type { Halvek } from '../../workbench/Halvek';
import { createTestHalvek } from '../workbench/createTestHalvek';
import type { MemoryFiles } from '../workbench/MemoryFiles';

const uri = 'file:///w/notes.txt';
let halvek: Halvek;
let files: MemoryFiles;

beforeEach(() => {
  ({ halvek, files } = createTestHalvek({ client: 'electron', os: 'linux', files: { '/w/notes.txt': 'one' } }));
  halvek.icons.setComponent(Icon);
  onLoad(halvek);
  loadTextEditor(halvek);
});

function press(target: Element, key: string): void {
  // keyCode is derived from the capital letter, so "s" gives 83. The event bubbles, which lets a
  // listener further up than the target receive it.
  target.dispatchEvent(new KeyboardEvent('keydown', { key, keyCode: key.toUpperCase().charCodeAt(0), ctrlKey: true, bubbles: true }));
}

test('the key of an extension that is not there does nothing', () => {
  press(document.body, 'n');
  expect(halvek.notifications.getAllNotifications()).toEqual([]);
});

test('Ctrl+S saves what a field reports only when it loses the focus', async () => {
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(uri);
  const model = await halvek.editors.getEditorDocumentModel(editorDocument, TextDocumentModel);
  const field = document.body.appendChild(document.createElement('input'));
  onTestFinished(() => field.remove());
  // The model learns the text only on blur. Saving must therefore take the focus away before it
  // reads the model, or "one" would be written again, and must give it back afterwards.
  field.addEventListener('blur', () => model.setText(field.value));
  field.focus();
  field.value = 'typed';
  press(field, 's');
  await expect.poll(() => files.texts.get('/w/notes.txt')).toBe('typed');
  expect(document.activeElement).toBe(field);
});
