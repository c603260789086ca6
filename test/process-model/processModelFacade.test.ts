/*
 * Checks how the facade finds its way through a process: along flows, across boundary events, into
 * sub-processes, lanes and data objects. `openGraph` turns pairs of ids into a parsed process and
 * gives the facade together with a lookup by id. The expected lists are compared in order, so they
 * also fix the sequence in which flow nodes are returned. One test compares the facade with a
 * plain, slow search on generated graphs.
 */
import { expect, test } from 'vitest';
import { BpmnType } from '../../engine-client/process-model/enumerations';
import type { FlowNode } from '../../engine-client/process-model/flowNodes';
import { ProcessModelFacade } from '../../engine-client/process-model/ProcessModelFacade';
import { flow, node, parseProcess } from './parseDiagram';

type Edge = [from: string, to: string];

/** Builds a process of flows; the first letter of an id tells the kind of its flow node. */
async function openGraph(edges: Edge[], more = '') {
  const tags: Record<string, string> = { S: 'startEvent', E: 'endEvent', P: 'parallelGateway', X: 'exclusiveGateway', T: 'task' };
  // The `Set` gives one node for each id, however many edges name it. An id with any other first
  // letter gets no node here and has to come from `more`.
  const ids = [...new Set(edges.flat())].filter((id) => id[0]! in tags);
  // `ends(id, 1)` gives the sources of the edges that arrive at `id`, and `ends(id, 0)` the
  // targets of those that leave it.
  const ends = (id: string, end: 0 | 1) => edges.filter((edge) => edge[end] === id).map((edge) => edge[1 - end]!);
  const nodes = ids.map((id) => node(tags[id[0]!]!, id, ends(id, 1), ends(id, 0)));
  const facade = new ProcessModelFacade(await parseProcess([...nodes, ...edges.map(([from, to]) => flow(from, to)), more].join('')));
  return { facade, get: (id: string) => facade.getFlowNodeById(id, true)! };
}

const idsOf = (flowNodes: FlowNode[] | null) => flowNodes?.map(({ id }) => id);

test('deep queries give the content of the process, then that of each sub-process', async () => {
  const b = node('subProcess', 'B', [], [], node('startEvent', 'InB'));
  const a = node('subProcess', 'A', [], [], node('startEvent', 'InA') + b);
  const process = await parseProcess(node('startEvent', 'Own') + a);
  // Goes level by level: `A` and `Own` are in the process, `B` and `InA` in `A`, and `InB` in `B`.
  // Within a level the sub-process comes first, although `Own` precedes `A` in the XML.
  expect(idsOf(process.getAllFlowNodes())).toEqual(['A', 'Own', 'B', 'InA', 'InB']);
  expect(idsOf(process.getStartEvents())).toEqual(['Own']);
  expect(idsOf(process.getStartEvents(true))).toEqual(['Own', 'InA', 'InB']);
  const facade = new ProcessModelFacade(process);
  // Nothing precedes `InB` inside its sub-process, so the step back leads out to `B` itself.
  expect(idsOf(facade.getPreviousFlowNodesFor(facade.getStartEventById('InB', true), false, true))).toEqual(['B']);
});

test('the join of a parallel split is found behind other gateways, dead ends and loops', async () => {
  // `P1` has three branches: `T9` runs into an end and never joins, `T1` reaches `P2` directly,
  // and `X1` splits again and can loop back from `X2`.
  const split: Edge[] = [['S', 'P1'], ['P1', 'T1'], ['P1', 'X1'], ['P1', 'T9'], ['T9', 'E9']]; // biome-ignore format: pairs
  const branches: Edge[] = [['T1', 'P2'], ['X1', 'T2'], ['X1', 'T3'], ['T2', 'X2'], ['T3', 'X2'], ['X2', 'P2'], ['X2', 'X1'], ['P2', 'E']]; // biome-ignore format: pairs
  const { facade, get } = await openGraph([...split, ...branches]);
  // `X2` joins only the two ways from `X1` and is of another kind, so it must not be taken for the
  // join.
  expect(facade.findJoinGatewayAfterSplitGateway(get('P1'), BpmnType.parallelGateway)?.id).toBe('P2');
});

test('a task with two ways out is reported with both of them', async () => {
  const { facade, get } = await openGraph([['T1', 'T2'], ['T1', 'T3']]); // biome-ignore format: pairs
  const nextFlowNodes = [
    { flowNodeId: 'T2', connectingSequenceFlowId: 'T1-T2' },
    { flowNodeId: 'T3', connectingSequenceFlowId: 'T1-T3' },
  ];
  expect(() => facade.getNextFlowNodesFor(get('T1'))).toThrow(
    expect.objectContaining({
      message: 'Non-Gateway FlowNode `T1` has more than one outgoing SequenceFlow!',
      additionalInformation: { nextFlowNodes },
    }),
  );
});

test('a way through a boundary event belongs to its activity', async () => {
  // No flow leads from `T1` to `Late`; only `attachedToRef` connects them.
  const late = `<bpmn:boundaryEvent id="Late" attachedToRef="T1" />${flow('Late', 'T3')}`;
  const { facade, get } = await openGraph([['S', 'T0'], ['T0', 'T1'], ['T1', 'T2'], ['T3', 'E']], late); // biome-ignore format: pairs
  expect(facade.getSequenceFlowBetween(get('T1'), get('T3'))?.id).toBe('Late-T3');
  // By default the activity takes the place of its boundary event. The flag in the next call gives
  // the event itself.
  expect(idsOf(facade.getPreviousFlowNodesFor(get('T3')))).toEqual(['T1']);
  expect(idsOf(facade.getPreviousFlowNodesFor(get('T3'), true))).toEqual(['Late']);
  // The farthest flow node comes first. The walk ends at the activity `T1`, and `T0` before it is
  // not in the list.
  expect(idsOf(facade.traversePreviousFlowNodesFor(get('E')))).toEqual(['T1', 'Late', 'T3']);
});

test('walking back gives what walking every single path would give, loops included', async () => {
  // Null means that a way ends at the start event or closes a loop, and the flow node is then left
  // out. An empty list is truthy, so a flow node without predecessors is kept: with `X2` leading
  // to `X1`, the walk from `X1` gives `['X2']`.
  const followEveryPath = (edges: Edge[], id: string, path: string[] = []): string[] | null => {
    if (id === 'S' || path.includes(id)) return null;
    return edges.flatMap(([from, to]) => {
      const before = to === id && followEveryPath(edges, from, [...path, id]);
      return before ? [...before, from] : [];
    });
  };
  const ids = ['S', 'X1', 'X2', 'X3', 'X4', 'X5', 'X6'];
  for (let seed = 1; seed <= 300; seed++) {
    // The same seed gives the same graph, so a failure can be repeated. For seed 1 and index 0,
    // 48271 % 7 is 6, hence `X6`. The largest product, 300 * 48271 * 30 ** 3, is about 3.9e11 and
    // still exact as a number.
    const pick = (index: number) => ids[((seed * 48271 * (index + 1) ** 3) % 2147483647) % ids.length]!;
    const edges: Edge[] = Array.from({ length: 10 }, (_, index) => [pick(index), pick(index + 20)]);
    const { facade, get } = await openGraph([['S', 'X1'], ...edges]);
    // A flow node on several ways keeps the place where it first appears.
    const expected = [...new Set(followEveryPath([['S', 'X1'], ...edges], 'X1'))];
    expect(idsOf(facade.traversePreviousFlowNodesFor(get('X1'))), JSON.stringify(edges)).toEqual(expected);
  }
});

test('the lane of a flow node is the innermost one, and that of its outermost sub-process', async () => {
  const lane = (id: string, references: string[], content = '') =>
    `<bpmn:lane id="${id}">${references.map((reference) => `<bpmn:flowNodeRef>${reference}</bpmn:flowNodeRef>`).join('')}${content}</bpmn:lane>`;
  const inner = `<bpmn:childLaneSet id="Inner">${lane('Store', ['T1'])}</bpmn:childLaneSet>`;
  const lanes = `<bpmn:laneSet id="Lanes">${lane('Company', ['T1', 'T2'], inner)}${lane('Customer', ['Sub'])}</bpmn:laneSet>`;
  const sub = node('subProcess', 'Sub', [], [], node('subProcess', 'SubSub', [], [], node('task', 'Deep')));
  const { facade } = await openGraph([['T1', 'T2']], lanes + sub);
  // `T1` is in two lanes and gets the inner one. `T2` is listed only in a lane that has child
  // lanes and gets none. `Deep` is in no list, so the lane of `Sub` counts, two levels up.
  expect(['T1', 'T2', 'Deep'].map((id) => facade.getLaneForFlowNode(id)?.id)).toEqual(['Store', undefined, 'Customer']);
});

test('the data objects that a task writes are found here or in the parent process', async () => {
  const write = (target: string) =>
    `<bpmn:dataOutputAssociation id="to${target}"><bpmn:targetRef>${target}</bpmn:targetRef></bpmn:dataOutputAssociation>`;
  const parent = await openGraph([], '<bpmn:dataObjectReference id="Far" dataObjectRef="o" />');
  const process = await parseProcess(
    node('task', 'T', [], [], write('Store') + write('Near') + write('Far')) +
      '<bpmn:dataObjectReference id="Near" dataObjectRef="o" /><bpmn:dataStoreReference id="Store" />',
  );
  // `Store` is a data store and is left out, `Near` is found in the process itself, and `Far` only
  // through the parent facade.
  const references = new ProcessModelFacade(process, parent.facade).getOutputDataObjectReferencesForFlowNode('T');
  expect(references.map(({ id }) => id)).toEqual(['Near', 'Far']);
  // Without a parent, `Far` can not be resolved, and that throws instead of shortening the list.
  expect(() => new ProcessModelFacade(process).getOutputDataObjectReferencesForFlowNode('T')).toThrow('Invalid access at DataObject Far.');
});
