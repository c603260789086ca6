/*
 * Drives the editor with clicks, keys and drags as a user would, and then checks the model, the
 * selection or the saved XML. The tests open their diagrams through `openDiagram`, look elements
 * up by id and prepare shapes through the modeling service where the gesture isn't the point.
 * Several go through undo and redo, since derived data such as ids, default flows and label places
 * has to follow in both directions. What the page finishes later is awaited with `expect.poll`
 * before the next input.
 */
import type BpmnReplace from 'bpmn-js/lib/features/replace/BpmnReplace';
import type { Connection, ModdleElement, Parent, Shape } from 'bpmn-js/lib/model/Types';
import type CopyPaste from 'diagram-js/lib/features/copy-paste/CopyPaste';
import type { Point } from 'diagram-js/lib/util/Types';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { newDiagramXml } from '../../extensions/bpmn-editor/newDiagram/newDiagramXml';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

/** The names on the way that begins with the element. */
function readWay(element: Shape): string[] {
  // The first outgoing connection alone counts, and an element without one ends the list. The way
  // must not lead back to itself, or the recursion wouldn't end.
  const [next] = element.outgoing as Connection[];
  return [element.businessObject.name, ...(next ? readWay(next.target as Shape) : [])];
}

test('a process grows by clicks and names alone, and each click does one thing', async () => {
  const { adapter, find, model } = await openDiagram(buildDiagram());
  const click = (label: string) => userEvent.click(page.getByRole('button', { name: label }));
  await userEvent.click(adapter.getElementRegistry().getGraphics('Task_2'));
  await click('Append task');
  // The keys go to whatever has the focus, so the new element must open its name for typing at
  // once. No Enter follows: the click on the next button has to finish the name.
  await userEvent.keyboard('Weigh');
  await click('Append gateway');
  await userEvent.keyboard('Lieferbar?');
  await click('Append task');
  await userEvent.keyboard('Load');
  await click('Append end event');
  await userEvent.keyboard('Done{Enter}');
  expect(readWay(find('Task_2') as Shape)).toEqual(['Send', 'Weigh', 'Lieferbar?', 'Load', 'Done']);
  // Two steps lead to the named end event, appending and naming, so two undos remove just that
  // event and leave Load as the last one.
  model.undo();
  model.undo();
  expect(readWay(find('Task_2') as Shape)).toEqual(['Send', 'Weigh', 'Lieferbar?', 'Load']);
});

test('the buttons of an element that fills the canvas lie beside the tools', async () => {
  const { adapter } = await openDiagram(newDiagramXml);
  adapter.zoomToViewport();
  adapter.selectElements(['Participant_1']);
  const find = (selector: string) => adapter.getCanvas().getContainer().querySelector(selector)!.getBoundingClientRect();
  await expect.poll(() => find('.djs-context-pad.open').left).toBeGreaterThanOrEqual(find('.djs-palette').right);
});

test('looking at a name is no edit', async () => {
  // Two blanks, a line break and a blank at the end are what an editor might tidy up; written back
  // that way, the name would count as changed. The break is a character reference because a plain
  // one in an attribute is read as a blank.
  const { adapter, model } = await openDiagram(buildDiagram().replace('"Pack"', '"Pack  the&#10;box "'));
  for (const id of ['Start_1', 'Task_1', 'Task_2']) {
    await userEvent.dblClick(adapter.getElementRegistry().getGraphics(id));
    expect(document.activeElement).toHaveProperty('isContentEditable', true);
    await userEvent.click(adapter.getCanvas().getContainer().querySelector('svg')!, { position: { x: 500, y: 20 } });
    expect(document.activeElement).toHaveProperty('tagName', 'svg');
    expect(model.canUndo()).toBe(false);
  }
});

test('elements are added without a mouse, each to a place of its own', async () => {
  const { adapter, find } = await openDiagram(buildDiagram());
  adapter.selectElements(['Task_2']);
  adapter.getCanvas().focus();
  const press = async (label: string) => {
    // Walks on until the focused button has the label; a label that can't be reached keeps this
    // going until the test times out.
    while (document.activeElement?.ariaLabel !== label) await userEvent.keyboard('{Tab}');
    await userEvent.keyboard('{Enter}');
  };
  await press('Append task');
  await userEvent.keyboard('Weigh{Enter}');
  expect(readWay(find('Task_2') as Shape)).toEqual(['Send', 'Weigh']);
  await press('Create task');
  await userEvent.keyboard('Load{Enter}');
  await press('Create task');
  await userEvent.keyboard('Drive{Enter}');
  const tasks = adapter.getElementRegistry().filter(({ type }) => type === 'bpmn:Task') as Shape[];
  expect(tasks.map(({ businessObject }) => businessObject.name)).toEqual(['Pack', 'Send', 'Weigh', 'Load', 'Drive']);
  // Compares the distance of the left and upper edges with the size of `a`, which is enough for
  // boxes of one size. Pack at x 200 and Send at x 360 are 160 apart, more than the width of 100,
  // so they don't overlap.
  const overlaps = (a: Shape, b: Shape) => a !== b && Math.abs(a.x - b.x) < a.width && Math.abs(a.y - b.y) < a.height;
  expect(tasks.filter((task) => tasks.some((other) => overlaps(task, other)))).toEqual([]);
});

test.each([
  ['Start_1', 'timer', { businessObject: { eventDefinitions: [{ $type: 'bpmn:TimerEventDefinition' }] } }],
  ['Task_2', 'collapsed', { collapsed: true, businessObject: { triggeredByEvent: false } }],
])('also the short menu of %s finds what is typed', async (id, typed, expected) => {
  const xml = buildDiagram().replace('<task id="Task_2" name="Send"></task>', '<subProcess id="Task_2" />');
  const { adapter, find } = await openDiagram(xml.replace('bpmnElement="Task_2"', 'bpmnElement="Task_2" isExpanded="true"'));
  await userEvent.click(adapter.getElementRegistry().getGraphics(id));
  await userEvent.click(page.getByRole('button', { name: 'Change element' }));
  await userEvent.keyboard(typed);
  // Enter takes the selected entry, so the filter must have reached the typed word first.
  await expect.poll(() => document.querySelector('.djs-popup .selected')?.textContent.toLowerCase()).toContain(typed);
  await userEvent.keyboard('{Enter}');
  expect(find(id)).toMatchObject(expected);
});

test('who drags one task and clicks another has chosen that one, also after a look at its menu', async () => {
  const { adapter, find } = await openDiagram(buildDiagram());
  const getTask = (id: string) => adapter.getElementRegistry().getGraphics(id);
  await userEvent.dragAndDrop(getTask('Task_1'), adapter.getCanvas().getContainer(), { targetPosition: { x: 300, y: 300 } });
  await userEvent.click(getTask('Task_2'));
  expect(adapter.getSelection().get()).toEqual([find('Task_2')]);
  await userEvent.click(getTask('Task_2'), { button: 'right' });
  await expect.poll(() => document.activeElement?.closest('[role=menu]')).toBeTruthy();
  // Escape has to close just the menu and give the focus back with the selection unchanged;
  // otherwise Delete wouldn't remove Task_2.
  await userEvent.keyboard('{Escape}{Delete}');
  expect(find('Task_2')).toBeUndefined();
});

test('a name that was just typed is kept when a click leads from a menu to another task', async () => {
  const { halvek, adapter, model } = await openDiagram(buildDiagram());
  halvek.panes.showPaneArea('right');
  model.selection.selectElement('Task_1');
  const field = page.getByLabelText('Element Name', { exact: true });
  await field.fill('Ask');
  await userEvent.click(field, { button: 'right' });
  await expect.poll(() => document.activeElement?.closest('[role=menu]')).toBeTruthy();
  // The field isn't left by Tab or Enter: this click closes the menu and changes the selection,
  // and the typed name has to reach Task_1 before the field turns to Task_2.
  await userEvent.click(adapter.getElementRegistry().getGraphics('Task_2'));
  await expect.poll(() => model.selection.getOnlyElementOrNull()?.id).toBe('Task_2');
  // The name also gave the element its id, so Task_1 is now found as `ask`.
  expect(model.elements.getById('ask')?.name).toBe('Ask');
});

test('an event in the middle of an edge can be chosen after its task', async () => {
  const { adapter, find } = await openDiagram(buildDiagram());
  const task = find('Task_2') as Shape;
  // Task_2 spans x 360 to 460 and ends at y 160, so the event's centre is the middle of the lower
  // edge. What is shown around the selected task must not catch the click there.
  const event = adapter.getModeling().createShape({ type: 'bpmn:BoundaryEvent' }, { x: 410, y: 160 }, task, { attach: true });
  for (const element of [task, event]) {
    await userEvent.click(adapter.getElementRegistry().getGraphics(element));
    expect(adapter.getSelection().get()).toEqual([element]);
  }
});

test('a copy hangs on the pointer, also when that has not moved since the diagram opened', async () => {
  // Handed to both openings, so the second diagram can paste what the first one copied.
  const slots = new Map<string, string>();
  const source = await openDiagram(buildDiagram(), slots);
  source.model.selection.selectElement('Task_2');
  source.halvek.commands.executeCommand('bpmn.editor.copySelectedElements');
  const place = { position: { x: 300, y: 300 } };
  // Puts the pointer in place before the first diagram closes. It isn't moved again before the
  // paste, so the second diagram must find out by itself what lies below it.
  await userEvent.hover(source.adapter.getCanvas().getContainer(), place);
  source.close();
  const { adapter, halvek } = await openDiagram(buildDiagram(), slots);
  const canvas = adapter.getCanvas().getContainer();
  await expect.poll(() => canvas.querySelector('.hover')).not.toBeNull();
  halvek.commands.executeCommand('bpmn.editor.pasteElements');
  await userEvent.click(canvas, place);
  expect(adapter.getElementRegistry().filter(({ businessObject }) => businessObject?.name === 'Send')).toHaveLength(2);
});

test('no other element gets the id of what was cut and pasted, also when both steps were taken back and repeated', async () => {
  const { adapter, find, halvek, model } = await openDiagram(buildDiagram());
  const root = find('Task_2').parent;
  model.selection.selectElement('Task_2');
  halvek.commands.executeCommand('bpmn.editor.cutSelectedElements');
  // With a point and a target the copy is placed at once, without hanging on the pointer. The cut
  // has freed the id, so the pasted task gets Task_2 again.
  adapter.getModelerComponentByName<CopyPaste>('copyPaste').paste({ element: root, point: { x: 300, y: 400 } } as never);
  // The undos take back first the paste, then the cut, and the redos repeat both. At the end the
  // id must be claimed again.
  for (const step of ['undo', 'undo', 'redo', 'redo'] as const) model[step]();
  expect(find('Task_2')).toBeDefined();
  expect(model.elements.isIdTaken('Task_2')).toBe(true);
});

test('the copy of a collapsed sub-process shows the line to its data', async () => {
  const { adapter, find } = await openDiagram(buildDiagram());
  const [modeling, root] = [adapter.getModeling(), find('Task_2').parent as Parent];
  const subProcess = modeling.createShape({ type: 'bpmn:SubProcess', isExpanded: false } as never, { x: 300, y: 400 }, root);
  // A collapsed sub-process keeps its contents on a plane of its own, whose id is derived from the
  // element's.
  const contents = find(`${subProcess.id}_plane`) as Parent;
  const task = modeling.createShape({ type: 'bpmn:Task' }, { x: 200, y: 200 }, contents);
  modeling.connect(modeling.createShape({ type: 'bpmn:DataObjectReference' }, { x: 200, y: 400 }, contents), task);
  const copyPaste = adapter.getModelerComponentByName<CopyPaste>('copyPaste');
  copyPaste.copy([subProcess]);
  copyPaste.paste({ element: root, point: { x: 300, y: 600 } } as never);
  const lines = adapter.getElementRegistry().filter(({ type }) => type === 'bpmn:DataInputAssociation');
  expect(lines.map(({ hidden = false }) => hidden)).toEqual([false, false]);
});

// The last column holds the names in the process that the opened diagram already has. The start
// event of `buildDiagram` has no name, hence the empty string.
test.each([
  ['a diagram without a pool', buildDiagram(), ['', 'Pack', 'Send']],
  ['one that has a pool', newDiagramXml, ['Start']],
])('a pool is pasted into %s as it was copied, and a task from outside it with a pool of its own', async (_where, xml, drawn) => {
  const slots = new Map<string, string>();
  const source = await openDiagram(newDiagramXml, slots);
  const modeling = source.adapter.getModeling();
  const canvas = source.adapter.getCanvas().getRootElement() as Parent;
  // Bank is just the home of Check. It isn't selected below, so the task comes from outside the
  // copied pool and needs a new pool where it is pasted.
  const bank = modeling.createShape({ type: 'bpmn:Participant' }, { x: 300, y: 700 }, canvas) as Shape;
  modeling.updateProperties(bank, { name: 'Bank' });
  const check = modeling.createShape({ type: 'bpmn:Task' }, { x: 300, y: 700 }, bank);
  modeling.updateProperties(check, { name: 'Check' });
  source.adapter.selectElements(['Participant_1', check.id]);
  source.halvek.commands.executeCommand('bpmn.editor.copySelectedElements');
  source.close();

  const { adapter, halvek, model } = await openDiagram(xml, slots);
  // Reads the processes behind the pools and not the shapes, so content that is drawn in one pool
  // but filed in another shows up. Flows yield an empty array, which `flatMap` drops.
  const readPools = () => {
    const pools = adapter.getElementRegistry().filter(({ type }) => type === 'bpmn:Participant') as Shape[];
    return pools.map(({ businessObject }) =>
      (businessObject.processRef.flowElements as ModdleElement[]).flatMap(({ $type, name = '' }) =>
        $type === 'bpmn:SequenceFlow' ? [] : name,
      ),
    );
  };
  const [pools, container] = [readPools(), adapter.getCanvas().getContainer()];
  adapter.getCanvas().viewbox({ x: 0, y: 2000, ...adapter.getCanvas().getSize() });
  halvek.commands.executeCommand('bpmn.editor.pasteElements');
  await userEvent.hover(container, { position: { x: 300, y: 300 } });
  await userEvent.click(container, { position: { x: 310, y: 310 } });
  expect(readPools().sort()).toEqual([drawn, ['Check'], ['Start']].sort());
  // One undo has to remove all that was pasted, including the pool that was made for Check.
  model.undo();
  expect(readPools()).toEqual(pools);
  expect(model.canUndo()).toBe(false);
});

test('a group is copied with the event in it, also when it was selected first, and with the pool around them', async () => {
  const { adapter, halvek } = await openDiagram(newDiagramXml);
  const canvas = adapter.getCanvas();
  const group = adapter.getModeling().createShape({ type: 'bpmn:Group' }, { x: 200, y: 170 }, canvas.getRootElement() as Parent);
  const copy = async (ids: string[], y: number) => {
    adapter.selectElements(ids);
    halvek.commands.executeCommand('bpmn.editor.copySelectedElements');
    canvas.viewbox({ x: 0, y, ...canvas.getSize() });
    halvek.commands.executeCommand('bpmn.editor.pasteElements');
    await userEvent.hover(canvas.getContainer(), { position: { x: 500, y: 170 } });
    await userEvent.click(canvas.getContainer(), { position: { x: 510, y: 170 } });
    return ['bpmn:Group', 'bpmn:StartEvent'].map((type) => adapter.getElementRegistry().filter((element) => element.type === type).length);
  };
  // One of each was there and one of each is added: the event isn't copied twice, although it is
  // selected itself and also lies in the group.
  expect(await copy([group.id, 'StartEvent_1'], 0)).toEqual([2, 2]);
  // The pool now holds two of each, so its copy brings the totals to four.
  expect(await copy(['Participant_1'], 1000)).toEqual([4, 4]);
});

test('a data store beside pools stays in the file when its deletion is taken back, and its way into a new pool', async () => {
  const { adapter, model } = await openDiagram(newDiagramXml);
  const [modeling, canvas] = [adapter.getModeling(), adapter.getCanvas().getRootElement() as Parent];
  const store = modeling.createShape({ type: 'bpmn:DataStoreReference' }, { x: 1100, y: 180 }, canvas) as Shape;
  modeling.removeShape(store);
  model.undo();
  const pool = modeling.createShape({ type: 'bpmn:Participant' }, { x: 500, y: 800 }, canvas) as Parent;
  // From 1100, 180 this leads to 500, 800, the centre of the new pool. The two undos then take
  // back the move and the pool, and the store must still have a process to be written in.
  modeling.moveElements([store], { x: -600, y: 620 }, pool);
  model.undo();
  model.undo();
  expect(await adapter.getXml()).toContain(`<bpmn:dataStoreReference id="${store.id}"`);
});

test('elements keep their default flows when one is led away from its own to the other, and this is taken back', async () => {
  const { adapter, find, model } = await openDiagram(buildDiagram());
  const [modeling, first, second] = [adapter.getModeling(), find('Task_1'), find('Task_2')];
  const flows = [modeling.connect(first, second), modeling.connect(second, first)];
  for (const [index, task] of [first, second].entries()) modeling.updateProperties(task, { default: flows[index] });
  // The flow now begins at Task_2, so Task_1 can't keep it as default, while Task_2 must keep its
  // own.
  modeling.reconnectStart(flows[0]!, second, { x: 400, y: 160 });
  expect(first.businessObject.default).toBeUndefined();
  for (const step of ['undo', 'redo', 'undo'] as const) model[step]();
  expect([first, second].map(({ businessObject }) => businessObject.default)).toEqual(flows.map(({ businessObject }) => businessObject));
});

test('the name of a flow has its place by it, also after the flow got other bends and the file was opened again', async () => {
  const xml = buildDiagram()
    .replace('<sequenceFlow id="Flow_1"', '<sequenceFlow id="Flow_1" name="Go"')
    .replace('<di:waypoint x="200" y="120"', '<di:waypoint x="160" y="120"/><di:waypoint x="160" y="200"/><di:waypoint x="200" y="200"');
  const { adapter, find, save, readFile } = await openDiagram(xml);
  const [start, first, second, end] = (find('Flow_1') as Connection).waypoints as Required<Connection['waypoints']>;
  const bend = (bendpointIndex: number, ...waypoints: Point[]) =>
    adapter
      .getModeling()
      .updateWaypoints(find('Flow_1') as Connection, waypoints, { bendpointMove: { insert: true, bendpointIndex } } as never);
  // Copies the numbers, since the label shape itself changes when it is moved.
  const getPlace = ({ x, y }: Point) => ({ x, y });
  const place = getPlace(find('Flow_1_label') as Shape);
  bend(3, start!, first!, second!, { x: 180, y: 260 }, { x: 190, y: 260 }, end!);
  expect(find('Flow_1_label')).toMatchObject(place);
  await save();
  expect((await openDiagram(readFile())).find('Flow_1_label')).toMatchObject(place);
  // Index 2 is past the end of the two waypoints that remain, and placing the label has to cope
  // with that.
  bend(2, start!, end!); // a new one lies in one line with all others
  expect((find('Flow_1') as Connection).waypoints).toHaveLength(2);
});

test('a name with hyphens has the same room when the file is opened again', async () => {
  const { find, model, save, readFile } = await openDiagram(buildDiagram());
  const start = find('Start_1');
  model.elements.setElementProperty(start.id, 'name', 'Semi-automatic order-processing-management');
  await save();
  const { x, y, width, height } = start.labels[0] as Shape;
  expect((await openDiagram(readFile())).find(`${start.id}_label`)).toMatchObject({ x, y, width, height });
});

test('a name that was moved stays there when its element becomes another one, also in the file', async () => {
  // `replace` with a string touches the first match alone, which is the id of the start event and
  // not the references to it.
  const { adapter, find, model } = await openDiagram(buildDiagram().replace('"Start_1"', '"Start_1" name="Go"'));
  adapter.getModeling().moveShape((find('Start_1') as Shape).label as Shape, { x: 40, y: 70 });
  // Reads both the drawn position and the one in the XML, since one may be right while the other
  // is stale.
  const readPlace = async () => [
    adapter.getElementRegistry().getGraphics('Start_1_label').getAttribute('transform'),
    /<bpmndi:BPMNLabel>.*?<\/bpmndi:BPMNLabel>/s.exec(await adapter.getXml())?.[0],
  ];
  const place = await readPlace();
  // Without this, two missing labels would count as equal.
  expect(place[1]).toBeDefined();
  const definition = { type: 'bpmn:StartEvent', eventDefinitionType: 'bpmn:MessageEventDefinition' };
  adapter.getModelerComponentByName<BpmnReplace>('bpmnReplace').replaceElement(find('Start_1'), definition as never);
  expect(await readPlace()).toEqual(place);
  model.undo();
  expect(await readPlace()).toEqual(place);
  model.redo();
  expect(await readPlace()).toEqual(place);
});

test('when a lane grows, the flows below move with their elements', async () => {
  const { adapter, find } = await openDiagram(newDiagramXml);
  const modeling = adapter.getModeling();
  const [pool, upperLane] = [find('Participant_1') as Shape, find('Lane_1') as Shape];
  const { y } = modeling.addLane(pool, 'bottom') as Shape;
  // The centres are at y + 60 and tasks are 80 high, so their upper edges are at y + 20. The lane
  // above grows by 90, which gives y + 110 for the edges and y + 150 for the flow between the
  // centres.
  const [from, to] = [200, 400].map((x) => modeling.createShape({ type: 'bpmn:Task' } as never, { x, y: y + 60 }, pool) as Shape);
  const flow = modeling.connect(from!, to!) as Connection;
  const { x, width, height } = upperLane;
  // `false` pushes what lies below down and doesn't take the room from the lower lane.
  modeling.resizeLane(upperLane, { x, y: upperLane.y, width, height: height + 90 }, false);
  expect(from!.y).toBe(y + 110);
  expect(flow.waypoints.map((point) => point.y)).toEqual([y + 150, y + 150]);
});

test.each([60, -40])('the space tool moves tasks by %i without changing them, and flows end where they did', async (distance) => {
  const { adapter, halvek, model } = await openDiagram(buildDiagram());
  const modeling = adapter.getModeling();
  const canvas = adapter.getCanvas();
  // Centres at 310 and 350 lie on either side of the line at x 330, though both tasks, 100 wide,
  // cross it. The centre decides: the first stays and the second moves as a whole.
  const [staying, moving, last] = [310, 350, 500].map(
    (x, row) =>
      modeling.createShape(
        { type: 'bpmn:Task' } as never,
        { x, y: 240 + 120 * Math.min(row, 1) },
        canvas.getRootElement() as never,
      ) as Shape,
  );
  modeling.connect(staying!, moving!);
  // Pairs of x and y: the way leaves the last task at 500, 400 and reaches the moving one at its
  // left edge, 300, 360. Its bends at x 280 are left of the line, although both of its ends move.
  const back = [500, 400, 500, 440, 280, 440, 280, 360, 300, 360]; // to the near side of a task that moves
  modeling.updateWaypoints(
    modeling.connect(last!, moving!),
    back.flatMap((x, index) => (index % 2 ? [] : { x, y: back[index + 1]! })),
  );
  const shapes = adapter.getElementRegistry().filter(({ type }) => /Task|Event/.test(type)) as Shape[];
  const flows = adapter.getElementRegistry().filter(({ type }) => type === 'bpmn:SequenceFlow') as Connection[];
  const places = shapes.map(({ x }) => x);
  const isOn = ({ x, y, width, height }: Shape, point: Point) =>
    point.x >= x && point.x <= x + width && point.y >= y && point.y <= y + height;

  // With the origin in the corner of the container and a scale of 1, positions in the container
  // equal diagram coordinates, which the drag below needs.
  canvas.viewbox({ ...canvas.viewbox(), x: 0, y: 0, ...canvas.getSize() });
  canvas.focus();
  halvek.commands.executeCommand('bpmn.editor.useSpaceTool');
  const container = canvas.getContainer();
  await userEvent.dragAndDrop(container, container, { sourcePosition: { x: 330, y: 120 }, targetPosition: { x: 330 + distance, y: 120 } });
  expect(shapes.map(({ x }, index) => x - places[index]!)).toEqual([0, 0, distance, 0, distance, distance]);
  expect(shapes.map(({ width }) => width)).toEqual([36, 100, 100, 100, 100, 100]);
  for (const { source, target, waypoints } of flows)
    expect([isOn(source as Shape, waypoints[0]!), isOn(target as Shape, waypoints.at(-1)!)]).toEqual([true, true]);
  model.undo();
  expect(shapes.map(({ x }) => x)).toEqual(places);
});

test('a note that sticks out of its pool moves with it, and both keep their size', async () => {
  const { adapter, find, typeLabel } = await openDiagram(newDiagramXml);
  const pool = find('Participant_1') as Shape;
  const { y, height } = pool;
  const annotation = { type: 'bpmn:TextAnnotation' } as never;
  // The note is centred on the pool's upper edge, so a part of it sticks out and `distance` is
  // negative.
  const note = adapter.getModeling().appendShape(find('StartEvent_1') as Shape, annotation, { x: 200, y }, pool.parent as never) as Shape;
  const distance = note.y - y;
  expect(distance).toBeLessThan(0);
  adapter.selectElements([pool.id]);
  adapter.moveSelectedElements('down', true);
  expect(pool).toMatchObject({ y: y + 10, height });
  expect(note.y - pool.y).toBe(distance);
  const { width } = note;
  for (const text of ['Soon', 'Later']) {
    await typeLabel(note.id, `${text}{Enter}`);
    expect(note).toMatchObject({ width, businessObject: { text } });
  }
});

test('with all of a pool selected, the arrow keys move each thing once', async () => {
  const { adapter, find, halvek } = await openDiagram(newDiagramXml);
  const modeling = adapter.getModeling();
  const [pool, start] = [find('Participant_1') as Shape, find('StartEvent_1') as Shape];
  const task = modeling.appendShape(start, { type: 'bpmn:Task' } as never, { x: start.x + 150, y: start.y }, pool) as Shape;
  modeling.createShape({ type: 'bpmn:BoundaryEvent' }, { x: task.x + 50, y: task.y + 80 }, task, { attach: true });
  modeling.updateProperties(start, { name: 'Go' });
  halvek.commands.executeCommand('bpmn.editor.selectAllElements');
  const elements = adapter.getSelection().get() as (Shape & Partial<Connection>)[];
  const readPlaces = () => elements.flatMap(({ x, waypoints }) => waypoints?.map((point) => point.x) ?? x);
  const places = readPlaces();
  adapter.moveSelectedElements('right', true);
  // Labels, attached events and flows also follow the elements they belong to; a thing moved both
  // by that and by the selection would be off by 20.
  expect(readPlaces()).toEqual(places.map((x) => x + 10));
});

test('a connection that hangs on the pointer goes with the element where it begins', async () => {
  const { adapter, find } = await openDiagram(buildDiagram());
  const click = (id: string) => userEvent.click(adapter.getElementRegistry().getGraphics(id));
  await click('Task_1');
  await userEvent.click(page.getByRole('button', { name: 'Connect to other element' }));
  // Task_1 is deleted while the connection is still being drawn. The following click must select
  // Task_2 and not try to end the connection there.
  adapter.deleteSelectedElements();
  await click('Task_2');
  await expect.poll(() => adapter.getSelection().get()).toEqual([find('Task_2')]);
});

// The array literals evaluate their awaits from left to right, so the gestures follow each other.
// `targets` are the ids Task_1 leads to afterwards; it starts without an outgoing flow.
test.each<[what: string, use: (from: Element, to: Element) => Promise<unknown>, targets: string[]]>([
  ['draws by two clicks', async (from, to) => [await userEvent.click(from), await userEvent.click(to)], ['Task_2']],
  ['draws by dragging', (from, to) => userEvent.dragAndDrop(from, to), ['Task_2']],
  [
    'is put away by Escape',
    async (from, to) => [await userEvent.click(from), await userEvent.keyboard('{Escape}'), await userEvent.click(to)],
    [],
  ],
  ['is put away when a name is opened', async (from, to) => [await userEvent.dblClick(from), await userEvent.click(to)], []],
])('the connect tool %s', async (_what, use, targets) => {
  const { adapter, find, halvek } = await openDiagram(buildDiagram());
  halvek.commands.executeCommand('bpmn.editor.useConnectTool');
  await use(adapter.getElementRegistry().getGraphics('Task_1'), adapter.getElementRegistry().getGraphics('Task_2'));
  expect((find('Task_1') as Shape).outgoing.map(({ target }) => target?.id)).toEqual(targets);
});
