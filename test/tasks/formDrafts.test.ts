/*
 * Both tests use a test workbench: one compares its storage slots before and after initialization,
 * the other writes and reads drafts through a new FormDraft each time, so a value must outlive the
 * object that kept it.
 */
import { expect, test } from 'vitest';
import type { FlowNodeInstance } from '../../engine-client/records/FlowNodeInstance';
import { FormDraft } from '../../extensions/engine-debugger/tasks/FormDraft';
import { registerTasks } from '../../extensions/engine-debugger/tasks/registerTasks';
import { createTestHalvek } from '../workbench/createTestHalvek';

const day = 24 * 60 * 60 * 1000;

test('a start of the window forgets forms that were left a month ago, and nothing else', async () => {
  const { halvek, slots } = createTestHalvek();
  halvek.icons.setComponent(Object.assign(() => null, { registerIcon() {} }));
  const store = (name: string, age: number) => halvek.getLocalStorage(name).save({ state: { note: 'typed' }, date: Date.now() - age });
  // The ages of 29 and 31 days lie on either side of the limit. The third key is old enough too,
  // but holds the prefix only in its middle, so it has to stay.
  store('TaskViewer-FormState-1-Approve', 29 * day);
  store('TaskViewer-FormState-2-Approve', 31 * day);
  store('Other-TaskViewer-FormState-3-Approve', 31 * day);
  const before = [...slots.keys()];
  await halvek.initialize(async () => registerTasks(halvek));
  expect(before.filter((key) => !slots.has(key))).toEqual(['xqj/TaskViewer-FormState-2-Approve']);
});

test('each execution of a task keeps what was typed for it', () => {
  const { halvek } = createTestHalvek();
  const userTaskConfig = { formFields: [{ id: 'pin', type: 'password' }] };
  const open = (flowNodeInstanceId: string) =>
    new FormDraft(halvek, { processInstanceId: '1', flowNodeId: 'Pay', flowNodeInstanceId, userTaskConfig } as unknown as FlowNodeInstance);
  open('Bert').keep('eur', '9');
  open('Bert').keep('pin', '1234');
  // Both drafts belong to the same process instance and flow node, so only flowNodeInstanceId can
  // keep them apart.
  expect(open('Anna').load()).toEqual({});
  open('Anna').clear();
  expect(open('Bert').load()).toEqual({ eur: '9', pin: '1234' });
});
