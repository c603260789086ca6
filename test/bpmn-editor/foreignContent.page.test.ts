/*
 * Checks in a browser how the editor treats BPMN as other programs write it: what is seen, what
 * editing does to it and what is still there after saving. A test makes its XML with buildDiagram,
 * with root, shape and plane, or from a sample file, and opens it. It then changes the diagram
 * through the modeling service or the mouse and looks at the elements, the page or the saved text.
 * Where saving may ask something, the test answers the dialog itself and counts the questions.
 * Steps within a test build on each other, so their order matters.
 */
import type BpmnReplace from 'bpmn-js/lib/features/replace/BpmnReplace';
import type { Connection, Element, Parent, Shape } from 'bpmn-js/lib/model/Types';
import type Rules from 'diagram-js/lib/features/rules/Rules';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { compareXml } from '../../extensions/bpmn-editor/document/compareXml';
import { newDiagramXml } from '../../extensions/bpmn-editor/newDiagram/newDiagramXml';
import { buildDiagram } from './diagrams';
import { openDiagram, openEditor } from './openDiagram';

const acme = 'xmlns:acme="http://acme.example"';

// A row gives what is put into the diagram and the text that must be in the saved file. The two
// can differ: the line end in the name comes back as character references, since a raw one in an
// attribute is read as a space by the next XML parser.
test.each<[name: string, diagram: Parameters<typeof buildDiagram>[0], kept: string]>([
  ['foreign attributes', { root: acme, task: 'acme:cost="12"' }, 'acme:cost="12"'],
  ['line ends of another system in a name', { process: 'name="Pack&#xD;&#xA;all"' }, 'name="Pack&#13;&#10;all"'],
  [
    'foreign extensions',
    { root: acme, taskContent: '<extensionElements><acme:plan><acme:step>one</acme:step></acme:plan></extensionElements>' },
    '<acme:step>one</acme:step>',
  ],
  [
    'a prefix of ours with another meaning',
    {
      root: 'xmlns:camunda="http://activiti.org/bpmn"',
      task: 'camunda:form="a"',
      taskContent: '<extensionElements><camunda:field id="b"/></extensionElements>',
    },
    '<camunda:field id="b" />',
  ],
  [
    'markup in a documentation',
    { taskContent: '<documentation>See <b>this</b> <i>too</i></documentation>' },
    '>See <b>this</b> <i>too</i><',
  ],
  ['markup in a script', { processContent: '<scriptTask id="S"><script>a <b/> c</script></scriptTask>' }, 'a &lt;b&gt;&lt;/b&gt; c'],
  ['a reference that leads nowhere', { processContent: '<receiveTask id="R" messageRef="Gone"/>' }, 'messageRef="Gone"'],
  ['a comment at the top', { prolog: '<!-- Copyright -->\n' }, '?>\n<!-- Copyright -->\n<definitions'],
])('saving keeps %s', async (_name, diagram, kept) => {
  const { move, save, readFile } = await openDiagram(buildDiagram(diagram));
  // A change comes first, so that the file is written anew from the model.
  move('Task_1');
  await save();
  expect(readFile()).toContain(kept);
});

/**
 * Left open: a test adds its content and the closing tag. The model namespace is the default one,
 * so processes and tasks stand without a prefix.
 */
const root = `<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" id="D"
  xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI" xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" xmlns:di="http://www.omg.org/spec/DD/20100524/DI">`;
/**
 * The size defaults to that of a task, 100 by 80. A label is passed as finished XML and goes
 * inside the shape.
 */
const shape = (id: string, x: number, y: number, width = 100, height = 80, label = '') =>
  `<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}"><dc:Bounds x="${x}" y="${y}" width="${width}" height="${height}"/>${label}</bpmndi:BPMNShape>`;
/**
 * Both ids come from the element shown, so several planes for one element, as with All further
 * down, share their ids too.
 */
const plane = (id: string, ...shapes: string[]) =>
  `<bpmndi:BPMNDiagram id="${id}_diagram"><bpmndi:BPMNPlane id="${id}_di" bpmnElement="${id}">${shapes.join('')}</bpmndi:BPMNPlane></bpmndi:BPMNDiagram>`;

test('of several diagrams the largest is seen first, and the others are reached, edited and kept', async () => {
  const { halvek, adapter, changeFile, move, save, readFile } = await openDiagram(`${root}
    <process id="Called" name="Check"><task id="Ask"/></process>
    <process id="Main" name="Sell"><callActivity id="Call" calledElement="Called"/><task id="Pack"/></process>
    ${plane('Called', shape('Ask', 0, 0))}${plane('Main', shape('Call', 0, 0), shape('Pack', 200, 0))}</definitions>`);
  const getShown = () => adapter.getCanvas().getRootElement().id;
  // Main comes second in the file but has two shapes against one, so it is shown.
  expect(getShown()).toBe('Main');
  halvek.panes.showPaneArea('right');
  await userEvent.click(page.getByTitle('Select Process').filter({ hasText: 'Check' }));
  expect(getShown()).toBe('Called');
  await expect.element(page.getByLabelText('Process Name')).toHaveValue('Check');
  move('Ask');
  await save();
  // Reads the ids of diagrams, planes and shapes in file order. Called still comes first, so
  // neither the choice of the first view nor the edit has reordered the file.
  expect(readFile().match(/(?<=<bpmndi:BPMN\w+ id=")\w+/g)).toEqual([
    'Called_diagram',
    'Called_di',
    'Ask_di',
    'Main_diagram',
    'Main_di',
    'Call_di',
    'Pack_di',
  ]);
  // A change from outside must not throw the view back to the largest diagram.
  await changeFile(readFile().replace('"Check"', '"Check it"'));
  expect(getShown()).toBe('Called');
  // Pack is drawn in Main alone, so selecting it has to switch the diagram, and the selection must
  // survive the switch.
  adapter.selectElements(['Pack']);
  expect([getShown(), adapter.getSelection().get().length]).toEqual(['Main', 1]);
});

test('diagrams that all claim to show the same pools are reached and exported, each with what it shows', async () => {
  // Three planes name the collaboration All, yet one shows Shop, one Bank, and one a task whose
  // process has no pool.
  const diagrams = [[shape('Shop', 0, 0, 400, 200), shape('Pack', 100, 60)], [shape('Bank', 0, 0, 300, 200)], [shape('Ask', 0, 0)]];
  const { adapter, find, halvek } = await openDiagram(`${root}
    <collaboration id="All"><participant id="Shop" processRef="Sell"/><participant id="Bank" processRef="Pay"/></collaboration>
    <process id="Sell"><task id="Pack"/></process><process id="Pay"/><process id="Called"><task id="Ask"/></process>
    ${diagrams.map((shapes) => plane('All', ...shapes)).join('')}</definitions>`);
  // Shop with Pack is the largest and seen first, so beginning with Bank makes each step a switch
  // to another diagram.
  for (const id of ['Bank', 'Ask', 'Pack']) {
    adapter.selectElements([id]);
    expect(adapter.getSelection().get()).toMatchObject([{ id }]);
  }
  expect(adapter.getElementRegistry().get('Called')).toBeDefined(); // in the list of processes

  // now the last one is the largest
  for (const x of [200, 350]) adapter.getModeling().createShape({ type: 'bpmn:Task' }, { x, y: 40 }, find('Ask').parent as Shape);
  // Ask now has two tasks beside it, three shapes against two and one in the others. The export
  // has to show this diagram.
  adapter.selectElements(['Ask']);
  expect(await halvek.commands.executeCommand('bpmn.document.exportSvg')).toContain('data-element-id="Ask"');
});

test('what other programs leave out, misplace or cover is seen', async () => {
  const label = '<bpmndi:BPMNLabel><dc:Bounds x="0" y="0" width="50" height="14"/></bpmndi:BPMNLabel>';
  // Covered lies within the area of Sub without being its child and is drawn before it, so in
  // plain file order Sub would hide it. Sub does not say that it is expanded, and Bill is a data
  // object drawn without a reference.
  const { adapter, find } = await openDiagram(`${root}
    <process id="P"><startEvent id="Start" name="Begin"/><task id="Covered"/>
      <subProcess id="Sub"><task id="Inner"/></subProcess><endEvent id="End" name="Done"/><dataObject id="Bill"/></process>
    ${plane('P', shape('Bill', 300, 0, 36, 50), shape('Start', 0, 200, 36, 36, label), shape('Covered', 120, 160), shape('Sub', 100, 100, 400, 200), shape('Inner', 300, 160), shape('End', 600, 200, 36, 36, label))}
    </definitions>`);
  await expect.poll(() => ['Covered', 'Inner', 'Bill'].map((id) => findSeen(adapter, id))).toEqual(['Covered', 'Inner', 'Bill']);
  // The labels claim to be at 0, 0, far from their events. They are expected right below them: 200
  // plus the height of 36 gives 236.
  for (const id of ['Start', 'End']) expect(find(`${id}_label`)).toMatchObject({ y: 236 });
});

test('a name has as many lines as in the program that made its room just as wide as the text', async () => {
  // The room leaves nothing to spare, so a width rounded down could break the name once more and
  // make the label higher than the expected 27.
  const label = '<bpmndi:BPMNLabel><dc:Bounds x="0" y="60" width="69.078125" height="26"/></bpmndi:BPMNLabel>';
  const { find } = await openDiagram(`${root}
    <process id="P"><startEvent id="Start" name="Non-exclusive Gateway"/></process>${plane('P', shape('Start', 16, 0, 36, 36, label))}
    </definitions>`);
  expect(find('Start_label')).toMatchObject({ height: 27 });
});

test('what goes on into the area of another pool is seen there, also after that has moved', async () => {
  // Transfer belongs to the process of Shop but is drawn from 300 to 380, inside Bank, which spans
  // 240 to 440 and comes later in the drawing.
  const { adapter, move } = await openDiagram(`${root}
    <collaboration id="All"><participant id="Shop" processRef="Sell"/><participant id="Bank" processRef="Pay"/></collaboration>
    <process id="Sell"><task id="Pack"/><task id="Transfer"/></process><process id="Pay"/>
    ${plane('All', shape('Shop', 0, 0, 400, 200), shape('Pack', 100, 60), shape('Transfer', 100, 300), shape('Bank', 0, 240, 400, 200))}
    </definitions>`);
  await expect.poll(() => findSeen(adapter, 'Transfer')).toBe('Transfer');
  move('Bank');
  // Checked again because Bank, once moved, could come to lie on top.
  expect(findSeen(adapter, 'Transfer')).toBe('Transfer');
});

test('a note keeps its lines to flows that come later in the file', async () => {
  // All lines share one route, since only their ends are checked.
  const line = (id: string) =>
    `<bpmndi:BPMNEdge id="${id}_di" bpmnElement="${id}"><di:waypoint x="50" y="100"/><di:waypoint x="150" y="300"/></bpmndi:BPMNEdge>`;
  // First starts at Paid and Second at Order, both of them flows that are drawn after the
  // associations. Read in that order, an association comes before the line it starts from.
  const { find } = await openDiagram(`${root}
    <collaboration id="All"><participant id="Shop" processRef="Sell"/><participant id="Bank" processRef="Check"/>
      <messageFlow id="Order" sourceRef="Shop" targetRef="Bank"/></collaboration>
    <process id="Sell"><textAnnotation id="Note"/><association id="First" sourceRef="Paid" targetRef="Note"/>
      <association id="Second" sourceRef="Order" targetRef="Note"/></process>
    <process id="Check"><task id="Ask"/><task id="Pay"/><sequenceFlow id="Paid" sourceRef="Ask" targetRef="Pay"/></process>
    ${plane('All', shape('Shop', 0, 0, 400, 200), shape('Note', 40, 60), shape('Bank', 0, 240, 400, 200), shape('Ask', 40, 300), shape('Pay', 240, 300), ...['First', 'Second', 'Order', 'Paid'].map(line))}
    </definitions>`);
  expect(['Paid', 'Order'].map((id) => find(id).outgoing.map(({ target }) => target?.id))).toEqual([['Note'], ['Note']]);
});

test('what is drawn in a call with its contents belongs to the called process, and leaves no line behind when the call goes', async () => {
  // The replace marks the drawing of Call as expanded. The closing quote in the pattern keeps it
  // from matching Called.
  const { adapter, find, model, save, readFile } = await openDiagram(
    `${root}
    <process id="Main"><callActivity id="Call" calledElement="Called"/><dataObjectReference id="Bill" dataObjectRef="Object"/><dataObject id="Object"/></process>
    <process id="Called"><task id="Ask"/></process>
    ${plane('Main', shape('Call', 0, 0, 400, 200), shape('Ask', 40, 60), shape('Bill', 500, 60, 36, 50))}</definitions>`.replace(
      'bpmnElement="Call"',
      'bpmnElement="Call" isExpanded="true"',
    ),
  );
  const [modeling, call, ask, bill] = [adapter.getModeling(), find('Call') as Shape, find('Ask') as Shape, find('Bill') as Shape];
  const canvas = call.parent as Parent;
  // Sets up lines that start inside the call: one to a task beside Ask, one to a note on the
  // canvas and, with connect below, one to a data object on the canvas.
  const next = modeling.appendShape(ask, { type: 'bpmn:Task' } as never, { x: 300, y: 100 }, call) as Shape;
  const note = modeling.appendShape(ask, { type: 'bpmn:TextAnnotation' } as never, { x: 200, y: -50 }, canvas) as Shape;
  modeling.connect(ask, bill);
  // The call is part of Main and next is part of Called, and a sequence flow can not lead from one
  // process into another.
  expect(adapter.getModelerComponentByName<Rules>('rules').allowed('connection.create', { source: call, target: next })).toBe(false);
  // The flow that came with appending must be stored with its tasks, not in Main, where the call
  // stands.
  expect((next.incoming[0] as Connection).businessObject.$parent.id).toBe('Called');
  modeling.moveElements([ask, next], { x: -500, y: 0 }); // as by their arrangement with a task beside the call
  await save();
  // Sorted, so that the order in which elements were created does not count.
  const readIds = (diagram = adapter) =>
    diagram
      .getElementRegistry()
      .getAll()
      .map(({ id }) => id)
      .sort();
  const ids = readIds();
  const openedAgain = await openDiagram(readFile());
  expect(readIds(openedAgain.adapter)).toEqual(ids);
  // Ask now reaches from -460 to -360 while the call spans 0 to 400, so its parent can not be told
  // from its position alone.
  expect(openedAgain.find('Ask').parent!.id).toBe('Call');

  modeling.removeShape(call);
  // Ask, next and their lines go with the call. The canvas and the two elements placed directly on
  // it are left.
  expect(readIds()).toEqual(['Main', 'Bill', note.id].sort());
  expect([...bill.incoming, ...note.incoming]).toEqual([]);
  // Removing the call takes away the drawing of Ask, but the called process keeps its task.
  expect(await adapter.getXml()).toContain('<task id="Ask"');
  // A single undo must bring back the call, its contents and the lines, so the removal has to be
  // one step.
  model.undo();
  expect(readIds()).toEqual(ids);
});

test('other elements still get their marks when a call has gone with a button in it', async () => {
  const { adapter, find, model } = await openDiagram(
    `${root}
    <process id="Main"><callActivity id="Call" calledElement="Called"/><task id="Pack"/></process>
    <process id="Called"><callActivity id="Ask" calledElement="Answer"/></process>
    ${plane('Main', shape('Call', 0, 0, 400, 200), shape('Ask', 40, 60), shape('Pack', 500, 60))}</definitions>`.replace(
      'bpmnElement="Call"',
      'bpmnElement="Call" isExpanded="true"',
    ),
  );
  // Call and the Ask inside it are both call activities, hence two buttons. Waiting for them makes
  // sure they exist before the call is removed.
  await expect.poll(() => page.getByTitle('Open Target Process in new tab').elements().length).toBe(2);
  adapter.getModeling().removeShape(find('Call') as Shape);
  // Ask and its button went with the call. A new mark at Pack shows that marks are still drawn
  // after that.
  model.elements.setElementProperty('Pack', 'documentation', 'By post');
  await expect.element(page.getByTitle('View Element Documentation')).toBeVisible();
});

/** What lies on top in the middle of the element. */
function findSeen({ getElementRegistry }: Awaited<ReturnType<typeof openDiagram>>['adapter'], id: string): string | null | undefined {
  // Both calls use window coordinates, so scrolling and zoom need no conversion. The result is
  // undefined when the middle lies outside the window or nothing around the hit has the attribute.
  const { x, y, width, height } = getElementRegistry().getGraphics(id).getBoundingClientRect();
  return document
    .elementFromPoint(x + width / 2, y + height / 2)
    ?.closest('[data-element-id]')
    ?.getAttribute('data-element-id');
}

/** With the mouse. */
async function drag({ adapter }: Awaited<ReturnType<typeof openDiagram>>, id: string, y: number): Promise<void> {
  const canvas = adapter.getCanvas().getContainer();
  const [outer, inner] = [canvas, adapter.getElementRegistry().getGraphics(id)].map((element) => element.getBoundingClientRect());
  // Positions count from the top left corner of the canvas, so its own offset is taken off. With
  // the canvas at 100 and a shape from 250 to 350, x is 250 - 100 + 50 = 200.
  const sourcePosition = { x: inner!.x - outer!.x + inner!.width / 2, y: inner!.y - outer!.y + inner!.height / 2 };
  // The canvas is both source and target, so the positions alone make the way. The steps add mouse
  // moves between press and release, and y is in pixels of the screen, not in units of the
  // diagram.
  await userEvent.dragAndDrop(canvas, canvas, { sourcePosition, targetPosition: { ...sourcePosition, y: sourcePosition.y + y }, steps: 5 });
}

/** What the list of the lane names. */
const readMembers = ({ businessObject }: Element): string[] => {
  // For a lane without entries get gives an empty list, where the plain property could be
  // undefined.
  const members: { id: string }[] = businessObject.get('flowNodeRef');
  return members.map(({ id }) => id).sort();
};

test('what is dragged within a lane that has no pool stays in it, and can leave it', async () => {
  // diagrams is declared further down, which works because a test body runs after the whole module
  // has been evaluated.
  const bytes = await (await fetch(diagrams['./foreignDiagrams/04-lane-without-pool.bpmn']!)).arrayBuffer();
  const diagram = await openDiagram(new Uint8Array(bytes));
  // The distances add up: the task is at 10, then at 160 and out of the lane, then at 10 again and
  // back in the list.
  for (const [distance, members] of [
    [10, ['t']],
    [150, []],
    [-150, ['t']],
  ] as const) {
    await drag(diagram, 't', distance);
    expect(readMembers(diagram.find('l'))).toEqual(members);
  }
});

test('what some programs list in a lane with its sub-process goes where that goes', async () => {
  const lane = (id: string, members = '') => `<lane id="${id}">${members}</lane>`;
  // Inner is listed next to Sub although it lies inside it, Unlisted is not. Moving Sub must keep
  // that difference, so Unlisted turns up in no expected list.
  const { adapter, find } = await openDiagram(`${root}
    <process id="P"><laneSet id="Lanes">${lane('Upper', '<flowNodeRef>Inner</flowNodeRef><flowNodeRef>Sub</flowNodeRef>')}${lane('Lower')}</laneSet>
      <subProcess id="Sub"><task id="Inner"/><task id="Unlisted"/></subProcess><subProcess id="Outer"/></process>
    ${plane('P', shape('Upper', 0, 0, 600, 200), shape('Lower', 0, 200, 600, 200), shape('Sub', 100, 20, 400, 160), shape('Inner', 120, 60), shape('Unlisted', 300, 60), shape('Outer', 510, 20, 80))}
    </definitions>`);
  const expectLanes = (...lanes: string[][]) => expect([find('Upper'), find('Lower')].map(readMembers)).toEqual(lanes);
  // Sub starts at 20 and is 160 high, and the lanes meet at 200. The steps take its top to 30, to
  // 230 in Lower, to 430 below both lanes, and back to 30.
  const steps: [distance: number, upper: string[], lower: string[]][] = [
    [10, ['Inner', 'Sub'], []],
    [200, [], ['Inner', 'Sub']],
    [200, [], []],
    [-400, ['Inner', 'Sub'], []],
  ];
  for (const [y, ...lanes] of steps) {
    adapter.getModeling().moveElements([find('Sub')], { x: 0, y });
    expectLanes(...lanes);
  }
  // Undoing the last step leads to the state after the third, and so on back to the first. So the
  // last entry is cut off and the rest is reversed.
  for (const [, ...lanes] of steps.slice(0, -1).reverse()) {
    adapter.undo();
    expectLanes(...lanes);
  }
  // The loop ended at the state after the first step, so this repeats the second.
  adapter.redo();
  expectLanes([], ['Inner', 'Sub']);
  // Sub goes from 230 back to 30 and into Outer. The lane then lists Outer, which stood in no list
  // before, in place of Sub, while Inner stays listed by itself.
  adapter.getModeling().moveElements([find('Sub')], { x: 0, y: -200 }, find('Outer') as Shape); // which grows
  expectLanes(['Inner', 'Outer'], []);
});

test('an event stands in the list of its own lane alone, though its name lies in another one, or it was at a task there', async () => {
  // Start reaches from 110 to 146, so its middle is in the first lane of 150, while the name below
  // it runs into the second.
  const { adapter, find } = await openDiagram(`${root}
    <collaboration id="All"><participant id="Shop" processRef="Sell"/></collaboration>
    <process id="Sell"><startEvent id="Start" name="Begin"/><task id="Pay"/><boundaryEvent id="Late" attachedToRef="Pay"/></process>
    ${plane('All', shape('Shop', 0, 0, 600, 450), shape('Start', 100, 110, 36, 36), shape('Pay', 300, 20), shape('Late', 332, 82, 36, 36))}
    </definitions>`);
  const pool = find('Shop') as Shape;
  // A height of 450 gives three lanes of 150, with borders at 150 and 300.
  adapter.getModeling().splitLane(pool, 3);
  // Sorted from top to bottom, so that the expected lists can be read by position.
  const lanes = (pool.children as Shape[]).filter(({ type }) => type === 'bpmn:Lane').sort((a, b) => a.y - b.y);
  const moveDown = (id: string, y: number) => {
    adapter.getModeling().moveElements([find(id)], { x: 0, y }, pool);
    return lanes.map(readMembers);
  };
  // Late goes from 82 to 202, away from Pay and into the second lane, and must not be listed in
  // the first any more.
  expect(moveDown('Late', 120)).toEqual([['Pay', 'Start'], ['Late'], []]);
  // onto the border between two others, and there once more from below
  expect(moveDown('Pay', 240)).toEqual([['Start'], ['Late', 'Pay'], []]);
  // Pay had its middle exactly on the border: 20 + 240 + 40 = 300. Coming from above it counted to
  // the second lane. Going 50 down and 50 up ends at the same place, but this time the third lane
  // keeps it.
  moveDown('Pay', 50);
  expect(moveDown('Pay', -50)).toEqual([['Start'], ['Late'], ['Pay']]);
});

test('what a lane lists without holding it stays listed, also as another type', async () => {
  // Far is listed but drawn at 400, beyond the lane that ends at 230. Bill lies inside but is no
  // flow node. A list made up from positions alone would drop both.
  const { adapter, find, move } = await openDiagram(`${root}
    <collaboration id="All"><participant id="Shop" processRef="Sell"/></collaboration>
    <process id="Sell"><laneSet id="Lanes"><lane id="Narrow"><flowNodeRef>Far</flowNodeRef><flowNodeRef>Bill</flowNodeRef></lane></laneSet>
      <task id="Far"/><dataObjectReference id="Bill"/></process>
    ${plane('All', shape('Shop', 0, 0, 600, 200), shape('Narrow', 30, 0, 200, 200), shape('Far', 400, 60), shape('Bill', 60, 60, 36, 50))}
    </definitions>`);
  move('Far');
  // The lane now ends at 280, still short of the 400 where Far was drawn.
  adapter.getModeling().resizeLane(find('Narrow') as Shape, { x: 30, y: 0, width: 250, height: 200 });
  // The replacement is a new element, and the entry has to pass to it in its old place, before
  // Bill.
  adapter.getModelerComponentByName<BpmnReplace>('bpmnReplace').replaceElement(find('Far'), { type: 'bpmn:UserTask' } as never);
  expect(find('Narrow').businessObject.flowNodeRef).toMatchObject([{ id: 'Far' }, { id: 'Bill' }]);
});

test('what stands twice in a file, or in other digits, is no loss', async () => {
  // The rule has kind with and without the prefix, both with one value. Likewise 1.02E2 is 102, so
  // nothing but the spelling can get lost.
  const twice = '<extensionElements><acme:rule kind="list" acme:kind="list"/></extensionElements>';
  const diagram = await openDiagram(buildDiagram({ root: acme, taskContent: twice }).replace('y="102"', 'y="1.02E2"'));
  const questions: unknown[] = [];
  diagram.halvek.dialog.on('EVENT_OPEN_DIALOG', ({ options, responseCallbackFn }) => {
    questions.push(options);
    responseCallbackFn({ wasCancelled: true });
  });
  await drag(diagram, 'Task_1', 20);
  // Makes sure that the drag changed something, for otherwise the empty list of questions would
  // prove nothing.
  expect(diagram.editorDocument.hasUnsavedChanges).toBe(true);
  await diagram.save();
  expect(questions).toEqual([]);
});

/**
 * Gives URLs instead of contents, so that the tests fetch raw bytes and the editor has to deal
 * with the encoding.
 */
const diagrams = import.meta.glob<string>('./foreignDiagrams/*.bpmn', { query: '?url', import: 'default', eager: true });

/** What is lost with a question. */
const trifles: Record<string, string[]> = {
  '19-two-planes': ['<di:BPMNPlane> in line 7'],
  '21-attribute-prefix': ['x:b="1" of <x:a> in line 3'],
};

// A case is named after its file without folder and ending, such as 04-lane-without-pool. The keys
// of trifles are such names too.
test.each(Object.entries(diagrams).map(([path, url]) => [/([^/]*)\.bpmn$/.exec(path)![1]!, url]))(
  'moving an element of %s changes nothing else',
  async (name, url) => {
    const bytes = new Uint8Array(await (await fetch(url)).arrayBuffer());
    const { halvek, adapter, find, save, readFile, model } = await openDiagram(bytes);
    const questions: string[] = [];
    halvek.dialog.on('EVENT_OPEN_DIALOG', ({ options, responseCallbackFn }) => {
      questions.push(JSON.stringify(options));
      responseCallbackFn({ wasCancelled: false });
    });
    // The samples call the element to move t, e or sub, and the first one found is taken.
    const element = find('t') ?? find('e') ?? find('sub');
    const xml = model.currentXml!;
    // The second move takes the first one back, and each is saved. The element ends where it was,
    // so whatever compareXml finds comes from saving.
    for (const x of [10, -10]) {
      adapter.getModeling().moveElements([element], { x, y: 0 });
      await save();
    }
    expect(compareXml(xml, readFile(), adapter.getModdle())).toEqual(trifles[name] ?? []);
    // Two saves but at most one question: what the first save dropped is not asked about again.
    expect(questions).toHaveLength(/^(19|21)/.test(name) ? 1 : 0);
  },
);

test('a file without a drawing can be read as text, and is a diagram again when it is opened after it got one', async () => {
  const { halvek, files } = await openEditor();
  const open = () => halvek.commands.executeCommand('std.editor.focusOrOpenDocument', ['file:///w/plan.bpmn']);
  // The s flag lets the dot match line ends, so the drawing is cut out as a whole.
  files.texts.set('/w/plan.bpmn', buildDiagram().replace(/<bpmndi:BPMNDiagram.*BPMNDiagram>/s, ''));
  await open();
  await page.getByRole('button', { name: 'Open as text' }).click();
  await expect.element(page.getByRole('textbox', { name: 'plan.bpmn' })).toBeVisible();
  // The choice of text must hold as long as the file has no drawing.
  await open();
  expect(halvek.editors.getFocusedEditorDocument()?.documentType).toBe('text');
  files.write('/w/plan.bpmn', buildDiagram());
  await open();
  await expect.poll(() => document.querySelector('[data-element-id="Task_1"]')).toBeTruthy();
});

test('a text from an office program leaves the file valid, and its words apart', async () => {
  const { model, save, readFile } = await openDiagram(buildDiagram());
  // None of these three characters may stand in XML 1.0. The vertical tab parts two words and
  // becomes a line end, while the null and the lone surrogate are dropped.
  model.elements.setElementProperty('Task_1', 'name', 'Pack\vand send\u0000\uD800');
  await save();
  expect(readFile()).toContain('name="Pack&#10;and send"');
});

test('a file keeps its line ends and its byte-order mark', async () => {
  const { model, move, save, readFile } = await openDiagram(`\uFEFF${buildDiagram().replaceAll('\n', '\r\n')}`);
  const before = readFile();
  move('Task_1');
  await save();
  expect(readFile()).toMatch(/^\uFEFF<\?xml/);
  // The pattern finds a line feed that has no carriage return before it.
  expect(readFile()).not.toMatch(/[^\r]\n/);
  // With the move undone, the saved text must equal the opened one to the last character.
  model.undo();
  await save();
  expect(readFile()).toBe(before);
});

test('a text with other line ends than its file changes no other line', async () => {
  const { move, save, readFile } = await openDiagram(buildDiagram({ taskContent: '<documentation>one\r\ntwo</documentation>' }));
  move('Task_1');
  await save();
  // The documentation holds the one carriage return of the file. A count of one shows that it was
  // kept and that no other line took it over.
  expect(readFile().match(/\r/g)).toHaveLength(1);
});

test('a file in another encoding keeps its letters, also when it is saved after everything was undone', async () => {
  const xml = buildDiagram().replace('UTF-8', 'ISO-8859-1').replace('Pack', 'Prüfen');
  // Makes one byte of each letter from its code, which is ISO-8859-1: ü becomes 252, which is not
  // valid UTF-8 by itself.
  const { find, model, move, save, readFile } = await openDiagram(Uint8Array.from(xml, (letter) => letter.charCodeAt(0)));
  expect(find('Task_1').businessObject.name).toBe('Prüfen');
  move('Task_1');
  await save();
  model.undo();
  await save();
  // The declaration has to name UTF-8 even though undo brought the content back to its start.
  expect(readFile()).toBe(xml.replace('ISO-8859-1', 'UTF-8'));
});

test('what can not be kept is named before the file is replaced', async () => {
  const xml = buildDiagram({ root: acme, processContent: '<acme:note>Why</acme:note><!-- a remark -->' });
  const { halvek, move, save, readFile, editorDocument } = await openDiagram(xml);
  const questions: string[] = [];
  halvek.dialog.on('EVENT_OPEN_DIALOG', ({ options, responseCallbackFn }) => {
    questions.push(JSON.stringify(options));
    // Turns down the first question and accepts later ones, so the first save is given up and the
    // second goes through.
    responseCallbackFn({ wasCancelled: questions.length === 1 });
  });
  move('Task_1');
  expect(await save()).toBe(false);
  // JSON.stringify writes line breaks as escapes, so the dot can span the whole message.
  expect(questions[0]).toMatch(/<acme:note> in line \d+.*A comment/);
  expect(readFile()).toBe(xml);
  expect(editorDocument.hasUnsavedChanges).toBe(true);
  expect(await save()).toBe(true);
  move('Task_1');
  await save();
  // The last save asks nothing, as the file no longer holds what could not be kept.
  expect(questions).toHaveLength(2);
});

test('what only other programs draw can be deleted, and comes back whole', async () => {
  const specification = (input: string) =>
    `<ioSpecification><dataInput id="${input}"/><inputSet><dataInputRefs>${input}</dataInputRefs></inputSet><outputSet/></ioSpecification>`;
  // Order is a data input with a shape of its own, and Lane and Send belong to a process that no
  // pool refers to.
  const { adapter, find } = await openDiagram(`${root}
  <collaboration id="C"><participant id="Pool" processRef="Shown"/></collaboration>
  <process id="Shown">${specification('Order')}
    <task id="Pack">${specification('List')}
      <dataInputAssociation id="Read"><sourceRef>Order</sourceRef><targetRef>List</targetRef></dataInputAssociation>
    </task>
  </process>
  <process id="WithoutPool"><laneSet id="Lanes"><lane id="Lane"><flowNodeRef>Send</flowNodeRef></lane></laneSet><task id="Send"/></process>
  <bpmndi:BPMNDiagram id="Diagram"><bpmndi:BPMNPlane id="Plane" bpmnElement="C">
    ${shape('Pool', 0, 0, 600, 200)}${shape('Order', 60, 50, 36, 50)}${shape('Pack', 200, 40, 100, 80)}
    ${shape('Lane', 0, 300, 600, 200)}${shape('Send', 200, 340, 100, 80)}
    <bpmndi:BPMNEdge id="Read_di" bpmnElement="Read"><di:waypoint x="96" y="75"/><di:waypoint x="200" y="75"/></bpmndi:BPMNEdge>
  </bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</definitions>`);
  // Cuts off the drawing and sorts the lines, so that the content counts and not the order in
  // which undo puts it back.
  const readLines = async () => (await adapter.getXml()).split('<bpmndi:BPMNDiagram')[0]!.split('\n').sort();
  const lines = await readLines();
  for (const id of ['Order', 'Pack', 'Lane', 'Send', 'Pool']) {
    adapter.getModeling().removeElements([find(id)]);
    expect(find(id)).toBeUndefined();
    adapter.undo();
    expect(await readLines(), id).toEqual(lines);
  }
  // A move changes the drawing alone, which readLines cuts off.
  adapter.getModeling().moveElements([find('Pool')], { x: 10, y: 0 });
  expect(await readLines()).toEqual(lines);
});

test('a data object stays until its last reference is deleted, and comes back with it', async () => {
  const { adapter, find } = await openDiagram(`${root}
  <process id="P"><dataObject id="Order"/>${['A', 'B'].map((id) => `<dataObjectReference id="${id}" dataObjectRef="Order"/>`).join('')}</process>
  <bpmndi:BPMNDiagram id="Diagram"><bpmndi:BPMNPlane id="Plane" bpmnElement="P">
    ${shape('A', 0, 0, 36, 50)}${shape('B', 100, 0, 36, 50)}
  </bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</definitions>`);
  const hasObject = async () => (await adapter.getXml()).includes('<dataObject id="Order"');
  adapter.getModeling().removeElements([find('A')]);
  expect(await hasObject()).toBe(true);
  // B is the last reference, so the object goes in the same step, and one undo brings it back.
  adapter.getModeling().removeElements([find('B')]);
  expect(await hasObject()).toBe(false);
  adapter.undo();
  expect(await hasObject()).toBe(true);
});

test('a copy takes everything along into another window', async () => {
  // Both windows are given this map, and the first is closed before the second opens, so the copy
  // has to outlive its window here.
  const slots = new Map<string, string>();
  // one without a prefix, and one whose prefix means something else here
  const foreign = '<acme:plan days="3"><Grid xmlns="" size="5"/></acme:plan><camunda:field name="subject"/>';
  const source = await openDiagram(
    buildDiagram({
      root: `${acme} xmlns:camunda="http://activiti.org/bpmn"`,
      task: 'acme:cost="12"',
      taskContent: `<extensionElements>${foreign}</extensionElements>`,
    }),
    slots,
  );
  source.model.selection.selectElement('Task_1');
  source.halvek.commands.executeCommand('bpmn.editor.copySelectedElements');
  source.close();

  const target = await openDiagram(buildDiagram(), slots);
  target.halvek.commands.executeCommand('bpmn.editor.pasteElements');
  const canvas = target.adapter.getCanvas().getContainer();
  // Pasting alone sets nothing down; the click does, once the mouse is over the canvas.
  await userEvent.hover(canvas, { position: { x: 300, y: 300 } });
  await userEvent.click(canvas, { position: { x: 310, y: 310 } });
  await target.save();
  // The prefix of field may be another one here, so the pattern takes any and ties a declaration
  // beside it to the same prefix with \1. The declaration may also stand further up, which the
  // next check covers. Without its empty xmlns, Grid would fall into the default namespace.
  expect(target.readFile()).toMatch(
    /<task id="\w+" name="Pack" acme:cost="12">\s*<extensionElements>\s*<acme:plan days="3">\s*<Grid xmlns="" size="5" \/>\s*<\/acme:plan>\s*<(\w+):field (xmlns:\1="http:..activiti.org.bpmn" )?name="subject"/,
  );
  expect(target.readFile()).toContain('="http://activiti.org/bpmn"');
});

// After a copy the source still has Sell, so the pasted pool gets a new process id. After a cut
// the old id is kept.
test.each([
  ['copySelectedElements', /id="Shop" processRef="Process_\w+"/],
  ['cutSelectedElements', /id="Shop" processRef="Sell"/],
])(
  'a pool with two events, after %s in another diagram, comes with one message and one id of its process',
  async (command, participant) => {
    const event = (id: string) => `<startEvent id="${id}"><messageEventDefinition messageRef="Paid"/></startEvent>`;
    // Hides the shape declared above: y and height are fixed here, and the third argument is the
    // width.
    const shape = (id: string, x: number, width: number) =>
      `<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}"><dc:Bounds x="${x}" y="0" width="${width}" height="36"/></bpmndi:BPMNShape>`;
    const slots = new Map<string, string>();
    const source = await openDiagram(
      `<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" id="D" xmlns:dc="http://www.omg.org/spec/DD/20100524/DC"
      xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI">
      <message id="Paid"/><collaboration id="C"><participant id="Shop" processRef="Sell"/></collaboration>
      <process id="Sell">${event('First')}${event('Second')}</process>
      <bpmndi:BPMNDiagram id="Diagram"><bpmndi:BPMNPlane id="Plane" bpmnElement="C">
        ${shape('Shop', 0, 400)}${shape('First', 60, 36)}${shape('Second', 200, 36)}
      </bpmndi:BPMNPlane></bpmndi:BPMNDiagram></definitions>`,
      slots,
    );
    source.model.selection.selectElement('Shop');
    source.halvek.commands.executeCommand(`bpmn.editor.${command}`);
    source.close();

    const { halvek, adapter } = await openDiagram(newDiagramXml, slots);
    const canvas = adapter.getCanvas().getContainer();
    // A view as large as the canvas means a zoom of 1, so the click at 310, 310 lands at 310, 2310
    // in the diagram.
    adapter.getCanvas().viewbox({ x: 0, y: 2000, ...adapter.getCanvas().getSize() });
    halvek.commands.executeCommand('bpmn.editor.pasteElements');
    await userEvent.hover(canvas, { position: { x: 300, y: 300 } });
    await userEvent.click(canvas, { position: { x: 310, y: 310 } });
    const xml = await adapter.getXml();
    expect(xml).toMatch(participant);
    // Three hits are one message and two references to it. The space after message keeps
    // messageEventDefinition out of the count.
    expect(xml.match(/:message |messageRef="Paid"/g)).toHaveLength(3);
  },
);
