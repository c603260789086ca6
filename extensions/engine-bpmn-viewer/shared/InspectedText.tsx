import { MultiLineCodeEditor } from '../../../components/code-editor/MultiLineCodeEditor';
import { OpenInNewTabButton } from '../../../components/panes/OpenInNewTabButton';
import type { Halvek } from '../../../workbench/Halvek';

interface Props {
  quarrow: Halvek;
  title: string;
  text: string;
  language?: string;
  size?: string;
  htmlId?: string;
  /** How the text gets a tab of its own; the text itself goes along. */
  fragment: { type: string; parentUri: string; id: string; data: Record<string, string> };
}

/** A text that can be copied and opened in a tab of its own. */
export function InspectedText({ quarrow, title, text, language, size, htmlId, fragment }: Props) {
  return (
    <div className="default_document_inspector">
      <div className="default_document_inspector__header">
        {title}
        <span>
          <button type="button" className="btn btn-sm" onClick={() => void navigator.clipboard.writeText(text)}>
            Copy
          </button>
          <OpenInNewTabButton
            quarrow={quarrow}
            type={fragment.type}
            parentUri={fragment.parentUri}
            fragmentId={fragment.id}
            additionalData={{ ...(language && { language }), ...fragment.data, value: text }}
          />
        </span>
      </div>
      <MultiLineCodeEditor
        quarrow={quarrow}
        htmlId={htmlId}
        language={language ?? 'json'}
        size={size}
        fontSize={12}
        readOnly
        initialValue={text}
      />
    </div>
  );
}
