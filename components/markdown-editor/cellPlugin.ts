import { createActiveEditorSubscription$, lexical, NESTED_EDITOR_UPDATED_COMMAND, realmPlugin, rootEditor$ } from '@mdxeditor/editor';
import { debounce } from 'es-toolkit/compat';
import { delay, longestDelay } from './patientExportPlugin';

/** A table cell reports its text when it is left. It does so while one writes in it, too: what ends the window would take the whole cell. */
export const cellPlugin = realmPlugin({
  init(realm) {
    realm.pub(createActiveEditorSubscription$, (editor) => {
      if (editor === realm.getValue(rootEditor$)) return () => undefined;
      const report = debounce(
        () => {
          if (editor.getRootElement() !== document.activeElement) return; // it was left meanwhile
          editor.dispatchCommand(NESTED_EDITOR_UPDATED_COMMAND, undefined);
          // the table takes the cell for left, and the cursor would not follow the next click in it
          editor.dispatchCommand(lexical.FOCUS_COMMAND, new FocusEvent('focus'));
        },
        delay,
        { maxWait: longestDelay },
      );
      const unregister = editor.registerUpdateListener(({ dirtyElements }) => {
        if (dirtyElements.size > 0) report();
      });
      report(); // the first letter may have come before
      return () => {
        report.cancel();
        unregister();
      };
    });
  },
});
