import { z } from 'zod';
import { UnprocessableEntityError } from '../../../engine-client/errors/errors';
import type { Step } from './Step';

/** What leaves a flow node has to fit the JSON Schema that the diagram sets for it. */
export function checkDataContract({ node }: Step, dataContract: string | undefined, payload: unknown): void {
  if (!dataContract?.trim()) return;
  const result = z.fromJSONSchema(JSON.parse(dataContract, describeRequired)).safeParse(payload);
  if (!result.success) {
    throw new UnprocessableEntityError(`The payload of '${node.id}' breaks its data contract: ${z.prettifyError(result.error)}`);
  }
}

/** The library ignores required members that the schema does not describe. */
function describeRequired(_key: string, schema: { required?: unknown; properties?: object } | null): unknown {
  if (!Array.isArray(schema?.required)) return schema;
  return { ...schema, properties: { ...Object.fromEntries(schema.required.map((name) => [name, anything])), ...schema.properties } };
}

const anything = { type: ['array', 'boolean', 'null', 'number', 'object', 'string'] };
