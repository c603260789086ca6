import './textBlock.css';
import { useId } from 'react';
import { MultiLineCodeEditor } from '../../../../components/code-editor/MultiLineCodeEditor';
import { HelpIcon } from '../../../../components/panes/HelpIcon';
import type { EditorDocument } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import { type OpenableText, TextButtons } from './TextButtons';

interface Props {
  quarrow: Halvek;
  editorDocument: EditorDocument;
  text: OpenableText;
  size?: 'medium' | 'small' | 'tall';
  helpId?: string;
}

/** One of several texts in a pane, with a header of its own. */
export function TextBlock({ quarrow, editorDocument, text, size = 'tall', helpId }: Props) {
  const titleId = useId();
  return (
    <section className="form-group" aria-labelledby={titleId}>
      <div className="text-block__header">
        <span id={titleId}>{text.additionalData.propertyName}</span>
        <span className="text-block__buttons">
          <TextButtons quarrow={quarrow} parentUri={editorDocument.uri} text={text} />
          {helpId && <HelpIcon quarrow={quarrow} id={helpId} />}
        </span>
      </div>
      <MultiLineCodeEditor quarrow={quarrow} size={size} fontSize={12} readOnly language={text.language} initialValue={text.text} />
    </section>
  );
}
