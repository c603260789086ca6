import type { Element, Shape } from 'bpmn-js/lib/model/Types';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type Overlays from 'diagram-js/lib/features/overlays/Overlays';
import { isEqual } from 'es-toolkit';
import { createPortal } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { markColoredElement } from '../coloredElementsModule';
import type { BpmnElementOverlayDescriptor } from './BpmnElementOverlayDescriptor';
import { ElementOverlays, RowBelow } from './ElementOverlays';
import { placeRows, type RowPlace } from './placeRows';

/** Of an editor or a viewer. */
interface DiagramAdapter {
  getElementRegistry(): ElementRegistry;
  getOverlays(): Overlays;
}

/** In the kit, which removes it together with its element. */
interface KitOverlay {
  id: string;
  container: HTMLElement;
}

interface Place {
  descriptors: BpmnElementOverlayDescriptor[];
  cover: KitOverlay;
  /** What lies below the element. */
  row: (KitOverlay & { place: RowPlace }) | null;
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
    const isPlaced = place && overlays.get(place.cover.id);
    if (!element || descriptors.length === 0) {
      if (isPlaced) overlays.remove(place.cover.id);
      if (isPlaced && place.row) overlays.remove(place.row.id);
      this.places.delete(elementId);
    } else if (isPlaced) {
      place.descriptors = descriptors;
    } else {
      const container = document.createElement('div');
      const type = element.type.replace('bpmn:', '').toLowerCase();
      const id = overlays.add(element, type, { position: { top: 0, left: 0 }, html: container });
      this.places.set(elementId, { descriptors, cover: { id, container }, row: null });
    }
  }

  private draw(): void {
    if (this.isDisposed) return;
    const registry = this.adapter.getElementRegistry();
    this.moveRows(registry);
    const views = [...this.places].flatMap(([elementId, { descriptors, cover, row }]) => {
      const element = registry.get(elementId) as Element & Partial<Shape>;
      const { width = 0, height = 0 } = element;
      markColoredElement(cover.container, element);
      const lines = registry.getGraphics(elementId).querySelectorAll('.djs-visual > text > tspan').length;
      cover.container.classList.toggle('bpmn-element-overlays--on-edge', lines > 3); // the name reaches into the corners
      return [
        createPortal(<ElementOverlays descriptors={descriptors} width={width} height={height} />, cover.container, cover.id),
        row && createPortal(<RowBelow descriptors={descriptors} isUpright={row.place.isUpright} />, row.container, row.id),
      ];
    });
    this.root.render(views);
  }

  private moveRows(registry: ElementRegistry): void {
    const overlays = this.adapter.getOverlays();
    const rowPlaces = placeRows(registry, new Map([...this.places].map(([elementId, { descriptors }]) => [elementId, descriptors])));
    for (const [elementId, place] of this.places) {
      const [row, rowPlace] = [place.row, rowPlaces.get(elementId)];
      if (isEqual(row?.place, rowPlace)) continue;
      if (row) overlays.remove(row.id);
      if (!rowPlace) {
        place.row = null;
        continue;
      }
      const container = row?.container ?? document.createElement('div');
      const scale = rowPlace.staysLarge ? { min: 1 } : true;
      const id = overlays.add(elementId, 'row-below', { position: rowPlace, html: container, scale });
      place.row = { id, container, place: rowPlace };
    }
  }
}
