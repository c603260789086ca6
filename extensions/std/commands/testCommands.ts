/*
 * Commands that provoke particular behaviour of the workbench on demand: notifications, errors
 * thrown directly or from a timer, closing of tabs, and opening of a typed URI. The two URI
 * commands share one prompt helper and differ in what they do with the answer. The progress
 * command hands over to a timer that goes on after the command has returned.
 */
import { assertGenericCommandContext, type CommandContext } from '../../../workbench/commands/CommandContext';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';

/**
 * With 50 ms for each step, the whole run takes about five seconds.
 */
const steps = 100;
/** Milliseconds. */
const stepTime = 50;

/** For trying the workbench itself. */
export const testCommands: CommandTable = {
  'std.test.reportInput': {
    search: 'Test: Report input',
    withContext: true,
    run({ notifications }, context: CommandContext) {
      assertGenericCommandContext(context);
      notifications.open({ type: 'info', content: `data was ${JSON.stringify(context.data)}` });
    },
  },
  'std.test.throwError': {
    search: true,
    run() {
      throw new Error('error in Halvek command');
    },
  },
  'std.test.throwErrorInSettimeout': {
    search: true,
    run() {
      // Thrown after run has returned, so a try block around the command cannot catch it; it
      // surfaces as an uncaught error.
      setTimeout(() => {
        throw new Error('error in a setTimeout() in a Halvek command');
      }, 500);
    },
  },
  'std.test.showAndCloseStickyNotification': {
    search: 'Test: Sticky notification',
    // Asks by command instead of reading the setting here, so the rule for contributor mode stays
    // in workbenchCommands.
    enabled: ({ commands }) => commands.executeCommand('std.workbench.isInContributorMode'),
    run: ({ notifications }) => showProgress(notifications),
  },
  'std.test.forceCloseOpenTabs': {
    search: 'Test: Close all',
    run: ({ editors }) => editors.closeEditorDocumentsUntilUserCancels(editors.getOpenEditorDocuments(), true),
  },
  'std.test.openUriAsSolution': {
    search: 'Test: Open URI as solution',
    run: (halvek) =>
      askForUri(halvek, 'solution', 'Enter a directory URI, e.g. file://documents', (uri) =>
        halvek.commands.executeCommand('std.solution.openDirectory', [uri]),
      ),
  },
  'std.test.openUriAsDocument': {
    search: 'Test: Open URI as document',
    run: (halvek) =>
      askForUri(halvek, 'document', 'Enter a document URI, e.g. file://documents/document.bpmn', (uri) =>
        halvek.editors.focusOrOpenEditorDocument(uri),
      ),
  },
};

function showProgress(notifications: Halvek['notifications']): void {
  const describe = (count: number) => ({ content: `Test ${count}/${steps} complete`, sticky: true });
  const id = notifications.open(describe(0));
  let count = 0;
  const timer = setInterval(() => {
    // The count rises before the text is made: the first tick shows 1/100, and the tick that shows
    // 100/100 stops the timer.
    notifications.update(id, describe(++count));
    if (count === steps) clearInterval(timer);
  }, stepTime);
}

async function askForUri({ dialog }: Halvek, kind: string, placeholder: string, open: (uri: string) => unknown): Promise<void> {
  const uri = await dialog.prompt(`Open URI as ${kind}`, placeholder);
  // No answer, or one of blanks only, opens nothing.
  if (uri?.trim()) await open(uri);
}
