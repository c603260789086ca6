/**
 * Builds BPMN XML for tests from the elements of a process and a few positions. The strings go
 * into the XML unchanged, so they must already be well formed and escaped. An id left out of
 * `shapes` and `lines` exists in the process but is not drawn.
 */
interface Parts {
  /** Id → x of a shape of 100 × 80. */
  shapes?: Record<string, number>;
  /** Id → x of the second corner of a line. */
  lines?: Record<string, number>;
  /** Beside the process. */
  definitions?: string;
  /**
   * Id of what the drawing shows: the process by default, or for example a collaboration given in
   * `definitions`.
   */
  plane?: string;
}

/** A diagram with this process. */
export function diagram(process: string, { shapes = {}, lines = {}, definitions = '', plane = 'Process_1' }: Parts = {}): string {
  const drawnShapes = Object.entries(shapes).map(
    ([id, x]) =>
      `<bpmndi:BPMNShape id="${id}_di" bpmnElement="${id}"><dc:Bounds x="${x}" y="100" width="100" height="80"/></bpmndi:BPMNShape>`,
  );
  // Lines run at y 140, the middle of the shapes (100 + 80 / 2).
  const drawnLines = Object.entries(lines).map(
    ([id, x]) =>
      `<bpmndi:BPMNEdge id="${id}_di" bpmnElement="${id}"><di:waypoint x="0" y="140"/><di:waypoint x="${x}" y="140"/></bpmndi:BPMNEdge>`,
  );
  return `<?xml version="1.0" encoding="UTF-8"?>
<bpmn:definitions xmlns:bpmn="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI"
  xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" xmlns:di="http://www.omg.org/spec/DD/20100524/DI"
  xmlns:camunda="http://camunda.org/schema/1.0/bpmn" id="Definitions_1" targetNamespace="http://bpmn.io/schema/bpmn">
  ${definitions}
  <bpmn:process id="Process_1" isExecutable="true">${process}</bpmn:process>
  <bpmndi:BPMNDiagram id="Diagram_1"><bpmndi:BPMNPlane id="Plane_1" bpmnElement="${plane}">
    ${[...drawnShapes, ...drawnLines].join('\n    ')}
  </bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</bpmn:definitions>`;
}
