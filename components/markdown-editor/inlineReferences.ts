import { Lexer } from 'marked';
import { replaceOutsideCode, untouched } from './escapeMarkdown';

const reference = /(?<!\\)(?<mark>!?)\[(?!\^)(?<label>(?:\\.|[^[\]\\]|\[[^\]]*\])+)\](?:\[(?<id>[^\]]*)\])?(?![[(])/;
const codeOrReference = new RegExp(`${untouched.source}|${reference.source}`, 'gim');
const definition = /^( {0,3})\[([^\]\n]+\]:)/m;

/** What the kit writes for links that name their address, and how they stand in the text. */
export type References = Map<string, { original: string; name: string }>;

/** The kit knows no links whose addresses stand elsewhere in the text: writes the addresses into them, and makes the list plain text. */
export function inlineReferences(markdown: string): [markdown: string, references: References] {
  const references: References = new Map();
  const { links } = new Lexer().lex(markdown);
  if (Object.keys(links).length === 0) return [markdown, references];
  const inline = (text: string): string =>
    text.replace(codeOrReference, (original: string, ...rest) => {
      const { mark, label, id } = rest.at(-1) as { mark: string; label?: string; id?: string };
      const name = (id || label || '').toLowerCase().replace(/\s+/g, ' ');
      const link = links[name];
      if (!link) return original;
      const title = link.title ? ` ${JSON.stringify(link.title)}` : '';
      const text = inline(label!); // pictures in links come first
      references.set(`${mark}[${label}](${link.href}${title})`, { original, name });
      return `${mark}[${text}](<${link.href}>${title})`;
    });
  const listed = replaceOutsideCode(markdown, new RegExp(definition, 'gm'), (match) => match.replace('[', '\\['));
  return [inline(listed), references];
}

/** Gives the links that were not edited their names again, as long as these are in the list. */
export function restoreReferences(markdown: string, references: References): string {
  const names = new Set(Array.from(markdown.matchAll(new RegExp(definition, 'gm')), ([, , name]) => name!.slice(0, -2).toLowerCase()));
  let restored = markdown;
  for (const [written, { original, name }] of references) if (names.has(name)) restored = restored.replaceAll(written, () => original);
  return restored;
}

/**
 * Makes the list of addresses what it was, and footnotes, which the kit does not know either. Where both brackets are escaped, they stand
 * in the words of a link, and would end it.
 */
export function restoreDefinitions(markdown: string): string {
  const restored = replaceOutsideCode(markdown, /^\\\[(?=[^\]\n]+\]:[ \t]+\S)|\\\[(?=\^[^\]\s]+(?<!\\)\])/gm, () => '[');
  return definition.test(restored) ? restored : replaceOutsideCode(restored, plainBracket, () => '[');
}

/** Where no address has a name, it makes no link, but it may make a task of a list entry. */
const plainBracket = /(?<![-*+.)] )\\\[(?=[^\]\n]*(?<!\\)\](?!\\?[([:]))/g;
