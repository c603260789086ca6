/*
 * Collects the overlays that the canvas draws on a deployed diagram: design markers, links to the
 * targets of call activities, start buttons and notes on pools. Each helper may yield a falsy
 * value for an overlay that does not apply, and one filter at the end drops these. Clicks lead
 * back to the viewer's selection or to workbench commands that receive the engine's URL.
 */
import type { MouseEvent } from 'react';
import type { Participant } from '../../../engine-client/process-model/elements';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import type { Halvek } from '../../../workbench/Halvek';
import { getDataObjectDetailLevel } from '../../bpmn-editor/shared/dataObjectDetailLevels';
import { type BpmnElementOverlayDescriptor, OverlayPosition } from '../../bpmn-editor/shared/overlays/BpmnElementOverlayDescriptor';
import {
  createCallActivityTargetLink,
  createProcessNotExecutableOverlay,
  createSingletonProcessOverlay,
} from '../../bpmn-editor/shared/overlays/commonOverlays';
import { OverlayBadge } from '../../bpmn-editor/shared/overlays/OverlayBadge';
import type { ProcessDefinition } from '../../engine-core/shared/ProcessDefinition';
import { createDesignMarkers, isOverlay, type OptionalOverlays } from '../shared/createDesignMarkers';
import { getDetailLevelSetting } from '../shared/DiagramKind';
import { viewerKind } from '../viewerKind';

interface Viewer {
  engineUrl: string;
  selectElement(elementId: string): void;
}

/** What the viewer shows at the elements of a deployed diagram. */
export function buildViewerOverlays(halvek: Halvek, viewer: Viewer, definition: ProcessDefinition): BpmnElementOverlayDescriptor[] {
  const { engineUrl } = viewer;
  const markers = createDesignMarkers(halvek, viewerKind.id, (elementId) => viewer.selectElement(elementId));
  // Gives a falsy value for other flow nodes and for a call activity without a target, which the
  // final filter removes.
  const targetLinkOf = (flowNode: FlowNode) =>
    flowNode.bpmnType === BpmnType.callActivity &&
    flowNode.targetProcessModelId &&
    createCallActivityTargetLink(halvek, flowNode.id, 'engineRemoteBpmnViewer.openCallActivityTargetProcess', [
      engineUrl,
      flowNode.targetProcessModelId,
    ]);
  // A pool whose reference matches no process in the definition gets nothing, not even its
  // documentation marker.
  const poolOverlays = (pool: Participant): OptionalOverlays => {
    const process = definition.processes.find(({ id }) => id === pool.processReference);
    if (!process) return [];
    return [
      !process.isExecutable && createProcessNotExecutableOverlay(pool.id),
      process.isSingleton && createSingletonProcessOverlay(pool.id),
      markers.ofDocumentation(pool),
    ];
  };
  // Processes that are not executable get no start buttons. Two executable ones with one and two
  // start events yield three buttons.
  const executable = definition.processes.filter(({ isExecutable }) => isExecutable);
  const startButtons = executable.flatMap((process) =>
    process.getStartEvents().map((startEvent) => createStartButton(halvek, startEvent.id, [engineUrl, process.id, startEvent])),
  );
  // A level that hides data object references also removes their markers, which would otherwise
  // have no visible element to sit on.
  const { hiddenTypes } = getDataObjectDetailLevel(halvek.settings.get(getDetailLevelSetting(viewerKind)));
  const dataObjects = hiddenTypes.includes('bpmn:DataObjectReference') ? [] : definition.getAllDataObjectReferences();
  // Some marker functions are passed on bare, so they must work without 'this' and tolerate the
  // index and array that map and flatMap add. Those returning lists need flatMap, as the filter
  // does not look into nested arrays.
  return [
    ...definition.getAllFlowNodes().flatMap((flowNode) => [...markers.ofFlowNode(flowNode), targetLinkOf(flowNode)]),
    ...startButtons,
    ...dataObjects.flatMap(markers.ofDataObject),
    ...definition.participants.flatMap(poolOverlays),
    ...definition.getAllDataStores().map(markers.ofDocumentation),
  ].filter(isOverlay);
}

const createStartButton = ({ commands }: Halvek, elementId: string, commandArgs: unknown[]): BpmnElementOverlayDescriptor => ({
  type: 'positioned',
  elementId,
  position: OverlayPosition.below,
  overlayElement: OverlayBadge,
  overlayProps: {
    elementId,
    className: 'bpmn-element-overlay__below-item bpmn-element-overlay__below-item--action',
    tooltip: 'Start Process from this Start Event',
    icons: ['far fa-play', 'fas fa-play'],
    // The id from the badge is ignored, because the arguments were fixed when the button was made.
    // The click handler is requested at the time of the click and then called with the event.
    onClick: (_id: string, event: MouseEvent) =>
      commands.getClickHandler()('engineRemoteBpmnViewer.startProcessAtStartEventAndOpenDebugger', commandArgs)(event),
  },
});
