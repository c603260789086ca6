/*
 * Lays out the list as a table with a fixed head, the rows from ListRows, and below them the empty
 * state or a button for more rows. Sorting, checking and the row limit go straight to the model,
 * while a finished column resize goes through a command. Column widths live in one grid template
 * on the table, which head and body share, so both must have the same cells in the same order. The
 * scroll position is restored from the metadata when the first rows arrive and saved through the
 * model.
 */
import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { EditorContent } from '../../../../components/frame/EditorFrame';
import { type ScrollPosition, ScrollPositionManager } from '../../../../components/layout/ScrollPositionManager';
import { openMenuBelow } from '../../../../components/menus/openMenu';
import type { SortDirection } from '../../../../components/tables/SortIndicator';
import { SortIndicator } from '../../../../components/tables/SortIndicator';
import { TableColumnResizeHandler } from '../../../../components/tables/TableColumnResizeHandler';
import type { DocumentMetadata } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import { type Column, getListKey, getListSlug } from '../EngineList';
import type { EngineListModel } from '../EngineListModel';
import { getTableOptionsMenuId } from '../menus';
import { CellContent } from './CellContent';
import { EmptyList } from './EmptyList';
import { findWidestRow } from './findWidestRow';
import { ListRows, manyRows } from './ListRows';
import { RowCheckbox } from './RowCheckbox';

interface Props {
  quarrow: Halvek;
  model: EngineListModel;
  metadata: DocumentMetadata;
}

/** Rows lie on a grid whose columns the user resizes; the last one with data takes the room that is left. */
export function ListTable({ quarrow, model, metadata }: Props) {
  const { list, columns, engineUrl } = model;
  const Icon = quarrow.icons.getComponent();
  const table = useRef<HTMLTableElement>(null);
  // Before there are rows the table has no height to scroll in, so the position is restored in the
  // first drawing that has some.
  const isFirstWithRows = useFirstTime(model.rows.length > 0);

  const sort = (column: string) => {
    // Only an explicit false stops the sorting; while the state is still undefined it goes ahead.
    if (metadata.engineIsOnline === false) return;
    // The order of the rows is about to change, so the old position would show unrelated ones.
    table.current!.parentElement!.scrollTop = 0;
    void model.sort(column);
  };
  // While the user drags, the width is written straight to the style of the table, so that no row
  // is drawn again. The command at the end hands the final width to the model.
  const resizing = {
    onResizeStarted() {},
    onResize(column: string, width: number) {
      // Overrides the width of the one column being dragged; the others keep theirs.
      table.current!.style.gridTemplateColumns = columns.getGridTemplate({ [column]: width });
    },
    // The width may be undefined and is passed on as it is.
    onResizeFinished(column: string, width?: number) {
      quarrow.commands.executeCommand(getListKey(list, 'resizeColumn'), [model, column, width]);
    },
  };
  const visibleColumns = columns.getVisibleColumns();
  // Stands for the columns in the memo below: keys "id" and "name" give "id,name", so the array
  // changes when a column is shown, hidden or moved, but not at each drawing.
  const visibleKeys = visibleColumns.map(({ key }) => key).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same columns are the same list, so that the rows need no new drawing
  const rowColumns = useMemo(() => visibleColumns, [visibleKeys]);
  // Must follow the same condition as the place that ListRows passes on, or the head would have
  // one cell more or less than the rows.
  const hasGroups = list.getParentId !== undefined;
  // Rows out of view are not in the page and can't widen a column, so the widest cell of each
  // column is also put into the head. The result is matched to visibleColumns by index.
  const widestCells = useMemo(() => {
    // Up to 100 rows are all drawn and size the columns themselves. Folded rows count here as
    // well.
    if (model.rows.length <= manyRows) return [];
    // A disabled row may look different in its first column, so one such row is enough to have
    // that column's widest cell drawn as disabled.
    const hasDisabled = model.rows.some((row) => list.isDisabled?.(row));
    return rowColumns.map((column, index) => (
      <CellContent key={column.key} column={column} row={findWidestRow(model.rows, column)} isDisabled={index === 0 && hasDisabled} />
    ));
  }, [model.rows, list, rowColumns]);
  // The scroll key joins list and engine, so the same list of two engines keeps two positions.
  return (
    <ScrollPositionManager
      scrollKey={`${getListSlug(list)}-${engineUrl}`}
      precise
      restoreOnUpdate={isFirstWithRows}
      customRestore={async () => metadata.scrollPosition as ScrollPosition | undefined}
      saveCallback={(position) => model.saveScrollPosition(position)}
    >
      {({ connectScrollTarget }) => (
        <EditorContent htmlRef={connectScrollTarget}>
          {/* a click gives it the focus, so that the keys scroll it */}
          <table ref={table} tabIndex={-1} className="table engine-list" style={{ gridTemplateColumns: columns.getGridTemplate() }}>
            <thead>
              <tr>
                {hasGroups && <th className="engine-list__lead" />}
                <th className="engine-list__lead">
                  <RowCheckbox label="All" state={model.getCheckStateOfAll()} onChange={(isChecked) => model.toggleSelectAll(isChecked)} />
                </th>
                {visibleColumns.map((column, index) => (
                  <HeaderCell
                    key={column.key}
                    quarrow={quarrow}
                    model={model}
                    column={column}
                    widestCell={widestCells[index]}
                    sort={sort}
                    resizing={resizing}
                  />
                ))}
                <th className="engine-list__options">
                  <button
                    type="button"
                    className="pane-header__icon"
                    title="Columns"
                    aria-haspopup="menu"
                    onClick={(event) => openMenuBelow(event, getTableOptionsMenuId(list), [model, table])}
                  >
                    <Icon id={`tolvaneBrowser/${getListSlug(list)}/table-options`} />
                  </button>
                </th>
              </tr>
            </thead>
            <ListRows quarrow={quarrow} model={model} activeRowId={metadata.activeRowId} columns={rowColumns} />
          </table>
          {model.rows.length === 0 && <EmptyList quarrow={quarrow} model={model} />}
          {model.mayHaveMore && (
            <button
              type="button"
              className="btn btn-sm btn-secondary engine-list__more"
              title="Show 100 more"
              onClick={() => void model.increaseLimit(100)}
            >
              Show 100 more
            </button>
          )}
        </EditorContent>
      )}
    </ScrollPositionManager>
  );
}

interface HeaderProps {
  quarrow: Halvek;
  model: EngineListModel;
  column: Column;
  /** Makes the column as wide as all its texts need, where not all rows are drawn. */
  widestCell?: ReactNode;
  sort(column: string): void;
  /**
   * Taken from the handler's own props, so that the three callbacks can be spread into it
   * unchanged.
   */
  resizing: Pick<Parameters<typeof TableColumnResizeHandler>[0], 'onResizeStarted' | 'onResize' | 'onResizeFinished'>;
}

/**
 * Draws the label as a sort button unless isSortable is explicitly false; undefined counts as
 * sortable. The resize handler gets the ref of the cell as well as the key of the column.
 */
function HeaderCell({ quarrow, model, column, widestCell, sort, resizing }: HeaderProps) {
  const { key, label, isSortable } = column;
  const cell = useRef<HTMLTableCellElement>(null);
  const isSorted = model.sortBy === key;
  return (
    <th ref={cell} scope="col" aria-sort={isSorted ? (model.sortDir === 'ASC' ? 'ascending' : 'descending') : undefined}>
      {isSortable !== false ? (
        <button type="button" className="engine-list__sort" onClick={() => sort(key)}>
          {label}
          <SortIndicator
            quarrow={quarrow}
            columnName={key}
            currentSortProperty={model.sortBy}
            currentSortDirection={model.sortDir as SortDirection}
          />
        </button>
      ) : (
        label
      )}
      {widestCell && <div className="engine-list__widest">{widestCell}</div>}
      <TableColumnResizeHandler columnName={key} columnRef={cell} tableHeight={handleHeight} {...resizing} />
    </th>
  );
}

/** The handles stand in the head alone, which is always in sight. */
const handleHeight = 16;

/** True for one drawing: the first for which the condition holds. */
function useFirstTime(condition: boolean): boolean {
  // A ref and not a state, since setting it must not cause another drawing.
  const wasTrue = useRef(false);
  // Runs after the drawing, so the one in which the condition first holds still reads false here
  // and returns true. With conditions false, true, true the results are false, true, false; a
  // later change to false and back gives no second true.
  useEffect(() => {
    if (condition) wasTrue.current = true;
  }, [condition]);
  return condition && !wasTrue.current;
}
