/*
 * Throws on null and undefined alone, so 0, false and an empty text pass, and narrows the type for
 * the caller.
 */
import { writeJson } from './writeJson';

export function assertNotNull<Value>(value: Value, name: string, context?: unknown): asserts value is NonNullable<Value> {
  if (value !== null && value !== undefined) return;
  const message = `Unexpected value: \`${name}\` should not be null here.`;
  throw new Error(context === undefined || context === null ? message : `${message}\n\nContext:\n\n${writeJson(context)}`);
}
