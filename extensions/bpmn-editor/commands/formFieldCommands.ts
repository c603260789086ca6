/*
 * Moves, copies, pastes and deletes the form fields of a user task. The commands keep no state of
 * their own: each change goes through `elements` of the model that is passed in, and copy and
 * paste meet in one localStorage entry that holds a field as JSON. Fields are found by id; the
 * index serves to decide whether a move is possible and where a pasted field goes.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { assertElementKind } from '../shared/elements/assertElementKind';
import { BpmnElementKind } from '../shared/elements/BpmnElementKind';

/** Shared by all windows, and still there after a restart. */
const clipboardKey = 'bpmnClipboard:formFields';

/** For one field of a user task's form, counted from 0. */
export const formFieldCommands: CommandTable = {
  'bpmn.formField.moveUp': {
    enabled: (_halvek, _model: BpmnDocumentModel, _taskId: string, _fieldId: string, index: number) => index > 0,
    run: (_halvek, { elements }: BpmnDocumentModel, taskId: string, fieldId: string) =>
      elements.moveUserTaskFormField(taskId, fieldId, 'up'),
  },
  'bpmn.formField.moveDown': {
    // The ids are read at each check, so the count is current. With three fields the last index is
    // 2, and 2 < 2 is false, so the last field cannot go down.
    enabled: (_halvek, { elements }: BpmnDocumentModel, taskId: string, _fieldId: string, index: number) =>
      index < elements.getFormFieldIds(taskId).length - 1,
    run: (_halvek, { elements }: BpmnDocumentModel, taskId: string, fieldId: string) =>
      elements.moveUserTaskFormField(taskId, fieldId, 'down'),
  },
  'bpmn.formField.copy': {
    run({ localStorageInstance }, { elements }: BpmnDocumentModel, taskId: string, fieldId: string) {
      const task = elements.getById(taskId);
      assertElementKind(task, BpmnElementKind.UserTask);
      const formFieldToCopy = task.formFields?.find(({ id }) => id === fieldId);
      assertNotNull(formFieldToCopy, 'formFieldToCopy');
      // The parsed custom form is spread last, so its values win over fields of the same name;
      // without one, the spread adds nothing.
      localStorageInstance.setItem(clipboardKey, JSON.stringify({ ...formFieldToCopy, ...formFieldToCopy.parsedCustomForm }));
    },
  },
  'bpmn.formField.paste': {
    enabled: ({ localStorageInstance }) => Boolean(localStorageInstance.getItem(clipboardKey)?.trim()),
    run({ localStorageInstance }, { elements }: BpmnDocumentModel, taskId: string, index?: number) {
      const text = localStorageInstance.getItem(clipboardKey);
      // Checked here again, because `enabled` looked at the entry in an earlier call and other
      // windows can change it in between. JSON.parse runs before the model is called, so text that
      // is not JSON throws before a field is added.
      if (text?.trim()) elements.addUserTaskFormField(taskId, index, JSON.parse(text));
    },
  },
  'bpmn.formField.delete': {
    run: (_halvek, { elements }: BpmnDocumentModel, taskId: string, fieldId: string) => elements.deleteUserTaskFormField(taskId, fieldId),
  },
};
