/*
 * Builds the command table for opening URLs, terminals, files and directories outside the window.
 * The rows come from small factories that take the command's own name and pass the arguments to
 * its desktop counterpart. Opening a URL also works in a plain browser; the other rows are enabled
 * only on the desktop.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';

type CommandRow = CommandTable[string];

/** What lies outside the window. The desktop client does it, with commands of the same names that end in ".electron". */
export function createShellCommands({ env }: Halvek): CommandTable {
  return {
    'std.shell.openUrlInBrowser': openUrl('std.shell.openUrlInBrowser'),
    'std.shell.openUrl': openUrl('std.shell.openUrl'),
    'std.shell.openTerminalInDirectory': forwardToDesktop('std.shell.openTerminalInDirectory'),
    'std.shell.openDocumentInTextEditor': forwardFile('std.shell.openDocumentInTextEditor'),
    'std.shell.showDocumentInFileManager': forwardFile('std.shell.showDocumentInFileManager'),
    'std.shell.showLogDirectoryInFileManager': {
      ...forwardToDesktop('std.shell.showLogDirectoryInFileManager'),
      search: `Support: Reveal logs in ${getFileManagerName(env)}`,
    },
    'std.shell.showApplicationPath': { ...forwardToDesktop('std.shell.showApplicationPath'), search: 'Support: Show Application Path' },
  };
}

export function getFileManagerName({ isMac }: Halvek['env']): string {
  return isMac ? 'Finder' : 'Explorer';
}

function runDesktopCommand({ commands }: Halvek, command: string, args: unknown[]): void {
  // 'std.shell.openUrl' becomes 'std.shell.openUrl.electron'. If nothing is registered under that
  // name, the call ends silently.
  const desktopCommand = `${command}.electron`;
  if (commands.isRegistered(desktopCommand)) commands.executeCommand(desktopCommand, args);
}

function forwardToDesktop(command: string): CommandRow {
  return {
    enabled: ({ env }) => env.isElectron,
    run: (halvek, ...args: unknown[]) => runDesktopCommand(halvek, command, args),
  };
}

function openUrl(command: string): CommandRow {
  return {
    run(halvek, url: string) {
      // In the browser, 'noopener' keeps the opened page from getting a window.opener back to this
      // one.
      if (halvek.env.isElectron) runDesktopCommand(halvek, command, [url]);
      else window.open(url, '_blank', 'noopener');
    },
  };
}

function forwardFile(command: string): CommandRow {
  return {
    ...forwardToDesktop(command),
    // Comes after the spread so that it replaces the plain desktop check. The argument may be a
    // document or its URI; without one, or with a URI that is not local, the row is disabled.
    enabled({ env, files }, document?: EditorDocument | string | null) {
      if (!document || !env.isElectron) return false;
      return files.isLocalFilename(typeof document === 'string' ? document : document.uri);
    },
  };
}
