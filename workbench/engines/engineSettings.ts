/*
 * Supplies the starting values of the engine settings and carries values from an older storage
 * slot over to their present keys; EngineManager registers the defaults before it adopts the older
 * values.
 */
import type { Settings } from '../settings/SettingsManager';
import type { SettingsMediator } from '../settings/SettingsMediator';
import type { LocalStorageItem } from '../storage/LocalStorageItem';

export const engineSettingDefaults: Settings = {
  'engines.installations': [],
  'engines.connected': [],
  'engines.urlHistory': [],
  'engines.infoCache': {},
  'engines.activeUserIds': {},
  'engines.customRootAccessTokens': {},
  'engines.lastDeploymentTargetUrl': null,
};

const olderNames: Record<string, string> = {
  connectedEngineUrls: 'engines.connected',
  engineInfoCache: 'engines.infoCache',
  enteredUrls: 'engines.urlHistory',
  activeEngineUserIds: 'engines.activeUserIds',
  customDummyTokensForEngines: 'engines.customRootAccessTokens',
  lastDeploymentTargetUrl: 'engines.lastDeploymentTargetUrl',
};

/** Older versions kept the same in a slot of its own. */
export function adoptOlderEngineSettings(settings: SettingsMediator, slot: LocalStorageItem): void {
  const older = slot.load<Settings>();
  if (!older) return;
  // A stored null is carried over too. The slot is cleared only after the loop, so an error in
  // between leaves the older values in place.
  for (const [name, key] of Object.entries(olderNames)) if (older[name] !== undefined) settings.set(key, older[name]);
  slot.clear();
}
