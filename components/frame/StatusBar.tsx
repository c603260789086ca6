/*
 * Draws the visible status bar as three areas of buttons, each of which runs the command of its
 * item. An update event of the service draws it again from the service's current items; items of
 * other types and those with visible set to false are left out.
 */
import type { BarItem } from '../../workbench/bars/BarItem';
import type { Halvek } from '../../workbench/Halvek';
import { useEvent } from '../useEvent';

/**
 * Each name is the key into the items as well as the end of a class name.
 */
const areas = ['left', 'center', 'right'] as const;

export function StatusBar({ quarrow }: { quarrow: Halvek }) {
  useEvent(quarrow.statusBar, 'EVENT_STATUS_BAR_UPDATED');
  const { visible, items } = quarrow.statusBar.getViewData();
  if (!visible) return null;
  return (
    <footer className="status-bar">
      {areas.map((area) => (
        <div key={area} className={`status-bar__${area}`}>
          {items[area].map(
            (item, index) =>
              item.visible !== false && item.type === 'button' && <StatusBarButton key={item.id ?? index} quarrow={quarrow} item={item} />,
          )}
        </div>
      ))}
    </footer>
  );
}

/**
 * Content may be absent, one piece or a list: wrapping and flattening makes a list of each.
 * Preventing the default of mouse down leaves the focus where it was.
 */
function StatusBarButton({ quarrow, item }: { quarrow: Halvek; item: Extract<BarItem, { type: 'button' }> }) {
  const Icon = quarrow.icons.getComponent();
  return (
    <button
      type="button"
      className="status-bar__button"
      title={item.tooltip}
      lang={item.lang}
      onMouseDown={(event) => event.preventDefault()}
      onClick={(event) => quarrow.commands.getClickHandler()(item.command)(event)}
    >
      {[item.content ?? []].flat().map((piece, index) => (piece.type === 'icon' ? <Icon key={index} id={piece.icon} /> : piece.label))}
    </button>
  );
}
