/*
 * Draws the panes for selections other than flow nodes and data objects: several elements at once,
 * generic elements, sequence flows and data associations. For a single element, ofRecord passes on
 * the first selected record, typed by its kind. Connections carry a diagram part and, if they
 * belong to the executed process, a model part; without the latter a short notice appears. Their
 * two ends are drawn by End, whose links lead to the connected elements.
 */
import { ElementRow } from '../../../components/panes/ElementRow';
import type { DataObjectReference, DataStoreReference } from '../../../engine-client/process-model/elements';
import type { FlowNodeFields } from '../../engine-core/shared/panes/FlowNodeFields';
import { Field, fields } from '../../engine-core/shared/panes/fields';
import { KindIcon } from '../../engine-core/shared/panes/flowLinks';
import { TextBlock } from '../../engine-core/shared/panes/TextBlock';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import type { DebuggerSelectionRecord } from '../engineAdapter/DebuggerSelectionRecord';
import { PlainSequenceFlowLink } from './shared/links';
import { describeText } from './shared/openableTexts';
import { ofRecord, type PaneForm } from './shared/PaneForm';
import type { ElementContext, ElementTextName } from './shared/texts';

/** What is selected beside flow nodes and data objects. */
export const selection = {
  MultipleSelections: {
    // Turns a multiple selection into a list of rows, from which a single element can be picked.
    draw: ({ model }) => model.selectedElements.map((element) => <SelectedElementLink key={element.id} model={model} element={element} />),
  },
  GenericProperties: ofRecord('Generic', ({ record: { id, name } }) => fields({ 'Element ID': id, 'Element Name': name })),
  SequenceFlow: ofRecord('SequenceFlow', ({ record, model, ...context }) => {
    // A flow can be drawn in the diagram without being in the process model. The notice then
    // replaces the condition, but both ends are still shown, as they come from the record and not
    // from sequenceFlowModel.
    const { id, name, sequenceFlowModel, sourceFlowNode, targetFlowNode } = record;
    return (
      <>
        {fields({ 'Sequence Flow ID': id, 'Sequence Flow Name': name })}
        {!sequenceFlowModel && <p>This Flow is not part of the executed process.</p>}
        {sequenceFlowModel?.conditionExpression && (
          <TextBlock {...context} size="small" text={describeDiagramText({ model, record }, 'Condition')} />
        )}
        <End title="Source Flow Node" model={model} element={sourceFlowNode} />
        <End title="Target Flow Node" model={model} element={targetFlowNode} />
      </>
    );
  }),
  DataInputAssociation: ofRecord('DataInputAssociation', ({ record: { id, associationModel, source, target }, model }) => (
    <>
      <Field label="Association ID" value={id} />
      {associationModel ? (
        <>
          <End title={`Source ${getDataKind(model, source)}`} model={model} element={asDataObject(source)} />
          <End title="Target Flow Node" model={model} element={target} />
        </>
      ) : (
        unknownAssociation
      )}
    </>
  )),
  DataOutputAssociation: ofRecord('DataOutputAssociation', ({ record, model, ...context }) => {
    // Without an associationModel just the ID and the notice appear, in contrast to sequence
    // flows, which keep their ends. The source is a flow node here and the target a data element,
    // the reverse of an input association.
    const { id, associationModel, source, target } = record;
    return (
      <>
        <Field label="Association ID" value={id} />
        {associationModel ? (
          <>
            <TextBlock
              {...context}
              size="medium"
              text={describeDiagramText({ model, record }, 'Data Source')}
              helpId="bpmn/properties/data_output_association_data_source"
            />
            <End title="Source Flow Node" model={model} element={source} />
            <End title={`Target ${getDataKind(model, target)}`} model={model} element={asDataObject(target)} />
          </>
        ) : (
          unknownAssociation
        )}
      </>
    );
  }),
} satisfies Record<string, PaneForm>;

/**
 * Declared after the table that uses it, which works because the draw functions read it when a
 * pane is drawn, after the module has been evaluated.
 */
const unknownAssociation = <p>This Association is not part of the executed process.</p>;

const describeDiagramText = (context: ElementContext, propertyName: ElementTextName) =>
  describeText(context, propertyName, { fragmentId: `data-output-association-${context.record.id}-data-source` });

type DataElement = DataObjectReference | DataStoreReference;

/**
 * Tells the two kinds apart by ID, not by a type on the element: an ID listed among the
 * dataStoreReferences means Data Store. Anything else counts as Data Object, including a missing
 * element or a missing process model.
 */
function getDataKind({ processModel }: EngineDebuggerDocumentModel, element?: DataElement): string {
  // Embedded sub-processes hold data store references of their own, so searching the process alone
  // would label those stores as Data Object.
  const containers = processModel ? [processModel, ...processModel.getAllEmbeddedSubProcesses()] : [];
  const isDataStore = containers.some(({ dataStoreReferences }) => dataStoreReferences.some(({ id }) => id === element?.id));
  return isDataStore ? 'Data Store' : 'Data Object';
}

/**
 * Makes a copy with the bpmnType that the link gets for both kinds, data stores included; the
 * heading from getDataKind still names the real kind. The element passed in is not changed, and
 * undefined stays undefined.
 */
const asDataObject = (element?: DataElement) => element && { ...element, bpmnType: 'bpmn:DataObjectReference' as const };

interface EndProps {
  title: string;
  model: EngineDebuggerDocumentModel;
  /**
   * Taken from the link's own props, so that a change of its target type is checked here as well.
   */
  element?: Parameters<typeof PlainSequenceFlowLink>[0]['target'];
}

/** One end of a connection. */
function End({ title, model, element }: EndProps) {
  // An unconnected end is left out together with its heading.
  if (!element) return null;
  return (
    <>
      <h3 className="pane__heading">{title}</h3>
      <PlainSequenceFlowLink model={model} target={element} />
    </>
  );
}

/**
 * A click selects this one element in the model by its ID.
 */
function SelectedElementLink({ model, element }: { model: EngineDebuggerDocumentModel; element: DebuggerSelectionRecord }) {
  const { id, name, shapeType } = element;
  // Flow node kinds differ in their fields. The wider Partial type allows eventType to be read
  // from a kind that lacks it, giving undefined, as for elements that are not flow nodes.
  const flowNode: Partial<FlowNodeFields> | undefined = element.type === 'FlowNode' ? element.flowNodeModel : undefined;
  return (
    <ElementRow
      icon={<KindIcon type={shapeType} eventType={flowNode?.eventType} />}
      label={id}
      sublabel={name}
      onClick={() => model.selectElement(id)}
    />
  );
}
