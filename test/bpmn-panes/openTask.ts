import '../../components/styles/tokens.css';
import '../../components/styles/workbench.css';
import { beforeAll } from 'vitest';
import { openDiagram } from '../bpmn-editor/openDiagram';

// large, and loaded piece by piece here: that may take longer than a test
beforeAll(async () => {
  await import('../../components/code-editor/createWidget');
});

/** A window with a diagram of one task, which is selected and has its panes beside it. */
export async function openTask(kind: string, extensions: string, attributes = '') {
  const diagram = await openDiagram(`<?xml version="1.0" encoding="UTF-8"?>
<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI"
    xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" xmlns:camunda="http://camunda.org/schema/1.0/bpmn" id="Definitions_1">
  <process id="Process_1">
    <${kind} id="Task_1" name="Task" ${attributes}><extensionElements>${extensions}</extensionElements></${kind}>
  </process>
  <bpmndi:BPMNDiagram id="Diagram_1"><bpmndi:BPMNPlane id="Plane_1" bpmnElement="Process_1">
    <bpmndi:BPMNShape id="Task_1_di" bpmnElement="Task_1"><dc:Bounds x="200" y="80" width="100" height="80"/></bpmndi:BPMNShape>
  </bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</definitions>`);
  diagram.halvek.panes.showPaneArea('right');
  diagram.model.selection.selectElement('Task_1');
  return diagram;
}
