/*
 * Starts the application, or leaves the work to an instance that already runs. The arguments are
 * parsed first, then runMain moves old data, claims the single instance and calls start, which
 * brings up the log, the shell and the Application in that order. A failure anywhere along this
 * path rejects up to the outer catch, which logs it, may show it on the desktop and exits with 1.
 */
import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { Performance } from '../base/Performance';
import { productInfo } from '../base/ProductInfo';
import type { StartupArgs } from '../contract/windows';
import { Application } from './Application';
import { serveDriver } from './driver/serveDriver';
import { appProtocol, getWorkingDirectory } from './getNames';
import { log, openLogFile } from './log';
import { migrateInternalAuthorityDirectory, migrateLegacyWorkingDirectory } from './migrateDirectories';
import { followProxies } from './network/proxy';
import { parseMainArguments, parseSecondStart } from './parseMainArguments';
import { ChromiumShell } from './shell/ChromiumShell';

const startTime = Date.now();
const [, mainScript = '', ...userArguments] = process.argv;

try {
  await runMain(parseMainArguments(process.argv, mainScript, process.cwd()));
} catch (error) {
  const { message, cause } = error as Error;
  const text = cause instanceof Error ? `${message}\n${cause.message}` : message;
  log('error', text);
  // On a terminal the line that log has just printed is enough.
  if (!process.stderr.isTTY && !process.env.QUARROW_HEADLESS) showOnDesktop(text);
  process.exit(1);
}

async function runMain(startupArgs: StartupArgs): Promise<void> {
  // Has to come before the shell gets its data folder inside the working directory: once that
  // directory exists, nothing is migrated.
  migrateLegacyWorkingDirectory();
  const directory = getWorkingDirectory();
  const shell = new ChromiumShell({ name: appProtocol, dataDir: join(directory, 'shell'), pages: join(import.meta.dirname, '../dist') });
  if (!(await shell.requestSingleInstance(userArguments))) process.exit(0);

  // Not awaited yet, so that the listener below is in place during the start; paths from a second
  // start wait for the same promise and open once the application is up.
  const starting = start(shell, directory, startupArgs);
  shell.on('second-start', (args, folder) => {
    const paths = parseSecondStart(args, folder);
    if (paths) void starting.then(({ manager }) => manager.openPaths(paths));
  });
  await starting;
}

async function start(shell: ChromiumShell, directory: string, startupArgs: StartupArgs): Promise<Application> {
  const performance = new Performance(['shell', startTime]);
  performance.mark('electron-main #start');
  const logFile = join(directory, 'logs', 'quarrow.log');
  // Only reached as the single instance, so a second start does not write to this file.
  openLogFile(logFile);
  log('info', `${productInfo.productNameWithReleaseChannel} ${productInfo.version} (${productInfo.commit}) starts`);
  migrateInternalAuthorityDirectory();
  await shell.start();
  performance.mark('electron-main #end');
  // Not awaited: the start goes on without it.
  void followProxies(shell.session, productInfo.updateFeed?.url ?? null);

  const application = new Application(shell, directory, logFile, performance);
  // From here on, stray errors are reported and the process lives on; until then they would end
  // it.
  process.on('unhandledRejection', (reason) => {
    application.reportError(`Unhandled Rejection: ${reason instanceof Error ? reason.message : String(reason)}`);
  });
  process.on('uncaughtException', (error, kind) => application.reportError(`${kind}: ${error}`));
  // process.send exists only when a parent process started this one with a message channel.
  if (process.send) serveDriver(shell);
  await application.start(startupArgs);
  return application;
}

/** Whoever starts the application from a menu sees no terminal. No desktop has all of these programs, and most have one. */
function showOnDesktop(text: string): void {
  const xmessage = 'echo "$0: $1" | fold -s | xmessage -center -file -';
  // The texts arrive as "$0" and "$1", so quotes or dollar signs in a message are not run as shell
  // code. Each program is tried only if the one before is missing or fails.
  const script = `notify-send --urgency=critical "$0" "$1" || kdialog --title "$0" --error "$1" || ${xmessage}`;
  // Detached and without shared streams, since the caller exits right after and the message has to
  // outlive it.
  spawn('sh', ['-c', script, productInfo.productName, text], { detached: true, stdio: 'ignore' });
}
