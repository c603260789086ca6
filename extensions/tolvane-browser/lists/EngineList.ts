import type { SubscriptionMethod } from '../../../engine-client/notifications/subscriptions';
import type { EngineManager } from '../../../workbench/engines/EngineManager';

/** All names of a list are made from its kind: "ProcessModelList" has settings and commands "tolvaneBrowser.processModelList.…". */
export type ListKind = 'ProcessInstanceList' | 'ProcessModelList' | 'CyclicTimersList';

/** What a cell shows: null is drawn as a dash. */
export type CellContent = string | { text: string; tooltip: string } | null;

export interface Column {
  /** The field of the row. */
  key: string;
  label: string;
  /** In the menu of the columns, where they are called otherwise. */
  menuLabel?: string;
  menuId?: string;
  /** Until the user changes it. */
  isVisible: boolean;
  /** Until the user changes it, in pixels. 0 is that of the content. */
  width: number;
  format(value: unknown, row: object): CellContent;
  isSortable?: false;
  /** Engines that do not know the field have no such column. */
  isSupported?(engines: EngineManager, engineUrl: string): boolean;
  isLeftByShowAll?: true;
}

export interface CsvColumn {
  key: string;
  label: string;
  /** Without it dates are written as everywhere, records as JSON. */
  format?(value: unknown, row: object): string;
}

/** A button above the table that works on the checked rows. */
export type BulkAction = [label: string, command: string];

/** Everything in which the lists of an engine's resources differ in their looks. */
export interface EngineList<Row extends object = object> {
  kind: ListKind;
  title: string;
  /** Stands in the tab before the engine's name. */
  tabLabel: string;
  columns: Column[];
  /** Of the columns without data, which always stand there: `options` comes last, the others before the data. */
  fixedWidths: Record<string, number>;
  /** Keys in the order of the columns' menu, where it is another one. */
  menuOrder?: string[];
  getRowId(row: Row): string;
  /** The row that this one is a part of, if any. */
  getParentId?(row: Row): string | undefined;
  /** Whether it is switched off, which the row then says. */
  isDisabled?(row: Row): boolean;
  bulkActions: BulkAction[];
  /** The button of a row, with the arguments of its command. */
  openAction: { label: string; command: string; getArgs(row: Row, engineUrl: string): object };
  /** What an engine announces when the list may have changed. */
  notifications: SubscriptionMethod[];
  exports: {
    /** In "Export … List as ..." */
    name: string;
    /** "tolvaneBrowser.workbench.<id>.exportToCsv" */
    id: string;
    fileNames: { csv: string; json: string };
    columns: CsvColumn[];
    /** Columns that the user has hidden are written too. */
    withHiddenColumns?: true;
  };
  /** Only some of what the engine has is listed: the user may want to know how much there is, and to see more. */
  isLimited: boolean;
  /** The user can save filters that he needs again. */
  hasFilterPresets?: true;
  /** Else a hidden column loses its filter. */
  keepsFiltersOfHiddenColumns?: true;
}

/** The name of a setting or command. */
export const getListKey = ({ kind }: Pick<EngineList, 'kind'>, name: string): string =>
  `tolvaneBrowser.${kind[0]!.toLowerCase()}${kind.slice(1)}.${name}`;

/** "process-model-list" for icons and menus. */
export const getListSlug = ({ kind }: Pick<EngineList, 'kind'>): string => kind.replaceAll(/\B[A-Z]/g, '-$&').toLowerCase();

export const getListDocumentType = (list: Pick<EngineList, 'kind'>): string => `editor-document-engine-${getListSlug(list)}`;

/** One list of an engine is one document. Timers have always had their own way of writing the address. */
export function getListUri({ kind }: Pick<EngineList, 'kind'>, engineUrl: string): string {
  return `tolvaneBrowser:${kind}?engineUrl=${kind === 'CyclicTimersList' ? encodeURI(engineUrl) : encodeURIComponent(engineUrl)}`;
}
