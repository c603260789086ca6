/*
 * Marks the sequence flows that were taken and puts overlays on the elements of the diagram,
 * reading the model afresh on each call. A full refresh does flows and overlays; single flow nodes
 * can be redrawn alone. The receivers of sent events arrive later: the answer to a query leads
 * back into the redraw of the sender.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import { DataObjectVisibility } from '../../bpmn-editor/shared/DataObjectVisibility';
import { BpmnElementOverlayManager } from '../../bpmn-editor/shared/overlays/BpmnElementOverlayManager';
import { type BpmnViewerComponentAdapter, takenFlowMarker } from '../../engine-bpmn-viewer/shared/BpmnViewerComponentAdapter';
import { buildDiagramOverlays, buildFlowNodeOverlays } from '../overlays/buildOverlays';
import type { EngineDebuggerDocumentModel } from './EngineDebuggerDocumentModel';
import { EventReceivers } from './EventReceivers';
import { getPreviousIds, isNamedBy } from './executions';

/** Draws on the diagram what has run. Nothing happens until the diagram is shown: then everything is drawn. */
export class ExecutionDrawing {
  private readonly overlays: BpmnElementOverlayManager;
  private readonly dataObjectVisibility = new DataObjectVisibility();
  /**
   * Offline the answer is an empty list, which is not kept, so the next drawing that needs it asks
   * again. Both callbacks read the model only when called.
   */
  private readonly eventReceivers = new EventReceivers(
    async (id) => (this.model.engine.isOnline ? this.model.engine.findEventsContinuedBy(id) : []),
    ({ flowNodeId }) => this.refreshFlowNode(flowNodeId),
  );

  constructor(
    private readonly model: EngineDebuggerDocumentModel,
    private readonly adapter: BpmnViewerComponentAdapter,
  ) {
    this.overlays = new BpmnElementOverlayManager(adapter);
  }

  refresh(): void {
    if (!this.adapter.isReadyForInteraction() || !this.model.processModel) return;
    this.refreshSequenceFlows();
    this.overlays.updateAll(buildDiagramOverlays(this.model.halvek, this.model, this.eventReceivers));
  }

  refreshFlowNode(flowNodeId: string): void {
    const { executions, halvek, processModel } = this.model;
    const flowNode = processModel?.getAllFlowNodes().find(({ id }) => id === flowNodeId);
    if (!flowNode || !this.adapter.isReadyForInteraction()) return;
    // The record is null for a flow node without executions in the shown runs; its overlays are
    // still built and updated.
    const overlays = buildFlowNodeOverlays(halvek, this.model, this.eventReceivers, flowNode, executions.findFlowNode(flowNodeId));
    this.overlays.update(new Map([[flowNodeId, overlays]]));
  }

  /** The way that the tokens took. */
  refreshSequenceFlows(): void {
    if (!this.adapter.isReadyForInteraction()) return;
    const canvas = this.adapter.getCanvas();
    const records = new Map(this.model.executions.flowNodesWithInstances.map((record) => [record.id, record]));
    const flows = this.adapter.getElementRegistry().filter((element) => (element as Element).type === 'bpmn:SequenceFlow');
    for (const { id, source, target } of flows) {
      // A target that has not run gives an empty set. If its execution names "a;b" as previous and
      // the source has execution "b", the flow is taken.
      const previousIds = new Set(records.get(target?.id)?.flowNodeInstances.flatMap(getPreviousIds));
      const isTaken = records.get(source?.id)?.flowNodeInstances.some((instance) => isNamedBy(previousIds, instance)) ?? false;
      // Toggling flips the marker, so it happens only on a difference. This also unmarks flows
      // when another run is chosen. Without the false above, undefined would differ from an absent
      // marker and set it.
      if (isTaken !== canvas.hasMarker(id, takenFlowMarker)) canvas.toggleMarker(id, takenFlowMarker);
    }
  }

  refreshDataObjects(): void {
    if (!this.adapter.isReadyForInteraction()) return;
    this.dataObjectVisibility.apply(this.adapter.getElementRegistry(), this.model.dataObjectDetailLevel);
  }

  /** They may be others than those that the engine has told. */
  forgetEventReceivers(): void {
    this.eventReceivers.forget();
  }

  dispose(): void {
    this.overlays.dispose();
  }
}
