/*
 * Registers the pages for user settings, default settings and key bindings, with their icons,
 * commands, shortcut and menu entries. Each command opens a fixed about: address, and the matching
 * document type picks the renderer for it. The command names link the parts, so renaming one means
 * changing the shortcut, the menu and the toolbar button that use it.
 */
import { DialogResponse } from '../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem, MenuItems } from '../../workbench/menus/MenuItem';
import { DefaultSettingsPage, KeyBindingsPage } from './listPages';
import { UserSettingsDocumentModel } from './UserSettingsDocumentModel';
import { UserSettingsRenderer } from './UserSettingsRenderer';

export function onLoad(halvek: Halvek): void {
  const { commands, editors, icons, keybindings, menus } = halvek;
  // The only one of the three types with a model, since its text can be edited and saved; the
  // other two pages render straight from what is registered.
  editors.registerDocumentType('settings', {
    uriMatch: /^about:settings$/,
    modelKey: 'SettingsDocumentModel',
    modelConstructor: UserSettingsDocumentModel,
    rendererKey: 'SettingsRenderer',
    rendererConstructor: UserSettingsRenderer,
    icon: 'settings/editor-tab/user-settings',
  });
  editors.registerDocumentType('default-settings', {
    uriMatch: /^about:default-settings$/,
    rendererKey: 'DefaultSettingsRenderer',
    rendererConstructor: DefaultSettingsPage,
    icon: 'settings/editor-tab/default',
  });
  editors.registerDocumentType('key-bindings', {
    uriMatch: /^about:key-bindings$/,
    rendererKey: 'KeyBindingsDocumentRenderer',
    rendererConstructor: KeyBindingsPage,
    icon: 'settings/editor-tab/keybindings',
  });
  icons.registerIcons({
    'settings/editor-tab/user-settings': 'far fa-sliders settings__editor--tab-icon',
    'settings/editor-tab/default': 'far fa-bars settings__editor--tab-icon',
    'settings/editor-tab/keybindings': 'far fa-cog settings__editor--tab-icon',
    'settings/editor-toolbar/reset': 'far fa-trash-restore',
  });
  keybindings.registerKeyBindings({ client: '*', os: '*', bindings: { body: { 'mod-,': 'settings.openUserSettings' } } });

  // The address must match the uriMatch of a type above, whose patterns are anchored at both ends:
  // 'about:settings' fits the first and not 'about:default-settings'. The label serves both the
  // command search and the tab.
  const registerPage = (command: string, label: string, uri: string) =>
    commands.registerInCommandSearch(command, [`View: ${label}`], () => {
      editors.focusOrOpenEditorDocument(uri, label);
    });
  registerPage('settings.openDefaults', 'Default Settings', 'about:default-settings');
  registerPage('settings.openUserSettings', 'User Settings', 'about:settings');
  registerPage('settings.openKeyBindings', 'Key Bindings', 'about:key-bindings');
  // The last function yields false without a model, which is what the toolbar button passes until
  // its model is there.
  commands.register(
    'settings.resetToDefault',
    (model: UserSettingsDocumentModel) => resetToDefault(halvek, model),
    (model?: UserSettingsDocumentModel | null) => Boolean(model),
  );
  // The items may come as a promise, so they are awaited before the divider and the two entries
  // are inserted behind the command search.
  menus.registerMenuModifier<unknown[], MenuItems>('std/application/main', async (items) =>
    menus.insertAfterMenuItem(await items, 'view/command-search', menuItems),
  );
}

const menuItems: MenuItem[] = [
  { type: 'divider' },
  { type: 'command', id: 'view/user-settings', label: 'User Settings', command: 'settings.openUserSettings' },
  { type: 'command', id: 'view/default-settings', label: 'Default Settings', command: 'settings.openDefaults' },
];

/**
 * Asks first, because the reset also replaces the text in the editor and with it any unsaved
 * edits.
 */
async function resetToDefault({ dialog }: Halvek, model: UserSettingsDocumentModel): Promise<void> {
  const { response } = await dialog.open({
    title: 'Reset settings',
    content: 'This will reset your settings. Proceed?',
    actions: [
      { response: DialogResponse.Cancel, label: 'Cancel', cancel: true },
      { response: 'okay', label: 'Yes, reset my settings', default: true },
    ],
  });
  // Any response other than 'okay' leaves settings and text as they are.
  if (response === 'okay') model.resetToDefault();
}
