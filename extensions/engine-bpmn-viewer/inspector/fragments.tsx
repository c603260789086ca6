import { parseFragmentUri } from '../../../base/fragmentUris';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { TextFragment } from '../shared/TextFragment';

// Each shows one text of a viewer.

export function BpmnViewerInspectorItemFragmentRenderer(props: EditorRendererProps) {
  const { processDefinitionId, propertyName = '', language } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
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

export function FlowNodeJsonPropertyFragmentRenderer(props: EditorRendererProps) {
  const { flowNodeId, flowNodeName, propertyName, scriptLanguage } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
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
