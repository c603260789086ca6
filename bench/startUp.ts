// From `npm start` to a usable window, against what npm and the browser take for an empty one; and what a further window needs.
import { type ChildProcess, execFileSync, fork, spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { RemoteServices } from '../base/RemoteServices';
import type { Driver } from '../contract/driver';
import { launchBrowser } from '../host/shell/browser/launchBrowser';

const rounds = 7;
/**
 * A home directory of its own keeps the profile and the state of the user out of the measurement.
 */
const home = mkdtempSync(join(tmpdir(), 'quarrow-bench-'));
const stateFile = join(home, '.tolvane/quarrow-dev/app.json');
const isHeadless = !process.env.DISPLAY;
// Has to be set before the environment is copied below, or the started processes would not get it.
if (isHeadless) process.env.QUARROW_HEADLESS = 'true';
const env = { ...process.env, HOME: home };

/** A file that is given again and again, under another name each time: the title tells when its tab is there. */
async function startWithNpm(round: number, stay = 0): Promise<number> {
  // The state file may still hold titles of earlier rounds. Only a name that was not used before
  // proves that this start has opened its file.
  const title = `start-${round}.txt`;
  execFileSync('touch', [join(home, title)]);
  const begin = performance.now();
  // Detached, npm leads a process group of its own. The negative process id further down then
  // reaches all members of the group.
  const npm = spawn('npm', ['start', '--silent', '--', join(home, title)], { env, stdio: 'ignore', detached: true });
  while (!existsSync(stateFile) || !readFileSync(stateFile, 'utf8').includes(`"title": "${title}`)) await sleep(2);
  // Taken before the stay, which only gives the application time to finish its work in the
  // background.
  const time = performance.now() - begin;
  await sleep(stay);
  process.kill(-npm.pid!, 'SIGTERM'); // npm, its shell and the application
  await once(npm, 'exit');
  await sleep(1000); // the application outlives npm for a moment
  return time;
}

/** Of a project whose script does nothing. */
async function startEmptyScript(): Promise<number> {
  const cwd = join(home, 'empty-script');
  mkdirSync(cwd, { recursive: true });
  writeFileSync(join(cwd, 'package.json'), JSON.stringify({ scripts: { start: 'node --print 0' } }));
  const begin = performance.now();
  const npm = spawn('npm', ['start', '--silent'], { cwd, env, stdio: ['ignore', 'pipe', 'ignore'] });
  // The script prints 0, and this first output marks the moment when both npm and Node are up.
  await once(npm.stdout, 'data');
  const time = performance.now() - begin;
  await once(npm, 'exit');
  return time;
}

async function openEmptyPage(): Promise<number> {
  // The same profile in each round, so only the first call has to create it.
  const profile = join(home, 'empty');
  const begin = performance.now();
  const flags = [
    '--remote-debugging-pipe',
    `--user-data-dir=${profile}`,
    ...(isHeadless ? ['--headless=new'] : []),
    '--no-first-run',
    '--no-sandbox',
    'about:blank',
  ];
  const { target, exited } = await launchBrowser(flags, join(home, 'empty.log'));
  // There is no pause between the questions, as each turn already waits for the answer of the
  // browser.
  for (;;) {
    const { targetInfos } = await target.send('Target.getTargets');
    const info = targetInfos.find(({ type }) => type === 'page');
    if (info && (await (await target.attach(info.targetId)).evaluate('document.readyState')) === 'complete') break;
  }
  const time = performance.now() - begin;
  target.tell('Browser.close');
  // The next start uses the same profile, so this browser has to be gone first.
  await exited;
  return time;
}

/** Of all processes below the host, shared memory counted once. */
function readMemory(host: ChildProcess): number {
  const processes = execFileSync('ps', ['-eo', 'pid=,ppid='], { encoding: 'utf8' }).trim().split('\n');
  const pairs = processes.map((line) => line.trim().split(/\s+/).map(Number));
  // Goes down from parent to child and includes the process it begins with: if 10 has started 11,
  // and 11 has started 12, the result is 10, 11 and 12.
  const collect = (id: number): number[] => [id, ...pairs.filter(([, parent]) => parent === id).flatMap(([child]) => collect(child!))];
  const sizes = collect(host.pid!).map((id) => {
    try {
      // Pss divides each shared page among the processes that use it, so that the sum holds it
      // once. The value is in kilobytes; the division at the end makes megabytes of it.
      return Number(/^Pss:\s+(\d+)/m.exec(readFileSync(`/proc/${id}/smaps_rollup`, 'utf8'))?.[1] ?? 0);
    } catch {
      return 0; // it has ended meanwhile
    }
  });
  return sizes.reduce((sum, size) => sum + size, 0) / 1024;
}

async function measureWindow(): Promise<number> {
  // A forked process has a message channel, and over it the services exchange their texts with the
  // host.
  const host = fork('dist-host/main.mjs', { env });
  const services = new RemoteServices((text) => host.send(text));
  host.on('message', (text: string) => void services.receive(text));
  const driver = services.get<Driver>('driver');
  const sizes: number[] = [];
  for (let count = 1; count <= 4; count++) {
    // Waits until the window opened in the turn before is listed and the workbench is initialized.
    // Measured earlier, it would be counted half loaded.
    while ((await driver.getTitles()).length < count || !(await driver.run('globalThis.halvek?.isInitialized'))) await sleep(20);
    await sleep(1500);
    sizes.push(readMemory(host));
    await driver.run(`halvek.commands.executeCommand('std.window.new')`);
  }
  host.kill('SIGKILL');
  // The growth from the second window to the fourth, per window. The first is left out, so that
  // what is set up once does not count: sizes of 300, 340, 362 and 384 give 22.
  return (sizes[3]! - sizes[1]!) / 2;
}

/**
 * Sorts a copy. Of seven rounds it takes index 3, the exact middle.
 */
const getMedian = (values: number[]): number => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!;

await startWithNpm(0, 3000); // builds what is missing, and makes the profile
for (const round of [-1, -2]) await startWithNpm(round, 3000); // compiled scripts are kept from the second start on
// Creates the browser profile; its time is not used.
await openEmptyPage();
const starts: number[] = [];
const scripts: number[] = [];
const pages: number[] = [];
// The three kinds take turns, so that a busy spell of the machine does not fall on one of them
// alone.
for (let round = 1; round <= rounds; round++) {
  starts.push(await startWithNpm(round));
  scripts.push(await startEmptyScript());
  pages.push(await openEmptyPage());
}
/**
 * With medians of 900, 300 and 400 ms, 200 ms are left as the rest, and the ratio is 900 / 700, or
 * 1.29.
 */
const [start, script, page] = [starts, scripts, pages].map(getMedian) as [number, number, number];
console.table({
  'npm start, ms': { measured: Math.round(start) },
  '- npm and Node alone, ms': { measured: Math.round(script) },
  '- the browser with an empty page, ms': { measured: Math.round(page) },
  '- the rest, which is ours, ms': { measured: Math.round(start - script - page) },
  'ratio to what is not ours': { measured: Number((start / (script + page)).toFixed(2)), 'at most': 1.5 },
  'a further window, MB': { measured: Math.round(await measureWindow()), 'at most': 30 },
});
// Processes that are just ending may still write here, which is why the removal is tried again.
rmSync(home, { recursive: true, force: true, maxRetries: 20, retryDelay: 100 });
process.exit();
