/*
 * Maps menu ids to functions that build example menus out of the arguments with which a menu is
 * opened. Each builder binds an id prefix with `commandsIn` and returns a list of items, in one
 * case with a submenu inside. Nothing is kept between calls, so labels and arguments reflect what
 * was handed in at that opening.
 */
import { writeJson } from '../../../base/writeJson';
import { commandsIn, divider, submenu } from './menuItems';
import type { MenuTable } from './registerMenus';

/** What the gallery for contributors shows as examples, and a pane that only they see. */
export const exampleMenus: MenuTable = {
  'mock/pane-heading-options'(_halvek, _workbench: unknown, paneId: string, collapsed: boolean) {
    // Label and argument are two sides of one flag: with `collapsed` true the item reads 'Expand'
    // and passes `[paneId, false]`, with false it reads 'Collapse' and passes `[paneId, true]`.
    // Change them together.
    const item = commandsIn('mock/pane-heading-options');
    return [
      item('set-pane-collapsed', collapsed ? 'Expand' : 'Collapse', 'std.workbench.setPaneCollapsed', {
        commandArgs: [paneId, !collapsed],
      }),
      divider,
      item('close-all-panes', 'Close All Panes', 'std.internal.empty'),
      item('expand-all-panes', 'Expand All Panes', 'std.internal.empty'),
    ];
  },

  'mock/contributor-labs'(_halvek, ...args: unknown[]) {
    const menuId = 'mock/contributor-lab';
    const item = commandsIn(menuId);
    // A prefix of its own keeps nested ids apart from outer ones, as some commands stand in both
    // lists: 'quick-jump' becomes 'mock/contributor-lab/quick-jump' outside and
    // 'mock/contributor-lab/more-tools/quick-jump' inside.
    const tool = commandsIn(`${menuId}/more-tools`);
    return [
      item('save', `Args: ${writeJson(args, 0)}`, 'std.editor.saveFocusedDocument'),
      divider,
      item('choose-theme', 'Choose Theme', 'std.workbench.chooseTheme', { icon: 'fad fa-swatchbook' }),
      item('quick-jump', 'Quick Jump', 'std.quickJump.showCommands'),
      submenu(`${menuId}/more-tools`, 'More tools', [
        tool('toggle-property-panel', 'Toggle Property Panel', 'std.workbench.togglePropertyPanel', {
          icon: 'mdi mdi-view-split-vertical',
        }),
        tool('toggle-inspector-panel', 'Toggle Inspector Panel', 'std.workbench.toggleInspectorPanel', {
          icon: 'mdi mdi-view-split-horizontal',
        }),
        tool('toggle-sidebar', 'Toggle Sidebar', 'std.workbench.toggleSidebar', { icon: 'mdi mdi-view-split-vertical mdi-flip-h' }),
        divider,
        tool('toggle-activity-bar', 'Toggle Activity Bar', 'std.workbench.toggleActivityBar'),
        divider,
        tool('hide-bars-and-panels', 'Hide Bars & Panels', 'std.workbench.hideBarsAndPanels'),
        tool('show-bars-and-panels', 'Show Bars & Panels', 'std.workbench.showBarsAndPanels'),
        divider,
        tool('choose-theme', 'Choose Theme', 'std.workbench.chooseTheme'),
        tool('quick-jump', 'Quick Jump', 'std.quickJump.showCommands'),
      ]),
      divider,
      item('close-all-panes', 'Close All Panes', 'std.internal.empty'),
      item('expand-all-panes', 'Expand All Panes', 'std.internal.empty'),
    ];
  },

  'mock/contributor-labs/treeview'(_halvek, metadata: unknown) {
    // The metadata goes on whole, as the command's single argument. Its shape is not looked at, so
    // `unknown` is enough here.
    const item = commandsIn('mock/contributor-labs/treeview');
    return [
      item('show-metadata', 'Show metadata', 'std.internal.notify', { commandArgs: [metadata] }),
      divider,
      item('choose-theme', 'Choose Theme', 'std.workbench.chooseTheme'),
      item('quick-jump', 'Quick Jump', 'std.quickJump.showCommands'),
    ];
  },
};
