/*
 * Follows up a deployment, either with a notice that offers the remote viewer or by opening the
 * viewer at once. Both ways read the definitions id from the document model and pass it with the
 * engine URL to the same command.
 */
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { getDefinitionsId } from './documents';

const openCommand = 'tolvaneBrowser.openRemoteDiagram';

/** Tells that the engine has the diagram, and offers to show it as it is there. */
export async function reportDeployment(halvek: Halvek, editorDocument: EditorDocument, engineUrl: string): Promise<void> {
  const { commands, engines, files, notifications } = halvek;
  const processDefinitionId = await getDefinitionsId(halvek, editorDocument);
  // The URL stands in when the cache has no entry for the engine or its name is empty.
  const engineName = engines.getEngineInfoFromCache(engineUrl)?.name || engineUrl;
  // The button is offered only if the command behind it is registered.
  const actions = commands.isRegistered(openCommand) ? [{ label: 'Open in Remote viewer', action: 'open-in-remote-viewer' }] : [];
  const content = `Successfully deployed '${files.getFilename(editorDocument.uri)}' to Engine '${engineName}'`;
  // who deploys again and again sees it once
  notifications.close(...notifications.getAllNotifications().flatMap(({ id, options }) => (options.content === content ? id : [])));
  const id = notifications.open({ content, source: 'engineMenubar', actions, brief: true }, (response) => {
    // Closing the notice is an answer too, and must not open the viewer.
    if (response === 'close') return;
    commands.executeCommand(openCommand, [{ engineUrl, processDefinitionId }]);
    notifications.close(id);
  });
}

export async function openDeployedDiagram(halvek: Halvek, editorDocument: EditorDocument, engineUrl: string): Promise<void> {
  const processDefinitionId = await getDefinitionsId(halvek, editorDocument);
  await halvek.commands.executeCommand(openCommand, [{ engineUrl, processDefinitionId }]);
}
