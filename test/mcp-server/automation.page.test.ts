/*
 * Runs the `bpmn.*` commands on an open diagram and checks the places, the XML and the undo
 * history that result. `open` loads a diagram and offers the commands through `run`, `add` and
 * `getXml`, while some shapes are drawn with `adapter.getModeling()` directly. Two rules recur: a
 * command is a single undo step, and a refused one leaves neither a change nor a step behind.
 */
import type { Connection, Shape } from 'bpmn-js/lib/model/Types';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { newDiagramXml } from '../../extensions/bpmn-editor/newDiagram/newDiagramXml';
import { buildDiagram } from '../bpmn-editor/diagrams';
import { openDiagram } from '../bpmn-editor/openDiagram';

interface Answer {
  id: string;
  x: number;
  y: number;
  width: number;
  height: number;
  type: string;
  laneId?: string;
}

async function open(xml: string) {
  const diagram = await openDiagram(xml);
  // Adds the prefix `bpmn.` and leaves the first argument undefined; what the caller passes
  // follows it. The result type is only asserted, with `Answer` as the default.
  const run = <Result = Answer>(name: string, ...args: unknown[]) =>
    diagram.halvek.commands.executeCommand<Promise<Result>>(`bpmn.${name}`, [undefined, ...args]);
  // Returns the id alone, so that calls can be chained: the id of one element is the `after` of
  // the next. The name is left out; callers that need one, or a lane, use `run`.
  const add = async (type: string, after?: string) => (await run('elements.add', `bpmn:${type}`, undefined, after)).id;
  return { ...diagram, run, add, getXml: () => run<string>('document.getXml') };
}

/**
 * Drops the lines of tasks and flows together with their shapes and edges, since a shape without
 * its element would not load properly. `Start_1` stays as the beginning of the layout.
 */
const withoutPool = buildDiagram().replace(/<(task|sequenceFlow) id=.*\n|<bpmndi:BPMN(Shape|Edge) id="(Task|Flow).*\n/g, '');

test('a diagram is laid out in columns, and the branches of a fork above and below their line', async () => {
  const { run, add } = await open(withoutPool.replace('<outgoing>Flow_1</outgoing>', ''));
  const fork = await add('ParallelGateway', 'Start_1');
  const [first, second] = [await add('Task', fork), await add('Task', fork)];
  const join = await add('ParallelGateway', first);
  await run('elements.connect', second, join);
  const end = await add('EndEvent', join);
  const before = await run('document.getXml');

  expect(await run('elements.arrange')).toEqual({ success: true, arranged: 6 });
  const places = await Promise.all(['Start_1', fork, first, second, join, end].map((id) => run('elements.get', id)));
  // Events are 36 high, gateways 50 and tasks 80, so equal centres mean different `y`: 182 + 18
  // and 175 + 25 are both 200. The branches have their centres at 140 and 260, 60 above and below
  // that line. Columns are 80 apart, as in 180 + 36 + 80 = 296.
  expect(places.map(({ x, y }) => [x, y])).toEqual([
    [180, 182],
    [296, 175],
    [426, 100],
    [426, 220],
    [606, 175],
    [736, 182],
  ]);
  await run('document.undo');
  expect(await run('document.getXml')).toBe(before);
});

test('in lanes nothing covers anything, and everything keeps its lane, host and subprocess', async () => {
  const { run, add, adapter, find } = await open(newDiagramXml);
  const lane = await run('elements.addLane', undefined, 'bottom', 'Warehouse');
  const check = await add('UserTask', 'StartEvent_1');
  const fork = await add('ParallelGateway', check);
  const branches = await Promise.all([1, 2, 3, 4].map(() => add('Task', fork)));
  const { id: packing } = await run('elements.add', 'bpmn:Task', 'Pack', fork, lane.id);
  // Closes a loop, so the columns can't simply follow the direction of the flows.
  await run('elements.connect', branches[3], check); // goes back
  const create = (type: string, x: number, y: number, parent: string, attributes = {}) =>
    adapter
      .getModeling()
      .createShape({ type, ...attributes } as never, { x, y }, find(parent) as Shape, { attach: type.includes('Boundary') });
  const { x, y } = find(check) as Shape;
  // `y + 80` is the lower edge of the task, where the timer gets attached to its host.
  const timer = create('bpmn:BoundaryEvent', x + 50, y + 80, check, { eventDefinitionType: 'bpmn:TimerEventDefinition' });
  await run('elements.connect', timer.id, await add('EndEvent'));
  const subprocess = create('bpmn:SubProcess', 900, 100, 'Participant_1', { isExpanded: true });
  const inner = create('bpmn:Task', 880, 110, subprocess.id);
  const innerFlow = adapter.getModeling().connect(inner, create('bpmn:Task', 1010, 110, subprocess.id)) as Connection;
  const [offsetX, offsetY] = [inner.x - subprocess.x, inner.y - subprocess.y];
  // The notes and data objects are put on the same spots on purpose, so that there is something to
  // separate.
  for (const place of [x, x + 180]) {
    create('bpmn:TextAnnotation', place, y, 'Collaboration_1');
    create('bpmn:DataObjectReference', place, y, 'Participant_1');
  }

  await run('elements.arrange');
  const elements = await run<Answer[]>('elements.list');
  const lanes = elements.filter(({ type }) => type.includes('Lane'));
  // Leaves out what may rightly cover something else: lanes, the timer on its host, and the tasks
  // inside the subprocess.
  const nodes = elements.filter(
    ({ id, type }) => /Task|Gateway|^(Start|End)Event|Subprocess|DataObject|TextAnnotation/.test(type) && find(id).parent !== subprocess,
  );
  const isApart = (a: Answer, b: Answer) => a.x >= b.x + b.width || b.x >= a.x + a.width || a.y >= b.y + b.height || b.y >= a.y + a.height;
  // Collects the ids of overlapping pairs, so a failure names them. Shapes that merely touch count
  // as apart.
  expect(nodes.flatMap((a) => nodes.filter((b) => a !== b && !isApart(a, b)).map((b) => [a.id, b.id]))).toEqual([]);
  for (const node of nodes.filter(({ type }) => !/^(Data|Text)/.test(type))) {
    const own = lanes.find(({ id }) => id === (node.id === packing ? lane.id : 'Lane_1'))!;
    expect(node).toMatchObject({ laneId: own.id });
    expect(node.y >= own.y && node.y + node.height <= own.y + own.height && node.x + node.width <= own.x + own.width).toBe(true);
  }
  expect(await run('elements.get', timer.id)).toMatchObject({ type: 'BoundaryEvent/Timer' });
  // The subprocess may move, but its content has to move along with it. The flow inside must still
  // start at the middle of the right side of `inner`.
  expect([inner.x - subprocess.x, inner.y - subprocess.y]).toEqual([offsetX, offsetY]);
  expect(innerFlow.waypoints[0]).toMatchObject({ x: inner.x + inner.width, y: inner.y + inner.height / 2 });
});

test('a group surrounds the same elements after they were arranged', async () => {
  const { run, add, adapter, find, model } = await open(buildDiagram());
  await run('elements.connect', 'Task_1', 'Task_2');
  await add('EndEvent', await add('Task', 'Task_2'));
  adapter.getModeling().moveElements([find('Task_1'), find('Task_2')], { x: 0, y: 200 });
  // The position is the centre, so the group covers 180 to 480 across and 260 to 380 down, around
  // the two tasks just moved there.
  const group = adapter
    .getModeling()
    .createShape({ type: 'bpmn:Group', width: 300, height: 120 } as never, { x: 330, y: 320 }, find('Process_1') as Shape);
  // Reads the current bounds at each call, of the group as well, so the same function serves
  // before arranging, after it and after the undo.
  const isAround = (id: string) => {
    const { x, y, width, height } = find(id) as Shape;
    return x >= group.x && y >= group.y && x + width <= group.x + group.width && y + height <= group.y + group.height;
  };
  // Flows have no width and are left out, as is the group itself.
  const ids = (await run<Answer[]>('elements.list')).map(({ id }) => id).filter((id) => id !== group.id && (find(id) as Shape).width);
  const surrounded = ids.filter(isAround);
  expect(surrounded).toEqual(['Task_1', 'Task_2']);
  expect(await run('elements.arrange')).toEqual({ success: true, arranged: 5 });
  expect(ids.filter(isAround)).toEqual(surrounded);
  model.undo();
  expect(ids.filter(isAround)).toEqual(surrounded);
});

test('vertical pools stay as they are', async () => {
  const { run, model } = await open(newDiagramXml.replaceAll('isHorizontal="true"', 'isHorizontal="false"'));
  await expect(run('elements.arrange')).rejects.toThrow("'Participant_1' is a vertical pool");
  // The refusal has to come before the first change, or there would be a step to undo.
  expect(model.canUndo()).toBe(false);
});

const form = [
  { id: 'amount', type: 'long', label: 'Amount' },
  { id: 'approved', entries: 'a, b,,c' },
];

test.each<[name: string, ...args: unknown[]]>([
  ['add', 'bpmn:EndEvent', 'Sent', 'Task_2'],
  ['connect', 'Task_1', 'Task_2', 'then'],
  ['addParticipant', 'Shop'],
  ['setProperty', 'Task_1', 'formData', form],
])('%s is undone in one step', async (name, ...args) => {
  // Makes `Task_1` a user task for the row with form fields. The second replacement handles its
  // closing tag, which it finds right behind the incoming `Flow_1`: `</task>` becomes
  // `</userTask>`.
  const { run, getXml, model } = await open(
    buildDiagram()
      .replaceAll('task id="Task_1"', 'userTask id="Task_1"')
      .replace(/(Flow_1<\/incoming><\/)t/, '$1userT'),
  );
  const before = await getXml();
  await run(`elements.${name}`, ...args);
  expect(await getXml()).not.toBe(before);
  await run('document.undo');
  // The same XML and nothing left to undo together prove that the command was exactly one step.
  expect([await getXml(), model.canUndo()]).toEqual([before, false]);
});

test('a name that is being typed is typed on while a client takes back its own step', async () => {
  const { run, add, find, typeLabel } = await open(buildDiagram());
  const task = await add('Task');
  // The label stays open with `Che` in it while the undo removes the other task. If the undo
  // closed the field, `ck` would go astray and the name would not become `Check`.
  await typeLabel('Task_1', 'Che');
  await run('document.undo');
  await userEvent.keyboard('ck{Enter}');
  expect(find('check')?.businessObject.name).toBe('Check');
  expect(find(task)).toBeUndefined();
});

// The error comes first in each row, as the title of the test shows it. `toThrow` looks for a part
// of the message, so a row may give just a piece of it.
test.each<[error: string, name: string, ...args: unknown[]]>([
  [`'Task_1' (bpmn:Task) can't be connected to 'Start_1' (bpmn:StartEvent)`, 'connect', 'Task_1', 'Start_1'],
  [`Target element with id 'X' not found`, 'connect', 'Task_1', 'X'],
  [`Lane with id 'X' not found. Available lanes: []`, 'add', 'bpmn:Task', 'A', undefined, 'X'],
  [`'bpmn:SequenceFlow' can't stand by itself`, 'add', 'bpmn:SequenceFlow'],
  [`Element with id 'X' not found`, 'setProperty', 'X', 'name', 'A'],
  ['Expected a text', 'setProperty', 'Task_1', 'documentation', { text: 'A' }],
  [`'due date<' can't be a property`, 'setProperty', 'Task_1', 'due date<', 'A'],
  [`'own:date' can't be a property`, 'setProperty', 'Task_1', 'own:date', 'A'],
  [`can't take the value "3"`, 'setProperty', 'Task_1', 'loopCharacteristics', '3'],
  [`'isForCompensation' takes a boolean, not "yes"`, 'setProperty', 'Task_1', 'isForCompensation', 'yes'],
  [`Element with id 'X' not found`, 'setProperty', 'Task_1', 'default', 'X'],
  [`'Flow_1' (bpmn:SequenceFlow) has its place between others`, 'move', 'Flow_1', 10, 10],
  [`'Flow_1' (bpmn:SequenceFlow) can't become`, 'changeType', 'Flow_1', 'bpmn:Task'],
  [`'Process_1' is the whole diagram`, 'remove', 'Process_1'],
])('what would spoil the diagram is refused: %s', async (error, name, ...args) => {
  const { run, getXml, model } = await open(buildDiagram());
  const before = await getXml();
  await expect(run(`elements.${name}`, ...args)).rejects.toThrow(error);
  expect([await getXml(), model.canUndo()]).toEqual([before, false]);
});
