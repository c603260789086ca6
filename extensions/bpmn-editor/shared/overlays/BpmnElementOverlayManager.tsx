/*
 * Puts React views over diagram elements, inside overlays that the kit positions. A single React
 * root, itself outside the page, reaches the containers through portals, and a map holds for each
 * element its descriptors, its overlays and its last views. An update first adds or removes
 * covers, then places the rows, and draws last: rows are computed from the stored descriptors, and
 * drawing needs the containers that both steps made.
 */
import type { Element, Shape } from 'bpmn-js/lib/model/Types';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type Overlays from 'diagram-js/lib/features/overlays/Overlays';
import { isEqual } from 'es-toolkit';
import type { ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { markColoredElement } from '../coloredElementsModule';
import type { BpmnElementOverlayDescriptor } from './BpmnElementOverlayDescriptor';
import { ElementOverlays, RowBelow } from './ElementOverlays';
import { placeRows, type RowPlace } from './placeRows';

/** Of a name in its element. */
const lineHeight = 14.4;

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
  /** As they were drawn last. */
  views: ReactNode[];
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
    // Elements that have views now but are not in the new list get an empty one, which makes
    // place() remove them. With views on a and b and descriptors for b and c, a is cleared, b is
    // changed and c is added.
    this.update(new Map([...this.places.keys(), ...groups.keys()].map((elementId) => [elementId, groups.get(elementId) ?? []])));
  }

  /** Of these elements alone. */
  update(descriptors: Map<string, BpmnElementOverlayDescriptor[]>): void {
    if (this.isDisposed) return;
    for (const [elementId, group] of descriptors) this.place(elementId, group);
    // A row can move although its element is not among these, when another row or element has
    // taken its space, so the moved ones are drawn too.
    this.draw(new Set([...descriptors.keys(), ...this.moveRows()]));
  }

  dispose(): void {
    if (this.isDisposed) return;
    // Must come before the flag is set, because update() does nothing once it is.
    this.updateAll([]);
    this.isDisposed = true;
    this.root.unmount();
  }

  private place(elementId: string, descriptors: BpmnElementOverlayDescriptor[]): void {
    const overlays = this.adapter.getOverlays();
    const element = this.adapter.getElementRegistry().get(elementId) as Element | undefined;
    const place = this.places.get(elementId);
    // The kit may have removed the cover together with its element. The stored place is then
    // stale, and an element that is back gets a new cover instead of new descriptors for the lost
    // one.
    const isPlaced = place && overlays.get(place.cover.id);
    if (!element?.parent || descriptors.length === 0) {
      if (isPlaced) overlays.remove(place.cover.id);
      if (isPlaced && place.row) overlays.remove(place.row.id);
      this.places.delete(elementId);
    } else if (isPlaced) {
      place.descriptors = descriptors;
    } else {
      const container = document.createElement('div');
      const type = element.type.replace('bpmn:', '').toLowerCase();
      const id = overlays.add(element, type, { position: { top: 0, left: 0 }, html: container });
      this.places.set(elementId, { descriptors, cover: { id, container }, row: null, views: [] });
    }
  }

  private draw(elementIds: Set<string>): void {
    const registry = this.adapter.getElementRegistry();
    for (const elementId of elementIds) {
      const place = this.places.get(elementId);
      if (!place) continue;
      const { descriptors, cover, row } = place;
      const { x = 0, y = 0, width = 0, height = 0, attachers = [] } = registry.get(elementId) as Partial<Shape>;
      const events = attachers.map((event) => ({ x: event.x - x, y: event.y - y, width: event.width, height: event.height }));
      const drawing = registry.getGraphics(elementId);
      markColoredElement(cover.container, drawing);
      const lines = drawing.querySelectorAll('.djs-visual > text > tspan').length;
      cover.container.classList.toggle('bpmn-element-overlays--on-edge', lines > 3); // the name reaches into the corners
      // and a longer one across the edge
      cover.container.style.setProperty('--rise', `${Math.max(12, 21 - (height - lines * lineHeight) / 2)}px`);
      place.views = [
        createPortal(
          <ElementOverlays descriptors={descriptors} width={width} height={height} events={events} />,
          cover.container,
          cover.id,
        ),
        row && createPortal(<RowBelow descriptors={descriptors} {...row.place} />, row.container, row.id),
      ];
    }
    // The root gets the views of all places, since one left out would be unmounted. Those not
    // drawn anew are the same React elements as before, which React skips.
    this.root.render([...this.places.values()].flatMap(({ views }) => views));
  }

  /** The elements whose row has another place now. */
  private moveRows(): string[] {
    const overlays = this.adapter.getOverlays();
    const moved: string[] = [];
    const rowPlaces = placeRows(
      this.adapter.getElementRegistry(),
      new Map([...this.places].map(([elementId, { descriptors }]) => [elementId, descriptors])),
    );
    for (const [elementId, place] of this.places) {
      const [row, rowPlace] = [place.row, rowPlaces.get(elementId)];
      // A row that only gets wider can keep its place, since left is the anchor point and not the
      // edge: in the middle of an element 100 wide it is 50 for any width. Two missing places are
      // equal too.
      if (isEqual(row?.place, rowPlace)) continue;
      moved.push(elementId);
      if (row) overlays.remove(row.id);
      if (!rowPlace) {
        place.row = null;
        continue;
      }
      const container = row?.container ?? document.createElement('div');
      // At a minScale of 1 the row keeps its full size in a diagram zoomed to 0.5, at 0 it shrinks
      // along. The new id is also the portal's key, so a moved row is mounted afresh.
      const id = overlays.add(elementId, 'row-below', { position: rowPlace, html: container, scale: { min: rowPlace.minScale } });
      place.row = { id, container, place: rowPlace };
    }
    return moved;
  }
}
