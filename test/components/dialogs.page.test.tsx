/*
 * Opens dialogs through the workbench in a real window and answers them as a user would, with keys
 * and clicks. Each call to open returns a promise that settles when its dialog closes, so tests
 * keep the promise, operate the page and await the answer last. Besides the answers, they check
 * what a dialog keeps, calculates or strips from its content while it is open.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { DialogOptions } from '../../workbench/dialogs/DialogOptions';
import { openWindow } from '../frame/openWindow';

/**
 * Enter gives the default response, submit. The tags in the text are there to be shown as
 * characters, since this type of content is no markup.
 */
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
  // All three are opened before any is answered, so the later ones have to wait for their turn.
  const answers = ['first', 'second', 'third'].map((title) => halvek.dialog.open({ ...nameDialog, title } as DialogOptions));
  for (const title of ['first', 'second']) {
    await expect.element(page.getByRole('dialog')).toHaveTextContent(`${title}What is <b>it</b> called?`);
    // The field starts empty each time: "first name" must not be carried over into the second
    // dialog.
    await expect.element(page.getByRole('textbox', { name: 'Name' })).toHaveValue('');
    await userEvent.keyboard(`${title} name{Enter}`);
  }
  await expect.element(page.getByRole('dialog')).toHaveTextContent('third');
  // Closing by the button counts as a cancellation, and the answer then has neither a response nor
  // form data.
  await userEvent.click(page.getByRole('button', { name: 'Close' }));
  expect(await Promise.all(answers)).toEqual([
    { wasCancelled: false, response: 'submit', formData: { name: 'first name' } },
    { wasCancelled: false, response: 'submit', formData: { name: 'second name' } },
    { wasCancelled: true },
  ]);
  // Once the last dialog is answered, the element around the dialogs goes as well.
  await expect.poll(() => document.querySelector('.dialog-host')).toBeNull();
});

test('a refused answer shows why, beside the field it is about, and loses nothing', async () => {
  const { halvek } = await openWindow();
  // Accepts exactly "order", so "order " with its blank is refused. The contentId ties the message
  // to the field with the same id, and closeDialog false keeps the dialog and what was typed.
  const answer = halvek.dialog.open(nameDialog, ({ formData }) =>
    formData?.name === 'order'
      ? { closeDialog: true }
      : { closeDialog: false, validationErrors: [{ contentId: 'name', errorLabel: 'No blanks, please' }] },
  );
  await expect.element(page.getByRole('textbox', { name: 'Name' })).toHaveFocus();
  await userEvent.keyboard('order {Enter}');
  await expect.element(page.getByText('No blanks, please')).toBeVisible();
  await expect.element(page.getByRole('textbox', { name: 'Name' })).toHaveValue('order ');
  await userEvent.click(page.getByText('What is')); // as if to select it
  // Backspace has to reach the field although the text was clicked: it removes the blank, and
  // "order" passes.
  await userEvent.keyboard('{Backspace}{Enter}');
  expect(await answer).toMatchObject({ formData: { name: 'order' } });
});

test('Ctrl+Enter answers from within a field of several lines', async () => {
  const { halvek } = await openWindow();
  // Only some kinds of DialogOptions have actions, so the type is narrowed before they are
  // borrowed.
  const { actions } = nameDialog as Extract<DialogOptions, { actions?: unknown }>;
  const answer = halvek.dialog.open({
    content: { type: 'text_input', id: 'note', multiline: true, focus: true },
    actions,
  } as DialogOptions);
  await expect.element(page.getByRole('textbox')).toHaveFocus();
  // Enter alone breaks the line here, so the default action needs Ctrl with it.
  await userEvent.keyboard('one{Enter}two{Control>}{Enter}{/Control}');
  expect(await answer).toMatchObject({ response: 'submit', formData: { note: 'one\ntwo' } });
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
        // Cuts the current text at its first dot and adds the chosen kind. At first there is no
        // text and "order" is used, which gives order.bpmn; later invoice.txt with .md gives
        // invoice.md.
        value: (content, current = 'order') => current.replace(/\..*/, '') + ((content[0] as { value?: string }).value ?? '.bpmn'),
      },
      { type: 'row', fields: [{ type: 'select', id: 'other', label: 'Other', entries }] },
    ],
  });
  const file = page.getByRole('textbox', { name: 'File' });
  await expect.element(file).toHaveValue('order.bpmn');
  await userEvent.fill(file, 'invoice.txt');
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Other' }), '.md');
  // The select in the row changed, but the calculation reads only the first one. Calculated again,
  // the text would have become invoice.bpmn.
  await expect.element(file).toHaveValue('invoice.txt');
  await userEvent.selectOptions(page.getByRole('combobox', { name: 'Kind' }), '.md');
  await expect.element(file).toHaveValue('invoice.md');
});

test('markup in a text neither acts nor looks like a part of the window, and its words stay', async () => {
  const { halvek } = await openWindow();
  const content = [
    'A **strong** <div class="dialog-host" style="position:fixed">text</div> with a <meta http-equiv="refresh" content="0">',
    '<script>window.ran = 1</script><style>* { color: red }</style><iframe src="/"></iframe><web-view src="/"></web-view>',
    '<input type="submit"><input name="refund" value="5000"><span class="editor-tab">word</span><img src="x" onerror="window.ran = 1">',
    '',
    '- [x] done',
  ].join('\n');
  void halvek.dialog.open({ content });
  await expect.element(page.getByText('strong')).toBeVisible();
  const text = document.querySelector('.dialog-markdown')!;
  // The words inside the div and the span survive, while the contents of script and style are gone
  // with their elements.
  expect(text.textContent.replace(/\s+/g, ' ').trim()).toBe('A strong text with a word done');
  // A class would let the text borrow the look of the window, such as that of dialog-host or
  // editor-tab.
  expect(text.querySelector('[class], [style], [onerror], meta, script, style, iframe, web-view')).toBeNull();
  // The one input left is the box that Markdown makes of "- [x]", and it cannot be operated; the
  // two written as tags are gone.
  expect(Array.from(text.querySelectorAll('input'), (input) => [input.type, input.checked, input.disabled])).toEqual([
    ['checkbox', true, true],
  ]);
});
