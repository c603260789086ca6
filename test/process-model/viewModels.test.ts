// biome-ignore-all lint/suspicious/noTemplateCurlyInString: expressions that the engine evaluates
import { expect, test } from 'vitest';
import { FlowNodeViewModelFactory } from '../../engine-client/process-model/view-models/FlowNodeViewModelFactory';
import { node, parseProcess, properties } from './parseDiagram';

/** The JSON that the debugger shows and scripts work with. */
async function viewModelOf(flowNode: string) {
  const { flowNodes } = await parseProcess(flowNode);
  // The round trip through JSON drops fields that are undefined, so the tests see just what a
  // reader of the JSON gets.
  return JSON.parse(JSON.stringify(FlowNodeViewModelFactory.getViewModel(flowNodes[0]!, { processModelId: 'Order' })));
}

test('a timer event shows its timer and nothing that it does not have', async () => {
  const timer = '<bpmn:timerEventDefinition><bpmn:timeDuration>PT5M</bpmn:timeDuration></bpmn:timerEventDefinition>';
  // `toEqual` on the parsed JSON allows no further keys, not even one that is null.
  expect(await viewModelOf(node('intermediateCatchEvent', 'Pause', [], [], timer))).toEqual({
    id: 'Pause',
    customProperties: {},
    processModelId: 'Order',
    flowNodeType: 'bpmn:IntermediateCatchEvent',
    messageChannel: 'internal',
    signalChannel: 'internal',
    timerType: 'timeDuration',
    timerValue: 'PT5M',
  });
  // A start event without a timer does show the field, as null.
  expect(await viewModelOf(node('startEvent', 'Start'))).toMatchObject({ timerType: null });
});

test('properties and form fields keep any name, and the last of one name', async () => {
  // Each text closes the `name` attribute early and adds a `value`: `a" value="1` gives `name="a"
  // value="1"`.
  const values = ['a" value="1', '__proto__" value="2', 'a" value="3'].map((text) => `<camunda:property name="${text}" />`).join('');
  const fields = '<camunda:formField id="f" label="old" /><camunda:formField id="f" label="new" />';
  const extensions = `<camunda:properties>${values}</camunda:properties><camunda:formData>${fields}</camunda:formData>`;
  const { customProperties, formFields } = await viewModelOf(
    node('userTask', 'Ask', [], [], `<bpmn:extensionElements>${extensions}</bpmn:extensionElements>`),
  );
  // `__proto__` has to be a key of its own, which a plain assignment to an ordinary object would
  // not create. `a` keeps its first place but has the last value. The index 1 below shows that the
  // replaced field was counted too.
  expect(Object.entries(customProperties)).toEqual([['a', '3'], ['__proto__', '2']]); // biome-ignore format: pairs
  expect(formFields).toEqual({ f: { id: 'f', label: 'new', index: 1 } });
});

// The parameters are a url, then a body, then options with headers. An object in second place that
// holds only headers is taken for the options, while one with other keys is the body. A body
// object keeps its exact text, since `${...}` makes it invalid JSON, whereas a quoted string is
// unescaped. Broken options cost only the headers.
test.each([
  ['["/orders"]', { url: '/orders' }],
  ['["/orders?fields=id,name", "say \\"hello\\""]', { url: '/orders?fields=id,name', body: 'say "hello"' }],
  [
    '["/orders", {"a": 1, "headers": 2}, {"headers":{"Content-Type":"application/json"}}]',
    { url: '/orders', body: '{"a": 1, "headers": 2}', contentType: 'application/json' },
  ],
  ['["/status", {"headers":{"Authorization":"Bearer ${identity.token}"}}]', { url: '/status', authorization: 'Bearer ${identity.token}' }],
  [
    '["/orders", {"a": ${token.current}}, {"headers":{"Content-Type":"text/plain"}}]',
    { url: '/orders', body: '{"a": ${token.current}}', contentType: 'text/plain' },
  ],
  ['["/orders", "hello", {"headers": broken}]', { url: '/orders', body: 'hello' }],
])('the request of an older HTTP task is read from %s', async (params, request) => {
  // The parameters stand in an attribute with double quotes, so their own quotes have to be
  // escaped.
  const task = node('serviceTask', 'Get', [], [], properties({ method: 'post', params: params.replaceAll('"', '&quot;') }));
  const { url, body, contentType, authorization } = await viewModelOf(task);
  // `toEqual` ignores undefined fields, so a row lists only what its request has.
  expect({ url, body, contentType, authorization }).toEqual(request);
});

test('the properties of a newer HTTP task count alone', async () => {
  // The older `params` are there as well, but `/old` must not be read once a newer property
  // exists.
  const task = properties({ 'quarrow.paramBody': 'b', params: '[&quot;/old&quot;]' });
  expect(await viewModelOf(node('serviceTask', 'Get', [], [], task))).not.toHaveProperty('url');
});
