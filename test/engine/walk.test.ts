/*
 * Runs small diagrams through the engine by way of its client and compares the token at the end
 * with an expected one. Each case gives the inner XML of one process, put together from shared
 * snippets and helpers, and the token to start with. The expected values are chosen so that a
 * wrong way, order or number of runs gives another result.
 */
import { expect, test } from 'vitest';
import { node, properties } from '../process-model/parseDiagram';
import { connect } from './connect';
import { attached, diagram, path, script } from './diagrams';

/**
 * The paths name flow nodes by these ids, so renaming one means changing the paths too.
 */
const start = node('startEvent', 'Start');
const end = node('endEvent', 'End');
/**
 * The code comes back as the text '402' in the token of the boundary event, where the script
 * `Report` reads it.
 */
const error = '<bpmn:error id="Broke" name="Broke" errorCode="402" />';
/**
 * Refers to the error above by its id, so it works only in a diagram that contains that
 * definition.
 */
const throwsError = node('endEvent', 'Fail', [], [], '<bpmn:errorEventDefinition errorRef="Broke" />');
/**
 * Goes in front of the script element by a text replacement where the activity also has
 * properties; the sequential one is passed to `script` directly.
 */
const parallel = '<bpmn:multiInstanceLoopCharacteristics />';
const sequential = '<bpmn:multiInstanceLoopCharacteristics isSequential="true" />';

// Some results traced: 5 is not above 100, so the default way gives 'small'. The parallel activity
// multiplies 5, 6 and 7 by the indexes 0, 1 and 2. The sequential one adds the number of earlier
// results: 10 + 0, 20 + 1. The loop goes 3, 6, 12, 24 and stops, as its condition looks at the new
// result. `Any` stands before `Caught`, yet the event that names the error has to win. The data
// object begins with the sum 1 and gets 2 added, which makes 3.
test.each<[what: string, process: string, token: unknown, result: unknown]>([
  [
    'an exclusive gateway takes the first way whose condition holds, else the default',
    `${start}<bpmn:exclusiveGateway id="Split" default="Split-Small" />${script('Big', '"big"')}${script('Small', '"small"')}${end}
    ${path('Start -> Split [token.current.amount > 100] -> Big -> End')}${path('Split -> Small -> End')}`,
    { amount: 5 },
    'small',
  ],
  [
    'a parallel gateway waits for all ways and merges their tokens',
    `${start}<bpmn:parallelGateway id="Split" /><bpmn:parallelGateway id="Join" />${end}
    ${script('A', '({ a: token.current.n })')}${script('B', '({ b: token.current.n + 1 })')}
    ${path('Start -> Split -> A -> Join -> End')}${path('Split -> B -> Join')}`,
    { n: 1 },
    { a: 1, b: 2 },
  ],
  [
    'an inclusive gateway waits only for the ways that were taken',
    `${start}<bpmn:inclusiveGateway id="Split" /><bpmn:inclusiveGateway id="Join" />${end}
    ${script('A', '({ a: 1 })')}${script('B', '({ b: 1 })')}${script('B2', '({ b: 2 })')}${script('C', '({ c: 1 })')}
    ${path('Start -> Split [true] -> A -> Join -> End')}${path('Split [true] -> B -> B2 -> Join')}${path('Split [false] -> C -> Join')}`,
    {},
    { a: 1, b: 2 },
  ],
  [
    'a parallel multi-instance activity runs once for each entry, its pre-script once',
    `${start}${script('Each', 'token.current * currentLoopIndex', `${properties({ 'engine.runPreScript': 'token.current.list' })}`).replace('<bpmn:script>', `${parallel}<bpmn:script>`)}${end}
    ${path('Start -> Each -> End')}`,
    { list: [5, 6, 7] },
    [0, 6, 14],
  ],
  [
    'a sequential one sees the results so far',
    `${start}${script('Each', 'token.current + loopResults.length', sequential)}${end}${path('Start -> Each -> End')}`,
    [10, 20],
    [10, 21],
  ],
  [
    'a loop goes on with its own result until its condition holds',
    `${start}${script('Again', 'token.current * 2', `${properties({ 'engine.setLoopBreakCondition': 'token.current &gt; 20' })}<bpmn:standardLoopCharacteristics />`)}
    ${end}${path('Start -> Again -> End')}`,
    3,
    24,
  ],
  [
    'an error of a sub-process reaches the boundary event that names it',
    `${start}<bpmn:subProcess id="Sub"><bpmn:startEvent id="In" />${throwsError}${path('In -> Fail')}</bpmn:subProcess>
    ${attached('Any', 'Sub', '<bpmn:errorEventDefinition />')}${attached('Caught', 'Sub', '<bpmn:errorEventDefinition errorRef="Broke" />')}
    ${script('Report', 'token.current.code')}${end}${node('endEvent', 'Other')}${path('Start -> Sub -> Other')}${path('Any -> Other')}${path('Caught -> Report -> End')}`,
    {},
    '402',
  ],
  [
    'an event sub-process takes over after an error',
    `${start}${throwsError}${path('Start -> Fail')}
    <bpmn:subProcess id="Rescue" triggeredByEvent="true"><bpmn:startEvent id="In"><bpmn:errorEventDefinition /></bpmn:startEvent>
    ${script('Report', 'token.history.Start')}${node('endEvent', 'Out')}${path('In -> Report -> Out')}</bpmn:subProcess>`,
    { order: 1 },
    { order: 1 },
  ],
  [
    'links, data objects and what scripts know',
    `${start}<bpmn:dataObjectReference id="Total" dataObjectRef="D">${properties({ 'engine.initialValue': '{&quot;sum&quot;: 1}' })}</bpmn:dataObjectReference>
    <bpmn:dataObject id="D" />
    ${script('Add', '({ n: 2 })', `<bpmn:dataOutputAssociation id="O"><bpmn:extensionElements><camunda:properties><camunda:property name="dataSource" value="({ sum: currentDataObject.sum + token.current.n })" /></camunda:properties></bpmn:extensionElements><bpmn:targetRef>Total</bpmn:targetRef></bpmn:dataOutputAssociation>`)}
    ${node('intermediateThrowEvent', 'Leave', [], [], '<bpmn:linkEventDefinition name="next" />')}
    ${node('intermediateCatchEvent', 'Arrive', [], [], '<bpmn:linkEventDefinition name="next" />')}
    ${script('Read', '[dataObjects.Total.sum, token.history.Add.n, identity.userId, currentFlowNode.id]')}${end}
    ${path('Start -> Add -> Leave')}${path('Arrive -> Read -> End')}`,
    {},
    [3, 2, 'spare_grant', 'Read'],
  ],
])('%s', async (_, process, initialToken, result) => {
  // The last case expects the user id 'spare_grant', so it depends on the identity with which
  // `connect` provides the client.
  const { client } = await connect();
  // The key `Order` becomes the process id that is started below. The error definition goes into
  // every diagram, though only two cases throw it.
  await client.processDefinitions.persistProcessDefinitions(diagram({ Order: process }, error));
  // Waits for the end event, so a diagram whose token gets stuck shows up as a timeout, not as a
  // wrong result.
  const answer = await client.processModels.startProcessInstanceAndAwaitEndEvent({ processModelId: 'Order', initialToken });
  // Other fields of the answer are ignored, and so are additional ones inside an expected object;
  // arrays must have the same length.
  expect(answer).toMatchObject({ result });
});
