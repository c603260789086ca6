/*
 * Provides the commands that the lists have in common, and two helpers for code that leads to a
 * list or acts on its engine. Command names are built from the list, so one function serves every
 * kind without clashes. Most commands get the model of the open list as their first argument and
 * pass the work on to it or to its columns.
 */
import { mapValues } from 'es-toolkit';
import type { RefObject } from 'react';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import { isEngineOnline } from '../../engine-core/shared/isEngineOnline';
import { StoppedWaiting } from '../../engine-core/shared/tellWhileWaiting';
import { type EngineList, getListKey, getListUri } from './EngineList';
import type { EngineListModel } from './EngineListModel';

interface PageOptions {
  engineUrl: string;
  state?: string;
}

/** What can be done with each of the lists. */
export function createListCommands(list: EngineList): CommandTable {
  const key = (name: string) => getListKey(list, name);
  // Added below only for lists with `isLimited`; for others these two commands don't exist.
  const counterCommands: CommandTable = {
    [key('getShowCount')]: { run: (_, model: EngineListModel) => model.showCount },
    [key('setShowCount')]: {
      // The value is keyed by engine URL, so the choice belongs to one engine rather than to the
      // whole kind of list.
      run: ({ settings }, { engineUrl }: EngineListModel, isShown: boolean) =>
        settings.add(key('queryCountEnabled'), { [engineUrl]: isShown }),
    },
  };
  return {
    [`tolvaneBrowser.open${list.kind}Page`]: {
      enabled: (halvek, { engineUrl }: PageOptions) => isEngineOnline(halvek, engineUrl),
      run(halvek, { engineUrl, state }: PageOptions, toTheSide?: boolean) {
        // The state is appended with `&`, which relies on `getListUri` having begun the query.
        const uri = getListUri(list, engineUrl) + (state ? `&state=${state}` : '');
        if (toTheSide) halvek.commands.executeCommand('std.editor.openDocumentToTheSide', [uri]);
        else halvek.editors.focusOrOpenEditorDocument(uri);
      },
    },
    [`tolvaneBrowser.refresh${list.kind}`]: {
      // after a failure the engine may have nothing to announce, and the list would never come back by itself
      enabled: (_, model: EngineListModel) => (!model.autoRefresh || model.hasFailed) && !model.isLoading,
      run: (_, model: EngineListModel) => model.refresh(),
    },
    ...(list.isLimited ? counterCommands : {}),
    [key('resetFilters')]: {
      enabled: (_, model: EngineListModel) => Object.keys(model.filters).length > 0,
      run: (_, model: EngineListModel) => model.resetFilters(),
    },
    [key('toggleColumnVisibility')]: {
      async run(_, model: EngineListModel, column: string) {
        model.columns.toggle(column);
        // Read after the toggle, so `columnVisibility` must already tell the new state: a column
        // that was just hidden loses its filter, one that was just shown keeps it. Lists with
        // `keepsFiltersOfHiddenColumns`, such as the cyclic timers, skip this.
        const losesFilter = !list.keepsFiltersOfHiddenColumns && column in model.filters && !model.columnVisibility[column];
        // Without a value the filter of the column is removed.
        if (losesFilter) await model.applyGenericFilter(column);
      },
    },
    [key('showAllColumns')]: {
      enabled: (_, { columns }: EngineListModel) => columns.hasHiddenColumns(),
      run: (_, { columns }: EngineListModel) => columns.showAll(),
    },
    [key('useColumnVisibilitySettingsAsDefault')]: {
      enabled: (_, { columns }: EngineListModel) => columns.differsFromDefault(),
      run: (_, { columns }: EngineListModel) => columns.useAsDefault(),
    },
    [key('resetColumnVisibilitySettings')]: {
      enabled: (_, { columns }: EngineListModel) => columns.differsFromDefault(),
      run: (_, { columns }: EngineListModel) => columns.resetVisibility(),
    },
    [key('resizeColumn')]: {
      run: (_, { columns }: EngineListModel, column: string, width?: number) => columns.resize(column, width),
    },
    [key('autoFitColumnWidths')]: {
      // The menu hands over the ref, not the element, so the table is looked up when the command
      // runs. Nothing happens when there is none.
      run: (_, { columns }: EngineListModel, { current: table }: RefObject<HTMLElement | null>) => table && columns.fitInto(table),
    },
    [key('resetColumnWidths')]: {
      enabled: (_, { columns }: EngineListModel) => columns.hasOwnWidths(),
      run: (_, { columns }: EngineListModel) => columns.resetWidths(),
    },
  };
}

/** Opens a list with these filters in place of its own, unless it keeps them; nothing when it can't be opened. */
export async function showFilteredList(
  halvek: Halvek,
  list: EngineList,
  engineUrl: string,
  filters: Record<string, string>,
  keepsOtherFilters = false,
): Promise<void> {
  const { commands, editors } = halvek;
  const uri = getListUri(list, engineUrl);
  const editorDocument = editors.focusOrOpenEditorDocument(uri);
  if (editorDocument.uri !== uri) return; // the reason was shown
  const model = (await editors.getEditorDocumentModel(editorDocument)) as EngineListModel;
  // Only hidden columns are toggled, since the command would hide a visible one. This comes before
  // the filters are set, so that toggling can't affect the new ones.
  for (const column of Object.keys(filters))
    if (!model.columnVisibility[column]) await commands.executeCommand(getListKey(list, 'toggleColumnVisibility'), [model, column]);
  // Each value becomes a list of one: `{ processModelId: 'a' }` turns into `{ processModelId:
  // ['a'] }`.
  const wholeFilters = mapValues(filters, (value) => [value]);
  // Spreading `false` adds nothing, so by default only the given filters remain. When the others
  // are kept, a given one still wins over an old one for the same column, because it is spread
  // last.
  await model.replaceFilters({ ...(keepsOtherFilters && model.filters), ...wholeFilters });
}

/** Lists at once what has become of an action on the engine, also after a failure. */
export async function refreshAfter(model: EngineListModel, action: unknown): Promise<void> {
  // Takes an action that was already started, usually a promise, and waits for it here.
  try {
    await action;
  } catch (error) {
    // The wait was given up but the action still goes on, so the list is refreshed again once it
    // ends. This isn't awaited, or the caller would be held up after all.
    if (error instanceof StoppedWaiting) void error.end.then(() => model.refreshSoon());
    throw error;
  } finally {
    // Runs before the caller sees the error that was thrown again above. Should the refresh itself
    // reject, its error takes the place of that one.
    await model.refresh();
  }
}
