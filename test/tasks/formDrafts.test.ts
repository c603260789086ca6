import { expect, test } from 'vitest';
import { registerTasks } from '../../extensions/engine-debugger/tasks/registerTasks';
import { createTestHalvek } from '../workbench/createTestHalvek';

const day = 24 * 60 * 60 * 1000;

test('a start of the window forgets forms that were left a month ago, and nothing else', async () => {
  const { halvek, slots } = createTestHalvek();
  halvek.icons.setComponent(Object.assign(() => null, { registerIcon() {} }));
  const store = (name: string, age: number) => halvek.getLocalStorage(name).save({ state: { note: 'typed' }, date: Date.now() - age });
  store('TaskViewer-FormState-1-Approve', 29 * day);
  store('TaskViewer-FormState-2-Approve', 31 * day);
  store('Other-TaskViewer-FormState-3-Approve', 31 * day);
  const before = [...slots.keys()];
  await halvek.initialize(async () => registerTasks(halvek));
  expect(before.filter((key) => !slots.has(key))).toEqual(['xqj/TaskViewer-FormState-2-Approve']);
});
