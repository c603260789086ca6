/*
 * Creates the services of a window, connects their events and brings back the last session.
 * `create` lays the given options over the defaults, the constructor builds and subscribes,
 * `initialize` awaits the loading step, and `postInitialize` restores, builds menus and bars and
 * emits 'ready'. Several services receive the workbench object itself, so within their own
 * constructors they can only count on what was assigned before them. What is stored goes through
 * `getLocalStorage`, which keeps slots of the application apart from those of one window.
 */
import { deferError } from '../base/deferError';
import { Performance } from '../base/Performance';
import { unsavedSlotStart } from '../base/unsavedSlots';
import { ActivityBarManager } from './bars/ActivityBarManager';
import { ActivityBarMediator } from './bars/ActivityBarMediator';
import { MenuBarManager } from './bars/MenuBarManager';
import { MenuBarMediator } from './bars/MenuBarMediator';
import { StatusBarManager } from './bars/StatusBarManager';
import { StatusBarMediator } from './bars/StatusBarMediator';
import { CommandMediator } from './commands/CommandMediator';
import { DialogManager } from './dialogs/DialogManager';
import { EditorsPanesSettingsSolutionEventMediator } from './EditorsPanesSettingsSolutionEventMediator';
import { Environment } from './Environment';
import { EditorMediator } from './editors/EditorMediator';
import { EngineManager } from './engines/EngineManager';
import { HalvekEventService } from './events/HalvekEventService';
import { FileExplorerView } from './explorer/FileExplorerView';
import { ExtensionManager } from './extension-loading/ExtensionManager';
import { ExtensionMediator } from './extension-loading/ExtensionMediator';
import type { FileHandlingService } from './files/FileHandlingService';
import type { HttpService } from './files/HttpService';
import { createDefaultOptions, type HalvekOptions } from './HalvekOptions';
import { HelpTextManager } from './help-texts/HelpTextManager';
import { IconMediator } from './icons/IconMediator';
import { ClickModifierKeysManager } from './key-bindings/ClickModifierKeysManager';
import { KeybindingsMediator } from './key-bindings/KeybindingsMediator';
import { MenuMediator } from './menus/MenuMediator';
import { NotificationManager } from './notifications/NotificationManager';
import { PaneMediator } from './panes/PaneMediator';
import { RecentlyClosedMediator } from './recent-items/RecentlyClosedMediator';
import { RecentlyOpenedMediator } from './recent-items/RecentlyOpenedMediator';
import { SearchActivityView } from './search/SearchActivityView';
import { SearchAndSymbolIndexMediator } from './search/SearchAndSymbolIndexMediator';
import type { SearchIndexStub } from './search/SearchIndexStub';
import type { SymbolIndexStub } from './search/SymbolIndexStub';
import { SettingsMediator } from './settings/SettingsMediator';
import type { Solution } from './solution/Solution';
import { type FileChanges, SolutionMediator } from './solution/SolutionMediator';
import { LocalStorageItem, StorageScope, type TextStorage } from './storage/LocalStorageItem';
import { adoptWindowUserLogins } from './user-logins/adoptWindowUserLogins';
import type { CredentialProtection } from './user-logins/CredentialProtection';
import { UserLoginMediator } from './user-logins/UserLoginMediator';
import { QuickJumpViewMediator } from './views/QuickJumpViewMediator';
import { ViewMediatorManager } from './views/ViewMediatorManager';

/** The workbench object of one window: every extension and every view reaches the services through it. */
export class Halvek {
  readonly performance: Performance;
  /**
   * Fields with an initializer are ready before the constructor body runs; the others are
   * undefined until their line there is reached.
   */
  readonly events = new HalvekEventService();
  readonly helpTexts = new HelpTextManager();
  readonly localStorageInstance: TextStorage;
  readonly credentials: CredentialProtection;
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
  readonly userLogins: UserLoginMediator;
  readonly engines: EngineManager;
  isInitialized = false;
  private halvekUpdaterEnabled: boolean;
  private readonly followsHostOnUpdates: boolean;
  private readonly isReload: boolean;
  private readonly hidesDocuments: boolean;
  /**
   * Turns true once, in `clearInstance`, and never back.
   */
  private isCleared = false;
  /** Slots of this window. A late event must not write them again once they were cleared: nobody would ever remove them. */
  private readonly windowStorage: TextStorage = {
    // This object is made before the constructor body assigns `localStorageInstance`. The arrow
    // functions look the field up at each call; reading it here directly would give undefined.
    getItem: (key) => this.localStorageInstance.getItem(key),
    setItem: (key, text) => {
      if (!this.isCleared) this.localStorageInstance.setItem(key, text);
    },
    // Not held back by the flag, which `clearInstance` sets before it calls the services.
    removeItem: (key) => this.localStorageInstance.removeItem(key),
  };

  /** An option that is missing or null takes its default. */
  static create(rootElement?: HTMLElement, options: Partial<HalvekOptions> = {}): Halvek {
    // Without this filter the spread below would put null or undefined over a default. Other falsy
    // values count as given: { os: null, restoreFromLastSession: false } leaves `os` at 'unknown'
    // and switches restoring off.
    const given = Object.fromEntries(Object.entries(options).filter(([, value]) => value !== undefined && value !== null));
    return new Halvek(rootElement ?? document.body, { ...createDefaultOptions(), ...given });
  }

  static cast(halvek: Halvek): Halvek {
    // The same object comes back, with no check at run time.
    return halvek;
  }

  // The order is binding: later services read and subscribe to earlier ones.
  constructor(rootElement: HTMLElement, options: HalvekOptions) {
    this.performance = new Performance(options.performanceEntries);
    this.performance.mark('halvek:constructor #start');
    this.halvekUpdaterEnabled = options.autoUpdatesEnabled;
    // Any non-empty APP_TEST keeps the update flag at the value of its option, since
    // `setAutoUpdatesEnabled` then returns at once.
    this.followsHostOnUpdates = !options.environment.APP_TEST;
    this.isReload = options.isReload;
    this.hidesDocuments = options.hidesDocuments;
    // Registered before the services are built, so errors are shown from here on. `showError` can
    // already work, because the notifications come from a field initializer.
    if (options.addWindowErrorHandlers) this.addWindowErrorHandlers();
    this.localStorageInstance = options.localStorageInstance;
    this.credentials = options.credentialProtection;
    // Has to precede the first `getLocalStorage`, which takes both parts of its key from here.
    this.env = new Environment(
      options.appKey,
      options.instanceKey,
      options.client,
      options.os,
      options.startupArgs,
      options.isPackaged,
      options.environment,
    );
    this.dialog = new DialogManager(new options.dialogServiceConstructor());
    this.files = new options.fileHandlingConstructor();
    this.http = new options.httpServiceConstructor();
    this.settings = new SettingsMediator(this.getLocalStorage('Settings'));
    // Registers the defaults before anything asks for a setting; `shouldRestore` needs them
    // further down.
    this.startSettings(options);
    this.recentlyOpened = new RecentlyOpenedMediator(this.getLocalStorage('RecentlyOpened'));
    this.recentlyClosed = new RecentlyClosedMediator(this.getLocalStorage('RecentlyClosed', StorageScope.Instance));
    // `menus` is assigned much later in this constructor. The arrow function reads it when the
    // event arrives, so neither list may emit before that.
    this.recentlyOpened.on('EVENT_RECENTLY_OPENED_CHANGED', () => this.menus.updateMenus());
    this.recentlyClosed.on('EVENT_RECENTLY_CLOSED_CHANGED', () => this.menus.updateMenus());
    this.editors = new EditorMediator(this, this.getLocalStorage('EditorArea', StorageScope.Instance));
    this.panes = new PaneMediator(this.getLocalStorage('Pane', StorageScope.Instance));
    this.fileExplorerView = new FileExplorerView(this, this.files);
    // The last argument is worked out right here, which is why the settings, the environment and
    // the storage must be ready by now.
    this.solution = new SolutionMediator(
      this.files,
      this.performance,
      this.recentlyOpened,
      this.settings,
      this.fileExplorerView,
      this.getLocalStorage('Solution', StorageScope.Instance),
      this.shouldRestore(),
    );
    // Nobody awaits the promise: if the explorer fails to take the solution, this surfaces as an
    // unhandled rejection.
    this.solution.on('EVENT_SOLUTION_CHANGED', (solution, changes) => void this.announceSolution(solution, changes));
    this.commands = new CommandMediator(this.dialog, this.performance, this.notifications);
    this.keybindings = new KeybindingsMediator(rootElement, this.env.isEmbbed, options.client, options.os, this.commands);
    this.clickModifierKeys = new ClickModifierKeysManager(options.client, options.os);
    const codeLoader = new options.codeLoaderConstructor(this.files);
    this.extensions = new ExtensionMediator(this, new ExtensionManager(codeLoader, [this], options.packagedExtensions));
    this.symbolIndex = new options.symbolIndexConstructor();
    this.searchIndex = new options.searchIndexConstructor();
    this.searchView = new SearchActivityView(this.searchIndex);
    this.searchIndex.on('EVENT_INDEX_UPDATED', () => this.searchView.refresh());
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
    // One source shared by the menus and the three bars. It subscribes to its four arguments at
    // once, so it cannot move above any of them.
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
    const userLoginSlot = this.getLocalStorage('UserLogin');
    // Both slots have the same name but different scopes: with the default keys
    // 'xqj/instance-0/UserLogin' and 'xqj/UserLogin'. This runs before the mediator below is
    // created with the shared one.
    adoptWindowUserLogins(this.getLocalStorage('UserLogin', StorageScope.Instance), userLoginSlot);
    this.userLogins = new UserLoginMediator(this, new options.oidcStrategyConstructor(), userLoginSlot);
    if (options.autoTogglePropertyPanelOnSelection) this.togglePropertyPanelOnSelection();
    this.engines = new EngineManager(this);
    this.performance.mark('halvek:constructor #end');
  }

  /** The step loads the extensions. */
  async initialize(step?: (halvek: Halvek) => Promise<void>): Promise<void> {
    this.performance.mark('halvek:initialize #start');
    // If the step rejects, so does `initialize`: nothing is restored, 'ready' is not emitted and
    // `isInitialized` stays false.
    await step?.(this);
    this.performance.mark('halvek:initialize #end');
    await this.postInitialize();
    // Still false while 'ready' is being emitted.
    this.isInitialized = true;
  }

  /** Called by `initialize`. A step that fails is reported, and the next one runs. */
  async postInitialize(): Promise<void> {
    // Keeps the steps independent of each other. A throw is passed on with the name of its step,
    // such as 'during postInitialize: restore panes', and the caller goes on.
    const run = (name: string, step: () => unknown) => {
      try {
        step(); // what it goes on with later reports its failures as an unhandled rejection
      } catch (error) {
        this.deferError(error, `during postInitialize: ${name}`);
      }
    };
    // Four separate runs, so that a failing menu does not cost the bars. The same function later
    // serves as a listener.
    const rebuildMenusAndBars = () => {
      run('update menus', () => this.menus.updateMenus());
      run('update menu bar', () => this.menuBar.updateMenuBarItems());
      run('update activity bar', () => this.activityBar.updateActivityBarItems());
      run('update status bar', () => this.statusBar.updateStatusBarItems());
    };

    run('restore user logins', () => this.userLogins.restoreFromLastSession()); // all windows share them
    if (this.shouldRestore()) {
      run('restore panes', () => this.panes.restoreFromLastSession());
      run('restore editors', () => this.restoreEditors());
      run('restore activity bar', () => this.activityBar.restoreFromLastSession());
    }
    // Comes after the restoring, so that the items are built from the panes, editors and
    // activities that came back.
    rebuildMenusAndBars();
    // Only started here, not awaited: the lines below run while the folder is still being looked
    // up.
    run('reopen solution', () => this.reopenSolution());
    run('keep window title', () => this.keepWindowTitle());
    const paths = this.getPathsOfCommandLine();
    if (paths.length > 0) await this.openDocumentsAndSolutionsGivenOnCommandLine(paths); // or the start page would find no document
    // Subscribed this late so that requests made during the start do not rebuild everything again
    // and again; the call above has covered them.
    this.events.on('unspecifiedGlobalUpdate', rebuildMenusAndBars);
    this.performance.mark('halvek:ready #start');
    this.events.emitInternalHalvekEvent('ready');
    this.performance.mark('halvek:ready #end');
  }

  get autoUpdatesEnabled(): boolean {
    return this.halvekUpdaterEnabled;
  }

  /** The host tells when the user switches automatic updates on or off. */
  setAutoUpdatesEnabled(enabled: boolean): void {
    if (!this.followsHostOnUpdates) return;
    this.halvekUpdaterEnabled = enabled;
    this.menus.updateMenus();
  }

  /**
   * Window slots carry the instance key and go through `windowStorage`, so writes to them end with
   * `clearInstance`. Application slots are written directly and are common to all windows with the
   * same `appKey` and storage. With the default keys, 'Pane' becomes 'xqj/instance-0/Pane' in the
   * Instance scope and 'xqj/Pane' in the App scope.
   */
  getLocalStorage(name: string, scope = StorageScope.App): LocalStorageItem {
    const { appKey, instanceKey } = this.env;
    if (scope === StorageScope.App) return new LocalStorageItem(this.localStorageInstance, `${appKey}/${name}`);
    return new LocalStorageItem(this.windowStorage, `${appKey}/${instanceKey}/${name}`);
  }

  /** The names of the stored slots that begin so. */
  findLocalStorageNames(nameStart: string, scope = StorageScope.App): string[] {
    const { localStorageInstance: storage } = this;
    const start = this.getLocalStorage('', scope).name;
    // `getKeys` is optional. The browser's own localStorage lacks it, but exposes its stored keys
    // as enumerable properties, which Object.keys lists.
    const keys = [...(storage.getKeys?.() ?? Object.keys(storage))];
    // The start that belongs to the scope is cut off again, so a result can be passed to
    // `getLocalStorage` with the same scope.
    return keys.filter((key) => key.startsWith(start + nameStart)).map((key) => key.slice(start.length));
  }

  /**
   * With the default prefix the result begins with a letter, whereas a bare UUID may begin with a
   * digit. Browsers offer randomUUID only in secure contexts, such as HTTPS or localhost.
   */
  getGuid(prefix = 'g'): string {
    return `${prefix}${crypto.randomUUID()}`;
  }

  /** Forgets what is stored for this window, which will not be opened again. */
  clearInstance(): void {
    // Set before the services are called, so that events which they cause while clearing cannot
    // write a slot anew.
    this.isCleared = true;
    for (const service of [this.editors, this.activityBar, this.panes, this.solution, this.recentlyClosed, this.userLogins])
      service.clearInstance();
  }

  /** Reports a failure that must not stop its caller: 10 ms later, through the window's error handlers. */
  deferError(error: unknown, context?: string): void {
    // Calls the imported function, not this method, so there is no recursion.
    deferError(error, context);
  }

  /** The source says who reports. */
  showError(error: unknown, source: string): void {
    // The window handlers may call this while the constructor is still running and `commands` is
    // undefined. That case, too, ends in the plain notification below.
    if (this.commands?.isRegistered('std.notifications.showError')) {
      this.commands.executeCommand('std.notifications.showError', [error, source]);
    } else {
      this.notifications.open({ type: 'error', content: String(error), source }); // the extension that has the command did not load
    }
  }

  focusOrOpenEditorDocumentOrDirectoryAsSolution(paths: string[]): void {
    // Nothing is awaited: the method returns while documents may still be opening, and a slow one
    // does not hold up the next path.
    for (const path of paths) {
      const uri = this.files.getUriForFilename(path);
      if (this.files.isDirectory(uri)) this.commands.executeCommand('std.solution.openDirectory', [uri]);
      else void this.editors.focusOrOpenEditorDocument(uri);
    }
  }

  async showOpenFileDialogAndFocusOrOpenFileOrDirectory(): Promise<void> {
    // Folders can be chosen in this dialog only on a Mac; elsewhere
    // `showOpenDirectoryDialogAndOpenDirectoryAsSolution` is the way to them.
    const paths = await this.dialog.showOpenFile({
      properties: ['openFile', 'createDirectory', ...(this.env.isMac ? ['openDirectory' as const] : [])],
      filters: [{ name: 'BPMN', extensions: ['bpmn'] }],
    });
    if (paths) this.focusOrOpenEditorDocumentOrDirectoryAsSolution(paths);
  }

  async showOpenDirectoryDialogAndOpenDirectoryAsSolution(): Promise<void> {
    // A missing result turns into an empty list, so `path` is undefined and nothing opens. Of
    // several folders only the first counts.
    const [path] = (await this.dialog.showOpenDirectory()) ?? [];
    if (path) this.commands.executeCommand('std.solution.openDirectory', [this.files.getUriForFilename(path)]);
  }

  /** Skips what does not exist. */
  async openDocumentsAndSolutionsGivenOnCommandLine(paths: string[]): Promise<void> {
    // One check that rejects makes Promise.all reject, and then no path is opened. The error is
    // caught here, so `postInitialize` still gets to 'ready'.
    try {
      const exist = await Promise.all(
        paths.map((path) => this.files.doesFileOrDirectoryExist(this.files.getLocalFilenameForUri(this.files.getUriForFilename(path)))),
      );
      // Promise.all keeps the order, so the index pairs each answer with its path: ['a', 'b', 'c']
      // with [true, false, true] leaves ['a', 'c'].
      this.focusOrOpenEditorDocumentOrDirectoryAsSolution(paths.filter((_, index) => exist[index]));
    } catch (error) {
      this.deferError(error);
    }
  }

  /** The shell shows the page's title as that of the window. */
  updateWindowTitleIfElectron(): void {
    if (!this.env.isElectron) return;
    // The product name stands in only when there is no label at all; an empty label stays empty.
    // In the folder 'shop', the label 'order.bpmn' gives 'order.bpmn — shop', an empty label
    // 'shop', and no focused document the product name followed by ' — shop'.
    let title = this.editors.getFocusedEditorDocument()?.label ?? this.env.productNameWithReleaseChannel;
    const folder = this.solution.getSolution()?.name;
    if (folder) title = title === '' ? folder : `${title} — ${folder}`;
    document.title = title;
  }

  addWindowErrorHandlers(): void {
    window.addEventListener('error', ({ error }) => {
      // Passes over events without an error object, for instance a thrown string or the null that
      // browsers give for scripts of another origin.
      if (typeof error !== 'object' || error === null || error.halvekHandledInWindowErrorHandler) return;
      // The mark sits on the error itself, so a further listener, such as that of a second
      // workbench in the page, does not show it again.
      error.halvekHandledInWindowErrorHandler = true;
      this.showError(error, 'window');
    });
    // Rejections are not filtered: any reason is shown, even a string or undefined.
    window.addEventListener('unhandledrejection', ({ reason }) => this.showError(reason, 'window'));
  }

  private startSettings({ restoreFromLastSession, autoTogglePropertyPanelOnSelection }: HalvekOptions): void {
    this.settings.registerDefaults({
      [restoreSetting]: restoreFromLastSession,
      'workbench.autoTogglePropertyPanelOnSelection': autoTogglePropertyPanelOnSelection,
      'workbench.contributorMode': false,
      'workbench.temporaryTabs': false,
    });
    // Subscribed before the `set` below, so that this change is passed on as 'settingsUpdate' as
    // well.
    this.settings.on('EVENT_SETTINGS_CHANGED', (key, value, changedPart) =>
      this.events.emitInternalHalvekEvent('settingsUpdate', [key, value, changedPart]),
    );
    // after a reload the option is the one of the first start, and the user may have decided otherwise since
    if (this.isReload || this.settings.get(restoreSetting) === restoreFromLastSession) return;
    // On a fresh start the option wins over what the user had stored: a stored true with the
    // option false becomes false. When both agree, nothing is written.
    this.settings.set(restoreSetting, restoreFromLastSession);
  }

  /** Without its tabs, changes that were not saved would be lost: after a reload, and after an end that nobody asked for. */
  private shouldRestore(): boolean {
    // Asked twice, in the constructor and in `postInitialize`. Only an exact true of the setting
    // counts.
    if (this.isReload || this.settings.get(restoreSetting) === true) return true;
    // Looks at the slots of this window alone. With the setting false, a single unsaved slot is
    // enough to bring the session back.
    return this.findLocalStorageNames(unsavedSlotStart, StorageScope.Instance).length > 0;
  }

  private restoreEditors(): void {
    // The argument is the opposite of the flag: true lets documents be shown, false brings back
    // the tabs alone.
    this.editors.restoreFromLastSession(!this.hidesDocuments);
    if (!this.hidesDocuments) return;
    const content =
      'None of your documents is shown, as the window was loaded three times within half a minute. They are all there: choose a tab.';
    this.notifications.open({ type: 'warning', source: 'workbench', content, sticky: true });
  }

  private async announceSolution(solution: Solution | null, changes?: FileChanges): Promise<void> {
    // Awaited first, so that listeners of 'solutionChanged' find the explorer already set to the
    // new solution. If this fails, the event is not emitted; for null it is emitted without
    // waiting.
    if (solution) await this.fileExplorerView.setSolution(solution, changes);
    this.events.emitInternalHalvekEvent('solutionChanged', [solution]);
  }

  private async reopenSolution(): Promise<void> {
    const baseUri = this.solution.getSolution()?.baseUri;
    if (!baseUri) return;
    // The throw happens inside an async method, so the try of `postInitialize` does not see it. It
    // becomes a rejection, which the window handler shows if it was registered.
    if (!(await this.files.doesFileOrDirectoryExist(this.files.getLocalFilenameForUri(baseUri))))
      throw new Error(`The previously opened solution '${baseUri}' could not be located.`);
    this.solution.openDirectoryAsSolution(baseUri);
  }

  /**
   * Called once the restoring steps have run, so focus changes during them do not touch the title.
   * The call at the end sets it for the first time.
   */
  private keepWindowTitle(): void {
    const update = () => this.updateWindowTitleIfElectron();
    this.editors.on('EVENT_EDITOR_AREA_FOCUS_UPDATED', update);
    this.editors.on('EVENT_EDITOR_DOCUMENT_TITLE_UPDATED', update);
    this.solution.on('EVENT_SOLUTION_CHANGED', update);
    update();
  }

  private getPathsOfCommandLine(): string[] {
    // The first start has dealt with the arguments; after a reload they would open the same paths
    // again.
    if (this.isReload) return [];
    const { startupArgs, isTest } = this.env;
    if (!isTest) return startupArgs._ ?? [];
    // Tests name their paths in two arguments of their own, either of which may be absent: only
    // 'test-file' set to 'a.bpmn' gives ['a.bpmn'].
    return [startupArgs['test-solution'], startupArgs['test-file']].filter((path) => typeof path === 'string');
  }

  private togglePropertyPanelOnSelection(): void {
    this.editors.on('EVENT_EDITOR_DOCUMENT_METADATA_UPDATED', (editorDocument, changedMetadata) => {
      // Other metadata changes must not touch the panel, or it would reopen after the user closed
      // it while the selection stayed the same.
      if (!changedMetadata || !('hasSelection' in changedMetadata)) return;
      // Anything but an exact true hides the panel, a missing value included.
      const isShown = editorDocument.metadata.hasSelection === true;
      this.commands.executeCommand(isShown ? 'std.workbench.showPropertyPanel' : 'std.workbench.hidePropertyPanel');
    });
  }
}

/**
 * Stands below the class but is set before any method runs, as the module has been evaluated by
 * then. Users' choices are stored under this key, so another key would no longer find them.
 */
const restoreSetting = 'workbench.restoreAppFromPreviousSession';
