/*
 * Shows in a message box what saving would remove from the file, and answers true only if the user
 * goes on without it.
 */
import type { Halvek } from '../../../workbench/Halvek';

const longestList = 8;

/** Asked once, before a file that another program wrote is replaced. */
export async function confirmLoss({ dialog }: Halvek, lostContent: string[]): Promise<boolean> {
  // Zero or negative for a list that fits. Ten entries give eight lines and "2 more".
  const rest = lostContent.length - longestList;
  const lines = [...lostContent.slice(0, longestList), ...(rest > 0 ? [`${rest} more`] : [])];
  const { wasCancelled } = await dialog.open({
    type: 'message-box',
    content: [
      { type: 'text', text: 'The file holds content that the editor can not keep. Saving removes it from the file:' },
      ...lines.map((text) => ({ type: 'text' as const, text })),
    ],
    actions: [
      { response: 'cancel', label: 'Cancel', cancel: true },
      { response: 'save', label: 'Save without it', default: true },
    ],
  });
  return !wasCancelled;
}
