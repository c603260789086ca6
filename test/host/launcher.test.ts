/*
 * Runs the launcher script with a made-up node of a given version and looks at whether it goes on
 * to start the application or complains.
 */
import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { root } from '../../tools/build.mjs';

test.each([
  ['v18.19.1', false],
  ['v20.18.3', false],
  ['v20.19.0', true],
  ['v24.1.0', true],
])('with Node %s the installed application starts: %s', (version, isStarted) => {
  const folder = mkdtempSync(join(tmpdir(), 'quarrow-node-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  // Prints the version and then its arguments, so the same script answers a question for the
  // version and shows how the application was started.
  writeFileSync(join(folder, 'node'), `#!/bin/sh\necho ${version} "$@"\n`, { mode: 0o755 });
  // Coming first in PATH, this node hides the installed one; the rest stays available to the
  // launcher.
  const env = { ...process.env, PATH: [folder, process.env.PATH].join(delimiter) };
  const { stdout, stderr } = spawnSync(join(root, 'host/launcher/quarrow'), ['order.bpmn'], { env, encoding: 'utf8' });
  expect(stdout.includes('main.mjs order.bpmn')).toBe(isStarted);
  expect(stderr.includes(version)).toBe(!isStarted);
});
