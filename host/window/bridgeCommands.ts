/*
 * Turns commands of the workbench into calls to the host, through one table from names to
 * handlers. Documents and URIs become local paths before they cross over, while commands that pick
 * a window work on the list that getWindows answers. The command that needs a condition is
 * registered apart from the table.
 */
import type { AssistantInstaller, HostAssistant } from '../../contract/assistant';
import type { HostFiles } from '../../contract/files';
import type { HostNetwork } from '../../contract/network';
import type { HostSystem } from '../../contract/system';
import type { HostWindows, WindowInfo } from '../../contract/windows';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { host } from './host';
import { readWindowOptions } from './readWindowOptions';
import { serveLocalPort } from './serveLocalPort';

const windows = host.get<HostWindows>('windows');
const files = host.get<HostFiles>('files');
const system = host.get<HostSystem>('system');
const network = host.get<HostNetwork>('network');

type DocumentOrUri = Pick<EditorDocument, 'uri'> | string;

/** What only the desktop can do, as commands. The standard extension forwards to those that end in ".electron". */
export function registerBridgeCommands(halvek: Halvek, getWindows: () => WindowInfo[]): void {
  const { commands, env, notifications, quickJump } = halvek;
  const getPath = (document: DocumentOrUri) => halvek.files.getLocalFilenameForUri(typeof document === 'string' ? document : document.uri);
  // Asks for the list at each call, as it is replaced whenever the windows change and a kept one
  // would go stale. This window is left out by its key, so it is neither offered as a target nor
  // found by its solution.
  const getOtherWindows = () => getWindows().filter(({ id }) => id !== env.instanceKey);
  const findWindowWithSolution = (uri: string) => getOtherWindows().find(({ solutionUri }) => solutionUri === uri);

  // The type never[] lets handlers with different parameters share one table. In return the
  // compiler checks no arguments here, so each handler relies on its callers to pass what it
  // declares.
  const handlers: Record<string, (...args: never[]) => unknown> = {
    'std.window.new': () => windows.newWindow(),
    'std.window.close': () => windows.closeFocusedWindow(),
    'std.window.quit': () => windows.quit(),
    'std.window.terminate': () => windows.terminate(),
    'std.window.getWindowInfos': () => getWindows().map(({ id, title }) => ({ id, title, isCurrentWindow: id === env.instanceKey })),
    'std.window.focusWindowById': (id: string) => windows.focusWindow(id),
    'std.window.switchChoose': () =>
      quickJump.show({
        prompt: 'Select a window by typing ...',
        entries: getOtherWindows().map(({ id, title }) => ({ type: 'callback', label: title, callbackFn: () => windows.focusWindow(id) })),
      }),

    'std.shell.openUrlInBrowser.electron': (url: string) => system.openInBrowser(url),
    'std.shell.openUrl.electron': async (uri: string) => {
      // Whatever is not a local file goes to the browser. For a local one the host answers with a
      // text when opening fails; it is thrown, so that the command fails instead of returning it
      // as a result.
      if (!halvek.files.isLocalFilename(uri)) return system.openInBrowser(uri);
      const problem = await files.open(getPath(uri));
      if (problem) throw new Error(problem);
    },
    'std.shell.openTerminalInDirectory.electron': (uri: string) => system.openTerminal(getPath(uri)),
    'std.shell.openDocumentInTextEditor.electron': (document: DocumentOrUri, line?: number, column?: number) =>
      system.openInTextEditor(getPath(document), line, column),
    'std.shell.showDocumentInFileManager.electron': (document: DocumentOrUri) => files.reveal(getPath(document)),
    'std.shell.showLogDirectoryInFileManager.electron': () => system.revealLog(),
    'std.shell.showApplicationPath.electron': async () =>
      notifications.open({ type: 'info', source: env.productName, content: await system.getExecutablePath() }),
    'std.shell.getSystemInformation.electron': () => system.getInformation(),
    'std.shell.serveLocalPort': serveLocalPort,
    'std.shell.clearWebViewStorage': () => network.clearWebViewStorage(),
    'std.shell.setUpPimsel': (installer: AssistantInstaller) => host.tell<HostAssistant>('assistant').checkAndSetupPimsel(installer),
    'std.shell.getEnvironment.electron': () => readWindowOptions().environment,
  };
  for (const [name, handler] of Object.entries(handlers)) commands.register(name, handler);

  // The second function answers whether another window has the solution, and the first counts on
  // that with its "!". Example: if only this window has it open, the search finds nothing, the
  // second answers false, and the first would fail on reading the id.
  commands.register(
    'std.window.focusOrOpenWithSolution',
    (uri: string) => windows.focusWindow(findWindowWithSolution(uri)!.id),
    (uri: string) => findWindowWithSolution(uri) !== undefined,
  );
}
