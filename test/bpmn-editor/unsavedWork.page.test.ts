/*
 * Checks that work survives in moments when it could get lost: while a label is still being typed,
 * after an undo, without a file and after a command that throws. The tests type or move something,
 * then look at the text the editor would save, the file itself or the canvas. `data.current` of
 * the document is the text that outlasts a crash, so it has to follow the typing and also return
 * to the file's text when the edits are gone.
 */
import type { Parent } from 'bpmn-js/lib/model/Types';
import type EventBus from 'diagram-js/lib/core/EventBus';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { newDiagramXml } from '../../extensions/bpmn-editor/newDiagram/newDiagramXml';
import { buildDiagram } from './diagrams';
import { openDiagram, openEditor } from './openDiagram';

test('a label that is still being typed is saved, with an id of its own, and one undo takes both back', async () => {
  const { halvek, typeLabel, save, readFile, model, find } = await openDiagram(buildDiagram());
  await typeLabel('Task_1', 'Check order');
  // The label field is still open here, so saving has to take in the unfinished text first.
  await halvek.commands.executeCommand('std.editor.saveFocusedDocument');
  expect(readFile()).toMatch(/<task id="checkOrder" name="Check order"/);

  // The same name a second time: `checkOrder` is taken, so the id gets the suffix `_2`.
  await typeLabel('Task_2', 'Check order');
  await save();
  expect(readFile()).toMatch(/<task id="checkOrder_2" name="Check order"/);
  model.undo();
  // Found under its old id and with its old name, so one undo reverted both.
  expect(find('Task_2').businessObject.name).toBe('Send');
});

test('a name is typed on after Ctrl+S, behind its last blank, also while others change the diagram', async () => {
  const { find, move, readFile, typeLabel } = await openDiagram(buildDiagram());
  await typeLabel('Task_1', 'Check ');
  await userEvent.keyboard('{Control>}s{/Control}');
  // The file gets the name without the blank at its end, while the open field must keep it, or the
  // result would be `Checkorders`.
  await expect.poll(readFile).toContain('name="Check"');
  move('Task_2');
  await userEvent.keyboard('orders{Enter}');
  expect(find('checkOrders').businessObject.name).toBe('Check orders');
});

test('a crash costs no label that is still being typed, and Escape leaves nothing of it', async () => {
  const xml = buildDiagram();
  const { editorDocument, typeLabel } = await openDiagram(xml);
  await typeLabel('Task_1', 'Check');
  // The draft reaches the document without a save, but some time after the keystroke.
  await expect.poll(() => editorDocument.data.current).toContain('name="Check"');
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => editorDocument.data.current).toBe(xml);
});

test('a click on the element whose label was typed ends the typing and leaves it selected', async () => {
  const { adapter, typeLabel, model } = await openDiagram(buildDiagram());
  await typeLabel('Start_1', 'Order received');
  await userEvent.click(adapter.getElementRegistry().getGraphics('Start_1'));
  // The rename changes the id as well, so the selection has to follow the element from `Start_1`
  // to `orderReceived`.
  expect(model.selection.getOnlyElementOrNull()).toMatchObject({ id: 'orderReceived', name: 'Order received' });
});

test('what is drawn is unsaved at once, and a diagram that is undone is its file to the last blank', async () => {
  const xml = buildDiagram();
  const { editorDocument, model, move } = await openDiagram(xml);
  expect(editorDocument).toMatchObject({ hasUnsavedChanges: false, data: { original: xml, current: xml } });
  move('Task_1');
  // There is no wait before this line: the flag must be set as soon as the move returns.
  expect(editorDocument.hasUnsavedChanges).toBe(true);
  model.undo();
  // The text is brought up to date later than the flag, so pending edits have to be completed
  // before it is compared.
  await model.completeEdits();
  expect(editorDocument).toMatchObject({ hasUnsavedChanges: false, data: { current: xml } });
});

test('a diagram that has no file yet can be inspected', async () => {
  const { halvek } = await openEditor();
  halvek.commands.executeCommand('bpmn.editor.newBpmnDocument');
  halvek.commands.executeCommand('std.workbench.toggleEditorDocumentInspector');
  await userEvent.click(page.getByText('XML', { exact: true }));
  await userEvent.click(page.getByTitle(/^Open in new tab/));
  await expect.element(page.getByText('XML of BPMN "Untitled-1"')).toBeVisible();
});

test('edits outlast a command that fails', async () => {
  const { adapter, find, move, save, readFile } = await openDiagram(buildDiagram());
  // This command makes an edit of its own and throws before it is done, which leaves the command
  // stack in the middle of its work.
  adapter.getCommandStack().register('failing', {
    preExecute: () => {
      move('Task_2');
      throw new Error('no');
    },
  });
  expect(() => adapter.getCommandStack().execute('failing', {})).toThrow('no');
  expect(find('Task_2')).toMatchObject({ x: 360 });
  // A later edit must still go through and reach the file after the failure.
  move('Task_1');
  await save();
  expect(readFile()).toContain('<dc:Bounds x="210" y="80"');
});

test('nothing stays of an element that could not be created', async () => {
  const { adapter } = await openDiagram(newDiagramXml);
  // Taken before the attempt, so that a half-made shape left in the registry shows up as an extra
  // entry.
  const elements = adapter.getElementRegistry().getAll();
  const canvas = adapter.getCanvas().getRootElement() as Parent; // only a pool can hold a task there
  expect(() => adapter.getModeling().createShape({ type: 'bpmn:Task' }, { x: 0, y: 0 }, canvas)).toThrow();
  expect(adapter.getElementRegistry().getAll()).toEqual(elements);
});

test('lanes list what stands in them also after a command that failed', async () => {
  const { adapter, find, move } = await openDiagram(newDiagramXml);
  // `once` makes only the first move fail, so the removal below runs undisturbed.
  adapter.getModelerComponentByName<EventBus>('eventBus').once('commandStack.shape.move.execute', () => {
    throw new Error('no');
  });
  expect(() => move('StartEvent_1')).toThrow('no');
  adapter.getModeling().removeElements([find('StartEvent_1')]);
  // The whole XML is searched, so an entry left behind in the list of a lane is found too.
  expect(await adapter.getXml()).not.toContain('StartEvent_1');
});
