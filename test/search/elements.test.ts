/*
 * Parses one BPMN document with getElementsFromXml and checks the flat list of elements that comes
 * back. The table takes the elements one at a time and looks at what was gathered for each: its
 * place in the nesting, its references, and the values read from child tags. The second test looks
 * at the list as a whole, at its order and at what is left out, and at input that cannot be
 * parsed. The tests share the same text and keep no state between them.
 */
import { expect, test } from 'vitest';
import { getElementsFromXml } from '../../workers/getElementsFromXml';

/**
 * Several details are there to be told apart: a pool without a process, a topic on a task that is
 * not external, a timer with both a cycle and a duration, documentation in two pieces, and
 * subprocesses inside each other.
 */
const xml = `<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI"
    xmlns:camunda="http://camunda.org/schema/1.0/bpmn" id="Definitions_1">
  <collaboration id="Pools"><participant id="Pool" processRef="Buying"/><participant id="Empty_Pool"/></collaboration>
  <process id="Buying" name="Purchase" camunda:versionTag="2">
    <laneSet id="Lanes"><lane id="Lane"><childLaneSet id="Inner_Lanes"/></lane></laneSet>
    <startEvent id="Start"/>
    <serviceTask id="Check" name="Check stock" camunda:type="external" camunda:topic="stock">
      <documentation>Ask the</documentation><documentation>warehouse</documentation>
      <extensionElements><camunda:properties><camunda:property name="payload" value="{}"/></camunda:properties></extensionElements>
    </serviceTask>
    <serviceTask id="Own" camunda:topic="stock"/>
    <sequenceFlow id="Flow" sourceRef="Start" targetRef="Check"/>
    <subProcess id="Outer">
      <subProcess id="Inner"><startEvent id="Inner_Start"/></subProcess>
      <boundaryEvent id="Late" attachedToRef="Inner"><timerEventDefinition id="Timer">
        <timeCycle>R/PT1H</timeCycle><timeDuration>PT2H</timeDuration>
      </timerEventDefinition></boundaryEvent>
      <endEvent id="Failed"><errorEventDefinition id="Failure" errorRef="Error_1"/></endEvent>
    </subProcess>
  </process>
  <error id="Error_1" name="Sold out" errorCode="404" camunda:errorMessage="none left"/>
  <bpmndi:BPMNDiagram><bpmndi:BPMNPlane bpmnElement="Pools"><bpmndi:BPMNShape bpmnElement="Check"/></bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</definitions>`;

/**
 * An element directly in the process carries just these ids. Deeper ones also name the nearest
 * subprocess around them, so Inner_Start belongs to Inner and not to Outer.
 */
const inBuying = { definitionId: 'Definitions_1', processId: 'Buying', isSelectable: false };
const inOuter = { ...inBuying, embeddedProcessModelId: 'Outer' };

test.each<[id: string, record: object]>([
  ['Definitions_1', { type: 'bpmn:Definitions', metadata: { definitionId: 'Definitions_1', isSelectable: true } }],
  [
    'Pool',
    { metadata: { ...inBuying, processName: 'Purchase' }, references: [{ id: 'Buying', propertyName: 'processRef', version: '2' }] },
  ],
  ['Empty_Pool', { metadata: { definitionId: 'Definitions_1', isSelectable: false } }],
  ['Start', { type: 'bpmn:StartEvent', metadata: inBuying }],
  ['Inner_Start', { metadata: { ...inBuying, embeddedProcessModelId: 'Inner' } }],
  [
    'Check',
    {
      name: 'Check stock',
      documentation: 'Ask the\nwarehouse',
      topic: 'stock',
      extensions: [{ type: 'camunda:property', name: 'payload', value: '{}' }],
      metadata: { ...inBuying, isSelectable: true },
    },
  ],
  ['Timer', { timerType: 'duration', timerDefinition: 'PT2H', metadata: { ...inOuter, flowNodeId: 'Late' } }],
  ['Late', { eventDefinitions: [{ id: 'Timer' }] }],
  ['Failed', { references: [{ id: 'Error_1', propertyName: 'errorRef', errorCode: '404', errorMessage: 'none left' }] }],
  ['Outer', { references: [{ id: 'Inner', propertyName: 'attachedToRef' }] }],
  [
    'Buying',
    {
      references: [
        { id: 'Start', propertyName: 'sourceRef' },
        { id: 'Check', propertyName: 'targetRef' },
      ],
    },
  ],
  ['Error_1', { metadata: { errorCode: '404', errorMessage: 'none left' } }],
])('what is known of %s', async (id, record) => {
  const elements = await getElementsFromXml(xml);
  // Comparing with an array of one record also proves that the id occurs exactly once.
  // toMatchObject ignores further properties, so a row names only what it is about. For Timer that
  // is the duration PT2H, which wins over the cycle R/PT1H.
  expect(elements.filter((element) => element.id === id)).toMatchObject([record]);
});

test('only what has a place of its own is listed, and what does not apply is missing', async () => {
  const elements = await getElementsFromXml(xml);
  // Lanes follow the flow elements although they come first in the text. The nested Inner_Lanes
  // and the shapes of the diagram are not listed.
  expect(elements.map(({ id }) => id).join(' ')).toBe(
    'Definitions_1 Pools Pool Empty_Pool Buying Start Check Own Flow Outer Inner Inner_Start Late Timer Failed Failure Lanes Lane Error_1',
  );
  // Own has a topic but not the type "external", so no topic is reported for it.
  expect(elements.find(({ id }) => id === 'Own')).toEqual({ type: 'bpmn:ServiceTask', id: 'Own', metadata: inBuying });
  await expect(getElementsFromXml('<definitions>')).rejects.toThrow();
});
