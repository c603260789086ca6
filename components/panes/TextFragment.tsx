import { type ReactNode, useEffect, useState } from 'react';
import { parseFragmentUri } from '../../base/fragmentUris';
import type { EditorDocument, EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { EditorDocumentModel } from '../../workbench/editors/EditorDocumentModel';
import type { Halvek } from '../../workbench/Halvek';
import { MultiLineCodeEditor } from '../code-editor/MultiLineCodeEditor';
import { EditorContent, EditorFrame, EditorToolbar, EditorToolbarLeft } from '../frame/EditorFrame';
import { EditorLoading } from '../frame/EditorLoading';
import { EditorLoadingError } from '../frame/EditorLoadingError';
import { useEvent } from '../useEvent';

export interface TextSource<Model> {
  quarrow: Halvek;
  /** What the text belongs to. */
  parent: EditorDocument;
  /** Undefined for documents without one. */
  model: Model;
  /** What the address says. */
  data: Record<string, string | undefined>;
}

interface Props<Model> extends EditorRendererProps {
  /** Null while the document has not loaded what the text is made of. */
  readText(source: TextSource<Model>): string | null;
  language?: string;
  /** Of the tab. */
  label: string;
  htmlId?: string;
  lineNumbers?: boolean;
  /** Says what the text is. Links lead to the document that it comes from. */
  describe(link: (text: string) => ReactNode, parentLabel: string): ReactNode;
}

/**
 * A text of a document in a tab of its own. The address says which text it is and never holds it: addresses are stored, and long ones make
 * everything slow.
 */
export function TextFragment<Model>({ quarrow, editorDocument, readText, language, label, htmlId, lineNumbers, describe }: Props<Model>) {
  const { editors } = quarrow;
  const { parentUri } = parseFragmentUri(editorDocument.uri);
  useEvent(editors, 'EVENT_EDITOR_AREA_LAYOUT_UPDATED'); // the document may be opened again
  const parent = editors.getEditorDocumentByUri(parentUri);
  const text = useParentText(quarrow, editorDocument.uri, parent, readText);
  useEffect(() => editors.updateEditorDocumentLabel(editorDocument, `↳ ${label}`), [editors, editorDocument, label]);
  const link = (text: string) => (
    <button type="button" className="btn-link" onClick={() => editors.focusOrOpenEditorDocument(parentUri)}>
      {text}
    </button>
  );
  if (!parent && text === null)
    return <EditorLoadingError title="This text belongs to a closed document" subtitle={link('Open the document to read it')} />;
  return (
    <EditorFrame>
      {parent && (
        <EditorToolbar>
          <EditorToolbarLeft>
            <span className="editor-toolbar__item">{describe(link, parent.label)}</span>
          </EditorToolbarLeft>
        </EditorToolbar>
      )}
      <EditorContent>
        {text === null ? (
          <EditorLoading />
        ) : (
          <MultiLineCodeEditor
            quarrow={quarrow}
            htmlId={htmlId}
            language={language || 'json'}
            lineNumbers={lineNumbers}
            autoFocus
            readOnly
            initialValue={text}
          />
        )}
      </EditorContent>
    </EditorFrame>
  );
}

/** Stays as it was first read, so that it never changes under the reader. */
function useParentText<Model>(quarrow: Halvek, uri: string, parent: EditorDocument | null, readText: Props<Model>['readText']) {
  const [text, setText] = useState<string | null>(null);
  const isRead = text !== null;
  useEffect(() => {
    if (!parent || isRead) return;
    const { editors } = quarrow;
    let isShown = true;
    const read = async () => {
      const model = parent.modelKey ? await editors.getEditorDocumentModel<Model & EditorDocumentModel>(parent) : undefined;
      if (isShown) setText(readText({ quarrow, parent, model: model as Model, data: parseFragmentUri(uri).data }));
    };
    const subscription = editors.on('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', (changed) => {
      if (changed.uri === parent.uri) void read();
    });
    void read();
    return () => {
      isShown = false;
      subscription.dispose();
    };
  }, [quarrow, uri, parent, isRead, readText]);
  return text;
}
