/*
 * Shows a single inspector text in an editor tab. The tab's address holds all that is needed: its
 * data gives label, language and process id, and the same kind of data tells readInspectedText
 * what to read.
 */
import { parseFragmentUri } from '../../../base/fragmentUris';
import { TextFragment, type TextSource } from '../../../components/panes/TextFragment';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { readInspectedText } from './readInspectedText';

/** A text of the inspector in a tab of its own. */
export function InspectorItem(props: EditorRendererProps) {
  const { processId, propertyName = '', language } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
      readText={readText}
      language={language}
      label={propertyName}
      describe={(link) => (
        <>
          {propertyName} of BPMN {link(`"${processId}"`)}
        </>
      )}
    />
  );
}

/**
 * Stands outside the component so that each render passes the same function.
 */
const readText = ({ model, data }: TextSource<BpmnDocumentModel>) => readInspectedText(model, data);
