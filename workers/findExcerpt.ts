import type { SearchResult } from '../contract/search';

const length = 80;

/** What a search has found in an entry whose label does not show it, from the first found word on. */
export function findExcerpt({ label = '', prio1, prio2, prio3, rest }: SearchResult, phrase: string): string | undefined {
  const word = phrase.trim().toLowerCase().split(/\s/, 1)[0]!;
  if (label.toLowerCase().includes(word)) return undefined;
  for (const text of [prio1, prio2, prio3, rest].flat()) {
    const start = typeof text === 'string' ? text.toLowerCase().indexOf(word) : -1;
    if (start < 0) continue;
    // of the JSON that holds all properties of an element only the value
    const [value] = /^(\\.|[^"\\])*/.exec((text as string).slice(start, start + length))!;
    return value.replace(/\\[nrt]|\s+/g, ' ').replaceAll('\\', '');
  }
  return undefined;
}
