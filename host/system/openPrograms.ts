import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

type Arguments = (path: string, line: number, column: number) => string[];

const terminals: Partial<Record<NodeJS.Platform, [program: string, ...args: string[]][]>> = {
  darwin: [['open', '-a', 'Terminal', '.']],
  win32: [['cmd.exe', '/c', 'start', 'cmd.exe']],
  linux: [['x-terminal-emulator'], ['gnome-terminal'], ['konsole'], ['xfce4-terminal'], ['xterm']],
};

/** Those that can be told where to go in the file; the first that is installed is taken. */
const textEditors: [program: string, getArguments: Arguments][] = [
  ['code', (path, line, column) => ['--goto', `${path}:${line}:${column}`]],
  ['codium', (path, line, column) => ['--goto', `${path}:${line}:${column}`]],
  ['subl', (path, line, column) => [`${path}:${line}:${column}`]],
  ['kate', (path, line, column) => ['--line', String(line), '--column', String(column), path]],
  ['gnome-text-editor', (path) => [path]],
  ['gedit', (path, line, column) => [`+${line}:${column}`, path]],
  ['mousepad', (path, line, column) => ['--line', String(line), '--column', String(column), path]],
];

export function openTerminal(directory: string): void {
  const [program, ...args] = (terminals[process.platform] ?? terminals.linux!).find(([name]) => isInstalled(name)) ?? [];
  if (!program) throw new Error('No terminal was found on this computer.');
  start(program, args, directory);
}

/** False when none of the known editors is installed. */
export function openInTextEditor(path: string, line: number, column: number): boolean {
  const [program, getArguments] = textEditors.find(([name]) => isInstalled(name)) ?? [];
  if (!program || !getArguments) return false;
  start(program, getArguments(path, line, column));
  return true;
}

function isInstalled(program: string): boolean {
  if (program.endsWith('.exe')) return true; // belongs to the system
  return (process.env.PATH ?? '').split(delimiter).some((folder) => existsSync(join(folder, program)));
}

/** Never through a shell, to which a file name could be a command. */
function start(program: string, args: string[], cwd?: string): void {
  const child = spawn(program, args, { cwd, detached: true, stdio: 'ignore' });
  child.on('error', (error) => {
    throw new Error(`${program} does not start: ${error.message}`, { cause: error });
  });
  child.unref();
}
