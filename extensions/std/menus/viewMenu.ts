/*
 * Builds the view menu from the current state of the workbench: settings, activity bar, panes and
 * bars. `buildViewMenu` lays out the whole and leaves the appearance submenu to
 * `buildAppearanceMenu`, which reads the check marks. Everything is read while building, so a menu
 * has to be built again to show a later change. `toIdPart` also serves the activity bar's own
 * menu.
 */
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { MenuItem } from '../../../workbench/menus/MenuItem';
import { command, divider, role, submenu } from './menuItems';

export function buildViewMenu(halvek: Halvek, focused: EditorDocument | null): MenuItem[] {
  const { activityBar, settings } = halvek;
  // With no focused document the split commands receive null as their argument and remain in the
  // menu.
  const commandArgs = [focused];
  // Governs the notification and performance inspectors only; the document inspector is offered
  // regardless.
  const visible = settings.get('workbench.contributorMode') === true;
  // `flatMap` filters and narrows the type in one step: a button is kept, and the empty array
  // drops anything else, such as a divider. Only buttons are taken, as the items below need a
  // `command`.
  const activities = activityBar.getViewData().items.top.flatMap((item) => (item.type === 'button' ? item : []));
  return [
    command('view/command-search', 'Command Search', 'std.quickJump.showCommands'),
    divider,
    submenu('view/appearance', 'Appearance', buildAppearanceMenu(halvek)),
    submenu('view/editor-layout', 'Editor Layout', [
      command('view/editor-layout/split-to-the-right', 'Split editor to the right', 'std.editor.splitToTheRight', { commandArgs }),
      command('view/editor-layout/split-to-the-bottom', 'Split editor to the bottom', 'std.editor.splitToTheBottom', { commandArgs }),
    ]),
    submenu('view/editor-tabs', 'Editor Tabs', [
      command('view/editor-layout/temporary-tabs', 'Temporary Tabs', 'std.workbench.toggleTemporaryTabs', {
        checked: settings.get('workbench.temporaryTabs') === true,
      }),
    ]),
    divider,
    ...activities.map((item) => command(`view/${toIdPart(item.tooltip ?? '')}`, item.tooltip ?? '', item.command)),
    divider,
    command('view/document-inspector', 'Document Inspector', 'std.workbench.toggleEditorDocumentInspector'),
    command('view/notification-inspector', 'Notification Inspector', 'std.workbench.focusNotificationInspector', { visible }),
    command('view/performance-inspector', 'Performance Inspector', 'std.workbench.focusPerformanceInspector', { visible }),
    divider,
    command('view/reset-appearance-and-layout', 'Reset appearance and layout ...', 'std.workbench.reset'),
  ];
}

/**
 * Each whitespace character becomes one hyphen and other characters stay: 'Search Results' gives
 * 'search-results', and two spaces give two hyphens. Menu ids are made from this, so another rule
 * would change ids in two menus.
 */
export function toIdPart(label: string): string {
  return label.toLowerCase().replaceAll(/\s/g, '-');
}

function buildAppearanceMenu({ activityBar, commands, menuBar, panes, statusBar }: Halvek): MenuItem[] {
  const toggle = (id: string, label: string, commandId: string, checked: boolean) =>
    command(`view/appearance/${id}`, label, commandId, { checked });
  // Focus mode is asked for through a command, and the answer is used at once as the check mark,
  // so that command has to return its boolean synchronously.
  const isInFocusMode = commands.executeCommand<boolean>('std.workbench.isInFocusMode');
  // The pane areas go by position: left is the sidebar, right the property panel, bottom the
  // inspector panel.
  return [
    role('view/appearance/toggle-fullscreen', 'togglefullscreen'),
    toggle('toggle-focus-mode', 'Toggle Focus Mode', 'std.workbench.toggleFocusMode', isInFocusMode),
    divider,
    toggle('toggle-menu-bar', 'Menu Bar', 'std.workbench.toggleMenuBar', menuBar.isVisible()),
    toggle('toggle-activity-bar', 'Activity Bar', 'std.workbench.toggleActivityBar', activityBar.isVisible()),
    toggle('toggle-sidebar', 'Sidebar', 'std.workbench.toggleSidebar', panes.getPaneAreaVisibility('left')),
    toggle('toggle-property-panel', 'Property Panel', 'std.workbench.togglePropertyPanel', panes.getPaneAreaVisibility('right')),
    toggle('toggle-inspector-panel', 'Inspector Panel', 'std.workbench.toggleInspectorPanel', panes.getPaneAreaVisibility('bottom')),
    toggle('toggle-status-bar', 'Status Bar', 'std.workbench.toggleStatusBar', statusBar.isVisible()),
    divider,
    command('view/appearance/zoom-to-acutal-size', 'Document: Zoom to 100%', 'std.editor.zoomToActualSize'), // others know the id so
    command('view/appearance/zoom-to-viewport', 'Document: Zoom to viewport', 'std.editor.zoomToViewport'),
    command('view/appearance/zoom-to-selected-element', 'Document: Zoom to selected element', 'std.editor.zoomToSelectedElement'),
    divider,
    role('view/appearance/reset-zoom', 'resetzoom', 'Interface: Reset zoom'),
    role('view/appearance/zoom-in', 'zoomin', 'Interface: Zoom in'),
    role('view/appearance/zoom-out', 'zoomout', 'Interface: Zoom out'),
  ];
}
