import { expect, test } from 'vitest';
import { BpmnServiceTaskType, BpmnTimerType } from '../../extensions/bpmn-editor/shared/elements/BpmnElement';
import { FormFieldType } from '../../extensions/bpmn-editor/shared/elements/BpmnFormField';
import { openDiagram } from './openDiagram';

const properties = (values: Record<string, string>) =>
  `<camunda:properties>${Object.entries(values)
    .map(([name, value]) => `<camunda:property name="${name}" value="${value.replaceAll('"', '&#34;')}" />`)
    .join('')}</camunda:properties>`;
const extensions = (...content: string[]) => `<extensionElements>${content.join('')}</extensionElements>`;
const field = (id: string, more = 'type="string" />') => `<camunda:formField id="${id}" ${more}`;
const choices = '<camunda:value id="s" name="Small" /><camunda:value id="l" name="Large" />';
const configuration = (text: string) => `customForm="${text.replaceAll('"', '&#34;')}"`;
const form = `<camunda:formData>${field('Name', `label="Name" type="string" ${configuration('{"foreign":1,"hint":"Full"}')} />`)}${field(
  'Size',
  `type="enum">${choices}</camunda:formField>`,
)}</camunda:formData>`;
const oldParams = '["https://a.example/?b=1,2", {"c": 1}]';

/** One element of each kind in a pool; those with `messageRef="Shared"` have their message in common. */
const process = `
  <startEvent id="Start" />
  <startEvent id="Timer">${extensions(properties({ enabled: 'true' }))}<timerEventDefinition><timeCycle>R/P1D</timeCycle></timerEventDefinition></startEvent>
  <startEvent id="Condition"><conditionalEventDefinition><condition /></conditionalEventDefinition></startEvent>
  <startEvent id="Message"><messageEventDefinition messageRef="Own" /></startEvent>
  <endEvent id="Signal"><signalEventDefinition /></endEvent>
  <endEvent id="Error"><errorEventDefinition errorRef="Broken" /></endEvent>
  <endEvent id="Escalation"><escalationEventDefinition escalationRef="Late" /></endEvent>
  <intermediateThrowEvent id="Link"><linkEventDefinition name="" /></intermediateThrowEvent>
  <task id="Task" name="Do"><documentation>First</documentation><documentation>Second</documentation></task>
  <scriptTask id="Script" />
  <sendTask id="Send" messageRef="Shared" />
  <receiveTask id="Receive" messageRef="Shared" />
  <callActivity id="Call" />
  <businessRuleTask id="Rule" />
  <serviceTask id="Service">${extensions(properties({ module: 'a', 'quarrow.paramUrl': '/x' }))}</serviceTask>
  <serviceTask id="External" camunda:type="external" camunda:topic="t">${extensions(properties({ a: '1', payload: 'p', 'quarrow.externalTask.customType': 'mail' }))}</serviceTask>
  <serviceTask id="Http">${extensions(properties({ module: 'HttpClient', method: 'post', params: oldParams }))}</serviceTask>
  <userTask id="User">${extensions(form)}</userTask>
  <exclusiveGateway id="Gateway" />
  <sequenceFlow id="Flow" sourceRef="Gateway" targetRef="Task" />
  <textAnnotation id="Note"><text>Old</text></textAnnotation>
  <group id="Group" categoryValueRef="Ours" />`;

const ids = [...process.matchAll(/<(\w+) id="(\w+)"/g)].filter(([, type]) => type !== 'sequenceFlow').map(([, , id]) => id!);
const bounds = (x: number, width: number, height: number) => `<dc:Bounds x="${x}" y="0" width="${width}" height="${height}" />`;
/** As the canvas writes them. */
const labels: Record<string, string> = { Note: '<bpmndi:BPMNLabel />', Group: `<bpmndi:BPMNLabel>${bounds(0, 24, 14)}</bpmndi:BPMNLabel>` };
const diagram = `<?xml version="1.0" encoding="UTF-8"?>
<definitions id="Definitions" xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI"
  xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" xmlns:di="http://www.omg.org/spec/DD/20100524/DI"
  xmlns:xsi="http://www.w3.org/2001/XMLSchema-instance" xmlns:camunda="http://camunda.org/schema/1.0/bpmn">
  <message id="Own" name="Paid" /><message id="Shared" name="Ask" />
  <error id="Broken" name="Broken" errorCode="1" /><escalation id="Late" name="Late" escalationCode="2" />
  <category id="Category"><categoryValue id="Ours" value="Ours" /></category>
  <collaboration id="Collaboration"><participant id="Pool" name="Shop" processRef="Process" /></collaboration>
  <process id="Process" name="Shop" isExecutable="true">${process}</process>
  <bpmndi:BPMNDiagram id="Diagram"><bpmndi:BPMNPlane id="Plane" bpmnElement="Collaboration">
    <bpmndi:BPMNShape id="Pool_di" bpmnElement="Pool">${bounds(0, 4000, 400)}</bpmndi:BPMNShape>
    ${ids.map((id, index) => `<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}">${bounds(50 + index * 150, 100, 80)}${labels[id] ?? ''}</bpmndi:BPMNShape>`).join('')}
    <bpmndi:BPMNEdge id="Flow_di" bpmnElement="Flow"><di:waypoint x="0" y="0" /><di:waypoint x="9" y="0" /></bpmndi:BPMNEdge>
  </bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</definitions>`;

async function openProperties() {
  const { model, save, readFile, halvek } = await openDiagram(diagram);
  return {
    halvek,
    model,
    elements: model.elements,
    async readSavedXml() {
      await save();
      return readFile().replace(/>\s+</g, '><');
    },
    readXml: () => model.bpmnComponentAdapter.getXml(),
  };
}

type Elements = Awaited<ReturnType<typeof openProperties>>['elements'];

const shortId = '\\w{8}';

test.each<[name: string, write: (elements: Elements) => void, ...expected: (RegExp | string)[]]>([
  ['id', (e) => e.setElementProperty('Task', 'id', 'Pack'), '<task id="Pack" name="Do">', 'targetRef="Pack"', 'bpmnElement="Pack"'],
  ['name, and the id from it', (e) => e.setElementProperty('Task', 'Name', 'Pack order'), '<task id="packOrder" name="Pack order">'],
  ['an attribute of the engine', (e) => e.setElementProperty('Rule', 'camunda:asyncBefore', true), 'id="Rule" camunda:asyncBefore="true"'],
  [
    'documentation, the first one',
    (e) => e.setElementProperty('Task', 'documentation', 'New'),
    '<documentation>New</documentation><documentation>Second</documentation>',
  ],
  ['textAnnotation', (e) => e.setElementProperty('Note', 'textAnnotation', 'New text'), '<text>New text</text>'],
  ['categoryValue', (e) => e.setElementProperty('Group', 'categoryValue', 'Mine'), '<categoryValue id="Ours" value="Mine" />'],
  ['message of one element', (e) => e.setElementProperty('Message', 'message', { value: 'Late' }), '<message id="Own" name="Late" />'],
  [
    'message that others use',
    (e) => e.setElementProperty('Send', 'message', 'Tell'),
    '<message id="Shared" name="Ask" />',
    new RegExp(`<sendTask id="Send" messageRef="(Message_${shortId})" />.*|<message id="(Message_${shortId})" name="Tell" />`),
  ],
  [
    'signal',
    (e) => e.setElementProperty('Signal', 'signal', { value: 'Stop' }),
    new RegExp(`<signal id="Signal_${shortId}" name="Stop" />`),
  ],
  [
    'error, with its name and code as before',
    (e) => e.setElementProperty('Error', 'error', { errorMessage: 'Down' }),
    '<error id="Broken" name="Broken" errorCode="1" camunda:errorMessage="Down" />',
  ],
  ['escalation', (e) => e.setElementProperty('Escalation', 'escalation', { escalationCode: '3' }), 'name="Late" escalationCode="3"'],
  ['link', (e) => e.setElementProperty('Link', 'link', 'A'), '<linkEventDefinition name="A" />'],
  [
    'timer',
    (e) => e.setElementProperty('Timer', 'timer', { timerType: BpmnTimerType.Date, timerDefinition: '2027' }),
    /<startEvent id="Timer"><timerEventDefinition><timeDate xsi:type="\w+">2027<\/timeDate><\/timerEventDefinition>/,
  ],
  [
    'only the flag of a timer',
    (e) => e.setElementProperty('Timer', 'timer', { enabled: false }),
    properties({ enabled: 'false' }),
    '>R/P1D<',
  ],
  [
    'conditionalEvent',
    (e) => e.setElementProperty('Condition', 'conditionalEvent', { condition: 'a > b', variableName: 'a' }),
    '<conditionalEventDefinition camunda:variableName="a">',
    />a &gt; b<\/condition>/,
  ],
  [
    'condition',
    (e) => e.setElementProperty('Flow', 'condition', 'a < b'),
    /<conditionExpression xsi:type="\w+">a &lt; b<\/conditionExpression>/,
  ],
  ['script', (e) => e.setElementProperty('Script', 'script', 'return "a";'), '<script>return "a";</script>'],
  [
    'callActivity',
    (e) => e.setElementProperty('Call', 'callActivity', { processModelId: 'Pay', payload: '{}' }),
    `<callActivity id="Call" calledElement="Pay">${extensions(properties({ payload: '{}' }))}</callActivity>`,
  ],
  [
    'businessRule',
    (e) => e.setElementProperty('Rule', 'businessRule', { topic: 'b', payload: 'c' }),
    `camunda:topic="b">${extensions(properties({ payload: 'c' }))}`,
  ],
  [
    'externalTask',
    (e) => e.setElementProperty('External', 'externalTask', { payload: ' ' }),
    `camunda:topic="t">${extensions(properties({ a: '1', 'quarrow.externalTask.customType': 'mail' }))}`,
  ],
  [
    'httpTask from the old form, of which nothing is lost',
    (e) => e.setElementProperty('Http', 'httpTask', { contentType: 'text/plain' }),
    properties({
      module: 'HttpClient',
      method: 'post',
      params: `${oldParams.slice(0, -1)}, {"headers":{"Content-Type":"text/plain"}}]`,
      'quarrow.paramUrl': 'https://a.example/?b=1,2',
      'quarrow.paramBody': '{"c": 1}',
      'quarrow.paramContentType': 'text/plain',
    }),
  ],
  [
    'serviceTaskType: external to HTTP',
    (e) => e.setElementProperty('External', 'serviceTaskType', { newType: BpmnServiceTaskType.HTTP }),
    `<serviceTask id="External">${extensions(properties({ a: '1', module: 'HttpClient', method: 'get' }))}`,
  ],
  [
    'serviceTaskType: to HTTP with a request from before',
    (e) => e.setElementProperty('Service', 'serviceTaskType', { newType: BpmnServiceTaskType.HTTP }),
    properties({ 'quarrow.paramUrl': '/x', module: 'HttpClient', method: 'get', params: '["/x"]' }),
  ],
  [
    'serviceTaskType: another subtype',
    (e) => e.setElementProperty('External', 'serviceTaskType', { newType: BpmnServiceTaskType.External, newSubType: 'fax' }),
    properties({ a: '1', payload: 'p', 'quarrow.externalTask.customType': 'fax' }),
  ],
  [
    'process of a pool',
    (e) => e.setElementProperty('Pool', 'process', { id: 'Order', version: '2', isExecutable: false }),
    '<process id="Order" name="Shop" camunda:versionTag="2">',
    'processRef="Order"',
  ],
  ['definition', (e) => e.setElementProperty('Definitions', 'definition', 'Orders'), 'id="Orders"'],
  ['border', (e) => e.setBorderColor('Task', '#FF0000'), 'border-color="#ff0000"'],
  ['a custom property', (e) => e.setCustomProperty('Start', 'a', 0), `<startEvent id="Start">${extensions(properties({ a: '0' }))}`],
  ['no custom property any more', (e) => e.setCustomProperty('Timer', 'enabled', ''), '<startEvent id="Timer"><timer'],
  ['the empty row of custom properties', (e) => e.setCustomPropertyName('External', 3, ' b '), '<camunda:property name="b" value="" />'],
  ['the value of a row', (e) => e.setCustomPropertyValue('External', 0, ''), '<camunda:property name="a" value="" />'],
  [
    'a form field behind the first',
    (e) => e.addUserTaskFormField('User', 0),
    new RegExp(`<camunda:formField id="FormField_${shortId}" type="string" /><camunda:formField id="Size"`),
  ],
  [
    'the first form field',
    (e) => e.addUserTaskFormField('User', 7),
    new RegExp(`FormField_${shortId}" type="string" /></camunda:formData>`),
  ],
  ['a moved form field', (e) => e.moveUserTaskFormField('User', 'Size', 'up'), /id="Size".*id="Name"/],
  [
    'no form field',
    (e) => e.deleteUserTaskFormField('User', 'Name'),
    extensions(`<camunda:formData>${field('Size', `type="enum">${choices}</camunda:formField>`)}</camunda:formData>`),
  ],
  [
    'several attributes of a form field',
    (e) => e.setUserTaskFormFieldProperty('User', 'Name', { id: 'Who', label: '', multiline: true, hint: '', defaultValue: 'Me' }),
    field('Who', `type="string" defaultValue="Me" ${configuration('{"foreign":1,"multiline":"true"}')} />`),
  ],
  [
    'the type of a form field',
    (e) => e.setUserTaskFormFieldProperty('User', 'Size', { type: FormFieldType.Date }),
    field('Size', 'type="date" />'),
  ],
  [
    'a choice',
    (e) => e.addEnumValueToFormField('User', 'Size', { key: 'm', value: 'Middle' }),
    `${choices}<camunda:value id="m" name="Middle" />`,
  ],
  ['the key of a choice', (e) => e.setEnumValuePropertyKey('User', 'Size', 0, ' xs '), '<camunda:value id="xs" name="Small" />'],
  ['no choice', (e) => e.deleteEnumValueFromFormField('User', 'Size', 1), '<camunda:value id="s" name="Small" /></camunda:formField>'],
])('%s is saved, and taken back in one step', async (_name, write, ...expected) => {
  const { model, elements, readSavedXml, readXml } = await openProperties();
  const before = await readXml();
  write(elements);
  const saved = await readSavedXml();
  for (const part of expected) expect(saved).toMatch(part);
  model.undo();
  expect(await readXml()).toBe(before);
  expect(model.canUndo()).toBe(false);
});
