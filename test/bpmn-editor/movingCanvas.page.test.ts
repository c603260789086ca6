/*
 * Compares two ways of moving a diagram: directly on the canvas, and through canvas.steps, which
 * leaves the canvas in a moving state until a press ends it. The same changes run both ways from
 * the same start, and the view and the screen places of a shape and an overlay have to agree after
 * each one. Afterwards the context pad and the wheel are checked.
 */
import type Canvas from 'diagram-js/lib/core/Canvas';
import type Overlays from 'diagram-js/lib/features/overlays/Overlays';
import { expect, test } from 'vitest';
import type { MovingCanvas } from '../../extensions/bpmn-editor/shared/MovingCanvas';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

/**
 * Each change starts from the result of the one before. zoom takes an absolute level, so the last
 * scale is 0.31, not 1.5674 times 0.31.
 */
const changes: ((canvas: Canvas) => void)[] = [
  (canvas) => canvas.scroll({ dx: 40, dy: -25 }),
  (canvas) => canvas.zoom(1.5674, { x: 120, y: 90 }),
  (canvas) => canvas.scroll({ dx: -13.4, dy: 7 }),
  (canvas) => canvas.zoom(0.31, { x: 300, y: 200 }),
];

test('while a diagram is moved step by step, all of it is where the canvas draws it at the end', async () => {
  const { adapter, find } = await openDiagram(buildDiagram());
  const canvas = adapter.getCanvas() as MovingCanvas;
  const container = canvas.getContainer();
  adapter
    .getModelerComponentByName<Overlays>('overlays')
    .add(find('Task_1'), { position: { top: 0, left: 0 }, html: '<b class="mark">!</b>' });
  adapter.selectElements(['Task_1']);
  await expect.poll(() => container.querySelector('.djs-context-pad.open')).toBeTruthy();
  const start = canvas.viewbox();

  const look = () => {
    const { x, y, scale } = canvas.viewbox();
    const places = ['[data-element-id=Task_2] rect', '.mark'].map((selector) => container.querySelector(selector)!.getBoundingClientRect());
    return { view: [x, y, scale], places: places.flatMap(({ left, top, width }) => [left, top, width]) };
  };
  const follow = (target: Canvas) =>
    changes.map((change) => {
      change(target);
      return look();
    });
  // closeTo with 2 digits allows a difference below 0.005 in the view, and with 0 digits below
  // half a pixel on the screen.
  const expected = follow(canvas).map(({ view, places }) => ({
    view: view.map((value) => expect.closeTo(value, 2)),
    places: places.map((value) => expect.closeTo(value, 0)),
  }));
  // Back to the common start, or the second run would add its changes to the first.
  canvas.viewbox(start);
  expect(follow(canvas.steps)).toEqual(expected);
  expect(canvas.isMoving()).toBe(true);
  container.dispatchEvent(new MouseEvent('mousedown', { bubbles: true })); // a press wants everything in its place
  expect(canvas.isMoving()).toBe(false);
  // Ending the movement must not shift anything: the places still match those after the last
  // change.
  expect(look()).toEqual(expected.at(-1));

  const pad = container.querySelector('.djs-context-pad')!;
  const task = canvas.getGraphics('Task_1');
  const getDistance = () => Math.abs(pad.getBoundingClientRect().left - task.getBoundingClientRect().right);
  canvas.steps.zoom(1, { x: 0, y: 0 });
  canvas.steps.scroll({ dx: 200, dy: 0 });
  // Measured at once, without polling, so the pad has to follow during the movement.
  expect(getDistance()).toBeLessThan(20);

  const wheel = new WheelEvent('wheel', { ctrlKey: true, deltaY: 100, bubbles: true, cancelable: true });
  // dispatchEvent returns false only if a listener called preventDefault on the cancelable event.
  expect(container.dispatchEvent(wheel)).toBe(false); // beside the smaller picture, too: the browser would zoom the window
});
