import { Halvek } from '../../workbench/Halvek';
import type { HalvekOptions } from '../../workbench/HalvekOptions';
import type { TextStorage } from '../../workbench/storage/LocalStorageItem';
import { MemoryFiles } from './MemoryFiles';

interface TestOptions extends Partial<HalvekOptions> {
  /** Local path → text. */
  files?: Record<string, string>;
  /** Storage key → text: give the map of another workbench to start a window again. */
  slots?: Map<string, string>;
}

interface TestWorkbench {
  halvek: Halvek;
  files: MemoryFiles;
  slots: Map<string, string>;
}

/** A whole workbench over files and slots in memory. It runs in Node too, as long as nothing is drawn. */
export function createTestHalvek({ files = {}, slots = new Map(), ...options }: TestOptions = {}): TestWorkbench {
  globalThis.window ??= new EventTarget() as typeof window;
  globalThis.document ??= Object.assign(new EventTarget(), { body: new EventTarget(), title: '' }) as unknown as Document;
  const contents = new Map(Object.entries(files));
  const halvek = Halvek.create(document.body, {
    addWindowErrorHandlers: false,
    localStorageInstance: createStorage(slots),
    fileHandlingConstructor: class extends MemoryFiles {
      constructor() {
        super(contents);
      }
    },
    ...options,
  });
  return { halvek, files: halvek.files as MemoryFiles, slots };
}

const createStorage = (slots: Map<string, string>): TextStorage => ({
  getItem: (key) => slots.get(key) ?? null,
  setItem: (key, text) => void slots.set(key, text),
  removeItem: (key) => void slots.delete(key),
  getKeys: () => slots.keys(),
});
