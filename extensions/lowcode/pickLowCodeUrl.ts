import { DialogResponse } from '../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../workbench/Halvek';

/** The editor of the engine in the menu bar. Fails when it has none, or the user chooses none of several. */
export async function pickLowCodeUrl(halvek: Halvek): Promise<string> {
  const url = await findLowCodeUrl(halvek);
  if (!url) throw new Error('No LowCode URL available. Please ensure a Tolvane is connected.');
  return url;
}

async function findLowCodeUrl({ commands, dialog, engines }: Halvek): Promise<string | null> {
  const engineUrl = commands.executeCommand<string | null>('engineMenubar.getEngineUrl');
  const urls = (engineUrl && engines.getTolvaneForEngine(engineUrl)?.lowcodeUrls) || [];
  if (urls.length < 2) return urls[0] ?? null;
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
