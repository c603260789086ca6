import { BadRequestError, BpmnError } from '../../../engine-client/errors/errors';
import type { Step } from '../walk/Step';

interface RequestOptions {
  headers?: Record<string, string>;
}

/**
 * `params` is written as a list: the address, for POST and PUT the body, then options with headers. Expressions stand in its texts between
 * "${" and "}", in a body that is an object also without these.
 */
export async function sendHttpRequest(step: Step, { method, params }: { method: string; params: string }): Promise<unknown> {
  const escapeText = (value: unknown) => JSON.stringify(typeof value === 'object' ? JSON.stringify(value) : String(value)).slice(1, -1);
  const values = step.evaluate(step.interpolate(params, escapeText));
  if (!Array.isArray(values) || typeof values[0] !== 'string') throw new BadRequestError(`The HTTP task '${step.node.id}' has no address.`);
  const [url, ...others] = values as [string, ...unknown[]];
  const body = /^(post|put)$/i.test(method) ? others.shift() : undefined;
  const { headers = {} } = (others[0] ?? {}) as RequestOptions;
  const text = body === undefined || typeof body === 'string' ? body : JSON.stringify(body);
  step.instance.httpServiceTaskData = { url, body: text, headers };

  const response = await fetch(url, {
    method: method.toUpperCase(),
    headers: { 'Content-Type': 'application/json', ...headers },
    body: text,
  });
  const answer = await response.text();
  if (!response.ok)
    throw new BpmnError('HttpError', String(response.status), `${url} answered ${response.status} ${response.statusText}: ${answer}`);
  try {
    return JSON.parse(answer);
  } catch {
    return answer;
  }
}
