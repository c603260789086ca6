/*
 * Turns engine addresses, event types and property keys into texts for display. The three lookups
 * for property names share one function and differ only in their table; process instances and flow
 * node instances start from the same common names. Unknown input is not an error: an event type
 * falls back to "Regular", a property key to itself.
 */
import { EventType } from '../../../engine-client/process-model/enumerations';

/** "[OFFLINE] • Staging • localhost:56100" */
export function getEngineLabel(engineUrl: string, name?: string | null, isOnline?: boolean): string {
  return [isOnline === false && '[OFFLINE]', name?.trim(), engineUrl.replace(/^https?:\/\//, '')].filter(Boolean).join(' • ');
}

const eventTypeTexts: Partial<Record<string, string>> = {
  [EventType.messageEvent]: 'Message',
  [EventType.signalEvent]: 'Signal',
  [EventType.timerEvent]: 'Timer',
  [EventType.errorEvent]: 'Error',
  [EventType.terminateEvent]: 'Terminate',
};

export const getEventTypeText = (eventType?: string | null): string => eventTypeTexts[eventType ?? ''] ?? 'Regular';

/**
 * Spread first into the tables below, so that an entry of the same key there would take
 * precedence.
 */
const sharedNames = {
  startToken: 'Start Token',
  endToken: 'End Token',
  finishedAt: 'Finished At',
  state: 'State',
  error: 'Error',
  correlationId: 'Correlation ID',
  processInstanceId: 'Process Instance ID',
  processModelId: 'Process Model ID',
  processDefinitionId: 'Process Definition ID',
  ownerId: 'Owner ID',
};

export const processInstanceNames = {
  ...sharedNames,
  createdAt: 'Started At',
  startEventId: 'Start Event ID',
  startEventType: 'Start Event Type',
  durationInMilliseconds: 'Duration',
  endEventId: 'End Event ID',
  endEventType: 'End Event Type',
  parentProcessInstanceId: 'Parent Process Instance ID',
  embeddedProcessModelId: 'Embedded Process Model ID',
  startedByRootAccessToken: 'Started by Root ',
  processModelName: 'Process Model Name',
  processModelVersion: 'Process Model Version',
  processInstanceMetadata: 'Process Instance Metadata',
  correlationMetadata: 'Correlation Metadata',
};

const flowNodeInstanceNames: Record<string, string> = {
  ...sharedNames,
  flowNodeInstanceId: 'Flow Node Instance ID',
  flowNodeId: 'Flow Node ID',
  flowNodeName: 'Flow Node Name',
  flowNodeType: 'Flow Node Type',
  eventType: 'Event Type',
  flowNodeLane: 'Lane',
  previousFlowNodeInstanceId: 'Previous Flow Node Instance',
  startedAt: 'Started At',
};

/**
 * Does not include sharedNames: a key such as "state" has no entry here and comes back unchanged.
 */
const cronjobNames: Record<string, string> = {
  crontab: 'Crontab',
  enabled: 'Enabled',
  startEventId: 'Start Event ID',
  processModelId: 'Process Model ID',
  processDefinitionId: 'Process Definition ID',
  nextTriggerDate: 'Next Trigger Date',
  lastTriggerDate: 'Last Trigger Date',
  lastStartedProcessInstance: 'Last Started Process Instance',
  startedProcessInstances: 'Total Started Instances',
};

/** Names of columns and fields; a key without one stands for itself. */
const namesOf = (names: Record<string, string>) => (key: string) => (Object.hasOwn(names, key) ? names[key]! : key);

/**
 * "durationInMilliseconds" gives "Duration". Only a table's own keys count, so "toString" comes
 * back as "toString" and not as the function that every object inherits.
 */
export const getHumanReadableProcessInstancePropertyName = namesOf(processInstanceNames);
export const getHumanReadableFlowNodeInstancePropertyName = namesOf(flowNodeInstanceNames);
export const getHumanReadableCronjobPropertyName = namesOf(cronjobNames);
