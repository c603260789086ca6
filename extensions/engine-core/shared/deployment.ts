import { wasCancelled } from '../../../base/wasCancelled';
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import { commitFocusedInput } from '../../../workbench/editors/commitFocusedInput';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import { addLinksToErrorDialogContent } from './addLinksToErrorDialogContent';
import { askEngine, type LoginRefusal } from './askEngine';
import { isEngineOnline } from './isEngineOnline';

/**
 * Engines get what the files hold, so that what was typed last is saved before. False: the user kept a document from being saved, and
 * nothing may be deployed.
 */
export async function saveForDeployment({ editors, files }: Halvek, editorDocuments: EditorDocument[]): Promise<boolean> {
  commitFocusedInput();
  for (const editorDocument of editorDocuments) {
    if (!editors.getEditorDocumentByUri(editorDocument.uri)) continue; // closed meanwhile
    // diagrams write their XML some moments after an edit
    await (await editors.getEditorDocumentModel(editorDocument)).completeEdits();
  }
  if (!(await editors.saveEditorDocumentsUntilUserCancels(editorDocuments))) return false;
  for (const editorDocument of editorDocuments)
    if (!files.canSaveImmediately(editorDocument.uri) && !(await editors.saveEditorDocument(editorDocument))) return false;
  return true;
}

/** Asks for one of the engines; null when the user chose none. Only the chosen one has to answer: another may keep the user waiting. */
export async function chooseEngine(halvek: Halvek, submitLabel: string, preferredUrls: (string | null)[] = []): Promise<string | null> {
  const { dialog, engines } = halvek;
  const tolvanes = engines.getTolvanes();
  if (tolvanes.length === 0) throw new Error('Nothing was deployed, because there is no engine yet. Add one under "Tolvanes".');
  const onlineUrls = tolvanes.map(({ engineUrl }) => engineUrl).filter((engineUrl) => isEngineOnline(halvek, engineUrl));
  const { response, formData } = await dialog.open(
    {
      title: 'Deployment',
      content: {
        type: 'select',
        id: 'engineUrl',
        label: 'Engine',
        entries: tolvanes.map(({ name, engineUrl }) => ({
          label: onlineUrls.includes(engineUrl) ? name : `${name} (offline)`,
          value: engineUrl,
        })),
        value: preferredUrls.find((url) => url && onlineUrls.includes(url)) ?? onlineUrls[0],
      },
      actions: [
        { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
        { label: submitLabel, response: DialogResponse.Submit, default: true },
      ],
    },
    async ({ response, formData }) => {
      if (response !== DialogResponse.Submit || (await engines.checkIfEngineIsReachable(String(formData!.engineUrl))))
        return { closeDialog: true };
      const errorLabel = 'This engine does not answer. Start it, or choose another.';
      return { closeDialog: false, validationErrors: [{ contentId: 'engineUrl', errorLabel }] };
    },
  );
  return response === DialogResponse.Submit ? String(formData!.engineUrl) : null;
}

/** All of the texts, or none when the engine refuses one. Overwrites what the engine has. */
export function deployTexts(halvek: Halvek, engineUrl: string, xml: string | string[]): Promise<void> {
  return askEngine(halvek, engineUrl, ({ processDefinitions }, identity) =>
    processDefinitions.persistProcessDefinitions(xml, { overwriteExisting: true, identity }),
  );
}

/** Whether the work succeeded. A failure is shown in a dialog, for which nobody waits; that the user has stopped waiting is none. */
export async function tryToDeploy(halvek: Halvek, work: () => Promise<void>): Promise<boolean> {
  try {
    await work();
    return true;
  } catch (error) {
    if (!wasCancelled(error as Error)) void showDeploymentError(halvek, error as Error);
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
