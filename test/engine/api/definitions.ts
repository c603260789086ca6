/*
 * Answers the requests about process definitions and process models: deploying, listing, reading,
 * removing, switching and starting them. Routes are pairs of HTTP method and handler, under the
 * name that the client uses. Handlers look up their definition or model first, so an unknown
 * definition id ends in a NotFoundError before anything is changed. Changes are made in the store,
 * then saved and announced. Starting an instance is the one case that may answer late, by
 * listening to the events of the walk.
 */
import { BadRequestError, NotFoundError } from '../../../engine-client/errors/errors';
import { deserializeJson } from '../../../engine-client/errors/serializeJson';
import { StartCallbackType, type StartProcessInstanceParameters } from '../../../engine-client/records/DeployedProcessDefinition';
import type { Engine } from '../Engine';
import type { ProcessDefinition, ProcessInstance } from '../store/records';
import { getProcessModel, startProcessModel } from '../walk/startProcessModel';
import { deploy } from './deploy';
import { answerList, type Query } from './query';
import type { ApiRequest, Routes } from './routes';

interface StartBody extends StartProcessInstanceParameters {
  returnOn?: StartCallbackType;
  endEventId?: string;
}

export const definitionRoutes: Routes = {
  persistProcessDefinitions: [
    'POST',
    async ({ engine, body, caller }) => {
      const { xml, overwriteExisting = false } = (body ?? {}) as { xml?: string | string[]; overwriteExisting?: boolean };
      if (!xml) throw new BadRequestError('There is no diagram to deploy.');
      // The body may hold one diagram or a list; flat turns both into a list.
      await deploy(engine, [xml].flat(), overwriteExisting, caller.userId);
    },
  ],
  getProcessDefinitions: [
    'GET',
    ({ engine, query }) => {
      const definitions = [...engine.store.definitions.values()];
      return answerList(
        'processDefinitions',
        definitions.map((definition) => answerDefinition(engine, definition, query)),
        query,
      );
    },
  ],
  getProcessDefinitionById: [
    'GET',
    ({ engine, ids, query }) => answerDefinition(engine, getDefinition(engine, ids.processDefinitionId), query),
  ],
  deleteProcessDefinition: ['DELETE', ({ engine, ids, query }) => undeploy(engine, getDefinition(engine, ids.processDefinitionId), query)],
  getAllProcessModels: [
    'GET',
    ({ engine, query }) => {
      const processModels = [...engine.store.definitions.values()].flatMap((definition) => definition.processModels);
      return answerList('processModels', processModels, query);
    },
  ],
  getProcessModelById: ['GET', ({ engine, ids }) => getProcessModel(engine.store, ids.processModelId).processModel],
  getProcessDefinitionForProcessModel: [
    'GET',
    ({ engine, ids, query }) => answerDefinition(engine, getProcessModel(engine.store, ids.processModelId).definition, query),
  ],
  deleteProcessDefinitionByProcessModelId: [
    'DELETE',
    ({ engine, ids, query }) => undeploy(engine, getProcessModel(engine.store, ids.processModelId).definition, query),
  ],
  startProcessInstance: ['POST', startProcessInstance],
  enableProcessModel: ['POST', (request) => setExecutable(request, true)],
  disableProcessModel: ['POST', (request) => setExecutable(request, false)],
};

/** Answers at once or, when the caller wants to know how it ends, with the end. */
function startProcessInstance({ engine, ids, body, caller, signal }: ApiRequest): unknown {
  // The body may be missing altogether; the instance then starts with an empty token and a new
  // correlation id.
  const { startEventId, correlationId, initialToken = {}, returnOn, endEventId } = (body ?? {}) as StartBody;
  const instance = startProcessModel(engine.walk, ids.processModelId, {
    startEventId,
    token: initialToken,
    correlationId: correlationId || crypto.randomUUID(),
    ownerId: caller.userId,
    startedByRootAccessToken: caller.isRoot,
  });
  const { processInstanceId } = instance;
  // Without returnOn the caller gets the ids at once and does not learn here how the instance
  // ends.
  if (!returnOn || returnOn === StartCallbackType.CallbackOnProcessInstanceCreated) {
    return { processInstanceId, correlationId: instance.correlationId };
  }
  return new Promise((resolve, reject) => {
    // Also settles requests that wait for a certain end event, so they get an answer when the
    // instance ends without reaching it.
    const ended = engine.walk.on('PROCESS_INSTANCE_ENDED', (other) => {
      // The event comes for all instances, so the others are passed over.
      if (other !== instance) return;
      stop();
      // The error is kept in the instance as text and becomes an error object again, with which
      // the request fails.
      if (instance.error) reject(deserializeJson(instance.error));
      else resolve(answerEnd(instance, instance.endEventId, instance.endToken));
    });
    const reached = engine.walk.on('END_EVENT_REACHED', ({ flowNodeId, processInstanceId: id }) => {
      // This listener exists for both ways of waiting, but it acts only if the caller asked for an
      // end event, and only for that one in this instance.
      if (id !== processInstanceId || flowNodeId !== endEventId || returnOn !== StartCallbackType.CallbackOnEndEventReached) return;
      stop();
      resolve(answerEnd(instance, flowNodeId, instance.endToken));
    });
    // Both listeners go together, whichever fires first; otherwise they would stay on the walk
    // after the request is answered.
    const stop = () => {
      ended.dispose();
      reached.dispose();
    };
    // A caller who hangs up only ends the listening. The instance itself runs on.
    signal.addEventListener('abort', stop);
  });
}

/**
 * The end event is passed in because it is the instance's own at its end, but the one from the
 * event while it may still be running.
 */
const answerEnd = ({ processInstanceId, correlationId }: ProcessInstance, endEventId: string | undefined, result: unknown): object => ({
  processInstanceId,
  correlationId,
  endEventId,
  result,
});

function getDefinition({ store }: Engine, id: string): ProcessDefinition {
  const definition = store.definitions.get(id);
  if (!definition) throw new NotFoundError(`There is no process definition '${id}'.`);
  return definition;
}

export function answerDefinition({ store }: Engine, definition: ProcessDefinition, query: Query): object {
  // A query parameter can have several values and the first one counts; only the exact text "true"
  // adds the diagram. The XML goes into a copy, so it never gets into the stored record.
  return query.get('includeXml')?.[0] === 'true' ? { ...definition, xml: store.diagrams.get(definition.hash) } : definition;
}

/**
 * Takes the cyclic timers along, so that nothing is started for a definition that is gone. Its
 * instances stay unless the query asks for their removal; the mere presence of the parameter is
 * enough, whatever its value.
 */
function undeploy({ store, cronjobs, announcer }: Engine, { processDefinitionId }: ProcessDefinition, query: Query): void {
  store.definitions.delete(processDefinitionId);
  cronjobs.undeploy(processDefinitionId);
  if (query.has('delete_all_related_data')) {
    // The instances are gathered before the first one is removed, so the removal does not disturb
    // the search.
    const related = [...store.processInstances.values()].filter((instance) => instance.processDefinitionId === processDefinitionId);
    for (const { processInstanceId } of related) store.removeProcessInstance(processInstanceId);
  }
  store.saveSoon();
  announcer('processUndeployed', { processDefinitionId });
}

/**
 * The switch is kept in the process model's record. A new deployment builds that record from the
 * diagram again, and the diagram's own value then counts.
 */
function setExecutable({ engine, ids: { processModelId } }: ApiRequest, isExecutable: boolean): void {
  const { definition, processModel } = getProcessModel(engine.store, processModelId);
  processModel.isExecutable = isExecutable;
  engine.store.saveSoon();
  engine.announcer('processExecutableChanged', { processModelId, processDefinitionId: definition.processDefinitionId });
}
