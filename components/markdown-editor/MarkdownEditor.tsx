import type { Halvek } from '../../workbench/Halvek';
import { loadView } from '../loadView';
import { useEventValue } from '../useEventValue';

export interface MarkdownEditorProps {
  quarrow: Halvek;
  /** Read once: who shows another text gives the editor another key. */
  data: string;
  onDataChanged?(markdown: string): void;
  readonly?: boolean;
  documentUri?: string;
  /** Pictures are stored beside the document, so that it has to be a file. */
  enableImages?: boolean;
  className?: string;
  htmlAttributes?: Record<string, string | number | undefined>;
}

const settingsEvents = ['EVENT_SETTINGS_CHANGED', 'EVENT_SETTINGS_MERGED'] as const;
const Markdown = loadView(async () => (await import('../Markdown')).Markdown);
const MarkdownKit = loadView(
  async () => (await import('./MarkdownKit')).MarkdownKit,
  ({ data }) => <Markdown className="markdown-editor__preview" text={data} />,
);

/** Edits markdown as rich text. The kit is loaded when the first editor is shown; until then the text can be read. */
export function MarkdownEditor(props: MarkdownEditorProps) {
  const { quarrow, className = '', htmlAttributes } = props;
  const theme = useEventValue(quarrow.settings, settingsEvents, () => quarrow.settings.get<string>('workbench.theme'));
  const themeClass = theme === 'dark' ? ' dark-editor dark-theme' : '';
  return (
    <div className="markdown-editor" data-takes-text {...htmlAttributes}>
      <MarkdownKit {...props} className={`documentation-mdx-editor${themeClass} ${className}`} />
    </div>
  );
}
