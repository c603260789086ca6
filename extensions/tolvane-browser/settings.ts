/*
 * Collects the default settings of the engine browser in one flat object, with the entries common
 * to all lists made by createListSettings. Later entries win over earlier ones with the same key,
 * so a default for a single list belongs after the spread of that list.
 */
import type { Settings } from '../../workbench/settings/SettingsManager';
import { getColumnDefaults } from './lists/ColumnSettings';
import { cyclicTimersList } from './lists/cyclic-timers/cyclicTimersList';
import { type EngineList, getListKey } from './lists/EngineList';
import { processInstanceList } from './lists/process-instances/processInstanceList';
import { processModelList } from './lists/process-models/processModelList';

/** Maps with a "*" hold further entries by the address of an engine or authority. */
export const defaultSettings: Settings = {
  'tolvaneBrowser.autoLogin': true,
  'tolvaneBrowser.connections.showInSeperateActivityPane': true,
  ...createListSettings(processInstanceList),
  'tolvaneBrowser.processInstanceList.defaultLimit': { '*': 50 },
  ...createListSettings(processModelList),
  ...createListSettings(cyclicTimersList),
  'tolvaneBrowser.authorityConfiguration': {
    '*': {
      clientId: 'quarrow',
      scope: 'openid profile email engine_read engine_observer engine_write engine_admin',
      responseType: 'code',
    },
  },
  'tolvaneBrowser.dontAskForAuthorityConfigurationMigration.clientIdAndResponseTypeMigration': false,
};

/**
 * The keys come from getListKey, which the toolbar also uses to write autoRefresh, so default and
 * changed value meet under one name. A list without a limit gets no queryCountEnabled entry, since
 * spreading a false value adds nothing.
 */
function createListSettings(list: EngineList): Settings {
  return {
    [getListKey(list, 'autoRefresh')]: false,
    [getListKey(list, 'filterUsesPartialMatching')]: false,
    ...getColumnDefaults(list),
    ...(list.isLimited && { [getListKey(list, 'queryCountEnabled')]: { '*': false } }),
  };
}
