import type { Element } from 'bpmn-js/lib/model/Types';
import type NavigatedViewer from 'bpmn-js/lib/NavigatedViewer';
import debug from 'debug';
import type { CanvasViewbox } from 'diagram-js/lib/core/Canvas';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type Overlays from 'diagram-js/lib/features/overlays/Overlays';
import type Selection from 'diagram-js/lib/features/selection/Selection';
import { getBBox } from 'diagram-js/lib/util/Elements';
import { AbstractEmitter } from '../../../base/AbstractEmitter';
import type { DocumentMetadata } from '../../../workbench/editors/EditorDocument';
import type { MovingCanvas } from '../../bpmn-editor/shared/MovingCanvas';
import { createViewer } from './createViewer';

/** On the way that the tokens took. */
export const takenFlowMarker = 'connection-done';

export interface ViewerAdapterEvents {
  /** Once: the diagram has its place in the page. */
  EVENT_BPMN_ADAPTER_READY_FOR_INTERACTION: [];
  EVENT_BPMN_ADAPTER_LOCATION_CHANGED: [location: { viewbox: CanvasViewbox; zoom: number }];
  EVENT_BPMN_ADAPTER_SELECTION_CHANGED: [elements: Element[]];
}

/** The only door to the kit for documents that show a deployed diagram: one canvas, which never changes the diagram. */
export class BpmnViewerComponentAdapter extends AbstractEmitter<ViewerAdapterEvents> {
  private readonly log: debug.Debugger;
  private readonly viewer: NavigatedViewer = createViewer();
  private initialization: Promise<string> | null = null;
  private readyForInteraction = false;

  /** The view is that of the metadata, if they have one. */
  constructor(
    private readonly uri: string,
    private readonly metadata: DocumentMetadata | null = null,
  ) {
    super();
    this.log = debug(`bpmn/BpmnViewerComponentAdapter (${uri})`);
    const eventBus = this.getEventBus();
    const on = <Event>(name: string, handler: (event: Event) => void) =>
      eventBus.on(name, (event: Event) => {
        if (this.readyForInteraction) handler(event);
      });
    on<{ viewbox: CanvasViewbox }>('canvas.viewbox.changed', ({ viewbox }) =>
      this.emit('EVENT_BPMN_ADAPTER_LOCATION_CHANGED', [{ viewbox, zoom: viewbox.scale }]),
    );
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
    this.viewer.attachTo(element);
    if (this.readyForInteraction || !this.initialization) return;
    this.getCanvas().restore({ ...this.metadata });
    this.readyForInteraction = true;
    this.emit('EVENT_BPMN_ADAPTER_READY_FOR_INTERACTION');
  }

  dispose(): void {
    this.readyForInteraction = false; // for those who still wait for their turn
    this.removeAllListeners();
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
    const { width, height } = this.getCanvas().getSize();
    this.getCanvas().zoom(zoom, { x: width / 2 + 144, y: height / 2 });
  }

  zoomToViewport(): void {
    this.getCanvas().fit();
  }

  /** Shows the elements in the middle at 100 %, as far as the diagram holds them, and the whole diagram of a process. */
  async focusViewOnElements(elementIds: string[]): Promise<void> {
    const elements = elementIds.flatMap((id) => this.getElementRegistry().get(id) ?? []) as Element[];
    if (!elements[0]) return;
    this.getCanvas().showDiagramOf(elements);
    if (elements[0].parent) this.getCanvas().center(getBBox(elements as never));
    else this.zoomToViewport();
  }

  /** Skips ids that the diagram does not hold. That of a process without a pool leads to its diagram. */
  selectElements(elementIds: string[]): void {
    const elements = elementIds.flatMap((id) => this.getElementRegistry().get(id) ?? []);
    this.getCanvas().showDiagramOf(elements);
    this.getSelection().select(elements.filter(({ parent }) => parent));
  }

  getCanvas = () => this.viewer.get<MovingCanvas>('canvas');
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
}
