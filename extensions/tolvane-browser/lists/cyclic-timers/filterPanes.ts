/*
 * Groups the filters for cyclic timers into four panes. Both fields of a date pane have the same
 * key and differ only in their bound, so together they form one filter.
 */
import { between, type FilterPane, text, yesOrNo } from '../panes/FilterField';

/**
 * Field keys are plain strings that the compiler doesn't check; each one here is also a column key
 * of `cyclicTimersList`.
 */
export const cyclicTimerFilterPanes: FilterPane[] = [
  {
    name: 'CyclicTimerListFilterTimerFilterPane',
    title: 'Timer Filters',
    fields: [text('crontab', 'Crontab'), { type: 'choice', key: 'enabled', label: 'Enabled', options: yesOrNo }],
  },
  {
    name: 'CyclicTimerListFilterProcessModelFilterPane',
    title: 'Process Model Filters',
    fields: [
      text('processDefinitionId', 'Process Definition ID'),
      text('processModelId', 'Process Model ID'),
      text('startEventId', 'Start Event ID'),
    ],
  },
  { name: 'CyclicTimerListFilterNextExecutionFilter', title: 'Next Execution Date Filters', fields: between('nextTriggerDate') },
  { name: 'CyclicTimerListFilterLastExecutionFilter', title: 'Last Execution Date Filters', fields: between('lastTriggerDate') },
];
