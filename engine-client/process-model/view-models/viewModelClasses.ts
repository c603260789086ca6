import { TimerType } from '../enumerations';
import type {
  Activity,
  BoundaryEvent,
  BusinessRuleTask,
  CallActivity,
  EndEvent,
  Event,
  EventDefinitions,
  ExternalServiceTask,
  FlowNode,
  Gateway,
  IntermediateCatchEvent,
  IntermediateThrowEvent,
  InternalServiceTask,
  ManualTask,
  ReceiveTask,
  ScriptTask,
  SendTask,
  StartEvent,
  SubProcess,
  UntypedTask,
  UserTask,
  UserTaskFormField,
} from '../flowNodes';
import { getParamProperties, type HttpServiceTaskParams } from './httpServiceTaskParams';

export interface ProcessModelLike {
  processModelId: string;
  processModelName?: string;
  processModelVersion?: string;
}

/** A member's type, written as behind its name in a declaration, and its value. */
type Member<Source> = [type: string, read: (source: Source, processModel: ProcessModelLike) => unknown];

interface ViewModelClass<Source> {
  base: string | null;
  members: Record<string, Member<Source>>;
}

const define = <Source>(base: string | null, members: Record<string, Member<Source>> = {}): ViewModelClass<Source> => ({ base, members });

const message: Record<string, Member<Event | BoundaryEvent | SendTask | ReceiveTask>> = {
  messageName: ['?: string', (flowNode) => flowNode.messageEventDefinition?.name],
  messageId: ['?: string', (flowNode) => flowNode.messageEventDefinition?.id],
  messageChannel: ['?: string', (flowNode) => flowNode.messageChannel],
};
const error: Record<string, Member<EventDefinitions>> = {
  errorName: ['?: string', (event) => event.errorEventDefinition?.name],
  errorCode: ['?: string', (event) => event.errorEventDefinition?.code],
  errorMessage: ['?: string', (event) => event.errorEventDefinition?.message],
};
const timer: Record<string, Member<EventDefinitions>> = {
  timerType: ['?: string | null', (event) => getTimerTypeName(event.timerEventDefinition?.timerType)],
  timerValue: ['?: string', (event) => event.timerEventDefinition?.value],
};
const condition: Record<string, Member<EventDefinitions>> = {
  condition: ['?: string', (event) => event.conditionalEventDefinition?.condition],
};
const link: Record<string, Member<EventDefinitions>> = {
  linkName: ['?: string', (event) => event.linkEventDefinition?.name],
};
const externalTask: Record<string, Member<BusinessRuleTask | ExternalServiceTask>> = {
  topic: ['?: string', (task) => task.topic],
  payload: ['?: string', (task) => task.payload],
  isSingleTry: ['?: boolean', (task) => task.isSingleTry],
};
const httpParam = (name: keyof HttpServiceTaskParams): Member<InternalServiceTask> => [
  '?: string',
  (task) => getParamProperties(getCustomProperties(task))?.[name],
];

/**
 * What scripts see of a flow node, by the names of the classes. The values and the declarations that editors complete names from
 * are both made of this table, so that they cannot differ. Members follow those of the base.
 */
export const viewModelClasses = {
  BaseElementViewModel: define<FlowNode>(null, {
    id: [': string', (flowNode) => flowNode.id],
    customProperties: [': Record<string, string>', getCustomProperties],
    documentation: ['?: string', (flowNode) => flowNode.documentation],
    processModelId: [': string', (_, processModel) => processModel.processModelId],
    processModelName: ['?: string', (_, processModel) => processModel.processModelName],
    processModelVersion: ['?: string', (_, processModel) => processModel.processModelVersion],
  }),
  FlowNodeViewModel: define<FlowNode>('BaseElementViewModel', {
    name: [': string', (flowNode) => flowNode.name],
    flowNodeType: [': BpmnType', (flowNode) => flowNode.bpmnType],
  }),

  ActivityViewModel: define<Activity>('FlowNodeViewModel'),
  BusinessRuleTaskViewModel: define<BusinessRuleTask>('ActivityViewModel', externalTask),
  CallActivityViewModel: define<CallActivity>('ActivityViewModel', {
    processId: ['?: string', (activity) => activity.targetProcessModelId],
    startEvent: ['?: string', (activity) => activity.startEventId],
    customCorrelationId: ['?: string', (activity) => activity.customCorrelationId],
    payload: ['?: any', (activity) => activity.payload],
  }),
  ExternalServiceTaskViewModel: define<ExternalServiceTask>('ActivityViewModel', externalTask),
  HttpServiceTaskViewModel: define<InternalServiceTask>('ActivityViewModel', {
    method: ['?: string', (task) => getCustomProperties(task).method],
    url: httpParam('url'),
    body: httpParam('body'),
    contentType: httpParam('contentType'),
    authorization: httpParam('authorization'),
  }),
  ManualTaskViewModel: define<ManualTask>('ActivityViewModel', {
    requiresConfirmation: [': boolean', (task) => task.requiresConfirmation],
  }),
  ReceiveTaskViewModel: define<ReceiveTask>('ActivityViewModel', message),
  ScriptTaskViewModel: define<ScriptTask>('ActivityViewModel', { script: [': string', (task) => task.script] }),
  SendTaskViewModel: define<SendTask>('ActivityViewModel', message),
  SubProcessViewModel: define<SubProcess>('ActivityViewModel'),
  UntypedTaskViewModel: define<UntypedTask>('ActivityViewModel', { enabled: [': boolean', (task) => task.enabled] }),
  UserTaskViewModel: define<UserTask>('ActivityViewModel', {
    assignedUsersConfig: ['?: string', (task) => task.assignedUsersConfig],
    customForm: ['?: string', (task) => task.customForm],
    formFields: [': Record<string, UserTaskFormFieldViewModel>', getFormFields],
  }),
  UserTaskFormFieldViewModel: define<UserTaskFormField & { index: number }>(null, {
    id: [': string', (field) => field.id],
    label: [': string', (field) => field.label],
    type: [': string', (field) => field.type],
    defaultValue: [': string', (field) => field.defaultValue],
    index: [': number', (field) => field.index],
    customForm: ['?: string', (field) => field.customForm],
    parsedCustomForm: ['?: Record<string, any>', (field) => field.parsedCustomForm],
  }),

  EventViewModel: define<Event | BoundaryEvent>('FlowNodeViewModel', {
    ...message,
    signalName: ['?: string', (event) => event.signalEventDefinition?.name],
    signalId: ['?: string', (event) => event.signalEventDefinition?.id],
    signalChannel: ['?: string', (event) => event.signalChannel],
  }),
  BoundaryEventViewModel: define<BoundaryEvent>('EventViewModel', { ...error, ...timer, ...condition }),
  EndEventViewModel: define<EndEvent>('EventViewModel', error),
  IntermediateCatchEventViewModel: define<IntermediateCatchEvent>('EventViewModel', { ...link, ...timer, ...condition }),
  IntermediateThrowEventViewModel: define<IntermediateThrowEvent>('EventViewModel', link),
  StartEventViewModel: define<StartEvent>('EventViewModel', timer),

  GatewayViewModel: define<Gateway>('FlowNodeViewModel'),
  ComplexGatewayViewModel: define<Gateway>('GatewayViewModel'),
  EventBasedGatewayViewModel: define<Gateway>('GatewayViewModel'),
  ExclusiveGatewayViewModel: define<Gateway>('GatewayViewModel'),
  InclusiveGatewayViewModel: define<Gateway>('GatewayViewModel'),
  ParallelGatewayViewModel: define<Gateway>('GatewayViewModel'),
};

export type ViewModelName = keyof typeof viewModelClasses;
export type ViewModel = Record<string, unknown>;

export function createViewModel(name: ViewModelName, source: object, processModel: ProcessModelLike): ViewModel {
  const { base, members } = viewModelClasses[name] as ViewModelClass<object>;
  const inherited = base ? createViewModel(base as ViewModelName, source, processModel) : {};
  const own = Object.entries(members).map(([member, [, read]]) => [member, read(source, processModel)]);
  return { ...inherited, ...Object.fromEntries(own) };
}

function getCustomProperties({ extensionElements }: FlowNode): Record<string, string> {
  return createRecord(extensionElements.camundaExtensionProperties.map(({ name, value }) => [name, value]));
}

function getFormFields({ formFields }: UserTask, processModel: ProcessModelLike): Record<string, ViewModel> {
  return createRecord(
    formFields.map((field, index) => [field.id ?? '', createViewModel('UserTaskFormFieldViewModel', { ...field, index }, processModel)]),
  );
}

/** Without a prototype, since the names come from the diagram. The last of several entries with one name counts. */
const createRecord = <Value>(entries: [name: string, value: Value][]): Record<string, Value> =>
  Object.assign(Object.create(null), Object.fromEntries(entries));

function getTimerTypeName(timerType: TimerType | undefined): string | null {
  return Object.entries(TimerType).find(([, value]) => value === timerType)?.[0] ?? null;
}
