/*
 * Commands for the window, its dialogs and its notifications. Errors take the longest path:
 * showError turns what it gets into a notification, whose button opens the copy dialog through
 * another command of this table.
 */
import { wasCancelled } from '../../../base/wasCancelled';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';

export const windowCommands: CommandTable = {
  'std.internal.empty': { enabled: () => false, run: () => {} },
  'std.internal.notify': {
    run: ({ notifications }, ...args: unknown[]) => void notifications.open(JSON.stringify(args)),
  },
  'std.window.reload': { run: reload },
  'std.dialog.close': { run: ({ dialog }) => dialog.close() },
  'std.dialog.openCopyAndPaste': {
    run: ({ commands }, title: string | null | undefined, text: string) => commands.showCopyErrorDialog(title || 'Info', text),
  },
  'std.notifications.showError': { run: showError },
};

/** The page goes in one piece: otherwise it would fall apart before the eyes. A large document needs a moment for what was typed last. */
async function reload({ editors }: Halvek): Promise<void> {
  const cover = document.createElement('div');
  cover.style.cssText = 'position: absolute; inset: 0; z-index: 10000000; background: var(--table)';
  document.body.append(cover);
  // The page reloads even if completing the edits fails. The cover is up before this wait begins.
  await editors.completeEdits().finally(() => location.reload());
}

function showError({ commands, notifications }: Halvek, error: Partial<Error> | string | null | undefined, source?: string): void {
  // A plain string becomes the message, and null or undefined an empty object, so that the fields
  // can be read below.
  const reported: Partial<Error> = typeof error === 'string' ? { message: error } : (error ?? {});
  // A cancelled operation ends here without a notification.
  if (wasCancelled(reported)) return;
  const { stack, message } = reported;
  // The dialog gets the stack where there is one, the notification the short message. For the
  // string 'Disk full' there is no stack, and both show 'Disk full'.
  const details = stack || message || '';
  notifications.open(
    { type: 'error', content: message || details, ...(source && { source }), actions: [{ label: 'Show Error', action: 'open-dialog' }] },
    (response) => {
      if (response !== 'close') commands.executeCommand('std.dialog.openCopyAndPaste', ['Error Message', details]);
    },
  );
}
