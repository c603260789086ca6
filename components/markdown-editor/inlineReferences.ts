import { Lexer } from 'marked';
import { replaceOutsideCode } from './escapeMarkdown';

const reference = /(!?)\[(?!\^)((?:\\.|[^[\]\\]|\[[^\]]*\])+)\](?:\[([^\]]*)\])?(?![[(:])/g;
const definition = /^( {0,3})\[([^\]\n]+\]:)/m;

/** The kit knows no links whose addresses stand elsewhere in the text: writes the addresses into them, and makes the list plain text. */
export function inlineReferences(markdown: string): string {
  const { links } = new Lexer().lex(markdown);
  if (Object.keys(links).length === 0) return markdown;
  const inline = (text: string): string =>
    text.replace(reference, (match, mark: string, label: string, id?: string) => {
      const link = links[(id || label).toLowerCase().replace(/\s+/g, ' ')];
      if (!link) return match;
      return `${mark}[${inline(label)}](<${link.href}>${link.title ? ` ${JSON.stringify(link.title)}` : ''})`;
    });
  return replaceOutsideCode(markdown, /[\s\S]+/g, (text) => inline(text).replace(new RegExp(definition, 'gm'), '$1\\[$2'));
}

/** Makes the list of addresses what it was, and footnotes, which the kit does not know either. */
export function restoreDefinitions(markdown: string): string {
  const restored = replaceOutsideCode(markdown, /^\\\[(?=[^\]\n]+\]: \S)|\\\[(?=\^[^\]\s]+\])/gm, () => '[');
  return definition.test(restored) ? restored : replaceOutsideCode(restored, plainBracket, () => '[');
}

/** Where no address has a name, it makes no link, but it may make a task of a list entry. */
const plainBracket = /(?<![-*+.)] )\\\[(?=[^\]\n]*\](?!\\?[([:]))/g;
