/*
 * Mounts the list's table and its title in a real browser page, without the rest of the workbench,
 * and measures the layout that comes out. `openTable` loads the extensions, builds a model for a
 * list address and returns a `draw` function that the tests call again after they change the
 * model. Where a test needs particular rows or a slow answer, it passes a subclass whose `query`
 * gives them, so the rest of the model runs unchanged. React renders asynchronously, so the checks
 * after a `draw` poll until the page shows the expected state.
 */
import { range } from 'es-toolkit';
import type { ComponentProps, ComponentType } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../../components/styles/tokens.css';
import '../../components/styles/workbench.css';
import '../../extensions/tolvane-browser/lists/view/engineList.css';
import * as std from '../../extensions/std';
import * as tolvaneBrowser from '../../extensions/tolvane-browser';
import { EditorDocumentProcessModelList } from '../../extensions/tolvane-browser/lists/process-models/EditorDocumentProcessModelList';
import type { FlattenedProcessModel } from '../../extensions/tolvane-browser/lists/process-models/processModelList';
import { ListTable } from '../../extensions/tolvane-browser/lists/view/ListTable';
import { ListTitle } from '../../extensions/tolvane-browser/lists/view/ListToolbar';
import { createTestHalvek } from '../workbench/createTestHalvek';

const uri = 'tolvaneBrowser:ProcessModelList?engineUrl=http%3A%2F%2Flocalhost%3A1';

/**
 * `Model` may be a subclass with its own `query`. The model is not refreshed here, so a test that
 * needs rows calls `refresh` itself.
 */
async function openTable(Model = EditorDocumentProcessModelList) {
  const { halvek } = createTestHalvek();
  // The component renders nothing, so icons add no size to what is measured, and its
  // `registerIcon` accepts calls without effect.
  halvek.icons.setComponent(Object.assign(() => null, { registerIcon() {} }));
  await halvek.initialize(async () => {
    // Awaited one by one: `std` has finished loading before `tolvaneBrowser` starts.
    for (const extension of [std, tolvaneBrowser]) await extension.onLoad(halvek);
  });
  const model = new Model(uri, {}, halvek);
  const element = document.body.appendChild(document.createElement('div'));
  const root = createRoot(element);
  // Runs after a failed test too, so no element is left in the page to disturb the next
  // measurement.
  onTestFinished(() => {
    root.unmount();
    element.remove();
  });
  // `metadata` is a new object at each call, so even a memoised view would render again although
  // `halvek` and `model` are the same objects.
  const draw = (View: ComponentType<ComponentProps<typeof ListTable>> = ListTable) =>
    root.render(<View quarrow={halvek} model={model} metadata={{}} />);
  return { halvek, model, element, draw };
}

test('dragging the edge of a column makes it wider for good, and does not sort by it', async () => {
  const { halvek, model, element, draw } = await openTable();
  draw();
  // Looked up anew at each use, and undefined until the table is drawn; the poll below waits for
  // that.
  const getHeader = () => [...element.querySelectorAll('th')].find(({ textContent }) => textContent === 'Model ID')!;
  await expect.poll(getHeader).toBeDefined();
  const { left, width } = getHeader().getBoundingClientRect();
  const table = element.querySelector('table')!;
  // The drop position counts from the table's corner, not the window's. Subtracting the table's
  // left edge puts the pointer 330 px right of the header's own left edge, which is the width
  // expected afterwards.
  const targetPosition = { x: left + 330 - table.getBoundingClientRect().left, y: 10 };
  await userEvent.dragAndDrop(getHeader().querySelector('.resize-handle')!, table, { targetPosition });
  // `width` was measured before the drag, so this is the initial width.
  expect(width).toBe(250);
  expect(model.columns.widths.processModelId).toBeCloseTo(330, 0);
  draw();
  await expect.poll(() => getHeader().getBoundingClientRect().width).toBeCloseTo(330, 0);
  // The pointer was released over the table, and that must not count as a click on the header. The
  // click on the header's button then proves that sorting does work.
  expect(model.sortBy).toBe('processModelName');
  await userEvent.click(getHeader().querySelector('button')!);
  expect(model.sortBy).toBe('processModelId');

  element.style.width = '400px';
  await halvek.commands.executeCommand('tolvaneBrowser.processModelList.autoFitColumnWidths', [model, { current: table }]);
  draw();
  await expect.poll(() => table.getBoundingClientRect().width).toBe(400);

  // A press on the handle without movement must leave the fitted width exactly as it is.
  const { processModelId } = model.columns.widths;
  await userEvent.click(getHeader().querySelector('.resize-handle')!);
  expect(model.columns.widths.processModelId).toBe(processModelId);
});

test('of very many rows all can be scrolled to, checked and read, though few are drawn', async () => {
  // The long name sits at row 700, far from the rows drawn first, so the column can have the right
  // width from the start only if undrawn rows are taken into account.
  const names = Array.from({ length: 1000 }, (_, index) =>
    index === 700 ? 'A name much longer than those of all other rows' : `Row ${index}`,
  );
  class ManyModels extends EditorDocumentProcessModelList {
    protected override async query() {
      return { rows: names.map((name) => ({ processModelId: name, processModelName: name, isExecutable: true }) as FlattenedProcessModel) };
    }
  }
  const { halvek, model, element, draw } = await openTable(ManyModels);
  await model.refresh();
  halvek.settings.add('tolvaneBrowser.processModelList.columnWidths', { '*': { processModelName: 0 } });
  // A fixed height makes the content scroll; without it the table could grow to hold the whole
  // list.
  element.style.cssText = 'display: flex; flex-direction: column; height: 300px';
  draw();
  const findCell = (name: string) => [...element.querySelectorAll('td')].find(({ textContent }) => textContent === name);
  await expect.poll(() => findCell('Row 0')).toBeDefined();
  expect(element.querySelectorAll('td').length).toBeLessThan(1000);
  const scroller = element.querySelector('.editor__content')!;
  const { width } = findCell('Row 0')!.getBoundingClientRect();

  // 700 * 28 = 19600 px brings row 700 into view as long as a row is 28 px high and the rows keep
  // the order of `names`.
  scroller.scrollTop = 700 * 28;
  await expect.poll(() => findCell(names[700]!)).toBeDefined();
  const longest = findCell(names[700]!)!;
  // Both are equal when no text overflows the cell. The next check shows that the column did not
  // change its width while scrolling.
  expect(longest.scrollWidth).toBe(longest.clientWidth);
  expect(longest.getBoundingClientRect().width).toBe(width);
  scroller.scrollTop = scroller.scrollHeight;
  await expect.poll(() => findCell('Row 999')?.getBoundingClientRect().bottom).toBeLessThanOrEqual(scroller.getBoundingClientRect().bottom);
  await userEvent.click(element.querySelector('thead input')!);
  expect(model.checkedRows).toHaveLength(1000);
});

test('no row moves under the pointer while the list is loaded, however narrow the tab is', async () => {
  // Replaced once `query` runs; calling it earlier would release nothing.
  let answer = () => {};
  class SlowModels extends EditorDocumentProcessModelList {
    protected override async query() {
      await new Promise<void>((resolve) => {
        answer = resolve;
      });
      return { rows: [] };
    }
  }
  const { model, element, draw } = await openTable(SlowModels);
  // Reading the rectangle forces a layout at once, so no wait is needed between widths. `range`
  // leaves out its end: 400, 410, up to 990.
  const measure = () =>
    range(400, 1000, 10).map((width) => {
      element.style.width = `${width}px`;
      return element.getBoundingClientRect().height;
    });
  // Not awaited, because `query` hangs until `answer` is called below.
  const loading = model.refresh();
  draw(ListTitle);
  await expect.poll(() => element.textContent).toContain('Loading...Cancel');
  const heights = measure();
  // Jumps the cancel button to the end of its animation, so that heights are compared before and
  // after it appears.
  for (const animation of element.querySelector('.engine-list__cancel')!.getAnimations()) animation.finish();
  expect(measure()).toEqual(heights);
  answer();
  await loading;
  draw(ListTitle);
  await expect.poll(() => element.textContent).toContain('Loading done');
  expect(measure()).toEqual(heights);
});
