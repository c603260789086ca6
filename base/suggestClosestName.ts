/** For "Did you mean …?": the candidate that resembles the name most, the first of equals; null when there is none. */
export function suggestClosestName(name: string, candidates: string[]): string | null {
  let closest: string | null = null;
  let highest = -1;
  for (const candidate of candidates) {
    const score = getSimilarity(name, candidate);
    if (score > highest) [closest, highest] = [candidate, score];
  }
  return closest;
}

/** Jaro–Winkler: 1 for equal texts, 0 for nothing in common. */
function getSimilarity(a: string, b: string): number {
  if (a === b) return 1;
  const reach = Math.max(0, Math.floor(Math.max(a.length, b.length) / 2) - 1);
  const matchesInB = new Set<number>();
  const charsOfA: string[] = [];
  for (let i = 0; i < a.length; i++) {
    for (let k = Math.max(0, i - reach); k <= Math.min(b.length - 1, i + reach); k++) {
      if (matchesInB.has(k) || a[i] !== b[k]) continue;
      matchesInB.add(k);
      charsOfA.push(a[i]!);
      break;
    }
  }
  const count = charsOfA.length;
  if (count === 0) return 0;
  const charsOfB = [...matchesInB].sort((x, y) => x - y).map((k) => b[k]);
  const transpositions = charsOfA.filter((char, i) => char !== charsOfB[i]).length / 2;
  const jaro = (count / a.length + count / b.length + (count - transpositions) / count) / 3;
  let prefix = 0;
  while (prefix < 4 && prefix < Math.min(a.length, b.length) && a[prefix] === b[prefix]) prefix++;
  return jaro + prefix * 0.1 * (1 - jaro);
}
