import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

const documented = buildDiagram({ taskContent: '<documentation>Wrap it well</documentation>' });

test('a marker stays with its element through edits, undo and a changed file, and follows its setting', async () => {
  const { adapter, find, halvek, model, changeFile } = await openDiagram(documented);
  const marker = page.getByTitle('View Element Documentation');
  await expect.element(marker).toBeVisible();
  const element = marker.element();
  adapter.getModeling().resizeShape(find('Task_1') as never, { x: 200, y: 80, width: 160, height: 80 });
  await expect.poll(() => element.getBoundingClientRect().right).toBeGreaterThan(getRight('Task_1') - 30);
  expect(marker.element()).toBe(element);

  await userEvent.click(adapter.getElementRegistry().getGraphics('Task_1'));
  adapter.deleteSelectedElements();
  await expect.element(marker).not.toBeInTheDocument();
  model.undo();
  await expect.element(marker).toBeVisible();

  await changeFile(documented.replace('Pack', 'Wrap'));
  await expect.element(marker).toBeVisible();
  halvek.settings.set('bpmn.showDocumentationMarker', false);
  await expect.element(marker).not.toBeInTheDocument();

  function getRight(id: string): number {
    return adapter.getElementRegistry().getGraphics(id).getBoundingClientRect().right;
  }
});
