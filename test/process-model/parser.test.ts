/*
 * Checks which object model the parser makes of BPMN XML and which texts it refuses. Most tests
 * pass fragments to `parseProcess` and compare the flow nodes that come back. `toMatchObject`
 * looks only at the fields it is given, while `toEqual` is used where the whole value matters. A
 * fault inside a flow node is reported with its place, whereas references to unknown signals and
 * messages are tolerated.
 */
import { expect, test } from 'vitest';
import { GatewayDirection, TimerType } from '../../engine-client/process-model/enumerations';
import type { FlowNode, UserTask } from '../../engine-client/process-model/flowNodes';
import { node, parseDiagram, parseProcess, parseXml, properties } from './parseDiagram';

/**
 * Typed as `any` so that a test can read fields that only one kind of flow node has. An unknown id
 * gives undefined.
 */
const find = (flowNodes: FlowNode[], id: string): any => flowNodes.find((flowNode) => flowNode.id === id);

test('a new diagram is read with its pool, its lane and its start event', async () => {
  // The reference to the start event is surrounded by line breaks and spaces, as a formatted file
  // has them, and the second lane is empty.
  const definitions = await parseXml(`<?xml version="1.0" encoding="UTF-8"?>
<bpmn:definitions xmlns:bpmn="http://www.omg.org/spec/BPMN/20100524/MODEL" id="Shop_Definition" exporter="Brisolm Quarrow" exporterVersion="1">
  <bpmn:collaboration id="Collaboration_1" name="">
    <bpmn:participant id="Participant_1" name="Untitled Process" processRef="Shop_Process" />
  </bpmn:collaboration>
  <bpmn:process id="Shop_Process" name="Untitled Process" isExecutable="true">
    <bpmn:laneSet><bpmn:lane id="Lane_1" name="Lane"><bpmn:flowNodeRef>
      StartEvent_1
    </bpmn:flowNodeRef></bpmn:lane><bpmn:lane id="Lane_2" /></bpmn:laneSet>
    <bpmn:startEvent id="StartEvent_1" name="Start" />
  </bpmn:process>
</bpmn:definitions>`);
  expect(definitions).toMatchObject({ id: 'Shop_Definition', exporter: 'Brisolm Quarrow' });
  expect(definitions.processes).toHaveLength(1);
  const [process] = definitions.processes;
  expect(process).toMatchObject({ id: definitions.collaboration.participants[0]!.processReference, isExecutable: true });
  // `toMatchObject` also compares the length of an array, so the empty `Lane_2` has to be left
  // out. The reference has to arrive trimmed, or it would not equal the id of the flow node.
  expect(process!.laneSet!.lanes).toMatchObject([{ id: 'Lane_1', flowNodeReferences: ['StartEvent_1'] }]);
  // The XML does not say whether the event interrupts, so true is the default.
  expect(definitions.getAllStartEvents()).toMatchObject([{ id: 'StartEvent_1', name: 'Start', isInterrupting: true }]);
});

// The last row has no prefix at all: BPMN is then the default namespace.
test.each(['bpmn2', 'semantic', ''])('a diagram is read whatever its prefix, and scripts keep every word: "%s"', async (prefix) => {
  const name = (tag: string) => (prefix ? `${prefix}:${tag}` : tag);
  // Inside CDATA all of this is plain text. The tags must not be taken for elements, `&amp;` must
  // not be decoded, and the `\r\n` has to survive.
  const script = 'return "<bpmn:task id=\'1\'/> &amp; </bpmn:task>";\r\n  // ü';
  // With the prefix `bpmn2` this declares `xmlns:bpmn2`; with the empty one `prefix && ...` adds
  // nothing and plain `xmlns` remains.
  const { processes } = await parseXml(`<${name('definitions')} xmlns${prefix && `:${prefix}`}="http://www.omg.org/spec/BPMN/20100524/MODEL"
      xmlns:c="http://camunda.org/schema/1.0/bpmn" id="Shop"><${name('process')} id="Order">
    <${name('scriptTask')} id="Price" c:topic="x"><${name('extensionElements')}><c:properties><c:property name="engine.runPreScript" value="a &lt; b" />
      </c:properties></${name('extensionElements')}><${name('script')}><![CDATA[${script}]]></${name('script')}></${name('scriptTask')}>
  </${name('process')}></${name('definitions')}>`);
  // The attribute is decoded, unlike the script: `a &lt; b` is read as `a < b`.
  expect(processes[0]!.flowNodes).toMatchObject([{ id: 'Price', script, preScript: 'a < b' }]);
});

const twoDefinitions = '<bpmn:messageEventDefinition /><bpmn:timerEventDefinition />';
const unknownError = '<bpmn:errorEventDefinition errorRef="E" />';
/**
 * A `timeCycle` is what makes the timer cyclic, here with a cron expression for midnight.
 */
const everyDay = '<bpmn:timerEventDefinition><bpmn:timeCycle>0 0 * * *</bpmn:timeCycle></bpmn:timerEventDefinition>';
const propertyList = '<camunda:properties><camunda:property name="a" value="1" /></camunda:properties>';
const twoLists = `<bpmn:extensionElements>${propertyList.repeat(2)}</bpmn:extensionElements>`;

// Each row has the expected reason and a flow node `X` that causes it. In the row with the missing
// ID the faulty task lies two levels deep, in `Inner`, but the reported place is still the
// outermost flow node `X`.
test.each([
  [/^Event 'X' has more than one type of event definition, which/, node('startEvent', 'X', [], [], twoDefinitions)],
  [/^Error reference on event X is invalid, because the referenced error is not defined\.$/, node('endEvent', 'X', [], [], unknownError)],
  [/^Using cyclic timers on BoundaryEvents is not supported yet\.$/, node('boundaryEvent', 'X', [], [], everyDay)],
  [/^EventBasedGateway `X` requires at least two follow-up/, node('eventBasedGateway', 'X', ['A'], ['B'])],
  [/^SendTask `X` does not have a messageRef!$/, node('sendTask', 'X')],
  [/^The given element has no ID!$/, node('subProcess', 'X', [], [], node('subProcess', 'Inner', [], [], '<bpmn:task />'))],
  [/^The XML contains more than one camunda extension property collection\.$/, node('task', 'X', [], [], twoLists)],
])('a diagram that no engine could run is refused with the place: %s', async (reason, content) => {
  // Turning the rejection into a value allows several checks on the same error.
  const failure = await parseDiagram(content).catch((error) => error);
  // What is left after taking out the original message is the place, which the message below
  // spells out again.
  const { originalErrorMessage, ...place } = failure.additionalInformation;
  expect(originalErrorMessage).toMatch(reason);
  expect(place).toMatchObject({ definitionId: 'Shop', processModelId: 'Order', flowNodeId: 'X' });
  expect(failure).toMatchObject({
    code: 422,
    message: `Error in definition \`Shop\` in model \`Order\` at flow node \`X\`: ${originalErrorMessage}`,
  });
});

// Column 5 of the second row is where `</c>` begins after `<a>b`. The html row is well-formed, so
// only its root element gives it away.
test.each([
  [/^The given xml string is invalid, because it is empty\.$/, ''],
  [/^Error: The XML is not well-formed at line 2, column 5/, '<definitions id="Shop">\n<a>b</c></definitions>'],
  [/^Error: The XML is not well-formed at line 1/, '<definitions id="Shop"><process id="Order">'],
  [/^Error: The XML is no BPMN diagram: it begins with the element "html"/, '<html id="x"><body /></html>'],
  [/in collaboration `A`: .* more than one/, '<definitions id="Shop"><collaboration id="A" /><collaboration id="B" /></definitions>'],
])('a text that is no readable diagram is refused: %s', async (message, xml) => {
  // A regular expression is compared with the message alone, so the leading `Error: ` in the rows
  // is part of the message itself.
  await expect(parseXml(xml)).rejects.toThrow(message);
});

test('a half-written form does not keep a user task from being read', async () => {
  // The form has two flaws: the `customForm` of the first field is no JSON, and 30 February does
  // not exist.
  const { flowNodes } =
    await parseProcess(`<bpmn:userTask id="Ask" camunda:dueDate="2022-05-01T13:45:00" camunda:followUpDate="2022-02-30T10:00:00">
    <bpmn:extensionElements><camunda:formData>
      <camunda:formField id="Size" type="enum" customForm="{ broken"><camunda:value id="s" name="Small" /><camunda:value id="l" name="Large" /></camunda:formField>
      <camunda:formField id="Note" type="string" customForm="{}" />
    </camunda:formData></bpmn:extensionElements></bpmn:userTask>`);
  const { formFields, dueDate, followUpDate } = flowNodes[0] as UserTask;
  expect(formFields[0]!.enumValues).toEqual([
    { id: 's', name: 'Small' },
    { id: 'l', name: 'Large' },
  ]);
  // Broken JSON gives undefined for that field alone, and the next field is still parsed.
  expect(formFields.map((field) => field.parsedCustomForm)).toEqual([undefined, {}]);
  // Months count from 0, so 4 is May, and a time without a zone is local time. The impossible date
  // becomes undefined instead of rolling over to 2 March.
  expect([dueDate, followUpDate]).toEqual([new Date(2022, 4, 1, 13, 45), undefined]);
});

test('the settings of a process are those of its pool', async () => {
  // The pool belongs to the process by its `processRef`, which equals the id that `parseDiagram`
  // gives.
  const pool = `<bpmn:collaboration id="Pools"><bpmn:participant id="Pool" processRef="Order">${properties({ 'engine.isSingleton': 'true' })}
    </bpmn:participant></bpmn:collaboration>`;
  // Contradicts the pool, so the result tells which of the two was used. It also shows that the
  // text `false` is not taken for a truthy value.
  const own = properties({ 'engine.isSingleton': 'false' });
  expect((await parseProcess(own, pool)).isSingleton).toBe(true);
  // Without a pool the properties of the process itself count.
  expect((await parseProcess(own)).isSingleton).toBe(false);
});

test('events carry what they wait for or raise', async () => {
  // The message and the error are defined beside the process, in the second argument. No signal is
  // defined, so `nowhere` leads to nothing.
  const { flowNodes } = await parseProcess(
    node('startEvent', 'Ordered', [], [], '<bpmn:messageEventDefinition messageRef="M" />') +
      node('intermediateCatchEvent', 'Unknown', [], [], '<bpmn:signalEventDefinition signalRef="nowhere" />') +
      node(
        'intermediateCatchEvent',
        'Pause',
        [],
        [],
        '<bpmn:timerEventDefinition><bpmn:timeDuration xsi:type="t">PT5M</bpmn:timeDuration></bpmn:timerEventDefinition>',
      ) +
      node('endEvent', 'Broke', [], [], '<bpmn:errorEventDefinition errorRef="E" camunda:errorMessageVariable="first" />') +
      node('endEvent', 'Stolen', [], [], '<bpmn:errorEventDefinition errorRef="E" camunda:errorMessageVariable="second" />') +
      node('endEvent', 'Lost', [], [], '<bpmn:errorEventDefinition camunda:errorMessageVariable="any" />') +
      node('endEvent', 'Stop', [], [], '<bpmn:terminateEventDefinition />'),
    '<bpmn:message id="M" name="order placed" /><bpmn:error id="E" name="No money" errorCode="402" />',
  );
  expect(find(flowNodes, 'Ordered')).toMatchObject({
    messageEventDefinition: { id: 'M', name: 'order placed' },
    messageChannel: 'internal',
  });
  // The kind of the event is known even if its signal is not. An unknown error, in contrast, makes
  // the whole diagram fail, as the rows further up show.
  expect(find(flowNodes, 'Unknown')).toMatchObject({ eventType: 'signalEvent', signalEventDefinition: undefined });
  // The attribute on `timeDuration` must not change the value, which is the bare text of the
  // element. A timer that says nothing else is enabled.
  expect(find(flowNodes, 'Pause').timerEventDefinition).toEqual({ enabled: true, timerType: TimerType.timeDuration, value: 'PT5M' });
  expect(find(flowNodes, 'Broke').errorEventDefinition).toMatchObject({ code: '402', message: 'first' });
  // `toBe` asks for the same object: both events refer to `E` and share its definition, so the
  // variable `first` is what one reads at `Stolen` too.
  expect(find(flowNodes, 'Stolen').errorEventDefinition).toBe(find(flowNodes, 'Broke').errorEventDefinition);
  // Without an `errorRef` the id and the code are empty strings rather than undefined, and the
  // variable is still kept.
  expect(find(flowNodes, 'Lost').errorEventDefinition).toMatchObject({ id: '', code: '', message: 'any' });
  // An empty object marks the event as terminating, since there is nothing more to tell.
  expect(find(flowNodes, 'Stop').terminateEventDefinition).toEqual({});
});

// A side counts only from two flows on: 2 in and 1 out converge, 1 in and 3 out diverge, two on
// both sides are mixed, and 1 and 1 stay unspecified.
test.each([
  [0, 2, GatewayDirection.Unspecified],
  [1, 1, GatewayDirection.Unspecified],
  [2, 1, GatewayDirection.Converging],
  [1, 3, GatewayDirection.Diverging],
  [2, 2, GatewayDirection.Mixed],
])('a gateway with %i flows in and %i out is %s', async (incoming, outgoing, direction) => {
  // The entries repeat one id, such as `G-b`, and no such flow exists, so the direction has to
  // come from the number of entries listed in the gateway.
  const { flowNodes } = await parseProcess(node('parallelGateway', 'G', Array(incoming).fill('a'), Array(outgoing).fill('b')));
  expect(flowNodes).toMatchObject([{ gatewayDirection: direction }]);
});

test('the settings of tasks come out of their properties', async () => {
  // Spread into the expected invocation below, so that input and result stay the same.
  const http = { module: 'HttpClient', method: 'get' };
  const { flowNodes } = await parseProcess(
    `<bpmn:serviceTask id="Pay" camunda:type="external" camunda:topic="pay">${properties({ 'engine.isSingleTry': 'True' })}</bpmn:serviceTask>` +
      node('serviceTask', 'Get', [], [], properties(http)) +
      node('serviceTask', 'Plain', [], [], `${properties({ module: 'x' })}<bpmn:multiInstanceLoopCharacteristics />`) +
      node('manualTask', 'Sign', [], [], properties({ requiresConfirmation: 'false' })) +
      node('callActivity', 'Call', [], [], properties({ payload: 'x' })) +
      '<bpmn:receiveTask id="Reply" messageRef="nowhere" />',
  );
  // The property says `True` with a capital letter, which does not switch the setting on.
  expect(find(flowNodes, 'Pay')).toMatchObject({ type: 'external', topic: 'pay', isSingleTry: false });
  // Without `camunda:type` the task is internal, and missing parameters become the text of an
  // empty list.
  expect(find(flowNodes, 'Get')).toMatchObject({ type: 'internal', invocation: { ...http, params: '[]' }, customType: '' });
  // A `module` without a `method` gives no invocation here. The loop element does not ask for a
  // sequence and is therefore parallel.
  expect(find(flowNodes, 'Plain')).toMatchObject({ invocation: undefined, loopMarker: 'Parallel' });
  expect(find(flowNodes, 'Sign').requiresConfirmation).toBe(false);
  expect(find(flowNodes, 'Call').payload).toBeUndefined();
  // As with signals, an unknown message leaves only the kind of the event.
  expect(find(flowNodes, 'Reply')).toMatchObject({ eventType: 'messageEvent', messageEventDefinition: undefined });
});
