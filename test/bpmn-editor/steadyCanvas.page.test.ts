import { expect, test } from 'vitest';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

async function open() {
  const diagram = await openDiagram(buildDiagram());
  const canvas = diagram.adapter.getCanvas();
  const read = () => {
    const { x, y, scale } = canvas.viewbox();
    return { x, y, scale };
  };
  return { ...diagram, canvas, read };
}

test('a diagram that is shown whole stays so in a narrower tab, and another one stays where it is', async () => {
  const { canvas, read, adapter } = await open();
  const host = canvas.getContainer().parentElement!;
  const isWhole = () => {
    const [inner, outer] = [canvas.getActiveLayer(), host].map((element) => (element as Element).getBoundingClientRect());
    return inner!.left > outer!.left && inner!.right < outer!.right;
  };
  const whole = read();
  adapter.selectElements(['Start_1']); // its outline makes the drawing larger
  host.style.width = '250px';
  await expect.poll(read).not.toEqual(whole);
  expect(isWhole()).toBe(true);
  host.style.width = '';
  await expect.poll(read).toEqual(whole);

  adapter.selectElements([]); // the kit keeps it in view
  adapter.setZoom(2);
  const chosen = read();
  host.style.width = '250px';
  await expect.poll(() => canvas.getSize().width).toBe(250);
  expect(read()).toEqual(chosen);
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
  await expect.poll(getDistance).toBeLessThan(20);

  canvas.steps.scroll({ dx: 0, dy: 30 });
  const leftAgain = read();
  await halvek.editors.navigateToNextEditorDocument();
  await halvek.editors.navigateToPreviousEditorDocument();
  expect(read()).toEqual(leftAgain);
});
