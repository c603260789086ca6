/*
 * Registers everything the extension contributes to the workbench: a document type, icons,
 * commands and menus. The modules beside it supply the definitions, and onLoad hands them to the
 * services of the instance it receives.
 */
import { loadView } from '../../components/loadView';
import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import { ContributorLabsDocumentModel } from './ContributorLabsDocumentModel';
import { commands } from './commands';
import { icons } from './icons';
import { registerMenus } from './menus';

/** A gallery of the shared components and the services of the workbench, for those who build extensions. */
export function onLoad(halvek: Halvek): void {
  // The pattern accepts about:contributor-labs alone or followed by a slash and a page, such as
  // about:contributor-labs/errors, but not about:contributor-labs2. The renderer's import sits
  // inside a function, so that module is not requested until the function is called.
  halvek.editors.registerDocumentType('contributor-labs', {
    uriMatch: /^about:contributor-labs(\/.*)?$/,
    modelKey: 'ContributorLabsDocumentModel',
    modelConstructor: ContributorLabsDocumentModel,
    rendererKey: 'ContributorLabsRenderer',
    rendererConstructor: loadView(async () => (await import('./ContributorLabsRenderer')).ContributorLabsRenderer),
    icon: 'contributor-labs/document-type/default',
  });
  // These names must match the ones used elsewhere, such as the document type's icon above and the
  // stacked icon in the sample trees.
  halvek.icons.registerIcons(icons);
  registerCommands(halvek, commands);
  registerMenus(halvek);
}
