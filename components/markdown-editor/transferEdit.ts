import { marked } from 'marked';

/** In characters. With more of them one would wait while writing. */
const longestBlock = 20_000;

/**
 * What the user changed in a block, done to the block as it stands in the file: `original` is that, `opened` what the kit made of it, and
 * `edited` what it makes of it now. Where the formats of both don't go together, the answer is `edited`.
 */
export function transferEdit(original: string, opened: string, edited: string, definitions: string[]): string {
  if (edited === opened) return original;
  if (original === opened || original.length > longestBlock) return edited;
  const texts = [original, adapt(opened, original), adapt(edited, original)] as const;
  const text = transferWords(...texts);
  if (text === null) return edited;
  const [originalView, openedView, editedView, view] = [...texts, text].map((markdown) => render([markdown, ...definitions].join('\n\n')));
  return transferWords(originalView!, openedView!, editedView!) === view ? text : edited;
}

/** Without what the kit may change: blanks, paragraphs, and whether a link is bold or what is bold a link. */
const render = (markdown: string): string =>
  marked
    .parse(markdown, { async: false })
    .replace(/<\/?p>|\s+/g, ' ')
    .replace(/ *([<>]) */g, '$1')
    .replace(/<(strong|em)>(<a [^>]*>)([^<]*)<\/a><\/\1>/g, '$2<$1>$3</$1></a>');

/**
 * The kit makes the columns of a table as wide as their longest text, gives all lists the same bullets, and counts the entries of one where
 * each begins with "1.".
 */
function adapt(text: string, original: string): string {
  if (text.startsWith('|')) return text.replace(/ {2,}/g, ' ').replace(/-{3,}/g, '---');
  const [bullet] = /^[-*+] /.exec(original) ?? [];
  if (bullet) return text.replace(/^[-*+] /gm, bullet);
  const [, number] = /^(\d+[.)] ).*\n(?:(?!\d+[.)] ).*\n)*\1/.exec(original) ?? [];
  return number === undefined ? text : text.replace(/^\d+[.)] /gm, number);
}

/** Null where the words beside an edit are others in the original. */
function transferWords(original: string, opened: string, edited: string): string | null {
  const [originals, before, after] = [split(original), split(opened), split(edited)];
  const [originalWords, wordsBefore] = [getWords(originals), getWords(before)];
  const common = 2 * countEqual(originalWords, wordsBefore);
  const commonRest = 2 * countEqual(originalWords.reverse(), wordsBefore.reverse());
  const findPlace = (index: number): number => {
    if (index <= common) return index;
    return index >= before.length - commonRest ? index - before.length + originals.length : Number.NaN;
  };
  const forms = new Map<string, string>();
  for (let index = 0; index < common; index++)
    if (!forms.has(before[index]!) || before[index] === originals[index]) forms.set(before[index]!, originals[index]!);

  let result = '';
  let last = 0;
  for (const { start, end, parts } of findEdits(before, after)) {
    const old = before.slice(start, end);
    const isLonger = old.length === 1 && parts.length === 1 && parts[0]!.includes(old[0]!); // "word!", and then the next line
    const from = findPlace(start);
    const to = isLonger ? from + 1 : findPlace(end);
    if (!(last <= from && from <= to)) return null;
    const changed = parts.map((part) => forms.get(part) ?? (isLonger ? part.replace(old[0]!, () => originals[from]!) : part));
    result += [...originals.slice(last, from), ...changed].join('');
    last = to;
  }
  return result + originals.slice(last).join('');
}

interface Edit {
  start: number;
  end: number;
  /** What is there now. */
  parts: string[];
}

/**
 * Parts that occur once before and after stand for each other: what differs between them was edited. Where parts have changed places, the
 * `fixed` one is not what moved.
 */
export function findEdits(before: string[], after: string[], fixed = -1): Edit[] {
  const edits: Edit[] = [];
  const placesAfter = findUnique(after);
  const fixedAfter = placesAfter.get(before[fixed]!);
  let [from, fromAfter] = [0, 0];
  const compare = (to: number, toAfter: number) => {
    const [old, parts] = [before.slice(from, to), after.slice(fromAfter, toAfter)];
    const start = countEqual(old, parts);
    const rest = countEqual(old.slice(start).reverse(), parts.slice(start).reverse());
    if (start + rest < Math.max(old.length, parts.length))
      edits.push({ start: from + start, end: to - rest, parts: parts.slice(start, parts.length - rest) });
    [from, fromAfter] = [to, toAfter];
  };
  for (const [part, place] of findUnique(before)) {
    const placeAfter = placesAfter.get(part) ?? -1;
    const isInOrder = fixedAfter === undefined || place < fixed === placeAfter < fixedAfter;
    if (placeAfter >= fromAfter && isInOrder) compare(place, placeAfter);
  }
  compare(before.length, after.length);
  return edits;
}

/** The places of the texts that occur only once, in their order. */
export function findUnique(texts: string[]): Map<string, number> {
  const places = new Map<string, number>();
  const repeated = new Set<string>();
  for (const [place, text] of texts.entries()) {
    if (places.has(text)) repeated.add(text);
    else places.set(text, place);
  }
  for (const text of repeated) places.delete(text);
  return places;
}

/** Words stand at odd places, and between them what formats them. The open mark of a task is a word, too. */
const split = (text: string): string[] => text.split(/([\p{L}\p{N}]+|(?<=\[) (?=\]))/u);

/** The kit writes `[X]` as `[x]`. */
const getWords = (parts: string[]): string[] => parts.filter((_, index) => index % 2 === 1).map((word) => word.toLowerCase());

/** How many there are before the first difference. */
function countEqual(parts: string[], others: string[]): number {
  const index = parts.findIndex((part, place) => part !== others[place]);
  return index < 0 ? parts.length : index;
}
