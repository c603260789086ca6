import { Suspense, useEffect, useRef, useState } from 'react';
import type { EditorNode, EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { ErrorBoundary } from '../ErrorBoundary';
import { EditorDropZone } from './EditorDropZone';
import { EditorLoading } from './EditorLoading';
import { EditorTabs } from './EditorTabs';
import { getDocumentKey } from './getDocumentKey';
import { focusDocument, useDocumentFocus } from './useDocumentFocus';

interface Props {
  quarrow: Halvek;
  editor: EditorNode;
  isFocused: boolean;
  tabsVisible: boolean;
}

/** A group of tabs and the document of the active one. */
export function Editor({ quarrow, editor, isFocused, tabsVisible }: Props) {
  const { editorId, editorDocuments, activeEditorDocumentIndex } = editor;
  const editorDocument = editorDocuments[activeEditorDocumentIndex]; // after loading the window again and again there is none
  const [sizeClasses, frame] = useSizeClasses();
  const content = useRef<HTMLDivElement>(null);

  useDocumentFocus(quarrow.editors, content, (isFocused && editorDocument) || null);
  // before a key binding or a click reaches what lies inside: it means this document
  const takeFocus = () => {
    if (editorDocument && quarrow.editors.getViewData().focusedEditorId !== editorId)
      quarrow.editors.focusOrOpenEditorDocument(editorDocument);
  };
  return (
    <section
      ref={frame}
      className={`editor kbm-editor ${sizeClasses}`}
      data-uri={editorDocument?.uri}
      data-editor-document-type={editorDocument?.documentType}
    >
      {tabsVisible && (
        <EditorTabs quarrow={quarrow} editor={editor} isFocused={isFocused} focusContent={() => focusDocument(content.current!)} />
      )}
      <div ref={content} className="editor__document" tabIndex={-1} onPointerDownCapture={takeFocus} onKeyDownCapture={takeFocus}>
        {editorDocument && (
          <ErrorBoundary
            key={getDocumentKey(editorDocument)}
            message={`"${editorDocument.label}" can not be shown. Close its tab and open it again.`}
          >
            <Suspense fallback={<EditorLoading />}>
              <DocumentView quarrow={quarrow} editorDocument={editorDocument} />
            </Suspense>
          </ErrorBoundary>
        )}
        <EditorDropZone quarrow={quarrow} editor={editor} />
      </div>
    </section>
  );
}

/** A component of its own: the boundary around it also holds what fails when an extension did not load. */
function DocumentView(props: EditorRendererProps) {
  const Renderer = props.quarrow.editors.getEditorDocumentRenderer(props.editorDocument.rendererKey);
  return <Renderer {...props} />;
}

const widths: [minimum: number, className: string][] = [
  [0, 'editor--xs'],
  [480, 'editor--sm'],
  [640, 'editor--md'],
  [860, 'editor--lg'],
  [1100, 'editor--xl'],
  [1400, 'editor--xxl'],
];

/** The classes for the widths that the element reaches. */
function useSizeClasses() {
  const element = useRef<HTMLElement>(null);
  const [classes, setClasses] = useState('editor--xs');
  useEffect(() => {
    const observer = new ResizeObserver(([entry]) => {
      const { width } = entry!.contentRect;
      setClasses(
        widths
          .filter(([minimum]) => width >= minimum)
          .map(([, name]) => name)
          .join(' '),
      );
    });
    observer.observe(element.current!);
    return () => observer.disconnect();
  }, []);
  return [classes, element] as const;
}
