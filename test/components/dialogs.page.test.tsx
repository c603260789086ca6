import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { DialogOptions } from '../../workbench/dialogs/DialogOptions';
import { openWindow } from '../frame/openWindow';

const nameDialog: DialogOptions = {
  content: [
    { type: 'text', text: 'What is <b>it</b> called?' },
    { type: 'text_input', id: 'name', label: 'Name', focus: true },
  ],
  actions: [
    { response: 'cancel', cancel: true },
    { response: 'submit', default: true },
  ],
};

test('dialogs opened in one turn show one after the other, and each caller gets its own answer', async () => {
  const { halvek } = await openWindow();
  const answers = ['first', 'second', 'third'].map((title) => halvek.dialog.open({ ...nameDialog, title } as DialogOptions));
  for (const title of ['first', 'second']) {
    await expect.element(page.getByRole('dialog')).toHaveTextContent(`${title}What is <b>it</b> called?`);
    await expect.element(page.getByRole('textbox', { name: 'Name' })).toHaveValue('');
    await userEvent.keyboard(`${title} name{Enter}`);
  }
  await expect.element(page.getByRole('dialog')).toHaveTextContent('third');
  await userEvent.click(page.getByRole('button', { name: 'Close' }));
  expect(await Promise.all(answers)).toEqual([
    { wasCancelled: false, response: 'submit', formData: { name: 'first name' } },
    { wasCancelled: false, response: 'submit', formData: { name: 'second name' } },
    { wasCancelled: true },
  ]);
  await expect.poll(() => document.querySelector('.dialog-host')).toBeNull();
});

test('a refused answer shows why, beside the field it is about, and loses nothing', async () => {
  const { halvek } = await openWindow();
  const answer = halvek.dialog.open(nameDialog, ({ formData }) =>
    formData?.name === 'order'
      ? { closeDialog: true }
      : { closeDialog: false, validationErrors: [{ contentId: 'name', errorLabel: 'No blanks, please' }] },
  );
  await expect.element(page.getByRole('textbox', { name: 'Name' })).toHaveFocus();
  await userEvent.keyboard('order {Enter}');
  await expect.element(page.getByText('No blanks, please')).toBeVisible();
  await expect.element(page.getByRole('textbox', { name: 'Name' })).toHaveValue('order ');
  await userEvent.keyboard('{Backspace}{Enter}');
  expect(await answer).toMatchObject({ formData: { name: 'order' } });
});

test('a text that is calculated follows the selects of the dialog, from what the user has typed', async () => {
  const { halvek } = await openWindow();
  const entries = ['.bpmn', '.md'].map((value) => ({ value, label: value }));
  void halvek.dialog.open({
    content: [
      { type: 'select', id: 'kind', label: 'Kind', entries },
      {
        type: 'text_input',
        id: 'file',
        label: 'File',
        value: (content, current = 'order') => current.replace(/\..*/, '') + ((content[0] as { value?: string }).value ?? '.bpmn'),
      },
      { type: 'row', fields: [{ type: 'select', id: 'other', label: 'Other', entries }] },
    ],
  });
  const file = page.getByRole('textbox', { name: 'File' });
  await expect.element(file).toHaveValue('order.bpmn');
  await userEvent.fill(file, 'invoice.txt');
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Other' }), '.md');
  await expect.element(file).toHaveValue('invoice.txt');
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Kind' }), '.md');
  await expect.element(file).toHaveValue('invoice.md');
});

test('markdown of a dialog runs no script', async () => {
  const { halvek } = await openWindow();
  void halvek.dialog.open({ content: 'A **strong** text<script>window.ran = 1</script><img src="x" onerror="window.ran = 1">' });
  await expect.element(page.getByText('strong')).toBeVisible();
  expect(document.querySelector('.dialog-markdown')!.innerHTML).not.toMatch(/script|onerror/);
});
