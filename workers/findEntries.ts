import { escapeRegExp, mean } from 'es-toolkit';
import type { SearchQuery, SearchResult } from '../contract/search';

/** A match in the name counts most, one in the properties of an element least. */
const weights = { prio1: 0.4, prio2: 0.3, prio3: 0.2, rest: 0.1 };
const totalWeight = Object.values(weights).reduce((sum, weight) => sum + weight); // not quite 1, which orders entries of equal rank
const fields = Object.entries(weights).map(([name, weight]) => [name, weight / totalWeight] as const);
/** Of ten letters one may be missing or wrong. */
const threshold = 0.1;
/** A word as it was typed; 0 is for a text that holds nothing else. */
const exactScore = 0.001;

/** One for each word of the phrase, undefined for a word that is not in the text. */
type Scores = (number | undefined)[];

/**
 * The entries that hold every word of the phrase, best match first. Letters may be missing or wrong in long words. What is found and its scores
 * are those of the package fuse.js, whose index of a large folder would take seconds.
 */
export function findEntries(entries: SearchResult[], { phrase, isCaseSensitive, isWholeWordOnly }: SearchQuery): SearchResult[] {
  const fold = (text: string) => (isCaseSensitive ? text : text.toLowerCase());
  // a word that is too short to match must not keep the others from it
  const words = (fold(phrase).match(/\S{2,}/g) ?? []).map(createWord);
  if (words.length === 0) return [];
  const anyPart = new RegExp(words.flatMap(({ parts }) => parts.map(escapeRegExp)).join('|'));
  const found: { entry: SearchResult; matches: { weight: number; scores: Scores }[] }[] = [];
  let textCount = 0;
  for (const entry of entries) {
    const matches: { weight: number; scores: Scores }[] = [];
    for (const [field, weight] of fields) {
      const value = entry[field] as string | string[] | undefined;
      for (const original of typeof value === 'string' ? [value] : (value ?? [])) {
        const text = fold(original);
        if (/\S{2}/.test(text)) textCount++;
        if (anyPart.test(text)) matches.push({ weight, scores: words.map((word) => word.getScore(text)) });
      }
    }
    if (words.every((_, index) => matches.some(({ scores }) => scores[index] !== undefined))) found.push({ entry, matches });
  }

  // a rare word counts more
  const rarities = words.map(({ count }) => Math.log(1 + (textCount - count + 0.5) / (count + 0.5)));
  const total = rarities.reduce((sum, rarity) => sum + rarity);
  const getScore = (scores: Scores) =>
    Math.max(exactScore, 1 - scores.reduce<number>((sum, score = 1, index) => sum + rarities[index]! * (1 - score), 0) / total);
  const results = found.map(({ entry, matches }) => ({
    ...entry,
    score: matches.reduce((product, { weight, scores }) => product * getScore(scores) ** weight, 1),
  }));
  results.sort((a, b) => a.score - b.score);
  return isWholeWordOnly ? results.filter(createWholeWordTest(phrase)) : results;
}

function createWord(word: string) {
  // as many letters as a number has bits, and one such piece is enough
  const pieces = [...cut(word, 32), ...(word.length % 32 === 0 ? [] : [word.slice(-32)])].map((piece) => {
    const mistakes = Math.floor(piece.length * threshold);
    // each mistake spoils one part at most
    return { parts: cut(piece, Math.floor(piece.length / (mistakes + 1))), getScore: createPieceSearch(piece, mistakes) };
  });
  const isAlone = new RegExp(`(?<!\\S)${escapeRegExp(word)}(?!\\S)`);
  return {
    /** A text without any of them does not hold the word. */
    parts: pieces.flatMap(({ parts }) => parts),
    /** Of the texts in which it stands between blanks. */
    count: 0,
    getScore(text: string): number | undefined {
      if (text.includes(word)) {
        if (isAlone.test(text)) this.count++;
        return text === word ? 0 : exactScore;
      }
      if (word.length * threshold < 1) return undefined;
      const scores = pieces.map((piece) => piece.getScore(text));
      return scores.some((score) => score < 1) ? mean(scores) : undefined;
    },
  };
}

/**
 * Goes through a text once, with one number for each count of mistakes: its bit n is set while the first n letters of the piece end at this
 * place with no more mistakes than that. The score is the share of the mistakes, or 1.
 */
function createPieceSearch(piece: string, mistakes: number): (text: string) => number {
  const places = new Int32Array(65536); // of each letter in the piece
  for (let index = 0; index < piece.length; index++) places[piece.charCodeAt(index)]! |= 1 << index;
  const end = 1 << (piece.length - 1);
  const parts = cut(piece, 4);
  return (text) => {
    if (parts.filter((part) => !text.includes(part)).length > mistakes) return 1; // most texts end here
    const states = Array.from({ length: mistakes + 1 }, (_, count) => (1 << count) - 1);
    let fewest = mistakes + 1;
    for (let index = 0; index < text.length && fewest > 0; index++) {
      const place = places[text.charCodeAt(index)]!;
      let before = 0; // with one mistake less, up to the last letter
      let after = 0; // and up to this one
      for (let count = 0; count < fewest; count++) {
        const state = states[count]!;
        const next = (((state << 1) | 1) & place) | (count > 0 ? before | ((before | after) << 1) | 1 : 0);
        states[count] = next;
        if (next & end) fewest = count;
        before = state;
        after = next;
      }
    }
    return fewest > mistakes ? 1 : Math.max(exactScore, fewest / piece.length);
  };
}

const cut = (text: string, length: number): string[] => text.match(new RegExp(`.{${length}}`, 'g')) ?? [];

/** Capitals make no difference here, also when they do in the search itself. */
function createWholeWordTest(phrase: string): (entry: SearchResult) => boolean {
  const pattern = new RegExp(`(?<![\\p{L}\\p{N}_])${escapeRegExp(phrase)}(?![\\p{L}\\p{N}_])`, 'iu');
  return (entry) => fields.some(([field]) => pattern.test([entry[field] ?? ''].flat().join('\n')));
}
