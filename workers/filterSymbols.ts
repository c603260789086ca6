/*
 * Keeps the symbols that meet every condition, on their own fields and on their metadata; uris is
 * only set aside.
 */
import type { SymbolFilter, SymbolRecord } from '../contract/search';

export function filterSymbols(symbols: SymbolRecord[], { uris: _uris, metadata = {}, ...fields }: SymbolFilter): SymbolRecord[] {
  const [hasFields, hasMetadata] = [createTest(fields), createTest(metadata)];
  return symbols.filter((symbol) => hasFields(symbol) && hasMetadata(symbol.metadata ?? {}));
}

/**
 * A list accepts each of its values, and undefined counts as null: { name: ['A', null] } keeps
 * records named A and those without a name. An empty list accepts nothing.
 */
function createTest(conditions: Record<string, unknown>): (record: Record<string, unknown>) => boolean {
  const accepted = Object.entries(conditions).map(
    ([field, value]) => [field, new Set((Array.isArray(value) ? value : [value]).map((one) => one ?? null))] as const,
  );
  return (record) => accepted.every(([field, values]) => values.has(record[field] ?? null));
}
