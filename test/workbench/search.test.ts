/*
 * Tests how the search index is kept in step with the open folder and how searches are run. A slow
 * index takes the place of the real one and notes what it is asked to do, so that parallel work
 * and skipped searches can be counted. createWindow passes it in together with in-memory files and
 * two document types, of which only one has an indexer. All waiting is done on the fake clock, in
 * steps of 100 ms.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SearchQuery } from '../../contract/search';
import { SearchIndexStub } from '../../workbench/search/SearchIndexStub';
import { SymbolIndexStub } from '../../workbench/search/SymbolIndexStub';
import { createTestHalvek } from './createTestHalvek';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Takes 100 ms for a document or a search. */
class SlowSearchIndex extends SearchIndexStub {
  readonly texts = new Map<string, string>();
  readonly phrases: string[] = [];
  inWork = 0;
  mostInWork = 0;

  /**
   * Text documents have no indexer, so they should not even be loaded.
   */
  override hasIndexerFor(documentType: string): boolean {
    return documentType === 'bpmn';
  }

  override async index(uri: string, _documentType: string, text: string): Promise<void> {
    // The counter is raised before the comparison, so the document that is just starting is
    // counted as well.
    this.mostInWork = Math.max(this.mostInWork, ++this.inWork);
    await new Promise((resolve) => setTimeout(resolve, 100));
    this.inWork--;
    this.texts.set(uri, text);
  }

  override clearIndexByUri(uri: string): void {
    this.texts.delete(uri);
  }

  override clearIndexBySolutionUri(solutionUri: string): void {
    // Deleting the current key while iterating over a Map is allowed and skips no other key.
    for (const uri of this.texts.keys()) if (uri.startsWith(solutionUri)) this.texts.delete(uri);
  }

  override async search({ phrase }: SearchQuery) {
    // Noted before the wait, so phrases lists searches in the order they start.
    this.phrases.push(phrase);
    await new Promise((resolve) => setTimeout(resolve, 100));
    return [];
  }
}

function createWindow(files: Record<string, string>) {
  const { halvek, files: memoryFiles } = createTestHalvek({ files, searchIndexConstructor: SlowSearchIndex });
  const type = { rendererConstructor: () => null, icon: '' };
  halvek.editors.registerDocumentType('bpmn', { ...type, uriMatch: /\.bpmn$/, rendererKey: 'bpmn' });
  halvek.editors.registerDocumentType('text', { ...type, uriMatch: /\.txt$/, rendererKey: 'text' });
  const index = halvek.searchIndex as SlowSearchIndex;
  return { halvek, files: memoryFiles, index, getIndexed: () => Object.fromEntries(index.texts) };
}

test('the index follows the folder: a few files at a time, and later only what changed', async () => {
  // Spied on the prototype, because the window creates its symbol index itself.
  const lock = vi.spyOn(SymbolIndexStub.prototype, 'lock');
  const unlock = vi.spyOn(SymbolIndexStub.prototype, 'unlock');
  const names = Array.from({ length: 20 }, (_, number) => `/one/${number}.bpmn`);
  const { halvek, files, index, getIndexed } = createWindow({
    ...Object.fromEntries(names.map((name) => [name, 'old'])),
    '/one/a.txt': '',
    '/two/b.bpmn': 'b',
  });
  const load = vi.spyOn(files, 'load');
  halvek.solution.openDirectoryAsSolution('file:///one');
  // Twenty files, four at a time and 100 ms each, need five rounds or 500 ms. After 300 ms the
  // work is still going on, so the lock must still be held.
  await vi.advanceTimersByTimeAsync(300);
  expect(unlock).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  // The 20 loads show that a.txt was never read.
  expect([index.texts.size, index.mostInWork, load.mock.calls.length]).toEqual([20, 4, 20]);
  expect([lock.mock.calls.length, unlock.mock.calls.length]).toEqual([1, 1]);

  files.write('/one/3.bpmn', 'new');
  await files.deleteFilesAndDirectories(['file:///one/4.bpmn']);
  await vi.advanceTimersByTimeAsync(1000);
  // The changed file is loaded once more, which makes 21; the deleted one is dropped without a
  // load, which leaves 19.
  expect([getIndexed()['file:///one/3.bpmn'], index.texts.size, load.mock.calls.length]).toEqual(['new', 19, 21]);

  halvek.solution.openDirectoryAsSolution('file:///two');
  await vi.advanceTimersByTimeAsync(1000);
  // Opening another folder clears the entries of the previous one.
  expect(getIndexed()).toEqual({ 'file:///two/b.bpmn': 'b' });
});

test('what is asked during a search becomes one more, with the latest words', async () => {
  const { halvek, index } = createWindow({});
  // The four calls follow each other without waiting. 'a' starts at once, and the other three
  // share one later search for 'abcd'.
  const searches = ['a', 'ab', 'abc', 'abcd'].map((phrase) => halvek.searchView.search(phrase));
  await vi.advanceTimersByTimeAsync(1000);
  // The callers whose words were skipped get their promises settled too.
  await Promise.all(searches);
  expect(index.phrases).toEqual(['a', 'abcd']);
  expect(halvek.searchView.getViewData().searchState).toBe('idle');
});

test('a result is opened by the extension of its document type', () => {
  const { searchView } = createWindow({}).halvek;
  const [openDiagram, openText] = [vi.fn(), vi.fn()];
  searchView.onOpenSearchResult('bpmn', openDiagram);
  searchView.onOpenSearchResult('text', openText);
  const result = { uri: 'file:///a.bpmn', documentType: 'bpmn' };
  // The documentType of the result picks the handler.
  searchView.open(result);
  expect(openDiagram).toHaveBeenCalledWith(result);
  expect(openText).not.toHaveBeenCalled();
});
