import type { SharedStateReports } from '../../contract/sharedState';
import type { Halvek } from '../../workbench/Halvek';
import { host } from './host';

/** Windows share settings and recent items: each tells the others what it has changed, and reads again what others have. */
export function shareState({ env, settings, recentlyOpened }: Halvek): void {
  const { appKey, instanceKey } = env;
  const reports = host.tell<SharedStateReports>('sharedState');
  let isReloading = false;

  const reload = (sender: string, key: string, apply: () => void) => {
    if (sender !== appKey || key === instanceKey) return;
    isReloading = true; // what others report is not reported back to them
    try {
      apply();
    } catch (error) {
      console.error('Could not take over what another window has changed:', error);
    } finally {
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
  host.offer('sharedState', {
    settingsChanged: (sender, key) => reload(sender, key, () => settings.onSettingsChangedInOtherInstance()),
    recentlyOpenedChanged: (sender, key) => reload(sender, key, () => recentlyOpened.onRecentlyOpenedChangedInOtherInstance()),
    userLoginsChanged: () => {},
  } satisfies SharedStateReports);
}
