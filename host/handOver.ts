// Opens what it is given in the running application. It fails when none runs.
import { join } from 'node:path';
import { getWorkingDirectory } from './getNames';
import { migrateLegacyWorkingDirectory } from './migrateDirectories';
import { lockInstance } from './shell/system/lockInstance';

migrateLegacyWorkingDirectory(); // the lock lies in the working directory
const lock = await lockInstance(join(getWorkingDirectory(), 'shell'), process.argv.slice(2), () => false);
process.exit(lock ? 1 : 0);
