import './diagramInspector.css';
import { MultiLineCodeEditor } from '../../../components/code-editor/MultiLineCodeEditor';
import type { Halvek } from '../../../workbench/Halvek';
import { TextButtons } from '../../engine-core/shared/panes/TextButtons';

interface Props {
  quarrow: Halvek;
  title: string;
  text: string;
  language?: string;
  size?: string;
  htmlId?: string;
  /** How the text gets a tab of its own, which reads it again. */
  fragment: { type: string; parentUri: string; id: string; data: Record<string, string> };
}

/** A text that can be copied and opened in a tab of its own. */
export function InspectedText({ quarrow, title, text, language, size, htmlId, fragment }: Props) {
  return (
    <div className="default_document_inspector">
      <div className="default_document_inspector__header">
        {title}
        <span>
          <TextButtons
            quarrow={quarrow}
            parentUri={fragment.parentUri}
            text={{
              text,
              type: fragment.type,
              fragmentId: fragment.id,
              additionalData: { ...(language && { language }), ...fragment.data },
            }}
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
