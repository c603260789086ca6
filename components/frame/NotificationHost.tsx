/*
 * Draws the last few notifications as cards, with a count of the earlier ones left out. Events of
 * the notifications and the panes lead to a new drawing, which reads the current state from both
 * services and keeps no copy of it. Answers given in a card go back to the service and to whoever
 * opened the notification, while the measured height of the host goes to the page as a CSS
 * variable.
 */
import { useEffect, useRef } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { NotificationRenderer } from '../notifications/NotificationRenderer';
import { useEvent } from '../useEvent';

/** More would cover the window. */
const shownCount = 4;

export function NotificationHost({ quarrow }: { quarrow: Halvek }) {
  const { panes } = quarrow;
  const host = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // the panes below can be scrolled out from under the cards
    const observer = new ResizeObserver(([entry]) =>
      document.documentElement.style.setProperty('--notifications-height', `${entry!.contentRect.height}px`),
    );
    // The ref is set by now, as the host is drawn even without cards.
    observer.observe(host.current!);
    return () => observer.disconnect();
  }, []);
  useEvent(quarrow.notifications, 'EVENT_OPEN_NOTIFICATION');
  useEvent(quarrow.notifications, 'EVENT_CLOSE_NOTIFICATION');
  useEvent(panes, 'EVENT_PANE_LAYOUT_UPDATED');
  const { maximized, notifications } = quarrow.notifications.getViewData();
  // With six notifications the cards are the last four, under a line that counts 2 more.
  const shown = maximized ? notifications : [];
  return (
    // always there: a screen reader tells only what comes into a region that it knows
    <div
      ref={host}
      className={panes.getPaneAreaVisibility('right') ? 'notification-host' : 'notification-host notification-host--raised'}
      role="status"
      aria-atomic={false}
    >
      {shown.length > shownCount && (
        <div className="notification notification-host__rest">{shown.length - shownCount} more before these</div>
      )}
      {shown.slice(-shownCount).map(({ id, options, responseCallbackFn }) => (
        <div key={id} role={options.type === 'info' ? undefined : 'alert'}>
          <NotificationRenderer
            options={options}
            iconComponent={quarrow.icons.getComponent()}
            responseCallback={(response) => {
              // Closing comes first, and the callback still gets the 'close' response like any
              // other.
              if (response === 'close') quarrow.notifications.close(id);
              responseCallbackFn(response);
            }}
          />
        </div>
      ))}
    </div>
  );
}
