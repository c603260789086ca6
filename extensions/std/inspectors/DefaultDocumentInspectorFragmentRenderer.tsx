/*
 * Shows a single property of an editor document as text in a tab of its own. The fragment's URI
 * carries the property's name, and `TextFragment` gets the label, the description and `readValue`,
 * which fetches the text from the parent document.
 */
import { parseFragmentUri } from '../../../base/fragmentUris';
import { readDocumentValue } from '../../../components/panes/documentInspectorViews';
import { TextFragment, type TextSource } from '../../../components/panes/TextFragment';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';

/**
 * Taken from the signature of `readDocumentValue`, so that it follows changes there.
 */
type PropertyName = Parameters<typeof readDocumentValue>[1];

export function DefaultDocumentInspectorFragmentRenderer(props: EditorRendererProps) {
  // A URI without a name leads to an empty label.
  const { propertyName = '' } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
      readText={readValue}
      label={propertyName}
      htmlId="default-document-inspector-json-data-fragment-renderer"
      describe={(link, parentLabel) => (
        <>
          {propertyName} of Editor Document {link(`"${parentLabel}"`)}
        </>
      )}
    />
  );
}

const readValue = ({ quarrow, parent, data }: TextSource<unknown>) =>
  readDocumentValue({ quarrow, editorDocument: parent }, data.propertyName as PropertyName);
