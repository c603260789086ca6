/**
 * Builds a BPMN file as text with one flow and three drawn elements, for tests that need a small
 * known diagram. Each slot is empty unless given and is inserted unescaped, so its text must be
 * valid XML at that place. Task_2 has no flow, which leaves it free to be extended.
 */
interface Diagram {
  /** Attributes of the first element. */
  root?: string;
  /** Above the first element. */
  prolog?: string;
  process?: string;
  /**
   * Attributes for Task_1 alone.
   */
  task?: string;
  /**
   * Stands before `incoming`, where the BPMN schema expects documentation and extension elements.
   */
  taskContent?: string;
  /**
   * Follows Flow_1 and gets no shape, as the drawn part is fixed.
   */
  processContent?: string;
}

/** Start, one task and end, in the handwriting of another program. */
export const buildDiagram = ({ root = '', prolog = '', process = '', task = '', taskContent = '', processContent = '' }: Diagram = {}) =>
  `<?xml version="1.0" encoding="UTF-8"?>
${prolog}<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI"
    xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" xmlns:di="http://www.omg.org/spec/DD/20100524/DI" id="Definitions_1" ${root}>
  <process id="Process_1" isExecutable="true" ${process}>
    <startEvent id="Start_1"><outgoing>Flow_1</outgoing></startEvent>
    <task id="Task_1" name="Pack" ${task}>${taskContent}<incoming>Flow_1</incoming></task>
    <task id="Task_2" name="Send"></task>
    <sequenceFlow id="Flow_1" sourceRef="Start_1" targetRef="Task_1"/>
    ${processContent}
  </process>
  <bpmndi:BPMNDiagram id="Diagram_1">
    <bpmndi:BPMNPlane id="Plane_1" bpmnElement="Process_1">
      <bpmndi:BPMNShape id="Start_1_di" bpmnElement="Start_1"><dc:Bounds x="100" y="102" width="36" height="36"/></bpmndi:BPMNShape>
      <bpmndi:BPMNShape id="Task_1_di" bpmnElement="Task_1"><dc:Bounds x="200" y="80" width="100" height="80"/></bpmndi:BPMNShape>
      <bpmndi:BPMNShape id="Task_2_di" bpmnElement="Task_2"><dc:Bounds x="360" y="80" width="100" height="80"/></bpmndi:BPMNShape>
      <bpmndi:BPMNEdge id="Flow_1_di" bpmnElement="Flow_1"><di:waypoint x="136" y="120"/><di:waypoint x="200" y="120"/></bpmndi:BPMNEdge>
    </bpmndi:BPMNPlane>
  </bpmndi:BPMNDiagram>
</definitions>
`;
