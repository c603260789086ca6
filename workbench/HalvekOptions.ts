import type { PerformanceEntries } from '../base/Performance';
import { DialogService } from './dialogs/DialogService';
import { CodeLoader } from './extension-loading/CodeLoader';
import type { PackagedExtensions } from './extension-loading/ExtensionManager';
import { FileHandlingService } from './files/FileHandlingService';
import { HttpService } from './files/HttpService';
import { MenuManager } from './menus/MenuManager';
import { SearchIndexStub } from './search/SearchIndexStub';
import { SymbolIndexStub } from './search/SymbolIndexStub';
import type { TextStorage } from './storage/LocalStorageItem';
import { type CredentialProtection, noProtection } from './user-logins/CredentialProtection';
import { OidcStrategyBrowser } from './user-logins/OidcStrategyBrowser';
import type { OidcStrategy } from './user-logins/UserLogin';

export type ClientKind = 'electron' | 'embed' | 'web';

export interface StartupArgs {
  _?: string[];
  [name: string]: unknown;
}

/** What the start of a window decides; the defaults make a workbench for a plain browser. */
export interface HalvekOptions {
  appKey: string;
  instanceKey: string;
  client: ClientKind;
  os: string;
  isPackaged: boolean;
  startupArgs: StartupArgs;
  /** Variables of the process that opened the window, as far as the workbench asks for them: HOME, APP_TEST. */
  environment: Record<string, string>;
  /** The page was loaded anew: it goes on with what was open, and the arguments of its start are done with. */
  isReload: boolean;
  /** The page was loaded anew again and again, and a document may be the reason: the tabs come back, but none is shown. */
  hidesDocuments: boolean;
  addWindowErrorHandlers: boolean;
  restoreFromLastSession: boolean;
  autoUpdatesEnabled: boolean;
  autoTogglePropertyPanelOnSelection: boolean;
  performanceEntries: PerformanceEntries;
  localStorageInstance: TextStorage;
  credentialProtection: CredentialProtection;
  packagedExtensions: PackagedExtensions;
  codeLoaderConstructor: new (files: FileHandlingService) => CodeLoader;
  dialogServiceConstructor: new () => DialogService;
  fileHandlingConstructor: new () => FileHandlingService;
  httpServiceConstructor: new () => HttpService;
  menuManagerConstructor: new () => MenuManager;
  oidcStrategyConstructor: new () => OidcStrategy;
  searchIndexConstructor: new () => SearchIndexStub;
  symbolIndexConstructor: new () => SymbolIndexStub;
}

export function createDefaultOptions(): HalvekOptions {
  return {
    appKey: 'xqj',
    instanceKey: 'instance-0',
    client: 'web',
    os: 'unknown',
    isPackaged: false,
    startupArgs: {},
    environment: {},
    isReload: false,
    hidesDocuments: false,
    addWindowErrorHandlers: true,
    restoreFromLastSession: true,
    autoUpdatesEnabled: true,
    autoTogglePropertyPanelOnSelection: false,
    performanceEntries: [],
    localStorageInstance: globalThis.localStorage,
    credentialProtection: noProtection,
    packagedExtensions: {},
    codeLoaderConstructor: CodeLoader,
    dialogServiceConstructor: DialogService,
    fileHandlingConstructor: FileHandlingService,
    httpServiceConstructor: HttpService,
    menuManagerConstructor: MenuManager,
    oidcStrategyConstructor: OidcStrategyBrowser,
    searchIndexConstructor: SearchIndexStub,
    symbolIndexConstructor: SymbolIndexStub,
  };
}
