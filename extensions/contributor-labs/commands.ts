/*
 * Declares the contributor commands: opening the pages, finding commands, throwing test errors and
 * measuring notifications. The measurement takes two steps: the first asks for an amount in the
 * quick jump, and the chosen entry runs the second. Apart from the two commands that throw, the
 * entries share one `enabled` check.
 */
import { assertGenericCommandContext, type CommandContext } from '../../workbench/commands/CommandContext';
import type { CommandTable } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import type { QuickJumpEntry } from '../../workbench/views/QuickJumpView';
import { measureNotifications } from './measureNotifications';

/**
 * Asks on each call instead of keeping the mode, so the answer follows a switch of modes.
 */
const enabled = ({ commands }: Halvek) => commands.executeCommand('std.workbench.isInContributorMode');

const contributorCommands = /^(contributorLabs\..+|std.workbench.enableContributorMode|std.workbench.disableContributorMode)$/;

export const commands: CommandTable = {
  'contributorLabs.showCommands': { enabled, run: ({ quickJump }) => quickJump.showCommandsMatching(contributorCommands, '') },
  'contributorLabs.open': {
    search: 'View: Contributor Labs',
    enabled,
    run: ({ editors }) => void editors.focusOrOpenEditorDocument('about:contributor-labs', 'Contributor Labs'),
  },
  'contributorLabs.benchmark.openNotifications': { enabled, run: askForAmount },
  'contributorLabs.quickJump.showCommandsWithNamesAsLabels': {
    search: 'Contributor Labs: Run command by name',
    enabled,
    run: ({ quickJump }) => quickJump.showCommandsWithNamesAsLabels(),
  },
  'contributorLabs.test.throwError': {
    // Throws while the command itself is running, so the error reaches whoever called `run`.
    run() {
      throw new Error('error in Halvek command');
    },
  },
  'contributorLabs.test.throwErrorInSettimeout': {
    // Throws half a second after `run` has returned, so no try block around the command can catch
    // it.
    run() {
      setTimeout(() => {
        throw new Error('error in a setTimeout() in a Halvek command');
      }, 500);
    },
  },
  'contributorLabs.benchmark.openNotifications.step2': {
    enabled,
    withContext: true,
    // The fixed entries pass their amount as an argument. The last entry passes none, so the typed
    // text is converted instead: "250" gives 250.
    run(halvek, context?: CommandContext, amount?: number) {
      assertGenericCommandContext(context);
      measureNotifications(halvek, amount ?? Number(context.data.inputValue));
    },
  },
};

function askForAmount({ quickJump }: Halvek): void {
  // All four entries run this command and differ only in their arguments, so its name must match
  // the key in the table.
  const command = 'contributorLabs.benchmark.openNotifications.step2';
  const amounts = [10, 100, 1000].map(
    (amount): QuickJumpEntry => ({ type: 'command', label: `${amount}`, command, commandArgs: [amount] }),
  );
  quickJump.show({
    prompt: 'How many notifications should be generated?',
    entries: [...amounts, { type: 'command', label: 'Use the entered amount ...', command, sticky: true }],
  });
}
