// What `npm start` and `npm test` need before they can do anything. Only Node's own modules are there on a fresh machine.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './build.mjs';

/** Runs a program and shows what it says. Answers whether it succeeded. */
export function run(program, ...args) {
  const { status } = spawnSync(program, args, { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' });
  return status === 0;
}

export function installPackages() {
  if (arePackagesInstalled()) return;
  console.log('Installing the packages …');
  if (!run('npm', 'ci', '--silent')) stop('The packages could not be installed. Look at the messages of "npm ci".');
}

/** Answers whether the application is built now. */
export function build() {
  console.log('Building …');
  return run('node', join('tools', 'build.mjs')); // by its name: a shell, which Windows needs, cuts paths at their blanks
}

/** To be called once the host is built: it knows where browsers are. */
export async function installBrowser() {
  const { findBrowser } = await import('../dist-host/findBrowser.mjs');
  if (!getProblem(findBrowser)) return;
  const system = existsSync('/etc/os-release') ? readFileSync('/etc/os-release', 'utf8') : '';
  if (!process.env.QUARROW_BROWSER && /^ID="?debian/m.test(system)) {
    const packages = ['chromium', 'chromium-sandbox'];
    if (process.getuid() !== 0)
      stop(`The windows are shown by Chromium, which is missing here. Install it with\n\n  sudo apt-get install ${packages.join(' ')}\n`);
    console.log('Installing Chromium …');
    process.env.DEBIAN_FRONTEND = 'noninteractive';
    run('apt-get', 'update', '-qq');
    run('apt-get', 'install', '-qq', '--yes', '--no-install-recommends', '-o=Dpkg::Use-Pty=0', ...packages);
  }
  const problem = getProblem(findBrowser);
  if (problem) stop(problem);
}

export function stop(message) {
  console.error(message);
  process.exit(1);
}

/** Compares what is installed with the lock file; the file's age alone also changes when somebody only looks at another version. */
function arePackagesInstalled() {
  const [wanted, present] = [join(root, 'package-lock.json'), join(root, 'node_modules/.package-lock.json')];
  if (!existsSync(present)) return false;
  if (statSync(present).mtimeMs >= statSync(wanted).mtimeMs) return true;
  const [wantedPackages, presentPackages] = [wanted, present].map((file) => JSON.parse(readFileSync(file, 'utf8')).packages);
  return Object.entries(wantedPackages).every(([path, { version, optional, devOptional }]) => {
    const found = presentPackages[path];
    return path === '' || (found ? found.version === version : optional || devOptional || !path.startsWith('node_modules/'));
  });
}

/** Why there is no browser; null when there is one. */
function getProblem(findBrowser) {
  try {
    findBrowser();
    return null;
  } catch (error) {
    return error.message;
  }
}
