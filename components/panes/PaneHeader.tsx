import type { KeyboardEvent, MouseEvent, ReactNode } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { openContextMenu } from '../menus/openMenu';

interface Props {
  quarrow: Halvek;
  title: string;
  paneId: string;
  /** Without it the pane can't be collapsed. */
  collapsed?: boolean;
  className?: string;
  menuId?: string;
  /** Icons at the end of the header. */
  children?: ReactNode;
}

export function PaneHeader({ quarrow, title, paneId, collapsed, className, menuId, children }: Props) {
  const isCollapsible = collapsed !== undefined && collapsed !== null;
  const commandArgs = [paneId, !collapsed];
  const classNames = ['pane-header', className, collapsed && 'pane-header--collapsed'];
  const onKeyDown = (event: KeyboardEvent) => {
    if (!isCollapsible || event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return;
    event.preventDefault();
    quarrow.commands.executeCommand('std.workbench.setPaneCollapsed', commandArgs);
  };
  const openMenu = (event: MouseEvent) => openContextMenu(event, menuId!, [quarrow, paneId, collapsed]);
  return (
    <div
      className={classNames.filter(Boolean).join(' ')}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: Enter and Space collapse the pane
      tabIndex={0}
      onKeyDown={onKeyDown}
    >
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the header around it takes the keys */}
      <div
        className="pane-header__title"
        onClick={
          isCollapsible ? (event) => quarrow.commands.getClickHandler()('std.workbench.setPaneCollapsed', commandArgs)(event) : undefined
        }
      >
        {isCollapsible && (
          <span className="pane-header__twistie">
            <i className={collapsed ? 'fas fa-caret-right' : 'fas fa-caret-right treeview__icon--fa-caret-open'} />
          </span>
        )}
        <span>{title}</span>
      </div>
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
