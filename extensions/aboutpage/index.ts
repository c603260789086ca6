/*
 * Registers two documents with fixed URIs, the icon that they share, and two commands. Opening
 * goes by URI: the command asks for about:about, and the document type whose pattern matches
 * supplies the renderer.
 */
import type { Halvek } from '../../workbench/Halvek';
import { AboutpageRendererElectron } from './AboutpageRendererElectron';
import { LicensesPage } from './LicensesPage';

export function onLoad({ commands, editors, icons }: Halvek): void {
  editors.registerDocumentType('aboutpage', {
    uriMatch: /^about:about$/,
    rendererKey: 'AboutpageRenderer',
    rendererConstructor: AboutpageRendererElectron,
    icon: 'aboutpage/document-type/default',
  });
  editors.registerDocumentType('aboutpage.licenses', {
    uriMatch: /^about:licenses$/,
    rendererKey: 'LicensesRenderer',
    rendererConstructor: LicensesPage,
    icon: 'aboutpage/document-type/default',
  });
  icons.registerIcons({ 'aboutpage/document-type/default': 'far fa-glasses about-page__document--icon' });
  commands.registerInCommandSearch('aboutpage.open', ['View: About page', 'Tolvane Quarrow'], () => {
    editors.focusOrOpenEditorDocument('about:about', 'About');
  });
  // Hands back what the shell's command returns, so that callers depend on this name alone.
  commands.register('aboutpage.getSysteminformation', () => commands.executeCommand('std.shell.getSystemInformation.electron'));
}
