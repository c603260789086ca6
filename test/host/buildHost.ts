import { chmodSync, mkdtempSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { afterAll, beforeAll } from 'vitest';

/** The host of the application with a page that only records what it is told. */
export const application = mkdtempSync(join(tmpdir(), 'quarrow-host-'));

beforeAll(async () => {
  chmodSync(application, 0o755); // for tests with another user
  const output = (name: string) => ({ outDir: join(application, name), emptyOutDir: true });
  await build({ configFile: false, logLevel: 'warn', root: join(import.meta.dirname, 'page'), build: output('dist') });
  await build({ configFile: 'vite.host.config.ts', logLevel: 'warn', build: output('dist-host') });
});

afterAll(() => rm(application, { recursive: true }));
