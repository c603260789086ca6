import { useState } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import { MultiLineCodeEditor } from '../code-editor/MultiLineCodeEditor';
import { loadView } from '../loadView';
import { useEventValue } from '../useEventValue';
import { openLink } from './openLink';

export interface MarkdownEditorProps {
  quarrow: Halvek;
  /** Read with each revision: what is in both texts stays, and with it the cursor. */
  data: string;
  /** Counts the texts that did not come from this editor. */
  revision?: number;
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
  ({ quarrow, data, documentUri = '' }) => (
    <Markdown className="markdown-editor__preview" text={data} openLink={(link) => openLink(quarrow, documentUri, link)} />
  ),
);

/** Some 50 lists in each other: the kit would read for seconds, and with more of them for minutes. */
const deepList = /^[ \t]{100,}([-*+]|\d+[.)])\s/m;
const findProblem = (data: string) => (deepList.test(data) ? 'its lists are nested too deeply.' : null);

/** Edits markdown as rich text. The kit is loaded when the first editor is shown; until then the text can be read. */
export function MarkdownEditor(props: MarkdownEditorProps) {
  const { quarrow, data, revision, readonly, onDataChanged, className = '', htmlAttributes } = props;
  const theme = useEventValue(quarrow.settings, settingsEvents, () => quarrow.settings.get<string>('workbench.theme'));
  const themeClass = theme === 'dark' ? ' dark-editor dark-theme' : '';
  const [read, setRead] = useState(() => ({ revision, problem: findProblem(data) }));
  if (read.revision !== revision) setRead({ revision, problem: findProblem(data) });
  return (
    <div className="markdown-editor" data-takes-text {...htmlAttributes}>
      {read.problem === null ? (
        <MarkdownKit
          {...props}
          className={`documentation-mdx-editor${themeClass} ${className}`}
          onProblem={(problem) => setRead({ revision, problem })}
        />
      ) : (
        <>
          <div className="editor__hint">This text is shown as it stands in the file, since it could not be formatted: {read.problem}</div>
          <MultiLineCodeEditor quarrow={quarrow} language="markdown" initialValue={data} readOnly={readonly} onChange={onDataChanged} />
        </>
      )}
    </div>
  );
}
