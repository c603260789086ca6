/*
 * Supplies the commands that delete process instances of an engine, one at a time or several at
 * once. Each asks the user first and then runs the request through one shared PendingOperation,
 * which keeps a second deletion on the same engine disabled until the first has ended. Running
 * instances are excluded: the single command is disabled for them, the multiple one leaves them
 * out and says so.
 */
import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import type { Ask } from '../shared/askEngine';
import { PendingOperation } from './PendingOperation';
import { countInstances, findDebuggers, getAffected, isRunning, reportResult, type SingleInstanceArgs } from './processInstances';

interface ManyInstancesArgs {
  engineUrl: string;
  processInstancesToDelete: ProcessInstance[];
}

/**
 * The pending state lives in this closure, so the commands of one table share it; a second call
 * would create a table that knows nothing of the first one's deletions.
 */
export function createDeleteCommands(): CommandTable {
  const deletion = new PendingOperation();
  // Deleting and retrying exclude each other on the same engine. Comparing with true means that a
  // missing answer from the retry command counts as no retry.
  const canDelete = ({ commands, engines }: Halvek, engineUrl: string) =>
    !deletion.isPending(engineUrl) &&
    commands.executeCommand('engine.isRetryPending', [engineUrl]) !== true &&
    engines.isCurrentlyOnline(engineUrl);
  return {
    'engine.isDeletePending': { run: (_halvek, engineUrl?: string) => deletion.isPending(engineUrl) },
    'engine.deleteProcessInstanceAndCloseAffectedEditors': {
      enabled: (halvek, { engineUrl, processInstance }: SingleInstanceArgs) => !isRunning(processInstance) && canDelete(halvek, engineUrl),
      async run(halvek, { engineUrl, processInstance: { processInstanceId } }: SingleInstanceArgs) {
        const question = `Are you sure you want to delete Process Instance \`${processInstanceId}\`?`;
        if (!(await confirm(halvek, [question]))) return;
        // The editors are closed inside the operation, so the engine counts as pending until the
        // user is through with any questions about closing.
        await deletion.run(halvek, engineUrl, async (ask) => {
          await deleteInstances(ask, [processInstanceId]);
          await halvek.editors.closeEditorDocumentsUntilUserCancels(findDebuggers(halvek, engineUrl, [processInstanceId]));
        });
      },
    },
    'engine.deleteMultipleProcessInstances': {
      // One ended instance is enough to enable the command, even when the rest of the selection
      // still runs.
      enabled: (halvek, { engineUrl, processInstancesToDelete }: ManyInstancesArgs) =>
        getAffected(processInstancesToDelete, hasEnded).length > 0 && canDelete(halvek, engineUrl),
      async run(halvek, { engineUrl, processInstancesToDelete }: ManyInstancesArgs) {
        // With five selected and two of them running, the question speaks of three, the note about
        // running ones is added, and three ids are sent and reported.
        const ended = getAffected(processInstancesToDelete, hasEnded);
        const texts = [`Are you sure you want to delete ${countInstances(ended.length)}?`];
        if (!processInstancesToDelete.every(hasEnded)) texts.push('Note that running Process Instances cannot be deleted.');
        if (!(await confirm(halvek, texts))) return;
        const ids = ended.map(({ processInstanceId }) => processInstanceId);
        await deletion.run(halvek, engineUrl, async (ask) => {
          const errors = await deleteInstances(ask, ids);
          reportResult(halvek, 'engine.deleteMultipleProcessInstances', 'deleted', ids.length, errors);
        });
      },
    },
  };
}

const hasEnded = (processInstance: ProcessInstance) => !isRunning(processInstance);

/** Related data stay. Gives an error for each instance that the engine did not delete, and fails when it deleted none. */
async function deleteInstances(ask: Ask, ids: string[]): Promise<Error[]> {
  try {
    await ask(({ processInstances }, identity, signal) => processInstances.deleteProcessInstances(ids, false, identity, signal));
    return [];
  } catch (cause) {
    // An AggregateError carries one error per failed instance, and these go back to the caller for
    // its report. Anything else is a failure of the whole request and is thrown on, with the
    // original as its cause.
    if (cause instanceof AggregateError) return cause.errors;
    throw new Error(`Process Instance Deletion failed with error:\n\n ${cause}`, { cause });
  }
}

async function confirm({ dialog }: Halvek, texts: string[]): Promise<boolean> {
  const { response } = await dialog.open({
    title: 'Confirm ProcessInstance Deletion',
    content: [...texts, '**WARNING**: This cannot be undone.'].join('\n\n'),
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: 'Delete', response: 'Delete', default: true },
    ],
  });
  // Requires the explicit answer, so Cancel and any other response leave the instances alone.
  return response === 'Delete';
}
