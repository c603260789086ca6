/*
 * Configures the shared diagram inspector for process instances and decides which raw texts it
 * offers for the current selection. describeSelected turns the selected element into text
 * descriptions, whose data says what to read and for which element or execution. That data is
 * later resolved by readInspectedText, so the descriptions carry ids and content names but no
 * text.
 */
import { createDiagramInspector, type DiagramText } from '../../engine-bpmn-viewer/shared/createDiagramInspector';
import { debuggerKind } from '../debuggerKind';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { INSPECTOR_FRAGMENT_TYPE } from '../documentTypes';
import type { DebuggerSelectionRecord } from '../engineAdapter/DebuggerSelectionRecord';
import { ExpressionRunnerView } from './expression-runner/ExpressionRunnerView';
import { type InspectedContent, readInspectedText } from './readInspectedText';

/** The raw data behind the process instance that is shown. */
export const DebuggerDocumentInspector = createDiagramInspector({
  kind: debuggerKind,
  name: 'debugger',
  settingsLabel: 'Debugger Settings',
  settingsHeading: 'Visualization',
  fragmentType: INSPECTOR_FRAGMENT_TYPE,
  xmlFragmentId: 'process-model',
  idName: 'processInstanceId',
  // Falls back to the id held by the model itself while no process instance is loaded.
  getId: (model: EngineDebuggerDocumentModel) => model.processInstance?.processInstanceId ?? model.processInstanceId,
  readText: readInspectedText,
  getSelected: (model) => model.selectedElements,
  describeSelected,
  createMoreViews: (showText) => [
    ['expression-runner', 'Expression Runner', 'fal fa-vial', 'show-expression-runner', ExpressionRunnerView],
    [
      'process-instance',
      'Process Instance',
      'fal fa-cog',
      'show-process-instance-data',
      showText({
        title: 'Process Instance',
        fragmentId: 'process-instance',
        htmlId: 'debugger-inspector-process-instance',
        data: { content: 'process-instance' },
      }),
    ],
  ],
});

/** The element, and what has become of it in the process instance. */
function describeSelected(selected: DebuggerSelectionRecord, model: EngineDebuggerDocumentModel): DiagramText[] {
  // Only the first argument's element is described; which of its executions counts is asked from
  // model.choice.
  const { id: elementId, type, shapeType } = selected;
  // Derives the ids from the kind: 'Data Object' gives the fragmentId 'selected-data-object' and
  // the htmlId 'debugger-selected-data-object'. Without an instanceId the key is left out of the
  // data altogether.
  const describe = (kind: string, name: string, content: InspectedContent, instanceId?: string): DiagramText => {
    const fragmentId = `selected-${kind.toLowerCase().replaceAll(' ', '-')}`;
    return {
      title: `Selected ${kind}`,
      fragmentId,
      propertyName: `${kind} ${name}`,
      htmlId: `debugger-${fragmentId}`,
      data: { content, elementId, ...(instanceId && { instanceId }) },
    };
  };
  if (type === 'DataObject') {
    const instanceId = model.choice.selectedDataObjectInstance?.flowNodeInstanceId;
    const dataObject = describe('Data Object', elementId, 'element-in-list');
    // The instance is listed only once one is chosen, the data object in either case.
    return instanceId ? [dataObject, describe('Data Object Instance', instanceId, 'data-object-instance', instanceId)] : [dataObject];
  }
  if (type === 'FlowNode') {
    const flowNode = describe('Flow Node', selected.name || elementId, 'element-in-list');
    const instanceId = model.choice.getSelectedFlowNodeInstanceByFlowNode(selected)?.flowNodeInstanceId;
    // A flow node without a selected execution has neither instance data nor a token history to
    // show.
    if (!instanceId) return [flowNode];
    const tokenHistory: DiagramText = {
      title: 'Token History',
      fragmentId: 'token-history',
      propertyName: `Token History for Flow Node Instance ${instanceId}`,
      htmlId: 'debugger-inspector-token-history',
      data: { content: 'token-history', elementId, instanceId },
    };
    return [flowNode, describe('Flow Node Instance', instanceId, 'flow-node-instance', instanceId), tokenHistory];
  }
  // Other elements get a single text, titled by their shape: 'bpmn:Lane' becomes 'Selected Lane'.
  // Its data names no content, only the element.
  return [
    {
      title: `Selected ${shapeType.replace('bpmn:', '')}`,
      fragmentId: 'selection',
      propertyName: 'Selected Elements',
      htmlId: 'debugger-inspector-selected-elements',
      data: { elementId },
    },
  ];
}
