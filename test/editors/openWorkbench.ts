import * as std from '../../extensions/std';
import * as textEditor from '../../extensions/text-editor';
import { TextDocumentModel } from '../../extensions/text-editor/TextDocumentModel';
import type { DialogResult, QueuedDialog } from '../../workbench/dialogs/DialogOptions';
import { createTestHalvek } from '../workbench/createTestHalvek';

/** What the user answers: an action, a file name, or null for closing the dialog. */
type Answer = string | null;

/** A window with the standard extension and the plain-text editor. Its dialogs are answered in the given order, and `questions` holds what they asked. */
export async function openWorkbench(files: Record<string, string>, slots = new Map<string, string>()) {
  const workbench = createTestHalvek({
    files,
    slots,
    packagedExtensions: {
      './std/index': async () => std,
      './text-editor/index': async () => textEditor,
    },
  });
  const { halvek } = workbench;
  const answers: Answer[] = [];
  const questions: string[] = [];
  halvek.dialog.on('EVENT_OPEN_DIALOG', (dialog) => {
    const answer = answers.shift();
    if (answer === undefined) throw new Error(`Nobody expected the dialog ${JSON.stringify(dialog.options)}`);
    questions.push(`${halvek.editors.getFocusedEditorDocument()?.label}: ${dialog.options.type}`);
    queueMicrotask(() => dialog.responseCallbackFn(getResult(dialog, answer)));
  });
  halvek.icons.setComponent(Object.assign(() => null, { registerIcon() {} }));
  await halvek.initialize(async () => {
    await halvek.extensions.requirePackagedExtension('std');
    await halvek.extensions.requirePackagedExtension('text-editor');
  });

  const getModel = (path: string) => halvek.editors.getEditorDocumentModel(halvek.editors.getEditorDocumentByUri(path)!, TextDocumentModel);
  return {
    ...workbench,
    editors: halvek.editors,
    answers,
    questions,
    getModel,
    /** Opens the file and types the text over what it holds. */
    async edit(path: string, text?: string) {
      const editorDocument = halvek.editors.focusOrOpenEditorDocument(path);
      const model = await getModel(path);
      if (text !== undefined) model.setText(text);
      return editorDocument;
    },
    getTabs: () =>
      halvek.editors.getOpenEditorDocuments().map(({ label, hasUnsavedChanges }) => (hasUnsavedChanges ? `${label} *` : label)),
    getErrors: () => halvek.notifications.getAllNotifications().map(({ options }) => String(options.content)),
  };
}

function getResult({ options }: QueuedDialog, answer: Answer): DialogResult {
  if (options.type === 'save-file') return { wasCancelled: answer === null, formData: { filename: answer } };
  return answer === null ? { wasCancelled: true } : { wasCancelled: answer === 'cancel', response: answer };
}
