/*
 * Draws the fields in which the user picks from given choices: a single box, a group of boxes or
 * radio buttons, or a drop-down list. The exported fields turn the entries of the custom form, or
 * the enum values, into choices and hand them to a shared group or list. The start value is set
 * only as a default, so from then on the controls themselves hold what is picked.
 */
import { type DynamicUiFormField, type DynamicUiFormFieldProps, getStartText, parseCustomForm, toText } from '../DynamicUiFormField';
import { getFieldAttributes, Hint, LabeledField } from './LabeledField';

interface Choice {
  key: string;
  label: string;
}

interface ChoiceProps extends DynamicUiFormFieldProps {
  choices: Choice[];
  /** Of the attribute that tells the kind of field. */
  fieldType: string;
}

export function DynamicUiBooleanField({ formField, state }: DynamicUiFormFieldProps) {
  // Without a state the default decides, and only the text "true" ticks the box. With a state, any
  // text but "" and "false" does, since a ticked box without a value of its own is read from the
  // form as "on".
  const isTicked = (state ?? null) === null ? toText(formField.defaultValue) === 'true' : !['', 'false'].includes(toText(state));
  return (
    <div className="app-sdk-form-field">
      <label className="app-sdk-choice">
        <input {...getFieldAttributes(formField, 'boolean')} type="checkbox" name={formField.id} defaultChecked={isTicked} />
        {toText(formField.label)}
      </label>
      <Hint formField={formField} />
    </div>
  );
}

export const DynamicUiCheckboxField = (props: DynamicUiFormFieldProps) => (
  <CheckboxGroup {...props} choices={readEntries(props.formField)} fieldType="checkbox" />
);
export const DynamicUiRadioField = (props: DynamicUiFormFieldProps) => (
  <RadioGroup {...props} choices={readEntries(props.formField)} fieldType="radio" />
);
export const DynamicUiSelectField = (props: DynamicUiFormFieldProps) => (
  <Select {...props} choices={readEntries(props.formField)} fieldType="select" />
);

export function DynamicUiEnumField(props: DynamicUiFormFieldProps) {
  const { customForm, enumValues = [] } = props.formField;
  const displayAs = parseCustomForm(customForm)?.displayAs;
  // Any other setting, or none, gives the drop-down list.
  const Field = displayAs === 'checkbox' ? CheckboxGroup : displayAs === 'radio' ? RadioGroup : Select;
  return <Field {...props} choices={enumValues.map(({ id, name }) => createChoice(id, name))} fieldType="enum" />;
}

function readEntries({ customForm }: DynamicUiFormField): Choice[] {
  const entries = parseCustomForm(customForm)?.entries;
  // Entries that are not an array give a field without choices, and a null among them does not
  // throw.
  return Array.isArray(entries) ? entries.map((entry) => createChoice(entry?.key, entry?.value)) : [];
}

const createChoice = (key: unknown, label: unknown): Choice => ({ key: toText(key), label: toText(label) || toText(key) });

function CheckboxGroup(props: ChoiceProps) {
  const { state } = props;
  const text = getStartText(props);
  // a key may hold a comma itself
  const isOneKey = props.choices.some(({ key }) => key === text);
  // A state with several keys comes as an array and is taken as it is. Otherwise the text "a,b"
  // ticks one box if "a,b" is itself a key, and the boxes "a" and "b" if not.
  const ticked =
    Array.isArray(state) && state.length > 0 ? state.map(toText) : isOneKey ? [text] : text.split(',').map((key) => key.trim());
  return <ChoiceGroup {...props} type="checkbox" chosen={ticked} />;
}

const RadioGroup = (props: ChoiceProps) => <ChoiceGroup {...props} type="radio" chosen={[getStartText(props)]} />;

/**
 * All inputs share the field's id as their name: radio buttons exclude one another by it, and
 * several ticked boxes come out of the form data under one name.
 */
function ChoiceGroup({ formField, choices, fieldType, type, chosen }: ChoiceProps & { type: 'checkbox' | 'radio'; chosen: string[] }) {
  return (
    <fieldset {...getFieldAttributes(formField, fieldType)} data-type={type} className="app-sdk-form-field">
      <legend className="app-sdk-form-field__label">{toText(formField.label)}</legend>
      {choices.map(({ key, label }) => (
        <label key={key} className="app-sdk-choice">
          <input type={type} id={key} name={formField.id} value={key} defaultChecked={chosen.includes(key)} />
          {label}
        </label>
      ))}
      <Hint formField={formField} />
    </fieldset>
  );
}

function Select({ formField, state, choices, fieldType }: ChoiceProps) {
  const start = getStartText({ formField, state });
  // A start value that is not among the choices counts as none; the empty option is then selected
  // and bears the placeholder.
  const chosen = choices.some(({ key }) => key === start) ? start : '';
  return (
    <LabeledField formField={formField}>
      <select
        {...getFieldAttributes(formField, fieldType)}
        name={formField.id}
        className="app-sdk-input"
        defaultValue={chosen}
        data-value={chosen}
        onChange={({ currentTarget }) => {
          // The list is uncontrolled, so a change does not draw it again and the attribute must be
          // kept in step by hand.
          currentTarget.dataset.value = currentTarget.value;
        }}
      >
        <option value="">{chosen ? '' : toText(parseCustomForm(formField.customForm)?.placeholder)}</option>
        {choices.map(({ key, label }) => (
          <option key={key} value={key}>
            {label}
          </option>
        ))}
      </select>
    </LabeledField>
  );
}
