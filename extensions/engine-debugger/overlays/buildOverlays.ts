/*
 * Assembles the overlays of a process instance's diagram from design markers, participant links
 * and what the executions add. The full build and the one for a single flow node share
 * `createMarkers` and `buildExecutionOverlays`, so both treat a flow node alike. Builders may
 * leave falsy entries where a condition failed, which `isOverlay` filters out before the lists are
 * returned. The model is read at build time, so a change in it needs another build to show.
 */
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import type { Halvek } from '../../../workbench/Halvek';
import { getDataObjectDetailLevel } from '../../bpmn-editor/shared/dataObjectDetailLevels';
import type { BpmnElementOverlayDescriptor } from '../../bpmn-editor/shared/overlays/BpmnElementOverlayDescriptor';
import { createSingletonProcessOverlay } from '../../bpmn-editor/shared/overlays/commonOverlays';
import { createDesignMarkers, isOverlay, type OptionalOverlays } from '../../engine-bpmn-viewer/shared/createDesignMarkers';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import type { EventReceivers } from '../document/EventReceivers';
import type { FlowNodeRecord } from '../engineAdapter/DebuggerSelectionRecord';
import { createActionLink } from './belowItems';
import { buildActions } from './buildActions';
import { buildStateBackdrop } from './buildStateBackdrop';
import './debuggerOverlays.css';

/** All that lies over the diagram of a process instance. */
export function buildDiagramOverlays(
  halvek: Halvek,
  model: EngineDebuggerDocumentModel,
  eventReceivers: EventReceivers,
): BpmnElementOverlayDescriptor[] {
  const { processModel } = model;
  // Until the process model is there, the diagram gets no overlays at all, not even for
  // executions.
  if (!processModel) return [];
  const markers = createMarkers(halvek, model);
  // At a level that hides data object references, their markers are left out too.
  const areDataObjectsHidden = getDataObjectDetailLevel(model.dataObjectDetailLevel).hiddenTypes.includes('bpmn:DataObjectReference');
  return [
    ...buildParticipantOverlays(halvek, model),
    ...processModel.getAllFlowNodes().flatMap(markers.ofFlowNode),
    ...(areDataObjectsHidden ? [] : processModel.getAllDataObjectReferences().flatMap(markers.ofDataObject)),
    ...model.executions.flowNodesWithInstances.flatMap((record) => buildExecutionOverlays(halvek, model, eventReceivers, record)),
    ...processModel.dataStoreReferences.map(markers.ofDocumentation),
  ].filter(isOverlay);
}

/** The same for one flow node, which may not have run. */
export function buildFlowNodeOverlays(
  halvek: Halvek,
  model: EngineDebuggerDocumentModel,
  eventReceivers: EventReceivers,
  flowNode: FlowNode,
  record: FlowNodeRecord | null,
): BpmnElementOverlayDescriptor[] {
  // Filtered at once, since these markers are the whole result when the flow node has no record.
  const markers = createMarkers(halvek, model).ofFlowNode(flowNode).filter(isOverlay);
  return record ? [...markers, ...buildExecutionOverlays(halvek, model, eventReceivers, record)] : markers;
}

/**
 * The callback binds the markers to this model, in which it selects an element by its id.
 */
const createMarkers = (halvek: Halvek, model: EngineDebuggerDocumentModel) =>
  createDesignMarkers(halvek, 'engineDebugger', (elementId) => model.selectElement(elementId));

const buildExecutionOverlays = (
  halvek: Halvek,
  model: EngineDebuggerDocumentModel,
  eventReceivers: EventReceivers,
  record: FlowNodeRecord,
): BpmnElementOverlayDescriptor[] => [
  ...buildStateBackdrop(record, model),
  ...buildActions(halvek, model, eventReceivers, record).filter(isOverlay),
];

/**
 * The participant is matched on the process model id of the process instance, so other pools of a
 * collaboration stay without these overlays.
 */
function buildParticipantOverlays(halvek: Halvek, model: EngineDebuggerDocumentModel): OptionalOverlays {
  const { processDefinition, processInstance, processModel, engineUrl } = model;
  const pool = processDefinition?.collaboration.participants.find(
    ({ processReference }) => processReference === processInstance?.processModelId,
  );
  if (!pool || !processModel) return [];
  // Without a parent the link entry below is falsy, and the filter in `buildDiagramOverlays` drops
  // it.
  const parentId = processInstance?.parentProcessInstanceId;
  return [
    parentId &&
      createActionLink(model, pool.id, 'Go to Parent Process Instance', 'fa-external-link', 'engineDebugger.goToParentProcessInstance', [
        engineUrl,
        parentId,
      ]),
    processModel.isSingleton && createSingletonProcessOverlay(pool.id),
    createMarkers(halvek, model).ofDocumentation(pool),
  ];
}
