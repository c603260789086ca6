/*
 * Builds the user tasks of a process or sub-process, with assignment, dates and form fields added
 * to the common activity data. Part of this comes from attributes and part from custom properties
 * of the task. Form JSON and dates that cannot be read become undefined instead of ending the
 * parse.
 */
import { BpmnType } from '../enumerations';
import type { UserTask, UserTaskFormField } from '../flowNodes';
import { type ConvertedElement, getChild, getChildren, getCustomProperty, getText } from './convertedElement';
import { createActivityInstance, readFlowNodes } from './flowNodes';

export const parseUserTasks = (container: ConvertedElement): UserTask[] =>
  readFlowNodes(container, 'userTask', (element) => {
    const task = createActivityInstance(element, BpmnType.userTask);
    // Either level may be missing; getChild passes undefined on and formFields becomes an empty
    // array.
    const formData = getChild(getChild(element, 'extensionElements'), 'camunda:formData');
    return {
      ...task,
      assignee: getText(element, 'camunda:assignee'),
      candidateUsers: getText(element, 'camunda:candidateUsers'),
      candidateGroups: getText(element, 'camunda:candidateGroups'),
      formFields: getChildren(formData, 'camunda:formField').map(parseFormField),
      dueDate: parseLocalDate(getText(element, 'camunda:dueDate')),
      followUpDate: parseLocalDate(getText(element, 'camunda:followUpDate')),
      customForm: getCustomProperty(task, 'customForm'),
      description: getCustomProperty(task, 'description'),
      finishedMessage: getCustomProperty(task, 'finishedMessage'),
      assignedUsersConfig: getCustomProperty(task, 'engine.assignUserIds'),
    };
  });

/**
 * Unlike BPMN elements, a form field may lack an id.
 */
function parseFormField(element: ConvertedElement): UserTaskFormField {
  const type = getText(element, 'type');
  const customForm = getText(element, 'customForm');
  const field: UserTaskFormField = {
    id: getText(element, 'id'),
    label: getText(element, 'label'),
    type,
    defaultValue: getText(element, 'defaultValue'),
    customForm,
    parsedCustomForm: parseJson(customForm),
  };
  if (type !== 'enum') return field;
  const enumValues = getChildren(element, 'camunda:value').map((value) => ({ id: getText(value, 'id'), name: getText(value, 'name') }));
  return { ...field, enumValues };
}

/**
 * A missing form becomes '', which JSON.parse rejects, so it gives undefined as well.
 */
function parseJson(text = ''): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined; // a half-written form must not keep the diagram from being read
  }
}

/** Reads YYYY-MM-DDTHH:mm:ss as local time. Other texts are expressions, which only an engine can evaluate. */
function parseLocalDate(text = ''): Date | undefined {
  if (!/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d$/.test(text)) return undefined;
  // Parsed as UTC because toISOString prints UTC, so the local time zone cannot disturb the
  // comparison. For 2023-02-30T10:00:00 the date is either invalid or rolls over to 2 March, and
  // both fail the check.
  const date = new Date(`${text}Z`);
  const exists = !Number.isNaN(date.getTime()) && date.toISOString().startsWith(text);
  // Without the Z the same text is read as local time.
  return exists ? new Date(text) : undefined;
}
