import { chunk, delay } from 'es-toolkit';
import type { FileVersion, PackedRecords } from '../contract/backgroundWorkers';
import { KeptFolders, packFiles } from './KeptFolders';
import { unpackRecords } from './packRecords';

interface StoredRecord {
  uri: string;
  documentType: string;
  [field: string]: unknown;
}

interface KeptFile {
  uri: string;
  version: string;
  records: StoredRecord[];
}

const filesInPart = 50;
/** Of a folder's files: so many are read anew before all are kept again. */
const toleratedShare = 0.05;

/** What was found in each document, in the order in which the documents came. */
export class RecordStore {
  private readonly recordsByUri = new Map<string, StoredRecord[]>();
  /** Of the files in which the records were found, and not in a text that was never saved. */
  private readonly versions = new Map<string, string>();
  private readonly kept: KeptFolders<KeptFile>;

  constructor(name: string) {
    this.kept = new KeptFolders(name);
  }

  /** For the calls of the window. */
  readonly methods = {
    clear: () => {
      for (const uri of this.recordsByUri.keys()) this.remove(uri);
      return this.kept.clear();
    },
    clearByUri: (uri: string) => this.remove(uri),
    clearBySolutionUri: (solutionUri: string) => this.clearBySolutionUri(solutionUri),
    put: (uri: string, documentType: string, records: object[] | PackedRecords, version?: string) => {
      const found = Array.isArray(records) ? records : unpackRecords(records);
      for (const record of found) Object.assign(record, { uri, documentType });
      this.put(uri, found as StoredRecord[], version);
    },

    /** Takes over what an earlier start has kept. Answers the files that have to be read, as they are new or have changed. */
    restore: async (folder: string, files: FileVersion[]): Promise<string[]> => {
      for (const { uri } of files) this.put(uri, []); // each keeps its place among the others
      const missing = new Map(files.map(({ uri, version }) => [uri, version]));
      for await (const { uri, version, records } of this.kept.read(folder)) {
        if (missing.get(uri) !== version) continue;
        this.put(uri, records, version);
        missing.delete(uri);
      }
      return [...missing.keys()];
    },
    /** For the next start. */
    keep: (folder: string) => void this.keep(folder),
    getKeptFiles: async (): Promise<[folder: string, uris: string[]][]> =>
      (await this.kept.getAll()).map(({ folder, versions }) => [folder, [...versions.keys()]]),
    forget: (folder: string) => this.kept.remove(folder),
  };

  /** Those of the given documents, or all. */
  list(uris: Iterable<string> = this.recordsByUri.keys()): StoredRecord[] {
    return [...uris].flatMap((uri) => this.recordsByUri.get(uri) ?? []);
  }

  private put(uri: string, records: StoredRecord[], version?: string): void {
    shareTexts(records);
    this.recordsByUri.set(uri, records);
    if (version) this.versions.set(uri, version);
    else this.versions.delete(uri);
  }

  private remove(uri: string): void {
    this.recordsByUri.delete(uri);
    this.versions.delete(uri);
  }

  /** The separator keeps "/docs/ab" when "/docs/a" goes. Windows has another one. */
  private clearBySolutionUri(solutionUri: string): void {
    const folder = solutionUri.replace(/[/\\]$/, '');
    for (const uri of this.recordsByUri.keys()) if (uri.includes(`${folder}/`) || uri.includes(`${folder}\\`)) this.remove(uri);
  }

  private async keep(folder: string): Promise<void> {
    const kept = (await this.kept.getAll()).find((other) => other.folder === folder)?.versions ?? new Map();
    const isWithoutLost = [...kept.keys()].every((uri) => this.recordsByUri.has(uri));
    const newCount = [...this.versions].filter(([uri, version]) => kept.get(uri) !== version).length;
    if (isWithoutLost && newCount <= this.versions.size * toleratedShare) return;

    const parts: Blob[] = [];
    const versions = new Map<string, string>();
    for (const uris of chunk([...this.versions.keys()], filesInPart)) {
      const part = uris.flatMap((uri): KeptFile[] => {
        const [version, records] = [this.versions.get(uri), this.recordsByUri.get(uri)];
        return version && records ? [{ uri, version, records }] : []; // it may have changed meanwhile
      });
      for (const { uri, version } of part) versions.set(uri, version);
      parts.push(packFiles(part));
      await delay(0); // the questions of the user come first
    }
    await this.kept.write({ folder, versions, parts });
  }
}

/** Those that many records of a document have in common take their memory once. */
function shareTexts(records: Record<string, unknown>[]): void {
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
}
