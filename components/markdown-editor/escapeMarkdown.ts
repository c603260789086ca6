/** Fenced code, also in lists and quotes, and code spans. */
const code =
  /(^[ \t>*+\-.)\d]*(`{3,}|~{3,})[^`\n]*\n[\s\S]*?(?:^[ \t>]*\2[`~]*[ \t]*$|$(?![\s\S]))|(`+)(?!`)(?:(?!\n\s*\n)[\s\S])*?[^`]\3(?!`))/gm;
const image = /<img\s(?:"[^"]*"|'[^']*'|[^>"'])*\/>/gi;
/** An address that holds blanks stands between angle brackets. */
const address = /\]\(<[^>\n]*>/g;
const untouched = new RegExp([code, image, address].map(({ source }) => `(?:${source})`).join('|'), 'gim');

/** The kit reads "<" as program code: makes it plain text before a text goes in, except in code, pictures and addresses. */
export const escapeMarkdown = (text: string): string => replaceOutsideCode(text, /\\[\s\S]|</g, (match) => (match === '<' ? '\\<' : match));

/** Takes the escapes back out of a text that comes from the kit, also those of what ends a line. A line break is two blanks. */
export const unescapeMarkdown = (text: string): string =>
  replaceOutsideCode(text, /\\[\s\S]|(?<! )&#x20;$|^&#x20;(?! {3})|&#xA;(?=(&#xA;)*$)/gm, (match) => plainTexts[match] ?? match);
const plainTexts: Record<string, string> = { '\\<': '<', '&#x20;': ' ', '&#xA;': '', '\\\n': '  \n' };

/** Leaves code, pictures and addresses as they are. */
export function replaceOutsideCode(text: string, pattern: RegExp, replace: (match: string) => string): string {
  let result = '';
  let end = 0;
  for (const match of text.matchAll(untouched)) {
    result += text.slice(end, match.index).replace(pattern, replace) + match[0];
    end = match.index + match[0].length;
  }
  return result + text.slice(end).replace(pattern, replace);
}
