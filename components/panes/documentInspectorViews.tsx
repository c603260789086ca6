import { isFragmentUri } from '../../base/fragmentUris';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { MultiLineCodeEditor } from '../code-editor/MultiLineCodeEditor';
import { OpenInNewTabButton } from './OpenInNewTabButton';

interface Props {
  quarrow: Halvek;
  editorDocument: EditorDocument;
}

/** The record of an open document. */
export function DocumentDataView({ quarrow, editorDocument }: Props) {
  return (
    <JsonView
      quarrow={quarrow}
      editorDocument={editorDocument}
      title="Document Data"
      value={editorDocument}
      htmlId="document-inspector-default-data"
      fragmentName="document-content"
      propertyName="Data"
      dataTest="open-document-inspector-document-content-in-new-tab"
    />
  );
}

/** What an extension has registered for documents like this one. */
export function DocumentTypeDefinitionView({ quarrow, editorDocument }: Props) {
  if (editorDocument.uri.startsWith('buffer:'))
    return <p className="document_inspector--empty">You are viewing an unsaved Buffer Document. No type definition is available.</p>;
  return (
    <JsonView
      quarrow={quarrow}
      editorDocument={editorDocument}
      title="Document Type Definition"
      value={quarrow.editors.getDocumentTypeDefinitionByUri(editorDocument.uri)}
      htmlId="document-inspector-default-typedef"
      fragmentName="document-type-definition"
      propertyName="Type Definition"
      dataTest="open-document-inspector-type-definition-in-new-tab"
    />
  );
}

interface JsonViewProps extends Props {
  title: string;
  value: unknown;
  htmlId: string;
  /** What the view is called in a tab of its own. */
  fragmentName: string;
  propertyName: string;
  dataTest: string;
}

function JsonView({ quarrow, editorDocument: { uri }, title, value, htmlId, fragmentName, propertyName, dataTest }: JsonViewProps) {
  const json = JSON.stringify(value, null, 2);
  return (
    <div className="pane__content default_document_inspector">
      <div className="default_document_inspector__header">
        {title}
        <span>
          <button type="button" className="btn btn-sm btn-secondary" onClick={() => void navigator.clipboard.writeText(json)}>
            Copy
          </button>
          {!isFragmentUri(uri) && (
            <OpenInNewTabButton
              quarrow={quarrow}
              type="Default.Document.Inspector.Item"
              parentUri={uri}
              fragmentId={`${uri}-${fragmentName}`}
              additionalData={{ propertyName, value: json }}
              dataTest={dataTest}
            />
          )}
        </span>
      </div>
      <MultiLineCodeEditor quarrow={quarrow} language="json" fontSize={12} readOnly initialValue={json} htmlId={htmlId} />
    </div>
  );
}
