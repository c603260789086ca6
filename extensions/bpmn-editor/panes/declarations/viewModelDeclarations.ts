/*
 * Assembles the view model types that scripts see and picks the one that fits an element. Types
 * for events are derived as text from a base class by omitting members that belong to other
 * events. The import of the classes is for types only: it lets the compiler check the class names
 * used here without loading the classes.
 */
import type { viewModelClasses } from '../../../../engine-client/process-model/view-models/viewModelClasses';
import type { BpmnElementType } from '../../shared/elements/BpmnElement';
import { BpmnElementKind as Kind } from '../../shared/elements/BpmnElementKind';
import { flowNodeViewModels } from '../../shared/flowNodeViewModels';

/**
 * The members are plain strings, and `Omit` accepts names that the base lacks. If a member is
 * renamed in the class, it has to be changed here by hand.
 */
const signal = ['signalName', 'signalId'];
const message = ['messageName', 'messageId'];

/** Classes without what only other events have. */
const eventTypes: Record<string, [base: keyof typeof viewModelClasses, removed: string[]]> = {
  Signal: ['EventViewModel', message],
  Message: ['EventViewModel', signal],
  Error: ['EventViewModel', [...signal, ...message]],
  Timer: ['IntermediateCatchEventViewModel', [...signal, ...message, 'linkName']],
  Link: ['IntermediateCatchEventViewModel', [...signal, ...message, 'timerType', 'timerValue']],
};

/** What the engine gives to scripts as the current flow node. */
export const viewModelDeclarations = [
  flowNodeViewModels,
  ...Object.entries(eventTypes).map(
    ([event, [base, removed]]) => `type ${event}EventViewModel = Omit<${base}, ${removed.map((member) => `'${member}'`).join(' | ')}>;`,
  ),
].join('\n');

/**
 * Events are not listed, since their types are chosen by the part after the slash.
 */
const namesByKind: Partial<Record<BpmnElementType, keyof typeof viewModelClasses>> = {
  [Kind.ScriptTask]: 'ScriptTaskViewModel',
  [Kind.CallActivity]: 'CallActivityViewModel',
  [Kind.UntypedTask]: 'UntypedTaskViewModel',
  [Kind.ExternalServiceTask]: 'ExternalServiceTaskViewModel',
  [Kind.HttpServiceTask]: 'HttpServiceTaskViewModel',
  [Kind.ManualTask]: 'ManualTaskViewModel',
  [Kind.ReceiveTask]: 'ReceiveTaskViewModel',
  [Kind.SendTask]: 'SendTaskViewModel',
  [Kind.Subprocess]: 'SubProcessViewModel',
  [Kind.UserTask]: 'UserTaskViewModel',
  [Kind.EventBasedGateway]: 'EventBasedGatewayViewModel',
  [Kind.ComplexGateway]: 'ComplexGatewayViewModel',
  [Kind.ExclusiveGateway]: 'ExclusiveGatewayViewModel',
  [Kind.InclusiveGateway]: 'InclusiveGatewayViewModel',
  [Kind.ParallelGateway]: 'ParallelGatewayViewModel',
};

/**
 * Looks at the event first, then at the kind. 'StartEvent/Signal' gives 'SignalEventViewModel',
 * whereas 'StartEvent/Escalation' has no entry in `eventTypes` and gets 'FlowNodeViewModel', as
 * does a missing type.
 */
export function viewModelTypeNameForElementType(type?: BpmnElementType): string {
  const [, event = ''] = type?.split('/') ?? [];
  if (event in eventTypes) return `${event}EventViewModel`;
  return (type && namesByKind[type]) ?? 'FlowNodeViewModel';
}
