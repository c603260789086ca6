/*
 * Opens single texts of a BPMN diagram as tabs of their own in a real browser and checks that tab
 * and diagram stay in step. Most tests get a window from openFragments, open a text by fragment
 * type and element id, type with the keyboard, and then read the model, the drawn lines, or the
 * tab's label and uri. That uri carries the type, the diagram, the element id and extra data such
 * as a form field id, and parseFragmentUri takes it apart again. What is typed becomes steps of
 * the model's own undo stack, so the number and order of undo calls matter.
 */
import type BpmnReplace from 'bpmn-js/lib/features/replace/BpmnReplace';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { buildFragmentUri, parseFragmentUri } from '../../base/fragmentUris';
import { openEditor } from '../bpmn-editor/openDiagram';
import { buildAllKinds } from './allKinds';
import { openFragments } from './openFragments';

// Each row pairs a fragment type with the id of an element that has such a text. One element can
// serve several rows, as ManualTask does for its pre-script, post-script and loop break condition.
test.each([
  ['bpmn.script', 'ScriptTask'],
  ['bpmn.text', 'TextAnnotation'],
  ['bpmn.data-source', 'DataOutputAssociation'],
  ['bpmn.http-service-task.body', 'HttpServiceTask'],
  ['bpmn.external-service-task.payload', 'ExternalServiceTask'],
  ['bpmn.general.example-payload', 'ReceiveTask'],
  ['bpmn.general.example-result', 'ExternalServiceTask'],
  ['bpmn.call-activity.payload', 'CallActivity'],
  ['bpmn.send-task.payload', 'SendTask'],
  ['bpmn.sequence-flow.condition', 'ConditionalFlow'],
  ['bpmn.conditional-event', 'ConditionalStartEvent'],
  ['bpmn.message-event.payload', 'MessageEndEvent'],
  ['bpmn.signal-event.payload', 'SignalEndEvent'],
  ['bpmn.data-contract', 'SendTask'],
  ['bpmn.dataObject.initialValue', 'DataObject'],
  ['bpmn.pre-script', 'ManualTask'],
  ['bpmn.loop-break-condition', 'ManualTask'],
  ['bpmn.user-task-assignees', 'UserTask'],
  ['bpmn.post-script', 'ManualTask'],
  ['bpmn.start-event.default-custom-start-token', 'StartEvent'],
  ['bpmn.user-task.form-field.paragraph', 'UserTask'],
  ['bpmn.user-task.form-field.textarea', 'UserTask'],
  ['bpmn.business-rule-task.payload', 'BusinessRuleTask'],
])('%s: what is typed belongs to the diagram, to its last letter', async (type, id) => {
  const { halvek, model, open, getText } = await openFragments(buildAllKinds());
  // Comparing the element as JSON shows a change in any property that is written out, not just in
  // the text under test.
  const readElement = (elementId: string) => JSON.stringify(model.elements.getById(elementId));
  // The two form field types need this id. The field is added before the element is read below, so
  // the undo loop stops at a task that still has it.
  const formFieldId = model.elements.addUserTaskFormField('UserTask');
  const before = readElement(id);
  const tab = await open(type, id, { formFieldId });
  const text = getText();
  // Control+A selects whatever text the kind starts with, so that afterwards the text is exactly
  // 42.
  await userEvent.keyboard('{Control>}a{/Control}42');
  // The tab is closed right after the last key, without a wait: letters not yet handed to the
  // diagram must be written by the closing itself.
  await halvek.editors.closeEditorDocument(tab);
  const { fragmentId } = parseFragmentUri(tab.uri); // an annotation has its id from its text
  expect(readElement(fragmentId)).toContain('42');
  await open(type, fragmentId, { formFieldId });
  await expect.poll(getText).toBe('42'); // the editor draws a frame later
  // The check of canUndo ends the loop when the old state is not reached, so the next line fails
  // instead of the test running forever.
  while (model.canUndo() && readElement(id) !== before) model.undo(); // slow typing makes two steps
  expect(readElement(id)).toBe(before);
  // The tab is still open here and must go back to its first text together with the model.
  await expect.poll(getText).toBe(text);
});

test('what is typed in a tab is saved also before its diagram was shown, as after a restart', async () => {
  const { halvek, files } = await openEditor();
  const { editors } = halvek;
  const uri = 'file:///w/order.bpmn';
  // The diagram exists just as the text of a file. Files are kept by path, so the key lacks the
  // scheme that the uri has.
  files.texts.set('/w/order.bpmn', buildAllKinds());
  editors.focusOrOpenEditorDocument(buildFragmentUri('bpmn.script', uri, 'ScriptTask'));
  await expect.poll(() => document.querySelector('.editor__content .monaco-editor')?.contains(document.activeElement)).toBe(true);
  await userEvent.keyboard('42');
  // The diagram's document is looked up by uri, although the test itself opened nothing but the
  // script's tab. Saving it must include the letters just typed there.
  await editors.saveEditorDocument(editors.getEditorDocumentByUri(uri)!);
  expect(files.texts.get('/w/order.bpmn')).toContain('<script>42</script>');
});

test('who types in a tab while another program writes the file is told, keeps both versions, and is asked there', async () => {
  const xml = buildAllKinds();
  const { halvek, editorDocument, changeFile, open } = await openFragments(xml);
  const script = await open('bpmn.script', 'ScriptTask');
  await userEvent.keyboard('4');
  // One more line break makes the file differ from the version that was opened, while the typed 4
  // is still unsaved.
  await changeFile(`${xml}\n`);
  await expect.element(page.getByText('File was changed', { exact: true })).toBeVisible();
  // The listener has to be there before the save starts. The save is not awaited, as nobody in
  // this test answers the question it asks.
  const asked = new Promise((resolve) => halvek.dialog.once('EVENT_OPEN_DIALOG', resolve));
  void halvek.editors.saveEditorDocument(editorDocument);
  await asked;
  // The question concerns the diagram, yet the focus must stay in the script's tab, where the user
  // is typing.
  expect(halvek.editors.getFocusedEditorDocument()).toBe(script);
});

test('the keys stay with the document in use while a text appears beside it, as after a restart', async () => {
  const { halvek, editorDocument } = await openFragments(buildAllKinds());
  const { editors } = halvek;
  const script = buildFragmentUri('bpmn.script', editorDocument.uri, 'ScriptTask');
  editors.openEditorDocumentByUriInEditor(editors.splitFocusedEditorToTheRight(), script);
  // The diagram takes the focus back before the script beside it is known to be drawn.
  editors.focusOrOpenEditorDocument(editorDocument);
  // A drawn line means the code editor is there, which is the moment it could have taken the keys
  // away.
  await expect.poll(() => document.querySelector('.editor__content .view-line')).not.toBeNull();
  expect(document.activeElement!.closest<HTMLElement>('.editor')!.dataset.uri).toBe(editorDocument.uri);
});

test('a tab follows its element, and looking at it changes nothing', async () => {
  const { halvek, editorDocument, adapter, find, getText, model, open } = await openFragments(buildAllKinds());
  const { elements } = model;
  elements.setElementProperty('ScriptTask', 'script', 'return 1;');
  const tab = await open('bpmn.dataObject.initialValue', 'DataObject');
  await halvek.editors.closeEditorDocument(tab);
  model.undo();
  // A new change would drop the steps that can be redone, so a redo that is still possible shows
  // that the closed tab wrote nothing after the undo.
  expect(model.canRedo()).toBe(true);
  model.redo();

  const script = await open('bpmn.script', 'ScriptTask');
  await expect.poll(getText).toContain('return');
  elements.setElementProperty('ScriptTask', 'name', 'Count all');
  await expect.poll(() => script.label).toBe('↳ Script for Count all');
  await userEvent.keyboard('{Control>}{End}{/Control} // new');
  halvek.editors.focusOrOpenEditorDocument(editorDocument);
  // Naming the task 'Count all' also gave it the id countAll. Here the id changes alone, so the
  // label, which is made from the name, stays.
  elements.setElementProperty('countAll', 'id', 'Count');
  expect(script.label).toBe('↳ Script for Count all');
  elements.setElementProperty('Count', 'name', 'Count'); // while the tab is not shown
  await expect.poll(() => script.label).toBe('↳ Script for Count');
  // The name 'Count' had turned the id from Count into count, in small letters. The id is now set
  // back to countAll by hand.
  elements.setElementProperty('count', 'id', 'countAll');
  // The task becomes a user task and returns with the undo; the tab must still belong to it
  // afterwards.
  adapter.getModelerComponentByName<BpmnReplace>('bpmnReplace').replaceElement(find('countAll'), { type: 'bpmn:UserTask' } as never);
  model.undo();
  expect(parseFragmentUri(script.uri).fragmentId).toBe('countAll');
  await halvek.editors.closeEditorDocument(script);
  // The end of the script was typed before the ids changed several times, and still arrives at the
  // same task.
  expect(elements.getElementPropertyValue('countAll', 'script')).toBe('return 1; // new');
  // A new name changes the id as well, this time while the tab is closed, so reopening has to find
  // the task under an id that the tab did not have when it was closed.
  elements.setElementProperty('countAll', 'name', 'Sum');
  await halvek.commands.executeCommand('std.editor.reopenRecentlyClosedDocument');
  await expect.poll(getText).toMatch(/new$/);
});

test('the tab of a script takes no letters while its task is of another type', async () => {
  const { adapter, find, getText, model, open } = await openFragments(buildAllKinds());
  adapter.getModelerComponentByName<BpmnReplace>('bpmnReplace').replaceElement(find('ScriptTask'), { type: 'bpmn:UserTask' } as never);
  await open('bpmn.script', 'ScriptTask');
  await userEvent.keyboard('D'); // nobody would keep it
  await expect.poll(() => document.querySelector('.monaco-editor-overlaymessage')?.textContent).toBe('Cannot edit in read-only editor');
  model.undo();
  // Each round types another 4 until the editor takes one, since it becomes writable some time
  // after the undo. Several may arrive, hence toContain and not toBe.
  await expect.poll(() => userEvent.keyboard('4').then(getText)).toContain('4');
});

test('a tab follows its form field', async () => {
  const { halvek, model, open } = await openFragments(buildAllKinds());
  const formFieldId = model.elements.addUserTaskFormField('UserTask');
  const tab = await open('bpmn.user-task.form-field.textarea', 'UserTask', { formFieldId });
  model.elements.setUserTaskFormFieldProperty('UserTask', formFieldId, { id: 'comment' });
  await userEvent.keyboard('D'); // several slow keys would be several steps
  // Leaving the field hands the typed letter to the model, which the next line reads without
  // waiting.
  (document.activeElement as HTMLElement).blur();
  expect(model.elements.getElementPropertyValue('UserTask', 'formFields')).toMatchObject([{ id: 'comment', defaultValue: 'D' }]);
  // The steps so far are: field added, id set to comment, D typed. The undos take back D and then
  // the id, the redo sets the id again, and the last undo takes it back, so the field remains
  // under its first id.
  for (const step of ['undo', 'undo', 'redo', 'undo'] as const) model[step]();
  expect(parseFragmentUri(tab.uri).data).toEqual({ formFieldId });

  await halvek.editors.closeEditorDocument(tab);
  // The id changes while the tab is closed; the reopened tab must carry remark and not the id it
  // was closed with.
  model.elements.setUserTaskFormFieldProperty('UserTask', formFieldId, { id: 'remark' });
  await halvek.commands.executeCommand('std.editor.reopenRecentlyClosedDocument');
  expect(parseFragmentUri(halvek.editors.getFocusedEditorDocument()!.uri).data).toEqual({ formFieldId: 'remark' });

  const hasEditor = () => document.activeElement?.role === 'textbox';
  await halvek.editors.closeEditorDocument(halvek.editors.getFocusedEditorDocument()!);
  // Without this wait the closed editor could still hold the focus and satisfy the check after the
  // reopening too early.
  await expect.poll(hasEditor).toBe(false);
  model.elements.deleteUserTaskFormField('UserTask', 'remark');
  // The tab opens again although its field is deleted, but its text is read-only.
  await halvek.commands.executeCommand('std.editor.reopenRecentlyClosedDocument');
  await expect.poll(hasEditor).toBe(true);
  await userEvent.keyboard('D'); // nobody would keep it
  await expect.poll(() => document.querySelector('.monaco-editor-overlaymessage')?.textContent).toBe('Cannot edit in read-only editor');
});

test('the menu takes back, repeats and searches what is typed in a tab', async () => {
  const { halvek, open, getText } = await openFragments(buildAllKinds());
  await open('bpmn.script', 'ScriptTask');
  await userEvent.keyboard('4');
  await halvek.commands.executeCommand('std.editor.undoInFocusedEditorDocument');
  await expect.poll(getText).toBe('');
  await halvek.commands.executeCommand('std.editor.redoInFocusedEditorDocument');
  await expect.poll(getText).toBe('4');
  halvek.commands.executeCommand('std.editor.showAndFocusInlineSearch');
  await expect.poll(() => document.activeElement?.closest('.find-widget')).not.toBeNull();
});

test('a click on a tab, or into its text, finds it also when its element was just named', async () => {
  const { halvek, editorDocument, model, open } = await openFragments(buildAllKinds());
  const { editors } = halvek;
  halvek.panes.showPaneArea('right');
  model.selection.selectElement('ScriptTask');
  const script = await open('bpmn.script', 'ScriptTask');
  const nameElement = async (name: string) => {
    editors.focusOrOpenEditorDocument(editorDocument);
    // No Enter follows, so the click that comes next is also what takes the focus out of the name
    // field.
    await page.getByLabelText('Element Name', { exact: true }).fill(name);
  };
  await nameElement('Count');
  await userEvent.click(page.getByRole('tab', { name: script.label }));
  expect(editors.getFocusedEditorDocument()).toBe(script);

  // After the split the script stands beside the diagram, so the click can go straight into its
  // text.
  editors.splitEditorDocumentToTheRight(script);
  await nameElement('Count all');
  await userEvent.click(document.querySelector('[data-editor-document-type="bpmn.script"] .view-lines')!);
  expect(editors.getFocusedEditorDocument()).toBe(script);
  // The new name changes the element's id and with it the tab's uri; still there must be one tab
  // for the script and not a second one.
  expect(editors.getOpenEditorDocuments()).toEqual([editorDocument, script]);
});

test('quick jump finds the script of an element by the name that is still being typed', async () => {
  const { halvek, adapter, editorDocument, open, typeLabel } = await openFragments(buildAllKinds());
  const { editors } = halvek;
  const script = await open('bpmn.script', 'ScriptTask');
  editors.focusOrOpenEditorDocument(editorDocument);
  // A label can be typed just in a drawing that is part of the page, and the diagram was hidden
  // behind the script until now.
  await expect.poll(() => adapter.getElementRegistry().getGraphics('ScriptTask').isConnected).toBe(true);
  await typeLabel('ScriptTask', 'Count');
  // The label is not finished with Enter, so quick jump has to deal with a name that is still in
  // its input.
  await userEvent.keyboard('{Control>}j{/Control}');
  await userEvent.keyboard('for count{Enter}');
  await expect.poll(() => editors.getFocusedEditorDocument()).toBe(script);
});
