/*
 * Shows a menu in two forms side by side: drawn permanently on the page and opened live through a
 * button. Both get the same menu id, so they refer to the same menu.
 */
import { Fragment } from 'react';
import { ErrorBoundary } from '../../../components/ErrorBoundary';
import { openMenu } from '../../../components/menus/openMenu';
import { renderMenuItems } from '../../../components/menus/renderMenuItems';
import type { Halvek } from '../../../workbench/Halvek';
import { MenuButton } from './MenuButton';
import { Page, type PageProps } from './Page';

export function ContextMenuPage({ quarrow }: PageProps) {
  return (
    <Page title="ContextMenu examples">
      <p>TODO: Add introduction to context menus.</p>
      <ContextMenuExample quarrow={quarrow} menuId="mock/contributor-labs" />
    </Page>
  );
}

interface ExampleProps {
  quarrow: Halvek;
  menuId: string;
}

/**
 * OpenMenu is a component of its own because it looks up the menu while rendering. React error
 * boundaries catch errors from components beneath them, so the same lookup made here would fail
 * outside the boundary. The button stands outside it and doesn't depend on the drawn menu.
 */
function ContextMenuExample({ quarrow, menuId }: ExampleProps) {
  return (
    <div className="labs-example__columns">
      <div className="labs-example__live">
        <ErrorBoundary>
          <OpenMenu quarrow={quarrow} menuId={menuId} />
        </ErrorBoundary>
        <MenuButton menuId={menuId} label="Click or right-click for live menu" className="btn btn-sm btn-secondary" />
      </div>
      <pre>TODO: Add code example.</pre>
    </div>
  );
}

/** A menu as it looks while it is open. */
function OpenMenu({ quarrow, menuId }: ExampleProps) {
  // Items with a submenu are drawn here as buttons that open it anchored to themselves; all others
  // go through renderMenuItems. Items such as dividers may have no id, so their index serves as
  // the key.
  return (
    <div className="dropdown-menu" role="menu">
      {quarrow.menus.getMenuSync(menuId).map((item, index) =>
        item.type === 'menu' ? (
          <button
            key={item.id}
            type="button"
            className="dropdown-item"
            aria-haspopup="menu"
            onClick={({ currentTarget }) => openMenu({ anchor: currentTarget, content: { items: item.submenu } })}
          >
            {item.label}
            <span className="dropdown-item__submenu">
              <i className="fal fa-chevron-right" />
            </span>
          </button>
        ) : (
          <Fragment key={item.id ?? index}>{renderMenuItems(item, quarrow)}</Fragment>
        ),
      )}
    </div>
  );
}
