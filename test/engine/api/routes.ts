import type { EngineRestApiSettings } from '../../../engine-client/http/EngineRestApiSettings';
import type { Engine } from '../Engine';
import type { Caller } from '../Identities';
import { definitionRoutes } from './definitions';
import { externalTaskRoutes } from './externalTasks';
import { informationRoutes } from './information';
import { processInstanceRoutes } from './processInstances';
import type { Query } from './query';
import { taskRoutes } from './tasks';

export interface ApiRequest {
  engine: Engine;
  caller: Caller;
  /** The identifiers in the path, by the client's names for their placeholders. */
  ids: Record<keyof typeof EngineRestApiSettings.params, string>;
  query: Query;
  /** What was sent as JSON; undefined without a body. */
  body: unknown;
  /** Raised when the caller no longer waits. */
  signal: AbortSignal;
}

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

/** What the engine does with a request of a route, by the client's name for it. What the function returns is answered as JSON. */
export type Routes = Partial<Record<keyof typeof EngineRestApiSettings.paths, [method: Method, answer: (request: ApiRequest) => unknown]>>;

export const routes: Routes = { ...informationRoutes, ...definitionRoutes, ...processInstanceRoutes, ...taskRoutes, ...externalTaskRoutes };
