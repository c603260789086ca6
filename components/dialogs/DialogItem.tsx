/*
 * Maps each item of a dialog's content to what draws it. Texts and dividers need only their own
 * item, while fields also get what they need of the shared content, validation errors and focus
 * rule. User choices leave in two ways from here: a top-level select is given onSelect to report
 * its value, and a response link answers the dialog through respond.
 */
import type { ReactNode } from 'react';
import { useState } from 'react';
import type { DialogContentObject, DialogSelect, DialogTextInput, DialogValidationResult } from '../../workbench/dialogs/DialogOptions';
import type { IconComponent } from '../../workbench/icons/IconMediator';
import { Checkbox } from '../forms/Checkbox';
import { Markdown } from '../Markdown';
import { CodeItem, DiffItem } from './CodeItem';
import { SelectItem } from './SelectItem';
import { TextInputItem } from './TextInputItem';
import { useDerivedText } from './useDerivedText';

export type ValidationErrorList = Extract<DialogValidationResult, { closeDialog: false }>['validationErrors'];

/** What the fields of a dialog get besides their own item. */
export interface FieldProps {
  /** All items: some texts are calculated from them. */
  content: DialogContentObject[];
  /**
   * Holds the errors of the whole dialog; DialogField picks out those whose contentId is its own
   * id.
   */
  errors: ValidationErrorList;
  noFocus: boolean;
}

interface Props extends FieldProps {
  item: DialogContentObject;
  Icon: IconComponent;
  respond(response: string): void;
  onSelect(value: string): void;
}

/**
 * `field` gathers the remaining props, which are those of FieldProps, so a new member there
 * reaches every component that gets the spread without a change here.
 */
export function DialogItem({ item, Icon, respond, onSelect, ...field }: Props): ReactNode {
  switch (item.type) {
    case 'text':
      return <p>{item.text}</p>;
    case 'markdown':
      return <Markdown className="dialog-markdown" text={item.text} />;
    case 'section':
      return <div className="modal__section">{item.text}</div>;
    case 'divider':
      return <div className="modal__divider" />;
    case 'checkbox':
      return <CheckboxItem {...item} />;
    case 'select':
      return <SelectItem item={item} errors={field.errors} onSelect={onSelect} />;
    case 'text_input':
      return <TextInputItem item={item} {...field} />;
    case 'row':
      return (
        <div className="modal__row">
          {item.fields.map((part, index) => (
            <RowField key={index} item={part} {...field} />
          ))}
        </div>
      );
    case 'json':
      return <CodeItem item={item} {...field} />;
    case 'diff':
      return <DiffItem item={item} {...field} />;
    case 'markdown_container':
      return <MarkdownContainer item={item} content={field.content} />;
    // The type `button` keeps a click from submitting the surrounding form. The response need not
    // belong to one of the dialog's actions: DialogRenderer then answers with it as not cancelled.
    case 'response_link':
      return (
        <button type="button" className="response-link" onClick={() => respond(item.response)}>
          {item.icon && (
            <span className="response-link__icon">
              <Icon id={item.icon} />
            </span>
          )}
          <span className="response-link__label">{item.label}</span>
          {item.sublabel && <span className="response-link__sublabel">{item.sublabel}</span>}
        </button>
      );
    // Fails while rendering, with the item in the message, so that an unknown type from untyped
    // options is not silently left out.
    default:
      throw new Error(`Unexpected error: content type could not be rendered: ${JSON.stringify(item, null, 2)}`);
  }
}

/** Only these two kinds stand side by side. */
function RowField({ item, ...field }: FieldProps & { item: DialogSelect | DialogTextInput }) {
  if (item.type === 'text_input') return <TextInputItem item={item} {...field} />;
  // A select in a row gets no onSelect, so its choice is not written back into the content. Any
  // other kind draws nothing here, where DialogItem would throw.
  return item.type === 'select' ? <SelectItem item={item} errors={field.errors} /> : null;
}

function CheckboxItem({ id, label, checked = false }: Extract<DialogContentObject, { type: 'checkbox' }>) {
  // `checked` is only the starting value: a later item with another value does not move a box that
  // is already mounted.
  const [isChecked, setChecked] = useState(checked);
  return (
    <div className="form-group">
      <Checkbox htmlId={id} label={label} checked={isChecked} onChange={(event) => setChecked(event.currentTarget.checked)} />
    </div>
  );
}

function MarkdownContainer({
  item,
  content,
}: {
  item: Extract<DialogContentObject, { type: 'markdown_container' }>;
  content: DialogContentObject[];
}) {
  // Only the text is taken from the result, as this container displays it and offers no editing.
  const [text] = useDerivedText(item.text, content);
  return <Markdown className={`dialog-markdown-container pane__textarea--${item.size ?? 'medium'}`} text={text} />;
}
