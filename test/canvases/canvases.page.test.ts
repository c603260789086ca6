/*
 * Draws the canvas editors in a window and works them with mouse and keyboard. A test writes a
 * file into the window's file store, opens it, edits through the page and then compares the JSON
 * that saving leaves in that store. Other tests look at the page itself, for what an undo, a
 * change of tabs or a print layout shows.
 */
import '../../components/styles/tokens.css';
import '../../components/styles/workbench.css';
import { expect, onTestFinished, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { getDefaultData, newStep } from '../../extensions/makigami-editor/board';
import { generatePrintHtml } from '../../extensions/makigami-editor/generatePrintHtml';
import { onLoad as loadStd } from '../../extensions/std';
import { openWindow } from '../frame/openWindow';
import { loadCanvases } from './openCanvas';

async function show(name: string, content: object) {
  const path = `/w/${name}`;
  const { halvek, files } = await openWindow({
    os: 'linux',
    // Both are loaded in this order, the standard extension before the canvases.
    load: (halvek) => [loadStd, loadCanvases].forEach((load) => void load(halvek)),
  });
  files.write(path, JSON.stringify(content));
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(`file://${path}`);
  return {
    halvek,
    editorDocument,
    // Saves through the editor and parses the stored text, so the result is what a later opening
    // would read.
    async save() {
      await halvek.editors.saveEditorDocument(editorDocument);
      return JSON.parse(String(files.texts.get(path)));
    },
  };
}

// as somebody writes them by hand: with less than a view shows, and in other types
test.each([
  [
    'a.makigami',
    { lanes: [{ name: 'Lager' }, null], steps: [{ duration: 5 }] },
    'Neue Swimlane',
    { lanes: [{ name: 'Lager' }, { name: 'Neu' }] },
  ],
  ['a.brainstorm', { processes: [{ name: 'Post' }, { teams: null }] }, 'Prozessname', { processes: [{ name: 'PostNeu' }, { teams: '' }] }],
  ['a.prozess-canvas', { kpis: {}, risks: [{}], team: 7 }, 'Team', { kpis: [], team: '7Neu' }],
])('an incomplete "%s" is shown, and what is typed is there when it is saved', async (name, content, field, expected) => {
  // The key eigenes belongs to no view and must still be in the saved file.
  const { save } = await show(name, { ...content, eigenes: 'bleibt' });
  await userEvent.click(page.getByRole('textbox', { name: field, exact: true }).first());
  // End puts the caret behind what is there, so Post becomes PostNeu and the number 7 becomes the
  // text 7Neu. In the empty swimlane field Enter adds the lane Neu, and the null entry is gone
  // from the saved lanes.
  await userEvent.keyboard('{End}Neu{Enter}');
  expect(await save()).toMatchObject({ ...expected, eigenes: 'bleibt' });
});

test('a score is a whole number from 0 to 5, whatever is typed', async () => {
  const { save } = await show('a.brainstorm', { processes: [{}] });
  await userEvent.click(page.getByRole('spinbutton', { name: 'Zeit' }));
  // Tab goes from one score to the next: 9 is cut to 5, 3.7 to 3, a field emptied by Backspace
  // counts as 0, and 2 stays. The sum is 5 + 3 + 0 + 2 = 10.
  await userEvent.keyboard('9{Tab}3.7{Tab}4{Backspace}{Tab}2');
  const scores = { nutzenZeit: 5, nutzenKosten: 3, nutzenFehler: 0, nutzenZufriedenheit: 2, nutzenScore: 10 };
  expect((await save()).processes).toMatchObject([scores]);
});

test('processes stay in their rows while they are rated', async () => {
  const { save } = await show('a.brainstorm', { processes: [{ name: 'A', prioritaet: 1 }, { name: 'B' }, { name: 'C' }] });
  const sort = page.getByRole('button', { name: 'Score' });
  await userEvent.click(sort);
  await userEvent.click(sort); // the highest first
  const times = page.getByRole('spinbutton', { name: 'Zeit' });
  // The last row is C. With 5 points it would now belong at the top, and if it moved there, the 4
  // typed below would land in another process.
  await userEvent.click(times.last());
  await userEvent.keyboard('5');
  await userEvent.click(page.getByRole('spinbutton', { name: 'Kosten' }).last());
  await userEvent.keyboard('4');
  // Sorting changes the view alone, as the file keeps the order A, B, C.
  expect((await save()).processes).toMatchObject([{ name: 'A' }, { name: 'B' }, { name: 'C', nutzenZeit: 5, nutzenKosten: 4 }]);
});

test('a new entry can be named at once, and Ctrl+Z takes back a tick', async () => {
  const { save } = await show('a.prozess-canvas', { erfolgskriterien: [{ text: 'A' }] });
  await userEvent.click(page.getByRole('button', { name: 'Erfolgskriterium hinzufuegen' }));
  // Nothing is clicked before typing, so the new entry must have the focus already.
  await userEvent.keyboard('B');
  await userEvent.click(page.getByRole('checkbox', { name: 'A' }));
  expect((await save()).erfolgskriterien).toMatchObject([{ text: 'A', checked: true }, { text: 'B' }]);
  // The focus is on the checkbox, and the save in between does not stop the undo.
  await userEvent.keyboard('{Control>}z{/Control}');
  await expect.element(page.getByRole('checkbox', { name: 'A' })).not.toBeChecked();
});

test('what was begun is still there after another tab was shown', async () => {
  const { halvek, editorDocument } = await show('a.makigami', {});
  const field = page.getByRole('textbox', { name: 'Neue Swimlane' });
  // There is no Enter, so the text is not yet a lane and exists just in the field.
  await userEvent.fill(field, 'Lager');
  halvek.editors.focusOrOpenEditorDocument('file:///w/other.makigami');
  // Waiting until the field is gone makes sure that the view was really taken down before it is
  // shown again.
  await expect.element(field).not.toBeInTheDocument();
  halvek.editors.focusOrOpenEditorDocument(editorDocument.uri);
  await expect.element(field).toHaveValue('Lager');
});

test('a long process is printed to its last step', async () => {
  const steps = Array.from({ length: 30 }, (_, index) => ({ ...newStep, id: index + 1, col: index + 1 }));
  const frame = document.body.appendChild(document.createElement('iframe'));
  // Registered before the expectation, so the frame is also removed when the test fails.
  onTestFinished(() => frame.remove());
  Object.assign(frame.style, { width: '2131px', border: 'none' }); // A2 between its margins
  frame.contentDocument!.write(generatePrintHtml({ ...getDefaultData(), steps }));
  const { scrollWidth, clientWidth } = frame.contentDocument!.documentElement;
  // The scroll width is larger than the client width as soon as something sticks out to the right,
  // which would be cut off on paper.
  expect(scrollWidth).toBe(clientWidth);
});

test('notes and ticks are kept, and the notes show what an undo brings back', async () => {
  const { halvek, editorDocument, save } = await show('a.collab-canvas', { checklist: { phase1: [true] }, notes: 'Notiz' });
  const notes = page.getByRole('textbox', { name: 'editable markdown' });
  await userEvent.click(notes);
  await userEvent.keyboard('{Control>}{End}{/Control}en');
  await userEvent.click(page.getByRole('checkbox', { name: 'FAQ-Dokument erstellen und teilen' }));
  // The file has no phase2. Ticking its fifth box stores five entries, the first four as false,
  // while phase1 keeps its single entry.
  const phase2 = [false, false, false, false, true];
  expect(await save()).toMatchObject({ checklist: { phase1: [true], phase2 }, notes: 'Notizen' });
  const model = await halvek.editors.getEditorDocumentModel(editorDocument);
  while (model.canUndo()) model.undo();
  // The pattern is anchored, since a plain "Notiz" would also be found in "Notizen".
  await expect.element(notes).toHaveTextContent(/^Notiz$/);
});
