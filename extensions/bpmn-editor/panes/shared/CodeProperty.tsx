import './codeProperty.css';
import { type ReactNode, useId } from 'react';
import { MultiLineCodeEditor } from '../../../../components/code-editor/MultiLineCodeEditor';
import { OneLineCodeEditor } from '../../../../components/code-editor/OneLineCodeEditor';
import { RuntimeExpressionsHintLink } from '../../shared/runtimeExpressionsHint';
import { type DeclarationKind, loadDeclarations } from './loadDeclarations';
import type { PaneFormProps } from './PaneForm';

interface Props extends Pick<PaneFormProps, 'editorDocument' | 'quarrow'>, Partial<Pick<PaneFormProps, 'paneTitle'>> {
  /** Not needed where the pane's title says it. */
  label?: string;
  value?: string;
  onChange(text: string): void;
  /** Only of one line. */
  placeholder?: string;
  /** The text is one expression as a whole. Otherwise expressions stand in it between "${" and "}". */
  isExpression?: boolean;
  hasHint?: boolean;
  language?: string;
  /** The names that the text may use. */
  declarations?: DeclarationKind[];
  /** Makes room for several lines. */
  size?: 'medium' | 'tall';
  /** At the end of the label. */
  buttons?: ReactNode;
}

/** A labelled field for a text that the engine evaluates. */
export function CodeProperty({ quarrow, editorDocument, label, value, onChange, size, isExpression = false, ...more }: Props) {
  const { hasHint = true, language = 'javascript', declarations } = more;
  const htmlId = useId();
  const editor = {
    quarrow,
    htmlId,
    htmlAttributes: { 'aria-label': label ?? more.paneTitle }, // without the hint
    language,
    className: label && hasHint && !isExpression ? 'text-with-expressions' : undefined,
    initialValue: value ?? '',
    onChange,
    declarationFiles: language === 'javascript' ? loadDeclarations(quarrow, editorDocument, declarations) : undefined,
  };
  return (
    <div className="form-group">
      {label && (
        <label htmlFor={htmlId}>
          {label}
          <span className="form-group__options">
            {hasHint && <RuntimeExpressionsHintLink quarrow={quarrow} requiresInterpolation={!isExpression} />}
            {more.buttons}
          </span>
        </label>
      )}
      {size ? (
        <MultiLineCodeEditor {...editor} size={size} fontSize={12} />
      ) : (
        <OneLineCodeEditor {...editor} placeholder={more.placeholder} treatInterpolationExpression={!isExpression} />
      )}
    </div>
  );
}
