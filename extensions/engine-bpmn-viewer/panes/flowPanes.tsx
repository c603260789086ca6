/*
 * Draws the panes for connections: the outgoing flows of a gateway, sequence flows and data
 * associations. A condition or data source is described by describeText and handed to a text block
 * together with the document it belongs to.
 */
import { fields } from '../../engine-core/shared/panes/fields';
import { TextBlock } from '../../engine-core/shared/panes/TextBlock';
import { drawOutgoingFlows } from '../shared/designedFlowNode';
import { describeText, ofFlowNode, ofRecord } from './PaneForm';

/** How elements are connected. */
export const flowPanes = {
  ExclusiveSplitGateway: ofFlowNode(({ model, definition, flowNode }) => drawOutgoingFlows(model, definition, flowNode)),
  SequenceFlow: ofRecord('SequenceFlow', ({ quarrow, editorDocument, selected }) => {
    const { id, name } = selected;
    // The id is given explicitly because the default uses the name: two flows both named 'Yes'
    // would share 'Yes-Condition'.
    const condition = describeText(selected, 'Condition', { fragmentId: `sequence-flow-${id}-condition` });
    return (
      <>
        {fields({ 'Sequence Flow ID': id, 'Sequence Flow Name': name })}
        <TextBlock quarrow={quarrow} editorDocument={editorDocument} text={condition} size="small" />
      </>
    );
  }),
  DataInputAssociation: ofRecord('DataInputAssociation', ({ selected: { id } }) => fields({ 'Association ID': id })),
  DataOutputAssociation: ofRecord('DataOutputAssociation', ({ quarrow, editorDocument, selected }) => {
    const { id } = selected;
    // Built from the association's id, so the texts of two associations stay distinct.
    const dataSource = describeText(selected, 'Data Source', { fragmentId: `data-output-association-${id}-data-source` });
    return (
      <>
        {fields({ 'Association ID': id })}
        <TextBlock quarrow={quarrow} editorDocument={editorDocument} text={dataSource} size="medium" />
      </>
    );
  }),
};
