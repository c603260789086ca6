/*
 * Checks that the visible part of the canvas stays steady when the tab changes its width and when
 * the user leaves a diagram and returns. `open` adds a `read` function that reduces the viewbox to
 * position and scale, and the tests compare such readings before and after.
 */
import { expect, test } from 'vitest';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

async function open() {
  const diagram = await openDiagram(buildDiagram());
  const canvas = diagram.adapter.getCanvas();
  const read = () => {
    // The viewbox also carries the size of the container, which changes with the tab, so it is
    // left out of the comparison.
    const { x, y, scale } = canvas.viewbox();
    return { x, y, scale };
  };
  return { ...diagram, canvas, read };
}

test('in a narrower tab a whole diagram stays whole, and another one where it is, with the selected element in view', async () => {
  const { canvas, read, adapter } = await open();
  const host = canvas.getContainer().parentElement!;
  const isInView = (element: Element) => {
    // Only left and right are compared, since the tests change nothing but the width.
    const [inner, outer] = [element, host].map((shown) => shown.getBoundingClientRect());
    return inner!.left > outer!.left && inner!.right < outer!.right;
  };
  const whole = read();
  adapter.selectElements(['Start_1']); // its outline makes the drawing larger
  host.style.width = '250px';
  await expect.poll(read).not.toEqual(whole);
  expect(isInView(canvas.getActiveLayer() as unknown as Element)).toBe(true);
  host.style.width = '';
  await expect.poll(read).toEqual(whole);

  adapter.selectElements([]); // the kit keeps it in view
  // A zoom of its own means the view is no longer the whole diagram fitted in, so narrowing must
  // leave it alone.
  adapter.setZoom(1.1);
  const chosen = read();
  host.style.width = '330px';
  // The view is expected not to change, so the wait is for the canvas to notice its new size.
  // Comparing at once would pass before anything had happened.
  await expect.poll(() => canvas.getSize().width).toBe(330);
  expect(read()).toEqual(chosen);

  host.style.width = '';
  await expect.poll(() => canvas.getSize().width).not.toBe(330);
  adapter.selectElements(['Task_2']);
  adapter.getModelerComponentByName<{ _flush(): void }>('keepSelectionVisible')._flush(); // the kit looks at the selection some time later
  host.style.width = '330px';
  await expect.poll(read).not.toEqual(chosen);
  expect(isInView(canvas.getGraphics('Task_2'))).toBe(true);
  host.style.width = '';
  await expect.poll(read).toEqual(chosen);
});

test('a diagram returns as it was left, also with an element selected and right after the wheel was turned', async () => {
  const { halvek, files, canvas, read, adapter } = await open();
  adapter.selectElements(['Task_1']);
  adapter.getModelerComponentByName<{ _flush(): void }>('keepSelectionVisible')._flush(); // the kit looks at the selection some time later
  canvas.steps.scroll({ dx: -150, dy: 20 });
  const left = read();
  files.texts.set('/w/note.txt', '');
  halvek.editors.focusOrOpenEditorDocument('file:///w/note.txt');
  await expect.poll(() => canvas.getContainer().isConnected).toBe(false);
  await halvek.editors.navigateToPreviousEditorDocument();
  await expect.poll(() => canvas.getContainer().isConnected).toBe(true);
  expect(read()).toEqual(left);
  const getDistance = () => {
    const pad = canvas.getContainer().querySelector('.djs-context-pad')!;
    return Math.abs(pad.getBoundingClientRect().left - canvas.getGraphics('Task_1').getBoundingClientRect().right);
  };
  // The pad belongs next to the right edge of the selected task, so a large distance means that it
  // was placed for another view.
  await expect.poll(getDistance).toBeLessThan(20);

  canvas.steps.scroll({ dx: 0, dy: 30 });
  // From here on nothing is waited for between the scroll, the two switches and the last reading,
  // so a position that is stored with a delay would be lost.
  const leftAgain = read();
  await halvek.editors.navigateToNextEditorDocument();
  await halvek.editors.navigateToPreviousEditorDocument();
  expect(read()).toEqual(leftAgain);
});
