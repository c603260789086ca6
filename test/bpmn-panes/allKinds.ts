/*
 * Builds the XML of one large diagram that shows the kinds of BPMN elements side by side, for
 * tests that need an example of each. The names come from three lists, the events straight from
 * the keys of `BpmnElementKind`, and serve as ids too. `buildNode` turns a name into its tag,
 * helped by `tags` and `contents` where the name alone is not enough, and the shapes are laid out
 * in a grid in the same order.
 */
import { BpmnElementKind as Kind } from '../../extensions/bpmn-editor/shared/elements/BpmnElementKind';

type KindName = keyof typeof Kind;

/**
 * Only names whose tag is not the name with a small first letter. An entry may carry attributes
 * after the tag; `buildNode` cuts them off for the closing tag.
 */
const tags: Partial<Record<KindName, string>> = {
  EventBasedGateway: 'eventBasedGateway',
  EventSubprocess: 'subProcess triggeredByEvent="true"',
  ExternalServiceTask: 'serviceTask camunda:type="external"',
  HttpServiceTask: 'serviceTask',
  Subprocess: 'subProcess',
  UntypedTask: 'task',
};

/**
 * An HTTP task is an ordinary service task apart from its `module` property. The loop entries are
 * spread over three tasks, so that a plain loop, a sequential and a parallel one occur.
 */
const contents: Partial<Record<KindName, string>> = {
  HttpServiceTask:
    '<extensionElements><camunda:properties><camunda:property name="module" value="HttpClient"/><camunda:property name="method" value="get"/></camunda:properties></extensionElements>',
  UserTask:
    '<dataInputAssociation id="DataInputAssociation"><sourceRef>DataObject</sourceRef></dataInputAssociation><dataOutputAssociation id="DataOutputAssociation"><targetRef>DataObject</targetRef></dataOutputAssociation>',
  ManualTask: '<standardLoopCharacteristics/>',
  ReceiveTask: '<multiInstanceLoopCharacteristics isSequential="true"/>',
  ScriptTask: '<multiInstanceLoopCharacteristics/>',
};

const activities: KindName[] = [
  'UserTask',
  'UntypedTask',
  'ManualTask',
  'ReceiveTask',
  'SendTask',
  'ScriptTask',
  'CallActivity',
  'ServiceTask',
  'ExternalServiceTask',
  'HttpServiceTask',
  'BusinessRuleTask',
  'Subprocess',
  'EventSubprocess',
  'Transaction',
];
const gateways: KindName[] = ['ExclusiveGateway', 'ParallelGateway', 'InclusiveGateway', 'ComplexGateway', 'EventBasedGateway'];
/**
 * A new kind whose name ends in `Event` joins the diagram by itself. Activities and gateways have
 * to be added to their lists by hand.
 */
const events = (Object.keys(Kind) as KindName[]).filter((name) => name.endsWith('Event'));

/** A diagram with an element of every kind that can be drawn: each has the name of its kind as id. */
export function buildAllKinds(): string {
  // The order decides the place in the grid of ten columns: index 12 lands at x 180 + 2 × 140 =
  // 460 and y 100 + 1 × 120 = 220.
  const nodes = [...activities, ...gateways, ...events];
  return `<?xml version="1.0" encoding="UTF-8"?>
<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI" xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" xmlns:di="http://www.omg.org/spec/DD/20100524/DI" xmlns:camunda="http://camunda.org/schema/1.0/bpmn" id="Definitions_1" targetNamespace="http://bpmn.io/schema/bpmn">
  <collaboration id="Collaboration_1">
    <participant id="Participant" name="Shop" processRef="Process_1"/>
    <participant id="CollapsedPool" name="Customer"/>
    <messageFlow id="MessageFlow" sourceRef="SendTask" targetRef="CollapsedPool"/>
  </collaboration>
  <process id="Process_1" isExecutable="true">
    ${nodes.map(buildNode).join('\n    ')}
    <dataObjectReference id="DataObject" dataObjectRef="Data_1"/><dataObject id="Data_1"/>
    <dataStoreReference id="DataStore"/>
    <sequenceFlow id="SequenceFlow" sourceRef="UserTask" targetRef="UntypedTask"/>
    <sequenceFlow id="ConditionalFlow" sourceRef="ExclusiveGateway" targetRef="UntypedTask"/>
    <sequenceFlow id="DefaultFlow" sourceRef="ExclusiveGateway" targetRef="ManualTask"/>
    <textAnnotation id="TextAnnotation"><text>Note</text></textAnnotation>
    <group id="Group" categoryValueRef="CategoryValue_1"/>
  </process>
  <category id="Category_1"><categoryValue id="CategoryValue_1" value="Area"/></category>
  <bpmndi:BPMNDiagram id="Diagram_1">
    <bpmndi:BPMNPlane id="Plane_1" bpmnElement="Collaboration_1">
      ${shape('Participant', 100, 60, 1500, 900, 'isHorizontal="true"')}
      ${shape('CollapsedPool', 100, 1000, 600, 60, 'isHorizontal="true"')}
      ${nodes.map((name, index) => shape(name, 180 + (index % 10) * 140, 100 + Math.floor(index / 10) * 120, ...getSize(name))).join('\n      ')}
      ${shape('DataObject', 180, 840, 36, 50)}
      ${shape('DataStore', 320, 840, 50, 50)}
      ${shape('TextAnnotation', 460, 840, 100, 30)}
      ${shape('Group', 600, 840, 100, 80)}
      ${['SequenceFlow', 'ConditionalFlow', 'DefaultFlow', 'MessageFlow', 'DataInputAssociation', 'DataOutputAssociation'].map(edge).join('\n      ')}
    </bpmndi:BPMNPlane>
  </bpmndi:BPMNDiagram>
</definitions>
`;
}

function buildNode(name: KindName): string {
  // Splits a name into what triggers the event and its base: `MessageStartEvent` gives `Message`
  // and `StartEvent`. A bare `StartEvent` gives an empty trigger, and a name that is no event
  // leaves `base` undefined.
  const [, definition, base] = /^(\w*?)((?:Start|End|Boundary|Intermediate(?:Catch|Throw)?)Event)$/.exec(name) ?? [];
  if (base) {
    // An `IntermediateEvent` without a trigger is thrown, but one with a trigger, such as
    // `TimerIntermediateEvent`, is caught unless the name says `Throw`.
    const isThrown = base === 'IntermediateThrowEvent' || name === 'IntermediateEvent';
    const tag = base.startsWith('Intermediate') ? (isThrown ? 'intermediateThrowEvent' : 'intermediateCatchEvent') : lowerFirst(base);
    // BPMN calls this tag `compensateEventDefinition`, so lower case alone would not do.
    const kind = definition === 'Compensation' ? 'compensate' : definition?.toLowerCase();
    // Boundary events must name a host. They belong to `UserTask`, though they are drawn in their
    // own cells of the grid.
    const host = base === 'BoundaryEvent' ? ' attachedToRef="UserTask"' : '';
    return `<${tag} id="${name}"${host}>${kind ? `<${kind}EventDefinition id="${name}_1"/>` : ''}</${tag}>`;
  }
  const tag = tags[name] ?? lowerFirst(name);
  // This makes `DefaultFlow` the default and leaves `ConditionalFlow`, from the same gateway, a
  // conditional one.
  const extra = name === 'ExclusiveGateway' ? ' default="DefaultFlow"' : '';
  return `<${tag} id="${name}"${extra}>${contents[name] ?? ''}</${tag.split(' ')[0]}>`;
}

const lowerFirst = (text: string) => text[0]!.toLowerCase() + text.slice(1);

function getSize(name: KindName): [width: number, height: number] {
  if (events.includes(name)) return [36, 36];
  return gateways.includes(name) ? [50, 50] : [100, 80];
}

const shape = (id: string, x: number, y: number, width: number, height: number, attributes = '') =>
  `<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}" ${attributes}><dc:Bounds x="${x}" y="${y}" width="${width}" height="${height}"/></bpmndi:BPMNShape>`;

const edge = (id: string, index: number) =>
  `<bpmndi:BPMNEdge id="${id}_di" bpmnElement="${id}"><di:waypoint x="${800 + index * 30}" y="820"/><di:waypoint x="${800 + index * 30}" y="900"/></bpmndi:BPMNEdge>`;
