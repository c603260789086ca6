// @ts-expect-error: the package exports this cell, but its types leave it out
import { realmPlugin, rootEditorSubscriptions$ } from '@mdxeditor/editor';
import { debounce } from 'es-toolkit/compat';
import { delayedWrites } from '../../workbench/editors/commitFocusedInput';

/** After the last key. */
export const delay = 300;
/** While keys follow each other without a pause. */
export const longestDelay = 1000;

interface Update {
  dirtyElements: { size: number };
  dirtyLeaves: { size: number };
}

interface Editor {
  registerUpdateListener(listener: (update: Update) => void): () => void;
}

type Subscribe = (editor: Editor) => () => void;

/**
 * The kit writes the whole document as markdown at every key. It writes it after a burst of keys instead, and at once when somebody needs the
 * text: `delayedWrites` are called before a document is saved, left or closed.
 */
export const patientExportPlugin = realmPlugin({
  postInit(realm) {
    const subscriptions = realm.getValue<Subscribe[]>(rootEditorSubscriptions$);
    realm.pub(
      rootEditorSubscriptions$,
      subscriptions.map((subscribe) => (editor: Editor) => subscribe(makePatient(editor))),
    );
  },
});

/** The same editor, whose listeners hear of edits later. */
function makePatient(editor: Editor): Editor {
  const registerUpdateListener = (listener: (update: Update) => void) => {
    const write = debounce(
      (update: Update) => {
        delayedWrites.delete(write.flush);
        listener(update);
      },
      delay,
      { maxWait: longestDelay },
    );
    const unregister = editor.registerUpdateListener((update) => {
      if (update.dirtyElements.size === 0 && update.dirtyLeaves.size === 0) return;
      delayedWrites.add(write.flush);
      write(update);
    });
    return () => {
      write.flush();
      unregister();
    };
  };
  return new Proxy(editor, {
    get(target, key) {
      if (key === 'registerUpdateListener') return registerUpdateListener;
      const value = Reflect.get(target, key);
      return typeof value === 'function' ? value.bind(target) : value;
    },
  });
}
