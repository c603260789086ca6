/*
 * Points findBrowser at a small script and checks that it is judged by its contents: one that
 * starts a snap is refused although its name and place are the same.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { findBrowser } from '../../host/shell/browser/findBrowser';

test.each([
  ['#!/bin/sh\nexec /usr/lib/chromium/chromium "$@"\n', true],
  ['#!/bin/sh\nexec /snap/bin/chromium "$@"\n', false], // Ubuntu's, which opens no window
])('a program that says %j is a browser: %s', (script, isBrowser) => {
  const folder = mkdtempSync(join(tmpdir(), 'quarrow-browser-'));
  const path = join(folder, 'chromium-browser');
  // Registered before the file is written, so the folder and the variable are cleaned up even if
  // the test fails.
  onTestFinished(() => {
    rmSync(folder, { recursive: true });
    vi.unstubAllEnvs();
  });
  writeFileSync(path, script, { mode: 0o755 });
  vi.stubEnv('QUARROW_BROWSER', path);
  if (isBrowser) expect(findBrowser()).toBe(path);
  else expect(findBrowser).toThrow('is a snap');
});
