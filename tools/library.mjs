// Builds the package for other applications. Run: npm run library; it lies in `dist-library` then.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './build.mjs';
import { run } from './setUp.mjs';

process.env.NODE_ENV = 'production'; // another one calls for React's development functions, which production has not
const isBuilt =
  run('npx', 'vite', 'build', '--config', 'vite.library.config.ts') && run('npx', 'tsc', '--project', 'tsconfig.library.json');
if (!isBuilt) process.exit(1);

// Node wants whole names in the types too, and knows no style sheets
const folder = join(root, 'dist-library');
for (const name of readdirSync(folder, { recursive: true })) {
  if (!name.endsWith('.d.ts')) continue;
  const text = readFileSync(join(folder, name), 'utf8');
  writeFileSync(join(folder, name), text.replace(/^import '.*\.css';\n/gm, '').replace(/(?<=from '|import\(["'])\.[^'"]*/g, '$&.js'));
}
