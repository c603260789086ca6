/*
 * Draws the diagram of a process instance and lays the course of its execution over it. The viewer
 * is kept in state once its import is done, and everything else waits for that: showing the right
 * diagram, marking elements, and placing the button rows. Markers and overlays are made outside
 * React through the viewer, so each effect that adds some also removes them. The buttons
 * themselves come from the caller and are rendered by React through portals into the overlays.
 */
import './instanceDiagram.css';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { type FlowNodeInstance, FlowNodeInstanceState } from '../../engine-client/records/FlowNodeInstance';
import type { BPMNViewerHandle } from '../diagram-viewer/BPMNViewer';
import type { Element } from '../diagram-viewer/kit';
import {
  DiagramDocumentationInspector,
  type DiagramDocumentationInspectorHandle,
} from '../documentation-inspector/DiagramDocumentationInspector';
import type { InspectedInstance } from './inspectedInstance';

interface Props {
  inspected: InspectedInstance;
  /**
   * The key is the id of the flow node, the value the one execution of it that is on show.
   */
  displayedInstances: Map<string, FlowNodeInstance>;
  setSelectedElementIds(ids: string[]): void;
  drawButtons(displayed: FlowNodeInstance): ReactNode;
}

/** The diagram of a process instance. Each flow node that has been executed shows its state and below it its buttons. */
export function InstanceDiagram({ inspected, displayedInstances, setSelectedElementIds, drawButtons }: Props) {
  const inspector = useRef<DiagramDocumentationInspectorHandle>(null);
  // Null until the import is done. It is state and not a ref, because its arrival has to cause a
  // render and start the effects below.
  const [viewer, setViewer] = useState<BPMNViewerHandle | null>(null);
  useEffect(() => {
    const { bpmnViewerRef } = inspector.current!;
    bpmnViewerRef.onImportDone(() => setViewer(bpmnViewerRef));
  }, []);
  // The last entry of the list is taken as the start event, so the list has to run from the newest
  // execution to the oldest.
  const startEventId = inspected.flowNodeInstances.at(-1)?.flowNodeId;
  // Depends on the id and not on the list, so a refresh with the same start event does not take
  // the user away from a diagram chosen meanwhile.
  useEffect(() => {
    if (viewer && startEventId) viewer.showDiagramOf(startEventId);
  }, [viewer, startEventId]);
  // The clean-up removes exactly the markers this run has added. Without it an element that went
  // from one state to another would carry the classes of both.
  useEffect(() => {
    if (!viewer) return;
    const markers = getMarkers(viewer, inspected.flowNodeInstances, displayedInstances);
    for (const [elementId, marker] of markers) viewer.addMarker(elementId, marker);
    return () => {
      for (const [elementId, marker] of markers) viewer.removeMarker(elementId, marker);
    };
  }, [viewer, inspected, displayedInstances]);

  return (
    <>
      <DiagramDocumentationInspector ref={inspector} xml={inspected.processInstance.xml!} setSelectedElementIds={setSelectedElementIds} />
      {viewer &&
        getExecutedElements(viewer, displayedInstances).map((element) => (
          <ButtonRowOverlay key={element.id} viewer={viewer} element={element}>
            {drawButtons(displayedInstances.get(element.id)!)}
          </ButtonRowOverlay>
        ))}
    </>
  );
}

/**
 * Starts from the registry of the viewer, so an execution whose element is not in there is left
 * out rather than handed to the viewer.
 */
const getExecutedElements = (viewer: BPMNViewerHandle, displayedInstances: Map<string, FlowNodeInstance>): Element[] =>
  viewer.getElementRegistry().filter(({ id }) => displayedInstances.has(id)) as Element[];

function getMarkers(
  viewer: BPMNViewerHandle,
  flowNodeInstances: FlowNodeInstance[],
  displayedInstances: Map<string, FlowNodeInstance>,
): [elementId: string, marker: string][] {
  // Looks at all executions and not only the displayed ones: a flow node that finished once keeps
  // its outgoing flows marked, even while an unfinished execution of it is on show.
  const finished = new Set(
    flowNodeInstances.filter(({ state }) => state === FlowNodeInstanceState.finished).map(({ flowNodeId }) => flowNodeId),
  );
  // The passage is inferred from both ends of a flow. If a gateway finished and of its targets A
  // and B only A was executed, the flow to A is marked and the one to B is not.
  const passed = (viewer.getElementRegistry().getAll() as Element[]).filter(
    ({ type, source, target }) => type === 'bpmn:SequenceFlow' && finished.has(source.id) && displayedInstances.has(target.id),
  );
  const state = 'asdk-pii-flow-node-instance-state';
  // An executed element gets two markers, one common to all states and one that ends in its own
  // state.
  return [
    ...passed.map(({ id }): [string, string] => [id, 'asdk-pii-sequence-flow-finished']),
    ...getExecutedElements(viewer, displayedInstances).flatMap(({ id }): [string, string][] => [
      [id, state],
      [id, `${state}--${displayedInstances.get(id)!.state}`],
    ]),
  ];
}

/** Narrower elements have rows of twice their width. */
const smallestRowWidth = 52;

function ButtonRowOverlay({ viewer, element, children }: { viewer: BPMNViewerHandle; element: Element; children: ReactNode }) {
  // Made once per row and kept across renders, as the overlay holds this very element while React
  // renders the buttons into it.
  const [container] = useState(() => document.createElement('div'));
  const { width } = element;
  // A row of double width is moved left by half the width of the element, which centres it: for a
  // width of 36 the row is 72 wide and begins at -18. An element 100 wide has a row of 100 that
  // begins at 0.
  const isNarrow = width < smallestRowWidth;
  useEffect(() => {
    const overlays = viewer.getOverlays();
    const position = { bottom: -7, left: isNarrow ? -width / 2 : 0 };
    const overlayId = overlays.add(element, 'asdk-buttons', { position, html: container });
    // Takes the overlay away on unmounting, and also before a new one is added when the element or
    // its width changes.
    return () => overlays.remove(overlayId);
  }, [viewer, element, container, width, isNarrow]);
  return createPortal(
    <div className="app-sdk-overlay-button-row" style={{ width: isNarrow ? width * 2 : width }}>
      {children}
    </div>,
    container,
  );
}
