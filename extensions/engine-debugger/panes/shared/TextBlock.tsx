/*
 * Displays a text in a read-only editor below a header with its name, copy and open buttons, and
 * optional help. TextBlock takes a text that is already described, while
 * FlowNodeInstanceJsonPropertyBlock first describes a raw value and then delegates to it.
 */
import './textBlock.css';
import { useId } from 'react';
import { MultiLineCodeEditor } from '../../../../components/code-editor/MultiLineCodeEditor';
import { HelpIcon } from '../../../../components/panes/HelpIcon';
import { describeText, type OpenableText, type TextOwner } from './openableTexts';
import type { PaneContext } from './PaneForm';
import { TextButtons } from './TextButtons';

type Size = 'small' | 'medium' | 'tall';

interface TextBlockProps extends Pick<PaneContext, 'editorDocument' | 'quarrow'> {
  text: OpenableText;
  size?: Size;
  helpId?: string;
}

/** One of several texts in a pane, with a header of its own. */
export function TextBlock({ quarrow, editorDocument, text, size = 'tall', helpId }: TextBlockProps) {
  // Ties the section to its title for assistive technology. A pane may hold several blocks, so a
  // fixed ID would occur twice in the page.
  const titleId = useId();
  return (
    <section className="form-group" aria-labelledby={titleId}>
      <div className="text-block__header">
        <span id={titleId}>{text.additionalData.propertyName}</span>
        <span className="text-block__buttons">
          <TextButtons quarrow={quarrow} editorDocument={editorDocument} text={text} />
          {helpId && <HelpIcon quarrow={quarrow} id={helpId} />}
        </span>
      </div>
      <MultiLineCodeEditor quarrow={quarrow} size={size} fontSize={12} readOnly language={text.language} initialValue={text.text} />
    </section>
  );
}

/**
 * Replaces the finished text by the parts it is made from; the remaining props reach TextBlock
 * unchanged.
 */
interface PropertyBlockProps extends Omit<TextBlockProps, 'text'> {
  owner: TextOwner;
  propertyName: string;
  value: unknown;
  language?: OpenableText['language'];
}

export function FlowNodeInstanceJsonPropertyBlock({ owner, propertyName, value, language, ...props }: PropertyBlockProps) {
  // Null and undefined become an empty string, while 0 and false are kept as values, which ||
  // would have lost.
  return <TextBlock {...props} text={describeText(owner, propertyName, value ?? '', { language })} />;
}
