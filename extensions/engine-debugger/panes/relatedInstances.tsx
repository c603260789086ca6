/*
 * Shows what a chosen flow node instance set going elsewhere: process instances it triggered,
 * events it continued, and the child process instance of a call activity or sub-process. The forms
 * go through ofInstance, which supplies the chosen instance and its diagram element. Triggered
 * instances and continued events must be asked of the engine, so their panes hand a query and a
 * row renderer to LoadedList. A child's ID is already on the instance and needs no query.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { ElementRow } from '../../../components/panes/ElementRow';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { Halvek } from '../../../workbench/Halvek';
import { fields } from '../../engine-core/shared/panes/fields';
import { KindIcon } from '../../engine-core/shared/panes/flowLinks';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { openDebugger, RemoteFlowNodeInstanceLink } from './shared/links';
import { describeText } from './shared/openableTexts';
import { type InstanceContext, ofInstance, type PaneForm, textPaneOfInstance } from './shared/PaneForm';

/**
 * Shared by the call activity and sub-process forms, which show it as long as the instance has no
 * childProcessInstanceId.
 */
const notStarted = <p>Child Process Instance has not yet started.</p>;

/** What the chosen instance has started or moved on in other process instances. */
export const relatedInstances = {
  TriggeredProcessInstances: ofInstance((context) => (
    <TriggeredProcessInstancesPane key={context.instance.flowNodeInstanceId} {...context} />
  )),
  ContinuedEvents: ofInstance((context) => <ContinuedEventsPane key={context.instance.flowNodeInstanceId} {...context} />),
  CallActivityChildProcessInstance: ofInstance(
    ({ quarrow, model, element, instance: { childProcessInstanceId, targetProcessModelId = element.targetProcessModelId } }) =>
      childProcessInstanceId ? (
        <ChildProcessInstanceLink
          quarrow={quarrow}
          model={model}
          processInstanceId={childProcessInstanceId}
          processModelId={targetProcessModelId}
        />
      ) : (
        notStarted
      ),
  ),
  SubProcessChildProcessInstance: ofInstance(({ quarrow, model, element, instance: { childProcessInstanceId } }) =>
    childProcessInstanceId ? (
      <ChildProcessInstanceLink quarrow={quarrow} model={model} processInstanceId={childProcessInstanceId} processModelId={element.id} />
    ) : (
      notStarted
    ),
  ),
  CallActivityDefinition: ofInstance(({ element: { targetProcessModelId, startEventId } }) =>
    fields({ 'Target Process Model': targetProcessModelId, 'Start Event ID': startEventId }),
  ),
  CallActivityPayload: textPaneOfInstance((context) =>
    describeText(context, 'Call Activity Payload', { fragmentId: `${context.instance.flowNodeInstanceId}-call-activity-payload` }),
  ),
} satisfies Record<string, PaneForm>;

/**
 * Rows lead to whole process instances, so a click opens the debugger for that processInstanceId.
 * An empty processModelName gives way to the model ID.
 */
function TriggeredProcessInstancesPane({ quarrow, model, instance }: InstanceContext) {
  return (
    <LoadedList
      load={() => model.engine.findProcessInstancesTriggeredBy(instance.flowNodeInstanceId)}
      empty={`No Process Instances were started by this ${getSenderName(instance)}.`}
    >
      {({ processInstanceId, processModelId, processModelName }) => (
        <ElementRow
          key={processInstanceId}
          icon={<KindIcon type="bpmn:Participant" />}
          label={processModelName || processModelId}
          sublabel={processInstanceId}
          onClick={openDebugger(quarrow, model, processInstanceId)}
        />
      )}
    </LoadedList>
  );
}

/**
 * Here the results are flow node instances, possibly of other process instances, hence the remote
 * link in place of a plain row.
 */
function ContinuedEventsPane({ quarrow, model, instance }: InstanceContext) {
  return (
    <LoadedList
      load={() => model.engine.findEventsContinuedBy(instance.flowNodeInstanceId)}
      empty={`No Flow Node Instances were continued by this ${getSenderName(instance)}.`}
    >
      {(continued) => (
        <RemoteFlowNodeInstanceLink key={continued.flowNodeInstanceId} quarrow={quarrow} model={model} instance={continued} />
      )}
    </LoadedList>
  );
}

/**
 * Word for the empty message: a send task gives Task, and other flow node types give Event.
 */
const getSenderName = ({ flowNodeType }: InstanceContext['instance']) => (flowNodeType === BpmnType.sendTask ? 'Task' : 'Event');

interface LoadedListProps<Item> {
  /** Asked once. */
  load(): Promise<Item[]>;
  /**
   * Shown once loading has finished without a single item.
   */
  empty: string;
  /**
   * Renders one item. The returned element needs a key of its own, since the results are placed
   * side by side as an array.
   */
  children(item: Item): ReactNode;
}

/**
 * Loads once per mount and ignores later changes of load. The panes above are therefore keyed by
 * flowNodeInstanceId: choosing another instance mounts a new list, which starts at Loading and
 * runs its own query. Without that key the rows of the previous instance would remain.
 */
function LoadedList<Item>({ load, empty, children }: LoadedListProps<Item>) {
  const [items, setItems] = useState<Item[] | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another instance gets a list of its own
  useEffect(() => {
    // Guards against an answer that arrives after unmounting; the cleanup clears the flag and the
    // late result is dropped.
    let isShown = true;
    void load().then((loaded) => isShown && setItems(loaded));
    return () => {
      isShown = false;
    };
  }, []);
  // Null means not yet answered, whereas an empty array is an answer and leads to the empty text.
  if (!items) return <p>Loading...</p>;
  return items.length > 0 ? items.map(children) : <p>{empty}</p>;
}

interface ChildLinkProps {
  quarrow: Halvek;
  model: EngineDebuggerDocumentModel;
  processInstanceId: string;
  /**
   * For a call activity this is the target recorded on the instance, or the one in the diagram if
   * that is undefined; for a sub-process it is the ID of the element itself.
   */
  processModelId?: string;
}

/**
 * The instance ID moves up when the model ID is missing. With model Order and instance 42, the
 * label is Order and the sublabel 42; without a model, the label is 42 and the sublabel stays
 * undefined, so the ID is not shown twice.
 */
function ChildProcessInstanceLink({ quarrow, model, processInstanceId, processModelId }: ChildLinkProps) {
  return (
    <ElementRow
      title="Open Child Process Instance in new tab"
      label={processModelId || processInstanceId}
      sublabel={processModelId && processInstanceId}
      onClick={openDebugger(quarrow, model, processInstanceId)}
    />
  );
}
