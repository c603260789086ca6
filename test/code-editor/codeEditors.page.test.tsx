/*
 * Drives the code editors in a real browser page with real keys, and checks what reaches their
 * owner. Field plays that owner: it draws an editor, takes each reported text into its state and
 * hands it back, and notes it in records under its label. Tests type, then read those records,
 * mostly by polling, since an editor may report after a pause. The records and the workbench are
 * shared by the tests, so a label is what tells one editor from another.
 */
import '../../components/styles/tokens.css';
import '../../components/styles/workbench.css';
import { type ReactNode, useState } from 'react';
import { beforeAll, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { DiffEditor } from '../../components/code-editor/DiffEditor';
import { MultiLineCodeEditor } from '../../components/code-editor/MultiLineCodeEditor';
import { OneLineCodeEditor } from '../../components/code-editor/OneLineCodeEditor';
import type { OneLineProps } from '../../components/code-editor/Widget';
import { commitFocusedInput } from '../../workbench/editors/commitFocusedInput';
import { createPageRoot } from '../frame/createPageRoot';
import { createTestHalvek } from '../workbench/createTestHalvek';
import { askForSuggestions, getSuggestions, patient } from './suggestions';

// large, and loaded piece by piece here: that may take longer than a test
beforeAll(async () => {
  await import('../../components/code-editor/createWidget');
});

const { halvek } = createTestHalvek();
const user = 'declare const user: { name: string; nationality: string };';

/**
 * Returns the root, so that a test can draw something else in the same place, or null to take the
 * editor away.
 */
function show(content: ReactNode) {
  const { root } = createPageRoot();
  root.render(content);
  return root;
}

/** An editor whose owner keeps the text, as the model of a document does. */
function Field({ label, initialValue = '', ...props }: Partial<OneLineProps> & { label: string }) {
  const [text, setText] = useState(initialValue);
  // Noted at each drawing as well, so that an initial text, or one set from outside, is in the
  // record before the editor reports anything.
  texts[label] = text;
  drawnTexts[label] = text;
  const change = (newText: string) => {
    // Written before the state: a test that commits and reads in the same turn would not see a
    // text that waits for the next drawing.
    texts[label] = newText;
    setText(newText);
  };
  // Lets a test change the text as another part of the program would, past the editor.
  setTexts[label] = setText;
  // A test may override the language, since its props come after the defaults; the attributes come
  // last, because getEditor finds the editor by this label.
  const settings = { quarrow: halvek, language: 'javascript', ...props, htmlAttributes: { 'aria-label': label } };
  // The label decides the kind: "Script of a form" gets several lines, "Topic" and "Line" get one.
  const Editor = label.startsWith('Script') ? MultiLineCodeEditor : OneLineCodeEditor;
  return <Editor {...settings} initialValue={text} onChange={change} />;
}
/**
 * Not emptied between tests. A label keeps its last text until a Field with that label is drawn
 * again, which is why tests compare with toMatchObject and ignore other labels.
 */
const texts: Record<string, string | null> = {};
/** With which the editors were drawn last. */
const drawnTexts: typeof texts = {};
const setTexts: Record<string, (text: string) => void> = {};

/**
 * Without exact, "Script" would also find "Script of a form".
 */
const getEditor = (name: string) => page.getByRole('textbox', { name, exact: true });

async function focus(name: string) {
  // The click goes to the code element around the text box and may land anywhere in the text; End
  // then brings the cursor to the end of its line.
  await userEvent.click(page.getByRole('code').filter({ has: getEditor(name) }));
  await userEvent.keyboard('{End}');
}

test('each editor has its own Enter, and Tab leaves an input field and the editors of a form', async () => {
  show([
    <Field key="1" label="Topic" />,
    <Field key="2" label="Url" initialValue="replaced" />,
    <Field key="3" label="Script" />,
    <Field key="4" label="Script of a form" name="script" />,
    <Field key="5" label="Name" />,
  ]);
  await focus('Script'); // digits, since letters may open a list, for which Enter and Tab are then
  await userEvent.keyboard('1{Enter}2');
  await focus('Topic');
  await userEvent.keyboard('12{Enter}');
  // Enter in a field of one line hands the text over and gives up the focus, so nothing but the
  // body is active.
  expect([texts.Topic, document.activeElement]).toEqual(['12', document.body]);
  await focus('Topic');
  // Tab leads from Topic to Url, where 34 takes the place of "replaced" instead of being added to
  // it.
  await userEvent.keyboard('{Tab}34');
  await focus('Script of a form');
  // The name makes this script part of a form: Tab leaves it after the 5 instead of indenting, and
  // 67 lands in Name.
  await userEvent.keyboard('5{Tab}67{Tab}');
  await expect.poll(() => texts).toMatchObject({ Topic: '12', Url: '34', Script: '1\n2', 'Script of a form': '5', Name: '67' });
});

test('a script takes F3 for no search, and lets Tab lead on after Escape', async () => {
  show([<Field key="1" label="Script" />, <Field key="2" label="Name" />]);
  await focus('Script');
  const reached: string[] = [];
  // The body hears a key after the editor has had it, so only an F3 that the editor let pass
  // without preventing it is counted.
  const onKeyDown = ({ key, defaultPrevented }: KeyboardEvent) => !defaultPrevented && key === 'F3' && reached.push(key);
  document.body.addEventListener('keydown', onKeyDown);
  // The first Tab indents between 1 and 2; after Escape the second one moves on to Name, which
  // gets the 3.
  await userEvent.keyboard('{F3}1{Tab}2{Escape}{Tab}3{Enter}');
  document.body.removeEventListener('keydown', onKeyDown);
  await expect.poll(() => texts).toMatchObject({ Script: expect.stringMatching(/^1\s+2$/), Name: '3' });
  expect(reached).toEqual(['F3']);
});

test('a line separator is a character like others, and no question of the browser holds up the window', async () => {
  // Answers at once if it is called, where a real question would block the page and with it the
  // test.
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(true);
  show(<Field label="Script" initialValue={'a\u2028b'} />);
  await focus('Script');
  await userEvent.keyboard('1');
  await expect.poll(() => texts.Script).toBe('a\u2028b1');
  expect(confirm).not.toHaveBeenCalled();
});

test('in a form, an object that is typed over an empty one takes its place, with no bracket or quote left over', async () => {
  show(<Field label="Script token" name="token" language="json" initialValue="{}" />);
  await expect.element(getEditor('Script token')).toBeInTheDocument();
  // Focused directly, because focus() would press End and drop a selection that the typing is
  // meant to replace.
  getEditor('Script token').element().focus();
  // A doubled bracket stands for one typed bracket, so the keys are {"nr": [12]} in full. The
  // closing ones are typed too, and must not add to any that the editor puts in by itself.
  await userEvent.keyboard('{{"nr": [[12]}');
  await expect.poll(() => texts['Script token']).toBe('{"nr": [12]}');
});

test('a save has the letter that was typed just before, and the user types on', async () => {
  show(<Field label="Topic" />);
  await focus('Topic');
  await userEvent.keyboard('a');
  // Read without polling on the next line: the commit has to report within the same turn. That b
  // then follows a shows that focus and cursor stayed.
  commitFocusedInput();
  expect(texts.Topic).toBe('a');
  await userEvent.keyboard('b');
  commitFocusedInput();
  expect(texts.Topic).toBe('ab');
});

test('an editor that goes while the user types tells its last text', async () => {
  const root = show(<Field label="Topic" />);
  await focus('Topic');
  await userEvent.keyboard('pay');
  // Takes the editor away before it may have reported; the record outlives the Field and can still
  // be read.
  root.render(null);
  await expect.poll(() => texts.Topic).toBe('pay');
});

test('completion offers what the focused editor declares, and in a text only inside its expressions', async () => {
  show([
    <Field key="1" label="Name" initialValue="Hello ${user.na}" declarationFiles={[user]} treatInterpolationExpression />,
    <Field key="2" label="Script without" initialValue="user" />,
  ]);
  await focus('Name');
  // ArrowLeft steps back before the closing brace, so the expression becomes user.nat, which fits
  // nationality but not name.
  await userEvent.keyboard('{ArrowLeft}t');
  await expect.poll(askForSuggestions, patient).toEqual(['nationality']);
  // Home leads out of the expression into plain text, where "us" must not bring up user.
  await userEvent.keyboard('{Escape}{Home}us{Control>} {/Control}');
  expect(getSuggestions()).toEqual([]);
  await focus('Script without');
  await userEvent.keyboard('.na');
  await userEvent.keyboard('{Control>} {/Control}');
  // Waits for the list to show, since an empty one would pass the next check too early. This
  // editor got no declarations, so those of the first must not turn up in it.
  await expect.poll(() => document.querySelector('.suggest-widget.visible')).not.toBeNull();
  expect(getSuggestions()).not.toContain('nationality');
});

test('an input field stays one line, also where Enter finds nothing to accept', async () => {
  show(<Field label="Topic" language="plaintext" />);
  await focus('Topic');
  await userEvent.keyboard('1{Control>}{Shift>}{Alt>}{ArrowDown}{/Alt}{/Shift}{/Control}');
  const ask = async () => {
    await userEvent.keyboard('{Control>} {/Control}');
    return document.querySelector('.suggest-widget.visible')?.textContent;
  };
  // An open list without entries is the case in question: Enter has nothing to accept there, and
  // must leave the field rather than break the line.
  await expect.poll(ask, patient).toContain('No suggestions.');
  await userEvent.keyboard('{Enter}');
  expect([texts.Topic, document.activeElement]).toEqual(['1', document.body]);
});

test('in a form, Escape ends a list of suggestions first, and is then for the form, whatever is selected', async () => {
  const reached: string[] = [];
  // The form notes the keys that bubble up to it, that is, those the editor does not keep to
  // itself.
  show(
    <form onKeyDown={({ key }) => reached.push(key)}>
      <Field label="Script of a form" name="script" initialValue="user" declarationFiles={[user]} />
    </form>,
  );
  await focus('Script of a form');
  await userEvent.keyboard('.na');
  await expect.poll(askForSuggestions, patient).toContain('nationality');
  // The first Escape closes the list and stays in the editor. Everything is selected then, and the
  // second Escape must still reach the form instead of only ending the selection.
  await userEvent.keyboard('{Escape}{Control>}a{/Control}');
  expect(getSuggestions()).toEqual([]);
  expect(reached).not.toContain('Escape');
  await userEvent.keyboard('{Escape}');
  expect(reached).toContain('Escape');
});

test.each([
  ['Line', 'a b c'],
  ['Script', 'a\nb\nc'],
])('%s: pasted lines', async (label, expected) => {
  show(<Field label={label} />);
  await focus(label);
  const data = new DataTransfer();
  // Mixes both kinds of line end. The field of one line turns each into a single blank, also \r\n,
  // and the script keeps them as \n.
  data.setData('text/plain', 'a\r\nb\nc');
  document.activeElement!.dispatchEvent(new ClipboardEvent('paste', { clipboardData: data, bubbles: true, cancelable: true }));
  // Leaving the editor makes it report without further keys.
  (document.activeElement as HTMLElement).blur();
  await expect.poll(() => texts[label]).toBe(expected);
});

test('what the owner got comes back without touching the editor; no undo takes back what others change', async () => {
  show(<Field label="Script" initialValue="one two" />);
  await focus('Script');
  await userEvent.keyboard(' three');
  await expect.poll(() => texts.Script).toBe('one two three');
  const { monaco } = await import('../../components/code-editor/monaco');
  const focusedEditor = monaco.editor.getEditors().find((editor) => editor.hasTextFocus())!;
  focusedEditor.trigger('keyboard', 'type', { text: ' four' }); // in one turn with the answer: a pause would report it first
  // Differs from the last report by a blank at the end, while " four" is in the editor but not
  // told yet. Taking this answer over would lose that word.
  setTexts.Script!('one two three '); // an owner that answers late, with blanks of its own
  await userEvent.keyboard(' five');
  await expect.poll(() => texts.Script).toBe('one two three four five');
  // A real change by others, unlike the late answer, has to show in the editor.
  setTexts.Script!('ZERO two three four five');
  await expect.poll(() => document.querySelector('.view-line')?.textContent).toContain('ZERO');
  await userEvent.keyboard('!');
  await expect.poll(() => texts.Script).toBe('ZERO two three four five!');
  // Two undos for one typed character: the first takes back the "!", and the second must not turn
  // ZERO into "one" again.
  await userEvent.keyboard('{Control>}zz{/Control}');
  await expect.poll(() => texts.Script).toBe('ZERO two three four five');
  await expect.poll(() => drawnTexts.Script).toBe(texts.Script); // or the next change would only seem to take this one back
  setTexts.Script!('ZERO two three four five!'); // taken back elsewhere: no answer, although the editor has told it once
  await expect.poll(() => document.querySelector('.view-line')?.textContent).toContain('!');
});

test('what was typed for one element does not go to the next', async () => {
  const reports: string[] = [];
  // Both panes are the same component in the same place without a key, so React keeps the editor
  // and only changes its props. Each onChange carries its own id, which shows to whom a text was
  // told.
  const drawPane = (id: string) => (
    <OneLineCodeEditor
      quarrow={halvek}
      initialValue={id}
      onChange={(text) => reports.push(`${id}: ${text}`)}
      htmlAttributes={{ 'aria-label': 'Pane' }}
    />
  );
  const root = show(drawPane('first'));
  await focus('Pane');
  await userEvent.keyboard('!');
  root.render(drawPane('second'));
  await expect.poll(() => reports).toEqual(['first: first!']);
  // Leaving would report a text that was still waiting; there must be none for the second element.
  (document.activeElement as HTMLElement).blur();
  expect(reports).toHaveLength(1);
});

test('suggestions that come for a field that is gone trouble nobody', async () => {
  const { monaco } = await import('../../components/code-editor/monaco');
  // Several delays, to take the field away at different moments between the question and its
  // answer.
  for (const delay of [1, 2, 4]) {
    const root = show(<Field label="Script" language="json" initialValue="{}" />);
    await focus('Script');
    const editor = monaco.editor.getEditors().find((editor) => editor.hasTextFocus())!;
    editor.trigger('keyboard', 'type', { text: '"' });
    await new Promise((resolve) => setTimeout(resolve, delay)); // the list is asked for, and not there yet
    root.render(null);
    await new Promise((resolve) => setTimeout(resolve, 200)); // an error that nobody catches fails the run
  }
});

test('a comparison begins at the first difference', async () => {
  const lines = 'same\n'.repeat(300);
  show(<DiffEditor quarrow={halvek} beforeValue={`${lines}theirs`} afterValue={`${lines}mine`} />);
  await expect.poll(() => document.querySelector('.modified-in-monaco-diff-editor')?.textContent, patient).toContain('mine');
});
