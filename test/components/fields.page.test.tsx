/*
 * Checks the form fields of a property pane by what they hand to onChange, and in which order. The
 * tests draw a field, operate it with real keys and compare the collected changes, so a text
 * handed over twice fails as much as one that is lost. Where the value has to come back to the
 * field, a small component with its own state plays the owner. The last test covers the marking of
 * words in a text.
 */
import { type ReactNode, useState } from 'react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { PaneProperty } from '../../components/forms/PaneProperty';
import { composeValidators, notBlankValidator, patternValidator } from '../../components/forms/validators';
import { markWords } from '../../components/markText';
import { commitFocusedInput } from '../../workbench/editors/commitFocusedInput';
import { createPageRoot } from '../frame/createPageRoot';

function show(content: ReactNode) {
  const { root, element } = createPageRoot();
  root.render(content);
  return element;
}

test('a property is handed over when it is valid, and comes back with Escape', async () => {
  const changes: string[] = [];
  // A blank breaks both rules, and both messages are expected, so the first failure does not end
  // the validation.
  const onValidate = composeValidators(notBlankValidator('Must not be blank'), patternValidator('Only letters', /^\w+$/));
  // The owner here only collects and never changes the value, which stays "Task" throughout.
  show(<PaneProperty type="text" htmlId="id" label="ID" value="Task" onValidate={onValidate} onChange={(text) => changes.push(text)} />);
  const input = page.getByRole('textbox', { name: 'ID' });
  await userEvent.fill(input, ' ');
  await userEvent.tab(); // leaving the field hands over as well
  await expect.element(page.getByText('Must not be blank')).toBeVisible();
  await expect.element(page.getByText('Only letters')).toBeVisible();
  expect(changes).toEqual([]);
  await userEvent.click(input);
  await userEvent.keyboard('{Escape}');
  await expect.element(input).toHaveValue('Task');
  expect(document.querySelector('.text-input__validation-error')).toBeNull();
  await userEvent.fill(input, 'Order');
  await userEvent.keyboard('{Enter}{Tab}');
  // The refused blank is missing, and the restored "Task" was handed over. Enter followed by Tab
  // tells "Order" once, not twice.
  expect(changes).toEqual(['Task', 'Order']);
  await userEvent.fill(input, 'Pay');
  // The commit hands over "Pay", and leaving the field afterwards must not do so again.
  commitFocusedInput(); // as a save does
  await userEvent.tab();
  expect(changes).toEqual(['Task', 'Order', 'Pay']);
});

test('what is typed after Tab takes the place of the text, and after a click it is added', async () => {
  const changes: string[] = [];
  show(
    <>
      <PaneProperty type="text" label="ID" value="a" />
      <PaneProperty type="text" htmlId="name" label="Name" value="Pack" onChange={(text) => changes.push(text)} />
    </>,
  );
  await userEvent.click(page.getByLabelText('ID'));
  // Tab selects what is in the field it reaches, so "Send" replaces "Pack".
  await userEvent.keyboard('{Tab}Send{Tab}');
  await userEvent.click(page.getByLabelText('Name'));
  // A click only places the cursor, and " it" is added to "Send", although the value from the
  // owner is still "Pack".
  await userEvent.keyboard('{End} it{Tab}');
  expect(changes).toEqual(['Send', 'Send it']);
});

test('a text with suggestions takes one of them or what is typed, and Escape gives the value back', async () => {
  const { input, changes } = showTopic('alpha');
  // Reads the values, not the labels, so the option shown as gamma appears as g.
  const getOptions = () =>
    [...document.querySelectorAll('[data-test-option-value]')].map((option) => option.getAttribute('data-test-option-value'));
  await userEvent.click(input);
  await expect.poll(getOptions).toEqual(['alpha', 'beta', 'g']);
  await userEvent.fill(input, 'ET');
  // The typed text itself comes first, followed by what contains it anywhere and in any case: ET
  // is found in beta.
  await expect.poll(getOptions).toEqual(['ET', 'beta']);
  await expect.element(page.getByText('Use "ET" ...')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(input).toHaveValue('alpha');
  // Finds gamma by its sublabel. The typed text stands first in the list, so ArrowDown moves on to
  // gamma, and its value g is taken.
  await userEvent.fill(input, 'third');
  await userEvent.keyboard('{ArrowDown}{Enter}');
  await expect.element(input).toHaveValue('g');
  await userEvent.click(input);
  await userEvent.click(page.getByText('beta'));
  await expect.element(input).toHaveValue('beta');
  await userEvent.fill(input, 'delta');
  await userEvent.keyboard('{Enter}{Tab}');
  expect(changes).toEqual(['g', 'beta', 'delta']);
});

// Moving through the list stores nothing unless Enter confirms it, and an emptied field stores
// undefined. Shift+Enter breaks the line, but a break at the very end is dropped: "new" stays
// "new".
test.each([
  { keys: '{Tab}', stored: [] },
  { keys: '{ArrowDown}{Tab}', stored: [] },
  { keys: 'new{Tab}', stored: ['new'] },
  { keys: '{Delete}{Tab}', stored: [undefined] },
  { keys: 'be{Shift>}{Enter}{/Shift}ta{Tab}', stored: ['be\nta'] },
  { keys: 'new{Escape}{Tab}', stored: [] },
  { keys: 'new{Shift>}{Enter}{/Shift}{Tab}', stored: ['new'] },
])('whoever opens the suggestions, presses $keys and leaves has stored $stored', async ({ keys, stored }) => {
  const { input, changes } = showTopic('Order\nreceived');
  await userEvent.click(input);
  await expect.element(page.getByText('beta')).toBeVisible();
  // Selects both lines, so that typing or Delete acts on the whole text.
  (input.element() as HTMLTextAreaElement).select();
  await userEvent.keyboard(keys);
  await expect.poll(() => document.querySelector('[data-test-option-value]')).toBeNull();
  expect(changes).toEqual(stored);
  if (stored.length === 0) await expect.element(input).toHaveValue('Order\nreceived');
});

const suggestions = ['alpha', 'beta', { label: 'gamma', value: 'g', sublabel: 'third' }];

/**
 * The array is returned while still empty and fills as the field reports, so it is to be read
 * after the keys.
 */
function showTopic(initialValue: string) {
  const changes: unknown[] = [];
  show(<Topic initialValue={initialValue} onChange={(value) => changes.push(value)} />);
  return { input: page.getByRole('combobox', { name: 'Topic' }), changes };
}

function Topic({ initialValue, onChange }: { initialValue: string; onChange(value?: string): void }) {
  const [value, setValue] = useState(initialValue);
  // Null means that the field was emptied: the caller is told undefined, and the field gets an
  // empty text back.
  const change = (option: { value: string } | null) => {
    onChange(option?.value);
    setValue(option?.value ?? '');
  };
  return <PaneProperty type="text-with-suggestions" label="Topic" value={value} suggestions={suggestions} onChange={change} />;
}

test('a list leads to the option that begins with what is typed, and Tab leaves all as it was', async () => {
  // Number stands before Normal text, so n alone would lead to the wrong one; both letters have to
  // count together.
  const options = ['Boolean', 'Date', 'Number', 'Normal text'].map((label) => ({ label, value: label }));
  const changes: unknown[] = [];
  show(<PaneProperty type="select" label="Type" value={options[1]} options={options} onChange={(option) => changes.push(option)} />);
  await userEvent.click(page.getByText('Date'));
  // ArrowDown moves to Number, but Tab leaves without choosing, so no change may be noted for it.
  await userEvent.keyboard('{ArrowDown}{Tab}');
  await userEvent.tab({ shift: true });
  // a busy computer lets pass too much time between the keys that it is told to press
  for (const key of 'no') document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  await userEvent.keyboard('{Enter}');
  expect(changes).toEqual([options[3]]);
});

test('an open list stays as it is while its options change', async () => {
  const changes: unknown[] = [];
  const { root } = createPageRoot();
  // Makes new option objects at each drawing, so an option can be recognized by its value only,
  // not by identity.
  const draw = (labels: Record<string, string>, name = 'Execution') => {
    const options = Object.entries(labels).map(([value, label]) => ({ label, value }));
    root.render(<PaneProperty type="select" label={name} options={options} onChange={(option) => changes.push(option)} />);
  };
  draw({ b: 'Second', a: 'First' });
  await userEvent.click(page.getByText('Select...'));
  await userEvent.keyboard('{ArrowDown}');
  draw({ c: 'Third', b: 'Second', a: 'First, finished' }, 'Executions');
  // The new label tells that the second drawing has arrived; without this wait Enter might come
  // before it.
  await expect.element(page.getByText('Executions')).toBeVisible();
  await userEvent.keyboard('{Enter}');
  // The open list still had First under the cursor and hands over that option as it was, although
  // Third now comes first. Only the closed field shows the new label.
  expect(changes).toEqual([{ label: 'First', value: 'a' }]);
  await expect.element(page.getByText('First, finished')).toBeVisible();
});

test('a list shows no choice any more when its value is taken back', async () => {
  show(<Executable />);
  await userEvent.click(page.getByText('Select...'));
  await userEvent.keyboard('no{Enter}');
  await expect.element(page.getByText('Select...')).not.toBeInTheDocument();
  // An undefined value has to bring the placeholder back, rather than leave the last choice on
  // display.
  await userEvent.click(page.getByText('Reset'));
  await expect.element(page.getByText('Select...')).toBeVisible();
});

function Executable() {
  // Made once and kept: the value is looked up by identity below, and options made at each drawing
  // would never equal the stored one.
  const [options] = useState(() => ['Yes', 'No'].map((label) => ({ label, value: label })));
  const [value, setValue] = useState<unknown>();
  return (
    <>
      <PaneProperty
        type="select"
        label="Executable"
        value={options.find((option) => option === value)}
        options={options}
        onChange={setValue}
      />
      <button type="button" onClick={() => setValue(undefined)}>
        Reset
      </button>
    </>
  );
}

// Words are looked for in their order, each behind the one before, whatever their case. After dia
// no bp follows, so only dia is marked. A parenthesis is a plain character here, not the start of
// a pattern.
test.each([
  { words: ['bp', 'dia'], marked: ['Bp', 'dia'] },
  { words: ['dia', 'bp'], marked: ['dia'] },
  { words: ['<b>', '('], marked: ['<b>'] },
])('the words $words mark $marked', async ({ words, marked }) => {
  const element = show(<p>{markWords('Bpmn diagram <b>', words, 'mark')}</p>);
  // Marking must neither lose nor double a character, and <b> stays text.
  await expect.poll(() => element.textContent).toBe('Bpmn diagram <b>');
  expect([...element.querySelectorAll('.mark')].map((mark) => mark.textContent)).toEqual(marked);
});
