/*
 * Turns the activity elements of a container into typed records, one parser for each kind except
 * sub-processes. Each parser gives readFlowNodes a tag name and a callback that builds one record.
 * The callback lets createActivityInstance make the common part, then spreads it and adds the
 * fields of its kind. Attributes and child text are read from the element, custom properties from
 * the record just made, so that record has to come first. Send and receive tasks also need the
 * list of messages, which the caller must have ready.
 */
import { BpmnType, EventType, ServiceTaskType } from '../enumerations';
import type { BusinessRuleTask, CallActivity, ManualTask, ReceiveTask, ScriptTask, SendTask, ServiceTask, UntypedTask } from '../flowNodes';
import { type ConvertedElement, getCustomProperty, getText, refuse } from './convertedElement';
import { createActivityInstance, type EventReference, getChannel, isOn, readFlowNodes } from './flowNodes';

export const parseManualTasks = (container: ConvertedElement): ManualTask[] =>
  readFlowNodes(container, 'manualTask', (element) => {
    const task = createActivityInstance(element, BpmnType.manualTask);
    // The switch is looked up on the new task, not on the element, so both steps cannot be merged
    // into one expression without building the task twice.
    return { ...task, requiresConfirmation: isOn(task, 'requiresConfirmation') };
  });

export const parseUntypedTasks = (container: ConvertedElement): UntypedTask[] =>
  readFlowNodes(container, 'task', (element) => {
    const task = createActivityInstance(element, BpmnType.untypedTask);
    return { ...task, enabled: isOn(task, 'enabled') };
  });

export const parseScriptTasks = (container: ConvertedElement): ScriptTask[] =>
  readFlowNodes(container, 'scriptTask', (element) => ({
    ...createActivityInstance(element, BpmnType.scriptTask),
    script: getText(element, 'script'),
  }));

export const parseServiceTasks = (container: ConvertedElement): ServiceTask[] =>
  readFlowNodes(container, 'serviceTask', (element): ServiceTask => {
    const task = createActivityInstance(element, BpmnType.serviceTask);
    // The comparison is exact: a missing value or any other text, 'External' included, leads to
    // the internal branch below.
    if (getText(element, 'camunda:type') === 'external') {
      return {
        ...task,
        type: ServiceTaskType.external,
        topic: getText(element, 'camunda:topic'),
        payload: getCustomProperty(task, 'payload'),
        dataContract: getCustomProperty(task, 'engine.dataContract'),
        isSingleTry: getCustomProperty(task, 'engine.isSingleTry') === 'true',
      };
    }
    const module = getCustomProperty(task, 'module');
    const method = getCustomProperty(task, 'method');
    // Half an invocation is dropped: with a module 'mail' and no method the result is undefined.
    // An empty text counts as given, because only undefined is excluded. Without params the text
    // '[]' is used.
    const hasInvocation = module !== undefined && method !== undefined;
    return {
      ...task,
      type: ServiceTaskType.internal,
      invocation: hasInvocation ? { module, method, params: getCustomProperty(task, 'params') ?? '[]' } : undefined,
      customType: getCustomProperty(task, 'engine.setServiceTaskType') ?? '',
    };
  });

export const parseSendTasks = (container: ConvertedElement, references: EventReference[]): SendTask[] =>
  readFlowNodes(container, 'sendTask', (element) => {
    // Read first, so that an element without a messageRef throws before a task is built for it.
    const messageRef = getMessageRef(element, 'SendTask');
    const task = createActivityInstance(element, BpmnType.sendTask);
    // An id that matches no entry of references leaves messageEventDefinition undefined and throws
    // nothing; if several entries share the id, the first is taken.
    return {
      ...task,
      messageEventDefinition: references.find(({ id }) => id === messageRef),
      customCorrelationId: getCustomProperty(task, 'engine.customCorrelationId'),
      payload: getCustomProperty(task, 'payload'),
      dataContract: getCustomProperty(task, 'engine.dataContract'),
      messageChannel: getChannel(task, 'engine.setMessageChannel'),
    };
  });

export const parseReceiveTasks = (container: ConvertedElement, references: EventReference[]): ReceiveTask[] =>
  readFlowNodes(container, 'receiveTask', (element) => {
    const messageRef = getMessageRef(element, 'ReceiveTask');
    const task = createActivityInstance(element, BpmnType.receiveTask);
    // The event type is fixed here rather than read from the element, because a receive task waits
    // for a message and nothing else. The message is looked up as for a send task, so it can be
    // undefined too.
    return {
      ...task,
      eventType: EventType.messageEvent,
      messageEventDefinition: references.find(({ id }) => id === messageRef),
      triggerValueInToken: getCustomProperty(task, 'engine.setTriggerValueInToken'),
      triggerValueInEventPayload: getCustomProperty(task, 'engine.setTriggerValueInEventPayload'),
      messageChannel: getChannel(task, 'engine.setMessageChannel'),
    };
  });

function getMessageRef(element: ConvertedElement, kind: string): string {
  const messageRef = getText(element, 'messageRef');
  // An empty messageRef is treated like a missing one. The kind serves only the error text, which
  // names the task by its id.
  if (!messageRef) throw refuse(`${kind} \`${getText(element, 'id')}\` does not have a messageRef!`);
  return messageRef;
}

export const parseBusinessRuleTasks = (container: ConvertedElement): BusinessRuleTask[] =>
  readFlowNodes(container, 'businessRuleTask', (element) => {
    const task = createActivityInstance(element, BpmnType.businessRuleTask);
    // Only the topic is an attribute in the camunda namespace; the other fields are custom
    // properties. The single try is on for exactly 'true', so 'True' or '1' gives false.
    return {
      ...task,
      topic: getText(element, 'camunda:topic'),
      decisionRef: getCustomProperty(task, 'decisionRef'),
      decisionRefBinding: getCustomProperty(task, 'decisionRefBinding'),
      decisionRefVersion: getCustomProperty(task, 'decisionRefVersion'),
      payload: getCustomProperty(task, 'payload'),
      isSingleTry: getCustomProperty(task, 'engine.isSingleTry') === 'true',
    };
  });

export const parseCallActivities = (container: ConvertedElement): CallActivity[] =>
  readFlowNodes(container, 'callActivity', (element) => {
    const activity = createActivityInstance(element, BpmnType.callActivity);
    const targetProcessModelId = getText(element, 'calledElement');
    // Without a called element, or with an empty one, the plain activity is returned and its start
    // event, payload, correlation id and data contract are not read. Parsing goes on, so whoever
    // runs the activity has to handle a missing target.
    if (!targetProcessModelId) return activity;
    return {
      ...activity,
      targetProcessModelId,
      startEventId: getCustomProperty(activity, 'startEventId'),
      payload: getCustomProperty(activity, 'payload'),
      customCorrelationId: getCustomProperty(activity, 'engine.customCorrelationId'),
      dataContract: getCustomProperty(activity, 'engine.dataContract'),
    };
  });
