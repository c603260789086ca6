/*
 * Describes the list of cyclic timers as data: columns, row ids, actions, notifications and
 * exports. One table of tuples is turned into column objects when the module loads, and the shown
 * columns, the menu order and the exported columns all derive from that array. A property added to
 * the table therefore reaches all three.
 */
import { sortBy } from 'es-toolkit';
import type { CronjobConfiguration } from '../../../../engine-client/records/CronjobConfiguration';
import { getHumanReadableCronjobPropertyName } from '../../../engine-core/shared/displayTexts';
import { getShortProcessInstanceId } from '../../../engine-core/shared/shortIds';
import type { Column, EngineList } from '../EngineList';
import { formatLocalDate, formatPlainText, formatShortened, formatYesNo } from '../formats';

/**
 * The menu and the export take this order as it stands; the table of the list rearranges it. The
 * last place is either `false` or left out, in which case the column gets `isSortable: undefined`.
 */
const rows: [key: keyof CronjobConfiguration, isVisible: boolean, width: number, format: Column['format'], isSortable?: false][] = [
  ['crontab', true, 100, formatPlainText],
  ['enabled', true, 100, formatYesNo],
  ['startEventId', true, 250, formatPlainText],
  ['processModelId', true, 250, formatPlainText],
  ['processDefinitionId', true, 250, formatPlainText],
  ['nextTriggerDate', true, 175, formatLocalDate],
  ['lastTriggerDate', false, 175, formatLocalDate],
  ['lastStartedProcessInstance', false, 225, formatShortened(getShortProcessInstanceId), false],
  ['startedProcessInstances', false, 175, formatPlainText, false],
];

const columns = rows.map(([key, isVisible, width, format, isSortable]) => ({
  key,
  label: getHumanReadableCronjobPropertyName(key),
  menuId: key,
  isVisible,
  width,
  format,
  isSortable,
}));

/**
 * False sorts before true and ties keep their order, so the columns become crontab, enabled, the
 * two dates, the two instance columns, and then the three whose keys end in "Id".
 */
export const cyclicTimersList: EngineList<CronjobConfiguration> = {
  kind: 'CyclicTimersList',
  title: 'Cyclic Timers',
  tabLabel: 'Cyclic Timers',
  columns: sortBy(columns, [({ key }) => key.endsWith('Id')]), // the dates stay in sight beside open panes
  menuOrder: columns.map(({ key }) => key),
  fixedWidths: { checkbox: 50, options: 75 },
  // The definition id is not part of it, so two rows with the same model and start event would
  // share one id.
  getRowId: ({ processModelId, startEventId }) => `${processModelId};${startEventId}`,
  bulkActions: [
    ['Disable', 'engine.disableMultipleCronjobs'],
    ['Enable', 'engine.enableMultipleCronjobs'],
  ],
  openAction: {
    label: 'Open Model',
    command: 'tolvaneBrowser.openRemoteDiagram',
    // The start event goes along as the flow node.
    getArgs: ({ processDefinitionId, processModelId, startEventId }, engineUrl) => ({
      engineUrl,
      processDefinitionId,
      processModelId,
      flowNodeId: startEventId,
    }),
  },
  notifications: [
    'onProcessUndeployed',
    'onProcessDeployed',
    'onCronjobCreated',
    'onCronjobEnabledChanged',
    'onCronjobExecuted',
    'onCronjobRemoved',
    'onCronjobStopped',
    'onCronjobUpdated',
  ],
  exports: {
    name: 'Cronjob',
    id: 'cronjobs',
    fileNames: { csv: 'CyclicTimers', json: 'CyclicTimers' },
    columns: columns.map(({ key, label }) => ({
      key,
      label,
      format: key === 'startedProcessInstances' ? (value) => String(value ?? 0) : undefined,
    })),
    withHiddenColumns: true,
  },
  isLimited: true,
  keepsFiltersOfHiddenColumns: true,
};
