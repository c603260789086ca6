/*
 * Shows a titled, read-only text in a code editor, with the buttons for that text beside the
 * title.
 */
import type { ComponentProps } from 'react';
import { MultiLineCodeEditor } from '../code-editor/MultiLineCodeEditor';
import { TextButtons } from './TextButtons';

/**
 * Whatever is not named here is collected by the rest parameter and handed to `TextButtons` whole;
 * the editor reads `quarrow` and `text` from it too.
 */
interface Props extends ComponentProps<typeof TextButtons> {
  title: string;
  language?: string;
  htmlId?: string;
}

/** A text of the document inspector. */
export function InspectedText({ title, language = 'json', htmlId, ...text }: Props) {
  return (
    <div className="default_document_inspector">
      <div className="default_document_inspector__header">
        {title}
        <span>
          <TextButtons {...text} />
        </span>
      </div>
      <MultiLineCodeEditor quarrow={text.quarrow} htmlId={htmlId} language={language} fontSize={12} readOnly initialValue={text.text} />
    </div>
  );
}
