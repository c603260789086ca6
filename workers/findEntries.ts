import { escapeRegExp } from 'es-toolkit';
import Fuse from 'fuse.js';
import type { SearchQuery, SearchResult } from '../contract/search';

/** A match in the name counts most, one in the properties of an element least. */
const fields = { prio1: 0.4, prio2: 0.3, prio3: 0.2, rest: 0.1 };

/** The entries that hold every word of the phrase, best match first. Letters may be missing or wrong in long words. */
export function findEntries(entries: SearchResult[], { phrase, isCaseSensitive, isWholeWordOnly }: SearchQuery): SearchResult[] {
  if (phrase.trim() === '') return [];
  const fuse = new Fuse(entries, {
    keys: Object.entries(fields).map(([name, weight]) => ({ name, weight })),
    threshold: 0.1,
    isCaseSensitive,
    ignoreLocation: true,
    ignoreFieldNorm: true,
    findAllMatches: true,
    includeScore: true,
    minMatchCharLength: 2,
    useTokenSearch: true,
    tokenMatch: 'all',
    tokenize: /\S{2,}/g, // a word that is too short to match must not keep the others from it
  });
  const results = fuse.search(phrase).map(({ item, score }) => ({ ...item, score }));
  return isWholeWordOnly ? results.filter(createWholeWordTest(phrase)) : results;
}

/** Capitals make no difference here, also when they do in the search itself. */
function createWholeWordTest(phrase: string): (entry: SearchResult) => boolean {
  const pattern = new RegExp(`(?<![\\p{L}\\p{N}_])${escapeRegExp(phrase)}(?![\\p{L}\\p{N}_])`, 'iu');
  return (entry) => Object.keys(fields).some((field) => pattern.test([entry[field] ?? ''].flat().join('\n')));
}
