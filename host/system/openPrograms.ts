import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';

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
  for (const [name, ...args] of terminals[process.platform] ?? terminals.linux!) {
    const program = findProgram(name);
    if (!program) continue;
    start(program, args, directory);
    return;
  }
  throw new Error('No terminal was found on this computer.');
}

/** False when none of the known editors is installed. */
export function openInTextEditor(path: string, line: number, column: number): boolean {
  for (const [name, getArguments] of textEditors) {
    const program = findProgram(name);
    if (!program) continue;
    start(program, getArguments(path, line, column));
    return true;
  }
  return false;
}

/** Undefined when it is not installed. */
function findProgram(name: string): string | undefined {
  if (name.endsWith('.exe')) return name; // belongs to the system
  const folders = (process.env.PATH ?? '').split(delimiter);
  if (process.platform !== 'win32') return folders.map((folder) => join(folder, name)).find((path) => existsSync(path));
  // an editor often has only a script there, which cannot be started, and itself in the folder above
  return folders.flatMap((folder) => [folder, dirname(folder)].map((place) => join(place, `${name}.exe`))).find((path) => existsSync(path));
}

/** Never through a shell, to which a file name could be a command. */
function start(program: string, args: string[], cwd?: string): void {
  const child = spawn(program, args, { cwd, detached: true, stdio: 'ignore' });
  child.on('error', (error) => {
    throw new Error(`${program} does not start: ${error.message}`, { cause: error });
  });
  child.unref();
}
