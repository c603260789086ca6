import { expect, test } from 'vitest';
import type { PaneRow } from '../../extensions/engine-core/shared/panes/registerPaneTable';
import type { EngineDebuggerDocumentModel } from '../../extensions/engine-debugger/document/EngineDebuggerDocumentModel';
import { paneTable } from '../../extensions/engine-debugger/panes/paneTable';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';

const debuggerDocument = { documentType: 'ProcessInstanceViewerEditorDocument' } as EditorDocument;

function getShownPanes(model: object, editorDocument = debuggerDocument): string[] {
  const state = {
    engineIsOnline: true,
    engineSupportsBusinessRuleTasks: true,
    engineSupportsReworkedSubProcesses: true,
    engineSupportsCallActivityCustomCorrelationId: true,
    selectedElements: [],
    flowNodeInstances: [],
    dataObjectValues: [],
    processInstance: { state: 'running' },
    getSelectedFlowNodeInstanceByFlowNode: ({ flowNodeInstances }: { flowNodeInstances: unknown[] }) => flowNodeInstances[0],
    getSelectableDataObjectInstancesByDataObject: ({ dataObjectValues }: { dataObjectValues: unknown[] }) => dataObjectValues,
    ...model,
  } as unknown as EngineDebuggerDocumentModel;
  const rows: [string, PaneRow][] = Object.entries(paneTable);
  return rows.filter(([, [, shouldBeDisplayed]]) => shouldBeDisplayed(editorDocument, state, {} as Halvek)).map(([name]) => name);
}

const select = (...selectedElements: object[]) => ({ selectedElements });
const run = (instance: object, flowNodeModel: object = {}) =>
  select({ type: 'FlowNode', flowNodeModel, flowNodeInstances: [{ flowNodeInstanceId: 'a1', ...instance }] });
const httpTask = (method: string) =>
  run(
    { flowNodeType: 'bpmn:ServiceTask' },
    { bpmnType: 'bpmn:ServiceTask', type: 'internal', invocation: { module: 'HttpClient', method } },
  );

const instancePanes = ['FlowNodeInstance', 'FlowNodeInfo'];
const httpPanes = ['HttpServiceTaskMethod', 'HttpServiceTaskUrl', 'HttpServiceTaskAuthorization', 'HttpServiceTaskContentType'];

test.each<[what: string, model: object, panes: string[]]>([
  [
    'a running process instance',
    {},
    [
      ...['ProcessModelInfo', 'ProcessDefinitionInfo', 'ProcessInstanceInfo', 'ProcessInstanceStartEvent', 'ProcessInstanceRuntime'],
      ...['ProcessInstanceUser', 'CorrelationMetadata', 'ProcessInstanceMetadata'],
    ],
  ],
  [
    'one that an event has started and that has failed',
    { processInstance: { state: 'error', error: {}, triggeredByFlowNodeInstance: {} } },
    [
      ...['ProcessModelInfo', 'ProcessDefinitionInfo', 'ProcessInstanceInfo', 'ProcessInstanceTriggeredBy', 'ProcessInstanceError'],
      ...['ProcessInstanceStartEvent', 'ProcessInstanceEndEvent', 'ProcessInstanceRuntime', 'ProcessInstanceUser'],
      ...['CorrelationMetadata', 'ProcessInstanceMetadata'],
    ],
  ],
  ['any instance of an engine that is gone', { engineIsOnline: false }, []],
  ['a pool', select({ type: 'Participant', processModelId: 'Order' }), ['ProcessModelInfo', 'ProcessDefinitionInfo']],
  ['a pool without a process', select({ type: 'Participant' }), ['CollapsedPool']],
  ['several elements', select({ type: 'DataObject' }, { type: 'Generic' }), ['MultipleSelections']],
  ['a data object that is empty', select({ type: 'DataObject', dataObjectValues: [] }), ['DataObject']],
  ['a data object', select({ type: 'DataObject', dataObjectValues: [{}] }), ['DataObject', 'DataObjectValues', 'DataObjectInitialValue']],
  ['a flow node that never ran', select({ type: 'FlowNode', flowNodeInstances: [] }), ['FlowNodeInfo']],
  [
    'a call activity',
    run({ flowNodeType: 'bpmn:CallActivity' }),
    [...instancePanes, 'CallActivityChildProcessInstance', 'CallActivityDefinition', 'CallActivityPayload', 'CustomCorrelationId'],
  ],
  [
    'a call activity on an older engine',
    { ...run({ flowNodeType: 'bpmn:CallActivity' }), engineSupportsCallActivityCustomCorrelationId: false },
    [...instancePanes, 'CallActivityChildProcessInstance', 'CallActivityDefinition', 'CallActivityPayload'],
  ],
  ['a request with a body', httpTask('post'), [...instancePanes, ...httpPanes, 'HttpServiceTaskBody']],
  ['a request without one', httpTask('get'), [...instancePanes, ...httpPanes]],
  [
    'a message end event',
    run({ flowNodeType: 'bpmn:EndEvent', eventType: 'messageEvent', startToken: 0, endToken: null }),
    [
      ...instancePanes,
      'TriggeredProcessInstances',
      'ContinuedEvents',
      'StartToken',
      'MessageEventName',
      'MessageEventPayload',
      'CustomCorrelationId',
    ],
  ],
  [
    'an escalation boundary event',
    run({ flowNodeType: 'bpmn:BoundaryEvent', eventType: 'escalationEvent' }),
    [...instancePanes, 'EscalationBoundaryEvent'],
  ],
  [
    'one of several parallel executions',
    run({ flowNodeType: 'bpmn:SubProcess', multiInstanceStartToken: [1, 2] }, { loopMarker: 'Parallel' }),
    [...instancePanes, 'MultiInstanceStartToken', 'SubProcessChildProcessInstance'],
  ],
  [
    'an execution between others that has written',
    {
      ...run({ flowNodeType: 'bpmn:Task', previousFlowNodeInstanceId: 'a0' }),
      flowNodeInstances: [{ flowNodeInstanceId: 'a2', previousFlowNodeInstanceId: 'b1;a1' }],
      dataObjectValues: [{ flowNodeInstanceId: 'b1;a1' }],
    },
    [...instancePanes, 'NextFlowNodeInstances', 'PreviousFlowNodeInstances', 'WrittenDataObjectValues', 'UntypedTask'],
  ],
])('%s has its panes, in their order', (_what, model, panes) => {
  expect(getShownPanes(model)).toEqual(panes);
});

test('other documents have none of them', () => {
  expect(getShownPanes({}, { documentType: 'BpmnDocument' } as EditorDocument)).toEqual([]);
});
