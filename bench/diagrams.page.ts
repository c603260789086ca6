/*
 * Times how the BPMN editor opens, edits, pans and zooms large generated diagrams in a real page,
 * and prints the figures beside their targets; no figure fails a test. One test sets the workbench
 * against the bare modelling kit, driving both through the same small interface; the others look
 * at a larger diagram and at what closed ones leave behind. The measurements share one page, so a
 * pause goes between them: work left over from one would otherwise count for the next.
 */
import Modeler from 'bpmn-js/lib/Modeler';
import type { Element } from 'bpmn-js/lib/model/Types';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import { test } from 'vitest';
import { cdp, page } from 'vitest/browser';
import * as bpmnEditor from '../extensions/bpmn-editor';
import { BpmnDocumentModel } from '../extensions/bpmn-editor/document/BpmnDocumentModel';
import type { MovingCanvas } from '../extensions/bpmn-editor/shared/MovingCanvas';
import * as std from '../extensions/std';
import looseFlow from '../test/bpmn-editor/foreignDiagrams/03-loose-flow.bpmn?raw';
import { openWindow } from '../test/frame/openWindow';

interface Modeling {
  moveElements(elements: Element[], delta: { x: number; y: number }): void;
}

/** A diagram in the workbench, or in the modelling kit alone. */
interface Diagram {
  /**
   * The caller names the type of the service; nothing checks that it fits the name.
   */
  get<Service>(name: string): Service;
  close(): void;
}

/**
 * 499 tasks, 498 flows between them and the pool make 998 elements.
 */
const xml = buildPool(499);

async function openWorkbench(text: string) {
  const { halvek, files } = await openWindow({
    load(workbench) {
      std.onLoad(workbench);
      bpmnEditor.onLoad(workbench);
    },
  });
  const { editors } = halvek;
  files.texts.set('/w/large.bpmn', text);
  await page.viewport(1024, 700);
  // May be called again and again on the same text, but only after closing: a document that is
  // still open would just get the focus, and there would be no opening to time.
  async function open() {
    const editorDocument = editors.focusOrOpenEditorDocument('file:///w/large.bpmn');
    const model = await editors.getEditorDocumentModel(editorDocument, BpmnDocumentModel);
    // Opening counts until the diagram can be used, not merely until its tab is there.
    await model.waitForInteractivity();
    return { adapter: model.bpmnComponentAdapter, close: () => editors.closeEditorDocument(editorDocument, false, true) };
  }
  return { editors, open };
}

test('a diagram of 1,000 elements', async () => {
  const { editors, open } = await openWorkbench(xml);

  async function openInWorkbench(): Promise<Diagram> {
    const { adapter, close } = await open();
    // Nobody waits for this closing; the rest that follows it in the loop gives it time.
    return { get: (name) => adapter.getModelerComponentByName(name), close: () => void close() };
  }

  async function openInKit(): Promise<Diagram> {
    const container = document.body.appendChild(document.createElement('div'));
    // In the viewport of 1024 by 700 pixels this leaves the kit 724 by 600, so that it does not
    // draw a whole window.
    container.style.cssText = 'position: absolute; inset: 100px 0 0 300px; background: Canvas';
    const modeler = new Modeler({ container });
    await modeler.importXML(xml);
    return {
      get: (name) => modeler.get(name),
      // The modeler removes only what it has put into the container; without the second step each
      // round would leave a div in the page.
      close() {
        modeler.destroy();
        container.remove();
      },
    };
  }

  // in turns, so that both meet the same load of the machine
  const kinds = { workbench: openInWorkbench, kit: openInKit };
  const times: Record<string, Record<string, number[]>> = {};
  // Makes the lists of both kinds at once, so that the second kind finds its own. Opening gets
  // five values for each kind, everything else six.
  const note = (what: string, kind: string, time: number) => {
    times[what] ??= { workbench: [], kit: [] };
    times[what][kind]!.push(time);
  };
  for (let round = 0; round < 6; round++) {
    for (const [kind, open] of Object.entries(kinds)) {
      const start = performance.now();
      const diagram = await open();
      if (round > 0) note('opening', kind, performance.now() - start); // the first one also loads the code
      await rest();
      // Looked up anew each time, since elements belong to the registry of one opened diagram.
      const { pool, task } = findElements(diagram);
      const modeling = diagram.get<Modeling>('modeling');
      note('moving a task', kind, await getLongestPause(() => modeling.moveElements([task], { x: 10, y: 0 })));
      await rest();
      // The pool takes its tasks and flows along, so this asks far more than moving one task.
      note('moving the pool', kind, await getLongestPause(() => modeling.moveElements([pool], { x: 10, y: 0 })));
      await rest();
      const canvas = diagram.get<Canvas>('canvas');
      note('panning by one frame', kind, await pan(canvas));
      await rest();
      diagram.close();
      await rest();
    }
  }
  for (const [what, { workbench: ours = [], kit = [] }] of Object.entries(times)) {
    const [own, bare] = [getMedian(ours), getMedian(kit)];
    console.log(`${what}: ${own.toFixed(1)} ms, in the bare kit ${bare.toFixed(1)} ms, that is ${(own / bare).toFixed(2)} times`);
  }

  const diagram = await openInWorkbench();
  const start = performance.now();
  diagram.get<Modeling>('modeling').moveElements([findElements(diagram).task], { x: 10, y: 0 });
  const editorDocument = editors.getFocusedEditorDocument()!;
  // The data may gain a final line feed without any edit. Only a text that differs from both forms
  // shows that the move has arrived. It is looked up once a frame, so the time is exact to about a
  // frame.
  const before = `${xml}\n`;
  while (editorDocument.data.current === before || editorDocument.data.current === xml) await nextFrame();
  console.log(`an edit is in the document's data after ${(performance.now() - start).toFixed(0)} ms (under 300)`);
});

test('a diagram of 5,000 elements', async () => {
  const { open } = await openWorkbench(buildPool(2499));
  const { adapter } = await open();
  const canvas = adapter.getCanvas() as MovingCanvas;
  // Twenty steps one way and twenty back: scrolling goes 600 pixels and returns, zooming goes down
  // to about 0.36 of the start (0.95 to the power of 20) and up again. So each target starts from
  // the same view.
  const steps: Record<string, (target: Canvas, step: number) => void> = {
    moving: (target, step) => target.scroll({ dx: 0, dy: step < 20 ? -30 : 30 }),
    zooming: (target, step) => target.zoom(target.zoom() * (step < 20 ? 0.95 : 1 / 0.95), { x: 300, y: 300 }),
  };
  // Before this the browser reports no metrics, and readMetric would fail.
  await cdp().send('Performance.enable');
  for (const [what, act] of Object.entries(steps)) {
    for (const [how, target] of Object.entries({ 'as a picture': canvas.steps, 'drawn at each step': canvas })) {
      await rest();
      const times: number[] = [];
      // A running total of the page, of which only the difference counts: 40 more after 40 steps
      // means one layout for each.
      const before = await readMetric('LayoutCount');
      for (let step = 0; step < 40; step++) {
        const start = performance.now();
        act(target, step);
        // Waiting for the frame includes the layout and painting that the step causes. It also
        // sets a floor: at 60 frames a second, even a cheap step shows about 17 ms.
        await nextFrame();
        times.push(performance.now() - start);
      }
      console.log(
        `${what}, ${how}: ${(await readMetric('LayoutCount')) - before} layouts in 40 steps, ${getMedian(times).toFixed(0)} ms for each`,
      );
    }
  }

  const move = (id: string) =>
    getLongestPause(() => adapter.getModeling().moveElements([adapter.getElementRegistry().get(id) as never], { x: 10, y: 0 }));
  const [first, next]: [number[], number[]] = [[], []];
  // Each task moves twice in a row, so that both moves meet the same surroundings. A ratio above 1
  // is what the first one has to prepare.
  for (const id of ['Task_5', 'Task_10', 'Task_15', 'Task_20', 'Task_25']) {
    first.push(await move(id));
    next.push(await move(id));
  }
  console.log(`moving a task: its first step takes ${(getMedian(first) / getMedian(next)).toFixed(1)} times as long as the next (1)`);

  let exports = 0;
  adapter.on('EVENT_BPMN_ADAPTER_XML_CHANGED', () => exports++);
  adapter.selectElements(['Task_1']);
  // 25 keys, 33 ms apart, come like those of a key held down for about 0.8 seconds. Six exports or
  // fewer mean that several keys share one. An export after the last wait is not counted.
  for (let key = 0; key < 25; key++) {
    adapter.moveSelectedElements('right');
    await new Promise((resolve) => setTimeout(resolve, 33));
  }
  console.log(`25 arrow keys: ${exports} exports (at most 6)`);
});

test('diagrams that were closed', async () => {
  const { open } = await openWorkbench(looseFlow);
  const counts: number[] = [];
  await cdp().send('Performance.enable');
  // Rounds 0 and 1 warm up, and the count after round 1 is the base; rounds 2 to 21 are the
  // twenty. Two listeners left by each would print 40.
  for (let round = 0; round <= 21; round++) {
    await (await open()).close();
    await rest();
    // Listeners of discarded elements count until these are collected, so without this the number
    // would depend on chance.
    await cdp().send('HeapProfiler.collectGarbage');
    counts.push(await readMetric('JSEventListeners'));
  }
  console.log(`20 diagrams with something that cannot be drawn leave ${counts.at(-1)! - counts[1]!} listeners (0)`);
});

async function readMetric(name: string): Promise<number> {
  const { metrics } = (await cdp().send('Performance.getMetrics')) as { metrics: { name: string; value: number }[] };
  return metrics.find((metric) => metric.name === name)!.value;
}

/**
 * Knows the ids that buildPool gives. Task_1 has a flow on either side, Flow_0 and Flow_1, so
 * moving it also lays out two connections.
 */
function findElements(diagram: Diagram): { pool: Element; task: Element } {
  const registry = diagram.get<ElementRegistry>('elementRegistry');
  return { pool: registry.get('Pool') as Element, task: registry.get('Task_1') as Element };
}

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve));
/**
 * Longer than the 300 ms within which an edit should be in the document's data, so that this work
 * does not run into the next measurement.
 */
const rest = () => new Promise((resolve) => setTimeout(resolve, 400));

/** The longest time for which the page does not answer, from the action until some moments after it. */
async function getLongestPause(act: () => void): Promise<number> {
  await nextFrame();
  // Taken before the action, so that its own time is part of the first pause. An action that
  // blocks for 800 ms outlasts the end, yet the loop still runs once and notes at least 800. After
  // one of 30 ms, a later block of 50 gives 50.
  let last = performance.now();
  const end = last + 600;
  act();
  let longest = 0;
  while (last < end) {
    await new Promise((resolve) => setTimeout(resolve));
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
  }
  return longest;
}

/** What one step costs the page, without the drawing. */
async function pan(canvas: Canvas): Promise<number> {
  const steps: number[] = [];
  for (let step = 0; step < 60; step++) {
    await nextFrame();
    const start = performance.now();
    // Left and right in turn, so that the view ends where it began. The wait for the frame lies
    // outside the measured time.
    canvas.scroll({ dx: step % 2 ? 3 : -3, dy: 0 });
    steps.push(performance.now() - start);
  }
  return getMedian(steps);
}

/**
 * Sorts the given list itself, so its order is lost. Of an even number it takes the upper middle:
 * 3 for 1, 2, 3 and 10.
 */
function getMedian(values: number[]): number {
  return values.sort((a, b) => a - b)[values.length >> 1]!;
}

/** Rows of tasks, each leading to the next. */
function buildPool(count: number): string {
  // 25 tasks to a row: number 27 is the third of the second row, at x 400 and y 170.
  const tasks = Array.from({ length: count }, (_, index) => ({
    id: `Task_${index}`,
    x: 100 + (index % 25) * 150,
    y: 50 + Math.floor(index / 25) * 120,
  }));
  // Without the first task the index lags by one, and so finds the predecessor: Flow_0 leads from
  // Task_0 to Task_1.
  const flows = tasks.slice(1).map((target, index) => ({ id: `Flow_${index}`, source: tasks[index]!, target }));
  // The pool must enclose its tasks. The last column ends at 3800 of 3900; 499 tasks fill 20 rows,
  // which end at 2410 of 2500.
  return `<?xml version="1.0" encoding="UTF-8"?>
<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI"
 xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" xmlns:di="http://www.omg.org/spec/DD/20100524/DI" id="D">
<collaboration id="C"><participant id="Pool" name="Large" processRef="P" /></collaboration>
<process id="P" name="Large" isExecutable="true">
${tasks.map(({ id }) => `<userTask id="${id}" name="${id}" />`).join('\n')}
${flows.map(({ id, source, target }) => `<sequenceFlow id="${id}" sourceRef="${source.id}" targetRef="${target.id}" />`).join('\n')}
</process>
<bpmndi:BPMNDiagram id="DI"><bpmndi:BPMNPlane id="PL" bpmnElement="C">
<bpmndi:BPMNShape id="Pool_di" bpmnElement="Pool" isHorizontal="true"><dc:Bounds x="0" y="0" width="3900" height="${100 + Math.ceil(count / 25) * 120}" /></bpmndi:BPMNShape>
${tasks.map(({ id, x, y }) => `<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}"><dc:Bounds x="${x}" y="${y}" width="100" height="80" /></bpmndi:BPMNShape>`).join('\n')}
${flows
  .map(
    ({ id, source, target }) =>
      `<bpmndi:BPMNEdge id="${id}_di" bpmnElement="${id}"><di:waypoint x="${source.x + 100}" y="${source.y + 40}" /><di:waypoint x="${target.x}" y="${target.y + 40}" /></bpmndi:BPMNEdge>`,
  )
  .join('\n')}
</bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</definitions>`;
}
