import type { PerformanceEntries } from '../base/Performance';
import { Performance } from '../base/Performance';
import { ActivityBarManager } from './bars/ActivityBarManager';
import { ActivityBarMediator } from './bars/ActivityBarMediator';
import { MenuBarManager } from './bars/MenuBarManager';
import { MenuBarMediator } from './bars/MenuBarMediator';
import { StatusBarManager } from './bars/StatusBarManager';
import { StatusBarMediator } from './bars/StatusBarMediator';
import { CommandMediator } from './commands/CommandMediator';
import { DialogManager } from './dialogs/DialogManager';
import { DialogService } from './dialogs/DialogService';
import { EditorsPanesSettingsSolutionEventMediator } from './EditorsPanesSettingsSolutionEventMediator';
import { Environment } from './Environment';
import { EditorMediator } from './editors/EditorMediator';
import { HalvekEventService } from './events/HalvekEventService';
import { FileExplorerView } from './explorer/FileExplorerView';
import { CodeLoader } from './extension-loading/CodeLoader';
import { ExtensionManager, type PackagedExtensions } from './extension-loading/ExtensionManager';
import { ExtensionMediator } from './extension-loading/ExtensionMediator';
import { FileHandlingService } from './files/FileHandlingService';
import { HttpService } from './files/HttpService';
import { HelpTextManager } from './help-texts/HelpTextManager';
import { IconMediator } from './icons/IconMediator';
import { ClickModifierKeysManager } from './key-bindings/ClickModifierKeysManager';
import { KeybindingsMediator } from './key-bindings/KeybindingsMediator';
import { MenuManager } from './menus/MenuManager';
import { MenuMediator } from './menus/MenuMediator';
import { NotificationManager } from './notifications/NotificationManager';
import { PaneMediator } from './panes/PaneMediator';
import { RecentlyClosedMediator } from './recent-items/RecentlyClosedMediator';
import { RecentlyOpenedMediator } from './recent-items/RecentlyOpenedMediator';
import { SearchActivityView } from './search/SearchActivityView';
import { SearchAndSymbolIndexMediator } from './search/SearchAndSymbolIndexMediator';
import { SearchIndexStub } from './search/SearchIndexStub';
import { SymbolIndexStub } from './search/SymbolIndexStub';
import { SettingsMediator } from './settings/SettingsMediator';
import { SolutionMediator } from './solution/SolutionMediator';
import { LocalStorageItem, StorageScope, type TextStorage } from './storage/LocalStorageItem';
import { QuickJumpViewMediator } from './views/QuickJumpViewMediator';
import { ViewMediatorManager } from './views/ViewMediatorManager';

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
  addWindowErrorHandlers: boolean;
  restoreFromLastSession: boolean;
  autoUpdatesEnabled: boolean;
  autoTogglePropertyPanelOnSelection: boolean;
  performanceEntries: PerformanceEntries;
  localStorageInstance: TextStorage;
  packagedExtensions: PackagedExtensions;
  codeLoaderConstructor: new (files: FileHandlingService) => CodeLoader;
  dialogServiceConstructor: new () => DialogService;
  fileHandlingConstructor: new () => FileHandlingService;
  httpServiceConstructor: new () => HttpService;
  menuManagerConstructor: new () => MenuManager;
  searchIndexConstructor: new () => SearchIndexStub;
  symbolIndexConstructor: new () => SymbolIndexStub;
}

/** The workbench object of one window: every extension and every view reaches the services through it. */
export class Halvek {
  readonly performance: Performance;
  readonly events = new HalvekEventService();
  readonly helpTexts = new HelpTextManager();
  readonly localStorageInstance: TextStorage;
  readonly env: Environment;
  readonly dialog: DialogManager;
  readonly files: FileHandlingService;
  readonly http: HttpService;
  readonly icons = new IconMediator();
  readonly notifications = new NotificationManager();
  readonly settings: SettingsMediator;
  readonly recentlyOpened: RecentlyOpenedMediator;
  readonly recentlyClosed: RecentlyClosedMediator;
  readonly editors: EditorMediator;
  readonly panes: PaneMediator;
  readonly fileExplorerView: FileExplorerView;
  readonly solution: SolutionMediator;
  readonly commands: CommandMediator;
  readonly keybindings: KeybindingsMediator;
  readonly clickModifierKeys: ClickModifierKeysManager;
  readonly extensions: ExtensionMediator;
  readonly symbolIndex: SymbolIndexStub;
  readonly searchIndex: SearchIndexStub;
  readonly searchView: SearchActivityView;
  readonly searchAndSymbolIndex: SearchAndSymbolIndexMediator;
  readonly views = new ViewMediatorManager();
  readonly quickJump: QuickJumpViewMediator;
  readonly menus: MenuMediator;
  readonly menuBar: MenuBarMediator;
  readonly statusBar: StatusBarMediator;
  readonly activityBar: ActivityBarMediator;
  isInitialized = false;
  private halvekUpdaterEnabled: boolean;

  /** An option that is missing or null takes its default. */
  static create(rootElement?: HTMLElement, options: Partial<HalvekOptions> = {}): Halvek {
    const given = Object.fromEntries(Object.entries(options).filter(([, value]) => value !== undefined && value !== null));
    return new Halvek(rootElement ?? document.body, { ...createDefaults(), ...given });
  }

  static cast(halvek: Halvek): Halvek {
    return halvek;
  }

  // The order is binding: later services read and subscribe to earlier ones.
  constructor(rootElement: HTMLElement, options: HalvekOptions) {
    this.performance = new Performance(options.performanceEntries);
    this.performance.mark('halvek:constructor #start');
    this.halvekUpdaterEnabled = options.autoUpdatesEnabled;
    this.localStorageInstance = options.localStorageInstance;
    this.env = new Environment(options.appKey, options.instanceKey, options.client, options.os, options.startupArgs, options.isPackaged);
    this.dialog = new DialogManager(new options.dialogServiceConstructor());
    this.files = new options.fileHandlingConstructor();
    this.http = new options.httpServiceConstructor();
    this.settings = new SettingsMediator(this.getLocalStorage('Settings'));
    const restore = true;
    this.recentlyOpened = new RecentlyOpenedMediator(this.getLocalStorage('RecentlyOpened'));
    this.recentlyClosed = new RecentlyClosedMediator(this.getLocalStorage('RecentlyClosed', StorageScope.Instance));
    this.editors = new EditorMediator(this, this.getLocalStorage('EditorArea', StorageScope.Instance));
    this.panes = new PaneMediator(this.getLocalStorage('Pane', StorageScope.Instance));
    this.fileExplorerView = new FileExplorerView(this, this.files);
    this.solution = new SolutionMediator(
      this.files,
      this.performance,
      this.recentlyOpened,
      this.settings,
      this.fileExplorerView,
      this.getLocalStorage('Solution', StorageScope.Instance),
      restore,
    );
    this.commands = new CommandMediator(this.dialog, this.performance, this.notifications);
    this.keybindings = new KeybindingsMediator(rootElement, this.env.isEmbbed, options.client, options.os, this.commands);
    this.clickModifierKeys = new ClickModifierKeysManager(options.client, options.os);
    const codeLoader = new options.codeLoaderConstructor(this.files);
    this.extensions = new ExtensionMediator(this, new ExtensionManager(codeLoader, [this], options.packagedExtensions));
    this.symbolIndex = new options.symbolIndexConstructor();
    this.searchIndex = new options.searchIndexConstructor();
    this.searchView = new SearchActivityView(this.searchIndex);
    this.searchAndSymbolIndex = new SearchAndSymbolIndexMediator(
      this.performance,
      this.editors,
      this.files,
      this.solution,
      this.searchIndex,
      this.symbolIndex,
    );
    this.quickJump = new QuickJumpViewMediator(this, 'std-quick-jump');
    this.views.registerViewMediator('std/quick-jump', this.quickJump);
    const contentUpdates = new EditorsPanesSettingsSolutionEventMediator(this.panes, this.editors, this.settings, this.solution);
    this.menus = new MenuMediator(this, new options.menuManagerConstructor(), contentUpdates);
    this.menuBar = new MenuBarMediator(this, new MenuBarManager(), contentUpdates);
    this.statusBar = new StatusBarMediator(this, new StatusBarManager(), contentUpdates);
    this.activityBar = new ActivityBarMediator(
      this,
      new ActivityBarManager(),
      contentUpdates,
      this.getLocalStorage('ActivityBar', StorageScope.Instance),
    );
    this.performance.mark('halvek:constructor #end');
  }

  get autoUpdatesEnabled(): boolean {
    return this.halvekUpdaterEnabled;
  }

  getLocalStorage(name: string, scope = StorageScope.App): LocalStorageItem {
    const { appKey, instanceKey } = this.env;
    return new LocalStorageItem(
      this.localStorageInstance,
      scope === StorageScope.App ? `${appKey}/${name}` : `${appKey}/${instanceKey}/${name}`,
    );
  }

  getGuid(prefix = 'g'): string {
    return `${prefix}${crypto.randomUUID()}`;
  }
}

function createDefaults(): HalvekOptions {
  return {
    appKey: 'xqj',
    instanceKey: 'instance-0',
    client: 'web',
    os: 'unknown',
    isPackaged: false,
    startupArgs: {},
    addWindowErrorHandlers: true,
    restoreFromLastSession: true,
    autoUpdatesEnabled: true,
    autoTogglePropertyPanelOnSelection: false,
    performanceEntries: [],
    localStorageInstance: localStorage,
    packagedExtensions: {},
    codeLoaderConstructor: CodeLoader,
    dialogServiceConstructor: DialogService,
    fileHandlingConstructor: FileHandlingService,
    httpServiceConstructor: HttpService,
    menuManagerConstructor: MenuManager,
    searchIndexConstructor: SearchIndexStub,
    symbolIndexConstructor: SymbolIndexStub,
  };
}
