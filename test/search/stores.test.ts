/*
 * Tests the functions behind the search and symbol indexes directly, without starting a worker.
 * Phrases go through findEntries, whose results are compared first with fixed answers and then
 * with those of Fuse.js, which serves as the measure for matches, order and scores. Filters go
 * through filterSymbols, and RecordStore is checked for removing exactly one folder.
 */
import Fuse from 'fuse.js';
import { expect, test } from 'vitest';
import type { SymbolFilter } from '../../contract/search';
import { filterSymbols } from '../../workers/filterSymbols';
import { findEntries } from '../../workers/findEntries';
import { RecordStore } from '../../workers/RecordStore';

/**
 * The short prio2 serves as the name of an entry in the expected results.
 */
const entries = [
  { prio1: 'Ship orders', prio2: 'Ship' },
  { prio1: 'Order form', prio2: 'Form' },
  { prio1: 'Fill in', prio2: 'Fill', prio3: 'the order form' },
  { prio1: 'Calculate', prio2: 'Sum', rest: '{"script":"token.total > 5 (net)"}' },
].map((entry) => ({ uri: 'file:///a.bpmn', documentType: 'bpmn', ...entry }));

test.each<[phrase: string, options: object, found: string[]]>([
  ['order', {}, ['Ship', 'Form', 'Fill']],
  ['form order', {}, ['Form', 'Fill']],
  ['Order', { isCaseSensitive: true }, ['Form']],
  ['ORDER FORM', { isWholeWordOnly: true }, ['Form', 'Fill']],
  ['order', { isWholeWordOnly: true }, ['Form', 'Fill']],
  ['fill a form', {}, ['Fill']],
  ['total > 5 (net', { isWholeWordOnly: true }, ['Sum']],
  ['  ', {}, []],
])('a search for "%s" with %o', (phrase, options, found) => {
  // The words of a phrase may stand in any order and in different fields: "fill a form" finds
  // "Fill" in one and "form" in another, while the single letter "a" is not required. With whole
  // words, "order" no longer matches "orders". Signs such as "(" are taken literally, and blanks
  // alone find nothing.
  const results = findEntries(entries, { phrase, isCaseSensitive: false, isWholeWordOnly: false, includedUris: [], ...options });
  expect(results.map(({ prio2 }) => prio2)).toEqual(found);
});

test('the search finds and orders what the index of the search package does', () => {
  const words =
    'Invoice notification STRAẞE, a (approval) Sid-8A2B31F0-77C4-4E11-9D55-0C2F6B7E1A39 Activity_0k3x9ab of verifications'.split(' ');
  // The different remainders mix the words so that many combinations of fields arise. At index 7
  // prio3 holds the first seven words; at index 10 it would run from 3 to 0 and is empty.
  const many = Array.from({ length: 90 }, (_, index) => ({
    uri: `file:///${index}.bpmn`,
    documentType: 'bpmn',
    prio1: words[index % 9],
    prio2: `${words[index % 5]}${index % 4}`,
    prio3: words.slice(index % 7, index % 10),
    rest: JSON.stringify({ text: words.filter((_, word) => (index * 7) % (word + 2) === 0).join(' ') }),
  }));
  // Gives the word itself, the word with one letter missing, and the word with one too many:
  // "Invoice" at 3 becomes "Invice" and "Invxoice". Beyond the end of a short word nothing is
  // missing, and the x is appended.
  const spoil = (word: string, at: number) => [word, word.slice(0, at) + word.slice(at + 1), `${word.slice(0, at)}x${word.slice(at)}`];
  const phrases = words.flatMap((word, index) =>
    [3, 8, 20].flatMap((at) => spoil(word, at).flatMap((one) => [one, `${words[index - 1]} ${one}`])),
  );
  for (const isCaseSensitive of [false, true]) {
    const keys = Object.entries({ prio1: 0.4, prio2: 0.3, prio3: 0.2, rest: 0.1 }).map(([name, weight]) => ({ name, weight }));
    const matching = { threshold: 0.1, ignoreLocation: true, ignoreFieldNorm: true, findAllMatches: true, isCaseSensitive };
    // The pattern drops words of one character, and "all" requires each remaining word to match.
    const index = new Fuse(many, { keys, ...matching, includeScore: true, useTokenSearch: true, tokenMatch: 'all', tokenize: /\S{2,}/g });
    for (const phrase of phrases) {
      // The phrase is included so that a failure names it. Twelve decimals leave room for rounding
      // when sums are formed in another order.
      const expected = index.search(phrase).map(({ item, score }) => [phrase, item.uri, score!.toFixed(12)]);
      const found = findEntries(many, { phrase, isCaseSensitive, isWholeWordOnly: false, includedUris: [] });
      expect(found.map(({ uri, score }) => [phrase, uri, score!.toFixed(12)])).toEqual(expected);
    }
  }
});

const symbols = [
  { id: 'a', type: 'bpmn:Message' },
  { id: 'b', type: 'bpmn:Signal', metadata: { embeddedProcessModelId: null } },
  { id: 'c', type: 'bpmn:Signal', metadata: { embeddedProcessModelId: 'Sub' } },
].map((symbol) => ({ uri: 'file:///a.bpmn', documentType: 'bpmn', ...symbol }));

test.each<[filter: SymbolFilter, found: string]>([
  [{}, 'abc'],
  [{ type: 'bpmn:Signal' }, 'bc'],
  [{ type: ['bpmn:Message', 'bpmn:Signal'], id: ['a', 'c'] }, 'ac'],
  [{ metadata: { embeddedProcessModelId: undefined } }, 'ab'],
  [{ name: null }, 'abc'],
  [{ name: 'a' }, ''],
])('symbols with %o', (filter, found) => {
  // An undefined or null in the filter matches a value that is null or missing, so it finds a and
  // b but not c. A list matches if one of its values does.
  expect(
    filterSymbols(symbols, filter)
      .map(({ id }) => id)
      .join(''),
  ).toBe(found);
});

test.each(['/', '\\'])('a folder that is closed takes its own documents along, and no others: "%s"', (separator) => {
  const store = new RecordStore('');
  const { methods } = store;
  const [first, other, third] = ['a/1', 'ab/2', 'a/3'].map((path) => `file://C:/docs/${path}`.replaceAll('/', separator)) as [
    string,
    string,
    string,
  ];
  // The record brings a uri of its own, which must give way to that of the document.
  for (const uri of [first, other, third]) methods.put(uri, 'bpmn', [{ uri: 'other' }]);
  // Cutting two characters turns ".../a/1" into ".../a". That is also the beginning of ".../ab/2",
  // so comparing beginnings without the separator would remove too much.
  methods.clearBySolutionUri(first.slice(0, -2));
  expect(store.list()).toEqual([{ uri: other, documentType: 'bpmn' }]);
});
