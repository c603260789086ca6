import type { Element } from 'bpmn-js/lib/model/Types';
import { DisposableStore } from '../../../base/DisposableStore';
import { findParentUri } from '../../../base/fragmentUris';
import { commitFocusedInput } from '../../../workbench/editors/commitFocusedInput';
import type { DocumentMetadata } from '../../../workbench/editors/EditorDocument';
import { TextFileModel } from '../../../workbench/editors/TextFileModel';
import type { FileHandlingService } from '../../../workbench/files/FileHandlingService';
import type { Halvek } from '../../../workbench/Halvek';
import { BpmnModelerComponentAdapter } from '../modeler/BpmnModelerComponentAdapter';
import { buildElementOverlays } from '../overlays/buildElementOverlays';
import { showDocumentation } from '../overlays/showDocumentation';
import type { BpmnElement } from '../shared/elements/BpmnElement';
import { loadXml } from '../shared/loadXml';
import { BpmnElementOverlayManager } from '../shared/overlays/BpmnElementOverlayManager';
import { publishView } from '../shared/publishView';
import { BpmnDocumentElementAccess } from './BpmnDocumentElementAccess';
import { BpmnDocumentSelection } from './BpmnDocumentSelection';
import { confirmLoss } from './confirmLoss';
import { createIdFromName } from './createIdFromName';
import { DiagramDisplay } from './DiagramDisplay';
import { findLostContent } from './findLostContent';
import { moveFormFieldTabs } from './moveFormFieldTabs';

/** A diagram: its XML, as the file has it and as it is now, and the canvas on which it is edited. */
export class BpmnDocumentModel extends TextFileModel {
  readonly bpmnComponentAdapter: BpmnModelerComponentAdapter;
  readonly elements: BpmnDocumentElementAccess;
  readonly selection: BpmnDocumentSelection;
  readonly overlays: BpmnElementOverlayManager;
  private readonly subscriptions = new DisposableStore();
  /** Nothing in the saved text is unknown to the editor. */
  private isWrittenHere = false;
  /** One function for all elements: their markers stay as they are while it does. */
  private readonly showDocumentation = (elementId: string) => showDocumentation(this.halvek, this.selection, elementId);

  static async create(
    uri: string,
    unsavedXml: string | null,
    metadata: DocumentMetadata | null,
    files: FileHandlingService,
    halvek: Halvek,
  ): Promise<BpmnDocumentModel> {
    const model = new BpmnDocumentModel(uri, files, halvek);
    try {
      return await model.open(unsavedXml || null, metadata);
    } catch (error) {
      model.onEditorDocumentWillClose();
      throw error;
    }
  }

  constructor(
    uri: string,
    files: FileHandlingService,
    private readonly halvek: Halvek,
  ) {
    super(uri, files);
    const adapter = new BpmnModelerComponentAdapter(uri, halvek);
    this.bpmnComponentAdapter = adapter;
    this.elements = new BpmnDocumentElementAccess(adapter);
    this.selection = new BpmnDocumentSelection(adapter);
    this.overlays = new BpmnElementOverlayManager(adapter);
    this.subscriptions.add(new DiagramDisplay(halvek, adapter, (elementIds) => this.refreshOverlays(elementIds)));
    adapter.on('EVENT_BPMN_ADAPTER_EDITED', () => this.markAsEdited());
    adapter.on('EVENT_BPMN_ADAPTER_NAME_CLOSED', () => void this.followFile());
    adapter.on('EVENT_BPMN_ADAPTER_XML_CHANGED', (xml) => this.updateCurrentData(this.withFormOfFile(xml)));
    adapter.on('EVENT_BPMN_ADAPTER_LABEL_CHANGED', (elementId, label) => this.syncIdWithName(elementId, label));
    this.subscriptions.add(publishView(adapter, (metadata) => this.updateMetadata(metadata)));
    this.elements.on('EVENT_BPMN_ELEMENT_ID_UPDATED', (previousId, id) => {
      this.emit('EVENT_FRAGMENT_ID_UPDATED', [this.uri, previousId, id]);
      if (this.selection.isCurrentlySelected(id)) this.publishSelection(this.selection.getElements());
    });
    this.elements.on('EVENT_BPMN_FORM_FIELD_ID_UPDATED', (...ids) => moveFormFieldTabs(halvek.editors, this.uri, ...ids));
    this.selection.on('EVENT_BPMN_SELECTION_ELEMENTS_UPDATED', (elements) => this.publishSelection(elements));
  }

  /** The XML without the edits since. */
  get currentXml(): string | null {
    return this.getBaseText();
  }

  /** What the kit itself holds, for the inspector alone. */
  UNSAFE_getSelectionFromModeler(): unknown[] {
    return this.bpmnComponentAdapter.getSelection().get();
  }

  UNSAFE_getBusinessObjectFromModeler(elementId: string): unknown {
    return (this.bpmnComponentAdapter.getElementRegistry().get(elementId) as Element | undefined)?.businessObject;
  }

  getComponentAdapter(): BpmnModelerComponentAdapter {
    return this.bpmnComponentAdapter;
  }

  override canUndo(): boolean {
    return this.bpmnComponentAdapter.canUndo();
  }

  override canRedo(): boolean {
    return this.bpmnComponentAdapter.canRedo();
  }

  override undo(): void {
    this.bpmnComponentAdapter.undo();
  }

  override redo(): void {
    this.bpmnComponentAdapter.redo();
  }

  override completeEdits(): Promise<void> {
    const uri = this.halvek.editors.getFocusedEditorDocument()?.uri ?? '';
    if ((findParentUri(uri) ?? uri) === this.uri) commitFocusedInput(); // a pane's field holds an edit, too, and so does the tab of a text
    return this.bpmnComponentAdapter.completeEdits();
  }

  protected override isTyping(): boolean {
    return this.bpmnComponentAdapter.isTyping();
  }

  /** False: the user wants to keep what saving would drop. */
  override async saveEditorDocument(): Promise<false | null> {
    await this.completeEdits();
    const savedXml = this.getBaseText();
    if (this.isWrittenHere || !savedXml || savedXml === this.currentData) return null;
    const lostContent = await findLostContent(savedXml);
    return lostContent.length === 0 || (await confirmLoss(this.halvek, lostContent)) ? null : false;
  }

  override async closeEditorDocument(): Promise<null> {
    await this.completeEdits();
    return null;
  }

  override markAsSaved(uri: string, xml: string): void {
    this.isWrittenHere = true;
    this.bpmnComponentAdapter.markAsSaved(xml);
    super.markAsSaved(uri, xml);
  }

  /** In a tab of its own, where the user can go through them. */
  override async showDifferences(halvek: Halvek, mayReplace: boolean): Promise<boolean> {
    const { commands, editors } = halvek;
    try {
      await this.bpmnComponentAdapter.getModdle().fromXML(await this.load());
    } catch {
      return super.showDifferences(halvek, mayReplace); // a text with the marks of a merge conflict is no diagram
    }
    // the command is there for a focused diagram, and the user may have asked in the tab of a script
    commands.executeCommand('bpmnDiff.openDiffCurrentDataVsOriginalData', [editors.focusOrOpenEditorDocument(this.uri)]);
    return false;
  }

  override onEditorDocumentWillClose(): void {
    super.onEditorDocumentWillClose();
    this.subscriptions.dispose();
    this.removeAllListeners();
    this.overlays.dispose();
    this.bpmnComponentAdapter.dispose();
  }

  attachToHtmlElement(element: HTMLElement): void {
    this.bpmnComponentAdapter.attachToHtmlElement(element);
  }

  isReadyForInteraction(): boolean {
    return this.bpmnComponentAdapter.isReadyForInteraction();
  }

  onceInteractive(callback: () => void): void {
    this.bpmnComponentAdapter.onceInteractive(callback);
  }

  waitForInteractivity(): Promise<void> {
    return new Promise((resolve) => this.onceInteractive(resolve));
  }

  zoomToElement(elementId: string): void {
    this.bpmnComponentAdapter.zoomToElement(elementId);
  }

  /** Of all elements, or of these. */
  refreshOverlays(elementIds?: Set<string>): void {
    const build = (element: BpmnElement | null) => (element ? buildElementOverlays(element, this.halvek, this.showDocumentation) : []);
    if (elementIds) this.overlays.update(new Map([...elementIds].map((id) => [id, build(this.elements.getById(id))])));
    else this.overlays.updateAll(this.elements.getAllElements().flatMap(build));
  }

  override async restoreMetadataAfterNavigation(metadata: DocumentMetadata): Promise<void> {
    await this.waitForInteractivity();
    this.bpmnComponentAdapter.restoreViewboxAfterNavigation(metadata);
    this.selection.restore(metadata);
  }

  protected override load(): Promise<string> {
    return loadXml(this.files, this.uri);
  }

  protected override createText(): Promise<string> {
    return this.halvek.commands.executeCommand<Promise<string>>('bpmn.diagram.getNewUniqueXml');
  }

  protected override async showText(xml: string, metadata: DocumentMetadata | null = null): Promise<void> {
    if (this.currentData === null) {
      await this.bpmnComponentAdapter.initialize(xml, metadata);
      this.onceInteractive(() => metadata && this.selection.restore(metadata));
    } else {
      await this.bpmnComponentAdapter.replaceDiagram(xml, this.currentData);
      this.isWrittenHere = false;
    }
  }

  private publishSelection(elements: BpmnElement[]): void {
    this.updateMetadata({ selection: elements.map(({ id, type }) => ({ id, type })), hasSelection: elements.length > 0 });
  }

  /** The XML of an edit takes a moment. Until then the old one gets a line end, so that nobody takes the document for saved. */
  private markAsEdited(): void {
    if (this.currentData === this.originalData) this.updateCurrentData(`${this.currentData}\n`);
    else this.updateMetadata({}); // the panes show the edit at once
  }

  /** The kit ends lines in its own way, and writes no byte-order mark. Scripts may have other line ends than the first line of their file. */
  private withFormOfFile(xml: string): string {
    const form = this.currentData ?? '';
    const text = /^.*\r\n/.test(form) ? xml.replace(/\r?\n/g, '\r\n') : xml;
    return form.startsWith('\uFEFF') ? text.replace(/^\uFEFF?/, '\uFEFF') : text;
  }

  private syncIdWithName(elementId: string, label: string): void {
    const id = createIdFromName(label, elementId, (other) => this.elements.isIdTaken(other));
    if (id !== elementId) this.elements.setElementProperty(elementId, 'id', id);
  }
}
