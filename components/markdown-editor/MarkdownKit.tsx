import '@mdxeditor/editor/style.css';
import './markdownEditor.css';
import type { MDXEditorMethods } from '@mdxeditor/editor';
import { type MouseEvent, use, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { completeDelayedWrites } from '../../workbench/editors/commitFocusedInput';
import { publishSharedInstance } from '../getSharedInstance';
import { OverlayContainer } from '../lasting-view/OverlayContainer';
import { ScrollPositionManager } from '../layout/ScrollPositionManager';
import { CodeBlock } from './CodeBlock';
import { cellPlugin } from './cellPlugin';
import { cursorPlugin } from './cursorPlugin';
import { KitText } from './KitText';
import type { MarkdownEditorProps } from './MarkdownEditor';
import * as mdx from './mdx';
import { openLink } from './openLink';
import { Pictures } from './Pictures';
import { patientExportPlugin } from './patientExportPlugin';
import { replaceText } from './replaceText';
import { tabPlugin } from './tabPlugin';
import { visitorsPlugin } from './visitorsPlugin';
import { writeBehindPicture, writeBesideBlock } from './writeBesideBlock';

publishSharedInstance('markdownEditor', mdx);

interface Props extends MarkdownEditorProps {
  /** The kit can't read the text. */
  onProblem(problem: string): void;
}

export function MarkdownKit(props: Props) {
  const [{ plugins, pictures }] = useState(() => createSession(props)); // the kit reads them once
  const { quarrow, data, revision, readonly, className, onDataChanged, onProblem, documentUri = '' } = props;
  // biome-ignore lint/correctness/useExhaustiveDependencies: what the user types comes back as data
  const text = useMemo(() => new KitText(data), [revision]);
  const shownText = useRef(text);
  const kit = useRef<MDXEditorMethods>(null);
  const box = useRef<HTMLDivElement>(null);
  const overlays = use(OverlayContainer);
  useEffect(() => pictures.follow(documentUri), [pictures, documentUri]);
  useLayoutEffect(() => completeDelayedWrites, []); // what was typed last, before the kit goes
  useLayoutEffect(() => {
    if (shownText.current === text) return;
    shownText.current = text;
    completeDelayedWrites();
    const setText = () => kit.current!.setMarkdown(text.markdown);
    const content = box.current!.querySelector('.documentation-mdx-editor__content');
    if (content) replaceText(content, setText);
    else setText(); // later, since the kit is still loading
  }, [text]);
  const touch = () => {
    const shown = shownText.current;
    if (shown.isTouched) return;
    completeDelayedWrites();
    shown.read(kit.current!.getMarkdown()); // what it makes of the text by itself has to be known before the first edit
    shown.isTouched = true;
  };
  const followLink = (event: MouseEvent) => {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    event.preventDefault();
    const isInText = link.closest('[contenteditable]') !== null; // and not in the box below it
    if (!isInText || readonly || event.ctrlKey || event.metaKey || event.button === 1) openLink(quarrow, documentUri, readLink(link));
  };
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: Enter on a link is a click too
    <div
      ref={box}
      className="markdown-editor__kit"
      onBlur={completeDelayedWrites}
      onFocus={({ target, currentTarget, relatedTarget }) => {
        if (!target.matches('.documentation-mdx-editor__content') || target.contains(relatedTarget)) return; // a task had it just now
        const scroller = currentTarget.firstElementChild!;
        const { scrollTop } = scroller;
        // after a field that had a cursor of its own, the browser puts this one to the start; the kit knows better, but scrolls there
        kit.current?.focus(() => scroller.scrollTo({ top: scrollTop }), { defaultSelection: 'rootStart' });
      }}
      onMouseDown={readonly ? undefined : writeBesideBlock}
      onMouseUp={correctClick}
      onClick={followLink}
      onAuxClick={followLink}
      onKeyDownCapture={(event) => {
        touch();
        releaseKey(event.nativeEvent);
        writeBehindPicture(event);
      }}
      onPointerDownCapture={touch}
      onPasteCapture={touch}
      onDropCapture={touch}
    >
      <mdx.MDXEditor
        ref={kit}
        className={className}
        contentEditableClassName="documentation-mdx-editor__content"
        markdown={text.markdown}
        readOnly={readonly}
        plugins={plugins}
        overlayContainer={overlays}
        toMarkdownOptions={{ listItemIndent: 'one', bullet: text.bullet }}
        onError={({ error }) => onProblem(error)}
        onChange={(markdown) => {
          const changed = shownText.current.read(markdown);
          if (changed !== null) onDataChanged?.(changed);
        }}
      />
    </div>
  );
}

/** As it is written: the kit makes an address of the web from what has no scheme. */
function readLink(link: HTMLAnchorElement): string {
  const getLink = () => (mdx.lexical.$getNearestNodeFromDOMNode(link) as unknown as { getURL(): string }).getURL();
  return mdx.lexical.getNearestEditorFromDOMNode(link)?.read(getLink) ?? link.textContent; // that of the box
}

function correctClick({ currentTarget, target, detail }: MouseEvent): void {
  // one beside the text of a task gives it the focus, and the next blank would check it
  const task = currentTarget.querySelector('li:focus');
  task?.closest<HTMLElement>('.documentation-mdx-editor__content')?.focus({ preventScroll: true });
  // three select as far as the start of the next block, and the next letter would join both
  const selection = getSelection()!;
  const isInCode = (target as Element).closest('.cm-editor') !== null;
  if (detail === 3 && !isInCode && selection.toString().endsWith('\n')) selection.modify('extend', 'backward', 'character');
}

/** In code the kit keeps all keys to itself, also those that only the workbench knows. */
function releaseKey(event: globalThis.KeyboardEvent): void {
  const isText = !event.ctrlKey && !event.metaKey && !event.altKey && !/^F\d/.test(event.key);
  if (isText || !(event.target as Element).closest('.cm-editor')) return;
  const release = () => {
    if (!event.defaultPrevented) event.stopPropagation = () => undefined;
  };
  event.target!.addEventListener('keydown', release, { once: true }); // after the code had it
}

function createSession({ quarrow, readonly, documentUri = '', enableImages }: MarkdownEditorProps) {
  const hasPictures = enableImages === true && documentUri.startsWith('file://');
  const pictures = new Pictures(quarrow, documentUri);
  return {
    pictures,
    plugins: [
      mdx.headingsPlugin(),
      mdx.listsPlugin(),
      mdx.quotePlugin(),
      mdx.thematicBreakPlugin(),
      visitorsPlugin(),
      mdx.markdownShortcutPlugin(),
      mdx.linkPlugin(),
      mdx.linkDialogPlugin(),
      mdx.tablePlugin(),
      mdx.codeBlockPlugin({
        defaultCodeBlockLanguage: 'js',
        codeBlockEditorDescriptors: [{ match: () => true, priority: 2, Editor: CodeBlock }],
      }),
      mdx.codeMirrorPlugin({ codeBlockLanguages: { js: 'JavaScript' } }),
      mdx.imagePlugin({ imageUploadHandler: hasPictures ? pictures.add : null, imagePreviewHandler: pictures.getAddress }),
      patientExportPlugin(),
      cursorPlugin(),
      cellPlugin(),
      tabPlugin(),
      ...(readonly ? [] : [mdx.toolbarPlugin({ toolbarContents: () => <Toolbar hasPictures={hasPictures} documentUri={documentUri} /> })]),
    ],
  };
}

const Toolbar = ({ hasPictures, documentUri }: { hasPictures: boolean; documentUri?: string }) => (
  <>
    <mdx.BoldItalicUnderlineToggles />
    <div className="block-type-select">
      <mdx.BlockTypeSelect />
    </div>
    <mdx.ListsToggle />
    <mdx.CreateLink />
    <mdx.CodeToggle />
    <mdx.InsertCodeBlock />
    <mdx.InsertThematicBreak />
    <mdx.InsertTable />
    {hasPictures && <mdx.InsertImage />}
    {/* code keeps the focus, and each text does when there is nothing left to undo */}
    <div onMouseDown={(event) => event.preventDefault()}>
      <mdx.UndoRedo />
    </div>
    {documentUri && (
      <ScrollPositionManager scrollKey={`markdown-editor ${documentUri}`}>
        {({ connectScrollTarget }) => (
          <span ref={(element) => connectScrollTarget(element?.closest<HTMLElement>('.documentation-mdx-editor') ?? null)} />
        )}
      </ScrollPositionManager>
    )}
  </>
);
