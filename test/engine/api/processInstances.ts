/*
 * Lets a client list process instances, follow them up to their parents and down to their
 * children, and change, terminate, retry or delete them. Handlers for a single instance fetch it
 * from the store by the id in the path; those that end or repeat something then check its state
 * and throw a ConflictError before anything is changed. The work itself is left to the walk, while
 * deletion goes to the store directly.
 */
import { BadRequestError, ConflictError, NotFoundError } from '../../../engine-client/errors/errors';
import type { Engine } from '../Engine';
import type { FlowNodeInstance, ProcessInstance } from '../store/records';
import { terminateProcessInstance } from '../walk/processInstances';
import { retryProcessInstance } from '../walk/retry';
import { answerDefinition } from './definitions';
import { answerList, filterRows, getFilters, type Query } from './query';
import type { ApiRequest, Routes } from './routes';

export const processInstanceRoutes: Routes = {
  queryProcessInstances: [
    'GET',
    // the newest first, unless the caller wants another order
    ({ engine, query }) => answerList('processInstances', getAnswers(engine, query).toReversed(), query),
  ],
  queryFlowNodeInstances: ['GET', ({ engine, query }) => answerList('flowNodeInstances', engine.store.getAllFlowNodeInstances(), query)],
  getChildProcessInstanceIds: [
    'GET',
    ({ engine, ids, query }) => {
      // Collects the children depth first: each id is followed by those of its own descendants if
      // nested ones are wanted. A child that fails the type filter is left out together with
      // everything below it.
      const getIds = (parentId: string): string[] =>
        engine.store
          .getChildren(parentId)
          .filter(({ parentFlowNodeInstanceId }) => {
            const types = query.get('parentFlowNodeType');
            // Without the parameter every child passes. A parent flow node that is not found
            // counts as the empty type.
            return !types || types.includes(engine.store.findFlowNodeInstance(parentFlowNodeInstanceId!)?.flowNodeType ?? '');
          })
          .flatMap(({ processInstanceId: id }) => [id, ...(query.get('includeNested')?.[0] === 'true' ? getIds(id) : [])]);
      return getIds(getInstance({ engine, ids }).processInstanceId);
    },
  ],
  getAncestorProcessInstanceIds: [
    'GET',
    ({ engine, ids, query }) => {
      const onlyEmbedded = query.get('onlyForEmbeddedProcesses')?.[0] === 'true';
      const ancestors: string[] = [];
      let instance = getInstance({ engine, ids });
      // The test is made on the instance below before each step up. If C is embedded in B and A
      // calls B, the answer for C is [A, B], but with onlyEmbedded it is [B], because B itself is
      // not embedded.
      while (instance.parentProcessInstanceId && (!onlyEmbedded || instance.embeddedProcessModelId)) {
        instance = engine.store.getProcessInstance(instance.parentProcessInstanceId);
        // Adding at the front puts the outermost ancestor first.
        ancestors.unshift(instance.processInstanceId);
      }
      return ancestors;
    },
  ],
  getProcessDefinitionForProcessInstance: [
    'GET',
    ({ engine, ids, query }) => {
      // The hash comes from the instance and replaces that of the stored definition, which may
      // have been deployed anew since the instance started.
      const { processDefinitionId, hash } = getInstance({ engine, ids });
      const definition = engine.store.definitions.get(processDefinitionId);
      if (!definition) throw new NotFoundError(`The process definition '${processDefinitionId}' is no longer deployed.`);
      return answerDefinition(engine, { ...definition, hash }, query); // the version that the instance runs
    },
  ],
  getProcessModelForProcessInstance: [
    'GET',
    ({ engine, ids }) => {
      const { processDefinitionId, processModelId } = getInstance({ engine, ids });
      const models = engine.store.definitions.get(processDefinitionId)?.processModels;
      const processModel = models?.find((model) => model.processModelId === processModelId);
      if (!processModel) throw new NotFoundError(`The process model '${processModelId}' is no longer deployed.`);
      return processModel;
    },
  ],
  changeProcessInstanceOwner: [
    'PUT',
    ({ engine, ids, body }) => {
      const { newOwner } = (body ?? {}) as { newOwner?: unknown };
      // This comes before the lookup, so a request without an owner is refused whether or not the
      // instance exists.
      if (!newOwner) throw new BadRequestError('There is no new owner.');
      const instance = getInstance({ engine, ids });
      // The owner may be sent as a plain user id or as an object that holds one.
      instance.ownerId = typeof newOwner === 'string' ? newOwner : (newOwner as { userId: string }).userId;
      engine.walk.announce('processInstanceOwnerChanged', instance);
    },
  ],
  terminateProcessInstances: [
    'PUT',
    ({ engine, ids, caller }) => {
      const instance = getInstance({ engine, ids });
      if (instance.state !== 'running') throw new ConflictError(`The process instance '${instance.processInstanceId}' is not running.`);
      terminateProcessInstance(engine.walk, instance, caller.userId);
    },
  ],
  retryProcessInstance: ['PUT', retry],
  deleteProcessInstances: ['DELETE', deleteInstances],
};

const getInstance = ({ engine, ids }: Pick<ApiRequest, 'engine' | 'ids'>): ProcessInstance =>
  engine.store.getProcessInstance(ids.processInstanceId);

/**
 * Joins each instance with its correlation before filtering, because the filter for
 * correlationMetadata reads that field. The diagram is found by the hash of the instance and added
 * only on request.
 */
function getAnswers({ store }: Engine, query: Query): object[] {
  const includeXml = query.get('includeXml')?.[0] === 'true';
  return [...store.processInstances.values()].map((instance) => ({
    ...instance,
    correlation: store.correlations.get(instance.correlationId),
    ...(includeXml && { xml: store.diagrams.get(instance.hash) }),
  }));
}

function retry({ engine, ids, query, body }: ApiRequest): void {
  const { store, walk } = engine;
  const instance = getInstance({ engine, ids });
  if (instance.state !== 'error' && instance.state !== 'terminated') {
    throw new ConflictError(`The process instance '${instance.processInstanceId}' has not failed.`);
  }
  let flowNodeInstance: FlowNodeInstance | undefined;
  const id = query.get('flow_node_instance_id')?.[0];
  if (id) {
    // The search stays within this process instance, so the id of a flow node instance from
    // another one ends in a NotFoundError.
    flowNodeInstance = store.getFlowNodeInstances(instance.processInstanceId).find((candidate) => candidate.flowNodeInstanceId === id);
    if (!flowNodeInstance) throw new NotFoundError(`The process instance has no flow node instance '${id}'.`);
  }
  const { newStartToken } = (body ?? {}) as { newStartToken?: unknown };
  // Without the parameter the hash stays undefined; with it, the instance is retried with the hash
  // that its definition has now.
  const hash = query.has('update_process_model') ? store.definitions.get(instance.processDefinitionId)?.hash : undefined;
  retryProcessInstance(walk, instance, { flowNodeInstance, newStartToken, hash });
}

function deleteInstances({ engine: { store, announcer }, query }: ApiRequest): void {
  // The ids are separated by semicolons, but readQuery has already split the value at commas;
  // joining restores it first.
  const ids = query.get('process_instance_ids')?.join(',').split(';');
  // An empty list of filters matches every row, so a request without ids and filters would delete
  // all instances. Options such as delete_all_related_data do not count as filters.
  if (!ids && getFilters(query).length === 0) throw new BadRequestError('Which process instances are to be deleted?');
  const instances = ids?.map((id) => store.getProcessInstance(id)) ?? filterRows([...store.processInstances.values()], query);
  // All instances are checked before the first is removed: one that is running stops the whole
  // request, and nothing is deleted.
  const running = instances.find(({ state }) => state === 'running');
  if (running) throw new ConflictError(`The process instance '${running.processInstanceId}' is running.`);
  for (const { processInstanceId } of instances) store.removeProcessInstance(processInstanceId);
  store.saveSoon();
  announcer('processInstancesDeleted', { processInstanceIds: instances.map(({ processInstanceId }) => processInstanceId) });
}
