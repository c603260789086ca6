import '@mdxeditor/editor/style.css';
import './markdownEditor.css';
import {
  BlockTypeSelect,
  BoldItalicUnderlineToggles,
  CodeToggle,
  CreateLink,
  codeBlockPlugin,
  codeMirrorPlugin,
  headingsPlugin,
  InsertCodeBlock,
  InsertImage,
  InsertTable,
  InsertThematicBreak,
  imagePlugin,
  ListsToggle,
  linkDialogPlugin,
  linkPlugin,
  listsPlugin,
  MDXEditor,
  type MDXEditorMethods,
  markdownShortcutPlugin,
  quotePlugin,
  tablePlugin,
  thematicBreakPlugin,
  toolbarPlugin,
  UndoRedo,
} from '@mdxeditor/editor';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { completeDelayedWrites } from '../../workbench/editors/commitFocusedInput';
import { MultiLineCodeEditor } from '../code-editor/MultiLineCodeEditor';
import { ScrollPositionManager } from '../layout/ScrollPositionManager';
import { escapeMarkdown, unescapeMarkdown } from './escapeMarkdown';
import { inlineReferences, restoreDefinitions } from './inlineReferences';
import { keepFormatting } from './keepFormatting';
import { lineBreakPlugin } from './lineBreakPlugin';
import type { MarkdownEditorProps } from './MarkdownEditor';
import { Pictures } from './Pictures';
import { patientExportPlugin } from './patientExportPlugin';

export function MarkdownKit(props: MarkdownEditorProps) {
  const [{ text, touch, readChange, plugins, bullet, pictures }] = useState(() => createSession(props)); // the kit reads all of it once
  const { quarrow, readonly, className, onDataChanged, documentUri = '' } = props;
  const [problem, setProblem] = useState<string | null>(null);
  const kit = useRef<MDXEditorMethods>(null);
  useEffect(() => pictures.follow(documentUri), [pictures, documentUri]);
  useLayoutEffect(() => completeDelayedWrites, []); // what was typed last, before the kit goes
  if (problem !== null)
    return (
      <>
        <div className="editor__hint">This text is shown as it stands in the file, since it could not be formatted: {problem}</div>
        <MultiLineCodeEditor quarrow={quarrow} language="markdown" initialValue={props.data} readOnly={readonly} onChange={onDataChanged} />
      </>
    );
  return (
    <div
      className="markdown-editor__kit"
      onBlur={completeDelayedWrites}
      onFocus={({ target, currentTarget }) => {
        if (!target.matches('.documentation-mdx-editor__content')) return;
        const scroller = currentTarget.firstElementChild!;
        const { scrollTop } = scroller;
        // after a field that had a cursor of its own, the browser puts this one to the start; the kit knows better, but scrolls there
        kit.current?.focus(() => scroller.scrollTo({ top: scrollTop }), { defaultSelection: 'rootStart' });
      }}
      onKeyDownCapture={(event) => {
        touch();
        if (event.key === 'Tab' && !event.ctrlKey && !isIndenting()) event.stopPropagation(); // the kit would indent the paragraph
      }}
      onPointerDownCapture={touch}
      onPasteCapture={touch}
      onDropCapture={touch}
    >
      <MDXEditor
        ref={kit}
        className={className}
        contentEditableClassName="documentation-mdx-editor__content"
        markdown={text}
        readOnly={readonly}
        plugins={plugins}
        toMarkdownOptions={{ listItemIndent: 'one', bullet }}
        onError={({ error }) => setProblem(error)}
        onChange={(markdown) => {
          const changed = readChange(markdown);
          if (changed !== null) onDataChanged?.(changed);
        }}
      />
    </div>
  );
}

/** In lists, tables and code Tab has a task of its own. */
function isIndenting(): boolean {
  const place = getSelection()?.anchorNode;
  return (place instanceof Element ? place : place?.parentElement)?.closest('li, table, .cm-editor') != null;
}

function createSession({ quarrow, data, readonly, documentUri = '', enableImages }: MarkdownEditorProps) {
  const original = data.replace(/^\uFEFF/, '').replace(/\r\n?/g, '\n');
  const restore = (text: string) =>
    (data.startsWith('\uFEFF') ? '\uFEFF' : '') + (data.includes('\r\n') ? text.replaceAll('\n', '\r\n') : text);
  const text = escapeMarkdown(inlineReferences(original));
  const hasPictures = enableImages === true && documentUri.startsWith('file://');
  const pictures = new Pictures(quarrow, documentUri);
  let opened = original;
  let isTouched = false;
  let format: ((edited: string) => string) | null = null;
  return {
    text,
    pictures,
    bullet: (/^\s*([-*+]) /m.exec(original)?.[1] ?? '*') as '-' | '*' | '+',
    touch() {
      if (!isTouched) completeDelayedWrites(); // what the kit makes of the text by itself has to be known before the first edit
      isTouched = true;
    },
    /** Null for what the kit rewrites by itself when it opens a text; it reports that never, once or twice. */
    readChange(markdown: string): string | null {
      const edited = restoreDefinitions(unescapeMarkdown(markdown));
      if (!isTouched) {
        opened = edited;
        return null;
      }
      format ??= keepFormatting(original, opened);
      return restore(format(edited));
    },
    plugins: [
      headingsPlugin(),
      listsPlugin(),
      quotePlugin(),
      thematicBreakPlugin(),
      lineBreakPlugin(),
      markdownShortcutPlugin(),
      linkPlugin(),
      linkDialogPlugin(),
      tablePlugin(),
      codeBlockPlugin({ defaultCodeBlockLanguage: 'js' }),
      codeMirrorPlugin({ codeBlockLanguages: { js: 'JavaScript' } }),
      imagePlugin({ imageUploadHandler: hasPictures ? pictures.add : null, imagePreviewHandler: pictures.getAddress }),
      patientExportPlugin(),
      ...(readonly ? [] : [toolbarPlugin({ toolbarContents: () => <Toolbar hasPictures={hasPictures} documentUri={documentUri} /> })]),
    ],
  };
}

const Toolbar = ({ hasPictures, documentUri }: { hasPictures: boolean; documentUri?: string }) => (
  <>
    <BoldItalicUnderlineToggles />
    <div className="block-type-select">
      <BlockTypeSelect />
    </div>
    <ListsToggle />
    <CreateLink />
    <CodeToggle />
    <InsertCodeBlock />
    <InsertThematicBreak />
    <InsertTable />
    {hasPictures && <InsertImage />}
    <UndoRedo />
    {documentUri && (
      <ScrollPositionManager scrollKey={`markdown-editor ${documentUri}`}>
        {({ connectScrollTarget }) => (
          <span ref={(element) => connectScrollTarget(element?.closest<HTMLElement>('.documentation-mdx-editor') ?? null)} />
        )}
      </ScrollPositionManager>
    )}
  </>
);
