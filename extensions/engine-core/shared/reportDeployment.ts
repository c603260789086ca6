import type { Halvek } from '../../../workbench/Halvek';

const openCommand = 'tolvaneBrowser.openRemoteDiagram';

/** Tells that the engine has a file or a folder, and offers to show a diagram as it is there. */
export function reportDeployment(halvek: Halvek, name: string, engineUrl: string, processDefinitionId?: string | null): void {
  const { commands, engines, notifications } = halvek;
  const canOpen = processDefinitionId && commands.isRegistered(openCommand);
  const actions = canOpen ? [{ label: 'Open in Remote viewer', action: 'open-in-remote-viewer' }] : [];
  const content = `Successfully deployed '${name}' to Engine '${engines.getEngineName(engineUrl)}'`;
  // who deploys again and again sees it once
  notifications.close(...notifications.getAllNotifications().flatMap(({ id, options }) => (options.content === content ? id : [])));
  const id = notifications.open({ content, source: 'engine', actions, brief: true }, (response) => {
    if (response === 'close') return;
    commands.executeCommand(openCommand, [{ engineUrl, processDefinitionId }]);
    notifications.close(id);
  });
}
