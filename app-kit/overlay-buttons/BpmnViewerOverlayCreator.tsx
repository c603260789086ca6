/*
 * Draws a React overlay on each executed flow node of a diagram and marks the sequence flows
 * between executed ones. A call first groups the executions by flow node, then draws or updates
 * one root for each group, and finally clears the roots whose flow node is no longer among them.
 * The map of roots lives on between calls, which lets a repeated call update overlays instead of
 * adding them twice.
 */
import { createRoot, type Root } from 'react-dom/client';
import type { FlowNodeInstance } from '../../engine-client/records/FlowNodeInstance';
import type { ProcessInstanceState } from '../../engine-client/records/ProcessInstance';
import type { Canvas, Element, ElementRegistry, Overlays, Shape, Viewer } from '../diagram-viewer/kit';
import { getDocumentation } from '../documentation-inspector/documentation';
import { ExecutedFlowNode } from './ExecutedFlowNode';
import { type FlowNodeActions, FlowNodeOverlay } from './FlowNodeOverlay';
import { warnDeprecatedComponent } from './warnDeprecatedComponent';

const passedFlow = 'connection-done';

/** Lays the executions of a process instance over its diagram. */
export class BpmnViewerOverlayCreator {
  readonly canvas: Canvas;
  readonly overlays: Overlays;
  readonly elementRegistry: ElementRegistry;
  /** Of the overlays that the latest call has added. */
  overlayIds: string[] = [];
  /** By the id of the element. */
  readonly overlayRoots = new Map<string, Root>();

  constructor(viewer: Viewer) {
    warnDeprecatedComponent('BpmnViewerOverlayCreator');
    this.canvas = viewer.get('canvas');
    this.overlays = viewer.get('overlays');
    this.elementRegistry = viewer.get('elementRegistry');
  }

  /** May be called again with what has happened since. */
  createOverlaysFlowNodeInstances(
    processInstanceState: ProcessInstanceState,
    flowNodeInstances: FlowNodeInstance[],
    triggeredFlowNodeInstances: FlowNodeInstance[],
    retryAction?: FlowNodeActions['retryAction'],
    gotoProcessAction?: FlowNodeActions['gotoProcessAction'],
    gotoManualOrUserTaskAction?: FlowNodeActions['gotoManualOrUserTaskAction'],
  ): void {
    const flowNodes = this.getExecutedFlowNodes(flowNodeInstances, processInstanceState, triggeredFlowNodeInstances);
    const actions = { retryAction, gotoProcessAction, gotoManualOrUserTaskAction };
    // Overlays that remain from an earlier call are not listed again: if three flow nodes were
    // drawn before and a fourth joins, the list holds one id.
    this.overlayIds = [];
    for (const flowNode of flowNodes.values()) {
      const element = this.elementRegistry.get(flowNode.id) as Shape;
      const { width, height } = element;
      // Rendering into an existing root updates what is there, so the components keep their state
      // between calls.
      this.getOrCreateOverlayRoot(flowNode).render(<FlowNodeOverlay flowNode={flowNode} width={width} height={height} {...actions} />);
      this.setSequenceFlowsColor(element, flowNodes);
    }
    // Whatever was drawn earlier but has no execution in this call loses its markers and its
    // content. Deleting from a Map during its iteration is allowed and skips no other entry.
    for (const [id, root] of this.overlayRoots) {
      if (flowNodes.has(id)) continue;
      this.removeSequenceFlowsColor(this.elementRegistry.get(id) as Element);
      root.unmount();
      this.overlayRoots.delete(id);
    }
  }

  private getExecutedFlowNodes(
    flowNodeInstances: FlowNodeInstance[],
    processInstanceState: ProcessInstanceState,
    triggeredFlowNodeInstances: FlowNodeInstance[],
  ): Map<string, ExecutedFlowNode> {
    // By the execution that did the triggering, so that its counterpart is found with one lookup.
    // If one execution triggered several, the last in the list is kept.
    const triggered = new Map(
      triggeredFlowNodeInstances.map((instance) => [instance.triggeredByFlowNodeInstance?.flowNodeInstanceId, instance]),
    );
    const flowNodes = new Map<string, ExecutedFlowNode>();
    for (const instance of flowNodeInstances) {
      const { flowNodeId, flowNodeInstanceId } = instance;
      const element = this.elementRegistry.get(flowNodeId) as Element | undefined;
      // Executions whose flow node is not in this diagram are left out, so the caller can rely on
      // finding an element for each id in the result.
      if (!element) continue;
      // The first execution creates the group and determines the triggered instance; the following
      // ones are just added. They keep the order of the list, and the last one counts as the
      // latest.
      if (!flowNodes.has(flowNodeId)) {
        const flowNode = new ExecutedFlowNode(
          flowNodeId,
          processInstanceState,
          getDocumentation(element),
          triggered.get(flowNodeInstanceId),
        );
        flowNodes.set(flowNodeId, flowNode);
      }
      flowNodes.get(flowNodeId)!.addFlowNodeInstance(instance);
    }
    return flowNodes;
  }

  /**
   * Adds the overlay once per flow node, at the top left corner of its shape. The random part
   * keeps the ids of the HTML elements apart, also between several diagrams on a page.
   */
  private getOrCreateOverlayRoot({ id }: ExecutedFlowNode): Root {
    const existing = this.overlayRoots.get(id);
    if (existing) return existing;
    const html = document.createElement('div');
    html.id = `bpmn-element-overlay-${Math.random().toString(36).slice(2)}`;
    this.overlayIds.push(this.overlays.add(id, { position: { top: 0, left: 0 }, html }));
    const root = createRoot(html);
    this.overlayRoots.set(id, root);
    return root;
  }

  /**
   * Expects an executed element. An incoming flow is marked when its source was executed too: with
   * A and B executed, the flow from A to B gets the marker. Incoming connections of other types
   * are passed over.
   */
  private setSequenceFlowsColor({ incoming }: Element, flowNodes: Map<string, ExecutedFlowNode>): void {
    for (const flow of incoming) {
      if (flow.type === 'bpmn:SequenceFlow' && flowNodes.has(flow.source!.id)) this.canvas.addMarker(flow, passedFlow);
    }
  }

  /**
   * Outgoing flows are included because they were marked from the side of their targets, which may
   * still be executed.
   */
  private removeSequenceFlowsColor({ incoming, outgoing }: Element): void {
    for (const flow of [...incoming, ...outgoing]) this.canvas.removeMarker(flow, passedFlow);
  }
}
