/*
 * Holds the table of controls from which the body of a form field is put together; fieldTypes
 * picks them by name. Many entries come from the factories text and select, which bind settings to
 * a shared component; the rest are written out where they need a condition or another way to read
 * or store. Values come from the field, largely through readText, and go back through changeField
 * or changeType, so the model stays the store. TextControl alone also remembers what was typed, to
 * show it unchanged.
 */
import { type ComponentType, useRef } from 'react';
import { Checkbox } from '../../../../components/forms/Checkbox';
import { PaneProperty } from '../../../../components/forms/PaneProperty';
import type { SelectOption } from '../../../../components/forms/SelectPaneProperty';
import { OpenInNewTabButton } from '../../../../components/panes/OpenInNewTabButton';
import type { FormFieldChanges } from '../../document/FormFieldChanges';
import type { BpmnFormField } from '../../shared/elements/BpmnFormField';
import { CodeProperty } from '../shared/CodeProperty';
import { getSearchQuery } from '../shared/getSearchQuery';
import { EnumValues, FieldItems } from './fieldItems';
import { changeField, changeType, type FieldProps } from './formFieldChanges';
import { getValueFormat, ValuePicker } from './ValuePicker';

/**
 * Called once per entry when the module loads, which gives each entry one lasting component. Were
 * it called while drawing, React would see a new component type each time and mount the input
 * anew, losing the focus and the typed text.
 */
const text = (settings: TextSettings) => (props: FieldProps) => <TextControl {...props} {...settings} />;
const select = (settings: SelectSettings) => (props: FieldProps) => <SelectControl {...props} {...settings} />;

const labelIfEmpty = ({ label }: BpmnFormField) => label;

/** Each sets one thing of a form field. */
export const fieldControls = {
  label: text({ label: 'Label', member: 'label' }),
  headerText: text({ label: 'Text', member: 'defaultValue', standIn: labelIfEmpty }),
  style: select({ label: 'Style', member: 'style', choices: { heading_1: 'Heading 1', heading_2: 'Heading 2', heading_3: 'Heading 3' } }),
  paragraphText: text({
    label: 'Text',
    member: 'defaultValue',
    standIn: labelIfEmpty,
    fragment: 'bpmn.user-task.form-field.paragraph',
  }),
  customType: (props) => (
    <PaneProperty
      type="text"
      label="Custom Type"
      value={props.field.type}
      searchQuery={getSearchQuery(props.editorDocument)}
      onChange={(type) => changeType(props, type)}
    />
  ),
  displayAs: select({
    label: 'Display As',
    member: 'displayAs',
    choices: { select: 'Dropdown', radio: 'Radio Buttons', checkbox: 'Checkboxes (Multiselect)' },
  }),
  step: text({ label: 'Step', member: 'step', standIn: () => '0', isNumber: true }),
  rows: text({ label: 'Rows', member: 'rows', standIn: () => '4', isNumber: true }),
  items: FieldItems,
  min: text({ label: 'Min', member: 'min', standIn: () => '0', isNumber: true }),
  max: text({ label: 'Max', member: 'max', standIn: () => '100', isNumber: true }),
  placeholder: text({ label: 'Placeholder', member: 'placeholder' }),
  // Shown only while the field is a dropdown; an empty displayAs counts as one, just as
  // SelectControl shows its first choice then.
  selectPlaceholder: (props) =>
    (readText(props.field, 'displayAs') || 'select') === 'select' && <TextControl {...props} label="Placeholder" member="placeholder" />,
  enumValues: EnumValues,
  hiddenValue: text({ label: 'Value', member: 'defaultValue' }),
  defaultValue: text({ label: 'Default Value', member: 'defaultValue' }),
  pickedValue: text({ label: 'Default Value', member: 'defaultValue', Picker: ValuePicker }),
  longDefaultValue: text({ label: 'Default Value', member: 'defaultValue', fragment: 'bpmn.user-task.form-field.textarea' }),
  confirmButtonText: text({ label: 'Confirm Button Text', member: 'confirmButtonText' }),
  declineButtonText: text({ label: 'Decline Button Text', member: 'declineButtonText' }),
  hint: text({ label: 'Hint', member: 'hint' }),
  multiline: (props) => <CheckboxControl {...props} label="Multiline" member="multiline" />,
  multiple: (props) => <CheckboxControl {...props} label="Multiple Files" member="multiple" />,
  validation: (props) => (
    <PaneProperty
      type="text"
      label="Validation"
      value={readText(props.field, 'validation')}
      searchQuery={getSearchQuery(props.editorDocument)}
      onChange={(validation) => changeField(props, { validation })}
    />
  ),
} satisfies Record<string, ComponentType<FieldProps>>;

/**
 * Taken from the table, so a name in fieldTypes that has no control here fails the type check.
 */
export type FieldControl = keyof typeof fieldControls;

interface Setting {
  label: string;
  member: keyof FormFieldChanges;
}

interface TextSettings extends Setting {
  /** Shown while nothing is stored. */
  standIn?(field: BpmnFormField): string | undefined;
  isNumber?: boolean;
  /** Edits the text in a tab of its own, too; here it has several lines. */
  fragment?: string;
  Picker?: ComponentType<FieldProps>;
}

function TextControl({ label, member, standIn, isNumber, fragment, Picker, ...props }: FieldProps & TextSettings) {
  const { quarrow, editorDocument, element, field } = props;
  const typed = useRef<string>(null); // no state: the next draw is the one that knows what was stored for it
  const stored = readText(field, member);
  // With isNumber, typing "1." stores the number 1. The next draw converts the typed text again,
  // finds "1" equal to the stored "1" and goes on showing "1.". If an undo brings back another
  // value, the two differ and the stored one is shown. Empty text becomes 0, which counts as '' in
  // this comparison.
  const store = isNumber ? toNumberIfPossible : String;
  // what was only stored in another form, such as "1." on the way to "1.5", stays as it was typed
  const isTyped = typed.current !== null && String(store(typed.current) || '') === stored;
  return (
    <CodeProperty
      quarrow={quarrow}
      editorDocument={editorDocument}
      label={label}
      value={isTyped ? typed.current! : stored || standIn?.(field)}
      placeholder={standIn?.(field) ?? (Picker && getValueFormat(field.type))}
      size={fragment ? 'medium' : undefined}
      onChange={(text) => {
        // Set before the change, since the draw that follows it compares this text with what was
        // stored.
        typed.current = text;
        changeField(props, { [member]: store(text) });
      }}
      buttons={
        <>
          {fragment && (
            <OpenInNewTabButton
              quarrow={quarrow}
              type={fragment}
              parentUri={editorDocument.uri}
              fragmentId={element.id}
              additionalData={{ formFieldId: field.id }}
            />
          )}
          {Picker && <Picker {...props} />}
        </>
      }
    />
  );
}

interface SelectSettings extends Setting {
  /** Labels by value; the first is shown while nothing is stored. */
  choices: Record<string, string>;
}

function SelectControl({ label, member, choices, ...props }: FieldProps & SelectSettings) {
  const options = Object.entries(choices).map(([value, label]): SelectOption => ({ value, label }));
  // A stored value that is not among the choices selects no option instead of passing for the
  // first one.
  const stored = readText(props.field, member);
  return (
    <PaneProperty
      type="select"
      label={label}
      options={options}
      value={stored ? options.find(({ value }) => value === stored) : options[0]}
      onChange={(option) => changeField(props, { [member]: (option as SelectOption).value })}
    />
  );
}

/**
 * The change hands over a boolean; readText makes text of it, so true and 'true' both draw a
 * checked box.
 */
function CheckboxControl({ label, member, ...props }: FieldProps & Setting) {
  return (
    <div className="form-group">
      <Checkbox
        quarrow={props.quarrow}
        label={label}
        checked={readText(props.field, member) === 'true'}
        onChange={({ currentTarget }) => changeField(props, { [member]: currentTarget.checked })}
      />
    </div>
  );
}

/**
 * Label and default value lie on the field itself, the other members in its parsed custom form.
 * Numbers and booleans become text, so 0 gives '0' and false gives 'false'; objects and undefined
 * give ''.
 */
function readText(field: BpmnFormField, member: Setting['member']): string {
  const value = member === 'label' || member === 'defaultValue' ? field[member] : field.parsedCustomForm?.[member];
  return ['string', 'number', 'boolean'].includes(typeof value) ? String(value) : '';
}

/** Leaves expressions as they are. */
function toNumberIfPossible(text: string): number | string {
  // '2.50' gives 2.5, while '${max}' gives NaN and is kept as text. An empty text gives 0, and
  // 'Infinity' stays text since it is not finite.
  const number = Number(text);
  return Number.isFinite(number) ? number : text;
}
