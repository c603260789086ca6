// Builds pages and host. Run: node tools/build.mjs [folder]; they lie in its `dist` and `dist-host` then.
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { gatherLicenses } from './licenses.mjs';

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`Install Node 20.19 or newer: this is ${process.version}.`);
  process.exit(1);
}
export const root = dirname(import.meta.dirname);
const sources = ['app-kit', 'base', 'components', 'contract', 'engine-client', 'extensions', 'host', 'workbench', 'workers', 'tools'];
const files = /\.(html|json|ts)$/;

/** Changes with every source: what was built from the same sources needs no second build. */
export function getSourceStamp() {
  const { QUARROW_RELEASE_CHANNEL, QUARROW_UPDATE_FEED, QUARROW_UPDATE_KEY } = process.env;
  const hash = createHash('sha256').update([QUARROW_RELEASE_CHANNEL, QUARROW_UPDATE_FEED, QUARROW_UPDATE_KEY].join());
  const add = (file) => {
    const { mtimeMs, size } = statSync(file, { throwIfNoEntry: false }) ?? {}; // one may vanish while others work
    hash.update(`${file} ${mtimeMs} ${size}\n`);
  };
  for (const name of readdirSync(root).filter((name) => files.test(name))) add(join(root, name));
  for (const folder of sources.filter((name) => existsSync(join(root, name))))
    for (const entry of readdirSync(join(root, folder), { recursive: true, withFileTypes: true }))
      if (entry.isFile()) add(join(entry.parentPath, entry.name));
  return hash.digest('hex').slice(0, 16);
}

const getStampFile = (folder) => join(folder, 'dist-host', 'stamp');

export function isBuilt(folder, stamp = getSourceStamp()) {
  if (!existsSync(join(folder, 'dist'))) return false; // somebody has tidied up
  return existsSync(getStampFile(folder)) && readFileSync(getStampFile(folder), 'utf8') === stamp;
}

async function buildInto(folder) {
  process.chdir(root);
  process.env.NODE_ENV = 'production'; // the tests set another one, which would build a slower application
  const stamp = getSourceStamp();
  const { build } = await import('vite');
  const shared = { logLevel: 'warn' };
  const output = (name) => ({ outDir: join(folder, name), emptyOutDir: true });
  await Promise.all([
    build({ ...shared, build: output('dist') }),
    build({ ...shared, configFile: 'vite.host.config.ts', build: output('dist-host') }),
  ]);
  writeFileSync(join(folder, 'dist', 'licenses.txt'), gatherLicenses());
  writeFileSync(getStampFile(folder), stamp);
}

if (import.meta.url === pathToFileURL(process.argv[1]).href) await buildInto(resolve(process.argv[2] ?? root));
