/*
 * Draws the panes for a data object and for the values that a flow node instance has written.
 * `ofRecord`, `ofInstance` and `textPane` wrap the drawing functions, which take the chosen value
 * from `model.choice` and report a new choice back to it. Within a data object, a value is known
 * by the id of the flow node instance that wrote it, with one reserved id for the initial value.
 */
import { ElementRow } from '../../../components/panes/ElementRow';
import type { DataObjectInstance } from '../../../engine-client/records/DataObjectInstance';
import { getHumanizedDateTime } from '../../engine-core/shared/dateTimes';
import { Field } from '../../engine-core/shared/panes/fields';
import { JumpToSymbolInSolutionLink } from '../../engine-core/shared/panes/JumpToSymbolInSolutionLink';
import { getShortFlowNodeInstanceId } from '../../engine-core/shared/shortIds';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import type { DataObjectRecord } from '../engineAdapter/DebuggerSelectionRecord';
import { FlowNodeInstanceJsonPropertyBlock } from './shared/FlowNodeInstanceJsonPropertyBlock';
import { InstanceSelect } from './shared/InstanceSelect';
import { findCreatingFlowNodeInstance, getWrittenDataObjectValues } from './shared/instanceLookups';
import { FlowNodeInstanceLink } from './shared/links';
import { describeText } from './shared/openableTexts';
import { ofInstance, ofRecord, type PaneContext, type PaneForm, textPane } from './shared/PaneForm';

/** Stands for the writing instance in the record of the value that the diagram gives. */
const initialValueId = 'initial-value';

/** What a process instance keeps in its data objects. */
export const dataObjects = {
  DataObject: ofRecord('DataObject', ({ quarrow, model, processInstance: { processDefinitionId }, record }) => (
    <>
      <Field
        label="Data Object ID"
        value={record.id}
        link={<JumpToSymbolInSolutionLink quarrow={quarrow} definitionId={processDefinitionId} elementId={record.id} />}
      />
      <Field label="Data Object Name" value={record.name} />
      {model.choice.getSelectableDataObjectInstancesByDataObject(record).length === 0 && <p>Data Object does not contain any data.</p>}
    </>
  )),
  DataObjectValues: ofRecord('DataObject', drawValues),
  DataObjectInitialValue: textPane(({ model }) => {
    // Takes the first selected element, so this pane must be drawn while something is selected.
    const record = model.selectedElements[0]!;
    return describeText({ model, record }, 'Initial Value', {
      ownerId: initialValueId,
      fragmentId: `${record.id}-data-object-initial-value`,
    });
  }),
  WrittenDataObjectValues: ofInstance(({ model, instance }) => {
    // Names are looked up here by data object id; without a process model the list is empty and
    // the links show the ids instead.
    const dataObjectReferences = model.processModel?.getAllDataObjectReferences() ?? [];
    return getWrittenDataObjectValues(model, instance).map(({ dataObjectId, flowNodeInstanceId }, index) => (
      <DataObjectInstanceLink
        key={index}
        model={model}
        targetDataObjectInstanceId={flowNodeInstanceId}
        targetDataObjectId={dataObjectId}
        targetDataObjectName={dataObjectReferences.find(({ id }) => id === dataObjectId)?.name}
        sublabel={instance.flowNodeInstanceId}
      />
    ));
  }),
} satisfies Record<string, PaneForm>;

function drawValues(paneContext: PaneContext & { record: DataObjectRecord }) {
  const { model, record } = paneContext;
  const value = model.choice.getSelectedDataObjectInstanceByDataObject(record);
  // A data object without a value draws nothing here; the `DataObject` pane is the one that tells
  // the user it holds no data.
  if (!value) return null;
  const { flowNodeInstanceId, createdAt } = value;
  // The value block and `Creator` both read from this widened context, so they show the same value
  // that the select marks as chosen.
  const context = { ...paneContext, value };
  return (
    <>
      <InstanceSelect
        options={model.choice.getSelectableDataObjectInstancesByDataObject(record).map(({ flowNodeInstanceId: id, createdAt: date }) => ({
          value: id,
          label: id === initialValueId ? 'Initial Value' : getShortFlowNodeInstanceId(id),
          date,
        }))}
        chosenId={flowNodeInstanceId}
        onChoose={(id) => model.choice.selectDataObjectInstance(id)}
      />
      <FlowNodeInstanceJsonPropertyBlock context={context} propertyName="Value" />
      <Field label="Created At" value={getHumanizedDateTime(createdAt)} />
      {flowNodeInstanceId !== initialValueId && <Creator context={context} />}
    </>
  );
}

/** What wrote the value, and by which expression. */
function Creator({ context }: { context: PaneContext & { record: DataObjectRecord; value: DataObjectInstance } }) {
  // `drawValues` leaves this part out for the initial value, whose reserved id belongs to no flow
  // node instance.
  const { model, value } = context;
  const creator = findCreatingFlowNodeInstance(model, value);
  if (!creator) return <Field label="Created by Flow Node Instance" value={value.flowNodeInstanceId} />; // in a run that is not shown
  return (
    <>
      <h3 className="pane__heading">Created by Flow Node Instance</h3>
      <FlowNodeInstanceLink model={model} instance={creator} />
      <FlowNodeInstanceJsonPropertyBlock context={context} propertyName="Data Source Expression" />
    </>
  );
}

/**
 * Names both ends of a written value: the data object to go to, and the instance that picks the
 * value within it.
 */
interface DataObjectLinkProps {
  model: EngineDebuggerDocumentModel;
  /** What wrote the value. */
  targetDataObjectInstanceId: string;
  /**
   * Needed next to the instance id, as one flow node instance can write several data objects.
   */
  targetDataObjectId: string;
  targetDataObjectName?: string;
  sublabel: string;
}

/**
 * An empty or missing name falls back to the data object's id as the label. A click passes both
 * ids to the model's choice, which does the navigating.
 */
function DataObjectInstanceLink({ model, targetDataObjectInstanceId, targetDataObjectId, ...props }: DataObjectLinkProps) {
  return (
    <ElementRow
      label={props.targetDataObjectName || targetDataObjectId}
      sublabel={props.sublabel}
      onClick={() => model.choice.navigateToDataObjectInstance(targetDataObjectInstanceId, targetDataObjectId)}
    />
  );
}
