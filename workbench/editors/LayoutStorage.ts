import { unsavedSlotStart } from '../../base/unsavedSlots';
import type { LocalStorageItem } from '../storage/LocalStorageItem';
import { type EditorAreaViewData, type EditorDocument, type EditorNode, hasUnsavedData } from './EditorDocument';
import { getEditors, mapEditorDocuments } from './layoutTree';

/** After the last change. Whatever ends the process later than this loses nothing. */
const storeDelay = 250;
/** While changes follow each other without a pause. */
const longestStoreDelay = 1000;
/** For texts so large that storing them can be felt: both delays grow with what was stored last, up to this. */
const largeTextDelay = 3000;
/** Characters for which the delays are those above. */
const usualLength = 1_600_000;
/** For what documents complete once the page is about to go. */
const hurryTime = 2000;

/**
 * Stores the open documents: soon after a change, and at once when the page is about to go. Each unsaved document lies in a slot of its own,
 * so that a keystroke writes one text and a click none, and so that it can be found without the layout. Such a slot exists as long as there
 * is unsaved text, and no longer. Models read everything else from the files.
 */
export class LayoutStorage {
  private readonly storedData = new Map<string, unknown>();
  private timer: ReturnType<typeof setTimeout> | null = null;
  private latestTime = 0;
  private hurriesUntil = 0;
  private isCleared = false;
  private storedLength = 0;

  constructor(
    private readonly layoutSlot: LocalStorageItem,
    private readonly getSlot: (name: string) => LocalStorageItem,
    private readonly findSlotNames: (nameStart: string) => string[],
    private readonly getViewData: () => EditorAreaViewData,
  ) {}

  load(): EditorAreaViewData | null {
    const unsaved = new Map(this.findSlotNames(unsavedSlotStart).map((name) => [name, this.getSlot(name).load()]));
    for (const [name, stored] of unsaved) this.storedData.set(name, getData(stored));
    const viewData = this.layoutSlot.load<EditorAreaViewData>();
    const withData = (editorDocument: EditorDocument): EditorDocument => {
      const { uri, dataSlot = '' } = editorDocument;
      const name = unsaved.has(dataSlot) ? dataSlot : [...unsaved].find(([, stored]) => isDocument(stored) && stored.uri === uri)?.[0];
      const current = name ? getData(unsaved.get(name)) : null;
      if (name) unsaved.delete(name);
      return { ...editorDocument, dataSlot: name, hasUnsavedChanges: current !== null, data: { original: null, current } };
    };
    const layout = viewData && mapEditorDocuments(viewData.layout, withData);
    const lost = [...unsaved.values()].filter(isDocument); // the layout is older, damaged or gone
    if (lost.length === 0) return layout && { ...viewData, layout };
    const [editor] = layout ? getEditors(layout) : [];
    if (editor) editor.editorDocuments.push(...lost);
    const added: EditorNode = { type: 'editor', editorId: 'Editor1', editorDocuments: lost, activeEditorDocumentIndex: 0 };
    const empty = { focusedEditorId: added.editorId, focusedEditorDocumentUri: null, editorTabsVisible: true };
    return { ...empty, ...viewData, layout: editor ? layout! : { type: 'row', columns: [added] } };
  }

  storeSoon(): void {
    if (this.isCleared) return;
    const now = Date.now();
    const growth = Math.max(1, this.storedLength / usualLength);
    if (this.timer === null) this.latestTime = now + Math.min(longestStoreDelay * growth, largeTextDelay);
    else clearTimeout(this.timer);
    const delay = now < this.hurriesUntil ? 0 : Math.min(storeDelay * growth, this.latestTime - now);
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
    this.clearData(unsaved.map(({ dataSlot }) => dataSlot)); // first: whatever ends the window in between, a saved text doesn't come back
    this.layoutSlot.save({ ...viewData, layout: mapEditorDocuments(viewData.layout, withoutData) });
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
    editorDocument.dataSlot ??= unsavedSlotStart + crypto.randomUUID();
    if (this.storedData.get(editorDocument.dataSlot) === current) return;
    this.getSlot(editorDocument.dataSlot).save({ ...editorDocument, data: { original: null, current } });
    this.storedData.set(editorDocument.dataSlot, current);
    this.storedLength = typeof current === 'string' ? current.length : 0;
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

/** The version before stored the data alone. */
const getData = (stored: unknown): unknown => (isDocument(stored) ? stored.data.current : stored);

const isDocument = (stored: unknown): stored is EditorDocument => typeof stored === 'object' && stored !== null && 'dataSlot' in stored;
