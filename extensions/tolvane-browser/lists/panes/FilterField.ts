import type { EngineListModel, Filters } from '../EngineListModel';

export interface FilterOption {
  label: string;
  /** Null looks for what has no value. */
  value: string | boolean | null;
}

/** A choice that sets several filters; what is undefined is removed. */
export interface FilterCombination {
  label: string;
  filters: Filters;
  isSupported?(model: EngineListModel): boolean;
}

/** What a pane offers to filter a list by. `key` names the filter. */
export type FilterField =
  | {
      type: 'text';
      key: string;
      label: string;
      isSupported?(model: EngineListModel): boolean;
      /** Other filters leave nothing to look for. */
      isPointless?(model: EngineListModel): boolean;
    }
  | { type: 'choice'; key: string; label: string; options: FilterOption[]; isMulti?: true; isSupported?(model: EngineListModel): boolean }
  | { type: 'combination'; label: string; options: FilterCombination[] }
  | { type: 'date'; key: string; label: string; bound: 'after' | 'before' }
  | { type: 'duration'; key: string; label: string; bound: 'greaterThan' | 'lessThan' }
  | { type: 'caption'; label: string }
  | { type: 'divider' };

/** A pane of a list, known by the end of its id. */
export interface FilterPane {
  name: string;
  title: string;
  fields: FilterField[];
}

export const text = (key: string, label: string): FilterField => ({ type: 'text', key, label });

export const yesOrNo: FilterOption[] = [
  { label: 'Yes', value: true },
  { label: 'No', value: false },
];

export const between = (key: string): FilterField[] => [
  { type: 'date', key, label: 'After', bound: 'after' },
  { type: 'date', key, label: 'Before', bound: 'before' },
];

/** For the filters of columns that not every engine has. */
export const supportsColumn =
  (column: string) =>
  ({ columns }: EngineListModel): boolean =>
    columns.getSupportedColumns().some(({ key }) => key === column);
