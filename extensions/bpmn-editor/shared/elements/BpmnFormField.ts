export enum FormFieldType {
  Text = 'string',
  Integer = 'long',
  Number = 'number',
  TruthValue = 'boolean',
  Date = 'date',
  Enum = 'enum',
  Header = 'header',
  Paragraph = 'paragraph',
  Confirm = 'confirm',
  Color = 'color',
  DatetimeLocal = 'datetime-local',
  Email = 'email',
  File = 'file',
  Hidden = 'hidden',
  Month = 'month',
  Password = 'password',
  Range = 'range',
  Tel = 'tel',
  Time = 'time',
  Url = 'url',
  Week = 'week',
  Checkbox = 'checkbox',
  Radio = 'radio',
  Select = 'select',
  Textarea = 'textarea',
  Custom = 'custom',
}

/** A field of the form that the engine shows for a user task. */
export interface BpmnFormField {
  id: string;
  label?: string;
  type: FormFieldType;
  defaultValue?: string;
  /** The field's configuration as JSON. */
  customForm?: string;
  /** Null without a configuration, and for one that can't be read. */
  parsedCustomForm: Record<string, unknown> | null;
  /** Only of type "enum". */
  values?: { key?: string; value?: string }[];
}
