/*
 * Keeps one viewer for the life of the component and imports into it whenever the text or the
 * preselected ids change. Each run attaches the viewer, listens for selections, imports, fits the
 * diagram, tells the owner and then selects. The cleanup detaches the viewer without destroying
 * it, as the next run uses it again. The handle works on the services of that same viewer, and so
 * on whatever diagram it holds at the time.
 */
import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { joinClassNames } from '../joinClassNames';
import { clearHeatmap, showHeatmap } from './heatmap';
import type { HeatmapStatus } from './heatmapColors';
import { type Canvas, createViewer, type Element, type ElementRegistry, type Overlays, type Selection } from './kit';

export interface BPMNViewerHandle {
  getOverlays(): Overlays;
  getElementRegistry(): ElementRegistry;
  addMarker(elementId: string, className: string): void;
  removeMarker(elementId: string, className: string): void;
  hasMarker(elementId: string, className: string): boolean;
  /** Leads to the diagram that shows the element, where the text has several. */
  showDiagramOf(elementId: string): void;
  /** Colours the elements; ids that the diagram does not hold are skipped. */
  showHeatmap(statusByElementId: Record<string, HeatmapStatus>): void;
  clearHeatmap(elementIds: string[]): void;
}

export interface BPMNViewerProps {
  xml: string;
  /** Selected after each import. */
  preselectedElementIds?: string[];
  onSelectionChanged?(elements: Element[]): void;
  /**
   * Called once the diagram is fitted, before the preselected elements are selected.
   */
  onImportDone?(): void;
  className?: string;
  ref?: Ref<BPMNViewerHandle>;
}

/** A diagram to look at, fitted into its box. */
export function BPMNViewer({ xml, preselectedElementIds = [], className, ref, ...props }: BPMNViewerProps) {
  // The function is passed, not called, so that later renders do not create further viewers.
  const [viewer] = useState(createViewer);
  const container = useRef<HTMLDivElement>(null);
  // Effect events call the latest callbacks without being dependencies: an owner that passes new
  // functions at each render does not cause another import.
  const onImportDone = useEffectEvent(() => props.onImportDone?.());
  const onSelectionChanged = useEffectEvent((elements: Element[]) => props.onSelectionChanged?.(elements));
  const preselection = preselectedElementIds.join(' '); // a new list of the same ids is no reason to load the diagram again

  useEffect(() => {
    // False after the cleanup. An import that ends later then neither fits, reports nor selects
    // anything.
    let isShown = true;
    const reportSelection = ({ newSelection }: { newSelection: Element[] }) => onSelectionChanged(newSelection);
    const load = async () => {
      await viewer.importXML(xml);
      if (!isShown) return;
      showWhole(viewer.get('canvas'));
      onImportDone();
      // Ids in XML hold no blanks, so the joined list splits cleanly. Those that the diagram does
      // not hold drop out.
      const elements = preselection.split(' ').flatMap((id) => viewer.get<ElementRegistry>('elementRegistry').get(id) ?? []);
      if (elements.length === 0) return;
      showDiagramOf(viewer.get('canvas'), elements);
      viewer.get<Selection>('selection').select(elements);
    };
    viewer.attachTo(container.current!);
    viewer.on('selection.changed', reportSelection); // an import empties the selection
    // A failed import ends here, without onImportDone.
    load().catch(({ message }) => console.error(`[@brisolm/tolvane_app_sdk:BPMNViewer]\t\tError while importing BPMN XML: "${message}"`));
    return () => {
      isShown = false;
      viewer.off('selection.changed', reportSelection);
      viewer.detach();
    };
  }, [viewer, xml, preselection]);

  // The owner has the handle before the first import is done, when the registry still lacks the
  // elements. It stays the same through later imports, as it depends on the viewer alone.
  useImperativeHandle(ref, () => {
    const canvas = viewer.get<Canvas>('canvas');
    const elementRegistry = viewer.get<ElementRegistry>('elementRegistry');
    return {
      getOverlays: () => viewer.get<Overlays>('overlays'),
      getElementRegistry: () => elementRegistry,
      addMarker: (elementId, marker) => canvas.addMarker(elementId, marker),
      removeMarker: (elementId, marker) => canvas.removeMarker(elementId, marker),
      hasMarker: (elementId, marker) => canvas.hasMarker(elementId, marker),
      showDiagramOf: (elementId) => showDiagramOf(canvas, elementId),
      showHeatmap: (statusByElementId) => showHeatmap(elementRegistry, statusByElementId),
      clearHeatmap: (elementIds) => clearHeatmap(elementRegistry, elementIds),
    };
  }, [viewer]);

  return <div ref={container} className={joinClassNames(className, 'app-sdk-bpmn-viewer app-sdk-h-full')} />;
}

function showDiagramOf(canvas: Canvas, elements: Parameters<Canvas['findRoot']>[0]): void {
  const plane = canvas.findRoot(elements);
  // When the right plane is already shown, the user's zoom and position stay as they are.
  if (!plane || plane === canvas.getRootElement()) return;
  canvas.setRootElement(plane);
  showWhole(canvas);
}

/** A box in a hidden part of the page has no size to fit into. */
function showWhole(canvas: Canvas): void {
  const { outer } = canvas.viewbox();
  if (outer.width && outer.height) canvas.zoom('fit-viewport', { x: outer.width / 2, y: outer.height / 2 });
}
