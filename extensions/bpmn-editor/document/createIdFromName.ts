/** The label in camel case, with a number when another element has that id. A label without usable characters keeps the current id. */
export function createIdFromName(label: string, currentId: string, isTaken: (id: string) => boolean): string {
  const [first, ...others] = label
    .replace(/[^A-Za-z0-9\s]/g, '')
    .trim()
    .split(/\s+/);
  if (!first) return currentId;
  const words = first.toLowerCase() + others.map((word) => word[0]!.toUpperCase() + word.slice(1).toLowerCase()).join('');
  const candidate = /^[a-z]/i.test(words) ? words : `_${words}`;
  let id = candidate;
  for (let number = 2; id !== currentId && isTaken(id); number++) id = `${candidate}_${number}`;
  return id;
}
