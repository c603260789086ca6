import { expect, test } from 'vitest';
import type { SymbolFilter } from '../../contract/search';
import { filterSymbols } from '../../workers/filterSymbols';
import { findEntries } from '../../workers/findEntries';
import { RecordStore } from '../../workers/RecordStore';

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
  const results = findEntries(entries, { phrase, isCaseSensitive: false, isWholeWordOnly: false, includedUris: [], ...options });
  expect(results.map(({ prio2 }) => prio2)).toEqual(found);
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
  expect(
    filterSymbols(symbols, filter)
      .map(({ id }) => id)
      .join(''),
  ).toBe(found);
});

test('a folder that is closed takes its own documents along, and no others', () => {
  const store = new RecordStore();
  const { methods } = store;
  for (const uri of ['file:///docs/a/1', 'file:///docs/ab/2', 'file:///docs/a/3']) methods.put(uri, 'bpmn', [{ uri: 'other' }]);
  methods.clearBySolutionUri('file:///docs/a');
  expect(store.list()).toEqual([{ uri: 'file:///docs/ab/2', documentType: 'bpmn' }]);
});
