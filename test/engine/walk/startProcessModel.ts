/*
 * Resolves a process model id to its deployed definition and starts an instance of it. The checks
 * run from lookup through executability and start event to the singleton rule, and each of them
 * throws before anything is started. The singleton rule is a function of its own because sending
 * an event needs it too: there an occupied process is skipped, here it is a conflict.
 */
import { ConflictError, NotFoundError, UnprocessableEntityError } from '../../../engine-client/errors/errors';
import type { Process } from '../../../engine-client/process-model/Process';
import type { ProcessDefinition, ProcessInstance, ProcessModel } from '../store/records';
import type { Store } from '../store/Store';
import { type ProcessStart, startProcessInstance } from './processInstances';
import type { Walk } from './Walk';

type Start = Omit<ProcessStart, 'processDefinitionId' | 'hash' | 'processModelId' | 'startEvent'> & { startEventId?: string };

/** Starts a deployed process at the named start event, or at its first one. */
export function startProcessModel(walk: Walk, processModelId: string, { startEventId, ...start }: Start): ProcessInstance {
  const { definition, processModel } = getProcessModel(walk.store, processModelId);
  const process = walk.diagrams.getProcess(definition.hash, processModelId);
  if (!processModel.isExecutable) throw new UnprocessableEntityError(`The process model '${processModelId}' is not executable.`);
  // A named start event that does not exist ends in the error below and never falls back to the
  // first one. An empty id counts as no name.
  const startEvent = startEventId ? process.getStartEvents().find(({ id }) => id === startEventId) : process.getStartEvents()[0];
  if (!startEvent)
    throw new NotFoundError(`The process model '${processModelId}' has no start event${startEventId ? ` '${startEventId}'` : ''}.`);
  if (isOccupied(walk, process))
    throw new ConflictError(`The process model '${processModelId}' is a singleton, and an instance is running.`);
  const { processDefinitionId, hash } = definition;
  // The type of the options leaves out the fields looked up here, so the spread at the end cannot
  // replace them.
  return startProcessInstance(walk, { processDefinitionId, hash, processModelId, startEvent, ...start });
}

/** A singleton process has at most one instance at a time. */
export function isOccupied(walk: Walk, { id, isSingleton }: Process): boolean {
  // Only the model id is compared, so a running instance of another hash occupies the process as
  // well.
  return isSingleton && walk.store.getRunningProcessInstances().some(({ processModelId }) => processModelId === id);
}

export function getProcessModel(store: Store, processModelId: string): { definition: ProcessDefinition; processModel: ProcessModel } {
  // When two definitions hold the same model id, the one that the store yields first wins.
  for (const definition of store.definitions.values()) {
    const processModel = definition.processModels.find((model) => model.processModelId === processModelId);
    if (processModel) return { definition, processModel };
  }
  throw new NotFoundError(`There is no process model '${processModelId}'.`);
}
