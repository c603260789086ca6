import type { SearchResult } from '../../../contract/search';
import type { Halvek } from '../../../workbench/Halvek';
import type { IndexerWorkerClient } from '../../../workbench/search/IndexerWorkerClient';
import { BPMN_DOCUMENT_TYPE } from '../documentType';
import { showElement } from '../showElement';
import { BpmnSearchIndexerWorkerClient, BpmnSymbolIndexerWorkerClient } from './bpmnIndexerWorkerClients';

/** Diagrams can be searched, and their elements found from other places. */
export function registerIndexers(halvek: Halvek): void {
  const { searchIndex, searchView, symbolIndex } = halvek;
  symbolIndex.registerSymbolIndexerWorkerClient(
    BPMN_DOCUMENT_TYPE,
    startWhenUsed(() => new BpmnSymbolIndexerWorkerClient()),
  );
  searchIndex.registerSearchIndexerWorkerClient(
    BPMN_DOCUMENT_TYPE,
    startWhenUsed(() => new BpmnSearchIndexerWorkerClient()),
  );
  searchIndex.registerSearchResultFilter(BPMN_DOCUMENT_TYPE, canBeShown);
  searchView.onOpenSearchResult(BPMN_DOCUMENT_TYPE, ({ uri, metadata }) => {
    const editorDocument = halvek.editors.focusOrOpenEditorDocument(uri);
    void showElement(halvek, editorDocument, String(metadata?.elementId));
  });
}

const canBeShown = ({ label, metadata }: SearchResult) => metadata?.isSelectable === true && Boolean(label);

/** A window without diagrams needs no worker for them. */
function startWhenUsed(start: () => IndexerWorkerClient): IndexerWorkerClient {
  let client: IndexerWorkerClient | undefined;
  return {
    index(...document) {
      client ??= start();
      return client.index(...document);
    },
  };
}
