import { stringify } from 'comment-json';
import { parseJson } from '../../base/parseJson';
import type { Settings } from '../../workbench/settings/SettingsManager';

/** One key a line, and the comments where the user wrote them. */
export const writeSettings = (settings: Settings): string => stringify(settings, null, 2);

/** Texts come first, since "//" in them is none. */
const comments = /("(?:\\.|[^"\\])*")|\/\/.*|\/\*[\s\S]*?\*\//g;

/** Tells what is wrong instead, in words for the user. */
export function readSettings(text: string): Settings | string {
  try {
    JSON.parse(text.replace(comments, '$1')); // the reader that keeps comments drops a key whose value is missing
    const value = parseJson(text);
    return isRecord(value) ? value : 'Please provide settings between "{" and "}".';
  } catch {
    return 'Please provide valid JSON.';
  }
}

/** Two people changed the same settings: takes over what was changed only in `theirs`. */
export function mergeSettings(base: Settings, theirs: Settings, own: Settings): Settings {
  const isSame = (key: string, a: Settings, b: Settings) => JSON.stringify(a[key]) === JSON.stringify(b[key]);
  for (const key of new Set([...Object.keys(base), ...Object.keys(theirs)])) {
    if (isSame(key, base, theirs) || !isSame(key, base, own)) continue;
    if (Object.hasOwn(theirs, key)) own[key] = theirs[key];
    else delete own[key];
  }
  return own;
}

const isRecord = (value: unknown): value is Settings => typeof value === 'object' && value !== null && !Array.isArray(value);
