/*
 * Supplies the fields that depend on an element's kind. Two tables hold the readers: one goes by
 * kind, the other serves events with a variant and goes by the type of their first event
 * definition, so that a start event and a boundary event with a message share a reader. A kind
 * without a reader adds no fields.
 */
import type { Element, ModdleElement, Parent } from 'bpmn-js/lib/model/Types';
import { getParamProperties } from '../../../../engine-client/process-model/view-models/httpServiceTaskParams';
import { BpmnServiceTaskType, BpmnTimerType } from './BpmnElement';
import { BpmnElementKind as Kind } from './BpmnElementKind';
import { getCustomPropertyValue, getCustomPropertyValues } from './businessObjects';
import { castProcessToBpmnElement } from './castUndrawnElement';
import { readFormFields } from './readFormFields';

/**
 * The business object comes first because most readers need nothing else; the element is there for
 * its children on the canvas.
 */
type ReadFields = (businessObject: ModdleElement, element: Element) => object;

/** What a record has besides the fields of every element. */
export function readKindFields(type: string, element: Element): object {
  const { businessObject } = element;
  // The variant was itself derived from the first event definition, so that definition exists and
  // the same one is read: 'BoundaryEvent/Error' leads to the reader of
  // 'bpmn:ErrorEventDefinition'.
  const isEventVariant = /Event\//.test(type);
  const read = isEventVariant ? eventReaders[businessObject.eventDefinitions[0].$type] : readers[type];
  return read?.(businessObject, element) ?? {};
}

const readMessage: ReadFields = ({ messageRef }) => ({ message: messageRef?.name });
/**
 * These are the children on the canvas, whereas castProcessToBpmnElement lists the flow elements
 * of the model.
 */
const readChildren: ReadFields = (_businessObject, element) => ({
  childrenIds: (element as Parent).children.map((child: Element) => child.id),
});
const readTopicAndPayload: ReadFields = (task) => ({
  topic: task.get('camunda:topic'),
  payload: getCustomPropertyValue(task, 'payload'),
});

/**
 * The keys are kinds and not types of the diagram, since one type can have several kinds:
 * 'bpmn:ServiceTask' is spread over three entries.
 */
const readers: Record<string, ReadFields | undefined> = {
  [Kind.ReceiveTask]: readMessage,
  [Kind.SendTask]: readMessage,
  // Reached only by flows that leave an exclusive or inclusive gateway and aren't its default; a
  // condition on another flow isn't read.
  [Kind.ConditionalFlow]: ({ conditionExpression }) => ({ condition: conditionExpression?.body }),
  [Kind.ScriptTask]: ({ script }) => ({ script }),
  [Kind.CallActivity]: (activity) => ({
    processModelId: activity.calledElement,
    startEventId: getCustomPropertyValue(activity, 'startEventId'),
    payload: getCustomPropertyValue(activity, 'payload'),
  }),
  [Kind.Process]: (process, element) => ({
    isExecutable: process.isExecutable === true,
    version: process.get('camunda:versionTag'),
    ...readChildren(process, element),
  }),
  // A pool counts as collapsed exactly when no process stands behind it, so null and true go
  // together.
  [Kind.Participant]: ({ processRef }) => ({
    process: processRef ? castProcessToBpmnElement(processRef) : null,
    collapsed: !processRef,
  }),
  [Kind.TextAnnotation]: ({ text }) => ({ text }),
  [Kind.UserTask]: (task) => ({ formFields: readFormFields(task) }),
  [Kind.ServiceTask]: () => ({ serviceTaskType: BpmnServiceTaskType.None }),
  [Kind.ExternalServiceTask]: (task, element) => ({
    serviceTaskType: BpmnServiceTaskType.External,
    ...readTopicAndPayload(task, element),
  }),
  // The properties are passed as one record in which the first of a repeated name wins, the same
  // rule by which the method is read.
  [Kind.HttpServiceTask]: (task) => ({
    serviceTaskType: BpmnServiceTaskType.HTTP,
    method: getCustomPropertyValue(task, 'method'),
    ...getParamProperties(getCustomPropertyValues(task)),
  }),
  [Kind.BusinessRuleTask]: readTopicAndPayload,
  [Kind.Subprocess]: readChildren,
  [Kind.EventSubprocess]: readChildren,
  [Kind.Group]: ({ categoryValueRef }) => ({ categoryValue: categoryValueRef?.value }),
};

/**
 * A definition without an entry here, such as that of a compensation, adds no fields.
 */
const eventReaders: Record<string, ReadFields | undefined> = {
  'bpmn:MessageEventDefinition': fromDefinition(({ messageRef }) => ({ message: messageRef?.name })),
  'bpmn:SignalEventDefinition': fromDefinition(({ signalRef }) => ({ signal: signalRef?.name })),
  'bpmn:ErrorEventDefinition': fromDefinition(({ errorRef }) => ({
    errorName: errorRef?.name,
    errorCode: errorRef?.errorCode,
    errorMessage: errorRef?.get('camunda:errorMessage'),
  })),
  'bpmn:TimerEventDefinition': readTimer,
  'bpmn:ConditionalEventDefinition': fromDefinition((definition) => ({
    condition: definition.condition?.body,
    variableName: definition.get('camunda:variableName'),
    variableEvent: definition.get('variableEvent'),
  })),
  // the name of the escalation stands in place of the element's own, also when there is none
  'bpmn:EscalationEventDefinition': fromDefinition(({ escalationRef }) => ({
    name: escalationRef?.name,
    escalationCode: escalationRef?.escalationCode,
  })),
  'bpmn:LinkEventDefinition': fromDefinition(({ name }) => ({ link: name })),
};

/**
 * Lets a reader see just the first definition. The timer does without it, as it also needs a
 * property of the event itself.
 */
function fromDefinition(read: (definition: ModdleElement) => object): ReadFields {
  return ({ eventDefinitions }) => read(eventDefinitions[0]);
}

function readTimer(event: ModdleElement): object {
  const [definition] = event.eventDefinitions;
  // The values of the enum are also the names of the definition's properties. The first one
  // present in this order wins, so a timer with both a cycle and a date is read as a cycle.
  const timerType = [BpmnTimerType.Cycle, BpmnTimerType.Date, BpmnTimerType.Duration].find((type) => definition[type]);
  if (!timerType) return {};
  const timer = { timerType, timerDefinition: definition[timerType].body ?? '' };
  // Only a cycle has the field "enabled", and it is true just for the text 'true'; without the
  // property it is false.
  return timerType === BpmnTimerType.Cycle ? { ...timer, enabled: getCustomPropertyValue(event, 'enabled') === 'true' } : timer;
}
