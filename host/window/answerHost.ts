import { delay } from 'es-toolkit';
import type { Dialogs } from '../../contract/shell';
import type { HostWindows, WindowInfo, WindowPage } from '../../contract/windows';
import type { Halvek } from '../../workbench/Halvek';
import { host } from './host';

/** Connects what the host tells and asks a window to the workbench. Answers the list of open windows, which the host keeps up to date. */
export function answerHost(halvek: Halvek): { getWindows(): WindowInfo[] } {
  const { commands, dialog, editors, events, files } = halvek;
  let windows: WindowInfo[] = [];

  host.offer('window', {
    mayClose: () => editors.warnAboutUnsavedEditorDocumentsAndAskForSaving(editors.getOpenEditorDocuments(), true),
    async closedByUser(windowCount) {
      editors.dropUnwantedChanges();
      if (windowCount > 1) halvek.clearInstance(); // the last one is restored at the next start
    },
    async storeState() {
      await Promise.all([editors.completeEdits(), delay(changeDelay)]);
      editors.storeLayoutNow();
    },
    navigateToUrl: (url) => commands.executeCommand('std.editor.openUrlInBrowser', [url]),
    openPath(path) {
      const uri = files.getUriForFilename(path);
      commands.executeCommand(files.isDirectory(uri) ? 'std.solution.openDirectory' : 'std.editor.focusOrOpenDocument', [uri]);
    },
    windowsChanged(changed) {
      windows = changed;
    },
    recreateRefreshTimers: () => halvek.userLogins.recreateRefreshTimers(),
    showHostError: (message) => commands.executeCommand('std.notifications.showError', [message, 'host']),
  } satisfies WindowPage);

  host.offer('dialogs', {
    saveFile: async (options) => (await dialog.showSaveFile(options)) ?? null,
    async endDownloads(paths) {
      const { response } = await dialog.open({
        type: 'message-box',
        content: ['These files are not complete. Do you want to end their download?', ...paths].map((text) => ({ type: 'text', text })),
        actions: [
          { response: 'end', label: 'End download', dangerous: true },
          { response: 'continue', label: 'Keep downloading', cancel: true, default: true },
        ],
      });
      return response === 'end';
    },
  } satisfies Dialogs);

  const hostWindows = host.tell<HostWindows>('windows');
  events.on('solutionChanged', (solution) => hostWindows.setSolutionUri(solution?.baseUri ?? null));
  return { getWindows: () => windows };
}

/** Milliseconds in which a view that was just left has told its document of the change. */
const changeDelay = 300;
