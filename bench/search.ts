// A search in many elements, against one with the search package's own index.
import Fuse from 'fuse.js';
import { findEntries } from '../workers/findEntries';

const words = 'approve order invoice ship notification customer check stock verification payment'.split(' ');
/**
 * The remainder keeps the index among the ten words. Entry 42 takes words 2 and 4 and is called
 * "invoice notification 42".
 */
const pick = (seed: number) => words[Math.floor(seed) % words.length]!;
const entries = Array.from({ length: 40_000 }, (_, number) => {
  // The products stay small enough to be exact, and an odd factor gives each entry an id of its
  // own. Below 2^31 there are at most six digits in base 36, so the padding adds at least one
  // zero.
  const id = `Activity_${((number * 2654435761) % 2 ** 31).toString(36).padStart(7, '0')}`;
  const name = `${pick(number)} ${pick(number / 10)} ${number}`;
  const references = Array.from({ length: 4 }, (_, index) => ({
    id: `Flow_${number + index}`,
    type: 'bpmn:SequenceFlow',
    propertyName: 'sourceRef',
  }));
  return {
    uri: 'file:///a.bpmn',
    documentType: 'bpmn',
    prio1: name,
    prio2: id,
    rest: JSON.stringify({ type: 'bpmn:UserTask', id, name, references }),
  };
});
const keys = Object.entries({ prio1: 0.4, prio2: 0.3, prio3: 0.2, rest: 0.1 }).map(([name, weight]) => ({ name, weight }));
const options = { keys, threshold: 0.1, ignoreLocation: true, ignoreFieldNorm: true, findAllMatches: true, includeScore: true };

// One word, two words, a word with a letter missing, and a complete id.
for (const phrase of ['invoice', 'approve invoice', 'notifcation', entries[4711]!.prio2]) {
  const times: { own: number[]; index: number[] } = { own: [], index: [] };
  for (let round = 0; round < 5; round++) {
    // in turns, so that both meet the same load of the machine
    times.own.push(measure(() => findEntries(entries, { phrase, isCaseSensitive: false, isWholeWordOnly: false, includedUris: [] })));
    // The Fuse object is made inside the measured call, so building its index counts as well.
    times.index.push(
      measure(() => new Fuse(entries, { ...options, useTokenSearch: true, tokenMatch: 'all', tokenize: /\S{2,}/g }).search(phrase)),
    );
  }
  // The fastest of five rounds is the one that was disturbed least by other work.
  const [own, index] = [Math.min(...times.own), Math.min(...times.index)];
  console.log(`"${phrase}": ${own.toFixed(0)} ms, ${(own / index).toFixed(3)} times as long as with the package's index (under 0.1)`);
}

/**
 * For synchronous searches: of a promise it would time only the call that returns it.
 */
function measure(search: () => unknown): number {
  const start = performance.now();
  search();
  return performance.now() - start;
}
