/*
 * Runs modeling commands on small BPMN processes and checks the XML they lead to. Each row of the
 * table gives the content of a process, a function that builds a command for the element X, and
 * the XML expected afterwards. The single test body loads the diagram, runs the command, compares,
 * undoes once and expects the first XML back. A command that leaves traces behind or needs several
 * undo steps therefore fails.
 */
import { expect, test } from 'vitest';
import {
  type BpmnCommandDescriptor,
  BpmnCommandFactory as commands,
} from '../../extensions/bpmn-editor/shared/commands/BpmnCommandFactory';
import { BpmnTimerType } from '../../extensions/bpmn-editor/shared/elements/BpmnElement';
import { openDiagram } from './openDiagram';

/**
 * Serves both as input and as expected output, so spacing and order have to be just what the XML
 * writer produces.
 */
const camundaProperties = (...properties: [name: string, value: string][]) =>
  `<extensionElements><camunda:properties>${properties
    .map(([name, value]) => `<camunda:property name="${name}" value="${value}" />`)
    .join('')}</camunda:properties></extensionElements>`;

/** Elements stand beside each other; those of the same kind of event share what they refer to. */
function buildProcess(content: string, rootElements = ''): string {
  // Finds elements whose id comes right after the tag name and keeps those whose name ends in
  // task, event or activity. Parts such as timerEventDefinition end otherwise and get no shape.
  // With two hits, X stands at x 0 and Y at 150.
  const ids = [...content.matchAll(/<(\w+) id="(\w+)"/g)].filter(([, name]) => /(task|event|activity)$/i.test(name!));
  const shapes = ids.map(([, , id], index) => {
    const bounds = `<dc:Bounds x="${index * 150}" y="0" width="100" height="80" />`;
    return `<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}">${bounds}</bpmndi:BPMNShape>`;
  });
  return `<?xml version="1.0" encoding="UTF-8"?>
<definitions id="D" xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI"
 xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" xmlns:camunda="http://camunda.org/schema/1.0/bpmn">
 ${rootElements}<process id="P">${content}</process>
 <bpmndi:BPMNDiagram id="DD"><bpmndi:BPMNPlane id="PP" bpmnElement="P">${shapes.join('')}</bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</definitions>`;
}

const message = '<messageEventDefinition messageRef="M" />';
const paid = '<message id="M" name="Paid" />';
const formData = '<camunda:formData><camunda:formField id="f" /></camunda:formData>';
const timer = (content: string) => `<startEvent id="X">${content}</startEvent>`;
/**
 * Matches an element with a generated id. For 'message' that is the id Message_ followed by eight
 * word characters, with the name Late.
 */
const newId = (kind: string) =>
  expect.stringMatching(new RegExp(`<${kind} id="${kind[0]!.toUpperCase()}${kind.slice(1)}_\\w{8}" name="Late" />`));

/**
 * A parameter of type never can be passed on to a command of whatever element type, so the rows
 * need no casts for it.
 */
type Build = (element: never) => BpmnCommandDescriptor;

// A message that only X uses is renamed in place, but once Y refers to it too, X gets a new one.
// Removing or emptying the last custom property also removes the elements that wrapped it, except
// for extensionElements where a form still needs it.
test.each<[name: string, content: string, build: Build, expected: unknown, rootElements?: string]>([
  [
    'the first custom property',
    '<task id="X" />',
    (x) => commands.createCustomProperty(x, { name: 'a', value: '1' }),
    expect.stringContaining(`<task id="X">${camundaProperties(['a', '1'])}</task>`),
  ],
  [
    'emptying the last custom property',
    `<task id="X">${camundaProperties(['a', '1'])}</task>`,
    (x) => commands.updateCustomProperty(x, 0, { name: 'a', value: '' }),
    expect.stringContaining('<task id="X" />'),
  ],
  [
    'deleting the last custom property beside a form',
    `<userTask id="X">${camundaProperties(['a', '1']).replace('</ext', `${formData}</ext`)}</userTask>`,
    (x) => commands.deleteCustomProperty(x, 0),
    expect.stringContaining(`<extensionElements>${formData}</extensionElements>`),
  ],
  [
    'the first name of an event',
    '<startEvent id="X" />',
    (element) => ({ cmd: 'element.updateLabel', context: { element, newLabel: 'Go' } }) as never,
    expect.stringContaining('name="Go"'),
  ],
  [
    'a message of its own',
    `<startEvent id="X">${message}</startEvent>`,
    (x) => commands.updateOrCreateMessage(x, 'Late'),
    expect.stringContaining('<message id="M" name="Late" />'),
    paid,
  ],
  [
    'a message that others use',
    `<startEvent id="X">${message}</startEvent><receiveTask id="Y" messageRef="M" />`,
    (x) => commands.updateOrCreateMessage(x, 'Late'),
    newId('message'),
    paid,
  ],
  [
    'the same message again',
    `<startEvent id="X">${message}</startEvent><receiveTask id="Y" messageRef="M" />`,
    (x) => commands.updateOrCreateMessage(x, 'Paid'),
    expect.stringContaining(`<startEvent id="X">${message}`),
    paid,
  ],
  [
    'clearing an escalation',
    '<endEvent id="X"><escalationEventDefinition escalationRef="E" /></endEvent>',
    (x) => commands.updateEscalationEvent(x, '', ''),
    expect.not.stringMatching(/<escalation |escalationRef/),
    '<escalation id="E" name="Overdue" />',
  ],
  [
    'a cycle that becomes a date',
    timer(`${camundaProperties(['enabled', 'true'])}<timerEventDefinition><timeCycle>R1</timeCycle></timerEventDefinition>`),
    (x) => commands.updateOrCreateTimer(x, BpmnTimerType.Date, '2027'),
    expect.stringMatching(/<startEvent id="X"><timerEventDefinition><timeDate[^>]*>2027<\/timeDate><\/timerEventDefinition>/),
  ],
  [
    'two properties of a call activity at once',
    '<callActivity id="X" />',
    (x) => commands.updateOrCreateCallActivity(x, 'Pay', 'Start', '{}'),
    expect.stringContaining(`<callActivity id="X" calledElement="Pay">${camundaProperties(['startEventId', 'Start'], ['payload', '{}'])}`),
  ],
  [
    'a blank payload',
    `<businessRuleTask id="X">${camundaProperties(['payload', '{}'])}</businessRuleTask>`,
    (x) => commands.updateBusinessRuleTask(x, 't', ' '),
    expect.stringContaining('<businessRuleTask id="X" camunda:topic="t" />'),
  ],
  [
    'several commands at once',
    '<scriptTask id="X" />',
    (x) =>
      commands.executeMultipleCommands([
        commands.updateOrCreateScript(x, 'a'),
        [commands.createCustomProperty(x, { name: 'a', value: '1' })],
      ]),
    expect.stringContaining(`<scriptTask id="X">${camundaProperties(['a', '1'])}<script>a</script></scriptTask>`),
  ],
])('%s is written, and taken back in one step', async (_name, content, build, expected, rootElements) => {
  const { adapter, find } = await openDiagram(buildProcess(content, rootElements));
  // White space between tags is dropped, so the expectations do not depend on how the XML is
  // indented.
  const readXml = async () => (await adapter.getXml()).replace(/>\s+</g, '><');
  // Taken from the adapter and not from the input text, which may be formatted differently from
  // what the adapter writes.
  const before = await readXml();
  const { cmd, context } = build(find('X') as never);
  adapter.getCommandStack().execute(cmd, context);
  expect(await readXml()).toEqual(expected);
  // A command that sets what is already there, such as the same message name, may leave nothing to
  // undo.
  if (adapter.canUndo()) adapter.undo();
  expect(await readXml()).toBe(before);
  // After a single undo nothing may be left on the stack. For executeMultipleCommands this shows
  // that its commands, including those in the nested list, count as one step.
  expect(adapter.canUndo()).toBe(false);
});
