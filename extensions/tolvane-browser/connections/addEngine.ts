/*
 * Asks the user for an engine's address and name and appends the engine to the settings. The
 * dialog's callback runs `findProblem` on each submission and keeps the dialog open with the
 * message as long as there is a problem. Only a submission that passed this check reaches the code
 * after the dialog, which writes the setting.
 */
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import { readEngineUrl } from '../../../workbench/engines/readEngineUrl';
import type { Halvek } from '../../../workbench/Halvek';

const setting = 'engines.installations';

/** Lists an engine that the user names. Nothing is stored before it has answered. */
export async function addEngine(halvek: Halvek): Promise<void> {
  const { dialog, settings } = halvek;
  const { response, formData } = await dialog.open(
    {
      title: 'Add engine',
      content: [
        { type: 'text_input', id: 'engineUrl', label: 'Address', placeholder: 'http://localhost:56100', focus: true },
        { type: 'text_input', id: 'name', label: 'Name', hint: 'Without one it is called as it calls itself.' },
      ],
      actions: [
        { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
        { label: 'Add', response: DialogResponse.Submit, default: true },
      ],
    },
    async (result) => {
      // Cancelling makes this `false` without any check, so the dialog can be left while the
      // address is still wrong.
      const problem = result.response === DialogResponse.Submit && (await findProblem(halvek, String(result.formData?.engineUrl ?? '')));
      return problem ? { closeDialog: false, validationErrors: [{ contentId: 'engineUrl', errorLabel: problem }] } : { closeDialog: true };
    },
  );
  if (response !== DialogResponse.Submit) return;
  // The address is read once more because the callback hands on only its verdict. An unreadable
  // one was refused there.
  const engine = { engineUrl: readEngineUrl(String(formData!.engineUrl)), name: String(formData!.name ?? '').trim() };
  // With `[a, b]` stored, `[[a, b], engine].flat()` gives `[a, b, engine]`; with nothing stored,
  // just `[engine]`.
  settings.set(setting, [settings.get(setting) ?? [], engine].flat()); // a single one may stand there without a list
}

/**
 * Returns the message for the user, or null if the engine can be added. The request to the engine
 * comes last, after the checks that need no answer from it.
 */
async function findProblem({ engines }: Halvek, address: string): Promise<string | null> {
  const engineUrl = readEngineUrl(address);
  if (!engineUrl) return 'This is no address. Write one such as http://localhost:56100.';
  // An engine with `isFound` set does not count as listed, so the user may still add it.
  const tolvane = engines.getTolvaneForEngine(engineUrl);
  if (tolvane && !tolvane.isFound) return 'This engine is listed already.';
  return (await engines.checkIfEngineIsReachable(engineUrl))
    ? null
    : `No engine answers at ${engineUrl}. Check the address, or start the engine.`;
}
