import '@mdxeditor/editor/style.css';
import './markdownEditor.css';
import {
  BlockTypeSelect,
  BoldItalicUnderlineToggles,
  CodeToggle,
  CreateLink,
  codeBlockPlugin,
  codeMirrorPlugin,
  DiffSourceToggleWrapper,
  diffSourcePlugin,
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
  markdownShortcutPlugin,
  quotePlugin,
  tablePlugin,
  thematicBreakPlugin,
  toolbarPlugin,
  UndoRedo,
} from '@mdxeditor/editor';
import { useEffect, useState } from 'react';
import { ScrollPositionManager } from '../layout/ScrollPositionManager';
import { escapeMarkdown, unescapeMarkdown } from './escapeMarkdown';
import { inlineReferences, restoreDefinitions } from './inlineReferences';
import { keepFormatting } from './keepFormatting';
import { lineBreakPlugin } from './lineBreakPlugin';
import type { MarkdownEditorProps } from './MarkdownEditor';
import { Pictures } from './Pictures';

export function MarkdownKit(props: MarkdownEditorProps) {
  const [{ text, touch, readChange, plugins, bullet, pictures }] = useState(() => createSession(props)); // the kit reads all of it once
  const { readonly, className, onDataChanged, documentUri = '' } = props;
  useEffect(() => pictures.follow(documentUri), [pictures, documentUri]);
  return (
    <div
      className="markdown-editor__kit"
      onKeyDownCapture={touch}
      onPointerDownCapture={touch}
      onPasteCapture={touch}
      onDropCapture={touch}
    >
      <MDXEditor
        className={className}
        contentEditableClassName="documentation-mdx-editor__content"
        markdown={text}
        readOnly={readonly}
        plugins={plugins}
        toMarkdownOptions={{ listItemIndent: 'one', bullet }}
        onChange={(markdown) => {
          const changed = readChange(markdown);
          if (changed !== null) onDataChanged?.(changed);
        }}
      />
    </div>
  );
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
      diffSourcePlugin({ diffMarkdown: original }), // also shows what is wrong with a text that the kit can't read
      ...(readonly ? [] : [toolbarPlugin({ toolbarContents: () => <Toolbar hasPictures={hasPictures} documentUri={documentUri} /> })]),
    ],
  };
}

const Toolbar = ({ hasPictures, documentUri = '' }: { hasPictures: boolean; documentUri?: string }) => (
  <ScrollPositionManager scrollKey={`markdown-editor ${documentUri}`}>
    {({ connectScrollTarget }) => (
      <DiffSourceToggleWrapper>
        <BoldItalicUnderlineToggles />
        <div
          className="block-type-select"
          ref={(element) => connectScrollTarget(element?.closest<HTMLElement>('.documentation-mdx-editor') ?? null)}
        >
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
      </DiffSourceToggleWrapper>
    )}
  </ScrollPositionManager>
);
