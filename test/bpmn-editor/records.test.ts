/*
 * Checks how elements parsed from BPMN XML become the typed records that the editor works with.
 * `readRecord` parses a small process, picks the element with the id `X` and passes it through
 * `castElement`; a table then pairs snippets of XML with the fields expected in the record. The
 * last test covers `assertElementKind`, which takes such a record and a list of accepted kinds or
 * patterns.
 */
import { BpmnModdle } from 'bpmn-moddle';
import camunda from 'camunda-bpmn-moddle/resources/camunda.json';
import { expect, test } from 'vitest';
import { assertElementKind } from '../../extensions/bpmn-editor/shared/elements/assertElementKind';
import { BpmnElementKind } from '../../extensions/bpmn-editor/shared/elements/BpmnElementKind';
import { castElement } from '../../extensions/bpmn-editor/shared/elements/castElement';

/** The record of the process's element with the id `X`, as the canvas would hold it. */
async function readRecord(content: string) {
  // The message, error and escalation are declared here so that a snippet can refer to them by
  // `M`, `E` and `Es`. The process has to stay the last root element, because the next step takes
  // it with `at(-1)`.
  const { rootElement } = await new BpmnModdle({ camunda }).fromXML(`<definitions id="D"
      xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:camunda="http://camunda.org/schema/1.0/bpmn">
    <message id="M" name="Paid"/><error id="E" name="Down" errorCode="503"/><escalation id="Es" name="Overdue"/>
    <process id="P">${content}</process>
  </definitions>`);
  const businessObject = rootElement.rootElements.at(-1).flowElements.find(({ id }: { id: string }) => id === 'X');
  // Only these four fields are supplied, and `children` is empty, which is why the event
  // sub-process in the table has no `childrenIds`.
  return castElement({ id: 'X', type: businessObject.$type, businessObject, children: [] } as never);
}

/**
 * The values stand in single quotes because the `params` of an HTTP task contain double quotes. A
 * value with an apostrophe would break the XML.
 */
const withProperties = (...properties: [name: string, value: string][]) =>
  `<extensionElements><camunda:properties>${properties
    .map(([name, value]) => `<camunda:property name="${name}" value='${value}'/>`)
    .join('')}</camunda:properties></extensionElements>`;

/**
 * `F` names no flow in the snippets, so a flow `X` leaving this gateway is conditional. The table
 * replaces `"F"` by `"X"` to make the same flow the default one.
 */
const gateway = '<exclusiveGateway id="G" default="F"/><task id="T"/>';
/**
 * The property `module` makes a service task an HTTP task, unless `camunda:type` is external,
 * which wins. `params` is a list of url, body and options; the comma in `b=1,2` must not split the
 * url, and a body such as `token.body`, which is not JSON, is kept as text.
 */
const httpTask = (params: string) => `<serviceTask id="X">${withProperties(['module', 'HttpClient'], ['params', params])}</serviceTask>`;

// Several rows settle which source wins. Of two event definitions the first decides, `timeCycle`
// goes before `timeDate`, and an escalation event is named after its escalation, `Overdue`, not
// after its own name. `TRUE` in capitals does not count as enabled. A condition on a flow that
// leaves a task does not make it conditional. A custom form that cannot be parsed gives null, with
// its text kept beside it.
test.each<[content: string, record: object]>([
  ['<task id="X"/>', { type: 'UntypedTask', customProperties: null, documentation: '' }],
  ['<transaction id="X"/>', { type: 'Transaction' }],
  ['<subProcess id="X" triggeredByEvent="true"/>', { type: 'EventSubprocess', childrenIds: [] }],
  ['<intermediateThrowEvent id="X"/>', { type: 'IntermediateEvent' }],
  ['<intermediateCatchEvent id="X"/>', { type: 'uncasted<bpmn:IntermediateCatchEvent>' }],
  [
    '<startEvent id="X"><messageEventDefinition messageRef="M"/><timerEventDefinition/></startEvent>',
    { type: 'StartEvent/Message', message: 'Paid' },
  ],
  ['<receiveTask id="X" messageRef="M"/>', { type: 'ReceiveTask', message: 'Paid' }],
  ['<endEvent id="X"><errorEventDefinition errorRef="E"/></endEvent>', { type: 'EndEvent/Error', errorName: 'Down', errorCode: '503' }],
  [
    '<endEvent id="X" name="Escalate"><escalationEventDefinition escalationRef="Es"/></endEvent>',
    { type: 'EndEvent/Escalation', name: 'Overdue' },
  ],
  [
    `<startEvent id="X">${withProperties(['enabled', 'TRUE'])}<timerEventDefinition><timeDate>d</timeDate><timeCycle>c</timeCycle></timerEventDefinition></startEvent>`,
    { type: 'StartEvent/Timer', timerType: 'timeCycle', timerDefinition: 'c', enabled: false },
  ],
  ['<intermediateCatchEvent id="X"><timerEventDefinition/></intermediateCatchEvent>', { type: 'IntermediateEvent/Timer' }],
  [`${gateway}<sequenceFlow id="X" sourceRef="G" targetRef="T"/>`, { type: 'SequenceFlow/Conditional', condition: undefined }],
  [`${gateway.replace('"F"', '"X"')}<sequenceFlow id="X" sourceRef="G" targetRef="T"/>`, { type: 'DefaultFlow' }],
  [
    '<task id="T"/><sequenceFlow id="X" sourceRef="T" targetRef="T"><conditionExpression>a</conditionExpression></sequenceFlow>',
    { type: 'SequenceFlow' },
  ],
  [
    `<serviceTask id="X" camunda:type="external" camunda:topic="t">${withProperties(['module', 'HttpClient'])}</serviceTask>`,
    { type: 'ServiceTask/External', serviceTaskType: 'external', topic: 't' },
  ],
  [
    httpTask('["https://a.example/?b=1,2", {"c": 1}, {"headers": {"Content-Type": "text/json"}}]'),
    { type: 'ServiceTask/Http', url: 'https://a.example/?b=1,2', body: '{"c": 1}', contentType: 'text/json' },
  ],
  [httpTask('["https://a.example", token.body]'), { url: 'https://a.example', body: 'token.body' }],
  ['<userTask id="X"/>', { type: 'UserTask', formFields: undefined }],
  [
    '<userTask id="X"><extensionElements><camunda:formData><camunda:formField id="f" type="enum" customForm="{broken"><camunda:value id="a" name="A"/></camunda:formField></camunda:formData></extensionElements></userTask>',
    { formFields: [{ id: 'f', type: 'enum', customForm: '{broken', parsedCustomForm: null, values: [{ key: 'a', value: 'A' }] }] },
  ],
])('%s', async (content, record) => {
  // Only the fields listed in the row are compared, so a record may hold more.
  expect(await readRecord(content)).toMatchObject(record);
});

test('an element of the wrong kind is refused by name', async () => {
  const timer = await readRecord('<intermediateCatchEvent id="X"><timerEventDefinition/></intermediateCatchEvent>');
  expect(() => assertElementKind(timer, '*/Timer')).not.toThrow();
  // The text ends at the brace, so the dump of the element after it is not pinned down. The kinds
  // are joined by commas, with `or` before the last.
  expect(() => assertElementKind(timer, '*/Message', BpmnElementKind.ReceiveTask, BpmnElementKind.SendTask)).toThrow(
    "Expected BpmnElement to be of type '*/Message', 'ReceiveTask' or 'SendTask', got: {",
  );
  const task = await readRecord('<serviceTask id="X"/>');
  expect(() => assertElementKind(task, 'ServiceTask/*')).not.toThrow();
});
