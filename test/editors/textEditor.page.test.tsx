/*
 * Renders the whole view in a browser page and types into it with key events, then compares the
 * result with the texts in the test's own file store. `openWindow` gives each test a fresh
 * workbench with both editor extensions loaded. Keys go to whatever has the focus, so the tests
 * wait for the right element to have it before they type.
 */
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { HalvekView } from '../../components/frame/HalvekView';
import { Icon } from '../../components/frame/Icon';
import { onLoad as loadMarkdownEditor } from '../../extensions/mdx-editor';
import { onLoad } from '../../extensions/text-editor';
import { TextDocumentModel } from '../../extensions/text-editor/TextDocumentModel';
import { createPageRoot } from '../frame/createPageRoot';
import { createTestHalvek } from '../workbench/createTestHalvek';

// large, and loaded piece by piece here: that may take longer than a test
beforeAll(async () => {
  await Promise.all([import('../../components/code-editor/createWidget'), import('../../components/markdown-editor/MarkdownKit')]);
});

const [a, b] = ['file:///w/a.txt', 'file:///w/b.txt'];
/**
 * Long enough to scroll in a window 600 pixels high, and with CRLF ends, so the comparisons after
 * saving also show that line ends survive typing and undo.
 */
const lines = Array.from({ length: 300 }, (_, index) => `line ${index}`).join('\r\n');
const getInput = (name: string) => page.getByRole('textbox', { name });

async function openWindow(files: Record<string, string>) {
  const workbench = createTestHalvek({ files });
  workbench.halvek.icons.setComponent(Icon);
  createPageRoot('height: 600px').root.render(<HalvekView quarrow={workbench.halvek} />);
  await workbench.halvek.initialize(async (halvek) => {
    loadMarkdownEditor(halvek);
    onLoad(halvek);
  });
  return workbench;
}

test('typing marks the tab, saving keeps cursor and undo steps, and each document returns as it was left', async () => {
  const { halvek, files } = await openWindow({ '/w/a.txt': lines, '/w/b.txt': 'b' });
  const { editors } = halvek;
  const editorDocument = editors.focusOrOpenEditorDocument(a);
  await expect.element(getInput('a.txt')).toHaveFocus(); // keys mean the document that is shown
  await userEvent.keyboard('M');
  expect(editorDocument.hasUnsavedChanges).toBe(true);
  await userEvent.keyboard('y ');
  await editors.saveEditorDocument(editorDocument);
  expect([editorDocument.hasUnsavedChanges, files.texts.get('/w/a.txt')]).toEqual([false, `My ${lines}`]);
  // Nothing places the cursor again after the save, so 'own ' lands behind 'My ' only if saving
  // has left the cursor alone.
  await userEvent.keyboard('own ');
  await editors.saveEditorDocument(editorDocument);
  expect(files.texts.get('/w/a.txt')).toBe(`My own ${lines}`);

  await userEvent.keyboard('{PageDown}{PageDown}');
  await expect.poll(() => editorDocument.metadata.scrollTop).toBeGreaterThan(100);
  editors.focusOrOpenEditorDocument(b);
  await expect.element(getInput('b.txt')).toBeInTheDocument();
  await editors.navigateToPreviousEditorDocument();
  await expect.element(getInput('a.txt')).toHaveFocus();
  await expect.poll(() => document.querySelector('.view-line')?.textContent).not.toContain('My'); // drawn a frame after the focus
  // Control is held for four undos, which reach back across both saves and the change of tabs to
  // the text as it was read.
  await userEvent.keyboard('{Control>}zzzz{/Control}');
  await editors.saveEditorDocument(editorDocument);
  expect(files.texts.get('/w/a.txt')).toBe(lines);
});

test('an undo takes back what the user typed, and not what another program has written since', async () => {
  const { halvek, files } = await openWindow({ '/w/a.txt': 'one\n' });
  const { editors } = halvek;
  const editorDocument = editors.focusOrOpenEditorDocument(a);
  await expect.element(getInput('a.txt')).toHaveFocus();
  await userEvent.keyboard('my ');
  await editors.saveEditorDocument(editorDocument);
  files.write('/w/a.txt', 'my one\ntheirs\n');
  await expect.poll(() => document.querySelectorAll('.view-line').length).toBe(3);
  // Of these three undos only the one right after 'own ' may take something away. The one before
  // it and the spare one at the end must leave both 'my ' and the foreign line 'theirs' in place.
  await userEvent.keyboard('{Control>}z{/Control}own {Control>}zz{/Control}');
  await editors.saveEditorDocument(editorDocument);
  expect(files.texts.get('/w/a.txt')).toBe('my one\ntheirs\n');
});

test('a field that reports when it is left has reported before its document is saved or closed', async () => {
  const { halvek, files } = await openWindow({ '/w/a.txt': 'a' });
  const { editors } = halvek;
  const editorDocument = editors.focusOrOpenEditorDocument(a);
  const model = await editors.getEditorDocumentModel(editorDocument, TextDocumentModel);
  const field = document.body.appendChild(document.createElement('input'));
  // The model learns the field's text only on blur. Saving therefore has to take the focus away
  // before it reads the model, and give it back afterwards, as the check of `activeElement` shows.
  field.addEventListener('blur', () => model.setText(field.value));
  field.focus();
  await userEvent.keyboard('in the field');
  await editors.saveEditorDocument(editorDocument);
  expect([files.texts.get('/w/a.txt'), document.activeElement]).toEqual(['in the field', field]);
  await userEvent.keyboard(', and more');
  // Not awaited, because closing waits for an answer. That the dialog opens shows that ', and
  // more' has reached the model by then.
  void editors.closeEditorDocument(editorDocument);
  await expect.poll(() => halvek.dialog.isActive()).toBe(true);
  field.remove();
});

test.each(['a.txt', 'a.md'])('what is typed while %s is still read comes into its text', async (name) => {
  const { halvek } = await openWindow({ [`/w/${name}`]: 'end\n' });
  const { editors, files } = halvek;
  const read = Promise.withResolvers<void>();
  const load = files.load.bind(files);
  // Reading is held back until `read` is resolved, which leaves time to type before any text is
  // there.
  files.load = (uri) => read.promise.then(() => load(uri));
  const editorDocument = editors.focusOrOpenEditorDocument(`file:///w/${name}`);
  await expect.poll(() => document.activeElement?.className).toBe('editor__document');
  // The Backspace counts as well: 'tooo' becomes 'too', and 'too the ' is put before 'end'. The
  // cursor must stay behind it, since 'very ' is expected between 'the ' and 'end'.
  await userEvent.keyboard('tooo{Backspace} the ');
  read.resolve();
  await expect.poll(() => editorDocument.data.current).toBe('too the end\n');
  await userEvent.keyboard('very ');
  await expect.poll(() => editorDocument.data.current).toBe('too the very end\n');
});
