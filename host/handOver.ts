// Opens what it is given in the running application. It fails when none runs.
import { join } from 'node:path';
import { getWorkingDirectory } from './getNames';
import { lockInstance } from './shell/system/lockInstance';

const lock = await lockInstance(join(getWorkingDirectory(), 'shell'), process.argv.slice(2), () => false);
process.exit(lock ? 1 : 0);
