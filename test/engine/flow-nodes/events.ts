/*
 * Carries out the events of a process, along with the send and receive tasks that act like message
 * events. Throwing nodes go through throwEvent or throwMessage and pass a token on at once;
 * catching nodes go through waitForEvent, which notes what they wait for on the flow node instance
 * and mostly suspends them. A timer keeps its due date on the instance, so that resume can set it
 * again from there. What must happen once an event is over, such as cancelling an activity or
 * following a link, is done in leave.
 */
import { BpmnError, UnprocessableEntityError } from '../../../engine-client/errors/errors';
import { BpmnType, EventType } from '../../../engine-client/process-model/enumerations';
import type {
  BoundaryEvent,
  EndEvent,
  Event,
  IntermediateCatchEvent,
  IntermediateThrowEvent,
  ReceiveTask,
  SendTask,
  StartEvent,
} from '../../../engine-client/process-model/flowNodes';
import { filterByType } from '../../../engine-client/process-model/Process';
import { findEscalationBoundaryEvent } from '../walk/boundaryEvents';
import { checkDataContract } from '../walk/checkDataContract';
import { getDueDate } from '../walk/dueDates';
import { type Behaviour, type Step, waits } from '../walk/Step';
import { getReference, sendEvent } from '../walk/sendEvent';
import { cancelAlternatives } from './gateways';

export const startEvent: Behaviour<StartEvent> = {
  run(step) {
    step.instance.eventName = getEventName(step);
    return step.instance.startToken;
  },
};

export const endEvent: Behaviour<EndEvent> = {
  run(step) {
    const { walk, node, instance, processInstance } = step;
    if (node.eventType === EventType.errorEvent) {
      const { name = '', code = '', message = '' } = node.errorEventDefinition ?? {};
      // Written before the throw, because run ends there without a result. Other end events get
      // these fields in leave, together with the end token.
      Object.assign(processInstance, { endEventId: node.id, endEventType: node.eventType });
      throw new BpmnError(name, code, step.interpolate(message));
    }
    if (node.eventType === EventType.terminateEvent) {
      for (const open of walk.store.getActiveFlowNodeInstances(instance.processInstanceId)) {
        // The end event spares itself, since it still has to pass its own token on below.
        if (open !== instance) walk.cancel(open, 'terminated');
      }
    }
    return throwEvent(step);
  },
  leave({ walk, node, instance, processInstance }, endToken) {
    Object.assign(processInstance, { endToken, endEventId: node.id, endEventType: node.eventType });
    walk.emit('END_EVENT_REACHED', [instance]);
  },
};

export const intermediateThrowEvent: Behaviour<IntermediateThrowEvent> = {
  run: throwEvent,
  leave(step, token) {
    if (step.node.eventType !== EventType.linkEvent) return;
    // a link goes on at the catching event of its name, as if a sequence flow led there
    const events = filterByType(step.walk.diagrams.getScope(step.processInstance).flowNodes, BpmnType.intermediateCatchEvent);
    // Link names are compared as they stand in the model, before any interpolation, and the first
    // match in the same scope is taken.
    const name = step.node.linkEventDefinition?.name;
    const target = events.find(
      ({ eventType, linkEventDefinition }) => eventType === EventType.linkEvent && linkEventDefinition?.name === name,
    );
    if (!target) throw new UnprocessableEntityError(`No link event catches '${name}'.`);
    step.walk.goTo(step, target, token);
  },
};

export const intermediateCatchEvent: Behaviour<IntermediateCatchEvent> = {
  run: waitForEvent,
  check: checkCondition,
  leave: cancelAlternatives,
  resume: setTimer,
};

/** Waits beside its activity, or begins with the error or escalation that it catches. */
export const boundaryEvent: Behaviour<BoundaryEvent> = {
  run: waitForEvent,
  check: checkCondition,
  leave({ walk, node, instance, processInstance }) {
    // Without a group there is no activity to cancel and nothing to wait beside again.
    const { attachedToInstanceId: groupId, previousFlowNodeInstanceId } = instance;
    if (!groupId) return;
    if (node.cancelActivity) {
      walk.cancelActivity({ groupId, instance }, instance);
    } else if (node.eventType === EventType.messageEvent || node.eventType === EventType.signalEvent) {
      // it may happen again while the activity goes on
      walk.enter(processInstance, node, instance.startToken, { attachedToInstanceId: groupId, previousFlowNodeInstanceId });
    }
  },
  resume: setTimer,
};

/** Sends a message and does not ask whether anybody received it. */
export const sendTask: Behaviour<SendTask> = {
  run: (step) => throwMessage(step, step.node.payload),
};

export const receiveTask: Behaviour<ReceiveTask> = {
  run: waitForEvent,
  leave: cancelAlternatives,
};

/**
 * For a message or signal the payload becomes the result; in all other cases the start token goes
 * on unchanged, whether or not an escalation was caught.
 */
function throwEvent(step: Step<EndEvent | IntermediateThrowEvent>): unknown {
  const { node, instance } = step;
  instance.eventName = getEventName(step);
  if (node.eventType === EventType.messageEvent || node.eventType === EventType.signalEvent) return throwMessage(step, node.inputValues);
  if (node.eventType === EventType.escalationEvent) escalate(step);
  return instance.startToken;
}

/** What was sent becomes the end token. */
function throwMessage(step: Step<SendTask | EndEvent | IntermediateThrowEvent>, payloadExpression: string | undefined): unknown {
  const { walk, node, instance } = step;
  const payload = step.evaluatePayload(payloadExpression);
  // Checked before anything is announced or sent, so a throw here keeps the event from going out.
  checkDataContract(step, node.dataContract, payload);
  // A send task comes here without passing through throwEvent, so the name has to be set here too.
  instance.eventName = getEventName(step);
  instance.customCorrelationId = node.customCorrelationId?.trim() ? step.interpolate(node.customCorrelationId) : undefined;
  // A node without an eventType, such as a send task, counts as a message.
  const isSignal = 'eventType' in node && node.eventType === EventType.signalEvent;
  walk.announce(isSignal ? 'signalTriggered' : 'messageTriggered', instance);
  sendEvent(walk, {
    type: isSignal ? EventType.signalEvent : EventType.messageEvent,
    name: instance.eventName ?? '',
    channel: isSignal ? node.signalChannel : node.messageChannel,
    payload,
    correlationId: instance.customCorrelationId,
    ownerId: instance.ownerId,
    startedByRootAccessToken: step.processInstance.startedByRootAccessToken,
    sender: getReference(instance),
  });
  return payload;
}

/** An escalation rises through the enclosing activities up to the first one that catches it, while its own path goes on. */
function escalate(step: Step<Event>): void {
  const { walk } = step;
  const code = step.node.escalationEventDefinition?.escalationCode;
  // Each round moves one process instance outwards. For an escalation two sub-processes deep, the
  // inner sub-process is asked first, then the outer one; the loop ends without effect when a
  // process instance has no parent.
  for (let parentId = step.processInstance.parentFlowNodeInstanceId; parentId; ) {
    const parent = walk.getStep(walk.store.findFlowNodeInstance(parentId)!);
    const catching = findEscalationBoundaryEvent(parent, code);
    if (catching) {
      const { groupId: previousFlowNodeInstanceId } = parent;
      const details = { previousFlowNodeInstanceId, attachedToInstanceId: previousFlowNodeInstanceId };
      // The boundary event is entered in the process instance of the activity it belongs to, not
      // in the one that threw, but it receives the thrower's start token.
      walk.enter(parent.processInstance, catching, step.instance.startToken, details);
      return;
    }
    parentId = parent.processInstance.parentFlowNodeInstanceId;
  }
}

function waitForEvent(step: Step<IntermediateCatchEvent | BoundaryEvent | ReceiveTask>): unknown {
  const { node, instance } = step;
  instance.eventName = getEventName(step);
  // A blank expression leaves triggerValue as it was.
  if (node.triggerValueInToken?.trim()) instance.triggerValue = step.interpolate(node.triggerValueInToken);
  switch (node.eventType) {
    case EventType.messageEvent:
    case EventType.signalEvent:
    case EventType.conditionalEvent:
      return waits;
    case EventType.timerEvent: {
      const { timerType, value } = node.timerEventDefinition ?? {};
      // For a timer, eventName normally holds the interpolated timer value, so it goes before the
      // raw one: a value of 'PT5M' gives the name 'PT5M', from which the due date is worked out.
      instance.dueAt = getDueDate(timerType, instance.eventName ?? value ?? '').toISOString();
      setTimer(step);
      return waits;
    }
    default:
      // Kinds that do not wait here, such as an error or escalation boundary event, pass their
      // token on at once, because they are entered when the event has already been caught.
      return instance.startToken;
  }
}

function setTimer({ walk, instance }: Step): void {
  // Resume also runs this for events that are not timers; they have no dueAt, and nothing is set
  // for them.
  if (instance.dueAt) walk.timers.set(instance.flowNodeInstanceId, instance.dueAt, () => walk.finish(instance, instance.startToken));
}

function checkCondition(step: Step<IntermediateCatchEvent | BoundaryEvent>): void {
  const condition = step.node.conditionalEventDefinition?.condition;
  // A condition that does not hold yet changes nothing, so the event stays open and can be checked
  // again.
  if (condition && step.evaluateCondition(condition)) step.walk.finish(step.instance, step.instance.startToken);
}

function getEventName(step: Step<Event | BoundaryEvent | SendTask | ReceiveTask>): string | undefined {
  const { node } = step;
  const definitions = 'eventType' in node ? (node as Event) : { messageEventDefinition: (node as SendTask).messageEventDefinition };
  // The first name that is not null or undefined wins, in the order message, signal, timer, link.
  // An empty string stops the search as well and is returned without interpolation.
  const name =
    definitions.messageEventDefinition?.name ??
    ('signalEventDefinition' in definitions ? definitions.signalEventDefinition?.name : undefined) ??
    ('timerEventDefinition' in definitions ? definitions.timerEventDefinition?.value : undefined) ??
    ('linkEventDefinition' in definitions ? definitions.linkEventDefinition?.name : undefined);
  return name && step.interpolate(name);
}
