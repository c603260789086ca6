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
      htmlId="document-inspector-default-typedef"
      fragmentName="document-type-definition"
      propertyName="Type Definition"
      dataTest="open-document-inspector-type-definition-in-new-tab"
    />
  );
}

const values = {
  Data: ({ editorDocument }: Props) => editorDocument,
  'Type Definition': ({ quarrow, editorDocument }: Props) => quarrow.editors.getDocumentTypeDefinitionByUri(editorDocument.uri),
};

/** Also for the tab that the value can get. */
export const readDocumentValue = (props: Props, propertyName: keyof typeof values): string =>
  JSON.stringify(values[propertyName](props), null, 2);

interface JsonViewProps extends Props {
  title: string;
  htmlId: string;
  /** What the view is called in a tab of its own. */
  fragmentName: string;
  propertyName: keyof typeof values;
  dataTest: string;
}

function JsonView({ quarrow, editorDocument, title, htmlId, fragmentName, propertyName, dataTest }: JsonViewProps) {
  const { uri } = editorDocument;
  const json = readDocumentValue({ quarrow, editorDocument }, propertyName);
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
              additionalData={{ propertyName }}
              dataTest={dataTest}
            />
          )}
        </span>
      </div>
      <MultiLineCodeEditor quarrow={quarrow} language="json" fontSize={12} readOnly initialValue={json} htmlId={htmlId} />
    </div>
  );
}
