/*
 * Describes, as plain data, the filter panes of the process instance list. Each field names the
 * key in the model's filters that it edits, and those keys are the ones that the list's
 * buildQuery() reads. A misspelt key would therefore set a filter that no query uses. Some fields
 * also carry predicates that tell from the engine or the other filters whether they are of use.
 */
import { EventType } from '../../../../engine-client/process-model/enumerations';
import { ProcessInstanceState } from '../../../../engine-client/records/ProcessInstance';
import { between, type FilterField, type FilterOption, type FilterPane, supportsColumn, text, yesOrNo } from '../panes/FilterField';

/**
 * Start and end events share these options, and each field picks those that it offers: timer only
 * for starts, error and terminate only for ends. Regular has the value null because such events
 * carry no type, and the query passes that null on to the engine.
 */
const eventTypes = {
  regular: { label: 'Regular', value: null },
  message: { label: 'Message', value: EventType.messageEvent },
  signal: { label: 'Signal', value: EventType.signalEvent },
  timer: { label: 'Timer', value: EventType.timerEvent },
  error: { label: 'Error', value: EventType.errorEvent },
  terminate: { label: 'Terminate', value: EventType.terminateEvent },
};

/**
 * Several options can be chosen at once, so the filter value is a list. Menu filters for the same
 * keys wrap their single value in an array to match.
 */
const choices = (key: string, label: string, options: FilterOption[]): FilterField => ({
  type: 'choice',
  key,
  label,
  options,
  isMulti: true,
});

/**
 * The visibility field sets two flags together, which hideChildren() turns into query fields.
 * 'All' clears both. 'Started by Call-Activity' hides only embedded children, so those with a
 * parent but no embedded model stay. 'None' needs just the first flag: asking for instances
 * without a parent leaves out both kinds.
 */
const childFilterFields: FilterField[] = [
  {
    type: 'combination',
    label: 'Child Process Visiblity',
    options: [
      { label: 'All', filters: { hideChildProcessInstances: undefined, hideEmbeddedChildProcessInstances: undefined } },
      {
        label: 'Started by Call-Activity',
        filters: { hideChildProcessInstances: undefined, hideEmbeddedChildProcessInstances: true },
        isSupported: supportsColumn('embeddedProcessModelId'),
      },
      { label: 'None', filters: { hideChildProcessInstances: true } },
    ],
  },
  {
    type: 'text',
    key: 'parentProcessInstanceId',
    label: 'Parent Process Instance ID',
    // With children hidden, the query asks for a null parent and overwrites whatever is typed
    // here.
    isPointless: ({ filters }) => filters.hideChildProcessInstances === true,
  },
  {
    type: 'text',
    key: 'embeddedProcessModelId',
    label: 'Embedded Process Model ID',
    isSupported: supportsColumn('embeddedProcessModelId'),
    // Either flag overrides this text in the query: hiding all children replaces it with
    // undefined, hiding embedded ones with null.
    isPointless: ({ filters }) => filters.hideChildProcessInstances === true || filters.hideEmbeddedChildProcessInstances === true,
  },
];

/**
 * Both duration fields edit one key and differ in their bound, so they combine to a range. Their
 * caption speaks of seconds while the key holds milliseconds. The labels also fix which limit is
 * inclusive: 'Greater than or equal' holds because buildQuery() lowers that bound by one, and
 * 'Less than' is sent as it is. The from and to fields of the two dates come from between() in the
 * same way, one pair for each key.
 */
export const processInstanceFilterPanes: FilterPane[] = [
  {
    name: 'ProcessInstanceListFilterProcessInstance',
    title: 'Process Instance Filters',
    fields: [
      text('correlationId', 'Correlation ID'),
      text('processInstanceId', 'Process Instance ID'),
      choices('state', 'State', [
        { label: 'Running', value: ProcessInstanceState.running },
        { label: 'Finished', value: ProcessInstanceState.finished },
        { label: 'Error', value: ProcessInstanceState.error },
        { label: 'Terminated', value: ProcessInstanceState.terminated },
      ]),
    ],
  },
  {
    name: 'ChildProcessInstanceListFilterProcessInstance',
    title: 'Child Process Instance Filters',
    fields: childFilterFields,
  },
  {
    name: 'ProcessInstanceListFilterProcessModel',
    title: 'Process Model Filters',
    fields: [
      text('processDefinitionId', 'Process Definition ID'),
      text('processModelName', 'Process Model Name'),
      text('processModelId', 'Process Model ID'),
      {
        type: 'text',
        key: 'processModelVersion',
        label: 'Process Model Version',
        isSupported: supportsColumn('processModelVersion'),
      },
    ],
  },
  {
    name: 'ProcessInstanceListFilterStartEvent',
    title: 'Start Event Filters',
    fields: [
      text('startEventId', 'Start Event ID'),
      choices('startEventType', 'Start Event Type', [eventTypes.regular, eventTypes.message, eventTypes.signal, eventTypes.timer]),
    ],
  },
  {
    name: 'ProcessInstanceListFilterEndEvent',
    title: 'End Event Filters',
    fields: [
      text('endEventId', 'End Event ID'),
      choices('endEventType', 'End Event Type', [
        eventTypes.regular,
        eventTypes.message,
        eventTypes.signal,
        eventTypes.error,
        eventTypes.terminate,
      ]),
    ],
  },
  {
    name: 'ProcessInstanceListFilterRuntime',
    title: 'Runtime Filters',
    fields: [
      { type: 'caption', label: 'Started At' },
      ...between('createdAt'),
      { type: 'divider' },
      { type: 'caption', label: 'Finished At' },
      ...between('finishedAt'),
      { type: 'divider' },
      { type: 'caption', label: 'Duration in Seconds' },
      { type: 'duration', key: 'durationInMilliseconds', label: 'Greater than or equal', bound: 'greaterThan' },
      { type: 'duration', key: 'durationInMilliseconds', label: 'Less than', bound: 'lessThan' },
    ],
  },
  {
    name: 'ProcessInstanceListFilterOwner',
    title: 'Owner Filters',
    fields: [text('ownerId', 'Owner ID'), { type: 'choice', key: 'startedByRootAccessToken', label: 'Started by Root', options: yesOrNo }],
  },
];
