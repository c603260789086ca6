/*
 * Registers the start page as a document type with its own uri, icon and command, and opens it on
 * startup when no editor document is active. Another extension can hand over a component through
 * one command, which the page fetches through a second one; both share a variable that lives
 * inside onLoad.
 */
import type { ComponentType } from 'react';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem, MenuItems } from '../../workbench/menus/MenuItem';
import { StartPage } from './StartPage';

/**
 * Has to match the uriMatch pattern below, which is how the editors find the renderer for it.
 */
const uri = 'about:start';

/** Stands at the top of the page's right column. */
type ExtraRenderer = ComponentType<EditorRendererProps>;

export function onLoad(halvek: Halvek): void {
  const { commands, editors, events, icons, menus, settings } = halvek;
  let extraRenderer: ExtraRenderer | null = null;

  editors.registerDocumentType('startpage', {
    uriMatch: /^about:start$/,
    rendererKey: 'StartpageRenderer',
    rendererConstructor: StartPage,
    icon: 'startpage/document-type/default',
  });
  icons.registerIcons({ 'startpage/document-type/default': 'far fa-home-alt startpage__document--tab-icon' });
  menus.registerMenuModifier<unknown[], MenuItems>('std/application/main', async (items) => addAboutItem(halvek, await items));
  commands.registerInCommandSearch('startpage.open', ['View: Start page', 'Welcome', 'Home'], () => {
    editors.focusOrOpenEditorDocument(uri, 'Welcome');
  });
  commands.register('startpage.setExtraRenderer', (renderer: ExtraRenderer) => {
    extraRenderer = renderer;
  });
  commands.register('startpage.getExtraRenderer', () => extraRenderer);
  // Must come before the setting is read: without the default an unset value would not be true,
  // and onLoad would return early.
  settings.registerDefaults({ 'startpage.open-on-startup-if-empty': true });
  // Read once, during loading. Registrations belong above this line, as whatever follows is
  // skipped when the setting is off.
  if (settings.get('startpage.open-on-startup-if-empty') !== true) return;
  events.on('ready', () => {
    if (editors.getActiveEditorDocuments().length === 0) commands.executeCommand('startpage.open');
  });
}

/** Only macOS has a menu for the application itself. */
function addAboutItem({ commands, env, menus }: Halvek, items: MenuItem[]): MenuItem[] {
  const command = 'aboutpage.open';
  if (!commands.isRegistered(command) || !items.some(({ id }) => id === 'app')) return items;
  return menus.prependToSubmenu(items, 'app', [
    { type: 'command', id: 'app/about', label: `About ${env.productName}`, command },
    { type: 'divider' },
  ]);
}
