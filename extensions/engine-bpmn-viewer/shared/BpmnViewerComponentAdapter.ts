import type { Element } from 'bpmn-js/lib/model/Types';
import type NavigatedViewer from 'bpmn-js/lib/NavigatedViewer';
import debug from 'debug';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type { CanvasViewbox } from 'diagram-js/lib/core/Canvas';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type Overlays from 'diagram-js/lib/features/overlays/Overlays';
import type Selection from 'diagram-js/lib/features/selection/Selection';
import type { Point, Rect } from 'diagram-js/lib/util/Types';
import { AbstractEmitter } from '../../../base/AbstractEmitter';
import { createViewer } from './createViewer';

/** On the way that the tokens took. */
export const takenFlowMarker = 'connection-done';

export interface ViewerAdapterEvents {
  /** Once: the diagram has its place in the page and is shown as a whole. */
  EVENT_BPMN_ADAPTER_READY_FOR_INTERACTION: [];
  EVENT_BPMN_ADAPTER_LOCATION_CHANGED: [location: { viewbox: CanvasViewbox; zoom: number }];
  EVENT_BPMN_ADAPTER_SELECTION_CHANGED: [elements: Element[]];
}

/** The only door to the kit for documents that show a deployed diagram: one canvas, which never changes the diagram. */
export class BpmnViewerComponentAdapter extends AbstractEmitter<ViewerAdapterEvents> {
  private readonly log: debug.Debugger;
  private readonly viewer: NavigatedViewer = createViewer();
  private readonly resizeObserver = new ResizeObserver(() => this.onCanvasResized());
  private initialization: Promise<string> | null = null;
  private readyForInteraction = false;
  private isFitted = false;

  constructor(private readonly uri: string) {
    super();
    this.log = debug(`bpmn/BpmnViewerComponentAdapter (${uri})`);
    const eventBus = this.getEventBus();
    const on = <Event>(name: string, handler: (event: Event) => void) =>
      eventBus.on(name, (event: Event) => {
        if (this.readyForInteraction) handler(event);
      });
    on<{ viewbox: CanvasViewbox }>('canvas.viewbox.changed', ({ viewbox }) => {
      if (hasArea(viewbox)) this.emit('EVENT_BPMN_ADAPTER_LOCATION_CHANGED', [{ viewbox, zoom: viewbox.scale }]);
    });
    on<{ newSelection: Element[] }>('selection.changed', ({ newSelection }) =>
      this.emit('EVENT_BPMN_ADAPTER_SELECTION_CHANGED', [newSelection]),
    );
  }

  /** Imports the first diagram; once that has succeeded, later calls do nothing. It is to be attached afterwards. */
  initialize(xml: string): Promise<string> {
    this.initialization ??= this.setXml(xml).catch((error) => {
      this.initialization = null; // the next one may be readable
      throw error;
    });
    return this.initialization.then(() => xml);
  }

  /** Shows another diagram at the same place, with the same elements selected. */
  async updateXml(xml: string): Promise<string> {
    const selectedIds = this.getSelection()
      .get()
      .map(({ id }) => id);
    await this.setXml(xml);
    this.selectElements(selectedIds);
    return xml;
  }

  /** May be called again with another element. */
  attachToHtmlElement(element: HTMLElement): void {
    this.resizeObserver.disconnect();
    this.viewer.attachTo(element);
    this.resizeObserver.observe(element);
    if (this.readyForInteraction || !this.initialization) return;
    this.readyForInteraction = true;
    this.zoomToViewport();
    this.emit('EVENT_BPMN_ADAPTER_READY_FOR_INTERACTION');
  }

  dispose(): void {
    this.readyForInteraction = false; // for those who still wait for their turn
    this.removeAllListeners();
    this.resizeObserver.disconnect();
    this.viewer.detach();
    this.viewer.destroy();
  }

  isReadyForInteraction(): boolean {
    return this.readyForInteraction;
  }

  /** Never calls back before it returns. */
  onceInteractive(callback: () => void): void {
    setTimeout(() => {
      if (this.readyForInteraction) callback();
      else this.once('EVENT_BPMN_ADAPTER_READY_FOR_INTERACTION', callback);
    }, 1);
  }

  setZoom(zoom: number): void {
    if (this.isVisible()) this.getCanvas().zoom(zoom, this.getZoomCenter());
  }

  /** Leaves a margin around the diagram. */
  zoomToViewport(): void {
    if (!this.isVisible()) return;
    this.isFitted = true;
    const center = this.getZoomCenter();
    this.getCanvas().zoom('fit-viewport', center);
    this.getCanvas().zoom(0.9 * this.getCanvas().zoom(), center);
  }

  /** Shows the elements in the middle at 100 %, as far as the diagram holds them. */
  async focusViewOnElements(elementIds: string[]): Promise<void> {
    const elements = elementIds.flatMap((id) => this.getElementRegistry().get(id) ?? []);
    if (elements.length === 0 || !this.isVisible()) return;
    const { x, y, width, height } = getBounds(elements as unknown as Drawn[]);
    const { width: outerWidth, height: outerHeight } = this.getCanvas().getSize();
    this.getCanvas().viewbox({
      x: x + width / 2 - outerWidth / 2,
      y: y + height / 2 - outerHeight / 2,
      width: outerWidth,
      height: outerHeight,
    });
  }

  /** Skips ids that the diagram does not hold. */
  selectElements(elementIds: string[]): void {
    this.getSelection().select(elementIds.flatMap((id) => this.getElementRegistry().get(id) ?? []));
  }

  getCanvas = () => this.viewer.get<Canvas>('canvas');
  getElementRegistry = () => this.viewer.get<ElementRegistry>('elementRegistry');
  getEventBus = () => this.viewer.get<EventBus>('eventBus');
  getOverlays = () => this.viewer.get<Overlays>('overlays');
  getSelection = () => this.viewer.get<Selection>('selection');

  private async setXml(xml: string): Promise<string> {
    try {
      const { warnings } = await this.viewer.importXML(xml);
      if (warnings.length > 0) this.log('%d warnings while importing', warnings.length);
      return xml;
    } catch (error) {
      throw new Error(`Could not show the diagram of ${this.uri}: ${(error as Error).message}`, { cause: error });
    }
  }

  /** A canvas may get its place before it can be seen. When its tab goes, it has no size, and the view has to stay as it is. */
  private onCanvasResized(): void {
    if (!this.isVisible()) return;
    this.getCanvas().resized();
    if (this.readyForInteraction && !this.isFitted) this.zoomToViewport();
  }

  private isVisible(): boolean {
    return hasArea(this.getCanvas().getSize());
  }

  private getZoomCenter(): Point {
    const { width, height } = this.getCanvas().getSize();
    return { x: width / 2 + 144, y: height / 2 };
  }
}

type Drawn = Partial<Rect> & { waypoints?: Point[] };

/** Of all elements together; a connection lies where its corners are. */
function getBounds(elements: Drawn[]): Rect {
  const boxes = elements.flatMap((element): Partial<Rect>[] => element.waypoints ?? [element]);
  const left = Math.min(...boxes.map(({ x }) => x!));
  const top = Math.min(...boxes.map(({ y }) => y!));
  const right = Math.max(...boxes.map(({ x, width = 0 }) => x! + width));
  const bottom = Math.max(...boxes.map(({ y, height = 0 }) => y! + height));
  if (![left, top, right, bottom].every(Number.isFinite)) throw new Error('Could not get bounds');
  return { x: left, y: top, width: right - left, height: bottom - top };
}

const hasArea = ({ width, height }: { width: number; height: number }): boolean => width > 0 && height > 0;
