import { fields } from '../../engine-core/shared/panes/fields';
import { ConditionalSequenceFlowLink, DefaultSequenceFlowLink } from '../../engine-core/shared/panes/flowLinks';
import { TextBlock } from '../../engine-core/shared/panes/TextBlock';
import { describeText, ofFlowNode, ofRecord } from './PaneForm';

/** How elements are connected. */
export const flowPanes = {
  ExclusiveSplitGateway: ofFlowNode(({ model, definition, flowNode: { defaultOutgoingSequenceFlowId, outgoing = [] } }) => {
    const flows = definition.getAllSequenceFlows();
    const flowNodes = definition.getAllFlowNodes();
    return outgoing.map((flowId) => {
      const flow = flows.find(({ id }) => id === flowId);
      const target = flowNodes.find(({ id }) => id === flow?.targetRef);
      if (!flow || !target) return null; // the engine runs no such way either
      const FlowLink = flowId === defaultOutgoingSequenceFlowId ? DefaultSequenceFlowLink : ConditionalSequenceFlowLink;
      return <FlowLink key={flowId} model={model} flow={flow} target={target} />;
    });
  }),
  SequenceFlow: ofRecord('SequenceFlow', ({ quarrow, editorDocument, selected }) => {
    const { id, name, sequenceFlowModel } = selected;
    const condition = describeText(selected, 'Condition', sequenceFlowModel?.conditionExpression?.expression, {
      fragmentId: `sequence-flow-${id}-condition`,
    });
    return (
      <>
        {fields({ 'Sequence Flow ID': id, 'Sequence Flow Name': name })}
        <TextBlock quarrow={quarrow} editorDocument={editorDocument} text={condition} size="small" />
      </>
    );
  }),
  DataInputAssociation: ofRecord('DataInputAssociation', ({ selected: { id } }) => fields({ 'Association ID': id })),
  DataOutputAssociation: ofRecord('DataOutputAssociation', ({ quarrow, editorDocument, selected }) => {
    const { id, associationModel } = selected;
    const dataSource = describeText(selected, 'Data Source', associationModel?.dataSource, {
      fragmentId: `data-output-association-${id}-data-source`,
    });
    return (
      <>
        {fields({ 'Association ID': id })}
        <TextBlock quarrow={quarrow} editorDocument={editorDocument} text={dataSource} size="medium" />
      </>
    );
  }),
};
