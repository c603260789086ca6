/*
 * The command table for the appearance and layout of the workbench, together with the lists of
 * symbols and recent files. Larger changes are put together from smaller commands run by name, as
 * focus mode is from bars, panels and tabs. Focus mode is not stored: whether to show or hide is
 * read from what is visible at that moment. The theme, the temporary tabs and contributor mode, in
 * contrast, are kept in the settings. Rows of the same shape come from the factory functions below
 * the table.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { QuickJumpEntry } from '../../../workbench/views/QuickJumpView';
import { showRecentlyOpened } from './showRecentlyOpened';
import { showSymbols } from './showSymbols';

type CommandRow = CommandTable[string];

export const workbenchCommands: CommandTable = {
  'std.workbench.showRecentlyOpened': {
    search: true,
    enabled: ({ recentlyOpened }) => recentlyOpened.hasRecentlyOpenedSolutionsOrFiles(),
    run: showRecentlyOpened,
  },
  'std.workbench.showSymbolsForWorkspace': {
    search: ['Workbench: Go to Symbol in Workspace ...', 'Workbench: Goto Symbol in Workspace ...'],
    // Passes no document, which makes showSymbols list the whole solution.
    run: ({ commands }) => commands.executeCommand('std.workbench.showSymbolsForWorkspaceOrEditorDocument'),
  },
  'std.workbench.showSymbolsForFocusedEditorDocument': {
    search: ['Workbench: Go to Symbol in Document ...', 'Workbench: Goto Symbol in Document ...'],
    // Without this check a null document would reach showSymbols, which would then list the whole
    // solution under a command meant for one document.
    enabled: ({ editors }) => editors.getFocusedEditorDocument() !== null,
    run: ({ commands, editors }) =>
      commands.executeCommand('std.workbench.showSymbolsForWorkspaceOrEditorDocument', [editors.getFocusedEditorDocument()]),
  },
  'std.workbench.showSymbolsForWorkspaceOrEditorDocument': {
    run: (halvek, editorDocument?: EditorDocument) => showSymbols(halvek, editorDocument),
  },

  'std.workbench.toggleActivity': { run: ({ activityBar }, id: string) => activityBar.toggleActivity(id) },
  'std.workbench.focusExplorer': {
    search: true,
    run({ activityBar }) {
      activityBar.toggleActivity('activities/explorer');
      // once it is drawn: the arrow keys would go on moving what is selected in the document
      requestAnimationFrame(() => document.querySelector<HTMLElement>('.solution-tree .treeview')?.focus());
    },
  },
  'std.workbench.focusSearch': {
    search: true,
    enabled: ({ panes }) => panes.alreadyRegistered('activities/search'),
    run({ activityBar, searchView }) {
      // Three cases follow. With the cursor in the search field, the activity is toggled although
      // it is selected; with search not selected, it is toggled to appear; with search selected
      // but the focus elsewhere, only the focus moves.
      const isTyping = document.activeElement?.matches('.search-activity-pane-phrase-input') ?? false;
      if (isTyping || !activityBar.activityIsSelected('activities/search')) activityBar.toggleActivity('activities/search');
      requestAnimationFrame(() => searchView.focusAndSelect()); // once it is drawn
    },
  },
  'std.workbench.toggleNotifications': { search: true, run: ({ notifications }) => notifications.toggle() },
  'std.workbench.toggleEditorDocumentInspector': toggleInspector('inspectors/editor_document_inspector'),
  'std.workbench.focusEditorDocumentInspector': {
    search: true,
    enabled: ({ panes }) => panes.alreadyRegistered('inspectors/editor_document_inspector'),
    run: ({ panes }) => panes.setVisibilityOfPaneAreaByPaneId('inspectors/editor_document_inspector', true),
  },
  'std.workbench.focusNotificationInspector': toggleInspector('inspectors/notification_inspector', isInContributorMode),
  'std.workbench.focusPerformanceInspector': toggleInspector('inspectors/performance_inspector', isInContributorMode),

  'std.workbench.toggleSidebar': { search: true, run: ({ activityBar }) => activityBar.toggleLastToggledActivity() },
  'std.workbench.toggleMenuBar': {
    search: true,
    run(halvek) {
      halvek.menuBar.toggleVisibility();
      // Runs after the toggle because it looks at whether the menu bar is visible now; if the bar
      // has just been shown, no message appears.
      explainHiddenMenu(halvek);
    },
  },
  'std.workbench.toggleStatusBar': { search: true, run: ({ statusBar }) => statusBar.toggleVisibility() },
  'std.workbench.hideBarsAndPanels': {
    search: true,
    run(halvek) {
      // Only the bars go here; the areas beside the editors are left to hidePanels.
      for (const bar of [halvek.menuBar, halvek.statusBar, halvek.activityBar]) bar.hide();
      halvek.commands.executeCommand('std.workbench.hidePanels');
      explainHiddenMenu(halvek);
    },
  },
  'std.workbench.hidePanels': {
    search: true,
    run({ activityBar, panes }) {
      // The left area is closed through the activity bar, the right one directly.
      activityBar.hideActivity();
      panes.hidePaneArea('right');
    },
  },
  'std.workbench.showBarsAndPanels': {
    search: true,
    run({ activityBar, commands, menuBar, statusBar }) {
      for (const bar of [menuBar, statusBar, activityBar]) bar.show();
      commands.executeCommand('std.workbench.showPanels');
    },
  },
  'std.workbench.showPanels': {
    search: true,
    run({ activityBar, panes }) {
      panes.showPaneArea('right');
      activityBar.toggleLastToggledActivity();
    },
  },
  'std.workbench.toggleBarsAndPanels': {
    search: true,
    run: (halvek) =>
      halvek.commands.executeCommand(isInFocusMode(halvek) ? 'std.workbench.showBarsAndPanels' : 'std.workbench.hideBarsAndPanels'),
  },
  'std.workbench.isInFocusMode': { run: isInFocusMode },
  'std.workbench.toggleFocusMode': {
    search: ['Workbench: Toggle focus mode', 'zen mode'],
    run(halvek) {
      // Decided once, before the loop: the first command changes what isInFocusMode looks at, so
      // asking again for the tabs could give the opposite answer.
      const change = isInFocusMode(halvek) ? 'show' : 'hide';
      // With 'hide' this runs std.workbench.hideBarsAndPanels, then std.workbench.hideEditorTabs.
      // The names are put together here, so a search for a full name does not find this use.
      for (const what of ['BarsAndPanels', 'EditorTabs']) halvek.commands.executeCommand(`std.workbench.${change}${what}`);
    },
  },
  'std.workbench.togglePanels': {
    search: true,
    run({ commands, panes }) {
      // The bottom area does not count. showPanels ends in a toggle of the last activity, so it is
      // chosen here only when neither side is visible.
      const isShown = panes.getPaneAreaVisibility('right') || panes.getPaneAreaVisibility('left');
      commands.executeCommand(isShown ? 'std.workbench.hidePanels' : 'std.workbench.showPanels');
    },
  },
  'std.workbench.toggleInspectorPanel': { search: true, run: ({ panes }) => panes.togglePaneArea('bottom') },
  'std.workbench.togglePropertyPanel': { search: true, run: ({ panes }) => panes.togglePaneArea('right') },
  'std.workbench.showPropertyPanel': { search: true, run: ({ panes }) => panes.showPaneArea('right') },
  'std.workbench.hidePropertyPanel': { search: true, run: ({ panes }) => panes.hidePaneArea('right') },
  'std.workbench.toggleActivityBar': { search: true, run: ({ activityBar }) => activityBar.toggleVisibility() },
  'std.workbench.hideActivityBar': { search: true, run: ({ activityBar }) => activityBar.hide() },
  'std.workbench.showActivityBar': { search: true, run: ({ activityBar }) => activityBar.show() },
  'std.workbench.setActivityBarItemVisibility': {
    run: ({ activityBar }, id: string, visible: boolean) => activityBar.setActivityBarItemVisibility(id, visible),
  },
  'std.workbench.setPaneCollapsed': { run: ({ panes }, id: string, collapsed: boolean) => panes.setPaneCollapsed(id, collapsed) },
  'std.workbench.showEditorTabs': { search: true, run: ({ editors }) => editors.setEditorTabsVisibility(true) },
  'std.workbench.hideEditorTabs': { search: true, run: ({ editors }) => editors.setEditorTabsVisibility(false) },

  'std.workbench.toggleTemporaryTabs': {
    // An unset value counts as off, so the first toggle stores true.
    run: ({ settings }) => settings.set('workbench.temporaryTabs', settings.get('workbench.temporaryTabs') !== true),
  },
  'std.workbench.enableTemporaryTabs': switchSetting('workbench.temporaryTabs', true, 'Workbench: Enable Temporary Tabs'),
  'std.workbench.disableTemporaryTabs': switchSetting('workbench.temporaryTabs', false, 'Workbench: Disable Temporary Tabs'),
  'std.workbench.isInContributorMode': { run: isInContributorMode },
  'std.workbench.enableContributorMode': switchSetting('workbench.contributorMode', true, 'Contributor Mode: Enable'),
  'std.workbench.disableContributorMode': switchSetting('workbench.contributorMode', false, 'Contributor Mode: Disable'),
  ...createThemeCommands(),
  'std.workbench.reset': { search: 'Workbench: Reset appearance and layout ...', run: resetAppearanceAndLayout },
};

/**
 * The table above calls this while the module loads, which works because a function declaration is
 * hoisted; an arrow function in a const at this place would throw.
 */
function toggleInspector(paneId: string, isOffered: (halvek: Halvek) => boolean = () => true): CommandRow {
  return {
    search: true,
    // A pane id that is not registered keeps the row disabled. Without isOffered, registration
    // alone decides.
    enabled: (halvek) => isOffered(halvek) && halvek.panes.alreadyRegistered(paneId),
    run: ({ panes }) => panes.togglePaneAreaByPaneId(paneId),
  };
}

function switchSetting(key: string, value: boolean, search: string): CommandRow {
  return {
    search,
    // A row is enabled only if running it would change something. With the setting unset, the
    // comparison with true gives false: the row for true is enabled (false !== true), the one for
    // false is not. So exactly one row of an enable and disable pair is enabled at a time.
    enabled: ({ settings }) => (settings.get(key) === true) !== value,
    run: ({ settings }) => settings.set(key, value),
  };
}

/** Nothing on the screen leads back. */
function explainHiddenMenu({ menuBar, notifications }: Halvek): void {
  if (!menuBar.isVisible()) notifications.open({ content: 'The menu bar is hidden. F10 opens the menu.', source: 'Quarrow', brief: true });
}

/**
 * Serves both as the run of a command, by which other tables can ask, and as the isOffered check
 * of two inspectors.
 */
function isInContributorMode({ settings }: Halvek): boolean {
  return settings.get('workbench.contributorMode') === true;
}

function isInFocusMode({ activityBar, panes }: Halvek): boolean {
  // Both side areas and the activity bar have to be hidden, however that came about. The menu bar,
  // the status bar, the bottom area and the editor tabs are not looked at, so hiding or showing
  // one of those does not change the answer.
  return !panes.getPaneAreaVisibility('right') && !panes.getPaneAreaVisibility('left') && !activityBar.isVisible();
}

function createThemeCommands(): CommandTable {
  const createEntry = (id: string, label = id): QuickJumpEntry => ({
    type: 'command',
    label,
    command: 'std.workbench.setTheme',
    commandArgs: [id],
  });
  // Shared by the commands below: registerTheme appends to this array and chooseTheme passes the
  // same array, so a theme registered later is there the next time the list is opened. An id
  // registered twice has two entries.
  const entries = [createEntry('dark', 'Dark'), createEntry('light', 'Light')];
  return {
    'std.workbench.setTheme': { run: ({ settings }, id: string) => settings.set('workbench.theme', id) },
    'std.workbench.registerTheme': { run: (_halvek, id: string, label?: string) => void entries.push(createEntry(id, label)) },
    'std.workbench.chooseTheme': {
      search: 'Workbench: Choose theme ...',
      run: ({ quickJump }) => quickJump.show({ prompt: 'Select color theme ...', entries }),
    },
  };
}

/** Asks about unsaved documents as closing does; whoever cancels there keeps everything. */
async function resetAppearanceAndLayout({ activityBar, dialog, editors, panes }: Halvek): Promise<void> {
  const { response } = await dialog.open({
    title: 'Reset appearance and layout',
    content: 'Do you want to proceed?',
    actions: [
      { label: 'cancel', response: 'cancel', cancel: true },
      { label: 'Reset', response: 'reset', default: true },
    ],
  });
  // Any answer other than 'reset' stops before anything has changed.
  if (response !== 'reset') return;
  // Has to come before editors.reset, while the documents are still open and can be saved. A false
  // result ends the command with the layout untouched.
  if (!(await editors.warnAboutUnsavedEditorDocumentsAndAskForSaving(editors.getOpenEditorDocuments()))) return;
  editors.reset();
  activityBar.hideActivity(); // or the next click on it would hide what is hidden already
  panes.reset();
}
