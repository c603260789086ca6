import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';

/** What the address of a tab says. `instanceId` is that of an execution, or of the one that wrote the value of a data object. */
type TextData = Record<string, string | undefined>;

type Read = (model: EngineDebuggerDocumentModel, data: TextData) => unknown;

const readElement: Read = (model, { elementId = '' }) => model.findElement(elementId);

const contents = {
  element: readElement,
  'element-in-list': (model, data) => [readElement(model, data)],
  'data-object-instance': ({ executions }, { elementId, instanceId }) =>
    executions.dataObjectValues.find((value) => value.dataObjectId === elementId && value.flowNodeInstanceId === instanceId),
  'flow-node-instance': (model, { instanceId }) => model.executions.find(instanceId),
  'token-history': (model, { instanceId = '' }) => model.executions.calculateTokenHistory(instanceId),
  'process-instance'({ executions: { dataObjectValues: dataObjects, flowNodeInstances }, processInstance }) {
    const { xml: _xml, ...instance } = processInstance ?? {};
    return { ...instance, flowNodeInstances, dataObjects };
  },
  xml: ({ processInstance }) => processInstance?.xml,
} satisfies Record<string, Read>;

export type InspectedContent = keyof typeof contents;

/** JSON, or a text as it is. */
export function readInspectedText(model: EngineDebuggerDocumentModel, data: TextData): string {
  const value = contents[(data.content ?? 'element') as InspectedContent](model, data);
  return typeof value === 'string' ? value : (JSON.stringify(value, null, 2) ?? '');
}
