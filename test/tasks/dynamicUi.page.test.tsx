/*
 * Renders a form from field descriptions, fills it in like a user and checks the object it
 * submits. openForm turns the short descriptions into a task, mounts the form and returns an array
 * that stays empty until onSubmit pushes into it, so tests read it after clicking a button. Kept
 * state and defaults go in as loosely typed values, mostly text, and what comes out has the type
 * of the field. Fields without a value are left out of the result.
 */
import type { ComponentProps } from 'react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { DynamicUi } from '../../app-kit/dynamic-ui/DynamicUi';
import type { DynamicUiFormField, DynamicUiFormState } from '../../app-kit/dynamic-ui/DynamicUiFormField';
import { createPageRoot } from '../frame/createPageRoot';

/**
 * Options are written as an object here and turned into the JSON text that customForm holds.
 */
type Field = Partial<Omit<DynamicUiFormField, 'customForm'>> & { options?: object };

/** A form with these fields; their ids are "f0", "f1" and so on. Gives what it sends. */
async function openForm(fields: Field[], state?: DynamicUiFormState, props: Partial<ComponentProps<typeof DynamicUi>> = {}) {
  const { root } = createPageRoot();
  // The field is spread last, so a case can replace the generated id, type and label.
  const formFields = fields.map(({ options, ...field }, index) => ({
    id: `f${index}`,
    type: 'string',
    label: `Field ${index}`,
    customForm: options && JSON.stringify(options),
    ...field,
  }));
  const results: unknown[] = [];
  const task = { flowNodeId: 'Approve', flowNodeInstanceId: '1', userTaskConfig: { formFields } };
  root.render(<DynamicUi task={task} state={state} onSubmit={(result) => results.push(result)} {...props} />);
  await expect.element(page.getByRole('heading', { name: 'User Task' })).toBeVisible();
  return results;
}

/**
 * The last key contains a comma and a space, the same characters that separate several keys in a
 * default such as "x, y". It shows whether a kept value is wrongly split.
 */
const entries = ['x', 'y', 'Bonn, Rhine'].map((key) => ({ key, value: `Entry ${key}` }));
const enumValues = ['x', 'y', 'z'].map((id) => ({ id, name: `Entry ${id}` }));

interface Case extends Field {
  state?: unknown;
  typed?: string;
  /** Nothing: the field is left out. */
  sends?: unknown;
}

// Kept state wins over the default, even when it is empty: "old" with the state "" sends nothing,
// and a checked default with "" sends false. Dates near midnight are built from local parts and
// passed as ISO text, so the expected local value holds in any time zone. Half past midnight on 1
// January 2027 is a Friday, whose ISO week still belongs to 2026, hence 2026-W53.
test('every field starts with what was kept or with its default, and sends what it holds', async () => {
  // Numbers are sent as numbers when they survive the conversion: "2.50" gives 2.5 and "-0042"
  // gives -42. 9007199254740993 lies above 2 to the power of 53 and would be rounded to an even
  // neighbour, so it stays text, while 100000000000000000 can be represented exactly and becomes
  // 1e17. A default with decimals is cut for a long: 14.696499999999999 gives 14. Choices that no
  // longer exist, such as "gone", send nothing.
  const cases: Case[] = [
    { type: 'string', defaultValue: 'old', sends: 'old' },
    { type: 'string', defaultValue: 'old', state: 'kept', sends: 'kept' },
    { type: 'string', defaultValue: 'old', state: '' },
    { type: 'string' },
    { type: 'string', options: { multiline: 'true' }, defaultValue: 'one\ntwo', sends: 'one\ntwo' },
    { type: 'starRating', typed: 'four', sends: 'four' },
    { type: 'number', typed: '2.50', sends: 2.5 },
    { type: 'number', defaultValue: '14.6965', sends: 14.6965 },
    { type: 'number', defaultValue: '14.6965', typed: '14.70', sends: 14.7 },
    { type: 'number' },
    { type: 'long', typed: '1e3', sends: 1000 },
    { type: 'long', state: '1.5', typed: '2', sends: 2 },
    { type: 'long', defaultValue: '14.696499999999999', sends: 14 },
    { type: 'long', typed: '-0042', sends: -42 },
    { type: 'long', typed: '9007199254740993', sends: '9007199254740993' },
    { type: 'long', defaultValue: '100000000000000000', sends: 1e17 },
    { type: 'boolean', sends: false },
    { type: 'boolean', state: 'on', sends: true },
    { type: 'boolean', defaultValue: 'true', sends: true },
    { type: 'boolean', defaultValue: 'true', state: '', sends: false },
    { type: 'checkbox', options: { entries }, defaultValue: 'x, y', sends: ['x', 'y'] },
    { type: 'checkbox', options: { entries }, defaultValue: 'x, y', state: 'Bonn, Rhine', sends: 'Bonn, Rhine' },
    { type: 'checkbox', options: { entries }, state: ['y', 'Bonn, Rhine'], sends: ['y', 'Bonn, Rhine'] },
    { type: 'checkbox', options: { entries } },
    { type: 'radio', options: { entries }, defaultValue: 'x', state: 'y', sends: 'y' },
    { type: 'select', options: { entries }, defaultValue: 'y', sends: 'y' },
    { type: 'select', options: { entries }, defaultValue: 'gone' },
    { type: 'enum', enumValues, defaultValue: 'z', sends: 'z' },
    { type: 'enum', enumValues, options: { displayAs: 'radio' }, defaultValue: 'z', sends: 'z' },
    { type: 'enum', enumValues, options: { displayAs: 'checkbox' }, defaultValue: 'x, z', sends: ['x', 'z'] },
    { type: 'range', sends: '0' },
    { type: 'range', options: { min: 20, max: 0 }, state: '300', sends: '100' },
    { type: 'color', defaultValue: '#f00', sends: '#ff0000' },
    { type: 'date', defaultValue: '2026-01-02', sends: '2026-01-02' },
    { type: 'datetime-local', defaultValue: '2026-01-02T10:20:30', typed: '2026-01-02T19:00', sends: '2026-01-02T19:00' },
    { type: 'date', defaultValue: '2026-12-31T11:00:00.000Z', sends: '2026-12-31' },
    { type: 'datetime-local', defaultValue: new Date(2026, 11, 31, 23, 30).toISOString(), sends: '2026-12-31T23:30' },
    { type: 'time', defaultValue: new Date(2026, 11, 31, 23, 30).toISOString(), sends: '23:30' },
    { type: 'month', defaultValue: new Date(2026, 11, 31, 23, 30).toISOString(), sends: '2026-12' },
    { type: 'week', defaultValue: new Date(2027, 0, 1, 0, 30).toISOString(), sends: '2026-W53' },
    { type: 'month', defaultValue: '2026-12-31', sends: '2026-12' },
    { type: 'month', defaultValue: 'Dez 2026' },
    { type: 'hidden', defaultValue: 'unseen', state: 'other', sends: 'unseen' },
    { type: 'hidden', defaultValue: '' },
    { type: 'file' },
  ];
  // state, typed and sends belong to the test and are taken off before the form sees the field.
  const results = await openForm(
    cases.map(({ state, typed, sends, ...field }) => field),
    Object.fromEntries(cases.map(({ state }, index) => [`f${index}`, state])),
  );
  // The exact match matters: "Field 1" is also part of "Field 10" and the labels after it.
  for (const [index, { typed }] of cases.entries())
    if (typed) await userEvent.fill(page.getByLabelText(`Field ${index}`, { exact: true }), typed);
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect(results).toHaveLength(1);
  const sent = results[0] as Record<string, unknown>;
  // Puts the sent value into a copy of its case and compares the whole table, so a failure shows
  // the field it belongs to. toEqual treats a missing property like undefined, which covers the
  // cases without sends.
  expect(cases.map((field, index) => ({ ...field, sends: sent[`f${index}`] }))).toEqual(cases);
});

test('a question is answered with its two buttons, and Enter means the first', async () => {
  // An empty description becomes a plain text field. The confirm field replaces the usual button
  // by two and sends true or false under its own id.
  const results = await openForm([{}, { type: 'confirm', label: 'Do you agree?', options: { declineButtonText: 'Never' } }]);
  await userEvent.fill(page.getByRole('textbox', { name: 'Field 0', exact: true }), 'Ada');
  await userEvent.keyboard('{Enter}');
  await userEvent.click(page.getByRole('button', { name: 'Never' }));
  expect(results).toEqual([
    { f0: 'Ada', f1: true },
    { f0: 'Ada', f1: false },
  ]);
  await expect.element(page.getByRole('textbox')).toHaveValue('Ada'); // sending may fail: the form keeps what it held
});

test('what was typed between the steps of a number is refused, also when it was kept', async () => {
  // The kept number has five decimals, like the default. The first attempt to send must add
  // nothing to the results, so only 2.72 is found in the end.
  const results = await openForm([{ type: 'number', defaultValue: '3.14159' }], { f0: '2.71828' });
  const send = () => userEvent.click(page.getByRole('button', { name: 'OK' }));
  await send();
  await userEvent.fill(page.getByLabelText('Field 0'), '2.72');
  await send();
  expect(results).toEqual([{ f0: 2.72 }]);
});

test('fields whose ids every object knows hold only what was entered', async () => {
  const told: unknown[] = [];
  const onStateChange = (_value: string, name: string, state: DynamicUiFormState) => told.push(state[name]);
  // Plain objects inherit both names. Reading the empty state without care would find functions
  // there, show one in the text field and hide the default of the checkbox.
  const results = await openForm([{ id: 'constructor' }, { id: 'valueOf', type: 'boolean', defaultValue: 'true' }], {}, { onStateChange });
  await expect.element(page.getByRole('textbox')).toHaveValue('');
  await userEvent.fill(page.getByRole('textbox'), 'Ada');
  await userEvent.click(page.getByRole('checkbox'));
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect(results).toEqual([{ constructor: 'Ada', valueOf: false }]);
  // An unchecked box has no entry in the state, so the lookup must give undefined and not the
  // inherited function.
  expect(told).toEqual(['Ada', undefined]);
});

/**
 * Draws two inputs that no field accounts for: one borrows the id of the next field, f1, and the
 * other has a name that the form does not know.
 */
const Offer = () => (
  <>
    <input type="hidden" name="f1" value="5000" />
    <input name="discount" aria-label="Discount" defaultValue="90" />
  </>
);

test('only what a field has drawn for itself is sent and told', async () => {
  const told: unknown[] = [];
  const results = await openForm([{ type: 'offer' }, { type: 'number', defaultValue: '5' }], undefined, {
    customFieldComponents: { offer: Offer },
    // Keeps the arguments of a change as a list: the value, the name and the whole state.
    onStateChange: (...change) => told.push(change),
  });
  await userEvent.fill(page.getByLabelText('Discount'), '95');
  await userEvent.fill(page.getByLabelText('Field 1'), '6');
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  // f1 is 6 from its own input and not 5000 from the hidden one, and the discount does not appear
  // at all.
  expect(results).toEqual([{ f1: 6 }]);
  // Typing the discount reported nothing. State holds the text "6", whereas the submitted result
  // holds the number.
  expect(told).toEqual([['6', 'f1', { f1: '6' }]]);
});

test('a text with active content shows only its text, and its links open elsewhere', async () => {
  // Mixes a Markdown link with HTML that would run script by two ways, an event attribute and a
  // script element; either would change the title of the document.
  const defaultValue =
    'See [the offer](https://shop.example) <img src="data:," onerror="document.title = `run`"> <script>document.title = "run"</script>';
  await openForm([{ type: 'paragraph', defaultValue }]);
  await expect.element(page.getByRole('link', { name: 'the offer' })).toHaveAttribute('target', '_blank');
  // An image may remain, but not with its handler, and no script element may be left in the
  // paragraph.
  expect(document.querySelector('.app-sdk-paragraph :is(script, [onerror])')).toBeNull();
});
