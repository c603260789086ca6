/** Takes the indentation of its first line with text from a text that is written indented in the program. */
export function dedentText(text: string): string {
  const lines = text.split('\n');
  const width = /^\s*/.exec(lines[0] || (lines[1] ?? ''))![0].length;
  const indentation = ' '.repeat(width);
  return lines
    .map((line) => (line.startsWith(indentation) ? line.slice(width) : line))
    .join('\n')
    .trim();
}
