import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import { commitFocusedInput } from '../../../workbench/editors/commitFocusedInput';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import { addLinksToErrorDialogContent } from './addLinksToErrorDialogContent';
import { askEngine, type LoginRefusal } from './askEngine';

/**
 * Engines get what the files hold, so that what was typed last is saved before. False: the user kept a document from being saved, and
 * nothing may be deployed.
 */
export async function saveForDeployment({ editors, files }: Halvek, editorDocuments: EditorDocument[]): Promise<boolean> {
  commitFocusedInput();
  for (const editorDocument of editorDocuments) {
    if (!editors.getEditorDocumentByUri(editorDocument.uri)) continue; // closed meanwhile
    // diagrams write their XML some moments after an edit
    const model = (await editors.getEditorDocumentModel(editorDocument)) as { completeEdits?(): Promise<void> };
    await model.completeEdits?.();
  }
  if (!(await editors.saveEditorDocumentsUntilUserCancels(editorDocuments))) return false;
  for (const editorDocument of editorDocuments)
    if (!files.canSaveImmediately(editorDocument.uri) && !(await editors.saveEditorDocument(editorDocument))) return false;
  return true;
}

/** Asks for one of the engines that answer; null when the user chose none. */
export async function chooseEngine(halvek: Halvek, submitLabel: string, preferredUrls: (string | null)[] = []): Promise<string | null> {
  const { dialog, engines } = halvek;
  const tolvanes = engines.getTolvanes();
  const isReachable = await Promise.all(tolvanes.map(({ engineUrl }) => engines.checkIfEngineIsReachable(engineUrl)));
  const entries = tolvanes.flatMap(({ name, engineUrl }, index) => (isReachable[index] ? { label: name, value: engineUrl } : []));
  if (tolvanes.length === 0) throw new Error('Nothing was deployed, because there is no engine yet. Add one under "Tolvanes".');
  if (entries.length === 0) {
    const names = tolvanes.map(({ name }) => name).join(', ');
    throw new Error(`Nothing was deployed, because no engine answers (${names}). Start one, then try again.`);
  }
  const { response, formData } = await dialog.open({
    title: 'Deployment',
    content: {
      type: 'select',
      id: 'engineUrl',
      label: 'Engine',
      entries,
      value: preferredUrls.find((url) => entries.some(({ value }) => value === url)) ?? undefined,
    },
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: submitLabel, response: DialogResponse.Submit, default: true },
    ],
  });
  return response === DialogResponse.Submit ? String(formData!.engineUrl) : null;
}

/** All of the texts, or none when the engine refuses one. Overwrites what the engine has. */
export function deployTexts(halvek: Halvek, engineUrl: string, xml: string | string[]): Promise<void> {
  return askEngine(halvek, engineUrl, ({ processDefinitions }, identity) =>
    processDefinitions.persistProcessDefinitions(xml, { overwriteExisting: true, identity }),
  );
}

/** Whether the work succeeded. A failure is shown in a dialog, for which nobody waits. */
export async function tryToDeploy(halvek: Halvek, work: () => Promise<void>): Promise<boolean> {
  try {
    await work();
    return true;
  } catch (error) {
    void showDeploymentError(halvek, error as Error);
    return false;
  }
}

async function showDeploymentError(halvek: Halvek, error: Error & { additionalInformation?: object }): Promise<void> {
  const { message, additionalInformation = {}, code, engineUrl } = error as typeof error & Partial<LoginRefusal>;
  const needsLogin = code === 401;
  await halvek.dialog.open(
    {
      type: 'custom',
      title: 'Deployment failed',
      content: await addLinksToErrorDialogContent(halvek, additionalInformation, message),
      actions: [
        { label: 'Close', response: DialogResponse.Cancel, cancel: true },
        { label: 'Copy & Close', response: 'copyAndClose', default: !needsLogin },
        ...(needsLogin ? [{ label: 'Sign in', response: 'signIn', default: true }] : []),
      ],
    },
    async ({ response }) => {
      if (response === 'copyAndClose') await navigator.clipboard.writeText(message);
      if (response === 'signIn') void halvek.commands.executeCommand('engine.signIn', [engineUrl]);
      return { closeDialog: true };
    },
  );
}
