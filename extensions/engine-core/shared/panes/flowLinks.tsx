/*
 * Draws sequence flows as rows, each standing for one flow but labelled with the name of the node
 * it leads to, or with that node's id when the name is empty. A click on a row selects the target
 * through the model, and the icon of a default flow selects the flow.
 */
import { ElementRow } from '../../../../components/panes/ElementRow';
import type { SequenceFlow } from '../../../../engine-client/process-model/elements';
import type { FlowNode } from '../../../../engine-client/process-model/flowNodes';
import { getBpmnIconClassName } from '../../../bpmn-editor/shared/getBpmnIconClassName';

export const KindIcon = ({ type, eventType }: { type?: string; eventType?: string }) => (
  <i className={`pane-item__options-icon ${getBpmnIconClassName(type ?? '', eventType)}`} />
);

interface FlowLinkProps {
  model: { selectElement(elementId: string): void };
  flow: SequenceFlow;
  target: FlowNode;
}

/** Its icon leads to the flow itself, where nothing else would. */
export function DefaultSequenceFlowLink({ model, flow, target: { id, name, bpmnType } }: FlowLinkProps) {
  return (
    <ElementRow
      icon={<KindIcon type={bpmnType} />}
      iconButton={{ label: 'Select flow', onClick: () => model.selectElement(flow.id) }}
      label={name || id}
      sublabel="Default Flow"
      onClick={() => model.selectElement(id)}
    />
  );
}

/**
 * A condition of blanks counts as missing: it trims to nothing and brings up the warning, while
 * `amount > 5` appears as the sublabel without one.
 */
export function ConditionalSequenceFlowLink({ model, flow, target: { id, name, bpmnType } }: FlowLinkProps) {
  const condition = flow.conditionExpression?.expression;
  return (
    <ElementRow
      icon={
        <>
          {!condition?.trim() && (
            <i className="far fa-exclamation-triangle pane-item__options-icon--warning" role="img" title="Missing condition" />
          )}
          <KindIcon type={bpmnType} />
        </>
      }
      label={name || id}
      sublabel={condition}
      onClick={() => model.selectElement(id)}
    />
  );
}
