/*
 * Opens a URL in the browser, after asking the user first if the setting calls for it. A refusal
 * ends the call without running the shell command.
 */
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';

export const confirmationSetting = 'std.editor.askConfirmationForOpeningUriInBrowser';

export async function openUrlInBrowser(halvek: Halvek, url: string): Promise<void> {
  // Only a stored true asks; an unset value or false goes straight to the command.
  if (halvek.settings.get(confirmationSetting) === true && !(await confirm(halvek, url))) return;
  halvek.commands.executeCommand('std.shell.openUrlInBrowser', [url]);
}

async function confirm({ dialog, settings }: Halvek, url: string): Promise<boolean> {
  const { response, formData } = await dialog.open({
    title: 'Open external URL',
    content: [
      { type: 'text', text: 'This will open a new browser window outside Quarrow. Continue?' },
      { type: 'text', text: url },
      { type: 'checkbox', id: 'doNotShowAgain', label: "Don't ask again.", checked: false },
    ],
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: 'Confirm', response: 'Confirm', default: true },
    ],
  });
  if (response !== 'Confirm') return false;
  // Reached only after Confirm, so a ticked box followed by Cancel leaves the setting alone.
  if (formData?.doNotShowAgain === true) settings.set(confirmationSetting, false);
  return true;
}
