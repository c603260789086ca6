import type { SearchQuery } from '../contract/search';
import { answerCalls } from './answerCalls';
import { findEntries } from './findEntries';
import { findExcerpt } from './findExcerpt';
import { RecordStore } from './RecordStore';

const store = new RecordStore('Search Indexer Worker');

answerCalls('Search Indexer Worker', {
  ...store.methods,
  search: (query: SearchQuery) =>
    findEntries(store.list(query.includedUris?.length ? query.includedUris : undefined), query).map((entry) => ({
      ...entry,
      excerpt: findExcerpt(entry, query.phrase),
    })),
});
