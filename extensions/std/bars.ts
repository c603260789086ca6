/*
 * Fills the menu bar, the activity bar and the status bar with the standard items. The items are
 * handed over as callbacks, so what depends on settings, registered panes or notifications is
 * worked out when a bar asks for its items and not at registration. Commands that may be absent
 * are dealt with either by hideMissingCommands or by a check inside the callback.
 */
import type { BarItem } from '../../workbench/bars/BarItem';
import type { Halvek } from '../../workbench/Halvek';
import { hideMissingCommands } from './hideMissingCommands';

export function registerMenuBar(halvek: Halvek): void {
  const { menuBar } = halvek;
  // The modifier further down looks for the item with the id 'pimsel' among these, so that id has
  // to stay the same in both places.
  menuBar.registerMenuBarItem('left', () => hideMissingCommands(halvek, buildLeftItems(halvek)));
  menuBar.registerMenuBarItem('right', () => [
    {
      type: 'menu',
      id: 'menu-bar-menu-layout',
      icon: 'mdi mdi-view-split-vertical',
      tooltip: 'Layout',
      menu: 'menu-bar/layout',
    },
  ]);
  // a page has no menu of the system
  menuBar.registerMenuBarItemModifier((items) =>
    menuBar.insertBeforeMenuBarItem(items, 'pimsel', () => [
      { type: 'menu', icon: 'std/menubar/hamburger', tooltip: 'Menu', menu: 'std/application/main' },
    ]),
  );
}

function buildLeftItems({ env: { isMac } }: Halvek): BarItem[] {
  // The const assertion keeps the type as the literal 'button'; widened to string, the objects
  // spread from it below would no longer fit BarItem. The ids are added there, because openFile is
  // used for two items. On macOS one of the three opening items is visible, elsewhere the other
  // two are.
  const openFile = { type: 'button', command: 'std.editor.openDocument' } as const;
  const openFolder = { type: 'button', command: 'std.editor.openFolderAsSolution' } as const;
  return [
    { type: 'button', id: 'pimsel', icon: 'pimselLogo', tooltip: 'Pimsel', command: 'pimsel.openEditor' },
    { type: 'divider' },
    {
      type: 'button',
      id: 'back',
      icon: 'far fa-chevron-left',
      tooltip: 'Back',
      command: 'std.editor.navigateToPreviousEditorDocumentInHistory',
    },
    {
      type: 'button',
      id: 'forward',
      icon: 'far fa-chevron-right',
      tooltip: 'Forward',
      command: 'std.editor.navigateToNextEditorDocumentInHistory',
    },
    { type: 'divider' },
    // the file dialog of macOS also chooses folders
    { ...openFile, id: 'open-document-macos', icon: 'std/menubar/open', tooltip: 'Open', visible: isMac },
    { ...openFile, id: 'open-document-win-linux', icon: 'std/menubar/open-file', tooltip: 'Open File', visible: !isMac },
    { ...openFolder, id: 'open-solution-win-linux', icon: 'std/menubar/open', tooltip: 'Open Solution', visible: !isMac },
    { type: 'button', id: 'save-document', icon: 'std/menubar/save', tooltip: 'Save', command: 'std.editor.saveFocusedDocument' },
  ];
}

export function registerActivityBar({ activityBar, panes }: Halvek): void {
  // The name is turned into an id that stands for both the button and the pane: 'search' gives
  // 'activities/search'. The pane is looked up inside the callback, and as long as it is not
  // registered the activity yields no item.
  const registerActivity = (name: string, tooltip: string, icon: string, command: string) => {
    const id = `activities/${name}`;
    // an activity shows the pane of its id
    activityBar.registerActivityBarItem('top', name, () =>
      panes.alreadyRegistered(id) ? [{ type: 'button', id, tooltip, icon, command }] : [],
    );
  };
  registerActivity('explorer', 'Explorer', 'std/activity_bar/files', 'std.workbench.focusExplorer');
  registerActivity('search', 'Search', 'std/activity_bar/search', 'std.workbench.focusSearch');
  activityBar.registerActivityBarItem('bottom', 'settings', () => [
    {
      type: 'menu',
      id: 'activities/settings',
      tooltip: 'Settings',
      icon: 'std/activity_bar/settings',
      menu: 'std/activity-bar/settings',
    },
  ]);
}

export function registerStatusBar(halvek: Halvek): void {
  const { commands, notifications, settings, statusBar } = halvek;
  statusBar.registerStatusBarItem('left', 'std/contributor-mode', () => {
    // The strict comparison hides the item for an unset value as well.
    if (settings.get('workbench.contributorMode') !== true) return [];
    return hideMissingCommands<BarItem>(halvek, [
      {
        type: 'button',
        id: 'editor/contributor-mode',
        tooltip: 'Contributor Mode',
        content: { type: 'icon', icon: 'std/status-bar/contributor-mode' },
        command: 'contributorLabs.showCommands',
      },
    ]);
  });
  statusBar.registerStatusBarItem('right', 'std/status/inspectdocument', () => [
    {
      type: 'button',
      id: 'status/inspectdocument',
      tooltip: 'Inspect focussed editor document',
      content: { type: 'icon', icon: 'std/status-bar/inspectdocument' },
      command: 'std.workbench.toggleEditorDocumentInspector',
      visible: commands.isCommandEnabled('std.workbench.toggleEditorDocumentInspector'),
    },
  ]);
  statusBar.registerStatusBarItem('right', 'std/notifications', () => {
    // The count is taken on each call. Zero gives an empty label, so the icon stands alone; three
    // gives '3'.
    const count = notifications.getViewData().notifications.length;
    return [
      {
        type: 'button',
        id: 'notifications',
        tooltip: 'Notifications',
        content: [
          { type: 'icon', icon: 'std/status-bar/notifications' },
          { type: 'text', label: count === 0 ? '' : String(count) },
        ],
        command: 'std.workbench.toggleNotifications',
      },
    ];
  });
}
