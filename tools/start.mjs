// Starts the application, and sets it up before where that is needed. Run: npm start -- [files and folders]
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { root } from './build.mjs';
import { buildWhenNeeded, installBrowser, installPackages, stop } from './setUp.mjs';

const { env, platform } = process;

installPackages();
if (!buildWhenNeeded()) stop('The application could not be built.');
await installBrowser();
if (platform === 'linux' && !env.DISPLAY && !env.WAYLAND_DISPLAY && !env.QUARROW_HEADLESS)
  stop(`There is no display on which a window could appear. To go on without one:

  xvfb-run npm start         on a display of its own, for programs that take pictures or press keys
  QUARROW_HEADLESS=1 npm start   without any window, for tests
`);

const main = join(root, 'dist-host', 'main.mjs');
process.chdir(env.INIT_CWD ?? process.cwd()); // npm goes to the folder of the project; the files mean the user's
process.argv.splice(1, 1, main);
await import(pathToFileURL(main).href); // in this process: a second one would cost time
