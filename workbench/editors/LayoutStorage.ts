import type { LocalStorageItem } from '../storage/LocalStorageItem';
import { type EditorAreaViewData, type EditorDocument, hasUnsavedData } from './EditorDocument';
import { getEditors, mapEditorDocuments } from './layoutTree';

/** After the last change. Whatever ends the process later than this loses nothing. */
const storeDelay = 250;
/** While changes follow each other without a pause. */
const longestStoreDelay = 1000;
/** For what documents complete once the page is about to go. */
const hurryTime = 2000;

/**
 * Stores the open documents: soon after a change, and at once when the page is about to go. The data of each unsaved document lie in a slot
 * of their own, so that a keystroke writes one text and a click none. Models read everything else from the files.
 */
export class LayoutStorage {
  private readonly storedData = new Map<string, unknown>();
  private timer: ReturnType<typeof setTimeout> | null = null;
  private latestTime = 0;
  private hurriesUntil = 0;
  private isCleared = false;

  constructor(
    private readonly layoutSlot: LocalStorageItem,
    private readonly getSlot: (name: string) => LocalStorageItem,
    private readonly getViewData: () => EditorAreaViewData,
  ) {}

  load(): EditorAreaViewData | null {
    const viewData = this.layoutSlot.load<EditorAreaViewData>();
    if (!viewData) return null;
    const withData = (editorDocument: EditorDocument) => {
      const { dataSlot, data } = editorDocument;
      const current = dataSlot ? this.getSlot(dataSlot).load() : hasUnsavedData(editorDocument) ? data.current : null;
      if (dataSlot) this.storedData.set(dataSlot, current);
      return { ...editorDocument, data: { original: null, current } };
    };
    return { ...viewData, layout: mapEditorDocuments(viewData.layout, withData) };
  }

  storeSoon(): void {
    if (this.isCleared) return;
    const now = Date.now();
    if (this.timer === null) this.latestTime = now + longestStoreDelay;
    else clearTimeout(this.timer);
    const delay = now < this.hurriesUntil ? 0 : Math.min(storeDelay, this.latestTime - now);
    this.timer = setTimeout(() => this.storeNow(), delay);
  }

  /** The page may go soon. Large texts need that time to leave it: of what is sent at the very end only some 100 kB arrive. */
  hurry(): void {
    this.hurriesUntil = Date.now() + hurryTime;
    this.storeNow();
  }

  /** Does nothing when everything is stored already. */
  storeNow(): void {
    if (this.timer === null) return;
    this.stopTimer();
    const viewData = this.getViewData();
    const unsaved = getEditors(viewData.layout).flatMap(({ editorDocuments }) => editorDocuments.filter(hasUnsavedData));
    for (const editorDocument of unsaved) this.storeData(editorDocument);
    const withoutData = (editorDocument: EditorDocument) => ({
      ...editorDocument,
      data: { original: null, current: null },
      dataSlot: hasUnsavedData(editorDocument) ? editorDocument.dataSlot : undefined,
    });
    this.layoutSlot.save({ ...viewData, layout: mapEditorDocuments(viewData.layout, withoutData) });
    // not earlier: until now the stored layout named them
    this.clearData(unsaved.map(({ dataSlot }) => dataSlot));
  }

  /** For good: the window is closing, and what still happens in it must not bring the slots back. */
  clear(): void {
    this.isCleared = true;
    this.stopTimer();
    this.layoutSlot.clear();
    this.clearData([]);
  }

  private storeData(editorDocument: EditorDocument): void {
    const { current } = editorDocument.data;
    editorDocument.dataSlot ??= `EditorArea.${crypto.randomUUID()}`;
    if (this.storedData.get(editorDocument.dataSlot) === current) return;
    this.getSlot(editorDocument.dataSlot).save(current);
    this.storedData.set(editorDocument.dataSlot, current);
  }

  private clearData(usedSlots: (string | undefined)[]): void {
    for (const name of this.storedData.keys()) {
      if (usedSlots.includes(name)) continue;
      this.getSlot(name).clear();
      this.storedData.delete(name);
    }
  }

  private stopTimer(): void {
    if (this.timer !== null) clearTimeout(this.timer);
    this.timer = null;
  }
}
