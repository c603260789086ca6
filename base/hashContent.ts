const encoder = new TextEncoder();

/** Tells a text or the bytes of a file from every other content that they are likely to meet. It is no protection against anybody. */
export function hashContent(content: string | Uint8Array): string {
  let [first, second] = [0xdeadbeef, 0x41c6ce57];
  for (const byte of typeof content === 'string' ? encoder.encode(content) : content) {
    first = Math.imul(first ^ byte, 2654435761);
    second = Math.imul(second ^ byte, 1597334677);
  }
  first = Math.imul(first ^ (first >>> 16), 2246822507) ^ Math.imul(second ^ (second >>> 13), 3266489909);
  second = Math.imul(second ^ (second >>> 16), 2246822507) ^ Math.imul(first ^ (first >>> 13), 3266489909);
  return [first, second].map((part) => (part >>> 0).toString(16).padStart(8, '0')).join('');
}
