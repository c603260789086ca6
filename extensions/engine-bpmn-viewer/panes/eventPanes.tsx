import { TimerType } from '../../../engine-client/process-model/enumerations';
import { CommandLink, Field, fields } from '../../engine-core/shared/panes/fields';
import { ofFlowNode } from './PaneForm';

const timerTypes: Record<string, string> = {
  [TimerType.timeCycle]: 'Cronjob',
  [TimerType.timeDate]: 'Date',
  [TimerType.timeDuration]: 'Duration',
};

/** What an event waits for, or raises. */
export const eventPanes = {
  TimerEventDefinition: ofFlowNode(({ quarrow, model, definition, selected, flowNode }) => {
    const { timerType, value, enabled } = flowNode.timerEventDefinition!;
    const isCyclic = timerType === TimerType.timeCycle;
    // the engine lists cyclic timers only of events that lie directly in a process
    const process = isCyclic && definition.processes.find(({ flowNodes }) => flowNodes.some(({ id }) => id === selected.id));
    const link = process && (
      <CommandLink quarrow={quarrow} command="tolvaneBrowser.showCronjobsForStartEvent" args={[model.engineUrl, process.id, selected.id]}>
        Show in Cyclic Timers
      </CommandLink>
    );
    return (
      <>
        <Field label="Timer Type" link={link} value={timerTypes[timerType ?? ''] ?? 'unknown'} />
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
  ErrorBoundaryEventDefinition: ofFlowNode(({ flowNode }) => {
    const { code, message } = flowNode.errorEventDefinition!;
    if (!code && !message) return <p>Catches all Errors</p>;
    return (
      <>
        <p>Catches specific Errors</p>
        {fields({ 'Error Code': code, 'Error Message': message })}
      </>
    );
  }),
  ErrorEndEventDefinition: ofFlowNode(({ flowNode: { errorEventDefinition: error } }) =>
    fields({ 'Error Code': error?.code, 'Error Message': error?.message }),
  ),
  EscalationBoundaryEvent: ofFlowNode(({ flowNode }) => {
    const { escalationCode, name } = flowNode.escalationEventDefinition ?? {};
    if (!escalationCode && !name) return <p>Catches all Escalations</p>;
    return (
      <>
        <p>Catches specific Escalation</p>
        {fields({ 'Escalation Code': escalationCode, 'Escalation Name': name })}
      </>
    );
  }),
  EscalationThrowEvent: ofFlowNode(({ flowNode: { escalationEventDefinition: escalation } }) =>
    fields({ 'Escalation Code': escalation?.escalationCode, 'Escalation Name': escalation?.name }),
  ),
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
