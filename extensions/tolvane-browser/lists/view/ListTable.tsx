import { useEffect, useMemo, useRef } from 'react';
import { EditorContent } from '../../../../components/frame/EditorFrame';
import { type ScrollPosition, ScrollPositionManager } from '../../../../components/layout/ScrollPositionManager';
import { openMenuBelow } from '../../../../components/menus/openMenu';
import type { SortDirection } from '../../../../components/tables/SortIndicator';
import { SortIndicator } from '../../../../components/tables/SortIndicator';
import { TableColumnResizeHandler } from '../../../../components/tables/TableColumnResizeHandler';
import type { DocumentMetadata } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import { type Column, getListKey, getListSlug } from '../EngineList';
import type { EngineListModel, EngineRow } from '../EngineListModel';
import { getTableOptionsMenuId } from '../menus';
import { EmptyList } from './EmptyList';
import { ListRow, type RowPlace } from './ListRow';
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
  const isFirstWithRows = useFirstTime(model.rows.length > 0);

  const sort = (column: string) => {
    if (metadata.engineIsOnline === false) return;
    table.current!.parentElement!.scrollTop = 0;
    void model.sort(column);
  };
  const resizing = {
    onResizeStarted() {},
    onResize(column: string, width: number) {
      table.current!.style.gridTemplateColumns = columns.getGridTemplate({ [column]: width });
    },
    onResizeFinished(column: string, width?: number) {
      quarrow.commands.executeCommand(getListKey(list, 'resizeColumn'), [model, column, width]);
    },
  };
  const visibleColumns = columns.getVisibleColumns();
  const visibleKeys = visibleColumns.map(({ key }) => key).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same columns are the same list, so that the rows need no new drawing
  const rowColumns = useMemo(() => visibleColumns, [visibleKeys]);
  const hasGroups = list.getParentId !== undefined;
  const checkedCount = model.checkedRows.length;
  const createRow = (place: RowPlace, row: EngineRow, children: EngineRow[] = []) => (
    <ListRow
      key={list.getRowId(row)}
      quarrow={quarrow}
      model={model}
      row={row}
      columns={rowColumns}
      isActive={list.getRowId(row) === metadata.activeRowId}
      checkState={model.getCheckState({ row, children })}
      canOpen={quarrow.commands.isCommandEnabled(list.openAction.command, [list.openAction.getArgs(row, engineUrl)])}
      place={hasGroups ? place : undefined}
    />
  );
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
          <table ref={table} className="table engine-list" style={{ gridTemplateColumns: columns.getGridTemplate() }}>
            <thead>
              <tr>
                {hasGroups && <th className="engine-list__lead" />}
                <th className="engine-list__lead">
                  <RowCheckbox
                    label="All"
                    state={checkedCount === 0 ? 'none' : checkedCount < model.rows.length ? 'partial' : 'own'}
                    onChange={(isChecked) => model.toggleSelectAll(isChecked)}
                  />
                </th>
                {visibleColumns.map((column) => (
                  <HeaderCell key={column.key} quarrow={quarrow} model={model} column={column} sort={sort} resizing={resizing} />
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
            <tbody>
              {model.groups.flatMap(({ row, children }) => {
                if (children.length === 0) return [createRow('single', row)];
                if (!model.isGroupOpen(row)) return [createRow('closed', row, children)];
                return [createRow('open', row, children), ...children.map((child) => createRow('child', child))];
              })}
            </tbody>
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
  sort(column: string): void;
  resizing: Pick<Parameters<typeof TableColumnResizeHandler>[0], 'onResizeStarted' | 'onResize' | 'onResizeFinished'>;
}

function HeaderCell({ quarrow, model, column: { key, label, isSortable }, sort, resizing }: HeaderProps) {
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
      <TableColumnResizeHandler columnName={key} columnRef={cell} tableHeight={handleHeight} {...resizing} />
    </th>
  );
}

/** The handles stand in the head alone, which is always in sight. */
const handleHeight = 16;

/** True for one drawing: the first for which the condition holds. */
function useFirstTime(condition: boolean): boolean {
  const wasTrue = useRef(false);
  useEffect(() => {
    if (condition) wasTrue.current = true;
  }, [condition]);
  return condition && !wasTrue.current;
}
