/*
 * Draws one item of a bar as a button with an icon. Its `type` decides what a click does: a
 * command goes through the click handler of the command service, a menu opens below the button
 * with the item's arguments.
 */
import type { MouseEvent } from 'react';
import type { BarItem } from '../../workbench/bars/BarItem';
import type { Halvek } from '../../workbench/Halvek';
import { openMenuBelow } from '../menus/openMenu';

interface Props {
  quarrow: Halvek;
  item: Extract<BarItem, { type: 'button' | 'menu' }>;
  className: string;
}

/** A button of the menu or activity bar: it runs its command, or opens its menu. */
export function BarButton({ quarrow, item, className }: Props) {
  const Icon = quarrow.icons.getComponent();
  const { commands } = quarrow;
  // A command that is not registered leaves the button enabled, as does a menu; only a registered
  // command that is not enabled now turns it off.
  const isDisabled = item.type === 'button' && commands.isRegistered(item.command) && !commands.isCommandEnabled(item.command);
  const onClick = (event: MouseEvent) => {
    // The handler is built for the command first and then called with the event.
    if (item.type === 'button') commands.getClickHandler()(item.command)(event);
    else openMenuBelow(event, item.menu, item.menuArgs);
  };
  return (
    <button
      type="button"
      className={className}
      title={item.tooltip}
      data-menu-bar-item-id={item.id}
      data-menu={item.type === 'menu' ? item.menu : undefined}
      disabled={isDisabled}
      aria-pressed={item.type === 'button' ? item.active : undefined}
      onMouseDown={(event) => event.preventDefault()} // the focus stays where copy and paste act
      onClick={onClick}
    >
      {item.icon && <Icon id={item.icon} />}
    </button>
  );
}
