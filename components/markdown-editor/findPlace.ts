import { maxBy, range } from 'es-toolkit';

/** The place of a text in another one: where the most around it is the same, blanks aside, and rather not within a word. */
export const findPlace = (text: string, place: number, other: string): number =>
  maxBy(range(other.length - 1, -1, -1), (index) => {
    if (isBlank(other[index - 1])) return 0;
    const isInWord = /^[\p{L}\p{N}]{2}$/u.test(other.slice(index - 1, index + 1));
    return countSame(text, place - 1, other, index - 1, -1) + countSame(text, place, other, index, 1) - (isInWord ? 5 : 0);
  })!;

/**
 * Of the next characters in one direction, and the end of both texts is one of them. What is far away decides only between places that are
 * alike, as in a list that says the same again and again.
 */
function countSame(text: string, start: number, other: string, otherStart: number, step: 1 | -1): number {
  let [index, otherIndex] = [start, otherStart];
  let count = 0;
  for (; count < 1000 && index >= -1 && index <= text.length; count++) {
    while (isBlank(text[index])) index += step;
    while (isBlank(other[otherIndex])) otherIndex += step;
    if (text[index] !== other[otherIndex]) break;
    index += step;
    otherIndex += step;
  }
  return Math.min(count, 100) + count / 1000;
}

const isBlank = (character?: string): boolean => character === ' ' || character === '\t';
