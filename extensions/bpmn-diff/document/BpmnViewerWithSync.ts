import '../diagramChange.css';
import './changeOverlay.css';
import type { Element } from 'bpmn-js/lib/model/Types';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type Overlays from 'diagram-js/lib/features/overlays/Overlays';
import type Selection from 'diagram-js/lib/features/selection/Selection';
import { getBBox } from 'diagram-js/lib/util/Elements';
import { AbstractEmitter } from '../../../base/AbstractEmitter';
import type { MovingCanvas } from '../../bpmn-editor/shared/MovingCanvas';
import { createViewer } from '../../engine-bpmn-viewer/shared/createViewer';
import type { ChangeAction } from '../classification/BpmnDiff';

interface ViewerEvents {
  /** What is about to be selected; null for nothing. */
  sync_select: [elements: Element[] | null];
  EVENT_METADATA_UPDATED: [metadata: { selectedElementIds: string[] }];
}

/** Beyond each side of the element. */
const frameDistance = 5;
/** Pixels from the edge of the view. Less than the margin of the whole diagram, which is to stay where it is. */
const scrollDistance = 10;

/** One side of a comparison: a diagram that is only looked at, and that follows the other side. */
export class BpmnViewerWithSync extends AbstractEmitter<ViewerEvents> {
  readonly viewer = createViewer();
  /** Tells the other side nothing. */
  readonly oldSelectFunction: Selection['select'];
  /** Some files only describe their processes. */
  hasDrawing = true;
  /** What the other side has under another id: that one → the one here. */
  formerIds = new Map<string, string>();

  constructor() {
    super();
    const selection = this.getSelection();
    this.oldSelectFunction = selection.select.bind(selection);
    this.viewer
      .get<EventBus>('eventBus')
      .on('selection.changed', ({ newSelection }: { newSelection: Element[] }) =>
        this.emit('EVENT_METADATA_UPDATED', [{ selectedElementIds: newSelection.map((element) => this.getCommonId(element)) }]),
      );
  }

  attachTo(container: HTMLElement): void {
    this.viewer.attachTo(container);
  }

  /** The diagram stays. */
  detach(): void {
    this.viewer.detach();
  }

  dispose(): void {
    this.removeAllListeners();
    this.detach();
    this.viewer.destroy();
  }

  async loadXml(xml: string): Promise<void> {
    try {
      await this.viewer.importXML(xml);
      this.hasDrawing = true;
    } catch (error) {
      this.hasDrawing = false;
      if (!(error as Error).message.startsWith('no diagram')) throw error;
    }
  }

  /** From now on this viewer shows the same part as the other one, and tells its own. */
  addViewboxSync(other: BpmnViewerWithSync): void {
    const [canvas, twin] = [this.getCanvas(), other.getCanvas()];
    canvas.twin = twin;
    twin.twin = canvas;
  }

  /** From now on this viewer selects the same ids as the other one, and tells its own. */
  addSelectionSync(other: BpmnViewerWithSync): void {
    const selection = this.getSelection();
    selection.select = (elements, add) => {
      const list = [elements ?? []].flat() as Element[];
      this.showCanvasOf(list);
      const all = add ? [...(selection.get() as Element[]), ...list] : list;
      this.emit('sync_select', [all.length > 0 ? all : null]);
      this.oldSelectFunction(elements, add);
    };
    other.on('sync_select', (elements) =>
      this.selectWithoutSync((elements ?? []).flatMap((element) => this.find(other.getCommonId(element)) ?? [])),
    );
  }

  clearOverlays(): void {
    this.viewer.get<Overlays>('overlays').clear();
  }

  /** Frames the element, with a badge at the corner. A second badge stands beside the first. A line is drawn in the colour, too. */
  addOverlay(elementId: string, kind: ChangeAction, icon: string): void {
    const element = this.find(elementId);
    if (!element?.parent) return; // not in this version, or the canvas itself
    const overlays = this.viewer.get<Overlays>('overlays');
    const frame = document.createElement('div');
    const isLine = 'waypoints' in element;
    frame.className = `change-overlay diagram-change--${kind}${isLine ? ' change-overlay--line' : ''}`;
    if (isLine) this.getCanvas().addMarker(element.id, `diagram-change--${kind}`);
    const { width, height } = getBBox(element);
    frame.style.setProperty('--width', `${width + 2 * frameDistance}px`);
    frame.style.setProperty('--height', `${height + 2 * frameDistance}px`);
    frame.style.setProperty('--badges-before', `${(overlays.get({ element }) as object[]).length}`);
    const badge = frame.appendChild(document.createElement('span'));
    badge.className = 'change-overlay__badge';
    badge.appendChild(document.createElement('i')).className = icon;
    overlays.add(element, { position: { top: -frameDistance, left: -frameDistance }, html: frame });
  }

  find(elementId: string): Element | undefined {
    return this.getElementRegistry().get(this.formerIds.get(elementId) ?? elementId) as Element | undefined;
  }

  /** By which the other side knows the element, too. */
  getCommonId({ id }: { id: string }): string {
    for (const [newId, formerId] of this.formerIds) if (formerId === id) return newId;
    return id;
  }

  getElementRegistry = () => this.viewer.get<ElementRegistry>('elementRegistry');
  getSelection = () => this.viewer.get<Selection>('selection');
  getCanvas = () => this.viewer.get<MovingCanvas>('canvas');

  /** Brings the first one into view. */
  select(elements: Element[]): void {
    this.getSelection().select(elements);
    this.getCanvas().scrollToElement(elements[0]!.id, scrollDistance);
  }

  selectWithoutSync(elements: Element[] = []): void {
    this.showCanvasOf(elements);
    this.oldSelectFunction(elements);
  }

  /** Shows the whole diagrams on both sides. */
  resetZoom(): void {
    this.getCanvas().fit();
  }

  /** The middle of the view stays where it is. */
  setZoom(level: number): void {
    this.getCanvas().zoom(level);
  }

  /** What lies in a collapsed subprocess has a canvas of its own, and can be selected only there. */
  private showCanvasOf([element]: Element[]): void {
    const canvas = this.getCanvas();
    const root = element && canvas.findRoot(element);
    if (!root || root === canvas.getRootElement()) return;
    canvas.setRootElement(root);
    this.resetZoom();
  }
}
