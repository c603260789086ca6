import { parse } from 'comment-json';

/** Reads JSON that may hold comments. They travel with the value, as symbols: write the same object back to keep them. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text); // many times faster, and most texts have no comments
  } catch {
    return parse(text)?.valueOf(); // a text or number that stands alone comes boxed
  }
}
