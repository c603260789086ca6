import type { IdentityLike } from '../identity/IdentityAccessor';

export interface TriggerOptions {
  /** Reaches this instance only. */
  processInstanceId?: string;
  customCorrelationId?: string;
  payload?: unknown;
  identity?: IdentityLike;
}

/** The request that triggers a message or a signal. */
export function getTriggerRequest(eventName: string, { processInstanceId, customCorrelationId, payload, identity }: TriggerOptions = {}) {
  const parameters = { process_instance_id: processInstanceId || undefined, custom_correlation_id: customCorrelationId || undefined };
  return { ids: { eventName }, parameters, body: payload, identity };
}
