/*
 * Builds the event nodes of one process or sub-process. They go through the same core, which reads
 * the common flow node data, the channels and at most one kind of event definition; boundary
 * events then add their attachment, and the others their data contract and inputs. Messages,
 * signals and escalations are looked up in one list, errors in another whose records are shared
 * and may be changed here. Some flaws only log a warning and leave the event in the model, while
 * others end the parse.
 */
import { Logger } from '../../logging/Logger';
import type { ErrorDefinition } from '../elements';
import { BpmnType, EventType, TimerType } from '../enumerations';
import type { BoundaryEvent, Event, EventDefinitions, FlowNodeBase } from '../flowNodes';
import { type ConvertedElement, getChild, getCustomProperty, getText, hasChild, refuse } from './convertedElement';
import {
  createFlowNode,
  type EventReference,
  getChannel,
  isOn,
  parseDataInputAssociations,
  parseDataOutputAssociations,
  readFlowNodes,
} from './flowNodes';

const logger = new Logger('engine:process_model_parser:event_parser');

export function parseEventsFromProcessData(
  container: ConvertedElement,
  errors: ErrorDefinition[],
  references: EventReference[],
): (Event | BoundaryEvent)[] {
  const readEvents = <Type extends Event['bpmnType']>(tag: string, bpmnType: Type) =>
    readFlowNodes(container, tag, (element) => createEvent(element, bpmnType, errors, references));
  // Interrupting unless the attribute is exactly 'false'.
  const startEvents = readFlowNodes(container, 'startEvent', (element) => ({
    ...createEvent(element, BpmnType.startEvent, errors, references),
    isInterrupting: getText(element, 'isInterrupting') !== 'false',
  }));
  // The returned order is also the order of reading, so a faulty start event is reported before a
  // faulty boundary event.
  return [
    ...startEvents,
    ...readEvents('endEvent', BpmnType.endEvent),
    ...readEvents('intermediateThrowEvent', BpmnType.intermediateThrowEvent),
    ...readEvents('intermediateCatchEvent', BpmnType.intermediateCatchEvent),
    ...readFlowNodes(container, 'boundaryEvent', (element) => createBoundaryEvent(element, errors, references)),
  ];
}

function createEvent<Type extends Event['bpmnType']>(
  element: ConvertedElement,
  bpmnType: Type,
  errors: ErrorDefinition[],
  references: EventReference[],
) {
  const event = createAnyEvent(element, bpmnType, errors, references);
  // Boundary events bypass this step and so lack the fields added here.
  return {
    ...event,
    dataContract: getCustomProperty(event, 'engine.dataContract'),
    dataInputAssociations: parseDataInputAssociations(element),
    inputValues: getCustomProperty(event, 'inputValues'),
    customCorrelationId: getCustomProperty(event, 'engine.customCorrelationId'),
  };
}

function createBoundaryEvent(element: ConvertedElement, errors: ErrorDefinition[], references: EventReference[]): BoundaryEvent {
  const event = createAnyEvent(element, BpmnType.boundaryEvent, errors, references);
  // The optional chaining lets events of other kinds, which have no timerEventDefinition, pass.
  if (event.timerEventDefinition?.timerType === TimerType.timeCycle) {
    throw refuseEvent(element, 'Using cyclic timers on BoundaryEvents is not supported yet.');
  }
  // A missing attribute means true, but a text other than 'true' turns it off, unlike
  // isInterrupting, where only 'false' does.
  const cancelActivity = (getText(element, 'cancelActivity') ?? 'true') === 'true';
  return { ...event, attachedToRef: getText(element, 'attachedToRef'), cancelActivity };
}

function createAnyEvent<Type extends BpmnType>(
  element: ConvertedElement,
  bpmnType: Type,
  errors: ErrorDefinition[],
  references: EventReference[],
) {
  const flowNode = createFlowNode(element, bpmnType);
  // The spread definition adds eventType and one matching field; for an event without a definition
  // it adds nothing.
  return {
    ...flowNode,
    messageChannel: getChannel(flowNode, 'engine.setMessageChannel'),
    signalChannel: getChannel(flowNode, 'engine.setSignalChannel'),
    dataOutputAssociations: parseDataOutputAssociations(element),
    ...parseEventDefinition(element, flowNode, errors, references),
    triggerValueInEventPayload: getCustomProperty(flowNode, 'engine.setTriggerValueInEventPayload'),
    triggerValueInToken: getCustomProperty(flowNode, 'engine.setTriggerValueInToken'),
  };
}

function parseEventDefinition(
  element: ConvertedElement,
  event: FlowNodeBase,
  errors: ErrorDefinition[],
  references: EventReference[],
): EventDefinitions {
  // The tag looked for is the enum value plus 'Definition'. Two definitions of the same kind count
  // once here, and getChild below then takes the first.
  const eventTypes = Object.values(EventType).filter((type) => hasChild(element, `${type}Definition`));
  if (eventTypes.length > 1) {
    const reason = 'has more than one type of event definition, which makes the event unusable';
    throw refuseEvent(element, `Event '${event.id}' ${reason}. This likely means there is an error in the XML itself.`);
  }
  const [eventType] = eventTypes;
  if (eventType === undefined) return {};
  const definition = getChild(element, `${eventType}Definition`);

  const warn = (problem: string) => logger.warn(`${problem} The event will not be executable!`, { event: event.id });
  // Compares ids only, so the kind serves the log text and not the search. No match gives
  // undefined and a warning, and the event stays in the model.
  const findReference = (attribute: string, kind: string): EventReference | undefined => {
    const id = getText(definition, attribute);
    const reference = references.find((candidate) => candidate.id === id);
    if (!reference) warn(`${kind} reference '${id ?? ''}' on ${kind}Event ${event.id} is invalid!`);
    return reference;
  };

  switch (eventType) {
    case EventType.errorEvent:
      return { eventType, errorEventDefinition: findError(element, definition, errors) };
    case EventType.messageEvent:
      return { eventType, messageEventDefinition: findReference('messageRef', 'Message') };
    case EventType.signalEvent:
      return { eventType, signalEventDefinition: findReference('signalRef', 'Signal') };
    case EventType.escalationEvent:
      return { eventType, escalationEventDefinition: findReference('escalationRef', 'Escalation') };
    case EventType.timerEvent: {
      // Tried in the order of timerKinds, so with both timeCycle and timeDate present the cycle
      // wins. With no kind, timerType and value stay undefined and the event is still returned.
      const kind = timerKinds.find((name) => hasChild(definition, name));
      const value = kind && getText(definition, kind);
      if (!value) warn(`Timer reference on TimerEvent ${event.id} is invalid!`);
      return { eventType, timerEventDefinition: { enabled: isOn(event, 'enabled'), timerType: kind && TimerType[kind], value } };
    }
    case EventType.linkEvent: {
      const name = getText(definition, 'name');
      if (!name) warn(`LinkEvent with ID ${event.id} is missing a link name!`);
      return { eventType, linkEventDefinition: { name } };
    }
    case EventType.conditionalEvent: {
      // An empty condition is treated as a missing one.
      const condition = getText(definition, 'condition') || undefined;
      if (!condition) warn(`ConditionalEvent with ID ${event.id} is missing a condition expression!`);
      return { eventType, conditionalEventDefinition: { condition } };
    }
    case EventType.terminateEvent:
      return { eventType, terminateEventDefinition: {} };
  }
}

const timerKinds = ['timeCycle', 'timeDate', 'timeDuration'] as const;

/** All events that refer to an error share its record; the first of them that names a message sets it for all. */
function findError(element: ConvertedElement, definition: ConvertedElement, errors: ErrorDefinition[]): ErrorDefinition {
  const errorRef = getText(definition, 'errorRef');
  // Used for an event that names no error. It is made anew on each call because a message may be
  // written into it below.
  const noError: ErrorDefinition = { id: '', code: '', name: '', message: '', extensionElements: { camundaExtensionProperties: [] } };
  const error = errorRef ? errors.find(({ id }) => id === errorRef) : noError;
  // An unknown error id ends the parse, whereas an unknown message id only warns.
  if (!error) {
    throw refuseEvent(
      element,
      `Error reference on event ${getText(element, 'id')} is invalid, because the referenced error is not defined.`,
    );
  }
  // A message from the error element itself stays. If that is empty and two events name 'first'
  // and then 'second', the record keeps 'first' for both.
  error.message ||= getText(definition, 'camunda:errorMessageVariable');
  return error;
}

function refuseEvent(element: ConvertedElement, message: string): Error {
  // Logs at once and hands the error back for the caller to throw.
  logger.error(message, { event: getText(element, 'id') });
  return refuse(message, { eventObject: element });
}
