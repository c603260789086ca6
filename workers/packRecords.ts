import type { PackedRecords } from '../contract/backgroundWorkers';

/** The window only passes them on: as bytes that takes it no time. */
export const packRecords = (records: object[]): PackedRecords => new TextEncoder().encode(JSON.stringify(records));

/** Texts that many records of a document have in common are kept once. */
export function unpackRecords(packed: PackedRecords): Record<string, unknown>[] {
  const records: Record<string, unknown>[] = JSON.parse(new TextDecoder().decode(packed));
  const texts = new Map<unknown, unknown>();
  const share = (record: Record<string, unknown>) => {
    for (const name in record) {
      const value = record[name];
      if (typeof value !== 'string') continue;
      const known = texts.get(value);
      if (known === undefined) texts.set(value, value);
      else record[name] = known;
    }
  };
  for (const record of records) {
    share(record);
    if (record.metadata) share(record.metadata as Record<string, unknown>);
  }
  return records;
}
