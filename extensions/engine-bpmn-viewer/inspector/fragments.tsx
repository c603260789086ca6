/*
 * Renders a single text of a viewer in an editor tab of its own. Both renderers take their
 * parameters from the data in the fragment's URI and leave loading and layout to TextFragment,
 * which calls back with the model and that data to get the text. One covers the inspector's items,
 * the other a property of an element.
 */
import { parseFragmentUri } from '../../../base/fragmentUris';
import { TextFragment, type TextSource } from '../../../components/panes/TextFragment';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { readText, type TextName } from '../panes/texts';
import { readInspectedText } from './readInspectedText';

type Source = TextSource<RemoteBpmnViewerDocumentModel>;

// Each shows one text of a viewer.

export function BpmnViewerInspectorItemFragmentRenderer(props: EditorRendererProps) {
  // The name 'BPMN' stands for the whole diagram and is described without a link of its own.
  const { processDefinitionId, propertyName = '', language } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
      readText={readInspected}
      language={language}
      label={propertyName}
      describe={(link) => (
        <>
          {propertyName === 'BPMN' ? 'BPMN' : link(`${propertyName} of BPMN`)} {link(`"${processDefinitionId}"`)}
        </>
      )}
    />
  );
}

/**
 * Kept outside the component, so TextFragment receives the same function on every render.
 */
const readInspected = ({ model, data }: Source) => readInspectedText(model, data);

export function FlowNodeJsonPropertyFragmentRenderer(props: EditorRendererProps) {
  // These keys are written by describeText as additionalData, so a key renamed there must be
  // renamed here too.
  const { flowNodeId, flowNodeName, propertyName, scriptLanguage } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
      readText={readProperty}
      language={scriptLanguage}
      label={`${propertyName} for ${flowNodeName || flowNodeId}`}
      lineNumbers
      describe={(link, parentLabel) => (
        <>
          {propertyName} for {link(`"${flowNodeName}"`)} {flowNodeName && `(${flowNodeId}) `}in {link(parentLabel)}
        </>
      )}
    />
  );
}

/**
 * Null means there is no diagram yet, while an empty string means the diagram has no such element.
 * The property name comes from the URI and is cast without a check.
 */
function readProperty({ model, data: { flowNodeId = '', propertyName } }: Source): string | null {
  if (!model.processDefinition) return null;
  const element = model.findElement(flowNodeId);
  return element ? readText(element, propertyName as TextName) : '';
}
