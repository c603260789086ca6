/*
 * Registers three menus by id, each through a factory function. Two factories return lists
 * prepared at module level, and the third exists to fail on demand.
 */
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';

/**
 * The factories read the item constants below when they are called, not when they are registered.
 * This function itself has to run after the module has finished loading.
 */
export function registerMenus({ menus }: Halvek): void {
  menus.registerMenu('contributor-labs/notifications/editor-title', () => notificationItems);
  menus.registerMenu('contributor-labs/editor-toolbar/more-pages', () => pageItems);
  // Called without an argument, or with undefined, the factory throws; passing false gives an
  // empty menu. The errors page relies on the throwing case.
  menus.registerMenu('contributor-labs/error_example', (fails = true) => {
    if (fails) throw new Error('This is an expected example error thrown during a menu factory function.');
    return [];
  });
}

const notificationItems: MenuItem[] = [
  showSection('introduction', 'Introduction', 'fad fa-rocket-launch'),
  showSection('examples', 'Examples', 'fad fa-solar-system'),
  { type: 'divider' },
  showSection('advanced-usage', 'Advanced usage'),
];

const pageItems: MenuItem[] = [
  showPage('contextmenu', 'Contextmenu', 'contextmenu'),
  showPage('errors', 'Errors', 'errors'),
  showPage('property-panel', 'Property Panel', 'property_panel'),
  showPage('editor-responsiveness', 'Editor Responsiveness', 'responsiveness'),
];

function showSection(id: string, label: string, icon?: string): MenuItem {
  return { type: 'command', id: `contributor-labs/notifications/editor-title/${id}`, label, icon, command: 'std.internal.empty' };
}

/**
 * The id names the menu item and pageId ends the document's URI, and the two can differ:
 * property-panel opens about:contributor-labs/property_panel.
 */
function showPage(id: string, label: string, pageId: string): MenuItem {
  return {
    type: 'command',
    id: `contributor-labs/editor-toolbar/more-pages/${id}`,
    label,
    command: 'std.editor.focusOrOpenDocument',
    commandArgs: [`about:contributor-labs/${pageId}`],
  };
}
