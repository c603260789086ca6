/*
 * Checks how the selects in the panes of a single task change its custom properties, and which
 * panes and texts follow from them. Each test opens a task with openTask, chooses options by pane
 * title, and compares all custom properties at once, so that leftovers of a former choice are
 * noticed too.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { BpmnDocumentModel } from '../../extensions/bpmn-editor/document/BpmnDocumentModel';
import { openTask } from './openTask';

const readProperties = ({ elements }: BpmnDocumentModel) =>
  Object.fromEntries((elements.getCustomProperties('Task_1') ?? []).map(({ name, value }) => [name, value]));

/** What a pane's select shows. */
const getChoice = (paneTitle: string) =>
  [...document.querySelectorAll('.pane')]
    .find((pane) => pane.querySelector('.pane-header__title')?.textContent === paneTitle)
    ?.querySelector('.select__control');

async function choose(paneTitle: string, option: string) {
  // The pane may be drawn late or anew after the previous choice, so its select is awaited before
  // the click.
  await expect.poll(() => getChoice(paneTitle)).toBeTruthy();
  await userEvent.click(getChoice(paneTitle)!);
  await userEvent.click(page.getByRole('option', { name: option, exact: true }));
}

test('a custom form keeps the property under which the diagram names it', async () => {
  const { model } = await openTask(
    'userTask',
    '<camunda:properties><camunda:property name="preferredControl" value="approval"/></camunda:properties>',
  );
  await expect.poll(() => getChoice('Form Display')?.textContent).toContain('Custom Form');
  const name = page.getByRole('textbox', { name: 'Custom Form', exact: true });
  await expect.element(name).toBeInTheDocument();
  (name.element() as HTMLElement).focus();
  await userEvent.keyboard('{End}s ');
  // 'approval' plus the typed 's ' is stored as 'approvals', without the blank and still under
  // preferredControl.
  await expect.poll(() => readProperties(model)).toEqual({ preferredControl: 'approvals' });
  await choose('Form Display', 'Dynamic Form');
  await expect.poll(() => readProperties(model)).toEqual({});
  await choose('Form Display', 'Custom Form');
  // Dynamic Form had removed the old property, so the new choice starts under customForm with an
  // empty name.
  await expect.poll(() => readProperties(model)).toEqual({ customForm: '' });
  await expect.element(name).toBeInTheDocument();
  model.undo();
  await expect.poll(() => getChoice('Form Display')?.textContent).toContain('Dynamic Form');
});

test('a service task takes the types of other extensions, and shows what belongs to each', async () => {
  const { halvek, model } = await openTask('serviceTask', '', 'camunda:type="external"');
  // The type is registered after the diagram was opened, and the select must offer it nonetheless.
  halvek.commands.executeCommand('bpmn.externalTasks.registerCustomType', [{ type: 'mail', label: 'Send Mail' }]);
  await expect.element(page.getByText('External Service Task')).toBeVisible();
  await choose('Service Task', 'Send Mail');
  await expect.element(page.getByText('External Service Task')).not.toBeInTheDocument();
  expect(readProperties(model)).toEqual({ 'quarrow.externalTask.customType': 'mail' });
  await choose('Service Task', 'HTTP Service Task');
  await expect.element(page.getByText('Authorization')).toBeVisible();
  // The change takes away the custom type and sets both HTTP properties in one step, as the single
  // undo below shows.
  expect(readProperties(model)).toEqual({ module: 'HttpClient', method: 'get' });
  model.undo();
  await expect.poll(() => getChoice('Service Task')?.textContent).toBe('Send Mail');
});
