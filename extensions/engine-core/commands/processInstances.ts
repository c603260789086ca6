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

/** Does the same with all instances at once. Each failure gets a notification of its own, and the others go on. */
export async function forEachInstance(
  { commands }: Halvek,
  source: string,
  processInstances: ProcessInstance[],
  work: (processInstance: ProcessInstance) => Promise<void>,
): Promise<void> {
  const report = (error: unknown) => void commands.executeCommand('std.notifications.showError', [error, source]);
  await Promise.all(processInstances.map((processInstance) => work(processInstance).catch(report)));
}
