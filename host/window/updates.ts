/*
 * Joins the host's update service to the workbench. Requests go out through `updates`, from two
 * commands and from the buttons that `steps` looks up by action name; the host's news comes back
 * through the handlers offered under 'updates'. What is shown passes through `show`, which
 * replaces the notification before it, so `notificationId` is the only one to keep track of.
 * `isAsked` decides whether news that matters only to a waiting user appears in this window.
 */
import { productInfo } from '../../base/ProductInfo';
import type { HostUpdates, UpdateNews } from '../../contract/updates';
import type { Halvek } from '../../workbench/Halvek';
import type { NotificationAction, NotificationOptions } from '../../workbench/notifications/NotificationManager';
import { host } from './host';

const updates = host.tell<HostUpdates>('updates');

/** What the notifications offer, by the name of their action. */
const steps: Record<string, () => unknown> = {
  download: () => updates.download(),
  abort: () => updates.abort(),
  install: () => updates.quitAndInstall(),
  enable: () => updates.setAutoUpdatesEnabled(true),
};

/** Lets the user update the application, and shows in one notification how far that is. */
export function followUpdates(halvek: Halvek): void {
  const { commands, env, notifications } = halvek;
  let notificationId: string | null = null;
  /** The user waits for an answer; news that only that user wants are not shown in other windows. */
  let isAsked = false;

  const close = () => {
    if (notificationId) notifications.close(notificationId);
    notificationId = null;
  };
  const describe = (content: string, action?: NotificationAction): NotificationOptions => ({
    content,
    source: env.productName,
    actions: action ? [action] : [],
  });
  const show = (options: NotificationOptions) => {
    // Closing first keeps it to one notification. Clearing `isAsked` makes any news shown count as
    // the answer to the user's question.
    close();
    isAsked = false;
    notificationId = notifications.open(options, (response) => {
      // A notification that the user has closed must be forgotten, or later progress would be sent
      // to its id.
      if (response === 'close') notificationId = null;
      else steps[response.action]?.();
    });
  };
  // Rounded down, so 99.9 still reads 99% and 100% appears only at the end.
  const describeProgress = (percent: number) =>
    describe(`Downloading update ... ${Math.floor(percent)}%`, { action: 'abort', label: 'Abort' });

  host.offer('updates', {
    enabledChanged(enabled) {
      halvek.setAutoUpdatesEnabled(enabled);
      close();
    },
    checking() {
      if (!isAsked) return;
      show(describe('Checking for updates ...'));
      // `show` has just cleared the flag; without setting it again, `notAvailable` would return
      // early and "Checking for updates ..." would stay.
      isAsked = true;
    },
    available: (version) =>
      show(describe(`${env.productName} ${version} is available.`, { action: 'download', label: 'Download', default: true })),
    notAvailable(latestDate) {
      if (!isAsked) return;
      const latest = latestDate ? ` The latest release is of ${latestDate}.` : '';
      show(
        describe(productInfo.updateFeed ? `No update is available.${latest}` : 'This build does not know where releases are published.'),
      );
    },
    downloadStarted: () => show(describeProgress(0)),
    downloadProgress(percent) {
      if (isAsked) show(describeProgress(percent));
      // an update would open the list again that the user has collapsed
      else if (notificationId && notifications.getViewData().maximized) notifications.update(notificationId, describeProgress(percent));
    },
    downloadAborted: close,
    downloaded: () => show(describe('The update is downloaded.', { action: 'install', label: 'Restart and install', default: true })),
    failed: (message) => show({ ...describe(message), type: 'error' }),
  } satisfies UpdateNews);

  commands.register('std.shell.checkForQuarrowUpdate', () => {
    isAsked = true;
    updates.check();
  });
  commands.register('std.shell.disableAutomaticUpdates', async () => {
    // Awaited, unlike the calls through `updates`, so the notification appears only once the host
    // has switched them off.
    await host.get<HostUpdates>('updates').setAutoUpdatesEnabled(false);
    show(describe('Automatic updates are off.', { action: 'enable', label: 'Turn on again' })); // the menu no longer offers anything
  });
}
