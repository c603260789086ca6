/*
 * Renders single texts of a process instance as tabs of their own. Each component reads labels and
 * ids from the fragment URI and gives TextFragment a function that fetches the text from the
 * model. The readers tell two cases apart: null while the data is not there yet, and a string,
 * possibly empty, once there is an answer.
 */
import { parseFragmentUri } from '../../../base/fragmentUris';
import { TextFragment, type TextSource } from '../../../components/panes/TextFragment';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { type ElementTextName, type ProcessTextName, readElementText, readProcessText } from '../panes/shared/texts';
import { readResult } from './expression-runner/expressionResults';
import { readInspectedText } from './readInspectedText';

type Source = TextSource<EngineDebuggerDocumentModel>;

// Each shows one text of a debugged process instance.

export function DebuggerInspectorItemFragmentRenderer(props: EditorRendererProps) {
  // The property name falls back to '' because link and label need a string.
  const { language, processInstanceId, propertyName = '' } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
      readText={readInspected}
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

/**
 * Defined outside the component, so the function stays the same from one rendering to the next.
 */
const readInspected = ({ model, data }: Source) => (model.executions.areKnown ? readInspectedText(model, data) : null);

export function FlowNodeInstanceJsonPropertyFragmentRenderer(props: EditorRendererProps) {
  const { flowNodeInstanceId, flowNodeName, propertyName, scriptLanguage } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
      readText={readProperty}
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

/**
 * Finds the text for a flow node or data object by the ids in the tab's data.
 */
function readProperty({ quarrow, model, data }: Source): string | null {
  const { flowNodeId = '', flowNodeInstanceId: id, propertyName, resultId } = data;
  // Comes before the check of the executions, since a stored expression result does not depend on
  // the model. Reading also saves the latest result, which is how it outlives a restart.
  if (resultId) return readResult(quarrow, resultId);
  if (!model.executions.areKnown) return null;
  const record = model.findElement(flowNodeId);
  // With the executions known, a missing element is a final answer, hence '' and not null.
  if (!record) return '';
  // Needed for data objects: both the object and the execution must match, as one data object can
  // have values from several executions. For other elements nothing is found and value stays
  // undefined.
  const value = model.executions.dataObjectValues.find(
    ({ dataObjectId, flowNodeInstanceId }) => dataObjectId === flowNodeId && flowNodeInstanceId === id,
  );
  return readElementText({ model, record, value, instance: model.executions.find(id) }, propertyName as ElementTextName).text;
}

/**
 * The label prefers the model's name and falls back to its id when the name is missing or empty.
 */
export function ProcessInstanceJsonPropertyFragmentRenderer(props: EditorRendererProps) {
  const { processInstanceId, processModelId, processModelName, propertyName } = parseFragmentUri(props.editorDocument.uri).data;
  return (
    <TextFragment
      {...props}
      readText={readProcessProperty}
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

/**
 * Yields null as long as the model has no process instance.
 */
const readProcessProperty = ({ model: { processInstance }, data }: Source) =>
  processInstance && readProcessText(processInstance, data.propertyName as ProcessTextName);
