import { DialogResponse } from '../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../workbench/Halvek';

/** The editor of the engine in the menu bar; null when it has none, or the user chose none of several. */
export async function pickLowCodeUrl({ commands, dialog, engines }: Halvek): Promise<string | null> {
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
