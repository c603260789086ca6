// Checks, builds and tests everything. Run: npm test -- [what to pass on to vitest]
import { buildWhenNeeded, installBrowser, installPackages, run } from './setUp.mjs';

installPackages();
const isClean = run('npm', 'run', '--silent', 'check');
const isBuilt = buildWhenNeeded();
if (isBuilt) await installBrowser();
// last, since it closes with the line that counts
const isPassed = run('npx', 'vitest', 'run', ...process.argv.slice(2));
process.exitCode = isClean && isBuilt && isPassed ? 0 : 1;
