import type { EngineError } from './queries';

/** A task that the engine hands to an external worker. */
export interface ExternalTask {
  id: string;
  payload: unknown;
  lockExpirationTime: Date;
  createdAt?: Date;
  finishedAt?: Date;
  error?: EngineError;
}
