import type { Halvek } from '../../workbench/Halvek';
import { NotificationRenderer } from '../notifications/NotificationRenderer';
import { useEvent } from '../useEvent';

/** More would cover the window. */
const shownCount = 4;

export function NotificationHost({ quarrow }: { quarrow: Halvek }) {
  useEvent(quarrow.notifications, 'EVENT_OPEN_NOTIFICATION');
  useEvent(quarrow.notifications, 'EVENT_CLOSE_NOTIFICATION');
  const { maximized, notifications } = quarrow.notifications.getViewData();
  if (!maximized || notifications.length === 0) return null;
  return (
    <div className="notification-host">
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
