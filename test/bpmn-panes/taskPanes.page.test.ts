import '../../components/styles/tokens.css';
import '../../components/styles/workbench.css';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openDiagram } from '../bpmn-editor/openDiagram';

const buildTask = (kind: string, properties: Record<string, string>, attributes = '') => `<?xml version="1.0" encoding="UTF-8"?>
<definitions xmlns="http://www.omg.org/spec/BPMN/20100524/MODEL" xmlns:bpmndi="http://www.omg.org/spec/BPMN/20100524/DI"
    xmlns:dc="http://www.omg.org/spec/DD/20100524/DC" xmlns:camunda="http://camunda.org/schema/1.0/bpmn" id="Definitions_1">
  <process id="Process_1"><${kind} id="Task_1" name="Task" ${attributes}><extensionElements><camunda:properties>
    ${Object.entries(properties).map(([name, value]) => `<camunda:property name="${name}" value="${value}"/>`)}
  </camunda:properties></extensionElements></${kind}></process>
  <bpmndi:BPMNDiagram id="Diagram_1"><bpmndi:BPMNPlane id="Plane_1" bpmnElement="Process_1">
    <bpmndi:BPMNShape id="Task_1_di" bpmnElement="Task_1"><dc:Bounds x="200" y="80" width="100" height="80"/></bpmndi:BPMNShape>
  </bpmndi:BPMNPlane></bpmndi:BPMNDiagram>
</definitions>`;

async function openTask(...task: Parameters<typeof buildTask>) {
  const diagram = await openDiagram(buildTask(...task));
  diagram.halvek.panes.showPaneArea('right');
  diagram.model.selection.selectElement('Task_1');
  const readProperties = () =>
    Object.fromEntries((diagram.model.elements.getCustomProperties('Task_1') ?? []).map(({ name, value }) => [name, value]));
  return { ...diagram, readProperties };
}

const getPane = (title: string) => page.getByText(title, { exact: true }).element().closest<HTMLElement>('.pane')!;
const getChoice = (title: string) => getPane(title).querySelector('.select__control');

async function choose(title: string, option: string) {
  await userEvent.click(getChoice(title)!);
  await userEvent.click(page.getByRole('option', { name: option, exact: true }));
}

test('a custom form keeps the property under which the diagram names it', async () => {
  const { model, readProperties } = await openTask('userTask', { preferredControl: 'approval' });
  await expect.poll(() => getChoice('Form Display')?.textContent).toContain('Custom Form');
  const name = page.getByRole('textbox', { name: 'Custom Form', exact: true });
  await expect.element(name).toBeInTheDocument();
  await userEvent.click(name.element().closest('.one-line-editor')!);
  await userEvent.keyboard('{End}s ');
  await expect.poll(readProperties).toEqual({ preferredControl: 'approvals' });
  await choose('Form Display', 'Dynamic Form');
  await expect.poll(readProperties).toEqual({});
  await choose('Form Display', 'Custom Form');
  await expect.poll(readProperties).toEqual({ customForm: '' });
  model.undo();
  await expect.poll(() => getChoice('Form Display')?.textContent).toContain('Dynamic Form');
});

test('a service task takes the types of other extensions, and shows what belongs to each', async () => {
  const { halvek, model, readProperties } = await openTask('serviceTask', {}, 'camunda:type="external"');
  halvek.commands.executeCommand('bpmn.externalTasks.registerCustomType', [{ type: 'mail', label: 'Send Mail' }]);
  await expect.element(page.getByText('External Service Task')).toBeVisible();
  await choose('Service Task', 'Send Mail');
  await expect.element(page.getByText('External Service Task')).not.toBeInTheDocument();
  expect(readProperties()).toEqual({ 'quarrow.externalTask.customType': 'mail' });
  await choose('Service Task', 'HTTP Service Task');
  await expect.element(page.getByText('Authorization')).toBeVisible();
  expect(readProperties()).toEqual({ module: 'HttpClient', method: 'get' });
  model.undo();
  await expect.poll(() => getChoice('Service Task')?.textContent).toBe('Send Mail');
});
