/*
 * Registers the commands that produce the content of new and copied diagrams and complete their
 * file names. New diagrams start from the template, copies from their source, and both pass
 * through `resetIds`.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import { loadXml } from '../shared/loadXml';
import { newDiagramXml } from './newDiagramXml';

export const newDiagramCommands: CommandTable = {
  'bpmn.diagram.getNewUniqueXml': { run: getNewUniqueXml },
  'bpmn.diagram.resetRelevantIds': { run: resetIds },
  'std.solution.newFile.bpmn': { enabled: ({ solution }) => solution.getSolution() !== null, run: getNewUniqueXml },
  'std.solution.duplicateFile.bpmn': {
    // The content handed over is ignored and the source loaded through `loadXml`. No name is
    // passed on, so the copy gets random ids and the default process name.
    run: (halvek, uri?: string) =>
      halvek.commands.executeCommand('std.solution.duplicateFileAndTransformContent', [
        uri,
        async (_content: string, _copyUri: string, sourceUri: string) => resetIds(halvek, await loadXml(halvek.files, sourceUri)),
      ]),
  },
  'std.editor.addFileExtensionIfMissing.bpmn': {
    run: (_halvek, filename: string) => (/\.(bpmn|xml)$/i.test(filename) ? filename : `${filename}.bpmn`),
  },
};

/** The name of a file may have its extension. */
function getNewUniqueXml(halvek: Halvek, filename?: string): Promise<string> {
  // `order.bpmn` becomes `order`; a name without `.bpmn` stays as it is.
  return resetIds(halvek, newDiagramXml, filename?.replace(/^(.*)\.bpmn.*$/s, '$1'));
}

/** What reads diagrams is loaded with the first one. */
async function resetIds(halvek: Halvek, xml: string, name?: string): Promise<string> {
  return (await import('./resetRelevantIds')).resetRelevantIds(halvek, xml, name);
}
