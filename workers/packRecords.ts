import type { PackedRecords } from '../contract/backgroundWorkers';

/** The window only passes them on: as bytes that takes it no time. */
export const packRecords = (records: object[]): PackedRecords => new TextEncoder().encode(JSON.stringify(records));

export const unpackRecords = (packed: PackedRecords): Record<string, unknown>[] => JSON.parse(new TextDecoder().decode(packed));
