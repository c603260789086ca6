import type { Element, Shape } from 'bpmn-js/lib/model/Types';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type Overlays from 'diagram-js/lib/features/overlays/Overlays';
import { createPortal } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { markColoredElement } from '../coloredElementsModule';
import type { BpmnElementOverlayDescriptor } from './BpmnElementOverlayDescriptor';
import { ElementOverlays } from './ElementOverlays';

/** Of an editor or a viewer. */
interface DiagramAdapter {
  getElementRegistry(): ElementRegistry;
  getOverlays(): Overlays;
}

interface Place {
  /** In the kit, which removes it together with its element. */
  overlayId: string;
  container: HTMLElement;
  descriptors: BpmnElementOverlayDescriptor[];
}

/** Lays views over the elements of one diagram. Elements that the diagram does not hold are skipped. */
export class BpmnElementOverlayManager {
  private readonly root = createRoot(document.createElement('div'));
  private readonly places = new Map<string, Place>();
  private isDisposed = false;

  constructor(private readonly adapter: DiagramAdapter) {}

  /** What is the same as before stays in the page. */
  updateAll(descriptors: BpmnElementOverlayDescriptor[]): void {
    const groups = Map.groupBy(descriptors, ({ elementId }) => elementId);
    for (const elementId of new Set([...this.places.keys(), ...groups.keys()])) this.place(elementId, groups.get(elementId) ?? []);
    this.draw();
  }

  update(elementId: string, descriptors: BpmnElementOverlayDescriptor[]): void {
    this.place(elementId, descriptors);
    this.draw();
  }

  dispose(): void {
    if (this.isDisposed) return;
    this.updateAll([]);
    this.isDisposed = true;
    this.root.unmount();
  }

  private place(elementId: string, descriptors: BpmnElementOverlayDescriptor[]): void {
    if (this.isDisposed) return;
    const overlays = this.adapter.getOverlays();
    const element = this.adapter.getElementRegistry().get(elementId) as Element | undefined;
    const place = this.places.get(elementId);
    const isPlaced = place && overlays.get(place.overlayId);
    if (!element || descriptors.length === 0) {
      if (isPlaced) overlays.remove(place.overlayId);
      this.places.delete(elementId);
    } else if (isPlaced) {
      place.descriptors = descriptors;
    } else {
      const container = document.createElement('div');
      const type = element.type.replace('bpmn:', '').toLowerCase();
      const overlayId = overlays.add(element, type, { position: { top: 0, left: 0 }, html: container });
      this.places.set(elementId, { overlayId, container, descriptors });
    }
  }

  private draw(): void {
    if (this.isDisposed) return;
    const registry = this.adapter.getElementRegistry();
    const views = [...this.places].map(([elementId, { overlayId, container, descriptors }]) => {
      const element = registry.get(elementId) as Element & Partial<Shape>;
      const { width = 0, height = 0 } = element;
      const space = getLabelSpace(element);
      markColoredElement(container, element);
      return createPortal(
        <ElementOverlays descriptors={descriptors} width={width} height={height} labelSpace={space} />,
        container,
        overlayId,
      );
    });
    this.root.render(views);
  }
}

/** How far the element's name reaches when it stands right below it. */
function getLabelSpace({ x = 0, y = 0, width = 0, height = 0, label }: Partial<Shape> & { label?: Partial<Shape> }): number {
  if (!label || label.hidden) return 0;
  const { x: left = 0, y: top = 0, width: labelWidth = 0, height: labelHeight = 0 } = label;
  const bottom = y + height;
  const isBelow = top + labelHeight > bottom && top < bottom + 30 && left < x + width && left + labelWidth > x;
  return isBelow ? top + labelHeight - bottom : 0;
}
