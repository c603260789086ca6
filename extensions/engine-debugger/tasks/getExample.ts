import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import { getCustomProperty } from '../../../engine-client/process-model/parser/convertedElement';

/** What the diagram proposes for a JSON field of a dialog. */
export function getExample(flowNode: FlowNode | undefined, propertyName: string): string {
  return (flowNode && getCustomProperty(flowNode, propertyName)) || '{}';
}
