/*
 * Decides which buttons a flow node gets below it and what they do. A button needs its option
 * switched on and an execution it makes sense for. Where a click leaves several possibilities, the
 * row hands a list of entries to its parent, which lets the user pick, and each entry carries the
 * function that carries out the choice. Going to another flow node leaves the page for a new
 * address; displaying and retrying are left to the parent.
 */
import { BpmnType } from '../../engine-client/process-model/enumerations';
import { type FlowNodeInstance, type FlowNodeInstanceReference, FlowNodeInstanceState } from '../../engine-client/records/FlowNodeInstance';
import type { CommandPaletteEntry } from '../command-palette/CommandPalette';
import { type InspectedInstance, isRetryable } from './inspectedInstance';
import {
  ExecutionCount,
  FinishTaskButton,
  FlowNodeInstancesListButton,
  GoToFlowNodeButton,
  RetryFlowNodeInstanceButton,
} from './overlayButtons';

/**
 * These lists decide how a type is treated: a receiver leads back to its trigger, a sender to what
 * it triggered, and a type in neither has nowhere to go.
 */
const receivingTypes = [BpmnType.startEvent, BpmnType.intermediateCatchEvent, BpmnType.boundaryEvent, BpmnType.receiveTask];
const sendingTypes = [BpmnType.endEvent, BpmnType.intermediateThrowEvent, BpmnType.sendTask];
const finishableTypes = [BpmnType.manualTask, BpmnType.userTask, BpmnType.untypedTask];

/** What the user picks one of. */
export interface Choice {
  placeholder: string;
  entries: (CommandPaletteEntry & { choose(): void })[];
}

/**
 * An option left out counts as off, so without options the row is empty.
 */
export interface OverlayButtonOptions {
  showFlowNodeExecutionCount?: boolean;
  showFlowNodeInstancesListButton?: boolean;
  showGoToFlowNodeButton?: boolean;
  showFinishTaskButton?: boolean;
  showRetryFlowNodeInstanceButton?: boolean;
  /** A task was finished. */
  onFinish?(): void;
}

interface Props extends OverlayButtonOptions {
  inspected: InspectedInstance;
  /** The execution of the flow node that the diagram shows. */
  displayed: FlowNodeInstance;
  /**
   * Only hands the choice over; the function of the picked entry is called later by whoever shows
   * the list.
   */
  offerChoice(choice: Choice): void;
  display(flowNodeInstance: FlowNodeInstance): void;
  retry(flowNodeInstance: FlowNodeInstance): void;
}

/** The buttons below a flow node that has been executed, as far as they make sense for it. */
export function OverlayButtonRow({ inspected, displayed, offerChoice, display, retry, ...options }: Props) {
  const { flowNodeId, flowNodeInstanceId, flowNodeType, state } = displayed;
  // The execution on show is found in this list by identity, so displayed has to be an object out
  // of the same inspected. The list runs from new to old and the count from old to new: of three
  // executions, the one at index 0 is shown as number 3 and the one at index 2 as number 1.
  const instances = inspected.flowNodeInstances.filter((instance) => instance.flowNodeId === flowNodeId);
  const targets = getTargets(displayed, inspected.triggeredFlowNodeInstances);

  const chooseInstance = () =>
    offerChoice({
      placeholder: 'Select instance to display:',
      entries: instances.map((instance) => ({
        id: instance.flowNodeInstanceId,
        name: `${formatTime(instance)} - ${instance.flowNodeInstanceId} - ${instance.state}${instance === displayed ? ' (selected)' : ''}`,
        choose: () => display(instance),
      })),
    });
  const goToTarget = () => {
    // A single target needs no question. No target does not occur here, as the button is drawn
    // only if there is at least one.
    if (targets.length === 1) return goTo(targets[0]!);
    offerChoice({
      placeholder: 'Select target to go to:',
      entries: targets.map((target) => ({
        id: target.flowNodeInstanceId,
        name: [formatTime(target), target.flowNodeId, target.flowNodeName].filter(Boolean).join(' - '),
        choose: () => goTo(target),
      })),
    });
  };

  return (
    <>
      {options.showFlowNodeExecutionCount && instances.length > 1 && (
        <ExecutionCount count={instances.length} shown={instances.length - instances.indexOf(displayed)} />
      )}
      {options.showFlowNodeInstancesListButton && instances.length > 1 && <FlowNodeInstancesListButton onClick={chooseInstance} />}
      {options.showGoToFlowNodeButton && targets.length > 0 && (
        <GoToFlowNodeButton isSending={sendingTypes.includes(flowNodeType)} onClick={goToTarget} />
      )}
      {options.showFinishTaskButton && finishableTypes.includes(flowNodeType) && state === FlowNodeInstanceState.suspended && (
        <FinishTaskButton flowNodeInstanceId={flowNodeInstanceId} flowNodeType={flowNodeType} onFinish={options.onFinish} />
      )}
      {options.showRetryFlowNodeInstanceButton && isRetryable(inspected.processInstance) && (
        <RetryFlowNodeInstanceButton onClick={() => retry(displayed)} />
      )}
    </>
  );
}

/**
 * The reference to a trigger may lack a start time, unlike a full execution; its entry then simply
 * has no time in its name.
 */
type Target = FlowNodeInstanceReference & { startedAt?: Date };

/** What a receiver was triggered by, or what a sender has triggered. */
function getTargets(
  { flowNodeType, flowNodeInstanceId, triggeredByFlowNodeInstance }: FlowNodeInstance,
  triggered: FlowNodeInstance[],
): Target[] {
  // A receiver has one trigger at most, and none if it was started in another way.
  if (receivingTypes.includes(flowNodeType)) return triggeredByFlowNodeInstance ? [triggeredByFlowNodeInstance] : [];
  if (!sendingTypes.includes(flowNodeType)) return [];
  // One sender can have triggered several receivers, so all executions that name it as their
  // trigger are kept.
  return triggered.filter((instance) => instance.triggeredByFlowNodeInstance?.flowNodeInstanceId === flowNodeInstanceId);
}

const formatTime = ({ startedAt }: { startedAt?: Date }): string => startedAt?.toLocaleString('en-GB') ?? '';

/** The id of the process instance is the last part of the page's path. */
function goTo({ processInstanceId, flowNodeId = '', flowNodeInstanceId }: Target): void {
  // URLSearchParams escapes the values, so the ids can go in as they are. A target without a flow
  // node id gets an empty selected.
  const view = new URLSearchParams({ selected: flowNodeId, instance: flowNodeInstanceId });
  // A relative address replaces the last part of the path and the whole query: from
  // /instances/a?selected=x, target b leads to /instances/b with the new query. Encoding keeps a
  // slash within the id from adding a part to the path.
  location.assign(new URL(`${encodeURIComponent(processInstanceId)}?${view}`, location.href));
}
