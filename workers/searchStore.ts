/*
 * Offers the methods of a record store together with a search, which lists the stored entries,
 * ranks the matches and sends them back with an excerpt in place of the searched texts.
 */
import type { SearchQuery } from '../contract/search';
import { answerCalls } from './answerCalls';
import { findEntries } from './findEntries';
import { findExcerpt } from './findExcerpt';
import { RecordStore } from './RecordStore';

const store = new RecordStore('Search Indexer Worker');

answerCalls('Search Indexer Worker', {
  ...store.methods,
  search(query: SearchQuery) {
    // An empty list of uris counts as no restriction.
    const found = findEntries(store.list(query.includedUris?.length ? query.includedUris : undefined), query);
    return found.map((entry) => {
      const { prio1, prio2, prio3, rest, ...shown } = entry; // the searched texts would take longer on their way than the search
      return { ...shown, excerpt: findExcerpt(entry, query.phrase) };
    });
  },
});
