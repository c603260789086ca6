/*
 * Hides the host of a canvas with a selected element and shows it again, reporting both size
 * changes to the model, and expects the same origin and scale.
 */
import { expect, test } from 'vitest';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

test('a diagram returns in the view in which its tab was left, also with an element selected', async () => {
  const { adapter, model } = await openDiagram(buildDiagram());
  const canvas = adapter.getCanvas();
  adapter.selectElements(['Task_1']);
  adapter.getModelerComponentByName<{ _flush(): void }>('keepSelectionVisible')._flush(); // the kit looks at the selection some time later
  // Read after the flush, so a scroll caused by the selection already counts as part of the view.
  const { x, y, scale } = canvas.viewbox();
  const host = canvas.getContainer().parentElement!;
  host.style.display = 'none';
  model.onCanvasResized();
  host.style.display = '';
  model.onCanvasResized();
  expect(canvas.viewbox()).toMatchObject({ x, y, scale });
});
