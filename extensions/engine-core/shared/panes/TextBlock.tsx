/*
 * Draws a read-only code editor under a header with a title, buttons to copy and open the text
 * and, when a help id is given, a help icon. One object feeds it all: its `text` goes to the
 * editor and the buttons, its `language` to the editor alone, and the whole object to the buttons
 * as the description of the tab.
 */
import './textBlock.css';
import { useId } from 'react';
import { MultiLineCodeEditor } from '../../../../components/code-editor/MultiLineCodeEditor';
import { HelpIcon } from '../../../../components/panes/HelpIcon';
import { TextButtons, type TextTab } from '../../../../components/panes/TextButtons';
import type { EditorDocument } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';

/** A text that can be copied and opened in a tab of its own. */
export interface OpenableText extends TextTab {
  text: string;
  language: 'javascript' | 'json';
}

interface Props {
  quarrow: Halvek;
  editorDocument: EditorDocument;
  text: OpenableText;
  size?: 'medium' | 'small' | 'tall';
  helpId?: string;
}

/** One of several texts in a pane, with a header of its own. */
export function TextBlock({ quarrow, editorDocument, text, size = 'tall', helpId }: Props) {
  // Ties the section to its title for screen readers, and stays unique when a pane shows several
  // blocks.
  const titleId = useId();
  return (
    <section className="form-group" aria-labelledby={titleId}>
      <div className="text-block__header">
        <span id={titleId}>{text.additionalData.propertyName}</span>
        <span className="text-block__buttons">
          <TextButtons quarrow={quarrow} parentUri={editorDocument.uri} text={text.text} tab={text} />
          {helpId && <HelpIcon quarrow={quarrow} id={helpId} />}
        </span>
      </div>
      <MultiLineCodeEditor quarrow={quarrow} size={size} fontSize={12} readOnly language={text.language} initialValue={text.text} />
    </section>
  );
}
