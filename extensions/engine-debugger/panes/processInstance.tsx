/*
 * Holds the pane forms that describe a process instance as a whole: model, definition, state,
 * error, start and end events, timing, user and metadata. A form gets a PaneContext when it is
 * drawn and reads mainly its processInstance; the document model adds what the diagram knows, such
 * as version, exporter and timer definitions. Short forms are written inside the table, while
 * longer ones are function declarations below it, which are hoisted and can therefore be named
 * before they appear. The satisfies clause checks the forms against PaneForm yet keeps the literal
 * keys in the exported type.
 */
import { EventType, TimerType } from '../../../engine-client/process-model/enumerations';
import { getHumanizedDateTime, getHumanizedDurationFromValue } from '../../engine-core/shared/dateTimes';
import { getEventTypeText } from '../../engine-core/shared/displayTexts';
import { CommandLink, Field, fields } from '../../engine-core/shared/panes/fields';
import { JumpToSymbolInSolutionLink } from '../../engine-core/shared/panes/JumpToSymbolInSolutionLink';
import { TextBlock } from '../../engine-core/shared/panes/TextBlock';
import type { ParticipantRecord } from '../engineAdapter/DebuggerSelectionRecord';
import { ErrorSummary } from './shared/ErrorSummary';
import { StateField } from './shared/instanceFields';
import { RemoteFlowNodeInstanceLink } from './shared/links';
import { describeProcessText } from './shared/openableTexts';
import { ofRecord, type PaneContext, type PaneForm, textPane } from './shared/PaneForm';
import { ShowInCyclicTimersLink } from './shared/ShowInCyclicTimersLink';

/** The process instance as a whole. */
export const processInstance = {
  ProcessModelInfo: { draw: drawProcessModel },
  ProcessDefinitionInfo: {
    // ID and hash come from the instance, so they can be shown even if the model has no
    // processDefinition; the two exporter values are then undefined.
    draw: ({ model: { processDefinition }, processInstance: { processDefinitionId, hash } }) =>
      fields({
        'Definition ID': processDefinitionId,
        'Exported by': processDefinition?.exporter,
        'Exporter Version': processDefinition?.exporterVersion,
        Hash: hash,
      }),
  },
  CollapsedPool: ofRecord('Participant', ({ quarrow, processInstance: { processDefinitionId }, record: { id, name } }) => (
    <>
      {name && <Field label="Model Name" value={name} />}
      <Field
        label="Participant ID"
        value={id}
        link={<JumpToSymbolInSolutionLink quarrow={quarrow} definitionId={processDefinitionId} elementId={id} />}
      />
    </>
  )),
  ProcessInstanceInfo: { draw: drawProcessInstance },
  ProcessInstanceTriggeredBy: {
    // An instance without a triggering flow node instance draws nothing here.
    draw: ({ quarrow, model, processInstance: { triggeredByFlowNodeInstance: sender } }) =>
      sender && <RemoteFlowNodeInstanceLink quarrow={quarrow} model={model} instance={sender} />,
  },
  ProcessInstanceError: {
    // Text and drawing differ in this form: getText describes the error through
    // describeProcessText, while draw shows the shorter ErrorSummary and does not call getText.
    getText: ({ processInstance }) => describeProcessText(processInstance, 'Error', 'error'),
    draw: ({ quarrow, processInstance: { error } }) => error && <ErrorSummary quarrow={quarrow} error={error} />,
  },
  ProcessInstanceStartEvent: { draw: drawStartEvent },
  ProcessInstanceEndEvent: { draw: drawEndEvent },
  ProcessInstanceRuntime: {
    // Spreading a falsy value adds no key, so an unset date leaves out its whole row. An instance
    // with just createdAt set gets Started At and Total Duration, but neither Finished At nor Last
    // Restarted At.
    draw: ({ processInstance: { createdAt, finishedAt, restartedAt, durationInMilliseconds } }) =>
      fields({
        'Started At': getHumanizedDateTime(createdAt),
        ...(finishedAt && { 'Finished At': getHumanizedDateTime(finishedAt) }),
        ...(restartedAt && { 'Last Restarted At': getHumanizedDateTime(restartedAt) }),
        'Total Duration': getHumanizedDurationFromValue(durationInMilliseconds),
      }),
  },
  ProcessInstanceUser: {
    // The token row is always there, as a missing flag reads No; the Terminated by row needs a
    // user id.
    draw: ({ processInstance: { startedByRootAccessToken, ownerId, terminatedByUserId } }) =>
      fields({
        'Uses Root Access Token': startedByRootAccessToken ? 'Yes' : 'No',
        'Started by': ownerId,
        ...(terminatedByUserId && { 'Terminated by': terminatedByUserId }),
      }),
  },
  CorrelationMetadata: textPane(({ processInstance }) =>
    describeProcessText(processInstance, 'Correlation Metadata', 'correlation-metadata'),
  ),
  ProcessInstanceMetadata: textPane(({ processInstance }) => describeProcessText(processInstance, 'Process Instance Metadata', 'metadata')),
} satisfies Record<string, PaneForm>;

/** The pool may run another process than this instance; version and link are those of the instance. */
function drawProcessModel({ quarrow, model, processInstance }: PaneContext) {
  const { processModelId, processModelName, processDefinitionId } = processInstance;
  // The cast is not checked at run time. With nothing selected, or an element without these
  // fields, the pool values are undefined and those of the instance are used below.
  const pool = model.selectedElements[0] as ParticipantRecord | undefined;
  // Name and ID fall back differently: || also replaces an empty pool name, whereas ?? replaces
  // just null or undefined, so an empty pool ID would stay. The name row depends on the instance
  // having a name, whatever the pool is called.
  return (
    <>
      {processModelName && <Field label="Model Name" value={pool?.processModelName || processModelName} />}
      <Field
        label="Model ID"
        value={pool?.processModelId ?? processModelId}
        link={<JumpToSymbolInSolutionLink quarrow={quarrow} definitionId={processDefinitionId} elementId={processModelId} />}
      />
      {fields({ Version: model.processModel?.version, Singleton: model.processModel?.isSingleton ? 'True' : 'False' })}
    </>
  );
}

/**
 * Both commands take their arguments by position, the engine URL first and then the ID, because an
 * ID has to be looked up on the engine it belongs to. The parent row appears just for instances
 * that have a parent.
 */
function drawProcessInstance({ quarrow, model: { engineUrl }, processInstance }: PaneContext) {
  const { state, correlationId, processInstanceId, parentProcessInstanceId } = processInstance;
  return (
    <>
      <StateField state={state} />
      <Field
        label="Correlation ID"
        value={correlationId}
        link={
          <CommandLink quarrow={quarrow} command="engineDebugger.showFullCorrelation" args={[engineUrl, correlationId]}>
            View entire Correlation
          </CommandLink>
        }
      />
      <Field label="Process Instance ID" value={processInstanceId} />
      {parentProcessInstanceId && (
        <Field
          label="Parent Process Instance"
          value={parentProcessInstanceId}
          link={
            <CommandLink quarrow={quarrow} command="engineDebugger.goToParentProcessInstance" args={[engineUrl, parentProcessInstanceId]}>
              Open in new tab
            </CommandLink>
          }
        />
      )}
    </>
  );
}

/**
 * Start event types that are named as such in the pane; drawStartEvent turns others into null. The
 * element type admits undefined so that includes accepts an instance without a startEventType.
 */
const startEventTypes: (string | undefined)[] = [EventType.messageEvent, EventType.signalEvent, EventType.timerEvent];

/**
 * Combines two sources: ID and type are taken from the instance, while the timer definition is
 * found in the process model.
 */
function drawStartEvent({ quarrow, editorDocument, model, processInstance }: PaneContext) {
  const { startEventId, startEventType } = processInstance;
  // Without a process model, or when no start event has this ID, the result is undefined; isCyclic
  // is then false and the link is left out, but the other rows still appear.
  const startEvent = model.processModel?.getStartEvents().find(({ id }) => id === startEventId);
  // Being true implies that startEvent was found, which is why the link below can read
  // startEvent.id without a check.
  const isCyclic = startEvent?.timerEventDefinition?.timerType === TimerType.timeCycle;
  // A message start event passes its own type on to getEventTypeText; an undefined type, or one
  // outside the list, is passed as null.
  const type = getEventTypeText(startEventTypes.includes(startEventType) ? startEventType : null);
  return (
    <>
      <Field
        label="Start Event ID"
        value={startEventId}
        link={isCyclic && <ShowInCyclicTimersLink quarrow={quarrow} model={model} startEventId={startEvent.id} />}
      />
      <Field label="Start Event Type" value={`${type} Start Event`} />
      <TextBlock
        quarrow={quarrow}
        editorDocument={editorDocument}
        text={describeProcessText(processInstance, 'Start Token', 'start-token')}
      />
    </>
  );
}

/**
 * Unlike the start event, the type is handed to getEventTypeText unfiltered, and the process model
 * is not needed.
 */
function drawEndEvent({ quarrow, editorDocument, processInstance }: PaneContext) {
  const { endEventId, endEventType } = processInstance;
  const type = getEventTypeText(endEventType);
  // The type depends on the ID: as long as endEventId is unset, the type value is unset too,
  // instead of a text ending in End Event for an event that was not reached.
  return (
    <>
      {fields({ 'End Event ID': endEventId, 'End Event Type': endEventId && `${type} End Event` })}
      <TextBlock quarrow={quarrow} editorDocument={editorDocument} text={describeProcessText(processInstance, 'End Token', 'end-token')} />
    </>
  );
}
