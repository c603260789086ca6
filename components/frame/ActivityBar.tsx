/*
 * Draws the top and bottom items of the activity bar from the view data of its service, and again
 * whenever the service announces an update. A right click in the bar opens a menu that gets the
 * items of both areas, hidden ones included.
 */
import type { Halvek } from '../../workbench/Halvek';
import { openContextMenu } from '../menus/openMenu';
import { useEvent } from '../useEvent';
import { BarButton } from './BarButton';

const areas = ['top', 'bottom'] as const;

export function ActivityBar({ quarrow }: { quarrow: Halvek }) {
  useEvent(quarrow.activityBar, 'EVENT_ACTIVITY_BAR_UPDATED');
  const { visible, items } = quarrow.activityBar.getViewData();
  if (!visible) return null;
  const openItemMenu = (event: React.MouseEvent) => openContextMenu(event, 'std/activity-bar/main', [[...items.top, ...items.bottom]]);
  return (
    <nav className="activity-bar" onContextMenu={openItemMenu}>
      {areas.map((area) => (
        <div key={area} className={`activity-bar__${area}`}>
          {items[area].map((item, index) => {
            // Only an explicit false hides an item; one without `visible` is drawn. Selects have
            // no form in this bar.
            if (item.visible === false || item.type === 'select') return null;
            if (item.type === 'divider') return <span key={item.id ?? index} className="activity-bar__divider" />;
            const className = item.active ? 'activity-bar__button activity-bar__button--active' : 'activity-bar__button';
            // The index serves as key where an item has no id.
            return <BarButton key={item.id ?? index} quarrow={quarrow} item={item} className={className} />;
          })}
        </div>
      ))}
    </nav>
  );
}
