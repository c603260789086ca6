/*
 * Draws the parts of a form that the user cannot fill in: a hidden value, a heading, a paragraph
 * of Markdown and the text of a confirmation. The hidden one is a named control, so its default
 * goes into the form's data; the others just show text.
 */
import { useLayoutEffect, useRef } from 'react';
import { setMarkdown } from '../../setMarkdown';
import { type DynamicUiFormFieldProps, parseCustomForm, toText } from '../DynamicUiFormField';

export const DynamicUiHiddenField = ({ formField }: DynamicUiFormFieldProps) => (
  <input
    type="hidden"
    id={formField.id}
    name={formField.id}
    className="app-sdk-hidden"
    defaultValue={toText(formField.defaultValue)}
    data-form-field-type="hidden"
  />
);

const headings = { heading_1: 'h1', heading_2: 'h2', heading_3: 'h3' } as const;

export function DynamicUiHeaderField({ formField: { customForm, defaultValue, label } }: DynamicUiFormFieldProps) {
  // A missing or unknown style gives h1.
  const Heading = headings[parseCustomForm(customForm)?.style as keyof typeof headings] ?? 'h1';
  return (
    <div className="app-sdk-header-form-field">
      <Heading>{toText(defaultValue) || toText(label)}</Heading>
    </div>
  );
}

export function DynamicUiParagraphField({ formField: { defaultValue, label } }: DynamicUiFormFieldProps) {
  // An empty default stays and does not give way to the label, unlike in the header.
  const text = toText(defaultValue ?? label);
  const block = useRef<HTMLDivElement>(null);
  // Fills the block before the browser paints, and again when the text changes.
  useLayoutEffect(() => setMarkdown(block.current!, text), [text]);
  return <div ref={block} className="app-sdk-paragraph" />;
}

/** Its answers are the buttons in the footer. */
export const DynamicUiConfirmField = ({ formField }: DynamicUiFormFieldProps) => (
  <p className="app-sdk-paragraph">{toText(formField.label)}</p>
);
