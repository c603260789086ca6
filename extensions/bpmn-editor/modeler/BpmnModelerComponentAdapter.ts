import type Modeling from 'bpmn-js/lib/features/modeling/Modeling';
import type Modeler from 'bpmn-js/lib/Modeler';
import type { Element, Moddle, ModdleElement } from 'bpmn-js/lib/model/Types';
import debug from 'debug';
import type { CanvasViewbox } from 'diagram-js/lib/core/Canvas';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type Clipboard from 'diagram-js/lib/features/clipboard/Clipboard';
import type Dragging from 'diagram-js/lib/features/dragging/Dragging';
import type EditorActions from 'diagram-js/lib/features/editor-actions/EditorActions';
import type Overlays from 'diagram-js/lib/features/overlays/Overlays';
import type Selection from 'diagram-js/lib/features/selection/Selection';
import type { Point } from 'diagram-js/lib/util/Types';
import type { Injector } from 'didi';
import { AbstractEmitter } from '../../../base/AbstractEmitter';
import type { DocumentMetadata } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { MovingCanvas } from '../shared/MovingCanvas';
import { readClipboardText, writeClipboardText } from './clipboardText';
import { createModeler } from './createModeler';
import { ColorContextPadItem } from './customisations/ColorContextPadItem';
import type { CustomContextPadProvider } from './customisations/contextPad';
import { DocumentationContextPadItem } from './customisations/DocumentationContextPadItem';
import type { OpenName } from './customisations/OpenName';
import type { CustomPaletteProvider } from './customisations/palette';
import type { CustomPopupProvider } from './customisations/replaceMenu';
import { followChanges } from './followChanges';
import type { SafeCommandStack } from './SafeCommandStack';
import { XmlExport } from './XmlExport';

export interface AdapterEvents {
  EVENT_BPMN_ADAPTER_ATTACHED_TO_HTML: [];
  EVENT_BPMN_ADAPTER_READY_FOR_INTERACTION: [];
  EVENT_BPMN_ADAPTER_LOCATION_CHANGED: [location: { viewbox: CanvasViewbox; zoom: number }];
  EVENT_BPMN_ADAPTER_SELECTION_CHANGED: [elements: Element[]];
  /** At once after each command, and while a label is typed; the XML follows. */
  EVENT_BPMN_ADAPTER_EDITED: [];
  /** A name on the canvas was closed, with no letter since the last edit. */
  EVENT_BPMN_ADAPTER_NAME_CLOSED: [];
  /** Their marks may be different. Some may be gone. */
  EVENT_BPMN_ADAPTER_ELEMENTS_CHANGED: [elementIds: Set<string>];
  EVENT_BPMN_ADAPTER_XML_CHANGED: [xml: string];
  EVENT_BPMN_ADAPTER_DIAGRAM_REPLACED: [];
  /** After the command that gave it another id, and after its undo. */
  EVENT_BPMN_ADAPTER_ID_CHANGED: [previousId: string, id: string];
  EVENT_BPMN_ADAPTER_FORM_FIELD_ID_CHANGED: [userTaskId: string, previousId: string, id: string];
  /** Still within the command that changed the label: what is done now is undone with it. */
  EVENT_BPMN_ADAPTER_LABEL_CHANGED: [elementId: string, label: string];
}

interface WrittenXml {
  /** Undefined for a text with a name that was still being typed. */
  position: SafeCommandStack['position'] | undefined;
  xml: string;
}

interface FormFieldCommand {
  context: { element: Element; formFieldId: string; newId?: string };
}

/** The only door to the modelling kit: one canvas with its commands, for one document. */
export class BpmnModelerComponentAdapter extends AbstractEmitter<AdapterEvents> {
  private readonly log: debug.Debugger;
  private readonly modeler: Modeler;
  private readyForInteraction = false;
  /** While a text is read: nothing of this is an edit. */
  private isPaused = true;
  /** The last text that was written, that of the file, and the one that was read, each with its place in the command stack. */
  private written: WrittenXml = { position: null, xml: '' };
  private saved = this.written;
  private read = this.written;
  private readonly xmlExport = new XmlExport(() => this.exportXml());
  private readonly changedIds: { element: Element; change: AdapterEvents['EVENT_BPMN_ADAPTER_ID_CHANGED'] }[] = [];
  private readonly changedFormFieldIds: AdapterEvents['EVENT_BPMN_ADAPTER_FORM_FIELD_ID_CHANGED'][] = [];

  constructor(
    private readonly uri: string,
    halvek: Halvek,
  ) {
    super();
    this.log = debug(`bpmn/BpmnModelerComponentAdapter (${uri})`);
    this.modeler = createModeler({ name: halvek.env.productName, version: halvek.env.version });
    this.getModelerComponentByName<CustomContextPadProvider>('customContextPadProvider').registerItems([
      new DocumentationContextPadItem(halvek),
      new ColorContextPadItem(halvek),
    ]);
    this.listen();
  }

  async initialize(xml: string, metadata: DocumentMetadata | null): Promise<void> {
    this.once('EVENT_BPMN_ADAPTER_ATTACHED_TO_HTML', () => {
      if (metadata) this.restoreViewboxAfterNavigation(metadata);
      this.readyForInteraction = true;
      this.emit('EVENT_BPMN_ADAPTER_READY_FOR_INTERACTION');
    });
    await this.setXml(xml);
    this.isPaused = false; // a text of an element may be edited in its own tab before the diagram is shown
  }

  attachToHtmlElement(element: HTMLElement): void {
    this.modeler.attachTo(element);
    this.emit('EVENT_BPMN_ADAPTER_ATTACHED_TO_HTML');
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

  async setXml(xml: string): Promise<string> {
    try {
      const { warnings } = await this.modeler.importXML(xml);
      if (warnings.length > 0) this.log('%d warnings while importing', warnings.length);
    } catch (error) {
      const { message } = error as Error;
      throw new Error(`ERROR: failed to import xml\n\nError given:\n\n${message}\n\nXML given:\n\n${this.uri}, ${xml.length} characters`, {
        cause: error,
      });
    }
    this.written = { position: null, xml };
    this.saved = this.written;
    this.read = this.written;
    this.xmlExport.skip();
    return xml;
  }

  markAsSaved(xml: string): void {
    if (xml === this.written.xml) this.saved = this.written; // else the user went on while it was written
  }

  async getXml(): Promise<string> {
    try {
      // the kit writes the text at once, and only its answer comes later
      return (await this.getOpenName().include(() => this.modeler.saveXML({ format: true }))).xml!;
    } catch (error) {
      throw new Error(`ERROR: while saving XML for BPMN\n\n${error}`, { cause: error });
    }
  }

  isTyping(): boolean {
    return this.getOpenName().isActive();
  }

  /** Waits until the document has the XML of all that was drawn and typed. A name that is open stays so. */
  completeEdits(): Promise<void> {
    this.getOpenName().commit();
    return this.xmlExport.complete();
  }

  /** Shows another text in the same view; nothing of this is an edit. When it can't be shown, the diagram stays as `currentXml` has it. */
  async replaceDiagram(xml: string, currentXml: string): Promise<void> {
    const definitions = this.getDefinitions();
    const selectedIds = this.getSelection()
      .get()
      .map(({ id }) => id);
    this.endGesture();
    this.isPaused = true;
    try {
      await this.setXml(xml);
    } catch (error) {
      if (this.getDefinitions() !== definitions) await this.setXml(currentXml); // the canvas was cleared already
      throw error;
    } finally {
      this.isPaused = false;
    }
    this.selectElements(selectedIds);
    this.emit('EVENT_BPMN_ADAPTER_DIAGRAM_REPLACED');
  }

  dispose(): void {
    this.xmlExport.skip();
    this.isPaused = true;
    this.readyForInteraction = false; // for those who still wait for their turn
    this.removeAllListeners();
    this.modeler.detach();
    this.modeler.destroy();
  }

  getZoom(): number {
    return this.getCanvas().zoom();
  }

  setZoom(zoom: number): void {
    const { width, height } = this.getCanvas().getSize();
    this.getCanvas().zoom(zoom, { x: width / 2 + 144, y: height / 2 });
  }

  zoomToViewport(): void {
    this.getCanvas().fit();
  }

  /** An unknown id shows the whole diagram, and so does that of a process without a pool. */
  zoomToElement(elementId: string): void {
    const element = this.getElementRegistry().get(elementId) as Element | undefined;
    if (element) this.getCanvas().showDiagramOf([element]);
    if (element?.parent) {
      const { waypoints } = element as { waypoints?: Point[] };
      this.getCanvas().center(waypoints?.[0] ?? (element as unknown as Point)); // a connection is where it begins
    } else this.zoomToViewport();
  }

  restoreViewboxAfterNavigation(metadata: DocumentMetadata): void {
    this.getCanvas().restore(metadata);
  }

  /** Skips ids that the diagram does not hold. That of a process without a pool leads to its diagram. */
  selectElements(elementIds: string[]): void {
    const elements = elementIds.flatMap((id) => this.getElementRegistry().get(id) ?? []);
    this.getCanvas().showDiagramOf(elements);
    this.getSelection().select(elements.filter(({ parent }) => parent));
  }

  // Each call from here on is one step of the command stack.

  canUndo(): boolean {
    return this.getCommandStack().canUndo();
  }

  canRedo(): boolean {
    return this.getCommandStack().canRedo();
  }

  undo(): void {
    this.endGesture();
    this.getCommandStack().undo();
  }

  redo(): void {
    this.endGesture();
    this.getCommandStack().redo();
  }

  /** Whatever the function does to the diagram is undone at once. When it throws, nothing of it stays. */
  runAsOneStep(run: () => void): void {
    this.getCommandStack().execute('StepHandler', { run });
  }

  moveSelectedElements(direction: string, accelerated = false): void {
    this.getEditorActions().trigger('moveSelection', { direction, accelerated });
  }

  alignSelectedElements(type: string): void {
    this.getEditorActions().trigger('alignElements', { type });
  }

  distributeSelectedElements(type: string): void {
    this.getEditorActions().trigger('distributeElements', { type });
  }

  deleteSelectedElements(): void {
    this.getEditorActions().trigger('removeSelection', {});
  }

  copySelectedElements(): string | null {
    this.getEditorActions().trigger('copy', {});
    const tree = this.getClipboard().get() as object | undefined; // empty when nothing of the selection may be copied
    return tree && Object.keys(tree).length > 0 ? writeClipboardText(tree, this.getDefinitions()) : null;
  }

  /** The elements follow the pointer until a click puts them down. */
  pasteElements(text: string): void {
    if (!text?.trim()) return;
    this.getClipboard().set(readClipboardText(this.getModdle(), text));
    this.getEditorActions().trigger('paste', {});
  }

  setShowUnsupportedElements(show = false): void {
    for (const name of ['customPopupProvider', 'customPaletteProvider'])
      this.getModelerComponentByName<CustomPaletteProvider | CustomPopupProvider>(name).setShowUnsupportedElements(show);
  }

  getModelerComponentByName<Component>(name: string): Component {
    return this.modeler.get<Component>(name);
  }

  getDefinitions(): ModdleElement {
    return this.modeler.getDefinitions();
  }

  getCanvas = () => this.getModelerComponentByName<MovingCanvas>('canvas');
  getClipboard = () => this.getModelerComponentByName<Clipboard>('clipboard');
  getCommandStack = () => this.getModelerComponentByName<SafeCommandStack>('commandStack');
  getEditorActions = () => this.getModelerComponentByName<EditorActions>('editorActions');
  getElementRegistry = () => this.getModelerComponentByName<ElementRegistry>('elementRegistry');
  getGrid = () => this.getModelerComponentByName<{ toggle(visible: boolean): void }>('grid');
  getInjector = () => this.getModelerComponentByName<Injector>('injector');
  getModdle = () => this.getModelerComponentByName<Moddle>('moddle');
  getModeling = () => this.getModelerComponentByName<Modeling>('modeling');
  getOpenName = () => this.getModelerComponentByName<OpenName>('directEditing');
  getOverlays = () => this.getModelerComponentByName<Overlays>('overlays');
  getSelection = () => this.getModelerComponentByName<Selection>('selection');

  private listen(): void {
    const eventBus = this.getModelerComponentByName<EventBus>('eventBus');
    const on = <Event>(name: string, handler: (event: Event) => void) =>
      eventBus.on(name, (event: Event) => {
        if (!this.isPaused) handler(event);
      });
    eventBus.on('element.updateId', ({ element, newId }: { element: Element & { labelTarget?: Element }; newId: string }) => {
      if (!element.labelTarget) this.changedIds.push({ element, change: [element.id, newId] });
      // a label that kept the old id would stand in the way of the next element with that name
      const [label, labelId] = [element.label, `${newId}_label`];
      if (label && !this.getElementRegistry().get(labelId)) this.getElementRegistry().updateId(label, labelId);
    });
    const userTaskCommand = 'commandStack.UpdateUserTaskHandler';
    on<FormFieldCommand>(`${userTaskCommand}.executed`, ({ context: { element, formFieldId, newId = formFieldId } }) =>
      this.changedFormFieldIds.push([element.id, formFieldId, newId]),
    );
    on<FormFieldCommand>(`${userTaskCommand}.reverted`, ({ context: { element, formFieldId, newId = formFieldId } }) =>
      this.changedFormFieldIds.push([element.id, newId, formFieldId]),
    );
    const dragging = this.getModelerComponentByName<Dragging>('dragging');
    eventBus.on(['shape.removed', 'connection.removed'], ({ element }: { element: Element }) => {
      const { start } = dragging.context()?.data.context ?? {};
      if (start === element) dragging.cancel(false); // the connection that hangs on the pointer begins there
    });
    on('commandStack.changed', () => this.onCommand());
    followChanges(eventBus, (elementIds) => this.emit('EVENT_BPMN_ADAPTER_ELEMENTS_CHANGED', [elementIds]));
    on('name.typed', () => this.onCommand());
    on<{ isEdited: boolean }>('name.closed', ({ isEdited }) => {
      if (isEdited) this.onCommand();
      else this.emit('EVENT_BPMN_ADAPTER_NAME_CLOSED'); // with both, a file that waits for the end would be shown twice at once
    });
    on<{ viewbox: CanvasViewbox }>('canvas.viewbox.changed', ({ viewbox }) => {
      if (this.readyForInteraction) this.emit('EVENT_BPMN_ADAPTER_LOCATION_CHANGED', [{ viewbox, zoom: viewbox.scale }]);
    });
    on<{ newSelection: Element[] }>('selection.changed', ({ newSelection }) => {
      if (this.readyForInteraction) this.emit('EVENT_BPMN_ADAPTER_SELECTION_CHANGED', [newSelection]);
    });
    on<{ context: { element: Element & { labelTarget?: Element }; newLabel?: string | null; oldLabel?: string } }>(
      'commandStack.element.updateLabel.postExecuted',
      ({ context: { element, newLabel, oldLabel } }) => {
        if ((newLabel ?? '') !== (oldLabel ?? ''))
          this.emit('EVENT_BPMN_ADAPTER_LABEL_CHANGED', [(element.labelTarget ?? element).id, newLabel ?? '']);
      },
    );
  }

  /** What hangs on the pointer may begin at an element that is about to go, and a name that stays open would be written again. */
  private endGesture(): void {
    this.getModelerComponentByName<Dragging>('dragging').cancel(true);
    this.getOpenName().complete();
  }

  private onCommand(): void {
    this.xmlExport.request();
    this.emit('EVENT_BPMN_ADAPTER_EDITED');
    for (const { element, change } of this.changedIds.splice(0)) {
      const isGone = this.getElementRegistry().get(element.id) !== element; // an undone change of type gives the id back before it removes
      if (!isGone) this.emit('EVENT_BPMN_ADAPTER_ID_CHANGED', change);
    }
    for (const [taskId, previousId, id] of this.changedFormFieldIds.splice(0))
      if (previousId !== id) this.emit('EVENT_BPMN_ADAPTER_FORM_FIELD_ID_CHANGED', [taskId, previousId, id]);
  }

  private async exportXml(): Promise<void> {
    const position = this.getOpenName().isEdited() ? undefined : this.getCommandStack().position;
    // when every change is undone, the document is again the text that it was, to the last blank
    const known = position !== undefined && [this.saved, this.read].find((text) => text.position === position);
    this.written = known || { position, xml: await this.getXml() };
    this.emit('EVENT_BPMN_ADAPTER_XML_CHANGED', [this.written.xml]);
  }
}
