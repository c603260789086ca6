// Checks, builds and tests everything. Run: npm test -- [what to pass on to vitest]
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './build.mjs';
import { build, installBrowser, installPackages, run } from './setUp.mjs';

installPackages();
const isClean = run('npm', 'run', '--silent', 'check');
// only for the set-up: the tests build what has changed in folders of their own, and leave the running application its files
const isBuilt = existsSync(join(root, 'dist-host', 'findBrowser.mjs')) || build();
if (isBuilt) await installBrowser();
// last, since it closes with the line that counts
const isPassed = run('npx', 'vitest', 'run', ...process.argv.slice(2));
process.exitCode = isClean && isBuilt && isPassed ? 0 : 1;
