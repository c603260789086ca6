/*
 * Drives the timer pane in a browser and reads the result from the model. Each test opens a
 * diagram, selects one timer event, picks a type, fills the fields and compares the stored
 * timerDefinition. The type has to come first, as it decides which fields there are to type into.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openDiagram } from '../bpmn-editor/openDiagram';
import { buildAllKinds } from './allKinds';

async function openTimer(id: string) {
  const { halvek, model } = await openDiagram(buildAllKinds());
  halvek.panes.showPaneArea('right');
  model.selection.selectElement(id);
  return {
    model,
    readTimer: () => model.elements.getElementPropertyValue<Record<string, unknown>>(id, 'timer'),
    async chooseType(type: string) {
      // The pane is drawn some time after the selection, so the field is awaited before its
      // element is taken.
      await expect.element(page.getByLabelText('Type', { exact: true })).toBeInTheDocument();
      (page.getByLabelText('Type', { exact: true }).element() as HTMLElement).focus();
      await userEvent.keyboard('{ArrowDown}');
      await userEvent.click(page.getByRole('option', { name: type }));
    },
    click: (name: string) => userEvent.click(page.getByRole('button', { name, exact: true })),
    async type(label: string, keys: string) {
      await userEvent.click(page.getByLabelText(label, { exact: true }));
      await userEvent.keyboard(keys);
    },
  };
}

test('an interval is built from fields and days, and choosing the same type again leaves it on', async () => {
  const { readTimer, chooseType, click, type } = await openTimer('TimerStartEvent');
  await chooseType('Cycle');
  await expect.poll(readTimer).toEqual({ timerType: 'timeCycle', timerDefinition: '', enabled: false });
  await click('Mehr Optionen');
  // An empty definition already stands for second 0, so the content is selected first and
  // replaced.
  await type('Sekunde', '{Control>}a{/Control}*/20');
  await type('Minute', '*/5');
  await type('Stunde', '9{Backspace}8');
  // Fr is clicked before Mo, yet the definition lists 1,5.
  await click('Fr');
  await click('Mo');
  await userEvent.click(page.getByLabelText('Enabled'));
  await chooseType('Cycle');
  const cycle = { timerType: 'timeCycle', timerDefinition: '*/20 */5 8 * * 1,5', enabled: true };
  // Choosing Cycle a second time must neither reset the definition nor clear enabled.
  expect(readTimer()).toEqual(cycle);
  await click('Cron-Ausdruck');
  await type('Cron-Ausdruck', '{Control>}a{/Control}0 0 12 * * *{Enter}');
  expect(readTimer()).toEqual({ ...cycle, timerDefinition: '0 0 12 * * *' });
});

test('a duration is built from fields, each within its limit, and another text stays as typed', async () => {
  const { readTimer, chooseType, click, type } = await openTimer('TimerBoundaryEvent');
  await chooseType('Duration');
  // Minutes end at 59, so the second 9 of 599 is not taken, while 48 hours are allowed and not
  // turned into days.
  await type('Minuten', '599');
  await type('Stunden', '48');
  await expect.poll(readTimer).toMatchObject({ timerType: 'timeDuration', timerDefinition: 'PT48H59M' });
  await click('ISO 8601');
  // P1W has no fields of its own. The second round enters and leaves the field without a change,
  // which must not empty it.
  for (const keys of ['{Control>}a{/Control}P1W{Tab}', '{Tab}']) await type('ISO 8601', keys);
  expect(readTimer()).toMatchObject({ timerDefinition: 'P1W' });
});
