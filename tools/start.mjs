// Starts the application, and sets it up before where that is needed. Run: npm start -- [files and folders]
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { isBuilt, root } from './build.mjs';
import { build, installBrowser, installPackages, stop } from './setUp.mjs';

const { env, platform } = process;
const directory = env.INIT_CWD ?? process.cwd(); // npm goes to the folder of the project; the files mean the user's

if (!isBuilt(root)) {
  // open windows load most of their files only when they need them, and a build would take those away
  if (handOver()) {
    console.log('The application is running, as it was before the last changes. To see them, quit it and start it again.');
    process.exit();
  }
  installPackages();
  if (!build()) stop('The application could not be built.');
}
await installBrowser();
if (platform === 'linux' && !env.DISPLAY && !env.WAYLAND_DISPLAY && !env.QUARROW_HEADLESS)
  stop(`There is no display on which a window could appear. To go on without one:

  xvfb-run npm start         on a display of its own, for programs that take pictures or press keys
  QUARROW_HEADLESS=1 npm start   without any window, for tests
`);

const main = join(root, 'dist-host', 'main.mjs');
process.chdir(directory);
process.argv.splice(1, 1, main);
await import(pathToFileURL(main).href); // in this process: a second one would cost time

/** Answers whether the application runs, and opens there what this start was given. */
function handOver() {
  const script = join(root, 'dist-host', 'handOver.mjs');
  return existsSync(script) && spawnSync(process.execPath, [script, ...process.argv.slice(2)], { cwd: directory }).status === 0;
}
