/*
 * Builds a workbench on in-memory files, opens a folder in it and returns helpers that play the
 * user's part in a dialog. A test calls ask to start a command and reach its question, then answer
 * as often as needed, and awaits the result last. edit changes a document without saving it, while
 * getPaths, readFile and getTabs show what became of files and tabs.
 */
import { expect } from 'vitest';
import { Icon } from '../../components/frame/Icon';
import { TextDocumentModel } from '../../extensions/text-editor/TextDocumentModel';
import type { DialogFormData } from '../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../workbench/Halvek';
import { createTestHalvek } from '../workbench/createTestHalvek';

/** A window with the standard extension and the plain-text editor, and the folder /docs/orders open in it. Nothing is drawn without `draw`. */
export async function openSolution(paths: Record<string, string>, draw?: (halvek: Halvek) => void) {
  const { halvek, files } = createTestHalvek({
    files: paths,
    os: 'linux',
    packagedExtensions: {
      './std/index': () => import('../../extensions/std'),
      './text-editor/index': () => import('../../extensions/text-editor'),
    },
  });
  halvek.icons.setComponent(Icon);
  await halvek.initialize(async () => {
    await halvek.extensions.requirePackagedExtension('std');
    await halvek.extensions.requirePackagedExtension('text-editor');
  });
  // Comes before the folder is opened, so a drawn view goes through the loading as well.
  draw?.(halvek);
  await halvek.commands.executeCommand('std.solution.openDirectory', ['file:///docs/orders']);
  await expect.poll(() => halvek.fileExplorerView.isLoading()).toBe(false);

  const { dialog, editors } = halvek;
  return {
    halvek,
    getPaths: () => [...files.texts.keys()].sort(),
    readFile: (path: string) => files.texts.get(path),
    /** Runs the command, and waits for its question. */
    async ask(command: string, ...args: unknown[]) {
      // The promise settles only after the dialog is answered, so it is not awaited here. It is
      // returned inside an object because an async function would wait for a bare promise. The
      // rest arguments are handed on as one array, so a command that takes a list gets a list
      // within it.
      const result = Promise.resolve(halvek.commands.executeCommand(command, args));
      result.catch(() => {}); // the test waits for it later
      await expect.poll(() => dialog.getViewData().dialog).not.toBeNull();
      return { result, options: dialog.getViewData().dialog!.options };
    },
    /** What is wrong with the answer, as the open dialog shows it. */
    async answer(response: string, formData: DialogFormData = {}): Promise<string[]> {
      // Remembered before submitting, because the answer shows either as another or no dialog, or
      // as a new validation result for the same one.
      const asked = dialog.getViewData().dialog;
      const before = dialog.getViewData().validationResult;
      dialog.submit(response, formData);
      await expect.poll(() => dialog.getViewData().dialog !== asked || dialog.getViewData().validationResult !== before).toBe(true);
      const { validationResult } = dialog.getViewData();
      // An empty list means that the answer was accepted; errors count only when the dialog stays
      // open.
      return validationResult?.closeDialog === false ? validationResult.validationErrors.map(({ errorLabel }) => errorLabel) : [];
    },
    async edit(path: string, text: string) {
      const model = await editors.getEditorDocumentModel(editors.focusOrOpenEditorDocument(`file://${path}`), TextDocumentModel);
      model.setText(text);
    },
    // A trailing " *" marks a document with unsaved changes.
    getTabs: () => editors.getOpenEditorDocuments().map(({ uri, hasUnsavedChanges }) => (hasUnsavedChanges ? `${uri} *` : uri)),
  };
}
