/*
 * Drives the dialog queue and the notification list of a test window without rendering anything.
 * Dialogs are requested first and each request returns a promise; the test then plays the user
 * through submit, close or a dialog's own response callback, and awaits the promises last. Since
 * one dialog is answered at a time, the order of these calls decides which request gets which
 * answer.
 */
import { expect, test } from 'vitest';
import type { QueuedDialog } from '../../workbench/dialogs/DialogOptions';
import { createTestHalvek } from './createTestHalvek';

test('dialogs wait for each other, and each caller gets its own answer', async () => {
  const { dialog } = createTestHalvek().halvek;
  const shown: QueuedDialog[] = [];
  dialog.on('EVENT_OPEN_DIALOG', (opened) => shown.push(opened));
  // All three are requested before any is answered, so the second and third have to wait in the
  // queue.
  const answers = [dialog.prompt('Name', ''), dialog.showOpenFile(), dialog.open({ content: 'Sure?', actions: ['ok'] })];
  dialog.submit('submit', { promptValue: 'orders' });
  // A cancelled file choice resolves to null, whereas the prompt resolves to the bare promptValue
  // and a custom dialog to the whole response.
  shown[1]!.responseCallbackFn({ wasCancelled: true, formData: { filenames: null } });
  shown[1]!.responseCallbackFn({ wasCancelled: true }); // too late: must not close the next dialog
  // Shorthand is expanded: a string becomes one markdown item, and the action 'ok' gets the label
  // 'Ok'.
  expect(dialog.getViewData().dialog?.options).toEqual({
    type: 'custom',
    content: [{ type: 'markdown', text: 'Sure?' }],
    actions: [{ response: 'ok', label: 'Ok' }],
  });
  dialog.close();
  expect(await Promise.all(answers)).toEqual(['orders', null, { wasCancelled: true }]);
  expect(shown.map(({ id }) => id)).toEqual(['dialog-1', 'dialog-2', 'dialog-3']);
  expect(dialog.isActive()).toBe(false);
});

test('a dialog stays open until its validator agrees, and a double click is one answer', async () => {
  const { dialog } = createTestHalvek().halvek;
  const validated: unknown[] = [];
  const refusal = { closeDialog: false as const, validationErrors: [{ contentId: 'name', errorLabel: 'Missing' }] };
  const answer = dialog.open({ content: { type: 'text_input', id: 'name' } }, async ({ formData }) => {
    validated.push(formData?.name);
    return formData?.name ? { closeDialog: true } : refusal;
  });
  dialog.submit('submit', { name: '' });
  // This click arrives while the first answer is still being validated and is dropped, so
  // validated holds '' just once.
  dialog.submit('submit', { name: '' });
  // The validator is asynchronous, so its refusal shows up in the view data only after a while.
  await expect.poll(() => dialog.getViewData().validationResult).toEqual(refusal);
  dialog.submit('submit', { name: 'a' });
  expect((await answer).formData).toEqual({ name: 'a' });
  expect(validated).toEqual(['', 'a']);
});

test('a cancellation does not wait for the answer that is being checked', async () => {
  const { dialog } = createTestHalvek().halvek;
  let finishCheck = () => {};
  const answer = dialog.open({ content: 'Sure?' }, async ({ wasCancelled }) => {
    if (!wasCancelled) await new Promise<void>((resolve) => (finishCheck = resolve));
    return { closeDialog: true };
  });
  const next = dialog.open({ content: 'Really?' });
  dialog.submit('submit', {});
  dialog.close();
  expect(await answer).toEqual({ wasCancelled: true });
  // The late verdict belongs to a dialog that is already gone and must not close its successor.
  finishCheck();
  await Promise.resolve();
  expect(dialog.isActive()).toBe(true); // the next one
  dialog.close();
  await next;
});

test('the list of notifications closes with its last one and keeps progress lines at the end', () => {
  const { notifications } = createTestHalvek().halvek;
  const progress = notifications.open({ content: 'Deploying …', sticky: true });
  const note = notifications.open('Saved');
  // The note was opened later, yet it is listed before the sticky progress line.
  expect(notifications.getViewData()).toMatchObject({ maximized: true, notifications: [{ id: note }, { id: progress }] });
  notifications.toggle();
  // An id that no notification has is passed over without an error.
  notifications.close(note, progress, 'unknown');
  expect(notifications.getViewData()).toEqual({ maximized: false, notifications: [] });
});
