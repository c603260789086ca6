import '../../components/styles/tokens.css';
import '../../components/styles/workbench.css';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openWindow } from '../frame/openWindow';
import { loadCanvases } from './openCanvas';

async function show(name: string, content: object) {
  const path = `/w/${name}`;
  const { halvek, files } = await openWindow({ load: loadCanvases });
  files.write(path, JSON.stringify(content));
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(`file://${path}`);
  return {
    halvek,
    editorDocument,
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
  const { save } = await show(name, { ...content, eigenes: 'bleibt' });
  await userEvent.click(page.getByRole('textbox', { name: field, exact: true }).first());
  await userEvent.keyboard('{End}Neu{Enter}');
  expect(await save()).toMatchObject({ ...expected, eigenes: 'bleibt' });
});

test('a score is a whole number from 0 to 5, whatever is typed', async () => {
  const { save } = await show('a.brainstorm', { processes: [{}] });
  await userEvent.click(page.getByRole('spinbutton', { name: 'Zeit' }));
  await userEvent.keyboard('9{Tab}3.7{Tab}4{Backspace}{Tab}2');
  const scores = { nutzenZeit: 5, nutzenKosten: 3, nutzenFehler: 0, nutzenZufriedenheit: 2, nutzenScore: 10 };
  expect((await save()).processes).toMatchObject([scores]);
});

test('notes and ticks are kept, and the notes show what an undo brings back', async () => {
  const { halvek, editorDocument, save } = await show('a.collab-canvas', { checklist: { phase1: [true] }, notes: 'Notiz' });
  const notes = page.getByRole('textbox', { name: 'editable markdown' });
  await userEvent.click(notes);
  await userEvent.keyboard('{Control>}{End}{/Control}en');
  await userEvent.click(page.getByRole('checkbox', { name: 'FAQ-Dokument erstellen und teilen' }));
  const phase2 = [false, false, false, false, true];
  expect(await save()).toMatchObject({ checklist: { phase1: [true], phase2 }, notes: 'Notizen' });
  const model = await halvek.editors.getEditorDocumentModel(editorDocument);
  while (model.canUndo()) model.undo();
  await expect.element(notes).toHaveTextContent(/^Notiz$/);
});
