import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';

/** By which the address of a tab says what the text is about. */
export interface InspectedIds {
  elementId?: string;
  /** Of an execution, or of the one that wrote the value of a data object. */
  instanceId?: string;
}

type Read = (model: EngineDebuggerDocumentModel, ids: InspectedIds) => unknown;

const readElement: Read = (model, { elementId = '' }) => model.findElement(elementId);

const contents = {
  element: readElement,
  'element-in-list': (model, ids) => [readElement(model, ids)],
  'data-object-instance': ({ dataObjectValues }, { elementId, instanceId }) =>
    dataObjectValues.find((value) => value.dataObjectId === elementId && value.flowNodeInstanceId === instanceId),
  'flow-node-instance': (model, { instanceId }) => model.findExecution(instanceId),
  'token-history': (model, { instanceId = '' }) => model.calculateTokenHistoryForFlowNodeInstance(instanceId),
  'process-instance'({ dataObjectValues: dataObjects, flowNodeInstances, processInstance }) {
    const { xml: _xml, ...instance } = processInstance ?? {};
    return { ...instance, flowNodeInstances, dataObjects };
  },
  xml: ({ processInstance }) => processInstance?.xml,
} satisfies Record<string, Read>;

export type InspectedContent = keyof typeof contents;

/** JSON, or a text as it is. */
export function readInspectedText(model: EngineDebuggerDocumentModel, content: InspectedContent, ids: InspectedIds): string {
  const value = contents[content](model, ids);
  return typeof value === 'string' ? value : (JSON.stringify(value, null, 2) ?? '');
}
