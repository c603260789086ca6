/*
 * Renders the heatmap viewer in a real browser page and reads back which colour each flow node of
 * the diagram carries. The test itself answers the database query: each call parks its resolve
 * function under the time range it asked for, so the test decides when and in which order answers
 * arrive. Colours by runtime come first, then an outdated answer that arrives late, and finally
 * the costs.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { LazyProcessModelHeatmapViewer } from '../../app-kit/heatmap/LazyProcessModelHeatmapViewer';
import type { StoredProcessInstanceRecord } from '../../app-kit/heatmap/records';
import orders from '../engine-viewer/orders.bpmn?raw';
import { createPageRoot } from '../frame/createPageRoot';

const cost = (key: string, formula: string) => ({
  [`pilot.setProcessCosts.${key}.formula`]: formula,
  [`pilot.setProcessCosts.${key}.reference`]: '10',
});
const processModel = {
  processModelId: 'Order',
  hash: '1',
  xml: orders,
  customProperties: { 'pilot.setRuntime.warning': '120', 'pilot.setProcessCosts.critical': '150' },
  flowNodes: [
    { id: 'Check', customProperties: { 'pilot.setRuntime.reference': '1000' } },
    { id: 'Pay', name: 'Pay', customProperties: { 'pilot.setRuntime.reference': '1000', ...cost('fees', '20'), ...cost('wages', '5') } },
  ],
};

/** One execution of the process, with the flow nodes that took so many seconds. */
const createRecord = (seconds: Record<string, number>): StoredProcessInstanceRecord => ({
  process_instance: {
    flowNodeInstances: Object.entries(seconds).map(([id, duration]) => ({
      id,
      flowNodeInstanceId: id,
      flowNodeEnteredAt: '2026-01-05T08:00:00Z',
      flowNodeExitedAt: `2026-01-05T08:00:0${duration}Z`,
    })),
  },
});

/**
 * Takes the word behind heatmap- in each marked shape and files it under the id of the enclosing
 * element. Uncoloured flow nodes have no entry, so toEqual also proves that nothing else is
 * coloured.
 */
const getColors = () =>
  Object.fromEntries(
    [...document.querySelectorAll('[class*="heatmap-"]')].map((shape) => [
      shape.closest('[data-element-id]')!.getAttribute('data-element-id'),
      /heatmap-(\w+)/.exec(shape.getAttribute('class')!)![1],
    ]),
  );

test('the diagram shows the time range that was chosen last, by runtimes or by one of the costs', async () => {
  await page.viewport(1200, 800); // the panel lies beside the flow nodes
  history.replaceState(null, '', '?heatmapInspector=true');
  const answers = new Map<string, (records: StoredProcessInstanceRecord[]) => void>();
  createPageRoot('height: 700px').root.render(
    <LazyProcessModelHeatmapViewer
      processModel={processModel}
      getInstancesFromDatabase={(...[, , { timeRange }]) => new Promise((resolve) => answers.set(JSON.stringify(timeRange), resolve))}
    />,
  );
  const choose = (name: string, option: string) =>
    userEvent.selectOptions(page.getByRole('combobox', { name: new RegExp(`^${name}`) }), option);
  const answer = async (timeRange: string, seconds: Record<string, number>) => {
    // The viewer asks in its own time, so the resolve function may not be there yet. Keys are
    // JSON, hence the quotes around the range.
    await expect.poll(() => [...answers.keys()]).toContain(`"${timeRange}"`);
    answers.get(`"${timeRange}"`)!([createRecord(seconds)]);
  };
  // createRecord writes the number behind a zero, 2 becoming 08:00:02Z, so durations must be
  // single digits.
  await answer('today', { Check: 2, Pay: 1 });
  await expect.poll(getColors).toEqual({ Check: 'warning', Pay: 'stable' });

  await choose('Time Period:', 'Yesterday');
  await choose('Time Period:', 'All Instances');
  // The later choice is answered first; the answer for yesterday then comes too late and must not
  // bring Check back.
  await answer('all', { Pay: 3 });
  await expect.poll(getColors).toEqual({ Pay: 'warning' });
  await answer('yesterday', { Check: 2 });
  await userEvent.click(document.querySelector('[data-element-id="Pay"] .djs-hit')!);
  await expect.element(page.getByText('Flow Node: Pay (Pay)')).toBeVisible();
  await expect.element(page.getByText('Average Runtime: 3s')).toBeVisible();
  expect(getColors()).toEqual({ Pay: 'warning' });
  expect(new URLSearchParams(location.search).get('timeRange')).toBe('all');

  await choose('Heatmap Type:', 'Costs');
  // Fees of 20 and wages of 5 each stand against a reference of 10: together they are critical,
  // wages alone are stable.
  await expect.poll(getColors).toEqual({ Pay: 'critical' });
  await choose('Costs', 'wages');
  await expect.poll(getColors).toEqual({ Pay: 'stable' });
});
