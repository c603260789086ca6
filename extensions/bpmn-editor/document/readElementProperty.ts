import type { Element } from 'bpmn-js/lib/model/Types';
import { castElement } from '../shared/elements/castElement';

/** Fields that are read under one name. The first one tells whether the element has them. */
const fieldGroups: Record<string, string[] | undefined> = {
  businessRuleTask: ['topic', 'payload'],
  callActivity: ['processModelId', 'startEventId', 'payload'],
  conditionalEvent: ['condition', 'variableName', 'variableEvent'],
  error: ['errorCode', 'errorName', 'errorMessage'],
  escalationEvent: ['escalationCode', 'name'],
  externalServiceTask: ['topic', 'payload', 'serviceTaskType'],
  httpServiceTask: ['url', 'method', 'body', 'contentType', 'authorization', 'serviceTaskType'],
  process: ['isExecutable', 'version', 'childrenIds'],
  subProcess: ['childrenIds'],
  timer: ['timerType', 'timerDefinition', 'enabled'],
};

/** Fields of the record that are called otherwise here. */
const fieldNames: Record<string, string | undefined> = { participant: 'process', textAnnotation: 'text' };

export function readElementProperty(element: Element, property: string): unknown {
  // the record of an escalation event has the escalation's name
  if (property === 'name') return element.businessObject.name;
  const record = castElement(element) as unknown as Record<string, unknown>;
  const group = fieldGroups[property];
  if (group) return group[0]! in record ? Object.fromEntries(group.map((field) => [field, record[field]])) : undefined;
  const field = fieldNames[property] ?? property;
  return field in record ? record[field] : element.businessObject.get(property);
}
