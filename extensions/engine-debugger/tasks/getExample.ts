import type { FlowNode } from '../../../engine-client/process-model/flowNodes';

/** What the diagram proposes for a JSON field of a dialog. */
export function getExample(flowNode: FlowNode | undefined, propertyName: string): string {
  const properties = flowNode?.extensionElements.camundaExtensionProperties ?? [];
  return properties.find(({ name }) => name === propertyName)?.value || '{}';
}
