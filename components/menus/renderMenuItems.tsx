/*
 * Turns items into plain buttons and dividing lines without the menu library. Lists and single
 * items go through the same entry component, which asks the workbench at each drawing whether the
 * command can run.
 */
import type { ReactElement } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import { EntryContent } from './EntryContent';

/** Draws commands and dividers in place, as a list when a list is given. Menus that open belong to `openMenu`. */
export function renderMenuItems(items: MenuItem | MenuItem[], quarrow: Halvek): ReactElement | null {
  // The class of this wrapper also makes `isInOpenMenu` true for whatever is inside the list.
  if (Array.isArray(items))
    return (
      <div className="dropdown-menu">
        {items.map((item, index) => (
          <PlainEntry key={index} item={item} quarrow={quarrow} />
        ))}
      </div>
    );
  return <PlainEntry item={items} quarrow={quarrow} />;
}

function PlainEntry({ item, quarrow }: { item: MenuItem; quarrow: Halvek }) {
  if (item.visible === false) return null;
  if (item.type === 'divider') return <div className="dropdown-divider" />;
  // Submenus and roles end here, unless they are hidden: those have already returned null.
  if (item.type !== 'command') throw new Error(`Can not render invalid menu item:\n\n${JSON.stringify(item, null, 2)}`);
  const { command, commandArgs = [] } = item;
  const enabled = quarrow.commands.isCommandEnabled(command, commandArgs);
  // With `aria-disabled` alone the button still gets clicks, and null makes them do nothing.
  const runCommand = enabled ? quarrow.commands.getClickHandler()(command, commandArgs) : null;
  return (
    <button
      type="button"
      className={enabled ? 'dropdown-item' : 'dropdown-item disabled'}
      aria-disabled={!enabled}
      title={enabled ? undefined : item.disabledReason}
      onClick={(event) => runCommand?.(event.nativeEvent)}
    >
      <EntryContent quarrow={quarrow} item={item} />
    </button>
  );
}
