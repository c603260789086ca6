/*
 * Draws one row of an engine list as a table row: a lead cell for folding where the list has
 * groups, a checkbox, the data cells, and buttons to open the row or its menu. The row keeps no
 * state: clicks go to the model, which holds the active row, the checks and the open groups, and
 * the outcome comes back as props. Because memo compares just the props, what can change from one
 * drawing to the next, such as isActive, checkState and canOpen, is worked out by the parent and
 * passed as a plain value.
 */
import { type ComponentProps, type CSSProperties, type MouseEvent, memo, type PointerEvent } from 'react';
import { openContextMenu } from '../../../../components/menus/openMenu';
import type { Halvek } from '../../../../workbench/Halvek';
import type { Column } from '../EngineList';
import type { EngineListModel, EngineRow } from '../EngineListModel';
import type { CheckState } from '../ListedRows';
import { getRowMenuId } from '../menus';
import { CellContent, readCell } from './CellContent';
import { RowCheckbox } from './RowCheckbox';

/** How a row stands to those around it. */
export type RowPlace = 'single' | 'closed' | 'open' | 'child';

interface Props {
  quarrow: Halvek;
  model: EngineListModel;
  row: EngineRow;
  /** Among all rows: others may not be drawn. */
  index: number;
  /**
   * Compared by identity, so a new array with the same columns would draw the row again.
   */
  columns: Column[];
  isActive: boolean;
  checkState: CheckState;
  canOpen: boolean;
  /** Only in lists with groups. */
  place?: RowPlace;
}

/** Drawn again only when something of it has changed: there are hundreds. */
export const ListRow = memo(function ListRow({ quarrow, model, row, index, columns, isActive, checkState, canOpen, place }: Props) {
  const { openAction } = model.list;
  const isChecked = checkState === 'own' || checkState === 'inherited';
  const isDisabled = model.list.isDisabled?.(row);
  // An active row does not get the checked class even when it is checked. Entries that are false
  // or undefined are filtered out before joining.
  const classNames = [
    isActive ? 'table__row--active' : isChecked && 'table__row--checked',
    place === 'child' && 'table__row--child',
    isDisabled && 'table__row--disabled',
  ];
  const openMenu = (event: MouseEvent) => {
    // Cells drawn by Cell carry data-column; for the lead and options cells the name stays
    // undefined.
    const columnName = (event.target as Element).closest<HTMLElement>('td')?.dataset.column;
    model.setActiveRow(row);
    openContextMenu(event, getRowMenuId(model.list), [{ model, row, columnName }]);
  };
  // The head takes grid row 1, so index 0 gets --row 2. With an explicit row number a drawn row
  // keeps its place while its neighbours are left out. Clicks on the fold button bubble up, so
  // folding a group also makes its row active.
  return (
    <tr
      className={classNames.filter(Boolean).join(' ')}
      style={{ '--row': index + 2 } as CSSProperties}
      onClick={() => isActive || model.setActiveRow(row)}
      onContextMenu={openMenu}
    >
      {place && (
        <td className="engine-list__lead">
          {place === 'child' && <span className="engine-list__nothing">↳</span>}
          {(place === 'closed' || place === 'open') && (
            <button
              type="button"
              className="pane-header__icon"
              title="Instances of sub-processes"
              aria-expanded={place === 'open'}
              onClick={() => model.toggleGroup(row)}
            >
              <i className={`fas fa-caret-right ${place === 'open' ? 'treeview__icon--fa-caret-open' : ''}`} />
            </button>
          )}
        </td>
      )}
      <td className="engine-list__lead">
        <RowCheckbox label="Choose" state={checkState} onChange={() => model.toggleChecked(row)} />
      </td>
      {columns.map((column, index) => (
        <Cell key={column.key} column={column} row={row} isDisabled={index === 0 && isDisabled} />
      ))}
      <td className="engine-list__options">
        <button
          type="button"
          className="pane-header__icon"
          title={openAction.label}
          disabled={!canOpen}
          onClick={(event) => quarrow.commands.getClickHandler()(openAction.command, [openAction.getArgs(row, model.engineUrl)])(event)}
        >
          <i className="far fa-folder-open" />
        </button>
        <button type="button" className="pane-header__icon" title="More" aria-haspopup="menu" onClick={openMenu}>
          <i className="far fa-ellipsis-v" />
        </button>
      </td>
    </tr>
  );
});

/** Stays when only the row around it changes. */
const Cell = memo(function Cell(props: ComponentProps<typeof CellContent>) {
  const { tooltip } = readCell(props.column, props.row);
  return (
    <td data-column={props.column.key} title={tooltip} onPointerEnter={tooltip ? undefined : offerCutText}>
      <CellContent {...props} />
    </td>
  );
});

/** A text that does not fit is shown as a tooltip. */
function offerCutText({ currentTarget: cell }: PointerEvent<HTMLElement>): void {
  // Looks at the cell and its direct children. With a visible height of 20, content of 24 still
  // passes as one line, while 40 is over the limit of 30 and counts as cut.
  const isCut = [cell, ...cell.children].some(
    ({ scrollWidth, clientWidth, scrollHeight, clientHeight }) => scrollWidth > clientWidth || scrollHeight > 1.5 * clientHeight, // a line is hidden
  );
  // Set anew at each entry, so the tooltip goes away once the column has become wide enough.
  cell.title = isCut ? cell.textContent : '';
}
