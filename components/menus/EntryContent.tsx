/*
 * Draws the inside of a command's entry, both for the popup menus and for entries drawn in place;
 * the caller supplies the clickable element around it.
 */
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import { formatForSystem } from './formatForSystem';

export type CommandItem = Extract<MenuItem, { type: 'command' }>;

/** Icon, label and keystroke of an entry that runs a command. */
export function EntryContent({ quarrow, item }: { quarrow: Halvek; item: CommandItem }) {
  const Icon = quarrow.icons.getComponent();
  // The item's own icon wins over the check mark, so a checked entry with an icon shows no mark.
  const icon = item.icon ?? (item.checked ? 'std/menu/checked' : null);
  const keystroke = quarrow.keybindings.getFormattedKeystrokeForCommand(item.command);
  return (
    <>
      {icon && (
        <span className="dropdown-item__icon">
          <Icon id={icon} />
        </span>
      )}
      {item.label}
      {keystroke && <span className="keystroke dropdown-item__keystroke">{formatForSystem(keystroke, quarrow.env.isMac)}</span>}
    </>
  );
}
