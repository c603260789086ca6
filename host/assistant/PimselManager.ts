/*
 * Installs a companion program with a downloaded script, starts it as a detached process and asks
 * over HTTP until it answers. checkAndSetupPimsel runs these steps in order and turns their errors
 * into a log entry and a call of reportError. Two flags keep a second run from overlapping the
 * first, and the script from running again after it has succeeded once in the life of the object.
 * The shutdown only sends a notice and leaves the process alone.
 */
import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { appendFileSync, existsSync, writeFileSync } from 'node:fs';
import { mkdir, writeFile } from 'node:fs/promises';
import { get, type IncomingMessage, request } from 'node:http';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { assistantAddress } from '../../base/assistantAddress';
import type { AssistantInstaller, HostAssistant } from '../../contract/assistant';
import { log } from '../log';
import { buildChildProcessEnvironment } from '../network/proxy';
import type { BrowsingSession } from '../shell/DesktopShell';

/** Milliseconds between two looks whether the assistant answers. */
const checkInterval = 500;
/** Milliseconds that the end of the application may wait for the assistant. */
const noticeLimit = 500;
const isWindows = process.platform === 'win32';

/** Installs and starts the assistant, which goes on when the host ends. */
export class PimselManager implements HostAssistant {
  private setupInProgress = false;
  /**
   * Kept in memory only: with an installer address set, a new manager downloads and runs the
   * script again, even if the program is there.
   */
  private isInstalled = false;

  constructor(
    private readonly directory: string,
    private readonly session: Pick<BrowsingSession, 'fetch'>,
    private readonly reportError: (message: string) => void,
    private readonly address = assistantAddress,
  ) {}

  async checkAndSetupPimsel(installer: AssistantInstaller): Promise<void> {
    // A second call returns at once and does not wait for the first to finish.
    if (this.setupInProgress) return;
    this.setupInProgress = true;
    try {
      if (!this.isInstalled) await this.installPimsel(installer);
      // Reached only when the installation has not thrown, so a failed one is tried again at the
      // next call.
      this.isInstalled = true;
      if (await this.checkIfPimselRunning()) return log('info', 'Pimsel is already running');
      await attempt('Failed to start Pimsel', () => this.startPimsel());
      await this.waitForPimselReady();
    } catch (error) {
      const { message } = error as Error;
      this.writeLog(message);
      this.reportError(message);
    } finally {
      this.setupInProgress = false;
    }
  }

  /** Done when the notice is on its way, or nobody is there to take it. */
  shutdown(): Promise<void> {
    log('info', 'Notifying Pimsel about shutdown...');
    return new Promise((resolve) => {
      // The abort arrives as an error event, which resolves like a refused connection: the promise
      // does not reject, and the answer is not waited for.
      const options = { method: 'POST', signal: AbortSignal.timeout(noticeLimit) };
      request(`${this.address}/api/parent-closed`, options)
        .on('finish', resolve)
        .on('error', () => resolve())
        .end();
    });
  }

  private async installPimsel(installer: AssistantInstaller): Promise<void> {
    if (!installer.url) {
      // Without an address, a program that already lies in the directory is enough.
      if (existsSync(this.getPimselExecutablePath())) return;
      throw new Error(
        'Pimsel is not installed. Set "pimsel.installerUrl" to the HTTPS address of its install script, and "pimsel.installerSha256" to its SHA-256.',
      );
    }
    // The directory comes first because the log and the script are both written into it.
    await attempt('Failed to create installation directory', () => mkdir(this.directory, { recursive: true }));
    // Passing writeFileSync starts the log anew; the later calls append to it.
    this.writeLog('Pimsel install log started', writeFileSync);
    this.writeLog(`Installation starting (platform: ${process.platform}, arch: ${process.arch})`);
    const script = join(this.directory, isWindows ? 'install.ps1' : 'install.sh');
    await attempt('Failed to download install script', () => this.downloadInstallScript(installer, script));
    const code = await attempt('Installation error', () => this.runInstallScript(script));
    this.writeLog(`Installer process exited with code ${code}`);
    // A script that was ended by a signal has the code null, which counts as a failure too.
    if (code !== 0) throw new Error(`Installation failed with exit code ${code}`);
    this.writeLog('Installation completed successfully');
  }

  private async downloadInstallScript({ url, sha256 }: AssistantInstaller, path: string): Promise<void> {
    const { protocol, username, origin, pathname } = new URL(url);
    this.writeLog(`Downloading install script from ${origin}${pathname}`); // the rest may hold a key
    if (protocol !== 'https:' || username) throw new Error('The setting "pimsel.installerUrl" is no HTTPS address without a user name.');
    const { ok, status, statusText, body } = await this.session.fetch(url);
    if (!ok) throw new Error(`HTTP ${status}: ${statusText}`);
    // The hash is taken from the same bytes that are written below, and before they reach the
    // disk. Case and outer blanks of the setting do not matter: " AB12" matches "ab12".
    if (createHash('sha256').update(body).digest('hex') !== sha256.trim().toLowerCase())
      throw new Error('Its SHA-256 is not that of the setting "pimsel.installerSha256", so it was not run.');
    await writeFile(path, body);
    this.writeLog('Install script downloaded successfully');
  }

  /** Answers the exit code. */
  private async runInstallScript(script: string): Promise<number> {
    const [program, args] = isWindows
      ? ['powershell', ['-ExecutionPolicy', 'Bypass', '-File', script, '-InstallDir', this.directory, '-NoBrowser', '-InstallOnly']]
      : ['bash', [script, '-d', this.directory, '-n', '--install-only']];
    // The script gets no input, so it cannot wait for an answer. Both outputs have to be read, or
    // a full pipe would halt it.
    const installer = spawn(program, args, { stdio: ['ignore', 'pipe', 'pipe'], env: buildChildProcessEnvironment(process.env) });
    for (const output of [installer.stdout, installer.stderr])
      output.setEncoding('utf8').on('data', (text: string) => this.writeLog(`[installer] ${text.trim()}`));
    // Rejects when the program cannot be started, because once also listens for the error event.
    const [code] = await once(installer, 'exit');
    return code;
  }

  private async startPimsel(): Promise<void> {
    const path = this.getPimselExecutablePath();
    this.writeLog(`Starting Pimsel (detached) from: ${path}`);
    const env = buildChildProcessEnvironment(process.env);
    // Detached, without shared streams and with unref below, the process neither ends with the
    // host nor keeps it from ending.
    const pimsel = spawn(path, ['--no-browser'], { cwd: this.directory, detached: true, stdio: 'ignore', env });
    pimsel.unref();
    // Waits for the start itself, so that a missing executable is reported here instead of being
    // polled for.
    await once(pimsel, 'spawn');
  }

  private async waitForPimselReady(): Promise<void> {
    // Looks at once and then every 500 ms until an answer comes; so long the setup counts as in
    // progress.
    while (!(await this.checkIfPimselRunning())) await sleep(checkInterval);
    log('info', 'Pimsel is ready');
  }

  /** Not with `fetch`, which may go through a proxy. */
  private checkIfPimselRunning(): Promise<boolean> {
    return new Promise((resolve) => {
      const onAnswer = (answer: IncomingMessage) => {
        // The body is not needed, but unread it would hold the connection open.
        answer.resume();
        // Any 2xx status counts: 204 gives 2, while a redirect with 302 gives 3 and means not
        // running, since get does not follow it.
        resolve(Math.trunc(answer.statusCode! / 100) === 2);
      };
      get(this.address, onAnswer).on('error', () => resolve(false));
    });
  }

  private getPimselExecutablePath(): string {
    return join(this.directory, isWindows ? 'pimsel.exe' : 'pimsel');
  }

  /** A log that cannot be written stops nothing. */
  private writeLog(text: string, write = appendFileSync): void {
    // Before the directory exists the append fails too; an error from that time is then seen only
    // through reportError.
    try {
      write(join(this.directory, 'install.log'), `[${new Date().toISOString()}] ${text}\n`);
    } catch {}
  }
}

/** Says what could not be done before it says why. */
async function attempt<Result>(failure: string, run: () => Promise<Result>): Promise<Result> {
  try {
    // The await is needed: a bare return would let the rejection pass by the catch. A missing
    // script becomes "Failed to download install script: HTTP 404: Not Found".
    return await run();
  } catch (error) {
    throw new Error(`${failure}: ${(error as Error).message}`, { cause: error });
  }
}
