import { Lexer, type Tokens } from 'marked';

interface Block {
  text: string;
  /** The blank space that follows. */
  gap: string;
  list?: 'bullets' | 'numbers' | 'tasks';
}

/**
 * The kit writes a whole text anew in its own way. Given the text of a file and what the kit made of it, this answers a function that gives
 * the blocks which the user left alone their old form again.
 */
export function keepFormatting(original: string, opened: string): (edited: string) => string {
  const originals = joinLists(readBlocks(original));
  const openedBlocks = readBlocks(opened);
  const places = findPlaces(originals, openedBlocks);
  const end = /\s*$/.exec(original)![0];

  return (edited) => {
    let last = -1;
    const blocks = readBlocks(edited).map(({ text }) => {
      const find = (start: number) => openedBlocks.findIndex((block, index) => index >= start && block.text === text);
      const next = find(last + 1);
      const index = next < 0 ? find(0) : next; // blocks may have changed places
      if (index >= 0) last = index;
      const place = places[index] ?? -1;
      return { place, text: originals[place]?.text ?? text };
    });
    const getGap = (position: number) => {
      const { place } = blocks[position]!;
      return place >= 0 && blocks[position + 1]?.place === place + 1 ? originals[place]!.gap : '\n\n';
    };
    return blocks.map(({ text }, position) => text + (position < blocks.length - 1 ? getGap(position) : end)).join('');
  };
}

/** Neighbours that differ only in their bullets are one list for the kit. */
function joinLists(blocks: Block[]): Block[] {
  const joined: Block[] = [];
  for (const block of blocks) {
    const last = joined.at(-1);
    if (last && block.list && block.list === last.list) {
      last.text += last.gap + block.text;
      last.gap = block.gap;
    } else joined.push(block);
  }
  return joined;
}

/** Which block of the file each block of the kit was; -1 where that is not certain. */
function findPlaces(originals: Block[], openedBlocks: Block[]): number[] {
  if (originals.length === openedBlocks.length) return originals.map((_, index) => index);
  const words = originals.map(readWords);
  let last = -1;
  return openedBlocks.map((block) => {
    const place = words.indexOf(readWords(block), last + 1);
    if (place >= 0) last = place;
    return place;
  });
}

/** What no way of writing changes. */
const readWords = ({ text }: Block): string => text.replace(/[^\p{L}\p{N}]+/gu, ' ').trim();

function readBlocks(markdown: string): Block[] {
  const blocks: Block[] = [];
  for (const token of new Lexer().blockTokens(markdown, [])) {
    const text = token.raw.trimEnd();
    const gap = token.raw.slice(text.length);
    if (text !== '') blocks.push({ text, gap, list: token.type === 'list' ? getListType(token as Tokens.List) : undefined });
    else if (blocks.length > 0) blocks.at(-1)!.gap += gap;
  }
  return blocks;
}

function getListType({ ordered, items }: Tokens.List): Block['list'] {
  if (items.some(({ task }) => task)) return 'tasks';
  return ordered ? 'numbers' : 'bullets';
}
