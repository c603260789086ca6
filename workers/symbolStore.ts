/*
 * Offers the methods of a record store and one that filters its symbols, cut down to certain
 * fields on request.
 */
import { pick } from 'es-toolkit';
import type { SymbolFilter } from '../contract/search';
import { answerCalls } from './answerCalls';
import { filterSymbols } from './filterSymbols';
import { RecordStore } from './RecordStore';

const store = new RecordStore('Symbol Indexer Worker');

answerCalls('Symbol Indexer Worker', {
  ...store.methods,
  getAll(filter: SymbolFilter, fields?: string[]) {
    const symbols = filterSymbols(store.list(filter.uris ?? undefined), filter);
    // An empty list of fields still gives uri and documentType; without a list the symbols stay
    // whole.
    return fields ? symbols.map((symbol) => pick(symbol, ['uri', 'documentType', ...fields])) : symbols;
  },
});
