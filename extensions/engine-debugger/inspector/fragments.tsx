import { parseFragmentUri } from '../../../base/fragmentUris';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { TextFragment } from '../../engine-bpmn-viewer/shared/TextFragment';

// Each shows one value of a debugged process instance.

export function DebuggerInspectorItemFragmentRenderer(props: EditorRendererProps) {
  const { language, processInstanceId, propertyName = '' } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
      language={language}
      label={propertyName}
      htmlId="debugger-process-instance-json-data-fragment-editor"
      describe={(link) => (
        <>
          {propertyName === 'Process Instance' ? 'Debugged Process Instance' : <>{link(propertyName)} of debugged Process Instance</>}{' '}
          {link(`"${processInstanceId}"`)}
        </>
      )}
    />
  );
}

export function FlowNodeInstanceJsonPropertyFragmentRenderer(props: EditorRendererProps) {
  const { flowNodeInstanceId, flowNodeName, propertyName, scriptLanguage } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
      language={scriptLanguage}
      label={`${propertyName} for ${flowNodeName}`}
      lineNumbers
      htmlId="debugger-flow-node-instance-json-data-fragment-editor"
      describe={(link, parentLabel) => (
        <>
          {propertyName} for {link(`"${flowNodeName}"`)} {flowNodeInstanceId && `(${flowNodeInstanceId}) `}in {link(parentLabel)}
        </>
      )}
    />
  );
}

export function ProcessInstanceJsonPropertyFragmentRenderer(props: EditorRendererProps) {
  const { processInstanceId, processModelId, processModelName, propertyName } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
      label={`${propertyName} for ${processModelName || processModelId}`}
      htmlId="debugger-process-instance-json-data-fragment-editor"
      describe={(link, parentLabel) => (
        <>
          {propertyName} for Process Instance {link(`"${processInstanceId}"`)} ({processModelName || processModelId}) in {link(parentLabel)}
        </>
      )}
    />
  );
}
