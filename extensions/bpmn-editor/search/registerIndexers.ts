/*
 * Connects diagrams to the symbol index, the search index and the search view, all under one
 * document type. Both worker clients come from the same BpmnIndexer. Opening a result focuses or
 * opens its document first, because showElement needs that document to find the element.
 */
import type { SearchResult } from '../../../contract/search';
import type { Halvek } from '../../../workbench/Halvek';
import { BPMN_DOCUMENT_TYPE } from '../documentType';
import { showElement } from '../showElement';
import { BpmnIndexer } from './BpmnIndexer';

/** Diagrams can be searched, and their elements found from other places. */
export function registerIndexers(halvek: Halvek): void {
  const { searchIndex, searchView, symbolIndex } = halvek;
  const indexer = new BpmnIndexer();
  symbolIndex.registerSymbolIndexerWorkerClient(BPMN_DOCUMENT_TYPE, indexer.createClient('symbols'));
  searchIndex.registerSearchIndexerWorkerClient(BPMN_DOCUMENT_TYPE, indexer.createClient('search'));
  searchIndex.registerSearchResultFilter(BPMN_DOCUMENT_TYPE, canBeShown);
  searchView.onOpenSearchResult(BPMN_DOCUMENT_TYPE, ({ uri, metadata }) => {
    const editorDocument = halvek.editors.focusOrOpenEditorDocument(uri);
    void showElement(halvek, editorDocument, String(metadata?.elementId));
  });
}

/**
 * A result without metadata, or with an empty label, is left out.
 */
const canBeShown = ({ label, metadata }: SearchResult) => metadata?.isSelectable === true && Boolean(label);
