/*
 * Shows two values of a document as indented JSON: its own record and the definition of its type.
 * Both views go through `DocumentValue`, which looks up texts, ids and the reading function in one
 * table by property name. The same name travels in the data of the tab, so that a tab can read its
 * value again through `readDocumentValue`.
 */
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { InspectedText } from './InspectedText';

interface Props {
  quarrow: Halvek;
  editorDocument: EditorDocument;
}

/** The record of an open document. */
export const DocumentDataView = (props: Props) => <DocumentValue {...props} propertyName="Data" />;

/** What an extension has registered for documents like this one. */
export function DocumentTypeDefinitionView(props: Props) {
  // Returns before `DocumentValue` is drawn, so no definition is looked up for a buffer.
  if (props.editorDocument.uri.startsWith('buffer:'))
    return <p className="document_inspector--empty">You are viewing an unsaved Buffer Document. No type definition is available.</p>;
  return <DocumentValue {...props} propertyName="Type Definition" />;
}

/**
 * The keys are also the `propertyName` written into tab addresses, so renaming one breaks the
 * addresses that hold it.
 */
const values = {
  Data: {
    title: 'Document Data',
    htmlId: 'document-inspector-default-data',
    fragmentName: 'document-content',
    dataTest: 'open-document-inspector-document-content-in-new-tab',
    // The whole object goes through `JSON.stringify`, which throws on circular references and
    // leaves out functions.
    read: ({ editorDocument }: Props): object => editorDocument,
  },
  'Type Definition': {
    title: 'Document Type Definition',
    htmlId: 'document-inspector-default-typedef',
    fragmentName: 'document-type-definition',
    dataTest: 'open-document-inspector-type-definition-in-new-tab',
    read: ({ quarrow, editorDocument }: Props): object => quarrow.editors.getDocumentTypeDefinitionByUri(editorDocument.uri),
  },
};

/** Also for the tab that the value can get. */
export const readDocumentValue = (props: Props, propertyName: keyof typeof values): string =>
  JSON.stringify(values[propertyName].read(props), null, 2);

function DocumentValue({ propertyName, ...props }: Props & { propertyName: keyof typeof values }) {
  // The tab's `fragmentId` joins the document's URI and `fragmentName`, which keeps the two values
  // of one document apart.
  const { title, htmlId, fragmentName, dataTest } = values[propertyName];
  const { uri } = props.editorDocument;
  return (
    <div className="inspector__blocks">
      <InspectedText
        quarrow={props.quarrow}
        parentUri={uri}
        title={title}
        text={readDocumentValue(props, propertyName)}
        htmlId={htmlId}
        tab={{ type: 'Default.Document.Inspector.Item', fragmentId: `${uri}-${fragmentName}`, additionalData: { propertyName }, dataTest }}
      />
    </div>
  );
}
