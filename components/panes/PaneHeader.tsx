/*
 * Draws the title bar of a pane, with optional icons and a menu button at its end. It keeps no
 * state: a click on the title sends the wanted state to a command, and the new value comes back as
 * `collapsed`.
 */
import type { MouseEvent, ReactNode } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { openContextMenu } from '../menus/openMenu';

interface Props {
  quarrow: Halvek;
  title: ReactNode;
  paneId: string;
  /** Without it the pane can't be collapsed. */
  collapsed?: boolean;
  className?: string;
  menuId?: string;
  /** Icons at the end of the header. */
  children?: ReactNode;
}

/**
 * Undefined and null both give a plain title, so a pane that is open but can be collapsed has to
 * pass false. With false the title is a button, `aria-expanded` is true and the command gets true
 * as the new state.
 */
export function PaneHeader({ quarrow, title, paneId, collapsed, className, menuId, children }: Props) {
  const classNames = ['pane-header', className, collapsed && 'pane-header--collapsed'];
  const label = <span title={typeof title === 'string' ? title : undefined}>{title}</span>; // seen when the header cuts it off
  // The assertion on `menuId` holds because the one button that uses this is drawn only when there
  // is a `menuId`.
  const openMenu = (event: MouseEvent) => openContextMenu(event, menuId!, [quarrow, paneId, collapsed]);
  return (
    <div className={classNames.filter(Boolean).join(' ')}>
      {collapsed === undefined || collapsed === null ? (
        <div className="pane-header__title">{label}</div>
      ) : (
        <button
          type="button"
          className="pane-header__title"
          aria-expanded={!collapsed}
          onClick={quarrow.commands.getClickHandler()('std.workbench.setPaneCollapsed', [paneId, !collapsed])}
        >
          <span className="pane-header__twistie">
            <i className={collapsed ? 'fas fa-caret-right' : 'fas fa-caret-right treeview__icon--fa-caret-open'} />
          </span>
          {label}
        </button>
      )}
      <div className="pane-header__options">
        {children}
        {menuId && (
          <button type="button" className="pane-header__icon" title="More" onClick={openMenu} onContextMenu={openMenu}>
            <i className="mdi mdi-dots-vertical" />
          </button>
        )}
      </div>
    </div>
  );
}
