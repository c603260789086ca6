/*
 * Edits the form fields of a user task through its pane and checks what reaches the model. A test
 * opens a task from a piece of XML, types or picks from menus as a user would, and reads the
 * fields back from the task. Storing lags behind typing in places, so most reads are polled; a
 * plain read stands where the value must already be there or must not have changed.
 */
import { expect, test } from 'vitest';
import { type Locator, page, userEvent } from 'vitest/browser';
import type { BpmnFormField } from '../../extensions/bpmn-editor/shared/elements/BpmnFormField';
import { openTask } from './openTask';

async function openForm(fields: string) {
  const { model } = await openTask('userTask', `<camunda:formData>${fields}</camunda:formData>`);
  await expect.element(page.getByTitle('Add Form Field')).toBeVisible();
  // The task is fetched from the model at each call, so a poll sees the present state. A task
  // without form fields gives an empty list.
  const readFields = () => (model.elements.getById('Task_1') as { formFields?: BpmnFormField[] }).formFields ?? [];
  return { model, readFields, readField: (index = 0) => readFields()[index]! };
}

const getField = (name: string) => page.getByRole('textbox', { name, exact: true });

/**
 * Replaces the whole content by keys. The text may hold key names such as {Enter}, and an empty
 * text just clears the field.
 */
async function retype(field: Locator, text: string) {
  await expect.element(field).toBeInTheDocument();
  (field.element() as HTMLElement).focus();
  await userEvent.keyboard(`{Control>}a{/Control}{Delete}${text}`);
}

async function chooseType(label: string) {
  const type = page.getByRole('combobox', { name: 'Type' });
  await expect.element(type).toBeInTheDocument();
  // The click goes to the control around the input, which opens the list of options.
  await userEvent.click(type.element().closest('.select__control')!);
  await userEvent.click(page.getByRole('option', { name: label, exact: true }));
}

async function chooseInMenu(label: string) {
  await userEvent.click(page.getByTitle('More options'));
  await userEvent.click(page.getByRole('menuitem', { name: label, exact: true }));
}

test('an id that can not be used is not stored, and says why', async () => {
  const { readFields } = await openForm('<camunda:formField id="amount" type="number"/><camunda:formField id="sum" type="number"/>');
  // An empty id breaks two rules at once, and both messages are shown.
  await retype(getField('ID'), '{Enter}');
  await expect.element(page.getByText('ID must not be empty')).toBeVisible();
  await expect.element(page.getByText('ID has to be QName compliant')).toBeVisible();
  // The open field is the second one, sum, so amount is already taken by the first.
  await retype(getField('ID'), 'amount{Enter}');
  await expect.element(page.getByText('ID has to be unique')).toBeVisible();
  // Both rejected entries have left the stored ids alone.
  expect(readFields().map(({ id }) => id)).toEqual(['amount', 'sum']);
  await retype(getField('ID'), 'ns:total{Enter}');
  await expect.poll(() => readFields().map(({ id }) => id)).toEqual(['amount', 'ns:total']);
  await expect.element(getField('ID')).toHaveValue('ns:total'); // the field stays open
  await expect.element(getField('ID')).toHaveFocus(); // in the diagram the next keys would change the task
});

test('a number can be typed with pauses, and an expression can stand in its place', async () => {
  const { readField } = await openForm('<camunda:formField id="amount" type="number"/>');
  const step = () => readField().parsedCustomForm?.step;
  // The pause after "2." must not rewrite the text to "2", or the next keys would make it 250
  // instead of 2.50.
  await retype(getField('Step'), '2.');
  await expect.poll(step).toBe(2);
  await userEvent.keyboard('50');
  await expect.poll(step).toBe(2.5);
  await retype(getField('Step'), '');
  await expect.poll(step).toBeUndefined();
  // A text that is no number is stored as it is, as a string.
  await userEvent.keyboard('token.step');
  await expect.poll(step).toBe('token.step');
});

test('what was typed last is stored when the task is left', async () => {
  const { model, readField } = await openForm('<camunda:formField id="amount" type="number"/>');
  await retype(getField('Label'), 'Amount');
  // Neither Enter nor Tab came before, so leaving the task has to store the label itself.
  model.selection.selectElements([]);
  await expect.poll(() => readField().label).toBe('Amount');
});

test('what was typed into one item is kept when another one is removed', async () => {
  const { readField } = await openForm('<camunda:formField id="center" type="select"/>');
  await expect.element(page.getByTitle('Missing items')).toBeVisible();
  // The double click adds two items.
  await userEvent.dblClick(page.getByRole('button', { name: 'Add item' }));
  await expect.poll(() => getField('Label').all().length).toBe(3); // that of the field and those of its items
  await expect.element(page.getByTitle('Missing items')).not.toBeInTheDocument();
  // Position 0 is the label of the form field, 1 and 2 are those of the items. This fills the
  // second item, and then the first is removed.
  await retype(getField('Label').nth(2), 'Logistics');
  await userEvent.click(page.getByTitle('Remove item').first());
  // The key was made up when the item was added, so only its pattern can be compared.
  await expect
    .poll(() => readField().parsedCustomForm?.entries)
    .toEqual([{ key: expect.stringMatching(/^Value_\w{8}$/), value: 'Logistics' }]);
});

test('another type keeps the default value, on one line where there is only one', async () => {
  const { model, readField } = await openForm('<camunda:formField id="note" type="textarea" defaultValue="a&#10;b"/>');
  await chooseType('Text');
  // A text field has one line, so the line break in the default value becomes a space.
  await expect.poll(() => readField().defaultValue).toBe('a b');
  await expect.element(page.getByText('Rows')).not.toBeInTheDocument();
  // One undo brings back both the type and the line break, so they were changed in one step.
  model.undo();
  expect(readField()).toMatchObject({ type: 'textarea', defaultValue: 'a\nb' });
  await expect.element(page.getByText('Textarea', { exact: true })).toBeVisible();
});

test('a form is built from nothing, and a copied field comes back behind the others', async () => {
  const { model, readFields } = await openForm(
    '<camunda:formField id="note" type="enum"><camunda:value id="1" name="One"/></camunda:formField>',
  );
  // The copy has to outlive the removal of the field it was taken from.
  await chooseInMenu('Copy');
  await chooseInMenu('Remove form field');
  await expect.element(page.getByText('Use the + icon to add form fields.')).toBeVisible();
  await userEvent.click(page.getByTitle('Add Form Field'));
  await expect.element(getField('ID')).toHaveValue(readFields()[0]!.id);
  await chooseInMenu('Paste');
  // The pasted field comes second, behind the new one, and keeps the id note, which is free again.
  await expect.poll(() => readFields()[1]).toMatchObject({ id: 'note', type: 'enum', values: [{ key: '1', value: 'One' }] });
  // It is added at the end, so the pane has to scroll to it.
  await expect.element(getField('ID').last()).toBeInViewport();
  // Undoing everything also takes back the removal, which leaves the one field from the start.
  while (model.canUndo()) model.undo();
  expect(readFields().map(({ id }) => id)).toEqual(['note']);
});
