import { homedir } from 'node:os';
import { resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { StartupArgs } from '../contract/windows';

/** What the user has given on the command line: the executable, the script of the host and everything from "---" on are left out. */
export function parseMainArguments(processArguments: string[], mainScript: string, directory: string): StartupArgs {
  const given = processArguments.slice(Math.max(processArguments.indexOf(mainScript), 0) + 1);
  const end = given.indexOf('---');
  return parseOptions(end === -1 ? given : given.slice(0, end), directory);
}

/** The paths of a later start, which takes no options; null when it was given nothing at all. */
export function parseSecondStart(args: string[], directory: string): StartupArgs | null {
  if (args.length === 0) return null;
  return { _: args.filter((arg) => !arg.startsWith('--')).map((path) => resolvePath(path, directory)) };
}

/** --name value, --name=value, --name alone (true); everything else is positional. */
function parseOptions(args: string[], directory: string): StartupArgs {
  const options: StartupArgs = { _: [] };
  for (let i = 0; i < args.length; i++) {
    const [, name, value] = /^--([^=]+)(?:=(.*))?$/s.exec(args[i]!) ?? [];
    if (!name) options._.push(resolvePath(args[i]!, directory));
    else if (name !== '_') options[name] = value ?? (args[i + 1]?.startsWith('-') === false ? args[++i]! : true);
  }
  return options;
}

/** The paths mean files beside the process that was given them, whoever opens them in the end. */
function resolvePath(path: string, directory: string): string {
  if (path.startsWith('file:///')) return resolve(fileURLToPath(path)); // from a file manager, with a slash behind a folder
  if (/^[a-z][a-z\d+.-]+:\/\//i.test(path)) return path;
  return path.startsWith('~/') ? resolve(homedir(), path.slice(2)) : resolve(directory, path);
}
