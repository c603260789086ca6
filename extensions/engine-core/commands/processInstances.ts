import { type ProcessInstance, ProcessInstanceState } from '../../../engine-client/records/ProcessInstance';
import type { Halvek } from '../../../workbench/Halvek';

export interface SingleInstanceArgs {
  engineUrl: string;
  processInstance: ProcessInstance;
}

export const isRunning = ({ state }: ProcessInstance): boolean => state === ProcessInstanceState.running;
export const hasFailed = ({ state }: ProcessInstance): boolean =>
  state === ProcessInstanceState.error || state === ProcessInstanceState.terminated;

/** Gives the failure of a request the name of what was to be done with which instance. */
export async function nameFailure(work: Promise<void>, action: string, processInstanceId: string): Promise<void> {
  try {
    await work;
  } catch (cause) {
    throw new Error(`${action} failed for ProcessInstance "${processInstanceId}" with:\n\n ${cause}`, { cause });
  }
}

/** Without those that run within another one of them: they end with it, and go on with it. */
export function getOutermost(processInstances: ProcessInstance[]): ProcessInstance[] {
  const ids = new Set(processInstances.map(({ processInstanceId }) => processInstanceId));
  return processInstances.filter(({ parentProcessInstanceId }) => !parentProcessInstanceId || !ids.has(parentProcessInstanceId));
}

/** Does the same with all instances at once, and tells what became of them. A failure does not hold up the others. */
export async function forEachInstance(
  halvek: Halvek,
  source: string,
  processInstances: ProcessInstance[],
  work: (processInstance: ProcessInstance) => Promise<void>,
  done: 'terminated' | 'retried',
): Promise<void> {
  const results = await Promise.allSettled(processInstances.map(work));
  const errors = results.flatMap((result) => (result.status === 'rejected' ? [result.reason as Error] : []));
  reportDone(halvek, source, done, processInstances.length - errors.length);
  if (errors.length === 0) return;
  const message = [`Process instances not ${done}: ${errors.length}`, ...errors.map((error) => error.message)].join('\n\n');
  halvek.commands.executeCommand('std.notifications.showError', [errors.length === 1 ? errors[0] : { message }, source]);
}

export function reportDone({ notifications }: Halvek, source: string, done: string, count: number): void {
  if (count > 0) notifications.open({ content: `Process instances ${done}: ${count}`, source });
}
