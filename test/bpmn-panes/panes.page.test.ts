import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openDiagram } from '../bpmn-editor/openDiagram';
import { buildAllKinds } from './allKinds';

async function openPanes(xml: string) {
  const diagram = await openDiagram(xml);
  const { halvek, editorDocument, model } = diagram;
  halvek.panes.showPaneArea('right');
  /** The panes in which the selected elements are edited. */
  const listPanes = () =>
    halvek.panes
      .getViewData()
      .right.paneGroups[0]!.panes.filter(({ providerId }) =>
        halvek.panes.getPaneProvider(providerId).shouldBeDisplayed?.(editorDocument, model, halvek),
      );
  return {
    ...diagram,
    async select(...ids: string[]) {
      model.selection.selectElements(ids);
      const panes = listPanes();
      await expect.poll(() => getPaneElements().length).toBe(panes.length);
      await expect.poll(() => getPaneElements().every((pane) => pane.querySelector('.pane__content')?.firstChild)).toBe(true);
      return panes.map(({ id }) => id);
    },
  };
}

const getPaneElements = () => [...document.querySelectorAll<HTMLElement>('.pane-area--right .pane')];
const getTitles = () => getPaneElements().map((pane) => pane.querySelector('.pane-header__title')?.textContent);

test('each element has its panes, in their order', async () => {
  const { select } = await openPanes(buildAllKinds());
  const shown = async (...ids: string[]) => {
    await select(...ids);
    return getTitles().join(', ');
  };
  expect(await shown()).toBe('Definition, Processes');
  expect(await shown('Participant')).toBe('Process, Basic Properties, Custom properties');
  expect(await shown('CollapsedPool')).toBe('Basic Properties, Custom properties');
  expect(await shown('TimerStartEvent')).toBe(
    'Timer Start Event, Default Custom Start Token, Basic Properties, Correlation Metadata, Post Script, Custom properties',
  );
  expect(await shown('UserTask', 'ManualTask')).toBe('Selected Elements');
});

const controls = 'input.form-control:not(:disabled), [role=combobox], .one-line-editor, .pane__textarea, input[type=checkbox]';
/** Change only what is shown. */
const withoutData = ['Show internal custom properties'];

test('every field writes into the diagram, in one step', { timeout: 60_000 }, async () => {
  const { model, adapter, select } = await openPanes(buildAllKinds());
  const original = await adapter.getXml();
  const seen = new Set<string>();
  const report: string[] = [];
  for (const { id } of model.elements.getAllElements()) {
    const panes = await select(id);
    for (const [index, paneId] of panes.entries()) {
      if (seen.has(paneId)) continue;
      seen.add(paneId);
      const getControls = () => [...getPaneElements()[index]!.querySelectorAll<HTMLElement>(controls)];
      for (const position of getControls().keys()) {
        const control = getControls()[position];
        if (!control) {
          report.push(`${paneId} lost ${position}`);
          continue;
        }
        const label = control.closest('.form-group, .checkbox')?.querySelector('label')?.textContent ?? '';
        if (withoutData.includes(label)) continue;
        const t0 = performance.now();
        await change(control);
        const steps = await countSteps();
        console.log(paneId, label, steps, Math.round(performance.now() - t0));
        if (steps !== 1) report.push(`${paneId} ${label}: ${steps} steps`);
      }
    }
  }
  async function countSteps() {
    let steps = 0;
    await expect
      .poll(() => model.canUndo())
      .toBe(true)
      .catch(() => undefined);
    while (model.canUndo()) {
      model.undo();
      steps++;
    }
    if ((await adapter.getXml()) !== original) report.push('not restored');
    return steps;
  }
  console.log(seen.size, report);
  expect(report).toEqual([]);
});

async function change(control: HTMLElement): Promise<void> {
  if (control.matches('[type=checkbox]')) return control.click();
  control.focus();
  await userEvent.keyboard('{Control>}a{/Control}');
  await userEvent.keyboard('changed');
  if (control.matches('input')) return userEvent.keyboard('{Enter}');
  (document.activeElement as HTMLElement).blur();
}
