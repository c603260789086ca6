/*
 * Draws the panes for events, for deciding gateways and for custom correlation IDs, setting what
 * the diagram defines beside what the chosen instance evaluated. Each entry is a form made by
 * ofInstance or textPaneOfInstance, whose callback receives the instance's context and picks the
 * fields it needs. The message and signal payload forms come from one shared builder, and the
 * timer form works out a time from the instance's evaluated value. Whether a form is shown is not
 * decided here; missing definitions are met with optional chaining or defaults.
 */
import { addDuration } from '../../../base/addDuration';
import { TimerType } from '../../../engine-client/process-model/enumerations';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import {
  drawCaughtErrors,
  drawCaughtEscalations,
  drawEscalation,
  drawOutgoingFlows,
  timerTypes,
} from '../../engine-bpmn-viewer/shared/designedFlowNode';
import { getHumanizedDateTime } from '../../engine-core/shared/dateTimes';
import { Field, fields } from '../../engine-core/shared/panes/fields';
import { evaluatedFields } from './shared/instanceFields';
import { describeText } from './shared/openableTexts';
import { type InstanceContext, ofInstance, type PaneForm, textPaneOfInstance } from './shared/PaneForm';
import { ShowInCyclicTimersLink } from './shared/ShowInCyclicTimersLink';

/**
 * Stands in where the element defines no value, even if the instance should carry one, as both
 * users check the definition first.
 */
const notSet = <p>Not set.</p>;

/** What only events of one kind, and gateways that decide, have. */
export const eventsAndGateways = {
  ExclusiveSplitGateway: ofInstance(({ model, element }) => model.processModel && drawOutgoingFlows(model, model.processModel, element)),
  ConditionalEventDefinition: textPaneOfInstance(
    ({ model, record }) =>
      describeText({ model, record }, 'Condition', {
        fragmentId: `${record.id}-condition`,
        dataTest: 'open-conditional-event-condition-definition-in-new-tab',
      }),
    { size: 'medium', htmlId: 'debugger-conditional-event-condition-definition-property' },
  ),
  ErrorBoundaryEventDefinition: ofInstance(({ element }) => drawCaughtErrors(element)),
  ErrorEndEventDefinition: ofInstance(({ element: { errorEventDefinition: { code, message } = {} }, model, instance }) =>
    fields({
      'Error Code': code,
      ...(model.engine.supportsRuntimeExpressionInErrorMessage
        ? { 'Error Message (Definition)': message, 'Error Message (Evaluated)': instance.error?.message }
        : { 'Error Message': message }),
    }),
  ),
  LinkCatchEventDefinition: ofInstance(({ element }) => fields({ 'Link Name': element.linkEventDefinition?.name })),
  LinkThrowEventDefinition: ofInstance(({ element }) => fields({ 'Target Link Event Name': element.linkEventDefinition?.name })),
  MessageEventName: ofInstance(({ element }) =>
    fields({ 'Message Name': element.messageEventDefinition?.name, 'Message Channel': element.messageChannel }),
  ),
  MessageEventPayload: payloadPane('Message'),
  SignalEventName: ofInstance(({ element }) =>
    fields({ 'Signal Name': element.signalEventDefinition?.name, 'Signal Channel': element.signalChannel }),
  ),
  SignalEventPayload: payloadPane('Signal'),
  EscalationThrowEvent: ofInstance(({ element }) => drawEscalation(element)),
  EscalationBoundaryEvent: ofInstance(({ element }) => drawCaughtEscalations(element)),
  TimerEventDefinition: ofInstance(drawTimer),
  CustomCorrelationId: ofInstance(({ element: { customCorrelationId }, instance }) =>
    customCorrelationId ? evaluatedFields('Custom Correlation ID', instance.customCorrelationId, customCorrelationId) : notSet,
  ),
  EventTriggerCondition: ofInstance(({ element: { triggerValueInToken, triggerValueInEventPayload }, instance }) =>
    triggerValueInToken || triggerValueInEventPayload ? (
      <>
        {evaluatedFields('Trigger Value from Event', toText(instance.triggerValue), triggerValueInEventPayload)}
        <Field label="Trigger Value from Flow Node (Definition)" value={triggerValueInToken} />
      </>
    ) : (
      notSet
    ),
  ),
} satisfies Record<string, PaneForm>;

/**
 * Leaves strings as they are, so that they gain no quotation marks: 'a' stays a, while { n: 1 }
 * becomes {"n":1}. Undefined stays undefined. Being a constant below the table, it may be called
 * only while drawing, not while the table is built.
 */
const toText = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value));

/**
 * Has to stay a function declaration: the table above calls it while the module loads, when a
 * constant declared here could not yet be read.
 */
function payloadPane(event: 'Message' | 'Signal'): PaneForm {
  // For 'Message' this gives message-event-payload, which goes into the fragment, the test
  // attribute and the HTML id alike.
  const tab = `${event.toLowerCase()}-event-payload`;
  // The fragment starts with the instance's ID, so two instances of one event get separate
  // fragments.
  const pane = textPaneOfInstance(
    (context) =>
      describeText(context, `${event} Event Payload`, {
        fragmentId: `${context.instance.flowNodeInstanceId}-${tab}`,
        dataTest: `open-flow-node-instance-${tab}-in-new-tab`,
      }),
    { htmlId: `debugger-flow-node-instance-${tab}-property` },
  );
  // The spread comes first so that the draw below replaces the one from pane while its other
  // members are kept.
  return {
    ...pane,
    // Calls the draw of the inner pane, not this one, and so adds a heading and a note around it
    // without recursion.
    draw: (context) => (
      <>
        <h3 className="pane__heading">Payload Definition</h3>
        {pane.draw(context)}
        <p>Note: The actual Payload is stored in the End Token.</p>
      </>
    ),
  };
}

function drawTimer({ quarrow, model, element, record, instance }: InstanceContext) {
  // Without a timer definition both values are undefined: the type reads 'unknown' and the
  // execution time stays empty. The link appears for cyclic timers only.
  const { timerType, value } = element.timerEventDefinition ?? {};
  return (
    <>
      <Field
        label="Timer Type"
        value={timerType ? timerTypes[timerType] : 'unknown'}
        link={timerType === TimerType.timeCycle && <ShowInCyclicTimersLink quarrow={quarrow} model={model} startEventId={record.id} />}
      />
      {evaluatedFields('Timer Value', instance.eventName, value)}
      <Field label="Calculated Execution Time" value={calculateExecutionTime(instance, timerType)} />
    </>
  );
}

/** Empty when there is none to tell. */
function calculateExecutionTime({ eventName, startedAt }: FlowNodeInstance, timerType?: TimerType): string {
  // The eventName of a timer instance is used as its evaluated timer value; without it there is
  // nothing to calculate from.
  if (!eventName) return '';
  // Stays null for cyclic timers, which have no single execution time, and so ends as an empty
  // string.
  let date: Date | null = null;
  // An unreadable text does not throw here but gives an invalid date, which the last line sorts
  // out.
  if (timerType === TimerType.timeDate) date = new Date(eventName);
  // A duration counts from the start of the instance, so without startedAt no time can be given.
  if (timerType === TimerType.timeDuration && startedAt) date = addDuration(eventName, startedAt);
  // The null check must come first, as getTime is called on the date. An invalid date reports NaN
  // and is shown as empty.
  return date && !Number.isNaN(date.getTime()) ? getHumanizedDateTime(date) : '';
}
