/*
 * Drives the documentation editor with key presses and clicks, and checks both where the focus is
 * and what reaches the BPMN model. openTask() opens a diagram with a user task, waits until it is
 * interactive and opens the editor for that task. Tests then act on the page and read the element
 * back from the model. Focus matters throughout, because keys that miss their field can end up in
 * the diagram.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { BpmnDocumentModel } from '../../extensions/bpmn-editor/document/BpmnDocumentModel';
import { diagram } from './diagram';
import { openFiles } from './openFiles';

/**
 * The form settings are JSON inside an XML attribute, which is why their quotes are escaped where
 * the task is built.
 */
const configuration = JSON.stringify({
  customProperties: [
    { name: 'readOnly', value: 'true' },
    { name: 'a', value: '1' },
  ],
});
const task = `<bpmn:userTask id="Ask" name="Ask"><bpmn:documentation>*Be* kind</bpmn:documentation><bpmn:extensionElements><camunda:formData>
  <camunda:formField id="answer" type="rating" customForm="${configuration.replaceAll('"', '&quot;')}"/>
</camunda:formData></bpmn:extensionElements></bpmn:userTask><bpmn:task id="Pack"/>`;

async function openTask() {
  const text = diagram(task, { shapes: { Ask: 0, Pack: 200 } });
  // The copy has the same ids and differs in one word, so the text 'Be kind' finds only the field
  // of a.bpmn.
  const { halvek, toUri } = await openFiles({ 'a.bpmn': text, 'copy.bpmn': text.replace('kind', 'quick') });
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(toUri('a.bpmn'));
  const model = await halvek.editors.getEditorDocumentModel<BpmnDocumentModel>(editorDocument);
  await model.waitForInteractivity();
  halvek.commands.executeCommand('bpmnDocumentationEditor.workbench.openOrFocusBpmnDocumentationEditor', ['Ask', model]);
  const read = () => model.elements.getById('Ask') as { documentation: string; formFields: { id: string; parsedCustomForm: object }[] };
  return { halvek, model, read };
}

test('a documentation takes every key, and shows what an undo makes of it', async () => {
  const { halvek, model, read } = await openTask();
  // The stars in '*Be* kind' are markup: the field shows the text without them, while the model
  // keeps them.
  const text = page.getByRole('textbox').filter({ hasText: 'Be kind' });
  await text.click();
  await userEvent.keyboard('{Control>}{End}{/Control} and patient');
  await expect.poll(() => read().documentation).toBe('*Be* kind and patient');
  // The test does not fix how many undo steps the typing makes, so it takes back all of them.
  while (model.canUndo()) model.undo();
  await expect.element(page.getByText('and patient')).not.toBeInTheDocument();
  model.selection.selectElements(['Ask', 'Pack']);
  await expect.element(page.getByText('Cannot edit multiple elements simultaneously.', { exact: false })).toBeVisible();
  halvek.editors.focusOrOpenEditorDocument('file:///w/c.txt');
  await expect.element(page.getByText('Open a BPMN to get started.')).toBeVisible();
});

test('the keys of who goes on to a copy of the diagram are not for the same field there', async () => {
  const { halvek, model } = await openTask();
  halvek.panes.showPaneArea('right');
  const copy = halvek.editors.focusOrOpenEditorDocument('file:///w/copy.bpmn');
  const copyModel = await halvek.editors.getEditorDocumentModel<BpmnDocumentModel>(copy);
  await copyModel.waitForInteractivity();
  const fields = [
    { selected: ['Ask'], field: page.getByRole('textbox').filter({ hasText: 'Be kind' }) },
    { selected: ['Ask'], field: page.getByLabelText('Element Name') },
    { selected: [], field: page.getByLabelText('Definition ID') },
  ];
  for (const { selected, field } of fields) {
    halvek.editors.focusOrOpenEditorDocument('file:///w/a.bpmn');
    // With the same selection in both diagrams, the same kind of field can appear for the copy,
    // which is where keys could land by mistake. The empty selection is for the field with the
    // definition's id.
    for (const { selection } of [model, copyModel]) selection.selectElements(selected);
    await field.click();
    halvek.editors.focusOrOpenEditorDocument(copy);
    // An svg element has the focus, so it is the diagram that gets the keys. Its tag name is in
    // lower case, unlike those of HTML elements.
    await expect.poll(() => document.activeElement?.tagName).toBe('svg');
  }
});

test('a documentation takes every key also when its diagram gets another name', async () => {
  const { halvek, model, read } = await openTask();
  await page.getByRole('textbox').filter({ hasText: 'Be kind' }).click();
  // Answers with a path at once, so no dialog waits for input. The text field is not clicked again
  // after saving, so the later keys arrive only if the focus survives the new name.
  halvek.dialog.showSaveFile = async () => '/w/new.bpmn';
  await halvek.editors.saveEditorDocumentAs(halvek.editors.getFocusedEditorDocument()!);
  await expect.element(page.getByRole('tab', { name: 'new.bpmn' })).toBeVisible();
  await userEvent.keyboard('{Control>}{End}{/Control} and patient');
  await expect.poll(() => read().documentation).toBe('*Be* kind and patient');
  expect(model.getUri()).toBe('file:///w/new.bpmn');
});

test('the first click on a form field selects it, the second one edits', async () => {
  const { read } = await openTask();
  // Empty cells show a dash, and nth counts from 0, so this is the third of them.
  const hint = page.getByRole('cell', { name: '-' }).nth(2);
  await expect.element(page.getByText('rating')).toBeVisible();
  await hint.getByRole('button').click();
  await hint.getByRole('button').click();
  await userEvent.keyboard('Be brief{Enter}');
  expect(read().formFields[0]!.parsedCustomForm).toMatchObject({ hint: 'Be brief' });
  await expect.poll(() => document.activeElement!.textContent).toBe('Be brief'); // not the diagram, where the next key may delete the task
  // Unticking removes the readOnly entry instead of setting it to false, and leaves the hint and
  // the property `a` alone.
  await page.getByRole('checkbox', { name: 'ReadOnly' }).click();
  expect(read().formFields[0]!.parsedCustomForm).toEqual({ hint: 'Be brief', customProperties: [{ name: 'a', value: '1' }] });
  // One click is enough here, because the form field is already selected. An id with a space is
  // refused: the message appears, the model keeps 'answer', and Escape gives up the edit.
  await page.getByRole('button', { name: 'answer' }).click();
  await userEvent.keyboard('{Control>}a{/Control}no id{Enter}');
  await expect.element(page.getByText('ID has to be QName compliant')).toBeVisible();
  expect(read().formFields[0]!.id).toBe('answer');
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('button', { name: 'answer' })).toBeVisible();
});

test('who saves while typing the id of a form field types on, and Tab leads from there to the next cell', async () => {
  const { read } = await openTask();
  const id = page.getByRole('button', { name: 'answer' });
  await id.click();
  await id.click();
  // Control stays down for both keys: select all, then save. If saving ended the edit, '_1' would
  // not arrive behind the old text.
  await userEvent.keyboard('{Control>}as{/Control}');
  await userEvent.keyboard('{End}_1{Tab}');
  await expect.element(page.getByRole('textbox', { name: 'Label' })).toHaveFocus();
  // Leaving a cell by Tab or Shift+Tab stores its text, so the model has both the id and the label
  // afterwards.
  await userEvent.keyboard('Answer{Shift>}{Tab}{/Shift}');
  await expect.element(page.getByRole('textbox', { name: 'ID' })).toHaveFocus();
  expect(read().formFields[0]).toMatchObject({ id: 'answer_1', label: 'Answer' });

  await page.getByRole('cell').nth(1).click();
  await page.getByRole('cell').nth(4).click(); // it stays in place while the first one closes
  await expect.element(page.getByRole('textbox', { name: 'Hint' })).toHaveFocus();
});

test('the keys stay with a form field that moves up', async () => {
  const { model } = await openTask();
  // The new form field comes after 'answer' and so can move up. Its row changes place in the
  // table, which must not cost the button its focus; rowIndex counts from 0.
  const id = model.elements.addUserTaskFormField('Ask');
  const field = page.getByRole('button', { name: id });
  await field.click();
  model.elements.moveUserTaskFormField('Ask', id, 'up');
  await expect.poll(() => document.activeElement?.closest('tr')?.rowIndex).toBe(1);
  await expect.element(field).toHaveFocus();
});

test('a default value of several lines keeps them while it is edited', async () => {
  const { model, read } = await openTask();
  model.elements.setUserTaskFormFieldProperty('Ask', 'answer', { defaultValue: 'Yes\nNo' });
  // White space in an accessible name is collapsed, so the line break reads as a space here.
  const cell = page.getByRole('button', { name: 'Yes No' });
  await cell.click();
  await cell.click();
  // Control+End goes behind the last line, and Enter stores the text instead of adding a line.
  await userEvent.keyboard('{Control>}{End}{/Control}, never{Enter}');
  expect(read().formFields[0]).toMatchObject({ defaultValue: 'Yes\nNo, never' });
});
