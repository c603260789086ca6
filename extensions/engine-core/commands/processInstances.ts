import { memoize } from 'es-toolkit';
import { type ProcessInstance, ProcessInstanceState } from '../../../engine-client/records/ProcessInstance';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import { getParametersFromDocumentUrl } from '../shared/documentUris';
import { getErrors, reportFailures } from '../shared/failures';

export interface SingleInstanceArgs {
  engineUrl: string;
  processInstance: ProcessInstance;
}

export const isRunning = ({ state }: ProcessInstance): boolean => state === ProcessInstanceState.running;
export const hasFailed = ({ state }: ProcessInstance): boolean =>
  state === ProcessInstanceState.error || state === ProcessInstanceState.terminated;

/** For a question in markdown, such as "**2 failed process instances**". */
export const countInstances = (count: number, kind = ''): string => `**${count} ${kind}process ${count === 1 ? 'instance' : 'instances'}**`;

/** Those of the chosen instances that an action is about. Instances of embedded sub-processes share the fate of the one around them. */
export function getAffected(chosen: ProcessInstance[], isAffected: (processInstance: ProcessInstance) => boolean): ProcessInstance[] {
  const ids = new Set(chosen.map(({ processInstanceId }) => processInstanceId));
  const isPart = ({ embeddedProcessModelId, parentProcessInstanceId = '' }: ProcessInstance) =>
    Boolean(embeddedProcessModelId) && ids.has(parentProcessInstanceId);
  return chosen.filter((processInstance) => !isPart(processInstance) && isAffected(processInstance));
}

/**
 * Does the same with all instances that it is about, and tells what became of them. A failure does not hold up the others. Those that run
 * within another one of them end with it, and go on with it.
 */
export async function forEachInstance(
  halvek: Halvek,
  source: string,
  chosen: ProcessInstance[],
  isAffected: (processInstance: ProcessInstance) => boolean,
  work: (processInstance: ProcessInstance) => Promise<void>,
  done: 'terminated' | 'retried',
): Promise<void> {
  const byId = new Map(chosen.filter(isAffected).map((processInstance) => [processInstance.processInstanceId, processInstance]));
  const findOutermost = (processInstance: ProcessInstance): ProcessInstance => {
    const parent = byId.get(processInstance.parentProcessInstanceId ?? '');
    return parent ? findOutermost(parent) : processInstance;
  };
  const workOnce = memoize(work);
  const affected = getAffected(chosen, isAffected);
  const results = await Promise.allSettled(affected.map((processInstance) => workOnce(findOutermost(processInstance))));
  reportResult(halvek, source, done, affected.length, getErrors(results));
}

/** `errors` has one for each instance that it could not be done with. */
export function reportResult(halvek: Halvek, source: string, done: string, count: number, errors: Error[]): void {
  const doneCount = count - errors.length;
  if (doneCount > 0) halvek.notifications.open({ content: `Process instances ${done}: ${doneCount}`, source, brief: true });
  reportFailures(halvek, source, `Process instances not ${done}`, errors);
}

/** The open views of these instances. */
export function findDebuggers({ editors }: Halvek, engineUrl: string, processInstanceIds: string[]): EditorDocument[] {
  return editors.getOpenEditorDocuments().filter(({ documentType, uri }) => {
    if (documentType !== 'ProcessInstanceViewerEditorDocument') return false;
    const parameters = getParametersFromDocumentUrl(uri);
    return parameters.engineUrl === engineUrl && processInstanceIds.includes(parameters.processInstanceId!);
  });
}
