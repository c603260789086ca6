/*
 * Draws the panes for what an event waits for or raises: timers, errors, escalations, messages,
 * signals and links. Each form reads its part of the flow node and turns it into labelled fields;
 * errors caught at a boundary and the escalations are left to drawing functions shared through
 * designedFlowNode. Most definitions are read with optional chaining, so a missing one gives an
 * undefined value. The timer is the exception and requires its definition. Throwing messages and
 * signals additionally show a custom correlation ID.
 */
import { TimerType } from '../../../engine-client/process-model/enumerations';
import { CommandLink, Field, fields } from '../../engine-core/shared/panes/fields';
import { drawCaughtErrors, drawCaughtEscalations, drawEscalation, timerTypes } from '../shared/designedFlowNode';
import { ofFlowNode } from './PaneForm';

/** What an event waits for, or raises. */
export const eventPanes = {
  TimerEventDefinition: ofFlowNode(({ quarrow, model, definition, selected, flowNode }) => {
    // Requires a timer definition: without one the destructuring throws, so the pane may be
    // displayed just for events that have it.
    const { timerType, value, enabled } = flowNode.timerEventDefinition!;
    const isCyclic = timerType === TimerType.timeCycle;
    // the engine lists cyclic timers only of events that lie directly in a process
    const process = isCyclic && definition.processes.find(({ flowNodes }) => flowNodes.some(({ id }) => id === selected.id));
    // For a cyclic timer inside a subprocess no process is found, so there is no link. Other
    // timers skip the search and have no link either.
    const link = process && (
      <CommandLink quarrow={quarrow} command="tolvaneBrowser.showCronjobsForStartEvent" args={[model.engineUrl, process.id, selected.id]}>
        Show in Cyclic Timers
      </CommandLink>
    );
    // A missing timer type is shown as 'unknown'. The row for Enabled is added for cyclic timers
    // alone, with the boolean turned into text for display.
    return (
      <>
        <Field label="Timer Type" link={link} value={timerType ? timerTypes[timerType] : 'unknown'} />
        {fields({ 'Timer Value': value, ...(isCyclic && { Enabled: String(enabled) }) })}
      </>
    );
  }),
  EventTriggerCondition: ofFlowNode(({ flowNode: { triggerValueInEventPayload, triggerValueInToken } }) =>
    triggerValueInEventPayload || triggerValueInToken ? (
      fields({ 'Trigger Value from Event': triggerValueInEventPayload, 'Trigger Value from Flow Node': triggerValueInToken })
    ) : (
      <p>Not set.</p>
    ),
  ),
  ErrorBoundaryEventDefinition: ofFlowNode(({ flowNode }) => drawCaughtErrors(flowNode)),
  ErrorEndEventDefinition: ofFlowNode(({ flowNode: { errorEventDefinition: error } }) =>
    fields({ 'Error Code': error?.code, 'Error Message': error?.message }),
  ),
  EscalationBoundaryEvent: ofFlowNode(({ flowNode }) => drawCaughtEscalations(flowNode)),
  EscalationThrowEvent: ofFlowNode(({ flowNode }) => drawEscalation(flowNode)),
  MessageCatchEvent: ofFlowNode(({ flowNode }) =>
    fields({ 'Message Name': flowNode.messageEventDefinition?.name, 'Message Channel': flowNode.messageChannel }),
  ),
  MessageThrowEvent: ofFlowNode(({ flowNode }) =>
    fields({
      'Message Name': flowNode.messageEventDefinition?.name,
      'Custom Correlation ID': flowNode.customCorrelationId,
      'Message Channel': flowNode.messageChannel,
    }),
  ),
  SignalCatchEvent: ofFlowNode(({ flowNode }) =>
    fields({ 'Signal Name': flowNode.signalEventDefinition?.name, 'Signal Channel': flowNode.signalChannel }),
  ),
  SignalThrowEvent: ofFlowNode(({ flowNode }) =>
    fields({
      'Signal Name': flowNode.signalEventDefinition?.name,
      'Custom Correlation ID': flowNode.customCorrelationId,
      'Signal Channel': flowNode.signalChannel,
    }),
  ),
  LinkCatchEventDefinition: ofFlowNode(({ flowNode }) => fields({ 'Link Name': flowNode.linkEventDefinition?.name })),
  LinkThrowEventDefinition: ofFlowNode(({ flowNode }) => fields({ 'Target Link Event Name': flowNode.linkEventDefinition?.name })),
};
