import { DialogResponse } from '../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../workbench/Halvek';

/** The editor of the engine in the menu bar. Fails when it has none, or the user chooses none of several. */
export async function pickLowCodeUrl(halvek: Halvek): Promise<string> {
  const { commands, engines } = halvek;
  const engineUrl = commands.executeCommand<string | null>('engineMenubar.getEngineUrl');
  const urls = (engineUrl && engines.getTolvaneForEngine(engineUrl)?.lowcodeUrls) || [];
  const url = urls.length > 1 ? await chooseUrl(halvek, urls) : urls[0];
  if (url) return url;
  const error = new Error('No LowCode URL available. Please ensure a Tolvane is connected.');
  throw Object.assign(error, urls.length > 1 && { type: 'abort' }); // for callers only: the user has cancelled
}

async function chooseUrl({ dialog }: Halvek, urls: string[]): Promise<string | null> {
  const { response, formData } = await dialog.open({
    title: 'LowCode URL auswählen',
    content: { type: 'select', id: 'lowcodeUrl', label: 'LowCode URL', entries: urls.map((url) => ({ label: url, value: url })) },
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: 'OK', response: DialogResponse.Submit, default: true },
    ],
  });
  return response === DialogResponse.Submit ? ((formData?.lowcodeUrl as string | undefined) ?? null) : null;
}
