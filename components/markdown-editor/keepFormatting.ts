import { Lexer, type Token } from 'marked';
import { findUnique, transferEdit } from './transferEdit';

interface Block {
  text: string;
  /** The blank space that follows. */
  gap: string;
  kind: string;
}

/** Blocks of the file, and what the kit made of them: for it several may be one, and one several. */
interface Section {
  originals: Block[];
  opened: Block[];
}

/** For the kit HTML is text, which would go on in what follows without an empty line. */
export const partHtml = (markdown: string): string =>
  readBlocks(markdown)
    .map(({ text, gap, kind }, index, blocks) => {
      const isBesideHtml = kind === 'html' || blocks[index + 1]?.kind === 'html';
      return text + (isBesideHtml && !/\n.*\n/.test(gap) ? '\n\n' : gap);
    })
    .join('');

/**
 * The kit writes a whole text anew in its own way. Given the text of a file and what the kit made of it, this answers a function that gives
 * what the user left alone its old form again.
 */
export function keepFormatting(original: string, opened: string): (edited: string) => string {
  const originals = joinLists(readBlocks(original));
  const openedBlocks = readBlocks(opened);
  const sections = findSections(originals, openedBlocks);
  const places = sections.flatMap((section, place) => section.opened.map(() => place));
  const definitions = originals.filter(({ kind }) => kind === 'def').map(({ text }) => text);
  const [start] = /^(?:[ \t]*\n)*/.exec(original)!;
  const [end] = /\s*$/.exec(original)!;

  return (edited) => {
    const editedBlocks = readBlocks(edited);
    const texts = new Set(editedBlocks.map(({ text }) => text));
    const parts: { place: number; text: string }[] = [];
    let last = -1;
    for (const { text, kind } of editedBlocks) {
      const find = (from: number) => openedBlocks.findIndex((block, index) => index >= from && block.text === text);
      const next = find(last + 1);
      let index = next < 0 ? find(0) : next; // blocks may have changed places
      const before = openedBlocks[last + 1];
      if (index < 0 && before?.kind === kind && !texts.has(before.text)) index = last + 1; // the next one, with an edit
      if (index >= 0) last = index;
      const place = places[index] ?? -1;
      const part = parts.at(-1);
      if (place >= 0 && part?.place === place) part.text += `\n\n${text}`;
      else parts.push({ place, text });
    }
    const write = ({ place, text }: { place: number; text: string }, position: number) => {
      const following = parts[position + 1];
      const section = sections[place];
      if (!section) return text + (following ? '\n\n' : end);
      const gap = following?.place === place + 1 ? section.originals.at(-1)!.gap : '\n\n';
      return transferEdit(join(section.originals), join(section.opened), text, definitions) + (following ? gap : end);
    };
    return start + parts.map(write).join('');
  };
}

/** Neighbours that differ only in their bullets are one list for the kit. */
function joinLists(blocks: Block[]): Block[] {
  const joined: Block[] = [];
  for (const block of blocks) {
    const last = joined.at(-1);
    if (last && block.kind.startsWith('list') && block.kind === last.kind) {
      last.text += last.gap + block.text;
      last.gap = block.gap;
    } else joined.push(block);
  }
  return joined;
}

const join = (blocks: Block[]): string => blocks.map(({ text, gap }, index) => (index < blocks.length - 1 ? text + gap : text)).join('');

/** Blocks whose words occur once stand for each other, and so does what lies between them. */
function findSections(originals: Block[], opened: Block[]): Section[] {
  const sections: Section[] = [];
  const [originalPlaces, openedPlaces] = [findWords(originals), findWords(opened)];
  let [from, openedFrom] = [0, 0];
  const add = (to: number, openedTo: number) => {
    const section = { originals: originals.slice(from, to), opened: opened.slice(openedFrom, openedTo) };
    const last = sections.at(-1);
    if (getKinds(section.originals) === getKinds(section.opened)) {
      sections.push(...section.originals.map((block, index) => ({ originals: [block], opened: [section.opened[index]!] })));
    } else if (section.originals.length > 0 && section.opened.length > 0) {
      sections.push(section);
    } else if (last) {
      last.originals.push(...section.originals);
      last.opened.push(...section.opened);
    } else return; // goes with what follows
    [from, openedFrom] = [to, openedTo];
  };
  for (const [words, openedPlace] of openedPlaces) {
    const place = originalPlaces.get(words);
    if (place === undefined || place < from) continue;
    add(place, openedPlace);
    add(place + 1, openedPlace + 1);
  }
  add(originals.length, opened.length);
  return sections;
}

const getKinds = (blocks: Block[]): string => blocks.map(({ kind }) => kind).join();

/** The places of the blocks by their words, which no way of writing changes. */
const findWords = (blocks: Block[]): Map<string, number> =>
  findUnique(blocks.map(({ text }) => text.replace(/[^\p{L}\p{N}]+/gu, ' ').trim()));

function readBlocks(markdown: string): Block[] {
  const blocks: Block[] = [];
  for (const token of new Lexer().blockTokens(markdown, [])) {
    const text = token.raw.trimEnd();
    const gap = token.raw.slice(text.length);
    if (text !== '') blocks.push({ text, gap, kind: getKind(token) });
    else if (blocks.length > 0) blocks.at(-1)!.gap += gap;
  }
  return blocks;
}

function getKind(token: Token): string {
  if (token.type !== 'list') return token.type;
  if (token.items.some(({ task }: { task: boolean }) => task)) return 'list of tasks';
  return token.ordered ? 'list with numbers' : 'list';
}
