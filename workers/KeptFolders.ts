interface KeptFolder {
  folder: string;
  /** By the address of the file. */
  versions: Map<string, string>;
  /** As `packFiles` makes them. */
  parts: Blob[];
}

/** What was found in files, kept by the browser for the next start. Where that fails, the files are read again. */
export class KeptFolders<File> {
  private database?: Promise<IDBDatabase>;

  constructor(private readonly name: string) {}

  async *read(folder: string): AsyncGenerator<File> {
    const kept = await this.use<KeptFolder | undefined>('readonly', (folders) => folders.get(folder));
    const parts = kept?.parts ?? [];
    let next = parts[0]?.arrayBuffer(); // and a decoder: twice as fast as the text of a blob
    for (let index = 1; next; index++) {
      const bytes = await next;
      next = parts[index]?.arrayBuffer();
      yield* JSON.parse(new TextDecoder().decode(bytes)) as File[];
    }
  }

  async getAll(): Promise<KeptFolder[]> {
    return (await this.use('readonly', (folders) => folders.getAll())) ?? [];
  }

  async write(kept: KeptFolder): Promise<void> {
    await this.use('readwrite', (folders) => folders.put(kept));
  }

  async remove(folder: string): Promise<void> {
    await this.use('readwrite', (folders) => folders.delete(folder));
  }

  async clear(): Promise<void> {
    await this.use('readwrite', (folders) => folders.clear());
  }

  private async use<Result>(mode: IDBTransactionMode, ask: (folders: IDBObjectStore) => IDBRequest<Result>): Promise<Result | undefined> {
    try {
      this.database ??= open(this.name);
      const database = await this.database;
      return await settle(ask(database.transaction('folders', mode).objectStore('folders')));
    } catch (error) {
      console.warn('What is found in files can not be kept for the next start:', error);
    }
  }
}

/** Some of the files of a folder, without letters beyond ASCII: so they are read in half the time. */
export const packFiles = (files: unknown[]): Blob =>
  new Blob([JSON.stringify(files).replace(/[\u0080-\uffff]/g, (letter) => `\\u${letter.charCodeAt(0).toString(16).padStart(4, '0')}`)]);

function open(name: string): Promise<IDBDatabase> {
  const opening = indexedDB.open(name);
  opening.onupgradeneeded = () => opening.result.createObjectStore('folders', { keyPath: 'folder' satisfies keyof KeptFolder });
  return settle(opening);
}

function settle<Result>(request: IDBRequest<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}
