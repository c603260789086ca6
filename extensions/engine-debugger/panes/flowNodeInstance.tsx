/*
 * Draws the panes that apply to flow nodes of any type: the instance and its choosers, its
 * neighbours, its error, its tokens and its scripts. Most forms work on the chosen instance, while
 * the general information works on the selected record and so also serves nodes that were never
 * executed. Choosing an instance or a group writes to model.choice, the same object that the
 * display tests ask for the chosen instance. The error form spreads two forms into one, and the
 * later one wins wherever both define the same member. The small builders at the end are function
 * declarations because the table calls them while the module loads.
 */
import { EventType } from '../../../engine-client/process-model/enumerations';
import { getHumanizedDateTime } from '../../engine-core/shared/dateTimes';
import type { FlowNodeFields } from '../../engine-core/shared/panes/FlowNodeFields';
import { Field, fields } from '../../engine-core/shared/panes/fields';
import { JumpToSymbolInSolutionLink } from '../../engine-core/shared/panes/JumpToSymbolInSolutionLink';
import { getShortFlowNodeInstanceId, getShortMultiInstanceId } from '../../engine-core/shared/shortIds';
import { ErrorSummary } from './shared/ErrorSummary';
import { FlowNodeInstanceJsonPropertyBlock } from './shared/FlowNodeInstanceJsonPropertyBlock';
import { InstanceSelect } from './shared/InstanceSelect';
import { StateField } from './shared/instanceFields';
import { getNextFlowNodeInstances, getPreviousFlowNodeInstances } from './shared/instanceLookups';
import { FlowNodeInstanceLink, RemoteFlowNodeInstanceLink } from './shared/links';
import { describeText } from './shared/openableTexts';
import { type InstanceContext, ofInstance, ofRecord, type PaneForm, textPaneOfInstance } from './shared/PaneForm';
import type { ElementTextName } from './shared/texts';

/** What every flow node has. */
export const flowNodeInstance = {
  FlowNodeInstance: ofInstance(drawInstance),
  FlowNodeInfo: ofRecord('FlowNode', ({ quarrow, processInstance: { processDefinitionId }, record }) => {
    // Separates two cases: without flowNodeModel the node is not in the executed process, and with
    // it but without instances the node was never reached. At most one of the two notes appears.
    // The lane is read from the first instance, so it is left out when there is none.
    const { id, name, shapeType, flowNodeModel, flowNodeInstances } = record;
    // The prefix is cut only at the start of the type, so bpmn:UserTask reads UserTask. Spreading
    // a false or missing value adds no entry, which removes the label along with the value.
    return (
      <>
        <Field
          label="Flow Node ID"
          value={id}
          link={processDefinitionId && <JumpToSymbolInSolutionLink quarrow={quarrow} definitionId={processDefinitionId} elementId={id} />}
        />
        {fields({
          'Flow Node Name': name,
          'Flow Node Type': shapeType.replace(/^bpmn:/, ''),
          ...(flowNodeModel && { 'Event Type': getEventName(flowNodeModel) }),
          ...(flowNodeInstances.length > 0 && { 'Flow Node Lane': flowNodeInstances[0]!.flowNodeLane }),
        })}
        {!flowNodeModel && <p>This Flow Node is not part of the executed process.</p>}
        {flowNodeModel && flowNodeInstances.length === 0 && <p>This Flow Node was not executed.</p>}
      </>
    );
  }),
  LoopConfiguration: ofInstance((context) => (
    <>
      <FlowNodeInstanceJsonPropertyBlock context={context} propertyName="Break Condition" />
      {fields({
        'Timeout between iterations (Definition)': context.element.timeoutBetweenLoopIterations,
        'Maximum Number of iterations (Definition)': context.element.maxLoopIterations,
      })}
    </>
  )),
  SequentialMultiInstance: ofInstance(({ element }) =>
    fields({ 'Timeout between iterations (Definition)': element.timeoutBetweenLoopIterations }),
  ),
  NextFlowNodeInstances: neighbours(getNextFlowNodeInstances),
  PreviousFlowNodeInstances: neighbours(getPreviousFlowNodeInstances),
  EventTriggerSource: ofInstance(
    ({ quarrow, model, instance: { triggeredByFlowNodeInstance: sender } }) =>
      sender && <RemoteFlowNodeInstanceLink quarrow={quarrow} model={model} instance={sender} />,
  ),
  FlowNodeInstanceError: {
    ...textPaneOfInstance((context) => describeText(context, 'Error', { fragmentId: `${context.instance.flowNodeInstanceId}-error` })),
    ...ofInstance(({ quarrow, instance: { error } }) => error && <ErrorSummary quarrow={quarrow} error={error} />),
  },
  EndToken: text('End Token', 'end-token'),
  StartToken: text('Start Token', 'start-token'),
  MultiInstanceStartToken: groupToken('Multi Instance Start Token', 'multi-instance-start-token'),
  // spelled as in the tabs that stored layouts hold
  MultiInstanceEndToken: groupToken('Multi Instance End Token', 'mutli-instance-end-token'),
  PostScript: text('Post Script', 'post-script'),
  PreScript: text('Pre Script', 'pre-script'),
  DataContract: text('Data Contract', 'data-contract'),
} satisfies Record<string, PaneForm>;

function drawInstance({ model, record, instance, element }: InstanceContext) {
  // A group picked by the user comes first; until then the group of the shown instance is used, so
  // that the list below contains that instance.
  const groupId = model.choice.selectedMultiInstanceId ?? instance.multiInstanceMetadataId;
  // Only nodes with a loop marker are narrowed to one group. With three instances in group A and
  // two in group B, choosing A lists three; without a marker all five would be listed.
  const instances = element.loopMarker
    ? record.flowNodeInstances.filter(({ multiInstanceMetadataId }) => multiInstanceMetadataId === groupId)
    : record.flowNodeInstances;
  // Collects the groups that really have instances in this record. The next line drops the others,
  // since choosing one would leave the list of instances empty.
  const shownGroupIds = new Set(record.flowNodeInstances.map(({ multiInstanceMetadataId }) => multiInstanceMetadataId));
  // Records without group metadata give an empty list instead of undefined, as the options are
  // mapped below.
  const groups = record.multiInstanceMetadata?.filter(({ multiInstanceId }) => shownGroupIds.has(multiInstanceId)) ?? [];
  return (
    <>
      {element.loopMarker && (
        <InstanceSelect
          label="Multi Instance"
          options={groups.map(({ multiInstanceId, state, startedAt }) => ({
            value: multiInstanceId,
            label: getShortMultiInstanceId(multiInstanceId),
            date: startedAt,
            state,
          }))}
          chosenId={groupId}
          onChoose={(id) => model.choice.selectMultiInstance(id)}
        />
      )}
      <InstanceSelect
        label="Flow Node Instance"
        options={instances.map(({ flowNodeInstanceId, state, startedAt }) => ({
          value: flowNodeInstanceId,
          label: getShortFlowNodeInstanceId(flowNodeInstanceId),
          date: startedAt,
          state,
        }))}
        chosenId={instance.flowNodeInstanceId}
        onChoose={(id) => model.choice.selectFlowNodeInstance(id)}
      />
      <Field label="Flow Node Instance ID" value={instance.flowNodeInstanceId} />
      <StateField state={instance.state} />
      {fields({ 'Created At': getHumanizedDateTime(instance.startedAt), 'Finished At': getHumanizedDateTime(instance.finishedAt) })}
    </>
  );
}

/**
 * Typed over the whole enumeration, so a new event type without a name here fails to compile.
 */
const eventNames: Record<EventType, string> = {
  [EventType.conditionalEvent]: 'Conditional Event',
  [EventType.errorEvent]: 'Error Event',
  [EventType.escalationEvent]: 'Escalation Event',
  [EventType.linkEvent]: 'Link Event',
  [EventType.messageEvent]: 'Message Event',
  [EventType.signalEvent]: 'Signal Event',
  [EventType.terminateEvent]: 'Termination Event',
  [EventType.timerEvent]: 'Timer Event',
};

/**
 * A node without an event type, such as a task, reads 'None' rather than losing the row.
 */
const getEventName = ({ eventType }: FlowNodeFields) => (eventType ? eventNames[eventType] : 'None');

/**
 * Takes the lookup as a parameter, typed like the one for the next instances, so both directions
 * share one drawing. The index serves as key because the links keep no state of their own order.
 */
function neighbours(getInstances: typeof getNextFlowNodeInstances): PaneForm {
  return ofInstance(({ model, instance }) =>
    getInstances(model, instance).map((neighbour, index) => <FlowNodeInstanceLink key={index} model={model} instance={neighbour} />),
  );
}

/**
 * The tab becomes the end of the fragment: instance i1 with 'end-token' gives i1-end-token. As
 * stored layouts hold these spellings, changing one would break the match with tabs saved earlier.
 */
function text(name: ElementTextName, tab: string): PaneForm {
  return textPaneOfInstance((context) => describeText(context, name, { fragmentId: `${context.instance.flowNodeInstanceId}-${tab}` }));
}

/** Belongs to all executions of a multi-instance activity together. */
function groupToken(name: ElementTextName, tab: string): PaneForm {
  return textPaneOfInstance((context) => {
    // The group's ID is the owner, and the instance's own ID steps in only when the group is
    // undefined; a null would not trigger the default. Instances i1 and i2 of group g both give g
    // as owner.
    const { flowNodeInstanceId, multiInstanceMetadataId: ownerId = flowNodeInstanceId } = context.instance;
    // The owner goes into both the description and the fragment, so all instances of a group lead
    // to the same tab instead of one each.
    return describeText(context, name, { ownerId, fragmentId: `${ownerId}-${tab}` });
  });
}
