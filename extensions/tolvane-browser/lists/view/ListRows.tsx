/*
 * Flattens the groups of the model into one list of rows and draws a ListRow for each, or just for
 * those near the view once there are more than manyRows. Positions in the flat list serve as row
 * numbers, so they must be taken from all rows and not from the drawn ones.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { range, uniq } from 'es-toolkit';
import { useRef } from 'react';
import type { Halvek } from '../../../../workbench/Halvek';
import type { Column } from '../EngineList';
import type { EngineListModel, EngineRow } from '../EngineListModel';
import { ListRow, type RowPlace } from './ListRow';

interface Props {
  quarrow: Halvek;
  model: EngineListModel;
  activeRowId: unknown;
  columns: Column[];
}

interface ShownRow {
  place: RowPlace;
  row: EngineRow;
  /**
   * Empty for a child. A closed parent keeps its children here, since its check state depends on
   * them.
   */
  children: EngineRow[];
}

/** From here on only the rows in view are drawn: all of them would be felt at every click. */
export const manyRows = 100;

export function ListRows({ quarrow, model, activeRowId, columns }: Props) {
  const { list, engineUrl } = model;
  const body = useRef<HTMLTableSectionElement>(null);
  // A group with two children gives three entries when open and one when closed.
  const rows = model.groups.flatMap(({ row, children }): ShownRow[] => {
    if (children.length === 0) return [{ place: 'single', row, children }];
    if (!model.isGroupOpen(row)) return [{ place: 'closed', row, children }];
    return [{ place: 'open', row, children }, ...children.map((child): ShownRow => ({ place: 'child', row: child, children: [] }))];
  });
  const virtualizer = useVirtualizer({
    count: rows.length,
    // The scrolling element lies outside this component and is found from the body; before the
    // body is mounted there is none.
    getScrollElement: () => body.current?.closest('.editor__content') ?? null,
    // Rows are not measured here, so 28 pixels stands for the height of each one.
    estimateSize: () => 28,
    overscan: 20,
    enabled: rows.length > manyRows,
  });
  // Is -1 when the active row is missing or folded away; then no row is drawn as active, and index
  // 0 takes its place among the indexes.
  const activeIndex = rows.findIndex(({ row }) => list.getRowId(row) === activeRowId);
  // the active row may hold the focus, and the last one makes the table as high as all
  const indexes =
    rows.length > manyRows
      ? uniq([...virtualizer.getVirtualIndexes(), Math.max(activeIndex, 0), rows.length - 1]).toSorted((a, b) => a - b)
      : range(rows.length);
  return (
    <tbody ref={body}>
      {indexes.map((index) => {
        const { place, row, children } = rows[index]!;
        return (
          <ListRow
            key={list.getRowId(row)}
            quarrow={quarrow}
            model={model}
            row={row}
            index={index}
            columns={columns}
            isActive={index === activeIndex}
            checkState={model.getCheckState({ row, children })}
            canOpen={quarrow.commands.isCommandEnabled(list.openAction.command, [list.openAction.getArgs(row, engineUrl)])}
            place={list.getParentId && place}
          />
        );
      })}
    </tbody>
  );
}
