import { wasCancelled } from '../../../base/wasCancelled';
import type { Halvek } from '../../../workbench/Halvek';

/** Tells in one message what could not be done with some of many things: "Timers not disabled: 2", and why. */
export function reportFailures({ commands }: Halvek, source: string, text: string, errors: Error[]): void {
  const failures = errors.filter((error) => !wasCancelled(error));
  if (failures.length === 0) return;
  const reasons = new Set(failures.map(({ message }) => message));
  commands.executeCommand('std.notifications.showError', [{ message: [`${text}: ${failures.length}`, ...reasons].join('\n') }, source]);
}

/** The errors of `Promise.allSettled`. */
export const getErrors = (results: PromiseSettledResult<unknown>[]): Error[] =>
  results.flatMap((result) => (result.status === 'rejected' ? [result.reason as Error] : []));

/** Says what failed with which thing: "Termination failed for ...". */
export async function nameFailure(work: Promise<void>, text: string): Promise<void> {
  try {
    await work;
  } catch (cause) {
    throw new Error(`${text} with:\n\n ${cause}`, { cause });
  }
}
