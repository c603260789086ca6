import { type MouseEvent, memo, type PointerEvent } from 'react';
import { openContextMenu } from '../../../../components/menus/openMenu';
import type { Halvek } from '../../../../workbench/Halvek';
import type { Column } from '../EngineList';
import type { EngineListModel, EngineRow } from '../EngineListModel';
import type { CheckState } from '../ListedRows';
import { getRowMenuId } from '../menus';
import { RowCheckbox } from './RowCheckbox';
import { StateBadge } from './StateBadge';

/** How a row stands to those around it. */
export type RowPlace = 'single' | 'closed' | 'open' | 'child';

interface Props {
  quarrow: Halvek;
  model: EngineListModel;
  row: EngineRow;
  columns: Column[];
  isActive: boolean;
  checkState: CheckState;
  canOpen: boolean;
  /** Only in lists with groups. */
  place?: RowPlace;
}

/** Drawn again only when something of it has changed: there are hundreds. */
export const ListRow = memo(function ListRow({ quarrow, model, row, columns, isActive, checkState, canOpen, place }: Props) {
  const { openAction } = model.list;
  const isChecked = checkState === 'own' || checkState === 'inherited';
  const isDisabled = model.list.isDisabled?.(row);
  const classNames = [
    isActive ? 'table__row--active' : isChecked && 'table__row--checked',
    place === 'child' && 'table__row--child',
    isDisabled && 'table__row--disabled',
  ];
  const openMenu = (event: MouseEvent) => {
    const columnName = (event.target as Element).closest<HTMLElement>('td')?.dataset.column;
    model.setActiveRow(row);
    openContextMenu(event, getRowMenuId(model.list), [{ model, row, columnName }]);
  };
  return (
    <tr className={classNames.filter(Boolean).join(' ')} onClick={() => isActive || model.setActiveRow(row)} onContextMenu={openMenu}>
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

/** Longer texts would make a column that is as wide as its content wider than the window. */
const longText = 60;

function Cell({ column: { key, format }, row, isDisabled }: { column: Column; row: EngineRow; isDisabled?: boolean }) {
  const content = format(row[key as keyof EngineRow], row);
  const { text, tooltip } = typeof content === 'object' && content ? content : { text: content, tooltip: undefined };
  return (
    <td data-column={key} title={tooltip} onPointerEnter={tooltip ? undefined : offerCutText}>
      {text === null ? (
        <span className="engine-list__nothing">–</span>
      ) : key === 'state' ? (
        <StateBadge state={text} />
      ) : text.length > longText ? (
        <div className="engine-list__long-text">{text}</div>
      ) : (
        text
      )}
      {isDisabled && <StateBadge state="disabled" />}
    </td>
  );
}

/** A text that does not fit is shown as a tooltip. */
function offerCutText({ currentTarget: cell }: PointerEvent<HTMLElement>): void {
  const isCut = [cell, ...cell.children].some(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth);
  cell.title = isCut ? cell.textContent : '';
}
