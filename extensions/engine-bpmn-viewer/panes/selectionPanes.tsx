/*
 * Draws the panes that depend on the selection as such and not on a particular kind of task or
 * event: ids and names, custom properties, and the list shown for several elements. The forms for
 * one element are wrapped by ofRecord or ofFlowNode, which hand them the selected record or the
 * flow node. The list reads the model itself, because it has no single element to start from.
 */
import './selectionPanes.css';
import { PaneProperty } from '../../../components/forms/PaneProperty';
import { ElementRow } from '../../../components/panes/ElementRow';
import type { FlowNodeFields } from '../../engine-core/shared/panes/FlowNodeFields';
import { Field, fields } from '../../engine-core/shared/panes/fields';
import { KindIcon } from '../../engine-core/shared/panes/flowLinks';
import { JumpToSymbolInSolutionLink } from '../../engine-core/shared/panes/JumpToSymbolInSolutionLink';
import type { SelectedElementRecord } from '../document/SelectedElementRecord';
import { ofFlowNode, ofRecord, type PaneForm } from './PaneForm';

/**
 * Searched from top to bottom, and the first definition that is set gives the name. The order
 * therefore decides for a flow node with more than one: with both a message and a timer definition
 * it is called 'Message Event'.
 */
const eventNames: [definition: keyof FlowNodeFields, name: string][] = [
  ['errorEventDefinition', 'Error Event'],
  ['linkEventDefinition', 'Link Event'],
  ['messageEventDefinition', 'Message Event'],
  ['signalEventDefinition', 'Signal Event'],
  ['terminateEventDefinition', 'Termination Event'],
  ['timerEventDefinition', 'Timer Event'],
  ['escalationEventDefinition', 'Escalation Event'],
];

/** What every selected element has. */
export const selectionPanes = {
  GenericProperties: ofRecord('Generic', ({ selected: { id, name } }) => fields({ 'Element ID': id, 'Element Name': name })),
  FlowNodeInfo: ofFlowNode(({ quarrow, definition, selected, flowNode }) => {
    const { id, name, shapeType } = selected;
    // A flow node with none of the listed definitions, such as a plain task, gets 'None'.
    const eventName = eventNames.find(([eventDefinition]) => flowNode[eventDefinition])?.[1] ?? 'None';
    // The shape type loses its prefix, so 'bpmn:UserTask' reads 'UserTask'. The event type is
    // added only if the record has a flowNodeModel; spreading undefined adds no field.
    return (
      <>
        <Field
          label="Flow Node ID"
          link={<JumpToSymbolInSolutionLink quarrow={quarrow} definitionId={definition.id} elementId={id} />}
          value={id}
        />
        {fields({
          'Flow Node Name': name,
          'Flow Node Type': shapeType.replace('bpmn:', ''),
          ...(selected.flowNodeModel && { 'Event Type': eventName }),
        })}
      </>
    );
  }),
  CustomProperties: ofFlowNode(({ flowNode }) => {
    // Missing extension elements and an empty list are treated alike and end in 'None'.
    const properties = flowNode.extensionElements?.camundaExtensionProperties ?? [];
    if (properties.length === 0) return <p>None</p>;
    // Keys and html ids are built from the index, since names may repeat: the first property
    // yields custom-property-0-name and custom-property-0-value. The field of the value is
    // labelled with the property's own name.
    return properties.map(({ name, value }, index) => (
      <div key={index} className="deployed-property">
        {[
          { part: 'name', label: 'Name', text: name },
          { part: 'value', label: name, text: value },
        ].map(({ part, label, text }) => (
          <PaneProperty
            key={part}
            type="text"
            className=""
            htmlId={`custom-property-${index}-${part}`}
            value={text}
            disabled
            htmlAttributes={{ 'aria-label': label }}
          />
        ))}
      </div>
    ));
  }),
  MultipleSelections: {
    draw: ({ model }) =>
      model.selectedElements.map((selected) => (
        <ElementRow
          key={selected.id}
          icon={<KindIcon type={selected.shapeType} eventType={getEventType(selected)} />}
          label={selected.id}
          sublabel={selected.name}
          onClick={() => model.selectElement(selected.id)}
        />
      )),
  } satisfies PaneForm,
};

/**
 * Elements other than flow nodes, and flow nodes without a model, have no event type. It may stand
 * below the forms because they call it only when they draw.
 */
const getEventType = (selected: SelectedElementRecord) =>
  selected.type === 'FlowNode' ? (selected.flowNodeModel as FlowNodeFields | undefined)?.eventType : undefined;
