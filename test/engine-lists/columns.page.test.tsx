import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../../components/styles/tokens.css';
import '../../components/styles/workbench.css';
import '../../extensions/tolvane-browser/lists/view/engineList.css';
import * as std from '../../extensions/std';
import * as tolvaneBrowser from '../../extensions/tolvane-browser';
import { EditorDocumentProcessModelList } from '../../extensions/tolvane-browser/lists/process-models/EditorDocumentProcessModelList';
import { ListTable } from '../../extensions/tolvane-browser/lists/view/ListTable';
import { createTestHalvek } from '../workbench/createTestHalvek';

const uri = 'tolvaneBrowser:ProcessModelList?engineUrl=http%3A%2F%2Flocalhost%3A1';

test('dragging the edge of a column makes it wider for good, and does not sort by it', async () => {
  const { halvek } = createTestHalvek();
  halvek.icons.setComponent(Object.assign(() => null, { registerIcon() {} }));
  await halvek.initialize(async () => {
    for (const extension of [std, tolvaneBrowser]) await extension.onLoad(halvek);
  });
  const model = new EditorDocumentProcessModelList(uri, {}, halvek);
  const element = document.body.appendChild(document.createElement('div'));
  const root = createRoot(element);
  onTestFinished(() => {
    root.unmount();
    element.remove();
  });
  const draw = () => root.render(<ListTable quarrow={halvek} model={model} metadata={{}} />);
  draw();
  const getHeader = () => [...element.querySelectorAll('th')].find(({ textContent }) => textContent === 'Model ID')!;
  await expect.poll(getHeader).toBeDefined();
  const { left, width } = getHeader().getBoundingClientRect();
  const table = element.querySelector('table')!;
  const targetPosition = { x: left + 330 - table.getBoundingClientRect().left, y: 10 };
  await userEvent.dragAndDrop(getHeader().querySelector('.resize-handle')!, table, { targetPosition });
  expect(width).toBe(250);
  expect(model.columns.widths.processModelId).toBeCloseTo(330, 0);
  draw();
  await expect.poll(() => getHeader().getBoundingClientRect().width).toBeCloseTo(330, 0);
  expect(model.sortBy).toBe('processModelName');
  await userEvent.click(getHeader().querySelector('button')!);
  expect(model.sortBy).toBe('processModelId');

  element.style.width = '400px';
  await halvek.commands.executeCommand('tolvaneBrowser.processModelList.autoFitColumnWidths', [model, { current: table }]);
  draw();
  await expect.poll(() => table.getBoundingClientRect().width).toBe(400);
});
