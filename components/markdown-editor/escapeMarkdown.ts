/** Fenced code, also in lists and quotes, and code spans. */
const code =
  /(^[ \t>*+\-.)\d]*(`{3,}|~{3,})[^`\n]*\n[\s\S]*?(?:^[ \t>]*\2[`~]*[ \t]*$|$(?![\s\S]))|(?<!(?<!\\)(?:\\\\)*\\)(`+)(?!`)(?:(?!\n\s*\n)[\s\S])*?[^`]\3(?!`))/gm;
const image = /<img(?:\s+[\w:-]+(?:="[^"]*"|='[^']*')?)*\s*\/>/gi;
/** An address that holds blanks stands between angle brackets. */
const address = /\]\(<[^>\n]*>/g;
export const untouched = new RegExp([code, image, address].map(({ source }) => `(?:${source})`).join('|'), 'gim');

/** Readers of markdown take a web address as it stands. The kit would find formats in it, such as "/_a_/". */
const webAddress = /https?:\/\/(?:(?!&#x)[^\s<>()[\]|*\\]|\\[&=~_])*(?:[\p{L}\p{N}/]|\\?=)/u;
const incoming = new RegExp(`${webAddress.source}|\\\\[\\s\\S]|<`, 'gu');

/** The kit reads "<" as program code: makes it plain text before a text goes in, except in code, pictures and addresses. */
export const escapeMarkdown = (text: string): string =>
  replaceOutsideCode(text, incoming, (match) => {
    if (match === '<') return '\\<';
    return match.startsWith('\\') ? match : match.replace(/\\?([&=~_])/g, '\\$1');
  });

/** What the kit escapes though it means nothing there. */
const needless = [
  webAddress,
  /\\&(?!#?\w+;)/, // no character's name
  /(?<!\\=)\\=(?!\\=)(?:(?<!^[ \t>]*\\=)|(?![ \t]*$))/, // one alone, unless it would underline the line above
  /(?<=[\p{L}\p{N}] )(?:\\[=*~])+(?= \S)/u, // "a == b", "2 * 3"
  /(?<![^\s([])\\~(?=[\p{L}\p{N}])/u, // "~5": only begins something
  // begins an entry, a heading or a quote; plain blanks would part it from what is below. Looks back last: tables have long rows of blanks
  / &#x20;(?<=^[ \t>*+\-#.)\d[\]x]* &#x20;) */,
];
const outgoing = new RegExp(
  `(${needless.map(({ source }) => source).join('|')})|\\\\[\\s\\S]|(?<! )&#x20;$|&#x9;$|^&#x20;(?! {3})|&#xA;(?=(?:&#xA;)*$)`,
  'gmu',
);
const plainTexts: Record<string, string> = { '\\<': '<', '&#x20;': ' ', '&#x9;': '', '&#xA;': '', '\\\n': '  \n' };

/** Takes the escapes back out of a text that comes from the kit, also those of what ends a line. A line break is two blanks. */
export const unescapeMarkdown = (text: string): string =>
  replaceOutsideCode(text, outgoing, (match, plain?: string) => plain?.replace(/\\|&#x20; */g, '') ?? plainTexts[match] ?? match);

/** Leaves code, pictures and addresses as they are. */
export function replaceOutsideCode(text: string, pattern: RegExp, replace: (match: string, group?: string) => string): string {
  let result = '';
  let end = 0;
  for (const match of text.matchAll(untouched)) {
    result += text.slice(end, match.index).replace(pattern, replace) + match[0];
    end = match.index + match[0].length;
  }
  return result + text.slice(end).replace(pattern, replace);
}
