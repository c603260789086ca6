/*
 * Maps kinds of elements to the names of custom properties, with lists put together from a few
 * shared groups. A kind without an entry yields undefined, so a reader needs a fallback, as
 * `propertyCommands` has with an empty list. Some entries are the shared arrays themselves and not
 * copies, so readers must not change what they get.
 */
import { BpmnElementKind as Kind } from '../shared/elements/BpmnElementKind';

/**
 * Spread where a kind has both scripts. Start events name only the post-script, end events and the
 * two gateways only the pre-script, so a change here does not reach those.
 */
const scripts = ['engine.runPreScript', 'engine.runPostScript'];
/**
 * Goes into both lists for caught events below, and directly into the message and signal start
 * events.
 */
const trigger = ['engine.setTriggerValueInToken', 'engine.setTriggerValueInEventPayload'];
const startToken = 'quarrow.defaultCustomStartToken';
/**
 * The catch and the boundary event share this very array, so a push through one would show up in
 * the other. The receive task spreads it after the scripts, which gives 2 + 4 = 6 names. The
 * message start event spells out its own list, because it has the start token and no example
 * payload.
 */
const caughtMessage = [...trigger, 'engine.setMessageChannel', 'quarrow.examplePayload'];
const caughtSignal = [...trigger, 'engine.setSignalChannel', 'quarrow.examplePayload'];
/**
 * The end event and the intermediate throw event put 'inputValues' in front of these. The send
 * task has the same three names but lists them itself, next to 'payload', so a new name here has
 * to be added there separately.
 */
const thrownMessage = ['engine.customCorrelationId', 'engine.setMessageChannel', 'engine.dataContract'];
const thrownSignal = ['engine.customCorrelationId', 'engine.dataContract', 'engine.setSignalChannel'];

/** Custom properties that have a pane of their own. The table of custom properties leaves them out. */
export const internalProperties: { [K in Kind]?: string[] } = {
  [Kind.UntypedTask]: ['enabled', ...scripts],
  [Kind.CallActivity]: ['startEventId', 'payload', 'engine.dataContract', ...scripts],
  [Kind.UserTask]: ['preferredControl', 'customForm', ...scripts, 'engine.assignUserIds'],
  [Kind.ManualTask]: ['requiresConfirmation', ...scripts],
  [Kind.ServiceTask]: ['engine.setServiceTaskType'],
  [Kind.ExternalServiceTask]: [
    'payload',
    'engine.dataContract',
    'engine.isSingleTry',
    ...scripts,
    'quarrow.externalTask.customType',
    'quarrow.externalTask.exampleResult',
  ],
  [Kind.HttpServiceTask]: [
    'method',
    'params',
    'module',
    'quarrow.paramUrl',
    'quarrow.paramBody',
    'quarrow.paramContentType',
    'quarrow.paramAuthorization',
    ...scripts,
  ],
  [Kind.SendTask]: [...scripts, 'engine.customCorrelationId', 'payload', 'engine.setMessageChannel', 'engine.dataContract'],
  [Kind.ReceiveTask]: [...scripts, ...caughtMessage],
  [Kind.ScriptTask]: scripts,
  [Kind.BusinessRuleTask]: ['payload', ...scripts],
  [Kind.StartEvent]: ['engine.runPostScript', startToken],
  [Kind.MessageStartEvent]: [...trigger, 'engine.runPostScript', 'engine.setMessageChannel', startToken],
  [Kind.SignalStartEvent]: [...trigger, 'engine.runPostScript', 'engine.setSignalChannel', startToken],
  [Kind.TimerStartEvent]: ['enabled', 'engine.runPostScript', startToken],
  [Kind.EndEvent]: ['engine.runPreScript'],
  [Kind.ErrorEndEvent]: ['engine.runPreScript'],
  [Kind.MessageEndEvent]: ['inputValues', 'engine.runPreScript', ...thrownMessage],
  [Kind.SignalEndEvent]: ['inputValues', 'engine.runPreScript', ...thrownSignal],
  [Kind.TerminateEndEvent]: ['engine.runPreScript'],
  [Kind.MessageIntermediateCatchEvent]: caughtMessage,
  [Kind.SignalIntermediateCatchEvent]: caughtSignal,
  [Kind.MessageIntermediateThrowEvent]: ['inputValues', ...thrownMessage],
  [Kind.SignalIntermediateThrowEvent]: ['inputValues', ...thrownSignal],
  [Kind.MessageBoundaryEvent]: caughtMessage,
  [Kind.SignalBoundaryEvent]: caughtSignal,
  [Kind.ExclusiveGateway]: ['engine.runPreScript'],
  [Kind.InclusiveGateway]: ['engine.runPreScript'],
  [Kind.DataOutputAssociation]: ['dataSource'],
  [Kind.DataObject]: ['engine.initialValue'],
  [Kind.Subprocess]: ['dataSource', ...scripts],
  [Kind.Participant]: ['engine.isSingleton', 'retentionPeriodInDays'],
  [Kind.Process]: ['engine.isSingleton', 'retentionPeriodInDays'],
};
