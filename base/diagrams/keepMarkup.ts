/** CDATA sections and comments come first, so that nothing within them counts. */
const documentations = /<!\[CDATA\[.*?\]\]>|<!--.*?-->|(<((?:[\w.-]+:)?documentation)\b(?:[^>]*[^/>])?>)(.*?)(?=<\/\2\s*>)/gs;

/**
 * Markup within a documentation is read as text, to the last blank. It is written as it was in every documentation that still has this text. (In
 * scripts and expressions it becomes text for good: engines need all of it.)
 */
export function keepMarkup(xml: string) {
  const markup = new Map<string, string>();
  const text = xml.replace(documentations, (all, tag?: string, _name?: string, content = '') => {
    if (!/<[^!?]/.test(content.replace(/<!\[CDATA\[.*?\]\]>|<!--.*?-->/gs, ''))) return all;
    const escaped = content.trim().replaceAll('<', '&lt;').replaceAll('>', '&gt;');
    markup.set(decodeCharacters(escaped), content);
    return tag + escaped;
  });
  const restoreMarkup = (written: string) =>
    markup.size === 0
      ? written
      : written.replace(documentations, (all, tag?: string, _name?: string, content = '') => {
          const original = markup.get(content);
          return original && isDeclared(original, written) ? tag + original : all;
        });
  return { text, restoreMarkup };
}

/** The writer escapes three characters and no others. */
function decodeCharacters(text: string): string {
  return text.replace(/&(?:quot|apos|#(x?)(\w+));/g, (reference, hex?: string, code?: string) => {
    if (!code) return reference === '&quot;' ? '"' : "'";
    const character = String.fromCodePoint(Number.parseInt(code, hex ? 16 : 10));
    return { '<': '&lt;', '>': '&gt;', '&': '&amp;' }[character] ?? character;
  });
}

/** Its prefixes may have been declared by an element that is gone. */
function isDeclared(markup: string, xml: string): boolean {
  return [...markup.matchAll(/<([\w.-]+):/g)].every(([, prefix]) => (xml + markup).includes(` xmlns:${prefix}="`));
}
