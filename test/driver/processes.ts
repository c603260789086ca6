import { readdirSync, readFileSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';
import { partition } from 'es-toolkit';
import { processes } from 'systeminformation';

interface Process {
  id: number;
  parent: number;
  command: string;
}

/** The browser of a host, and the processes of its pages and of the shell's extension. */
export async function findBrowserProcesses(host: number): Promise<{ browser: number; companion: number; pages: number[] }> {
  const found = await readProcesses();
  const getDescendants = (id: number): Process[] =>
    found.filter(({ parent }) => parent === id).flatMap((child) => [child, ...getDescendants(child.id)]);
  const descendants = getDescendants(host);
  const [companions, pages] = partition(
    descendants.filter(({ command }) => command.includes('--type=renderer')),
    ({ command }) => command.includes('--extension-process'),
  );
  return { browser: descendants[0]!.id, companion: companions[0]!.id, pages: pages.map(({ id }) => id) };
}

/** Ends all that still works in a home directory: a browser without its host writes its caches once more, and they would stay. */
export async function endProcesses(home: string): Promise<void> {
  for (;;) {
    const left = (await readProcesses()).filter(({ command }) => command.includes(home));
    if (left.length === 0) return;
    for (const { id } of left) {
      try {
        process.kill(id, 'SIGKILL');
      } catch {} // it has ended by itself
    }
    await sleep(10);
  }
}

async function readProcesses(): Promise<Process[]> {
  if (process.platform !== 'linux') {
    const { list } = await processes();
    return list.map(({ pid, parentPid, command, params }) => ({ id: pid, parent: parentPid, command: `${command} ${params}` }));
  }
  return readdirSync('/proc')
    .filter((name) => /^\d+$/.test(name))
    .flatMap((id) => {
      try {
        const parent = /^PPid:\t(\d+)/m.exec(readFileSync(`/proc/${id}/status`, 'utf8'))![1];
        return [{ id: Number(id), parent: Number(parent), command: readFileSync(`/proc/${id}/cmdline`, 'utf8') }];
      } catch {
        return []; // it has ended meanwhile
      }
    });
}
