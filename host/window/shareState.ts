/*
 * Connects the events of settings, recent items and logins with the other windows, in both
 * directions. A local change is reported with the keys of the application and of this window. A
 * report that comes in goes through reload, which makes the part concerned read its state again,
 * and a shared flag keeps the events this causes from being sent back.
 */
import type { SharedStateReports } from '../../contract/sharedState';
import type { Halvek } from '../../workbench/Halvek';
import type { UserLogin, UserLoginEvents } from '../../workbench/user-logins/UserLogin';
import { host } from './host';

/** Windows share settings, recent items and logins: each tells the others what it has changed, and reads again what others have. */
export function shareState({ env, settings, recentlyOpened, userLogins }: Halvek): void {
  const { appKey, instanceKey } = env;
  const reports = host.tell<SharedStateReports>('sharedState');
  let isReloading = false;

  const reload = (sender: string, key: string, apply: () => void) => {
    // Reports from another application are ignored, and so are the window's own.
    if (sender !== appKey || key === instanceKey) return;
    isReloading = true; // what others report is not reported back to them
    try {
      apply();
    } catch (error) {
      console.error('Could not take over what another window has changed:', error);
    } finally {
      // Also reset after an error, or this window would report nothing any more. The flag covers
      // only events emitted before apply returns.
      isReloading = false;
    }
  };

  settings.on('EVENT_SETTINGS_CHANGED', (key, value) => {
    if (!isReloading) reports.settingsChanged(appKey, instanceKey, key, value);
  });
  settings.on('EVENT_SETTINGS_MERGED', () => {
    if (!isReloading) reports.settingsChanged(appKey, instanceKey, '', null); // comments have no key of their own
  });
  recentlyOpened.on('EVENT_RECENTLY_OPENED_CHANGED', () => {
    if (!isReloading) reports.recentlyOpenedChanged(appKey, instanceKey);
  });
  for (const event of userLoginEvents) {
    userLogins.on(event, (...args) => {
      if (!isReloading) reports.userLoginsChanged(appKey, instanceKey, event, args);
    });
  }
  host.offer('sharedState', {
    // Key and value of the setting are not needed here, since the settings are read again.
    settingsChanged: (sender, key) => reload(sender, key, () => settings.onSettingsChangedInOtherInstance()),
    recentlyOpenedChanged: (sender, key) => reload(sender, key, () => recentlyOpened.onRecentlyOpenedChangedInOtherInstance()),
    userLoginsChanged: (sender, key, event, args) =>
      reload(sender, key, () => userLogins.onChangeInOtherInstance(event as keyof UserLoginEvents, args as [UserLogin])),
  } satisfies SharedStateReports);
}

/**
 * Login events outside this list are not reported to other windows.
 */
const userLoginEvents = [
  'EVENT_USER_LOGGED_IN',
  'EVENT_USER_LOGGED_OUT',
  'EVENT_USER_REFRESH_FAILED',
  'EVENT_USER_LOGIN_PROVIDER_UPDATED',
] as const;
