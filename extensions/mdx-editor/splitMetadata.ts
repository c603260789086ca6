const block = /^\uFEFF?---\r?\n[\p{L}"'][^\n]*:[\s\S]*?\n---[ \t]*(?:(?:\r?\n)+|$)/u;

/** What stands at the head of a markdown file for other programs is no part of its text. */
export function splitMetadata(data: string): [metadata: string, text: string] {
  const [metadata = ''] = block.exec(data) ?? [];
  return [metadata.replace(/-[ \t]*$/, '$&\n\n'), data.slice(metadata.length)];
}
