/*
 * Builds the table of command handlers by name. Most commands are plans: functions that turn a
 * command's context into a list of smaller commands, which `createCompositeHandler` wraps into a
 * handler. An empty list means that there is nothing to change. The plans themselves alter no
 * element; the changes are left to the commands they return.
 */
import type { CommandHandlerConstructor } from 'diagram-js/lib/command/CommandStack';
import { BpmnCommandFactory, type CommandContexts } from '../../shared/commands/BpmnCommandFactory';
import { BpmnTimerType } from '../../shared/elements/BpmnElement';
import { getEventDefinition, isGatewayConditionalFlow } from '../../shared/elements/businessObjects';
import { createCompositeHandler, type Plan } from './createCompositeHandler';
import { planCustomProperty, planPropertyValues } from './customProperties';
import { UpdateBusinessObjectHandler, UpdateBusinessObjectListHandler, UpdateDefinitionHandler } from './primitiveHandlers';
import { StepHandler } from './StepHandler';
import { planServiceTask, planTopicAndPayload } from './serviceTasks';
import { planSharedDefinition } from './sharedDefinitions';
import { planUserTaskForm } from './userTaskForms';

/**
 * Called without its class from here on, so it must not rely on `this`.
 */
const { updateBusinessObject } = BpmnCommandFactory;

/** An empty attribute would stay in the XML. */
const orNone = (value: string | undefined) => value || undefined;

/**
 * The keys are checked against `CommandContexts`, so a misspelt name does not compile. As they are
 * optional, a forgotten one does.
 */
const plans: { [Name in keyof CommandContexts]?: Plan<CommandContexts[Name]> } = {
  CustomPropertyHandler: planCustomProperty,
  // The context is already a list of commands and passes through as it is.
  MultiCommandHandler: (descriptors) => descriptors,
  UpdateBusinessRuleTaskHandler: planTopicAndPayload,
  UpdateCallActivityHandler: ({ element, newProcessModelId, newStartEventId, newPayload }, tools) => [
    updateBusinessObject(element, element.businessObject, { calledElement: orNone(newProcessModelId) }),
    ...planPropertyValues(element, { startEventId: newStartEventId, payload: newPayload }, tools),
  ],
  UpdateConditionHandler({ element, newConditionExpression: body }, { create }) {
    const flow = element.businessObject;
    const expression = flow.conditionExpression;
    // An existing expression on such a flow is kept and only its body changes; the same body gives
    // no command. In the other cases the flow gets a new expression, even when the text is the
    // same.
    if (expression && isGatewayConditionalFlow(flow))
      return expression.body === body ? [] : [updateBusinessObject(element, expression, { body })];
    return [updateBusinessObject(element, flow, { conditionExpression: create('bpmn:FormalExpression', flow, { body }) })];
  },
  UpdateConditionalEventHandler({ element, newCondition, newVariableName, newVariableEvent }, { create }) {
    const definition = getEventDefinition(element.businessObject, 'bpmn:ConditionalEventDefinition');
    if (!definition) return [];
    const body = orNone(newCondition);
    // Name and event of the variable belong to the definition, the text to its condition. A
    // condition that exists keeps its identity and gets a new body; only a definition without one
    // has it created.
    return [
      updateBusinessObject(element, definition, {
        'camunda:variableName': orNone(newVariableName),
        variableEvent: orNone(newVariableEvent),
      }),
      definition.condition
        ? updateBusinessObject(element, definition.condition, { body })
        : updateBusinessObject(element, definition, { condition: create('bpmn:FormalExpression', definition, { body }) }),
    ];
  },
  UpdateErrorHandler: ({ element, newErrorName, newErrorCode, newErrorMessage }, tools) =>
    planSharedDefinition(
      element,
      'Error',
      { name: newErrorName, errorCode: orNone(newErrorCode), 'camunda:errorMessage': orNone(newErrorMessage) },
      tools,
    ),
  UpdateEscalationHandler: ({ element, newName, newEscalationCode }, tools) =>
    planSharedDefinition(element, 'Escalation', { name: orNone(newName), escalationCode: orNone(newEscalationCode) }, tools),
  UpdateLinkHandler({ element, newLinkName }) {
    const definition = getEventDefinition(element.businessObject, 'bpmn:LinkEventDefinition');
    // Without a link definition, or with the name unchanged, no command results.
    return definition && definition.name !== newLinkName ? [updateBusinessObject(element, definition, { name: newLinkName })] : [];
  },
  UpdateMessageHandler: ({ element, newMessageName }, tools) =>
    planSharedDefinition(element, 'Message', { name: orNone(newMessageName) }, tools),
  UpdateProcessHandler({ element, newProcessId, newProcessName, newVersion, newIsExecutable }) {
    const values = {
      name: orNone(newProcessName),
      'camunda:versionTag': orNone(newVersion),
      isExecutable: newIsExecutable || undefined,
    };
    // A pool points to its process through `processRef`, and the values go there. An element
    // without one is taken to be the process itself.
    const { processRef } = element.businessObject;
    if (processRef) return [updateBusinessObject(element, processRef, { id: newProcessId, ...values })];
    // Here the id is also that of the drawn element. The kit's own command changes it, since that
    // keeps the element registry in step; setting it on the business object alone would leave the
    // element registered under its old id.
    return [
      { cmd: 'element.updateProperties', context: { element, properties: { id: newProcessId } } },
      updateBusinessObject(element, element.businessObject, values),
    ];
  },
  UpdateScriptHandler: ({ element, newScript }) =>
    element.businessObject.script === newScript ? [] : [updateBusinessObject(element, element.businessObject, { script: newScript })],
  UpdateServiceTaskHandler: planServiceTask,
  UpdateSignalHandler: ({ element, newSignalName }, tools) =>
    planSharedDefinition(element, 'Signal', { name: orNone(newSignalName) }, tools),
  UpdateTimerHandler({ element, newTimerType, newTimerDefinition, newEnabled }, tools) {
    // The element must have a timer definition: unlike the plans for conditions and links, this
    // one has no way out without it.
    const definition = getEventDefinition(element.businessObject, 'bpmn:TimerEventDefinition')!;
    const expression = tools.create('bpmn:FormalExpression', definition, { body: newTimerDefinition });
    // Only a cycle keeps `enabled`, as text: true becomes "true". For the other types the value is
    // undefined.
    return [
      ...planPropertyValues(element, { enabled: newTimerType === BpmnTimerType.Cycle ? String(newEnabled) : undefined }, tools),
      updateBusinessObject(
        element,
        definition,
        Object.fromEntries(Object.values(BpmnTimerType).map((type) => [type, type === newTimerType ? expression : undefined])),
      ),
    ];
  },
  UpdateUserTaskHandler: planUserTaskForm,
};

/** The editor's own commands, by the names under which the command stack knows them. */
export const commandHandlers: Record<string, CommandHandlerConstructor> = {
  UpdateBusinessObjectHandler,
  UpdateBusinessObjectListHandler,
  UpdateDefinitionHandler,
  StepHandler,
  ...Object.fromEntries(Object.entries(plans).map(([name, plan]) => [name, createCompositeHandler(plan as Plan<unknown>)])),
};
