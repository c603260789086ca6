/*
 * Answers a window's questions about the computer: links go to the shell, editors and terminals
 * are started as programs, and the system information comes from a child process that lives for
 * one answer.
 */
import { fork } from 'node:child_process';
import { join } from 'node:path';
import type { HostSystem, SystemInformation } from '../../contract/system';
import type { SystemServices } from '../shell/DesktopShell';
import { openInTextEditor, openTerminal } from './openPrograms';

export function createHostSystem(system: SystemServices, logFile: string): HostSystem {
  return {
    getInformation: readSystemInformation,
    getExecutablePath: () => process.execPath,
    openInBrowser: (url) => system.openExternal(url),
    openTerminal: async (directory) => openTerminal(directory),
    async openInTextEditor(path, line = 1, column = 1) {
      if (openInTextEditor(path, line, column)) return;
      // No known editor is installed: the shell gets the path alone, so line and column are lost.
      const problem = await system.openPath(path);
      if (problem) throw new Error(problem);
    },
    revealLog: () => system.revealPath(logFile),
  };
}

function readSystemInformation(): Promise<SystemInformation> {
  return new Promise((resolve, reject) => {
    const child = fork(join(import.meta.dirname, 'systemInformation.mjs'), { stdio: 'ignore' });
    child.once('message', (information) => {
      resolve(information as SystemInformation);
      child.kill();
    });
    child.once('error', reject);
    // Killing the child after its answer leads here too, but a settled promise ignores that; only
    // an exit without an answer rejects.
    child.once('exit', () => reject(new Error('The information about this computer could not be gathered.')));
  });
}
