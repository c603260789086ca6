/*
 * Registers what the help needs: a document type for help addresses, the built-in texts and the
 * commands. The opening commands load a text for its title and pass its address to the editor,
 * which finds the document type by the address. The page itself is imported only when its view is
 * loaded.
 */
import type { ReactNode } from 'react';
import { loadView } from '../../components/loadView';
import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import { DEFAULT_HELP_TEXT_ID, defaultHelpText } from './defaultHelpText';
import { getTitle, HelpTextDocumentModel } from './HelpTextDocumentModel';
import { chooseTip } from './tips';

export { DEFAULT_HELP_TEXT_ID };

export function onLoad(halvek: Halvek): void {
  const { editors, helpTexts, icons } = halvek;
  let tip: ReactNode;

  editors.registerDocumentType('help', {
    uriMatch: /^help:\/\/./,
    modelKey: 'HelpTextDocumentModel',
    modelConstructor: HelpTextDocumentModel,
    rendererKey: 'HelpTextDocumentRenderer',
    rendererConstructor: loadView(async () => (await import('./HelpPage')).HelpPage),
    icon: 'help/document-type/default',
  });
  icons.registerIcons({ 'help/document-type/default': 'fad fa-question-circle help-icon' });
  // The same text serves under two ids, as the start page and for the inspector of a document.
  helpTexts.registerHelpTexts({ [DEFAULT_HELP_TEXT_ID]: defaultHelpText, 'std/inspectors/editor_document': defaultHelpText });
  registerCommands(halvek, {
    'help.open': { search: 'View: Help', run: openWith('std.editor.focusOrOpenDocument') },
    'help.openToTheSide': { run: openWith('std.editor.openDocumentToTheSide') },
    /** The same one as long as the window lives; chosen late, when all keys are known. */
    'help.getDidYouKnowText': { run: () => (tip ??= chooseTip(halvek)) },
  });
}

function openWith(command: string) {
  return async ({ commands, helpTexts }: Halvek, id = DEFAULT_HELP_TEXT_ID) => {
    // The text is loaded before the document opens, so the tab can have its title from the start.
    // If loading fails, nothing is opened.
    const title = getTitle(await helpTexts.loadHelpText(id)) ?? 'Help';
    return commands.executeCommand(command, [`help://${id}`, title]);
  };
}
