/*
 * Defines the commands behind the rows, menus and settings of process instance lists. Each entry
 * pairs a run function with, mostly, an enabled check that takes the same arguments; several run
 * functions rely on that check having passed. Filter commands change the model directly.
 * Terminate, retry and delete are handed on to engine commands through createAction(), which also
 * refreshes the list afterwards.
 */
import type { CommandTable } from '../../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../../workbench/Halvek';
import { getHumanizedDateTime } from '../../../engine-core/shared/dateTimes';
import { isEngineOnline } from '../../../engine-core/shared/isEngineOnline';
import { copyProperty } from '../copyProperty';
import { refreshAfter } from '../listCommands';
import { readPartialDate } from '../readPartialDate';
import { createFilterPreset } from './createFilterPreset';
import type { EditorDocumentProcessInstanceList as Model } from './EditorDocumentProcessInstanceList';
import { openInDebugger } from './openInDebugger';
import type { ProcessInstanceListEntry as Row } from './ProcessInstanceListEntry';

const prefix = 'tolvaneBrowser.processInstanceList';

/**
 * Callers may leave out engineInfo, which disables the command. Only that check justifies the
 * assertion on engineInfo in run.
 */
interface InstanceInDebugger {
  engineInfo?: { url: string };
  processInstanceId: string;
}

export const processInstanceCommands: CommandTable = {
  'tolvaneBrowser.openProcessInstanceInDebugger': {
    enabled: (halvek, { engineInfo }: InstanceInDebugger) => engineInfo && isEngineOnline(halvek, engineInfo.url),
    run(halvek, { engineInfo, processInstanceId }: InstanceInDebugger) {
      openInDebugger(halvek, engineInfo!.url, processInstanceId);
    },
  },
  [`${prefix}.setDefaultLimitForEngine`]: {
    // The value is a map with this engine's URL as its key, the shape in which onSettingChanged()
    // of the list looks up its own limit.
    run: ({ settings }, { engineUrl }: Model, limit: number) => settings.add(`${prefix}.defaultLimit`, { [engineUrl]: limit }),
  },

  [`${prefix}.filter`]: {
    enabled: (halvek, { engineUrl }: Model, key?: string, value?: unknown) =>
      key && isFilterValue(value, key) && isEngineOnline(halvek, engineUrl),
    // A single text is wrapped, so 'abc' arrives as ['abc']. Numbers, booleans, null and arrays
    // pass unchanged.
    run: (_, model: Model, key: string, value: unknown, keepOtherFilters?: boolean) =>
      model.applyGenericFilter(key, typeof value === 'string' ? [value] : value, keepOtherFilters),
  },
  [`${prefix}.filterByDate`]: {
    // Object.hasOwn keeps inherited names such as 'toString' from counting as a range. Without it,
    // run could index dateRanges with something that isn't one of its functions.
    enabled: (halvek, { engineUrl }: Model, column?: string, value?: string, range?: string) =>
      column && value && range && Object.hasOwn(dateRanges, range) && isEngineOnline(halvek, engineUrl),
    async run(_, model: Model, column: string, value: string, range: keyof typeof dateRanges) {
      // A range yields one or two bounds. They are applied one after the other, so the second
      // starts from the filters that the first has left.
      for (const [bound, text] of Object.entries(dateRanges[range](value))) await model.applyBound(column, bound, text);
    },
  },
  [`${prefix}.filterByDuration`]: {
    // A missing or unreadable number becomes NaN, which fails the comparison just as zero and
    // negative values do.
    enabled: (halvek, { engineUrl }: Model, seconds?: string, range?: string) =>
      Number(seconds) > 0 && (range === 'greaterThan' || range === 'lessThan') && isEngineOnline(halvek, engineUrl),
    // The menu gives seconds and the filter holds milliseconds: '1.5' becomes 1500. Rounding
    // removes floating-point remains, as 1.005 * 1000 is slightly less than 1005.
    run: (_, model: Model, seconds: string, range: string) =>
      model.applyBound('durationInMilliseconds', range, Math.round(Number(seconds) * 1000)),
  },
  [`${prefix}.createFilterPreset`]: {
    enabled: (_, { filters }: Model) => Object.keys(filters).length > 0,
    run: createFilterPreset,
  },

  [`${prefix}.showStartTokenModal`]: showJson('Start Token', ({ startToken }) => startToken),
  [`${prefix}.showEndTokenModal`]: showJson('End Token', ({ endToken }) => endToken),
  [`${prefix}.showErrorModal`]: showJson('Error', ({ error }) => error),

  [`${prefix}.copyProcessInstanceProperty`]: copyProperty,

  [`${prefix}.terminateProcessInstance`]: forRow('engine.terminateProcessInstance', true),
  [`${prefix}.retryProcessInstance`]: forRow('engine.retryProcessInstance'),
  [`${prefix}.deleteProcessInstance`]: forRow('engine.deleteProcessInstanceAndCloseAffectedEditors'),
  [`${prefix}.terminateMultipleProcessInstances`]: forCheckedRows(
    'engine.terminateMultipleProcessInstances',
    'processInstancesToTerminate',
    true,
  ),
  [`${prefix}.retryMultipleProcessInstances`]: forCheckedRows('engine.retryMultipleProcessInstances', 'processInstancesToRetry'),
  [`${prefix}.deleteMultipleProcessInstances`]: forCheckedRows('engine.deleteMultipleProcessInstances', 'processInstancesToDelete'),
};

/** Null asks for events without a type. */
function isFilterValue(value: unknown, key: string): boolean {
  if (key === 'startEventType' || key === 'endEventType') return value !== undefined;
  // False and 0 get through on purpose of the explicit comparisons: a plain truth test would make
  // it impossible to filter for instances not started with the root access token.
  return value !== undefined && value !== null && value !== '' && !(Array.isArray(value) && value.length === 0);
}

/** What a date in a cell can mean as a filter. Its day is the part before the blank. */
const dateRanges = {
  // The keys are also the range ids in the menu, and the names inside the results are the bounds
  // given to applyBound(). For a text 'D 14:20', 'same-day-before' gives before 'D 14:20' and
  // after 'D', thus the part of that day up to the clicked time.
  after: (text: string) => ({ after: text }),
  before: (text: string) => ({ before: text }),
  'same-day-before': (text: string) => ({ before: text, after: text.split(' ')[0] }),
  'same-day-after': (text: string) => ({ before: getNextDay(text), after: text }),
};

function getNextDay(text: string): string {
  // Expects a text that starts with a readable day, since the result of readPartialDate is used
  // without a check. setDate below rolls over at the end of a month, so the 31st plus one is the
  // 1st of the next.
  const day = readPartialDate(text.split(' ')[0]!)!;
  day.setDate(day.getDate() + 1); // a day is not always 24 hours long
  return getHumanizedDateTime(day);
}

function showJson(title: string, getValue: (row: Row) => unknown): CommandTable[string] {
  return {
    // A missing value and an empty object both have no keys and disable the command. A text that
    // isn't empty has its character positions as keys, so a plain text token can be shown too.
    enabled: (_, row: Row) => Object.keys(getValue(row) ?? {}).length > 0,
    run: ({ commands }, row: Row) =>
      commands.executeCommand('std.dialog.openCopyAndPaste', [title, JSON.stringify(getValue(row), null, 2)]),
  };
}

/** The engine commands ask the user, and tell whether there is anything to do. */
function createAction<Args extends unknown[]>(command: string, getArgs: (model: Model, ...args: Args) => object, endsLater = false) {
  // Both functions build their arguments with the same getArgs, so the engine command judges
  // exactly what it would later run with. The model is read at each call, which makes checked rows
  // count as they are at that moment.
  return {
    enabled: ({ commands }: Halvek, model: Model, ...args: Args) => commands.isCommandEnabled(command, [getArgs(model, ...args)]),
    async run({ commands }: Halvek, model: Model, ...args: Args) {
      // The running command goes to refreshAfter as a promise. The later refresh for terminated
      // instances is requested only after this has completed, and not at all if it throws.
      await refreshAfter(model, commands.executeCommand(command, [getArgs(model, ...args)]));
      if (endsLater) model.refreshSoon(); // an engine ends an instance after it has answered
    },
  };
}

function forRow(command: string, endsLater?: boolean) {
  return createAction(command, ({ engineUrl }, processInstance: Row) => ({ engineUrl, processInstance }), endsLater);
}

/**
 * Each engine command expects the rows under a key of its own, which name supplies: retrying sends
 * { engineUrl, processInstancesToRetry: [...] }.
 */
function forCheckedRows(command: string, name: string, endsLater?: boolean) {
  return createAction(command, ({ engineUrl, checkedRows }) => ({ engineUrl, [name]: checkedRows }), endsLater);
}
