/** Fenced code, also in lists and quotes, and code spans. */
const code = /(^[ \t>*+\-.)\d]*(`{3,}|~{3,})[^`\n]*\n[\s\S]*?(?:^[ \t>]*\2[`~]*[ \t]*$|$(?![\s\S]))|(`+)(?!`)(?:(?!\n\s*\n)[\s\S])*?[^`]\3(?!`))/gm;
const image = /<img\s(?:"[^"]*"|'[^']*'|[^>"'])*\/>/gi;
/** An address that holds blanks stands between angle brackets. */
const address = /\]\(<[^>\n]*>/g;
const untouched = new RegExp([code, image, address].map(({ source }) => `(?:${source})`).join('|'), 'gim');

/** The kit reads "{" and "<" as program code: makes them plain text before a text goes in, except where they are code or pictures. */
export const escapeMarkdown = (text: string): string =>
  replaceOutsideCode(text, /\\[\s\S]|[{}<]/g, (match) => (match.length > 1 ? match : `\\${match}`));

/** Takes the escapes back out of a text that comes from the kit. */
export const unescapeMarkdown = (text: string): string => replaceOutsideCode(text, /\\([\s\S])/g, (match, escaped) => ('{}<'.includes(escaped) ? escaped : match));

function replaceOutsideCode(text: string, pattern: RegExp, replace: (match: string, escaped: string) => string): string {
  let result = '';
  let end = 0;
  for (const match of text.matchAll(untouched)) {
    result += text.slice(end, match.index).replace(pattern, replace) + match[0];
    end = match.index + match[0].length;
  }
  return result + text.slice(end).replace(pattern, replace);
}
