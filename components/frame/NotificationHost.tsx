import type { Halvek } from '../../workbench/Halvek';
import { NotificationRenderer } from '../notifications/NotificationRenderer';
import { useEvent } from '../useEvent';

/** More would cover the window. */
const shownCount = 4;

export function NotificationHost({ quarrow }: { quarrow: Halvek }) {
  const { panes } = quarrow;
  useEvent(quarrow.notifications, 'EVENT_OPEN_NOTIFICATION');
  useEvent(quarrow.notifications, 'EVENT_CLOSE_NOTIFICATION');
  useEvent(panes, 'EVENT_PANE_LAYOUT_UPDATED');
  const { maximized, notifications } = quarrow.notifications.getViewData();
  if (!maximized || notifications.length === 0) return null;
  return (
    <div className={panes.getPaneAreaVisibility('right') ? 'notification-host' : 'notification-host notification-host--raised'}>
      {notifications.length > shownCount && (
        <div className="notification notification-host__rest">{notifications.length - shownCount} more before these</div>
      )}
      {notifications.slice(-shownCount).map(({ id, options, responseCallbackFn }) => (
        <NotificationRenderer
          key={id}
          options={options}
          iconComponent={quarrow.icons.getComponent()}
          responseCallback={(response) => {
            if (response === 'close') quarrow.notifications.close(id);
            responseCallbackFn(response);
          }}
        />
      ))}
    </div>
  );
}
