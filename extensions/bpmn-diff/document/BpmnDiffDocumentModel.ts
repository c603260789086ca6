/*
 * Holds the state of one comparison: the latest texts and their changes, the two viewers, and the
 * user's place among the changes. A model is handed out by create only after a first successful
 * comparison, which attachTo needs to draw the diagrams and mark the changes. Later, reload reads
 * the texts again when the compared document changes or the tab gets the focus, and tells of its
 * start and end by events. Selections in either viewer come back through publishSelection, which
 * sets the element from which the stepping methods go on.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import { DisposableStore } from '../../../base/DisposableStore';
import type { DocumentMetadata } from '../../../workbench/editors/EditorDocument';
import { EditorDocumentModel } from '../../../workbench/editors/EditorDocumentModel';
import type { FileHandlingService } from '../../../workbench/files/FileHandlingService';
import type { Halvek } from '../../../workbench/Halvek';
import { BpmnDiff, type BpmnDiffChange, type ChangeAction } from '../classification/BpmnDiff';
import { parseBpmnDiffUri } from '../comparisonUri';
import { changeIcons } from '../icons';
import { BpmnViewerWithSync } from './BpmnViewerWithSync';
import { readComparedTexts } from './readComparedTexts';

/**
 * Extends the event map of the base class, so that both reload events are known to emit and on.
 */
declare module '../../../workbench/editors/EditorDocumentModel' {
  interface EditorDocumentModelEvents<Data> {
    EVENT_RELOADING: [];
    /** Whether or not it succeeded. */
    EVENT_RELOADING_DONE: [];
  }
}

/** Two versions of a diagram, each on a canvas of its own, and the changes between them. */
export class BpmnDiffDocumentModel extends EditorDocumentModel<null> {
  /** Of the latest texts; null before the first. */
  bpmnDiff: BpmnDiff | null = null;
  readonly bpmnViewerBefore = new BpmnViewerWithSync();
  readonly bpmnViewerAfter = new BpmnViewerWithSync();
  /**
   * True from attachTo until detachViewers, so also while the diagrams are still loading.
   */
  private readyForInteraction = false;
  private initializing = false;
  /** Something changed while the texts were read. */
  private isOutdated = false;
  /** What was begun under another number is of no use any more. */
  private attachGeneration = 0;
  /**
   * Listeners on the editors service, which lives on when this document closes.
   */
  private readonly subscriptions = new DisposableStore();
  /** Where the user is, also while the canvases are drawn anew. */
  private elementId: string | null = null;
  /**
   * Set when both diagrams are drawn and marked, which is later than readyForInteraction.
   */
  private isPlaced = false;
  /** From then on the user goes on where they were. */
  private wasPlaced = false;

  static async create(
    uri: string,
    _data: unknown,
    metadata: DocumentMetadata | null,
    _files: FileHandlingService,
    halvek: Halvek,
  ): Promise<BpmnDiffDocumentModel> {
    // The copy turns null into an empty object and keeps the restored values for the first
    // attachTo.
    const model = new BpmnDiffDocumentModel(uri, { ...metadata }, halvek);
    try {
      await model.initialize();
    } catch (error) {
      // The constructor has already subscribed to the editors and made two viewers, which a failed
      // start must release.
      model.onEditorDocumentWillClose();
      throw error;
    }
    model.updateMetadata({ errorWhileReload: null }); // of an earlier session
    return model;
  }

  constructor(
    uri: string,
    private readonly restoredMetadata: DocumentMetadata,
    private readonly halvek: Halvek,
  ) {
    super(uri);
    // Selection takes two calls, one for each direction. One call is enough for the view, because
    // addViewboxSync makes each canvas the twin of the other.
    const { bpmnViewerBefore: before, bpmnViewerAfter: after } = this;
    before.addSelectionSync(after);
    after.addSelectionSync(before);
    before.addViewboxSync(after);
    this.publishSelection(before, after);
    this.publishSelection(after, before);
    this.followComparedDocument(halvek.editors);
  }

  isInitializing(): boolean {
    return this.initializing;
  }

  /** Reads both texts and compares them. */
  async initialize(): Promise<void> {
    // A second call returns at once and does not wait for the first; reload therefore checks the
    // flag itself.
    if (this.initializing) return;
    this.initializing = true;
    try {
      const [beforeXml, afterXml] = await readComparedTexts(this.halvek, this.uri);
      // Equal texts keep the present comparison. After a failed one, changes is still null, so the
      // same texts are compared again.
      if (this.bpmnDiff?.changes && this.bpmnDiff.beforeXml === beforeXml && this.bpmnDiff.afterXml === afterXml) return;
      const bpmnDiff = new BpmnDiff(beforeXml, afterXml);
      try {
        await bpmnDiff.diff();
      } catch (cause) {
        throw new Error('The two XMLs could not be compared. A document may have an invalid XML structure.', { cause });
      } finally {
        this.bpmnDiff = bpmnDiff;
      }
    } finally {
      this.initializing = false;
    }
  }

  /** What fails becomes part of the metadata. */
  async reload(): Promise<void> {
    // A call during a read only leaves this mark, and the reload that is running starts once more
    // at its end. Three calls in the meantime thus cost one further round, not three.
    this.isOutdated = this.initializing;
    if (this.initializing) return;
    this.emit('EVENT_RELOADING');
    this.updateMetadata({ errorWhileReload: null });
    try {
      await this.initialize();
    } catch (error) {
      this.updateMetadata({ errorWhileReload: (error as Error).message });
    }
    this.emit('EVENT_RELOADING_DONE');
    if (this.isOutdated) await this.reload();
  }

  override onEditorDocumentDidFocus(): void {
    void this.reload();
  }

  override onEditorDocumentWillClose(): void {
    // The subscriptions go first, so that no editor event starts a reload while the viewers are
    // taken down. Detaching comes before disposing and also stops an attachTo that is still
    // loading.
    this.subscriptions.dispose();
    this.detachViewers();
    this.removeAllListeners();
    this.bpmnViewerBefore.dispose();
    this.bpmnViewerAfter.dispose();
  }

  async attachTo(beforeContainer: HTMLElement, afterContainer: HTMLElement): Promise<void> {
    assertNotNull(this.bpmnDiff, 'bpmnDiff');
    const { bpmnDiff, bpmnViewerBefore: before, bpmnViewerAfter: after } = this;
    before.attachTo(beforeContainer);
    after.attachTo(afterContainer);
    // Remembered before the new diagrams are loaded, and given back at the end if the user had
    // already been here.
    const view = before.getCanvas().getView();
    before.clearOverlays();
    after.clearOverlays();
    // Needed before any overlay is added: if Task_1 became Task_2, the change is listed as Task_2,
    // and the earlier side finds its element only through this map.
    before.formerIds = bpmnDiff.getFormerIds();
    this.readyForInteraction = true;
    // If attachTo runs as number 2 and a detach raises the number to 3, the older run sees the
    // difference after its loading and stops before it marks anything.
    const generation = ++this.attachGeneration;
    // Deleted elements exist only in the earlier diagram and added ones only in the later; moved
    // and updated ones are marked in both.
    for (const [viewer, xml, actions] of [
      [before, bpmnDiff.beforeXml, ['deleted', 'moved', 'updated']],
      [after, bpmnDiff.afterXml, ['added', 'moved', 'updated']],
    ] as [BpmnViewerWithSync, string, ChangeAction[]][]) {
      try {
        await viewer.loadXml(xml);
      } catch (error) {
        if (generation === this.attachGeneration) throw error; // else the canvas is gone, or shows another text
      }
      if (generation !== this.attachGeneration) return;
      for (const action of actions)
        for (const id of bpmnDiff.getChanges()[action].keys()) viewer.addOverlay(id, action, changeIcons[action]);
    }
    // Has to precede the selecting below, since publishSelection ignores events until this is set.
    this.isPlaced = true;
    if (this.wasPlaced) {
      // Selecting comes before restoring the view, because switching to the canvas of a subprocess
      // fits the whole diagram.
      if (this.elementId) this.selectWithoutMoving(this.elementId);
      before.getCanvas().restore(view);
    } else this.restoreFromLastSession(this.restoredMetadata);
    this.wasPlaced = true;
    this.updateMetadata({}); // now it is known which changes can be seen
  }

  detachViewers(): void {
    this.isPlaced = false;
    this.attachGeneration++;
    this.readyForInteraction = false;
    for (const viewer of [this.bpmnViewerBefore, this.bpmnViewerAfter]) {
      viewer.clearOverlays();
      viewer.detach();
    }
  }

  isReadyForInteraction(): boolean {
    return this.readyForInteraction;
  }

  setZoom(level: number): void {
    // The other canvas follows as its twin.
    this.bpmnViewerBefore.setZoom(level);
  }

  zoomToViewport(): void {
    this.bpmnViewerBefore.resetZoom();
  }

  restoreFromLastSession({ selectedElementIds }: DocumentMetadata): void {
    const ids = (selectedElementIds ?? []) as string[];
    if (ids.length > 0) this.selectElements(ids);
    this.bpmnViewerBefore.resetZoom();
  }

  getChangesById(elementId: string): BpmnDiffChange[] | undefined {
    return this.bpmnDiff?.getChangesById(elementId);
  }

  getAllChangedElementIds(): string[] {
    return this.bpmnDiff?.getAllChangedElementIds() ?? [];
  }

  getSelectedElementId(): string | undefined {
    return this.elementId ?? undefined;
  }

  getCurrentAndMaxChanges(): { currentChangeNumber: number | null; maxChangeNumber: number } {
    const { ids, index } = this.getPlaceOfSelection();
    // Counted from one: the third of five changes gives 3 and 5. Null means that the selected
    // element, if there is one, is not among the changes.
    return { currentChangeNumber: index < 0 ? null : index + 1, maxChangeNumber: ids.length };
  }

  selectNextChange(): void {
    const { ids, index } = this.getPlaceOfSelection();
    // Goes round at the end: of three changes, index 2 leads to 0. Without a place the index is
    // -1, which leads to the first.
    if (ids.length > 0) this.selectElements([ids[(index + 1) % ids.length]!]);
  }

  selectPreviousChange(): void {
    const { ids, index } = this.getPlaceOfSelection();
    // A negative position counts from the end, so index 0 and index -1 both give at(-1), the last
    // change; index 2 gives at(1).
    if (ids.length > 0) this.selectElements([ids.at(Math.max(index, 0) - 1)!]);
  }

  /** Each on the canvas that has it: the other one follows. */
  selectElements(elementIds: string[]): void {
    const { bpmnViewerBefore: before, bpmnViewerAfter: after } = this;
    const oldElements = elementIds.flatMap((id) => before.find(id) ?? []);
    const newElements = elementIds.flatMap((id) => (before.find(id) ? [] : (after.find(id) ?? [])));
    if (oldElements.length > 0) before.select(oldElements);
    if (newElements.length > 0) after.select(newElements);
  }

  /**
   * Looks the element up on each side by itself, so no syncing is needed, and avoids select, which
   * would scroll.
   */
  private selectWithoutMoving(elementId: string): void {
    const [before, after] = [this.bpmnViewerBefore, this.bpmnViewerAfter].map((viewer) => [viewer.find(elementId) ?? []].flat());
    if (before!.length > 0) this.bpmnViewerBefore.selectWithoutSync(before);
    if (after!.length > 0) this.bpmnViewerAfter.selectWithoutSync(after);
  }

  /** Only what one of the canvases draws can be visited. */
  private getPlaceOfSelection(): { ids: string[]; index: number } {
    const viewers = [this.bpmnViewerBefore, this.bpmnViewerAfter];
    // Until the diagrams are drawn the viewers can't tell what they show, so all changed ids
    // count.
    const ids = this.getAllChangedElementIds().filter((id) => !this.isPlaced || viewers.some((viewer) => viewer.find(id)));
    return { ids, index: ids.indexOf(this.elementId ?? '') };
  }

  private publishSelection(viewer: BpmnViewerWithSync, other: BpmnViewerWithSync): void {
    viewer.on('EVENT_METADATA_UPDATED', (metadata) => {
      if (!this.isPlaced) return; // a diagram that is read anew has no selection yet
      // Clearing one side clears the other. The check of its length ends this: the second event
      // finds both sides empty.
      if (metadata.selectedElementIds.length === 0 && other.getSelection().get().length > 0) other.selectWithoutSync();
      this.elementId = metadata.selectedElementIds[0] ?? null;
      this.updateMetadata(metadata);
    });
  }

  /** Its edits, and changes of its file, make the comparison outdated. One that nobody sees is made anew when its tab gets the focus. */
  private followComparedDocument(editors: Halvek['editors']): void {
    const reload = (uri: string) => {
      // Only the parent document counts, which is the one on the earlier side.
      if (this.readyForInteraction && uri === parseBpmnDiffUri(this.uri).parentUri) void this.reload();
    };
    this.subscriptions.add(editors.on('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', ({ uri }) => reload(uri)));
    this.subscriptions.add(
      editors.on('EVENT_EDITOR_DOCUMENT_METADATA_UPDATED', ({ uri }, metadata) => {
        // The presence of the key decides, whatever its value.
        if ('fileChangedFromOutside' in metadata) reload(uri);
      }),
    );
  }
}
