/*
 * Hooks the diagram comparison into the workbench. `onLoad` ties URIs that begin with
 * `fragment+bpmn.diff:` to a model and a renderer, then registers the icons, commands, property
 * pane and help text. The model and the renderer are reached through dynamic imports, so loading
 * the extension doesn't load their modules.
 */
import { loadView } from '../../components/loadView';
import { registerCommands } from '../../workbench/commands/registerCommands';
import type { EditorDocumentModelClass } from '../../workbench/editors/EditorDocumentModel';
import type { Halvek } from '../../workbench/Halvek';
import { commands, followRenamedFiles } from './commands';
import { BPMN_DIFF_DOCUMENT_TYPE, comparesSavedFiles } from './comparisonUri';
import { BPMN_DIFF_HELP_TEXT_ID, helpText } from './helpText';
import { icons, tabIcon } from './icons';
import { paneProvider } from './pane/contentDiff';

export { BPMN_DIFF_HELP_TEXT_ID } from './helpText';

/** The modelling kit is loaded with the first diagram. */
const lazyModel: EditorDocumentModelClass = {
  name: 'BpmnDiffDocumentModel',
  // Every call runs the import, but the module is evaluated once; later calls get the same class.
  create: async (...args: Parameters<EditorDocumentModelClass['create']>) =>
    (await import('./document/BpmnDiffDocumentModel')).BpmnDiffDocumentModel.create(...args),
};

export function onLoad(halvek: Halvek): void {
  const { editors, helpTexts, panes } = halvek;
  // The pane provider compares `modelKey` with the same literal, so a new name here has to be
  // carried over there, or the pane stays hidden.
  editors.registerDocumentType(BPMN_DIFF_DOCUMENT_TYPE, {
    uriMatch: /^fragment\+bpmn\.diff:/,
    modelKey: 'BpmnDiffDocumentModel',
    modelConstructor: lazyModel,
    rendererKey: 'BpmnDiffDocumentRenderer',
    rendererConstructor: loadView(async () => (await import('./view/BpmnDiffDocumentRenderer')).BpmnDiffDocumentRenderer),
    icon: tabIcon,
    isIndependent: comparesSavedFiles,
  });
  halvek.icons.registerIcons(icons);
  registerCommands(halvek, commands);
  followRenamedFiles(halvek);
  panes.prependToPaneGroup('right', 'property', [
    panes.getPaneViaPaneProvider('bpmn-diff/panes/properties/ContentDiff', 'bpmn-diff/pane-providers/properties/ContentDiff', {
      paneProvider,
    }),
  ]);
  helpTexts.registerHelpText(BPMN_DIFF_HELP_TEXT_ID, helpText);
}
