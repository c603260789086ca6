import type { Filter } from './queries';

/** A start event with a cyclic timer, known by its process model and its own id. */
export interface CronjobConfiguration {
  processModelId: string;
  processDefinitionId: string;
  startEventId: string;
  crontab: string;
  enabled: boolean;
  nextTriggerDate?: Date;
  lastTriggerDate?: Date;
  /** The id of the newest instance that it started. */
  lastStartedProcessInstance?: string;
  startedProcessInstances?: number;
}

export type CronjobQuery = Filter<
  | 'processDefinitionId'
  | 'processModelId'
  | 'startEventId'
  | 'crontab'
  | 'enabled'
  | 'lastTriggerDateBefore'
  | 'lastTriggerDateAfter'
  | 'nextTriggerDateBefore'
  | 'nextTriggerDateAfter'
>;

export enum CronjobSortableColumns {
  processModelId = 'processModelId',
  processDefinitionId = 'processDefinitionId',
  startEventId = 'startEventId',
  crontab = 'crontab',
  enabled = 'enabled',
  nextTriggerDate = 'nextTriggerDate',
  lastTriggerDate = 'lastTriggerDate',
}
