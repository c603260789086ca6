/*
 * Lays a clickable button over a flow node and colours a span inside it by the state of the node.
 */
import { joinClassNames } from '../joinClassNames';
import type { ExecutedFlowNode } from './ExecutedFlowNode';
import { warnDeprecatedComponent } from './warnDeprecatedComponent';

interface Props {
  flowNode: ExecutedFlowNode;
  width: number;
  height: number;
  onClick(): void;
}

/** Covers a flow node with the colour of its state. */
export function FlowNodeColorArea({ flowNode, width, height, onClick }: Props) {
  warnDeprecatedComponent('FlowNodeColorArea');
  // Only the coloured span of a gateway shrinks, not the button: at 50 by 50 the span measures 35
  // by 35, while the whole 50 by 50 takes clicks.
  const size = flowNode.IsGateway ? { width: width * 0.7, height: height * 0.7 } : { width, height };
  // The test for a gateway comes first; a node that is neither gateway nor event gets no shape
  // class.
  const shape = flowNode.IsGateway
    ? 'bpmn-element-overlay-backdrop--gateway'
    : flowNode.IsEvent && 'bpmn-element-overlay-backdrop--rounded';
  return (
    <button type="button" className="bpmn-element-overlay-backdrop cursor-pointer" style={{ width, height }} onClick={onClick}>
      <span className={joinClassNames(`flow-node-${flowNode.State}-state-overlay`, shape)} style={size} />
    </button>
  );
}
