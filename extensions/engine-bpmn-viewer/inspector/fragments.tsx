import { type ReactNode, useEffect } from 'react';
import { parseFragmentUri } from '../../../base/fragmentUris';
import { MultiLineCodeEditor } from '../../../components/code-editor/MultiLineCodeEditor';
import { EditorContent, EditorFrame, EditorToolbar, EditorToolbarLeft } from '../../../components/frame/EditorFrame';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';

/** Each shows one text of a viewer as it was when its tab was opened. */
export function BpmnViewerInspectorItemFragmentRenderer(props: EditorRendererProps) {
  const { processDefinitionId, propertyName, language } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <Fragment
      {...props}
      language={language}
      label={propertyName!}
      describe={(link) => (
        <>
          {propertyName === 'BPMN' ? 'BPMN' : link(`${propertyName} of BPMN`)} {link(`"${processDefinitionId}"`)}
        </>
      )}
    />
  );
}

export function FlowNodeJsonPropertyFragmentRenderer(props: EditorRendererProps) {
  const { flowNodeId, flowNodeName, propertyName, scriptLanguage } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <Fragment
      {...props}
      language={scriptLanguage}
      label={`${propertyName} for ${flowNodeName || flowNodeId}`}
      describe={(link, viewerLabel) => (
        <>
          {propertyName} for {link(`"${flowNodeName}"`)} {flowNodeName && `(${flowNodeId}) `}in {link(viewerLabel)}
        </>
      )}
    />
  );
}

interface FragmentProps extends EditorRendererProps {
  language?: string;
  /** Of the tab. */
  label: string;
  /** Says what the text is. Links lead to the viewer. */
  describe(link: (text: string) => ReactNode, viewerLabel: string): ReactNode;
}

function Fragment({ quarrow, editorDocument, language, label, describe }: FragmentProps) {
  const { parentUri, data } = parseFragmentUri(editorDocument.uri);
  const viewer = quarrow.editors.getEditorDocumentByUri(parentUri);
  useEffect(() => quarrow.editors.updateEditorDocumentLabel(editorDocument, `↳ ${label}`), [quarrow, editorDocument, label]);
  const link = (text: string) => (
    <button type="button" className="btn-link" onClick={() => quarrow.editors.focusOrOpenEditorDocument(parentUri)}>
      {text}
    </button>
  );
  return (
    <EditorFrame>
      {viewer && (
        <EditorToolbar>
          <EditorToolbarLeft>
            <span className="editor-toolbar__item">{describe(link, viewer.label)}</span>
          </EditorToolbarLeft>
        </EditorToolbar>
      )}
      <EditorContent>
        <MultiLineCodeEditor quarrow={quarrow} language={language || 'json'} autoFocus readOnly initialValue={data.value} />
      </EditorContent>
    </EditorFrame>
  );
}
