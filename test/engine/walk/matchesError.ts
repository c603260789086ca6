import type { EventDefinitions } from '../../../engine-client/process-model/flowNodes';

/** An event catches the errors that have its code and its message, or all when it names neither. */
export function matchesError({ errorEventDefinition }: EventDefinitions, error: Error & { code?: unknown }): boolean {
  const { code, message } = errorEventDefinition ?? {};
  return (!code || code === String(error.code ?? '')) && (!message || message === error.message);
}
