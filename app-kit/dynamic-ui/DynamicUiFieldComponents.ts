import { UserTaskFormFieldType as Type } from '../../engine-client/process-model/enumerations';
import type { DynamicUiFormFieldComponent } from './DynamicUiFormField';
import {
  DynamicUiBooleanField,
  DynamicUiCheckboxField,
  DynamicUiEnumField,
  DynamicUiRadioField,
  DynamicUiSelectField,
} from './fields/choiceFields';
import {
  DynamicUiColorField,
  DynamicUiCustomField,
  DynamicUiDateField,
  DynamicUiDateTimeLocalField,
  DynamicUiEmailField,
  DynamicUiFileField,
  DynamicUiLongField,
  DynamicUiMonthField,
  DynamicUiNumberField,
  DynamicUiPasswordField,
  DynamicUiTelField,
  DynamicUiTimeField,
  DynamicUiUrlField,
  DynamicUiWeekField,
} from './fields/inputFields';
import { DynamicUiConfirmField, DynamicUiHeaderField, DynamicUiHiddenField, DynamicUiParagraphField } from './fields/passiveFields';
import { DynamicUiRangeField } from './fields/rangeField';
import { DynamicUiStringField, DynamicUiTextareaField } from './fields/textFields';

/** Draws a field of each type that the engine knows. */
export const DynamicUiFieldComponents: Record<Type, DynamicUiFormFieldComponent> = {
  [Type.boolean]: DynamicUiBooleanField,
  [Type.checkbox]: DynamicUiCheckboxField,
  [Type.color]: DynamicUiColorField,
  [Type.date]: DynamicUiDateField,
  [Type.email]: DynamicUiEmailField,
  [Type.enum]: DynamicUiEnumField,
  [Type.file]: DynamicUiFileField,
  [Type.hidden]: DynamicUiHiddenField,
  [Type.integer]: DynamicUiLongField,
  [Type.datetimeLocal]: DynamicUiDateTimeLocalField,
  [Type.month]: DynamicUiMonthField,
  [Type.number]: DynamicUiNumberField,
  [Type.text]: DynamicUiStringField,
  [Type.paragraph]: DynamicUiParagraphField,
  [Type.password]: DynamicUiPasswordField,
  [Type.radio]: DynamicUiRadioField,
  [Type.range]: DynamicUiRangeField,
  [Type.select]: DynamicUiSelectField,
  [Type.header]: DynamicUiHeaderField,
  [Type.confirm]: DynamicUiConfirmField,
  [Type.tel]: DynamicUiTelField,
  [Type.textarea]: DynamicUiTextareaField,
  [Type.time]: DynamicUiTimeField,
  [Type.url]: DynamicUiUrlField,
  [Type.week]: DynamicUiWeekField,
  [Type.custom]: DynamicUiCustomField,
};
