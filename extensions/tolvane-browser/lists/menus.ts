/*
 * Builds the menus that the lists share and the ids of those menus. `createMenuItems` binds the id
 * of a menu, and the function it returns makes entries that carry a command with its arguments.
 * The command names come from `getListKey`, as in `createListCommands`, so both sides must use the
 * same names.
 */
import type { RefObject } from 'react';
import type { MenuItem } from '../../../workbench/menus/MenuItem';
import { type EngineList, getListKey, getListSlug } from './EngineList';
import type { EngineListModel } from './EngineListModel';

/**
 * One object serves all menus, so it must not be changed.
 */
export const divider: MenuItem = { type: 'divider' };

/** Makes the entries of one menu: their ids begin with its own. */
export const createMenuItems =
  (menuId: string) =>
  (label: string, id: string, command: string, ...commandArgs: unknown[]) =>
    ({ type: 'command', id: `${menuId}/${id}`, label, command, commandArgs }) as const;

export const getTableOptionsMenuId = (list: Pick<EngineList, 'kind'>): string => `tolvane-browser/${getListSlug(list)}/table-options`;
export const getRowMenuId = (list: Pick<EngineList, 'kind'>): string => `tolvane-browser/${getListSlug(list)}/contextmenu`;

export const getFilterMenuId = (list: Pick<EngineList, 'kind'>): string => `tolvane-browser/${getListSlug(list)}/filter-menu`;

export function buildFilterMenu(model: EngineListModel): MenuItem[] {
  const { list } = model;
  // These entries begin with `filters`, not with the `filter-menu` of `getFilterMenuId`.
  const item = createMenuItems(`tolvane-browser/${getListSlug(list)}/filters`);
  return [
    ...(list.hasFilterPresets ? [item('Save as preset', 'save', getListKey(list, 'createFilterPreset'), model)] : []),
    item('Reset', 'reset', getListKey(list, 'resetFilters'), model),
  ];
}

/** Which columns there are, and how wide. */
export function buildTableOptionsMenu(model: EngineListModel, table: RefObject<HTMLElement | null>): MenuItem[] {
  const { list, columns } = model;
  const item = createMenuItems(getTableOptionsMenuId(list));
  const { visibility } = columns;
  // Without an order of its own the menu follows the columns of the list.
  const order = list.menuOrder ?? list.columns.map(({ key }) => key);
  // `toSorted` leaves the array of the columns untouched. A key that is missing from `menuOrder`
  // has index -1 and so comes first.
  const shownColumns = columns.getSupportedColumns().toSorted((a, b) => order.indexOf(a.key) - order.indexOf(b.key));
  // The defaults build on each other from left to right: a column labelled `Start Event` without
  // `menuLabel` and `menuId` gets the id `start-event`. Cyclic timers set `menuId` to the key, so
  // their ids don't change with the label.
  return [
    ...shownColumns.map(({ key, label, menuLabel = label, menuId = menuLabel.toLowerCase().replaceAll(' ', '-') }) => ({
      ...item(menuLabel, menuId, getListKey(list, 'toggleColumnVisibility'), model, key),
      checked: visibility[key] === true,
      staysOpen: true,
    })),
    divider,
    item('Show All', 'show-all', getListKey(list, 'showAllColumns'), model),
    item('Use as Default visibility', 'use-settings-as-default', getListKey(list, 'useColumnVisibilitySettingsAsDefault'), model),
    item('Reset to Default visibility', 'reset-to-default', getListKey(list, 'resetColumnVisibilitySettings'), model),
    divider,
    item('Auto fit column widths', 'auto-fit-widths', getListKey(list, 'autoFitColumnWidths'), model, table),
    item('Reset column widths', 'reset-widths', getListKey(list, 'resetColumnWidths'), model),
  ];
}

/** What the menu of a row gets. */
export interface RowMenuArgs<Model extends EngineListModel, Row> {
  model: Model;
  row: Row;
  /** The column that was clicked, if any. */
  columnName?: string;
}
