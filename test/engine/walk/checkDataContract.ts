import { z } from 'zod';
import { UnprocessableEntityError } from '../../../engine-client/errors/errors';
import type { Step } from './Step';

/** What leaves a flow node has to fit the JSON Schema that the diagram sets for it. */
export function checkDataContract({ node }: Step, dataContract: string | undefined, payload: unknown): void {
  if (!dataContract?.trim()) return;
  const result = z.fromJSONSchema(JSON.parse(dataContract)).safeParse(payload);
  if (!result.success) {
    throw new UnprocessableEntityError(`The payload of '${node.id}' breaks its data contract: ${z.prettifyError(result.error)}`);
  }
}
