/*
 * Plans what changes at a service task: its type, the topic and payload of an external task, or
 * the request of an HTTP task. An HTTP request is stored twice, as separate `quarrow.` properties
 * and joined in `params` for the engine. The separate ones outlive a change of type, and `params`
 * is built from them again when the task returns to HTTP. Custom properties go through
 * `planPropertyValues`, where undefined removes a property; the `camunda:` attributes are set on
 * the business object.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import { type BpmnCommandDescriptor, BpmnCommandFactory, type CommandContexts } from '../../shared/commands/BpmnCommandFactory';
import { BpmnServiceTaskType } from '../../shared/elements/BpmnElement';
import { BpmnElementKind } from '../../shared/elements/BpmnElementKind';
import { getCustomPropertyValue } from '../../shared/elements/businessObjects';
import { getBpmnElementType } from '../../shared/elements/getBpmnElementType';
import type { Plan, Tools } from './createCompositeHandler';
import { planPropertyValues } from './customProperties';

const { updateBusinessObject } = BpmnCommandFactory;

/**
 * True for undefined, for an empty text and for mere white space.
 */
const isBlank = (text: string | undefined) => !text?.trim();

export function planTopicAndPayload(
  { element, newTopic, newPayload }: { element: Element; newTopic: string | undefined; newPayload: string | undefined },
  tools: Tools,
): BpmnCommandDescriptor[] {
  return [
    ...planPropertyValues(element, { payload: isBlank(newPayload) ? undefined : newPayload }, tools),
    updateBusinessObject(element, element.businessObject, { 'camunda:topic': newTopic || undefined }),
  ];
}

export const planServiceTask: Plan<CommandContexts['UpdateServiceTaskHandler']> = (context, tools) => {
  if (context.command === 'updateExternalTask') return planTopicAndPayload(context, tools);
  if (context.command === 'updateType') return planType(context, tools);
  const { element, newMethod, newUri, newBody, newContentType, newAuthorization } = context;
  const values = [newUri, newBody, newContentType, newAuthorization];
  // Pairs names and values by position, so `values` has to keep the order of `requestNames`.
  // `startRequest` relies on the same order.
  const request = Object.fromEntries(requestNames.map((name, index) => [name, values[index]]));
  return planPropertyValues(element, { method: newMethod, params: writeParams(context), ...request }, tools);
};

/**
 * Picks from the union of contexts the one that belongs to a command.
 */
type ContextOf<Command extends string> = Extract<CommandContexts['UpdateServiceTaskHandler'], { command: Command }>;
type HttpRequest = Omit<ContextOf<'updateHttpTask'>, 'command' | 'element'>;

const requestNames = ['quarrow.paramUrl', 'quarrow.paramBody', 'quarrow.paramContentType', 'quarrow.paramAuthorization'];

const customType = 'quarrow.externalTask.customType';

const kinds = {
  [BpmnServiceTaskType.None]: BpmnElementKind.ServiceTask,
  [BpmnServiceTaskType.External]: BpmnElementKind.ExternalServiceTask,
  [BpmnServiceTaskType.HTTP]: BpmnElementKind.HttpServiceTask,
};

/** What only the old type has goes. The request of an HTTP task stays, for the way back. */
function planType({ element, newType, newSubType }: ContextOf<'updateType'>, tools: Tools): BpmnCommandDescriptor[] {
  // The type stays, so only the custom type is written and the rest of the task is left alone.
  if (getBpmnElementType(element) === kinds[newType]) return planPropertyValues(element, { [customType]: newSubType }, tools);
  const isExternal = newType === BpmnServiceTaskType.External;
  // The order of the spreads matters: for HTTP, `startRequest` overrides the undefined `module`,
  // `method` and `params`. The payload is left out for an external task and so survives.
  const properties = {
    module: undefined,
    method: undefined,
    params: undefined,
    ...(!isExternal && { payload: undefined }),
    ...(newType === BpmnServiceTaskType.HTTP && startRequest(element)),
    [customType]: newSubType,
  };
  const attributes = isExternal ? { 'camunda:type': newType } : { 'camunda:type': undefined, 'camunda:topic': undefined };
  return [...planPropertyValues(element, properties, tools), updateBusinessObject(element, element.businessObject, attributes)];
}

/** The engine has to get the request that the task still has from before. */
function startRequest({ businessObject }: Element): Record<string, string | undefined> {
  const [newUri, newBody, newContentType, newAuthorization] = requestNames.map((name) => getCustomPropertyValue(businessObject, name));
  // Without an address `params` is empty and the property is removed. As the method is `get`, a
  // stored body does not get into `params`, but its own property keeps it.
  const params = newUri && writeParams({ newMethod: 'get', newUri, newBody, newContentType, newAuthorization });
  return { module: 'HttpClient', method: 'get', params };
}

/** The request as the engine reads it: `["address", body, {"headers": {…}}]`. A body in braces may hold expressions, which are no JSON. */
function writeParams({ newMethod, newUri, newBody, newContentType, newAuthorization }: HttpRequest): string {
  const hasHeaders = !isBlank(newContentType) || !isBlank(newAuthorization);
  const parts = [JSON.stringify(newUri ?? '')];
  if (newMethod === 'post' || newMethod === 'put') {
    // A body `{x}` goes in as it is, while `x` becomes `"x"`. The `s` flag lets the braces span
    // several lines.
    if (!isBlank(newBody)) parts.push(/^\{.*\}$/s.test(newBody!) ? newBody! : JSON.stringify(newBody));
    else if (hasHeaders) parts.push('""');
  }
  // `JSON.stringify` leaves out a header that is undefined.
  if (hasHeaders)
    parts.push(JSON.stringify({ headers: { 'Content-Type': newContentType || undefined, Authorization: newAuthorization || undefined } }));
  return `[${parts.join(', ')}]`;
}
