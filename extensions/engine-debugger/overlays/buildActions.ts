/*
 * Works out the badges below a flow node from the execution that is looked at. `buildActions`
 * gathers the shared facts in a context, and three builders turn it into lists in which a
 * condition that fails leaves a falsy entry instead of an overlay. The caller has to filter those
 * out. Links run a command by name, while the iteration badge changes the model's choice directly.
 */
import { BpmnType, EventType } from '../../../engine-client/process-model/enumerations';
import { type FlowNodeInstance, FlowNodeInstanceState } from '../../../engine-client/records/FlowNodeInstance';
import type { Halvek } from '../../../workbench/Halvek';
import type { OptionalOverlays } from '../../engine-bpmn-viewer/shared/createDesignMarkers';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import type { EventReceivers } from '../document/EventReceivers';
import { isActive } from '../document/executions';
import type { FlowNodeRecord } from '../engineAdapter/DebuggerSelectionRecord';
import { createActionLink, createBelowItem, drawnBy } from './belowItems';
import { canRetryAtFlowNode } from './canRetryAtFlowNode';
import { RetryLink } from './RetryLink';

/**
 * Passed to all three builders, so they agree on the execution and on `link`, which is bound to
 * the model and the element's id.
 */
interface Context {
  halvek: Halvek;
  model: EngineDebuggerDocumentModel;
  eventReceivers: EventReceivers;
  record: FlowNodeRecord;
  /** The execution that stands for the flow node. */
  selected: FlowNodeInstance;
  link(tooltip: string, icon: string, command: string, ...commandArgs: unknown[]): OptionalOverlays[number];
}

/**
 * Suspended executions of these types can be continued from the diagram by the user.
 */
const interactiveTypes = [BpmnType.untypedTask, BpmnType.manualTask, BpmnType.userTask];
/**
 * Start events and receive tasks are left out, as they qualify for some event kinds only;
 * `catches` takes them as `otherType`.
 */
const catchTypes = [BpmnType.boundaryEvent, BpmnType.intermediateCatchEvent];

const { error, suspended, terminated } = FlowNodeInstanceState;
/**
 * One execution in such a state is enough to give the whole row `staysLarge`.
 */
const needsUser = [error, suspended, terminated];

/** The row below a flow node that has run: how often it did, who holds it, and what the user can do with it. */
export function buildActions(
  halvek: Halvek,
  model: EngineDebuggerDocumentModel,
  eventReceivers: EventReceivers,
  record: FlowNodeRecord,
): OptionalOverlays {
  const selected = model.choice.getSelectedFlowNodeInstanceByFlowNode(record);
  if (!selected) return [];
  const link: Context['link'] = (tooltip, icon, command, ...commandArgs) =>
    createActionLink(model, record.id, tooltip, icon, command, commandArgs);
  const context = { halvek, model, eventReceivers, record, selected, link };
  const staysLarge = record.flowNodeInstances.some(({ state }) => needsUser.includes(state)); // whichever of them is looked at
  // Spreading a `false` entry would make an object of it, so falsy entries pass through untouched.
  return [...buildIterations(context), ...buildTaskActions(context), ...buildEventActions(context)].map(
    (overlay) => overlay && { ...overlay, staysLarge },
  );
}

function buildIterations({ halvek, model, record, selected, link }: Context): OptionalOverlays {
  const { id: elementId, name, flowNodeInstances } = record;
  const { engineUrl, processInstanceId } = model;
  const count = flowNodeInstances.length;
  // The list runs from newest to oldest, so the position is counted backwards: of 3 executions,
  // index 0 is number 3, the latest, and index 2 is number 1, shown as `1/3`.
  const current = count - flowNodeInstances.indexOf(selected);
  const activeCount = flowNodeInstances.filter(isActive).length;
  const isLatest = current === count;
  // This looks at the newest execution, not at the selected one, so the link doesn't come and go
  // while the user steps through iterations.
  const canRetry = canRetryAtFlowNode(record, model);
  // With the list [c, b, a] and b selected this gives [b, c, a]; the set drops the second b and
  // keeps the order of first insertion.
  const retryable = [...new Set([selected, ...flowNodeInstances])]; // the first is proposed
  const retryArgs = [engineUrl, processInstanceId, name || elementId, retryable];
  return [
    canRetry &&
      drawnBy(
        RetryLink,
        { quarrow: halvek, engineUrl },
        createActionLink(model, elementId, 'Retry at FlowNodeInstance', 'fa-redo', 'engine.retryAtFlowNodeInstance', retryArgs),
      ),
    count > 1 &&
      activeCount > 0 &&
      createBelowItem({
        elementId,
        tooltip:
          activeCount === 1
            ? 'There is one Instance still waiting to be finished.'
            : `There are ${activeCount} Instances still waiting to be finished.`,
        icons: ['fas fa-hourglass'],
        text: ` ${activeCount}`,
      }),
    count > 1 &&
      createBelowItem({
        elementId,
        tooltip: `${isLatest ? `Flow Node was executed ${count} times.` : `Currently viewing Iteration No. ${current} of ${count}.`} Click to view previous Iteration.`,
        text: isLatest ? String(count) : `${current}/${count}`,
        // Holding Shift reverses the direction of the step.
        onClick: (id, { shiftKey }) => model.choice.navigateToNextFlowNodeInstance(id, shiftKey ? -1 : 1),
      }),
    hasOwnView(model, selected) &&
      link(
        'Open Child Process Instance in new tab',
        'fa-external-link',
        'engineDebugger.focusOrOpen',
        engineUrl,
        selected.childProcessInstanceId,
      ),
  ];
}

/** What a call activity has started, or a sub-process on engines that run it as a process instance. */
function hasOwnView(model: EngineDebuggerDocumentModel, { childProcessInstanceId, flowNodeType }: FlowNodeInstance): boolean {
  // No child id means no view. A call activity with one qualifies at once; a sub-process also
  // needs an engine that supports it and at least one execution of the child in the model.
  if (!childProcessInstanceId || flowNodeType === BpmnType.callActivity) return Boolean(childProcessInstanceId);
  return (
    flowNodeType === BpmnType.subProcess &&
    model.engine.supportsReworkedSubProcesses &&
    model.executions.flowNodeInstances.some(({ processInstanceId }) => processInstanceId === childProcessInstanceId)
  );
}

function buildTaskActions({ model, record, selected, link }: Context): OptionalOverlays {
  // Reservation, lock and continue badges concern a waiting execution, so other states get none.
  if (selected.state !== FlowNodeInstanceState.suspended) return [];
  const { flowNodeType: type, actualOwnerId, flowNodeInstanceId, businessRuleTaskData, externalTaskData } = selected;
  const task = businessRuleTaskData ?? externalTaskData;
  // A business rule task counts even without task data, in which case there is no `workerId` and
  // the lock shows as open; a service task counts only once it has external data.
  const isExternal = type === BpmnType.businessRuleTask || (type === BpmnType.serviceTask && Boolean(externalTaskData));
  const lock = (holder: string | undefined, heldText: string, freeText: string) =>
    createBelowItem({
      elementId: record.id,
      className: holder ? 'state-badge--suspended' : 'state-badge--running',
      tooltip: holder ? `${heldText} ${holder}` : freeText,
      icons: [holder ? 'far fa-lock' : 'far fa-lock-open'],
    });
  return [
    type === BpmnType.userTask && lock(actualOwnerId, 'Currently reserved by user', 'Currently not reserved by anybody'),
    interactiveTypes.includes(type) &&
      link('Continue Task', 'fa-play', 'engineDebugger.continueInteractiveTask', model, record, flowNodeInstanceId),
    isExternal && lock(task?.workerId, 'Currently being processed by worker', 'Waiting to be picked up by a worker'),
    isExternal &&
      !task?.workerId &&
      link('Continue Task', 'fa-play', 'engineDebugger.finishExternalServiceTask', model, record.flowNodeModel, task?.externalTaskId),
  ];
}

function buildEventActions({ model, record, selected, eventReceivers, link }: Context): OptionalOverlays {
  const { flowNodeModel } = record;
  const { engineUrl } = model;
  const { flowNodeType: type, eventType, eventName, triggeredByFlowNodeInstance: source } = selected;
  const isCatching = catchTypes.includes(type);
  // Three things must hold: the execution is active, its event is of this kind, and its type is a
  // catching one or the extra type. An active timer start event passes through `otherType`,
  // whereas a message start event doesn't, since there the extra type is the receive task.
  const catches = (kind: EventType, otherType?: BpmnType) => isActive(selected) && eventType === kind && (isCatching || type === otherType);
  // Left undefined, it matches no flow node type, so receive tasks get no trigger on engines
  // without that feature.
  const messageTask = model.engine.supportsTriggeringReceiveTasks ? BpmnType.receiveTask : undefined;
  // Names from the diagram are a fallback for executions whose `eventName` is empty or missing;
  // the `in` tests narrow the model to kinds that have such a definition.
  const message = flowNodeModel && 'messageEventDefinition' in flowNodeModel ? flowNodeModel.messageEventDefinition?.name : undefined;
  const signal = flowNodeModel && 'signalEventDefinition' in flowNodeModel ? flowNodeModel.signalEventDefinition?.name : undefined;
  const isThrowing = type === BpmnType.endEvent || type === BpmnType.intermediateThrowEvent;
  // An end or throw event without an event type has nothing to send, so no receivers are looked up
  // for it.
  const isSending = type === BpmnType.sendTask || (isThrowing && flowNodeModel && 'eventType' in flowNodeModel && flowNodeModel.eventType);
  const receivers = isSending ? eventReceivers.get(selected) : [];
  const goTo = (tooltip: string, { processInstanceId, flowNodeInstanceId }: { processInstanceId: string; flowNodeInstanceId: string }) =>
    link(tooltip, 'fa-external-link', 'engineDebugger.goToEventParticipant', engineUrl, processInstanceId, flowNodeInstanceId);
  return [
    catches(EventType.messageEvent, messageTask) &&
      link('Trigger Message Event', 'fa-paper-plane', 'engineDebugger.triggerMessageEvent', model, eventName || message, selected),
    catches(EventType.signalEvent) &&
      link('Trigger Signal Event', 'fa-signal-stream', 'engineDebugger.triggerSignalEvent', model, eventName || signal, selected),
    catches(EventType.timerEvent, BpmnType.startEvent) &&
      model.engine.supportsManualTimerTriggering &&
      link('Trigger Timer Event', 'fa-forward-fast', 'engineDebugger.triggerTimerEvent', model, selected),
    source && (isCatching || type === BpmnType.startEvent || type === BpmnType.receiveTask) && goTo('Go to Event Source', source),
    receivers.length === 1 && goTo('Go to Event Receiver', receivers[0]!),
    receivers.length > 1 &&
      link('Go to Event Receivers', 'fa-external-link', 'engineDebugger.open.chooseProcessInstanceFromList', engineUrl, receivers),
  ];
}
