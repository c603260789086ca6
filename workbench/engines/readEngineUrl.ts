/** The address under which an engine is known: with a scheme, and without a slash at its end. Null when the text is none. */
export function readEngineUrl(text: string): string | null {
  const url = text
    .trim()
    .replace(/^(?!\w+:\/\/)/, 'http://')
    .replace(/^\w+/, (scheme) => scheme.toLowerCase()) // no connection is made with another
    .replace(/\/+$/, '');
  return /^https?:/.test(url) && URL.canParse(url) ? url : null;
}
