/*
 * Lays out a home as an earlier version left it, runs both migrations twice and checks the new
 * place as well as the old one. The functions take no path, so they are led to the temporary home
 * through HOME.
 */
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, utimesSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { migrateInternalAuthorityDirectory, migrateLegacyWorkingDirectory } from '../../host/migrateDirectories';
import { createHome } from '../driver/startHost';

test('what an earlier version kept is taken over once, and stays where it was', () => {
  const home = createHome();
  vi.stubEnv('HOME', home);
  vi.spyOn(console, 'info').mockReturnValue();
  const [legacy, directory] = ['.dornel', '.tolvane'].map((name) => join(home, name, 'quarrow-dev')) as [string, string];
  mkdirSync(join(legacy, 'authority'), { recursive: true });
  writeFileSync(join(legacy, 'authority/users.json'), 'before');
  // The time is given in seconds, so 1000 becomes the 1,000,000 milliseconds expected of the copy
  // below.
  utimesSync(join(legacy, 'authority/users.json'), 1000, 1000);
  const migrate = () => {
    migrateLegacyWorkingDirectory();
    migrateInternalAuthorityDirectory();
  };
  migrate();
  const users = join(directory, '__internal_quarrow_authority__/users.json');
  expect(statSync(users).mtimeMs).toBe(1_000_000);
  writeFileSync(users, 'after');
  // The old file still says 'before', so a second run that copied again would undo 'after'.
  migrate();
  expect(readFileSync(users, 'utf8')).toBe('after');
  expect(readdirSync(join(home, '.tolvane'))).toEqual(['quarrow-dev']);
  expect(existsSync(join(legacy, 'authority/users.json'))).toBe(true);
});
