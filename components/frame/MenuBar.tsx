/*
 * Draws the bar in three groups and each item as a divider, a button or a select. Choosing in a
 * select runs the item's command with the new value. Nothing is stored here, so the select shows
 * the choice only once the item itself carries that value.
 */
import type { BarItem } from '../../workbench/bars/BarItem';
import type { Halvek } from '../../workbench/Halvek';
import { useEvent } from '../useEvent';
import { BarButton } from './BarButton';

const areas = ['left', 'center', 'right'] as const;

export function MenuBar({ quarrow }: { quarrow: Halvek }) {
  useEvent(quarrow.menuBar, 'EVENT_MENU_BAR_UPDATED');
  useEvent(quarrow.editors, 'EVENT_EDITOR_AREA_FOCUS_UPDATED'); // back and forward become possible with it
  // An item is drawn unless its visible is exactly false, so one that leaves it out shows. Items
  // without an id have their index as key.
  const { visible, items } = quarrow.menuBar.getViewData();
  if (!visible) return null;
  return (
    <header className="menu-bar">
      {areas.map((area) => (
        <div key={area} className={`menu-bar__${area}`}>
          {items[area].map((item, index) => item.visible !== false && <MenuBarItem key={item.id ?? index} quarrow={quarrow} item={item} />)}
        </div>
      ))}
    </header>
  );
}

function MenuBarItem({ quarrow, item }: { quarrow: Halvek; item: BarItem }) {
  if (item.type === 'divider') return <span className="menu-bar__divider" />;
  if (item.type !== 'select') return <BarButton quarrow={quarrow} item={item} className="menu-bar__button" />;
  // With the other types handled above, the item is a select here. Should no entry have its value,
  // the text of the button stays empty.
  const { id, tooltip, icon, command, entries, value } = item;
  const Icon = quarrow.icons.getComponent();
  return (
    <div className="menu-bar__select" title={tooltip}>
      {icon && <Icon id={icon} />}
      <select
        className="select__control"
        data-menu-bar-item-id={id}
        aria-label={tooltip}
        value={value}
        onChange={(event) => void quarrow.commands.executeCommand(command, [event.currentTarget.value])}
      >
        {/* a select can't shorten its text, this can */}
        <button type="button">
          <span className="menu-bar__select-text">{entries.find((entry) => entry.value === value)?.label}</span>
        </button>
        {entries.map((entry) => (
          <option key={entry.value} value={entry.value}>
            {entry.label}
          </option>
        ))}
      </select>
    </div>
  );
}
