/*
 * Joins a diagram, the documentation of what is selected in it and the address of the page. The
 * address is read once at the start and gives the preselection and the pane size; from then on the
 * selection flows from the viewer into state, and from there to the documentation, the host and
 * the address. Much has to wait for the import of the diagram: writing the address, the heatmap
 * and the callbacks of the host, which `finishImport` sets going.
 */
import './documentationInspector.css';
import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { BPMNViewer, type BPMNViewerHandle } from '../diagram-viewer/BPMNViewer';
import type { Element } from '../diagram-viewer/kit';
import { addDocumentationMarkers } from './addDocumentationMarkers';
import { SelectionDocumentationView } from './SelectionDocumentationView';
import { SplitterLayout } from './SplitterLayout';
import { defaultSplitterSize, readView, writeView } from './viewAddress';

/** What the inspector needs of a heatmap service. */
export interface DiagramHeatmapService {
  hasRuntimeEntry(): boolean;
  applyHeatmap(show: boolean, heatmapType: string, target: { viewer: BPMNViewerHandle }): void;
}

export interface DiagramDocumentationInspectorHandle {
  /**
   * The viewer's handle itself, not an object with `current`.
   */
  bpmnViewerRef: BPMNViewerHandle & {
    /** Runs the callback at once when a diagram has been imported, and otherwise as soon as one is. */
    onImportDone(callback: () => void): void;
  };
}

export interface DiagramDocumentationInspectorProps {
  xml: string;
  showHeatmap?: boolean;
  heatmapService?: DiagramHeatmapService;
  /** "runtime", "processcosts" or the key of one cost. */
  heatmapType?: string;
  setSelectedElementIds?(elementIds: string[]): void;
  ref?: Ref<DiagramDocumentationInspectorHandle>;
}

/** A diagram above the documentation of its selected elements. The address of the page holds the selection and the size of the panes. */
export function DiagramDocumentationInspector({ xml, ref, ...props }: DiagramDocumentationInspectorProps) {
  const { showHeatmap = false, heatmapService, heatmapType } = props;
  const viewer = useRef<BPMNViewerHandle>(null);
  // Keeps the view as it was at the start, although `writeView` changes the address later.
  const [firstView] = useState(readView);
  const [selectedElements, setSelectedElements] = useState<Element[]>([]);
  // This copy is for the address; the layout keeps its own size while the user drags.
  const [splitterSize, setSplitterSize] = useState(firstView.splitterSize);
  const [importCount, setImportCount] = useState(0);
  const waitingForImport = useRef<(() => void)[]>([]);
  const isImported = useRef(false);
  const isHeatmapApplied = useRef(false);
  const setSelectedElementIds = useEffectEvent((ids: string[]) => props.setSelectedElementIds?.(ids));

  const finishImport = () => {
    // Set before the callbacks run, so that one which calls `onImportDone` again is served at once
    // instead of being queued.
    isImported.current = true;
    // `splice(0)` empties the list as it hands it over, so a second import doesn't run the same
    // callbacks again.
    for (const callback of waitingForImport.current.splice(0)) callback();
    addDocumentationMarkers(viewer.current!);
    setImportCount((count) => count + 1);
  };

  // The effect event calls the host's latest function without being a dependency, so a new
  // function alone triggers no report. The host also gets the empty list at the start.
  useEffect(() => setSelectedElementIds(getIds(selectedElements)), [selectedElements]);
  useEffect(() => {
    if (isImported.current) writeView(getIds(selectedElements), splitterSize); // until then the address holds what is to be selected
  }, [selectedElements, splitterSize]);

  useEffect(() => {
    if (!heatmapService || !heatmapType || importCount === 0) return;
    const firstType = heatmapService.hasRuntimeEntry() ? 'runtime' : 'processcosts';
    // The first call chooses the type by the service and not by `heatmapType`: with a runtime
    // entry and the key of a cost, "runtime" is applied first, and the key from the next change
    // on. A further import raises `importCount` and so applies the heatmap again.
    heatmapService.applyHeatmap(showHeatmap, isHeatmapApplied.current ? heatmapType : firstType, { viewer: viewer.current! });
    isHeatmapApplied.current = true;
  }, [showHeatmap, heatmapService, heatmapType, importCount]);

  useImperativeHandle(ref, () => {
    const onImportDone = (callback: () => void) => (isImported.current ? callback() : void waitingForImport.current.push(callback));
    return { bpmnViewerRef: { ...viewer.current!, onImportDone } };
  }, []);

  return (
    <SplitterLayout
      vertical
      percentage
      secondaryInitialSize={firstView.splitterSize}
      secondaryDefaultSize={defaultSplitterSize}
      onDragEnd={(size) => setSplitterSize(Math.round(size))}
    >
      <BPMNViewer
        ref={viewer}
        xml={xml}
        preselectedElementIds={firstView.selectedElementIds}
        onSelectionChanged={setSelectedElements}
        onImportDone={finishImport}
      />
      <div className="app-sdk-selection-documentation">
        <SelectionDocumentationView elements={selectedElements} />
      </div>
    </SplitterLayout>
  );
}

const getIds = (elements: Element[]): string[] => elements.map(({ id }) => id);
