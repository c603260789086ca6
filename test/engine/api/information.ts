/*
 * Answers questions about the engine itself and about its correlations, cronjobs and data objects,
 * and switches cronjobs on and off. The reading handlers take what they need straight from the
 * settings or the store; lists then pass through answerList, which filters, sorts and pages them.
 * Correlations can be widened with their process instances on request.
 */
import { NotFoundError } from '../../../engine-client/errors/errors';
import type { Engine } from '../Engine';
import type { Correlation } from '../store/records';
import { answerList } from './query';
import type { Routes } from './routes';

export const informationRoutes: Routes = {
  getApplicationInfo: [
    'GET',
    ({ engine: { settings } }) => ({
      name: settings.name,
      id: settings.id,
      version: settings.version,
      authorityUrl: settings.authorityUrl,
      loadedExtensions: [],
    }),
  ],
  getAuthorityAddress: ['GET', ({ engine }) => engine.settings.authorityUrl],
  getCorrelations: [
    'GET',
    ({ engine, query }) => {
      const correlations = [...engine.store.correlations.values()];
      // Only the presence of the parameter counts here; its value is not read.
      const withInstances = query.has('includeProcessInstances');
      return answerList('correlations', withInstances ? correlations.map((one) => addProcessInstances(engine, one)) : correlations, query);
    },
  ],
  getCorrelationById: [
    'GET',
    ({ engine, ids, query }) => {
      const correlation = engine.store.correlations.get(ids.correlationId);
      if (!correlation) throw new NotFoundError(`There is no correlation '${ids.correlationId}'.`);
      return query.has('includeProcessInstances') ? addProcessInstances(engine, correlation) : correlation;
    },
  ],
  queryCronjobs: ['GET', ({ engine, query }) => answerList('cronjobs', engine.store.cronjobs, query)],
  enableCronjob: ['POST', ({ engine, ids }) => engine.cronjobs.setEnabled(ids.processModelId, ids.flowNodeId, true)],
  disableCronjob: ['POST', ({ engine, ids }) => engine.cronjobs.setEnabled(ids.processModelId, ids.flowNodeId, false)],
  // the newest value first
  getDataObjects: ['GET', ({ engine, query }) => answerList('dataObjectInstances', engine.store.dataObjectInstances.toReversed(), query)],
};

/**
 * Goes through all process instances for each correlation it is given. The result is a copy, so
 * the record in the store does not gain the added list.
 */
function addProcessInstances({ store }: Engine, correlation: Correlation): object {
  const processInstances = [...store.processInstances.values()].filter(({ correlationId }) => correlationId === correlation.correlationId);
  return { ...correlation, processInstances };
}
