/*
 * Describes each form field type: its name in the type list, its badge and the controls to draw
 * for it. The table is a Record over all types, so a type without an entry fails the type check.
 * Lookups go through getFieldType, since a stored type may also be a text that the table doesn't
 * know.
 */
import { FormFieldType as Type } from '../../shared/elements/BpmnFormField';
import type { FieldControl } from './fieldControls';

interface FieldType {
  label: string;
  /** Stands for the type in the head of a field. */
  badge: string;
  /** What can be set between the type and the custom properties. */
  controls: FieldControl[];
  /**
   * Adds a warning to the option in the type list; the type can still be chosen and edited.
   */
  isDeprecated?: boolean;
}

/**
 * Shared by several one-line types, so a change here reaches all of them, Email and Password for
 * instance.
 */
const input: FieldControl[] = ['label', 'placeholder', 'defaultValue', 'hint', 'validation'];
/**
 * For the types that ValuePicker has a format for. They have no placeholder control; an empty
 * default value shows that format instead.
 */
const pickedInput: FieldControl[] = ['label', 'pickedValue', 'hint', 'validation'];
/**
 * The items control also makes a field without entries count as incomplete in its header.
 */
const choice: FieldControl[] = ['label', 'items', 'defaultValue', 'hint', 'validation'];

/** In the order in which they are offered. */
export const fieldTypes: Record<Type, FieldType> = {
  [Type.Checkbox]: { label: 'Checkbox', badge: 'ChB', controls: choice },
  [Type.Color]: { label: 'Colorpicker', badge: 'Col', controls: pickedInput },
  [Type.Confirm]: {
    label: 'Confirm (Message & Buttons)',
    badge: 'Con',
    controls: ['label', 'confirmButtonText', 'declineButtonText', 'validation'],
  },
  [Type.Date]: { label: 'Date', badge: 'Da', controls: pickedInput },
  [Type.DatetimeLocal]: { label: 'Datetime Local', badge: 'DaT', controls: pickedInput },
  [Type.Email]: { label: 'Email', badge: 'Em', controls: input },
  [Type.Header]: { label: 'Header', badge: 'He', controls: ['headerText', 'style'] },
  [Type.Hidden]: { label: 'Hidden', badge: 'Hid', controls: ['hiddenValue'] },
  [Type.Number]: {
    label: 'Number',
    badge: 'Num',
    controls: ['label', 'step', 'placeholder', 'defaultValue', 'hint', 'validation'],
  },
  [Type.Integer]: { label: 'Number (Integer)', badge: 'Int', controls: input, isDeprecated: true },
  [Type.Month]: { label: 'Month', badge: 'Mon', controls: pickedInput },
  [Type.Paragraph]: { label: 'Paragraph', badge: 'Pa', controls: ['paragraphText'] },
  [Type.Password]: { label: 'Password', badge: 'PW', controls: input },
  [Type.Radio]: { label: 'Radio', badge: 'Rad', controls: choice },
  [Type.Range]: {
    label: 'Range',
    badge: 'Rng',
    controls: ['label', 'step', 'min', 'max', 'defaultValue', 'hint', 'validation'],
  },
  [Type.Select]: {
    label: 'Select',
    badge: 'Sel',
    controls: ['label', 'items', 'placeholder', 'defaultValue', 'hint', 'validation'],
  },
  [Type.Tel]: { label: 'Telephone Number', badge: 'Tel', controls: input },
  [Type.Text]: {
    label: 'Text',
    badge: 'Txt',
    controls: ['label', 'placeholder', 'defaultValue', 'hint', 'multiline', 'validation'],
  },
  [Type.Textarea]: {
    label: 'Textarea',
    badge: 'TA',
    controls: ['label', 'rows', 'placeholder', 'longDefaultValue', 'hint', 'validation'],
  },
  [Type.Time]: { label: 'Time', badge: 'Ti', controls: pickedInput },
  [Type.Url]: { label: 'URL', badge: 'Url', controls: input },
  [Type.Week]: { label: 'Week', badge: 'We', controls: pickedInput },
  [Type.Enum]: {
    label: 'Select (Enum)',
    badge: 'En',
    controls: ['label', 'displayAs', 'selectPlaceholder', 'enumValues', 'defaultValue', 'hint', 'validation'],
    isDeprecated: true,
  },
  [Type.TruthValue]: {
    label: 'Truth Value (Boolean)',
    badge: 'TrV',
    controls: ['label', 'defaultValue', 'hint', 'validation'],
    isDeprecated: true,
  },
  [Type.File]: { label: 'File', badge: 'Fi', controls: ['label', 'hint', 'multiple', 'validation'] },
  [Type.Custom]: { label: 'Custom', badge: 'Cus', controls: ['label', 'customType', 'defaultValue', 'validation'] },
};

/** Any other text is the type of a form renderer's own field. */
export function getFieldType(type: string | undefined): FieldType {
  // An own key is asked for, since a custom type named "toString" would otherwise find the method
  // that objects inherit.
  if (type && Object.hasOwn(fieldTypes, type)) return fieldTypes[type as Type];
  // A type such as "slider" gets the controls of Custom and the badge "S"; without a type the
  // badge is "Cus". Spreading the text splits it by code points, so an emoji at the start is not
  // cut in half. The result is a copy, so the shared Custom entry keeps its badge.
  return { ...fieldTypes[Type.Custom], badge: type ? [...type][0]!.toUpperCase() : fieldTypes[Type.Custom].badge };
}
