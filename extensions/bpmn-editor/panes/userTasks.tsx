/*
 * Supplies the forms for user tasks: a help sentence, an editor for the assignees, and the choice
 * between a dynamic and a custom form. The last two read custom properties of the element and
 * write through `model.elements`. The choice of display is not stored as such: it follows from
 * whether a form property exists, so choosing adds or deletes that property, and the name field
 * edits its value.
 */
import { PaneProperty } from '../../../components/forms/PaneProperty';
import type { SelectOption } from '../../../components/forms/SelectPaneProperty';
import { CodeProperty } from './shared/CodeProperty';
import { getCustomProperty } from './shared/getCustomProperty';
import { HelpSentence } from './shared/HelpSentence';
import { LowCodeButton } from './shared/LowCodeButton';
import type { PaneFormProps, PaneForms } from './shared/PaneForm';

const assignees = 'engine.assignUserIds';
/** Both name the application that shows the task; the second is only found in older diagrams. */
const formProperties = ['customForm', 'preferredControl'];

export const forms = {
  PropertiesUserTask: (props) => <HelpSentence {...props}>A user task represents work that needs to be performed by a human.</HelpSentence>,
  PropertiesUserTaskFormDisplay: FormDisplay,
  // `model` and `element` are taken out here, and the other pane props go on to the code field.
  // The text is trimmed before it is stored.
  PropertiesUserTaskAssignees: ({ model, element, ...props }) => (
    <CodeProperty
      {...props}
      size="medium"
      isExpression
      value={getCustomProperty(element, assignees)}
      onChange={(text) => model.elements.setCustomProperty(element.id, assignees, text.trim())}
    />
  ),
} satisfies PaneForms;

/**
 * The order counts: `FormDisplay` picks the selected option by index, 0 without a form property
 * and 1 with one.
 */
const displays: SelectOption[] = [
  { label: 'Dynamic Form', value: 'DynamicForm' },
  { label: 'Custom Form', value: 'CustomForm' },
];

function FormDisplay({ quarrow, editorDocument, model, element, paneTitle }: PaneFormProps) {
  const { elements } = model;
  const Icon = quarrow.icons.getComponent();
  // Asks whether the property exists, not whether it has a value, because `getCustomProperty`
  // gives an empty text in both cases. A custom form without a name thus still shows its name
  // field. Where both properties stand, `customForm` is found first.
  const property = formProperties.find((name) => element.customProperties?.some((other) => other.name === name));
  const formName = property ? getCustomProperty(element, property) : '';
  // Choosing what is already shown changes nothing: a property is deleted only if one was found
  // and added only if none was.
  const choose = ({ value }: SelectOption) => {
    if (value === 'DynamicForm' && property) elements.deleteCustomFormProperty(element.id, property);
    if (value === 'CustomForm' && !property) elements.addCustomProperty(element.id, 'customForm');
  };
  const rename = (text: string) => {
    // The value is set by position, so the index is looked up at the moment of the edit. Without a
    // list or a match it is -1, and nothing is written.
    const index = elements.getCustomProperties(element.id)?.findIndex(({ name }) => name === property) ?? -1;
    if (index >= 0) elements.setCustomPropertyValue(element.id, index, text);
  };
  return (
    <>
      <PaneProperty
        key={property === 'preferredControl' ? property : ''} // where both stand, removing one leaves the other, and the choice shows it
        type="select"
        ariaLabel={paneTitle}
        options={displays}
        value={displays[property ? 1 : 0]}
        formatOptionLabel={({ value, label }) => (
          <>
            <Icon id={`bpmn/element/UserTask/${value}`} /> {label}
          </>
        )}
        onChange={(option) => choose(option as SelectOption)}
      />
      {property && (
        <CodeProperty
          quarrow={quarrow}
          editorDocument={editorDocument}
          label="Custom Form"
          value={formName}
          onChange={rename}
          buttons={
            <LowCodeButton quarrow={quarrow} model={model} title="Add Custom Form" command="lowcode.addCustomForm" name={formName} />
          }
        />
      )}
    </>
  );
}
