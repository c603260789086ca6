/*
 * Connects the lists of recently opened items with local storage. Changes go to the manager, whose
 * event makes this class save all lists and then pass the event on. A change made by another
 * instance takes the opposite way: the lists are loaded again and listeners are told, without a
 * change of its own to save. A document can stand in two lists, so methods for documents first ask
 * which types its uri belongs to.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { LocalStorageItem } from '../storage/LocalStorageItem';
import {
  type OlderRecentlyOpenedList,
  type RecentlyOpenedDocument,
  type RecentlyOpenedEvents,
  type RecentlyOpenedItem,
  type RecentlyOpenedLists,
  RecentlyOpenedManager,
  type RecentlyOpenedType,
} from './RecentlyOpenedManager';

const limit = 30;
const listTypes: RecentlyOpenedType[] = ['editor_document', 'files', 'solution', 'command', 'search_term'];

/** What was opened lately, shared by all windows. */
export class RecentlyOpenedMediator extends AbstractEmitter<RecentlyOpenedEvents> {
  private readonly manager = new RecentlyOpenedManager();

  constructor(private readonly storage: LocalStorageItem) {
    super();
    // This has to be subscribed before load runs: a list in the older form makes the manager emit
    // while loading, and this handler then saves it in the new form.
    this.manager.on('EVENT_RECENTLY_OPENED_CHANGED', () => {
      this.storage.save({ recentlyOpened: this.manager.serialize() });
      this.emit('EVENT_RECENTLY_OPENED_CHANGED');
    });
    this.load();
    // Set after loading, so longer stored lists are kept until an item of that type is added.
    for (const type of listTypes) this.setRecentlyOpenedItemsLimit(type, limit);
  }

  addItem(type: RecentlyOpenedType, item: RecentlyOpenedItem): void {
    this.manager.addItem(type, item);
  }

  addRecentlyOpenedEditorDocumentItem(item: RecentlyOpenedDocument): void {
    // A local file is added to two lists and therefore causes two saves and two events.
    for (const type of getTypesOfDocument(item.uri)) this.manager.addItem(type, item);
  }

  addRecentlyOpenedSolutionItem(item: { uri: string }): void {
    this.manager.addItem('solution', item);
  }

  addRecentlyOpenedCommandItem(item: { name: string }): void {
    this.manager.addItem('command', item);
  }

  updateRecentlyOpenedEditorDocumentLabel(uri: string, label: string): void {
    for (const type of getTypesOfDocument(uri)) this.manager.updateLabel(type, uri, label);
  }

  getRecentlyOpenedItems(type: RecentlyOpenedType): RecentlyOpenedItem[] {
    return this.manager.getItems(type);
  }

  getRecentlyOpenedEditorDocumentItems(): RecentlyOpenedDocument[] {
    // The cast is not checked: it relies on whoever adds items of this type giving them a uri and
    // a label.
    return this.manager.getItems('editor_document') as RecentlyOpenedDocument[];
  }

  getRecentlyOpenedFiles(): RecentlyOpenedDocument[] {
    return this.manager.getItems('files') as RecentlyOpenedDocument[];
  }

  getRecentlyOpenedSolutions(): { uri: string }[] {
    return this.manager.getItems('solution') as { uri: string }[];
  }

  hasRecentlyOpenedSolutionsOrFiles(): boolean {
    return this.getRecentlyOpenedSolutions().length + this.getRecentlyOpenedFiles().length > 0;
  }

  hasRecentlyOpenedSolutionsOrEditorDocumentItems(): boolean {
    return this.getRecentlyOpenedSolutions().length + this.getRecentlyOpenedEditorDocumentItems().length > 0;
  }

  resetRecentlyOpenedSolutionsAndEditorDocumentItems(): void {
    // Commands and search terms stay. One call for the three types means one save and one event.
    this.manager.clear('editor_document', 'solution', 'files');
  }

  removeRecentlyOpenedEditorDocumentItem(item: { uri: string }): void {
    for (const type of getTypesOfDocument(item.uri)) this.manager.removeItem(type, item);
  }

  removeRecentlyOpenedFileItem(item: { uri: string }): void {
    // Its entry in the editor_document list stays, unlike with
    // removeRecentlyOpenedEditorDocumentItem.
    this.manager.removeItem('files', item);
  }

  removeRecentlyOpenedSolutionItem(item: { uri: string }): void {
    this.manager.removeItem('solution', item);
  }

  /** Keeps the documents, files and solutions for which the predicate holds. */
  filterRecentlyOpenedHistory(isKept: (item: RecentlyOpenedItem) => boolean): void {
    for (const type of ['editor_document', 'files', 'solution'] as const) this.manager.filter(type, isKept);
  }

  /** Takes effect when the next item is added. */
  setRecentlyOpenedItemsLimit(type: RecentlyOpenedType, count: number): void {
    this.manager.setLimit(type, count);
  }

  onRecentlyOpenedChangedInOtherInstance(): void {
    this.load();
    // The manager is silent when it takes over lists in the current form, so listeners are told
    // here.
    this.emit('EVENT_RECENTLY_OPENED_CHANGED');
  }

  private load(): void {
    const stored = this.storage.load<{ recentlyOpened?: OlderRecentlyOpenedList | RecentlyOpenedLists }>()?.recentlyOpened;
    // With nothing stored, the lists in memory stay as they were.
    if (stored) this.manager.deserialize(stored);
  }
}

const getTypesOfDocument = (uri: string): RecentlyOpenedType[] =>
  uri.startsWith('file:') ? ['editor_document', 'files'] : ['editor_document'];
