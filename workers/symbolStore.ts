import type { SymbolFilter } from '../contract/search';
import { answerCalls } from './answerCalls';
import { filterSymbols } from './filterSymbols';
import { RecordStore } from './RecordStore';

const store = new RecordStore();

answerCalls('Symbol Indexer Worker', {
  ...store.methods,
  getAll: (filter: SymbolFilter) => filterSymbols(store.list(filter.uris ?? undefined), filter),
});
