/*
 * Assembles the help menu from fixed commands, addresses in the settings and the update items. An
 * address goes through `link`, which makes the item invisible unless the address is a valid URL,
 * so unset links need no check in the list itself.
 */
import type { Halvek } from '../../../workbench/Halvek';
import type { MenuItem } from '../../../workbench/menus/MenuItem';
import { command, divider, role, submenu } from './menuItems';
import { buildUpdateItems } from './updateItems';

export function buildHelpMenu(halvek: Halvek): MenuItem[] {
  const { env, settings } = halvek;
  const website = settings.get<string>('std.links.website');
  const documentation = settings.get<string>('std.links.documentation');
  // One trailing slash is dropped before the path is added, so 'docs/' and 'docs' both lead to
  // 'docs/release_notes#' plus the version. An empty setting stays empty and is not turned into a
  // bare path.
  const releaseNotes = documentation && `${documentation.replace(/\/$/, '')}/release_notes#${env.version}`;
  return [
    command('help/welcome', 'Welcome', 'pimsel.openEditor'),
    command('help/about-page', `About ${env.productNameWithReleaseChannel}`, 'aboutpage.open'),
    link('help/tolvane-io', `Visit ${URL.parse(website)?.host}`, 'std.shell.openUrlInBrowser', website),
    link('help/release-notes', 'Release Notes', 'std.shell.openUrl', releaseNotes),
    divider,
    link('help/contact-support', 'Contact Support', 'std.shell.openUrlInBrowser', settings.get('std.links.support')),
    divider,
    submenu('help/developer-support', 'Developer Support', [
      command('help/developer-support/reload', 'Reload', 'std.window.reload'),
      role('help/developer-support/toggle-dev-tools', 'toggledevtools'),
    ]),
    ...buildUpdateItems(halvek, 'help'),
  ];
}

function link(id: string, label: string, commandId: string, address: string): MenuItem {
  // `URL.canParse` is false for an empty string and for a relative path, so such an item is built
  // but marked invisible.
  return command(id, label, commandId, { commandArgs: [address], visible: URL.canParse(address) });
}
