/*
 * Compares the panes drawn on the right with those the pane providers ask for, and then tries
 * their text fields. The long test walks through the elements of the model, types into each pane
 * it has not met before, and expects one keystroke session to change the XML and a single undo to
 * restore it. Since all of this shares one diagram, each field must leave the model as it was
 * found. The constants below the tests are ready in time because test bodies run after the module
 * has loaded.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openDiagram } from '../bpmn-editor/openDiagram';
import { buildAllKinds } from './allKinds';

async function openPanes() {
  const diagram = await openDiagram(buildAllKinds());
  const { halvek, editorDocument, model } = diagram;
  halvek.panes.showPaneArea('right');
  return {
    ...diagram,
    /** Answers the ids of the panes that are drawn for these elements. */
    async select(...ids: string[]): Promise<string[]> {
      model.selection.selectElements(ids);
      // The expected panes come from the providers themselves, in the order of the first group. A
      // provider that declines is dropped by the empty list that flatMap flattens away.
      const panes = halvek.panes.getViewData().right.paneGroups[0]!.panes.flatMap(({ id, providerId }) => {
        const provider = halvek.panes.getPaneProvider(providerId);
        if (!provider.shouldBeDisplayed!(editorDocument, model, halvek)) return [];
        return { id, title: provider.getPaneTitle(editorDocument, model, halvek) };
      });
      await expect.poll(getTitles, eager).toEqual(panes.map(({ title }) => title));
      // Two elements of one kind have the same titles, so the titles alone could still be those of
      // the previous selection. The id in the basic properties tells them apart.
      if (ids.length === 1) await expect.poll(getShownId, eager).toBe(ids[0]);
      await expect.poll(() => getPanes().every((pane) => pane.querySelector('.pane__content')?.firstChild), eager).toBe(true);
      return panes.map(({ id }) => id);
    },
  };
}

const eager = { interval: 5 };
const getPanes = () => [...document.querySelectorAll<HTMLElement>('.pane-area--right .pane')];
const getTitles = () => getPanes().map((pane) => pane.querySelector('.pane-header__title')!.textContent);
/**
 * Without such a pane indexOf gives -1, and the answer is undefined.
 */
const getShownId = () => getPanes()[getTitles().indexOf('Basic Properties')]?.querySelector('input')?.value;

test.each([
  [[], 'Definition, Processes'],
  [['Participant'], 'Process, Basic Properties, Custom properties'],
  [['CollapsedPool'], 'Basic Properties, Custom properties'],
  [
    ['TimerStartEvent'],
    'Timer Start Event, Default Custom Start Token, Basic Properties, Correlation Metadata, Post Script, Custom properties',
  ],
  [['UserTask', 'ManualTask'], 'Selected Elements'],
])('the panes for %j', async (ids, titles) => {
  const { select } = await openPanes();
  await select(...ids);
  expect(getTitles().join(', ')).toBe(titles);
});

const texts = 'input.form-control:enabled, input[role=combobox]:not([aria-readonly=true]), .one-line-editor, .pane__textarea';

test('every text field of every pane writes what was typed, as one step', { timeout: 90_000 }, async () => {
  const { model, adapter, select } = await openPanes();
  // The XML is cut where the drawing begins, so a moved label does not count as a change.
  const readXml = async () => (await adapter.getXml()).split('<bpmndi:')[0]; // without the places of labels, which the kit keeps
  const original = await m('xml', readXml);
  const seen = new Set<string>();
  const faults: string[] = [];
  for (const { id } of model.elements.getAllElements()) {
    for (const [index, paneId] of (await m('select', () => select(id))).entries()) {
      // A pane shared by many elements is tried once, with the first element that shows it.
      if (seen.has(paneId)) continue;
      seen.add(paneId);
      // Fields are looked up anew by position, as a redraw may replace the elements. The index
      // fits because select waits until the drawn titles match the expected order.
      const getFields = () => getPanes()[index]!.querySelectorAll<HTMLElement>(texts);
      for (const position of getFields().keys()) {
        const field = getFields()[position]!;
        const isNumber = field.closest('.form-group')?.textContent.startsWith('Retention Period');
        await m('type', () => type(field, isNumber ? '3' : 't'));
        const isWritten = (await m('xml', readXml)) !== original;
        await m('draw', drawPanes as never);
        model.undo();
        // After one undo nothing may be left to undo, otherwise the typing made more than one
        // step.
        if (!isWritten || model.canUndo() || (await m('xml', readXml)) !== original) faults.push(`${paneId} ${position}`);
        await m('draw', drawPanes as never);
      }
    }
  }
  console.log(JSON.stringify(T)); expect(faults).toEqual([]);
  // Guards against a loop that passes because it found hardly any panes.
  expect(seen.size).toBeGreaterThan(90);
});

const T: Record<string, number> = {};
/**
 * Adds the duration of f in milliseconds to T under its name, and counts the call under the name
 * with a #. If f rejects, neither is recorded.
 */
async function m<V>(n: string, f: () => Promise<V>): Promise<V> { const t = performance.now(); const v = await f(); T[n] = (T[n] ?? 0) + performance.now() - t; T[n+'#'] = (T[n+'#'] ?? 0) + 1; return v; }
async function type(field: HTMLElement, text: string): Promise<void> {
  field.focus();
  await expect.poll(() => field.querySelector('.code-editor__preview'), eager).toBeNull(); // it becomes an editor now
  await userEvent.keyboard(`{Control>}a{/Control}${text}`);
  if (field.matches('input')) await userEvent.keyboard('{Enter}');
  (document.activeElement as HTMLElement).blur();
}

/**
 * The callback of the first frame runs before that frame is painted, so the second one is awaited
 * to be behind it.
 */
const drawPanes = () => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
