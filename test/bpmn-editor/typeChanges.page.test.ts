/*
 * Checks that changing the type of an element, moving it or bending its flows loses nothing, and
 * that undo and redo lead back to the same state. The first tests use a diagram written out below,
 * in which very different parts of the XML refer to the task `Pay`; the others use the small one
 * from `buildDiagram`. Most comparisons are made on the XML that the editor writes, because a lost
 * reference shows there even when the canvas looks right.
 */
import type BpmnReplace from 'bpmn-js/lib/features/replace/BpmnReplace';
import type { Connection, Shape } from 'bpmn-js/lib/model/Types';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

/**
 * Each entry is x, y, width and height. `Pay` is 100 high where a new task gets 80, so a size that
 * is reset can be told from one that is kept. `Late` has its centre at 142 + 18 = 160, on the
 * lower edge of `Pay` (60 + 100), as a boundary event needs. Only `Part` is expanded; the content
 * of `Hidden` is drawn on a plane of its own.
 */
const shapes = Object.entries({
  Shop: [0, 0, 1000, 400],
  Lane: [30, 0, 970, 400],
  Bank: [0, 500, 1000, 60],
  Way: [80, 95, 50, 50],
  Pay: [200, 60, 100, 100],
  Late: [220, 142, 36, 36],
  Send: [400, 80, 100, 80],
  Keep: [400, 200, 100, 80],
  Refund: [600, 102, 36, 36],
  Part: [700, 80, 200, 160],
  Hidden: [700, 280, 100, 80],
  Bill: [300, 300, 36, 50],
  Note: [320, 10, 100, 30],
}).map(
  ([id, [x, y, width, height]]) => `<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}" isHorizontal="true" isExpanded="${id === 'Part'}">
    <dc:Bounds x="${x}" y="${y}" width="${width}" height="${height}" /></bpmndi:BPMNShape>`,
);
/**
 * Each entry is the start and the end of a straight line, and both have to lie on the shapes they
 * join. `In` starts at 130, 120, the right corner of `Way` (80 + 50, 95 + 25), and ends at x 200,
 * the left edge of `Pay`. Whoever moves a shape above has to move these points as well.
 */
const edges = Object.entries({
  Order: [230, 160, 230, 500],
  In: [130, 120, 200, 120],
  Never: [105, 145, 400, 240],
  Rest: [300, 120, 400, 120],
  Other: [300, 140, 400, 220],
  After: [700, 200, 500, 240],
  Read: [310, 300, 280, 160],
  Write: [290, 160, 320, 300],
  Remark: [300, 90, 320, 40],
}).map(
  ([id, [x, y, toX, toY]]) => `<bpmndi:BPMNEdge id="${id}_di" bpmnElement="${id}">
    <di:waypoint x="${x}" y="${y}" /><di:waypoint x="${toX}" y="${toY}" /></bpmndi:BPMNEdge>`,
);
const flow = (id: string, source: string, target: string) => `<sequenceFlow id="${id}" sourceRef="${source}" targetRef="${target}" />`;

/** Everything that can refer to a task refers to `Pay`. */
const diagram = `<?xml version="1.0" encoding="UTF-8"?>
<definitions id="Definitions" xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI"
  xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" xmlns:di="http://www.omg.org/spec/DD/20100524/DI">
  <relationship id="Trace" type="traces"><source>Pay</source><target>Shop</target></relationship>
  <collaboration id="Collaboration">
    <participant id="Shop" processRef="Process" /><participant id="Bank" />
    <messageFlow id="Order" sourceRef="Pay" targetRef="Bank" />
  </collaboration>
  <process id="Process">
    <laneSet id="Lanes"><lane id="Lane" partitionElementRef="Pay">
      ${['Way', 'Pay', 'Late', 'Send', 'Keep', 'Refund', 'Part', 'Hidden'].map((id) => `<flowNodeRef>${id}</flowNodeRef>`).join('')}
    </lane></laneSet>
    <exclusiveGateway id="Way" default="In"><outgoing>In</outgoing><outgoing>Never</outgoing></exclusiveGateway>
    <task id="Pay" default="Rest">
      <incoming>In</incoming><outgoing>Rest</outgoing><outgoing>Other</outgoing>
      <ioSpecification id="Data">
        <dataInput id="Sum" /><dataOutput id="Receipt" />
        <inputSet id="Inputs"><dataInputRefs>Sum</dataInputRefs></inputSet><outputSet id="Outputs"><dataOutputRefs>Receipt</dataOutputRefs></outputSet>
      </ioSpecification>
      <dataInputAssociation id="Read"><sourceRef>Bill</sourceRef><targetRef>Sum</targetRef></dataInputAssociation>
      <dataOutputAssociation id="Write"><sourceRef>Receipt</sourceRef><targetRef>Bill</targetRef></dataOutputAssociation>
    </task>
    <boundaryEvent id="Late" attachedToRef="Pay"><timerEventDefinition id="Timer" /></boundaryEvent>
    <task id="Send"><incoming>Rest</incoming></task>
    <task id="Keep"><incoming>Never</incoming><incoming>Other</incoming><incoming>After</incoming></task>
    <intermediateThrowEvent id="Refund"><compensateEventDefinition id="Compensation" activityRef="Pay" /></intermediateThrowEvent>
    <subProcess id="Part" default="After"><outgoing>After</outgoing></subProcess>
    <subProcess id="Hidden"><task id="Inner" /></subProcess>
    <dataObjectReference id="Bill" dataObjectRef="Object" /><dataObject id="Object" />
    ${flow('In', 'Way', 'Pay')}${flow('Never', 'Way', 'Keep')}${flow('Rest', 'Pay', 'Send')}${flow('Other', 'Pay', 'Keep')}${flow('After', 'Part', 'Keep')}
    <textAnnotation id="Note"><text>Twice</text></textAnnotation><association id="Remark" sourceRef="Pay" targetRef="Note" />
  </process>
  <bpmndi:BPMNDiagram id="Diagram"><bpmndi:BPMNPlane id="Plane" bpmnElement="Collaboration">${[...shapes, ...edges].join('')}</bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
  <bpmndi:BPMNDiagram id="InnerDiagram"><bpmndi:BPMNPlane id="InnerPlane" bpmnElement="Hidden">
    <bpmndi:BPMNShape id="Inner_di" bpmnElement="Inner"><dc:Bounds x="0" y="0" width="100" height="80" /></bpmndi:BPMNShape>
  </bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</definitions>`;

/**
 * An undo may put elements back in another order within their parent, so only the set of lines is
 * compared.
 */
const sortLines = (xml: string) => xml.split('\n').sort();
/** The names of the attributes and tags that hold the id. */
const findMentions = (xml: string, id: string) =>
  [...xml.matchAll(new RegExp(`\\w+(?==?[">]${id}["<])`, 'g'))].map(([name]) => name).sort();

// The last column lists the mentions that are lost on purpose. When `Part` becomes an event
// sub-process, its flow `After` has to go, and with it the one `sourceRef` that names `Part`.
test.each([
  ['Pay', { type: 'bpmn:UserTask' }, '<userTask id="Pay" default="Rest">', []],
  ['Way', { type: 'bpmn:InclusiveGateway' }, '<inclusiveGateway id="Way" default="In">', []],
  ['Hidden', { type: 'bpmn:Transaction', isExpanded: false }, '<transaction id="Hidden">', []],
  // no flow may leave it
  [
    'Part',
    { type: 'bpmn:SubProcess', triggeredByEvent: true, isExpanded: true },
    '<subProcess id="Part" triggeredByEvent="true"',
    ['sourceRef'],
  ],
])('what belongs to %s or refers to it still does when that becomes %o', async (id, type, tag, gone) => {
  const { adapter, find, model } = await openDiagram(diagram);
  // The editor's own output is the measure and not the text above, whose formatting differs from
  // what it writes.
  const original = await adapter.getXml();
  adapter.getModelerComponentByName<BpmnReplace>('bpmnReplace').replaceElement(find(id), type as never);
  const changed = await adapter.getXml();
  expect(changed).toContain(tag);
  // A mention is counted by the name before it: `sourceRef="Pay"` gives `sourceRef`, and
  // `<source>Pay</source>` gives `source`. `Pay_di` does not count, as the id must be followed by
  // a quote or a tag. With the names in `gone` added back, both lists must be equal, duplicates
  // included.
  expect([...findMentions(changed, id), ...gone].sort()).toEqual(findMentions(original, id));
  model.undo();
  expect(sortLines(await adapter.getXml())).toEqual(sortLines(original));
  model.redo();
  // Unlike the undo, the redo must restore the text exactly, order included.
  expect(await adapter.getXml()).toBe(changed);
  model.elements.setElementProperty(id, 'id', 'Other_id');
  // A new id has to reach the places that mention the old one and nothing else. The word boundary
  // spares `Pay_di`, since the underscore counts as part of the word.
  expect(await adapter.getXml()).toBe(changed.replace(new RegExp(`\\b${id}\\b`, 'g'), 'Other_id'));
});

// A size is kept as long as the new type can have it: `Pay` stays 100 by 100 as another kind of
// task or a collapsed sub-process, and `Part` keeps 200 by 160. An event of 36 by 36 grows to the
// 100 by 80 of a task, a task that is expanded gets 350 by 200, and a collapsed pool keeps its
// width but shrinks to a height of 60.
test.each<[id: string, type: object, size: number[]]>([
  ['Pay', { type: 'bpmn:UserTask' }, [100, 100]],
  ['Pay', { type: 'bpmn:CallActivity' }, [100, 100]],
  ['Pay', { type: 'bpmn:SubProcess', isExpanded: false }, [100, 100]],
  ['Pay', { type: 'bpmn:SubProcess', isExpanded: true }, [350, 200]],
  ['Part', { type: 'bpmn:SubProcess', triggeredByEvent: true, isExpanded: true }, [200, 160]],
  ['Refund', { type: 'bpmn:Task' }, [100, 80]],
  ['Shop', { type: 'bpmn:Participant', isExpanded: false }, [1000, 60]],
])('when %s becomes %o, it measures %o', async (id, type, size) => {
  const { adapter, find } = await openDiagram(diagram);
  const { width, height } = adapter.getModelerComponentByName<BpmnReplace>('bpmnReplace').replaceElement(find(id), type as never) as Shape;
  expect([width, height]).toEqual(size);
});

test('the start event of an event sub-process stays one', async () => {
  const subProcess =
    '<subProcess id="Task_2" triggeredByEvent="true"><startEvent id="Asked"><messageEventDefinition/></startEvent></subProcess>';
  // The task becomes an expanded event sub-process, and a shape for its start event goes in before
  // the first edge. `$&` puts the matched text back, so these two replacements only add.
  const { adapter } = await openDiagram(
    buildDiagram()
      .replace(/<task id="Task_2".*/, subProcess)
      .replace('bpmnElement="Task_2"', '$& isExpanded="true"')
      .replace(
        '<bpmndi:BPMNEdge',
        '<bpmndi:BPMNShape bpmnElement="Asked"><dc:Bounds x="380" y="100" width="36" height="36"/></bpmndi:BPMNShape>$&',
      ),
  );
  await userEvent.click(adapter.getElementRegistry().getGraphics('Asked'));
  await userEvent.click(page.getByRole('button', { name: 'Change element' }));
  await expect.element(page.getByText('Timer start event', { exact: true })).toBeVisible();
  // `elements()` looks once and does not wait, so the check above must come first: it proves that
  // the menu is open. An empty list before that would say nothing.
  expect(page.getByText(/(catch|throw|end) event/).elements()).toEqual([]);
});

test('a task can be moved after an event was put on its edge and taken back', async () => {
  const { adapter, find, model, move } = await openDiagram(diagram);
  // The event moves from 600, 102 to 482, 142, which puts its centre at 500, 160, the lower right
  // corner of `Send`.
  adapter.getModeling().moveElements([find('Refund')], { x: -118, y: 40 }, find('Send'), { attach: true });
  // The event is looked up anew, because attaching it has changed its type.
  expect(find('Refund').type).toBe('bpmn:BoundaryEvent');
  model.undo();
  // This move fails if `Send` still holds on to the event that the undo took away.
  move('Send');
  expect(find('Send')).toMatchObject({ x: 410 });
});

test('flows take the same ways again when steps are taken back and repeated', async () => {
  const { adapter, find, model } = await openDiagram(buildDiagram());
  const modeling = adapter.getModeling();
  const subProcess = { type: 'bpmn:SubProcess', isExpanded: true } as never;
  // The steps are functions so that each `find` runs when its turn comes, after the steps before
  // it have changed the diagram.
  const steps = [
    () => modeling.moveElements([find('Task_1')], { x: 80, y: 120 }),
    () => modeling.moveElements([find('Start_1'), find('Task_1')], { x: 170, y: 60 }),
    () => {
      const flow = find('Flow_1') as Connection;
      // `toSpliced` returns a new list with the bend added and leaves the flow's own waypoints
      // untouched, so the undo still has the old ones.
      modeling.updateWaypoints(flow, flow.waypoints.toSpliced(1, 0, { x: 500, y: 500 }));
    },
    () => adapter.getModelerComponentByName<BpmnReplace>('bpmnReplace').replaceElement(find('Task_1'), subProcess),
  ];
  const readWay = async () => (await adapter.getXml()).match(/<di:waypoint.*>/g);
  const ways: unknown[] = [];
  for (const step of steps) {
    step();
    ways.push(await readWay());
  }
  // One undo for each step, which relies on every step being a single entry in the history,
  // whatever layout work it sets off.
  for (const _step of steps) model.undo();
  for (const way of ways) {
    model.redo();
    // `ways` holds the state after each step, so the redo is checked at every stage and not only
    // at the end.
    expect(await readWay()).toEqual(way);
  }
});
