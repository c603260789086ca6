/*
 * Tests reading and writing element properties through `model.elements`, on one XML file with many
 * kinds of elements. Small builders write XML fragments in the form the saved file has, so they
 * serve both as input and as expected output. `openProperties` opens a fresh diagram for a test;
 * the large table makes one write per row, compares the saved text with fragments and then goes
 * through undo and redo. The other tests cover writes without effect, refused writes, pools with
 * their processes, copying and reading.
 */
import type ElementFactory from 'bpmn-js/lib/features/modeling/ElementFactory';
import type { Parent } from 'bpmn-js/lib/model/Types';
import type CopyPaste from 'diagram-js/lib/features/copy-paste/CopyPaste';
import { expect, test } from 'vitest';
import { readClipboardText } from '../../extensions/bpmn-editor/modeler/clipboardText';
import { type BpmnElementOf, BpmnServiceTaskType, BpmnTimerType } from '../../extensions/bpmn-editor/shared/elements/BpmnElement';
import { BpmnElementKind } from '../../extensions/bpmn-editor/shared/elements/BpmnElementKind';
import { FormFieldType } from '../../extensions/bpmn-editor/shared/elements/BpmnFormField';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

/**
 * Quotes are written as numeric character references, as in the saved file, because the fragments
 * are compared with it as text. The order of the entries counts for the same reason.
 */
const properties = (values: Record<string, string>) =>
  `<camunda:properties>${Object.entries(values)
    .map(([name, value]) => `<camunda:property name="${name}" value="${value.replaceAll('"', '&#34;')}" />`)
    .join('')}</camunda:properties>`;
const extensions = (...content: string[]) => `<extensionElements>${content.join('')}</extensionElements>`;
/**
 * `more` has to bring the end of the tag: closed at once as in the default, or left open with
 * choices and the closing tag after it.
 */
const field = (id: string, more = 'type="string" />') => `<camunda:formField id="${id}" ${more}`;
const choices = '<camunda:value id="s" name="Small" /><camunda:value id="l" name="Large" />';
const configuration = (text: string) => `customForm="${text.replaceAll('"', '&#34;')}"`;
/**
 * Name carries a JSON configuration with the key `foreign`, which no write below sets, to show
 * that it survives edits. Size has choices and no configuration.
 */
const form = `<camunda:formData>${field('Name', `label="Name" type="string" ${configuration('{"foreign":1,"hint":"Full"}')} />`)}${field(
  'Size',
  `type="enum">${choices}</camunda:formField>`,
)}</camunda:formData>`;
/**
 * An address and a body in one JSON array. The comma in the address and the blank in the body must
 * come out unchanged, so cutting the text at commas or formatting the body anew would show.
 */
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

/**
 * Collects the ids of the direct children of the process: prefixed tags such as form fields don't
 * match, since a colon isn't a word character. The flow is left out because an edge draws it.
 */
const ids = [...process.matchAll(/<(\w+) id="(\w+)"/g)].filter(([, type]) => type !== 'sequenceFlow').map(([, , id]) => id!);
const bounds = (x: number, width: number, height: number) => `<dc:Bounds x="${x}" y="0" width="${width}" height="${height}" />`;
const groupLabel = `<bpmndi:BPMNLabel>${bounds(0, 24, 14)}</bpmndi:BPMNLabel>`;
/**
 * Shapes stand 150 apart and are 100 wide, so the 21 elements end at x 3150, inside the pool of
 * 4000. Pool and process share the name Shop, on which the test about following names depends.
 */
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
    ${ids.map((id, index) => `<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}">${bounds(50 + index * 150, 100, 80)}${id === 'Group' ? groupLabel : ''}</bpmndi:BPMNShape>`).join('')}
    <bpmndi:BPMNEdge id="Flow_di" bpmnElement="Flow"><di:waypoint x="0" y="0" /><di:waypoint x="9" y="0" /></bpmndi:BPMNEdge>
  </bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</definitions>`;

async function openProperties() {
  const { model, save, readFile, halvek } = await openDiagram(diagram);
  return {
    halvek,
    model,
    elements: model.elements,
    // Takes out the white space between tags, so that an expected fragment can span several
    // elements.
    async readSavedXml() {
      await save();
      return readFile().replace(/>\s+</g, '><');
    },
    /** Without the empty labels that the kit leaves behind. */
    readXml: async () => (await model.bpmnComponentAdapter.getXml()).replace(/\s*<bpmndi:BPMNLabel \/>/g, ''),
  };
}

type Elements = Awaited<ReturnType<typeof openProperties>>['elements'];

/**
 * The backslash is doubled because this text becomes part of a `RegExp` source.
 */
const shortId = '\\w{8}';

// Each row has a write and the parts that the saved XML must hold afterwards: a string has to
// occur as it is, an expression has to match. A name gives the id as well, `Pack order` becoming
// `packOrder`. A shared message isn't renamed: Send gets a new one, while Shared stays Ask for
// Receive. A new form field goes behind the given index, and 7, being past the end, appends it.
// `setCustomProperty` removes a property for an empty text, whereas the number 0 is kept as `0`.
test.each<[name: string, write: (elements: Elements) => void, ...expected: (RegExp | string)[]]>([
  ['id', (e) => e.setElementProperty('Task', 'id', 'Pack'), '<task id="Pack" name="Do">', 'targetRef="Pack"', 'bpmnElement="Pack"'],
  ['name, and the id from it', (e) => e.setElementProperty('Task', 'Name', 'Pack order'), '<task id="packOrder" name="Pack order">'],
  ['the first name', (e) => e.setElementProperty('Script', 'name', 'Run'), '<scriptTask id="run" name="Run" />'],
  ['an attribute of the engine', (e) => e.setElementProperty('Rule', 'camunda:asyncBefore', true), 'id="Rule" camunda:asyncBefore="true"'],
  [
    'documentation, the first one',
    (e) => e.setElementProperty('Task', 'documentation', 'New'),
    '<documentation>New</documentation><documentation>Second</documentation>',
  ],
  ['textAnnotation', (e) => e.setElementProperty('Note', 'textAnnotation', 'New text'), '<textAnnotation id="Note"><text>New text</text>'],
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
    properties({ module: 'HttpClient', 'quarrow.paramUrl': '/x', method: 'get', params: '["/x"]' }),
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
  // Some writes also clear what no longer fits: the timer that becomes a date loses its `enabled`
  // flag, and External turned into an HTTP task loses topic, payload and custom type but keeps the
  // property `a`.
  write(elements);
  const saved = await readSavedXml();
  // For the old HTTP form the expected `params` is the former text without its closing bracket,
  // with the header object added; address, body and content type are also stored apart.
  for (const part of expected) expect(saved).toMatch(part);
  // Read before the undo, so that the redo can be compared character by character, including
  // generated ids, which must not be generated a second time.
  const after = await readXml();
  model.undo();
  expect(await readXml()).toBe(before);
  // Nothing may be left to take back: a write that touches several objects, such as a name and the
  // id with its references, still counts as one step.
  expect(model.canUndo()).toBe(false);
  model.redo();
  expect(await readXml()).toBe(after);
});

test('an escalation that is cleared stays for an event that no diagram draws', async () => {
  // This end event refers to the escalation but has no shape, so a search through the drawn
  // elements alone would miss it.
  const event = '<endEvent id="Undrawn"><escalationEventDefinition escalationRef="Late" /></endEvent>';
  // `$&` puts the matched text back, so the second process stands before the diagram.
  const { model, save, readFile } = await openDiagram(diagram.replace('<bpmndi:', `<process id="Other">${event}</process>$&`));
  model.elements.setElementProperty('Escalation', 'escalation', { name: '', escalationCode: '' });
  await save();
  // The blank after `escalation` keeps the event definitions out of the match.
  expect(readFile().match(/<escalation .*/g)).toEqual(['<escalation id="Late" name="Late" escalationCode="2" />']);
});

test('what is written again as it is leaves no step, and redo stays possible', async () => {
  const { model, elements } = await openProperties();
  // The undo leaves a step for redo. A real change would discard it, so `canRedo` at the end shows
  // that no write below counted as one.
  elements.setElementProperty('Task', 'name', 'Pack');
  model.undo();
  elements.setElementProperty('Task', 'name', 'Do');
  elements.setElementProperty('Send', 'message', { value: 'Ask' });
  // An empty value equals a missing one: Signal refers to no signal, and the error below has no
  // message yet.
  elements.setElementProperty('Signal', 'signal', { value: '' });
  elements.setElementProperty('Error', 'error', { errorCode: '1', errorMessage: '' });
  // The address isn't stored on its own here, so it has to be compared with the one inside the old
  // `params`.
  elements.setElementProperty('Http', 'httpTask', { method: 'post', url: 'https://a.example/?b=1,2' });
  elements.setElementProperty('Timer', 'timer', { timerType: BpmnTimerType.Cycle, enabled: true });
  elements.setElementProperty('Pool', 'process', { name: 'Shop', isExecutable: true });
  elements.setElementProperty('Definitions', 'definition', ' ');
  elements.setCustomProperty('External', 'payload', 'p');
  // Row 3 is the empty one behind the three properties; a blank name doesn't create a property.
  elements.setCustomPropertyName('External', 3, ' ');
  elements.setUserTaskFormFieldProperty('User', 'Name', { hint: 'Full', multiple: false });
  // Name is already the first field.
  elements.moveUserTaskFormField('User', 'Name', 'up');
  expect(model.canUndo()).toBe(false);
  expect(model.canRedo()).toBe(true);
});

// `error` is a part of the message. Ids of messages and of drawn shapes count as taken too. Choice
// index 2 is past the last one and is reported as number 3, counted from one.
test.each<[name: string, write: (elements: Elements) => void, error: string]>([
  ['the id of a message', (e) => e.setElementProperty('Task', 'id', 'Own'), "The id 'Own' is already used in this diagram."],
  ['the id of a shape for the process', (e) => e.setElementProperty('Pool', 'process', { id: 'Task_di' }), 'already used'],
  ['an id with blanks', (e) => e.setElementProperty('Task', 'id', 'a b'), "'a b' can't be an id"],
  ['a message for a plain task', (e) => e.setElementProperty('Task', 'message', 'Ask'), 'Expected BpmnElement to be of type'],
  [
    'a repetition for an event that has no timer',
    (e) => e.setElementProperty('Start', 'timer', { timerType: BpmnTimerType.Cycle }),
    "of type '*/Timer'",
  ],
  ['an unknown form field', (e) => e.setUserTaskFormFieldProperty('User', 'X', {}), 'No form field found with ID X on UserTaskID User'],
  ['an unknown choice', (e) => e.deleteEnumValueFromFormField('User', 'Size', 2), 'has no choice number 3'],
])('%s is refused, and the diagram stays usable', async (_name, write, error) => {
  const { model, elements, readXml } = await openProperties();
  const before = await readXml();
  expect(() => write(elements)).toThrow(error);
  // A refused write may leave neither altered text nor a step, whether it fails before the first
  // change or in the middle.
  expect(await readXml()).toBe(before);
  expect(model.canUndo()).toBe(false);
  // An ordinary edit follows to show that the refusal hasn't blocked later commands.
  elements.setElementProperty('Task', 'name', 'Pack');
  expect(elements.getById('pack')).toMatchObject({ name: 'Pack' });
});

test('a process follows the name of its pool until it has one of its own', async () => {
  const { model, elements, readSavedXml } = await openProperties();
  // Pool and process are both called Shop at first, so the process is renamed with the pool.
  // Renaming also turns the pool's id into `store`.
  elements.setElementProperty('Pool', 'name', 'Store');
  expect(await readSavedXml()).toContain('<process id="Process" name="Store"');
  // From here the process has its own name, which Market must not replace.
  elements.setElementProperty('store', 'process', { name: 'Sell' });
  elements.setBackgroundColor('store', '#ffcdd2');
  elements.setElementProperty('store', 'name', 'Market');
  expect(await readSavedXml()).toContain('<process id="Process" name="Sell"');
  // The steps are taken back one after another until both are named Shop again.
  while (model.canUndo()) model.undo();
  expect(elements.getByType(BpmnElementKind.Participant)).toMatchObject([{ id: 'Pool', name: 'Shop', process: { name: 'Shop' } }]);
});

// In the second row the new pool takes over the process that is already there, so the process
// keeps Sell and doesn't follow the pool's name.
test.each([
  ['a diagram with pools', diagram, 'Pool 2', 'Pool 2'],
  ['a process without a pool', buildDiagram({ process: 'name="Sell"' }), 'Pool 2', 'Sell'],
])('a pool that is added to %s has a process that can be executed', async (_name, xml, name, processName) => {
  const { model, adapter } = await openDiagram(xml);
  const shape = adapter.getModelerComponentByName<ElementFactory>('elementFactory').createParticipantShape();
  const pool = adapter.getModeling().createShape(shape, { x: 400, y: 900 }, adapter.getCanvas().getRootElement() as Parent);
  model.elements.setElementProperty(pool.id, 'name', name);
  // The id comes from the name again, without its blank and with a small first letter.
  expect(model.elements.getById('pool2')).toMatchObject({ name, process: { name: processName, isExecutable: true } });
  expect(await adapter.getXml()).toContain(`name="${processName}" isExecutable="true"`);
});

test('a copied form field keeps what other programs wrote into it', async () => {
  const { halvek, model, elements } = await openProperties();
  // The commands take their arguments as one array that begins with the model and the id of the
  // task.
  const run = (command: string, ...args: unknown[]) =>
    halvek.commands.executeCommand(`bpmn.formField.${command}`, [model, 'User', ...args]);
  const copyAndPaste = (fieldId: string) => {
    run('copy', fieldId);
    // Pastes behind field 0, so the copy is read at index 1. The fields are read before the undo,
    // which takes the copy away again so that the next call starts from the same form.
    run('paste', 0);
    const { formFields } = elements.getById('User') as BpmnElementOf<BpmnElementKind.UserTask>;
    model.undo();
    return formFields![1];
  };
  // The copy needs an id of its own and must not repeat Name or Size.
  const id = expect.stringMatching(/^FormField_\w{8}$/);
  expect(copyAndPaste('Name')).toMatchObject({ id, label: 'Name', parsedCustomForm: { foreign: 1, hint: 'Full' } });
  expect(copyAndPaste('Size')).toMatchObject({
    id,
    values: [
      { key: 's', value: 'Small' },
      { key: 'l', value: 'Large' },
    ],
  });
  // Copying makes no step and pasting makes one, which the undo in each call took back.
  expect(model.canUndo()).toBe(false);
});

test('a copied user task keeps the configuration of its form', async () => {
  const { model, elements } = await openProperties();
  const { bpmnComponentAdapter: adapter } = model;
  model.selection.selectElement('User');
  // The copy becomes text and is parsed back, as when it passes through the system's clipboard, so
  // the JSON configuration must survive being written and read.
  const text = adapter.copySelectedElements()!;
  const [pool] = adapter.getElementRegistry().filter(({ id }) => id === 'Pool');
  adapter.getClipboard().set(readClipboardText(adapter.getModdle(), text));
  adapter.getModelerComponentByName<CopyPaste>('copyPaste').paste({ element: pool, point: { x: 2000, y: 300 } } as never);
  const tasks = elements.getAllElements().filter(({ type }) => type === BpmnElementKind.UserTask);
  expect(tasks).toHaveLength(2);
  for (const task of tasks)
    expect(task).toMatchObject({ formFields: [{ parsedCustomForm: { foreign: 1, hint: 'Full' } }, { id: 'Size' }] });
});

test('what belongs together is read under one name', async () => {
  const { elements } = await openProperties();
  const read = (id: string, property: string) => elements.getElementPropertyValue(id, property);
  // Http has just the old `params`; the body is taken out of it.
  expect(read('Http', 'httpServiceTask')).toMatchObject({ serviceTaskType: 'http', method: 'post', body: '{"c": 1}' });
  expect(read('External', 'externalServiceTask')).toMatchObject({ topic: 't', payload: 'p' });
  expect(read('Escalation', 'escalationEvent')).toEqual({ name: 'Late', escalationCode: '2' });
  // The name belongs to the escalation, and the event itself has none.
  expect(read('Escalation', 'name')).toBeUndefined();
  expect(read('Timer', 'timer')).toEqual({ timerType: 'timeCycle', timerDefinition: 'R/P1D', enabled: true });
  expect(read('Note', 'textAnnotation')).toBe('Old');
  // What an element doesn't have is read as undefined, whereas writing a timer to an event without
  // one throws.
  expect(read('Task', 'timer')).toBeUndefined();
  expect(read('Rule', 'camunda:topic')).toBeUndefined();
});
