import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import { askEngine } from '../shared/askEngine';
import { PendingOperation } from './PendingOperation';
import { isRunning, reportDone, type SingleInstanceArgs } from './processInstances';

interface ManyInstancesArgs {
  engineUrl: string;
  processInstancesToDelete: ProcessInstance[];
}

export function createDeleteCommands(): CommandTable {
  const deletion = new PendingOperation();
  const canDelete = ({ commands, engines }: Halvek, engineUrl: string) =>
    !deletion.isPending && commands.executeCommand('engine.isRetryPending') !== true && engines.isCurrentlyOnline(engineUrl);
  return {
    'engine.isDeletePending': { run: () => deletion.isPending },
    'engine.deleteProcessInstanceAndCloseAffectedEditors': {
      enabled: (halvek, { engineUrl, processInstance }: SingleInstanceArgs) => !isRunning(processInstance) && canDelete(halvek, engineUrl),
      async run(halvek, { engineUrl, processInstance: { processInstanceId } }: SingleInstanceArgs) {
        const question = `Are you sure you want to delete Process Instance \`${processInstanceId}\`?`;
        if (!(await confirm(halvek, [question]))) return;
        await deletion.run(halvek, async () => {
          await deleteInstances(halvek, engineUrl, [processInstanceId]);
          const { editors } = halvek;
          const affected = editors.getOpenEditorDocuments().filter(({ metadata }) => metadata.processInstanceId === processInstanceId);
          await editors.closeEditorDocumentsUntilUserCancels(affected);
        });
      },
    },
    'engine.deleteMultipleProcessInstances': {
      enabled: (halvek, { engineUrl, processInstancesToDelete }: ManyInstancesArgs) =>
        processInstancesToDelete.some((processInstance) => !isRunning(processInstance)) && canDelete(halvek, engineUrl),
      async run(halvek, { engineUrl, processInstancesToDelete }: ManyInstancesArgs) {
        const ended = processInstancesToDelete.filter((processInstance) => !isRunning(processInstance));
        const texts = [`Are you sure you want to delete **${ended.length} process instances**?`];
        if (ended.length < processInstancesToDelete.length) texts.push('Note that running Process Instances cannot be deleted.');
        if (!(await confirm(halvek, texts))) return;
        const ids = ended.map(({ processInstanceId }) => processInstanceId);
        await deletion.run(halvek, () => deleteInstances(halvek, engineUrl, ids));
        reportDone(halvek, 'engine.deleteMultipleProcessInstances', 'deleted', ids.length);
      },
    },
  };
}

/** Related data stay. */
async function deleteInstances(halvek: Halvek, engineUrl: string, ids: string[]): Promise<void> {
  try {
    await askEngine(halvek, engineUrl, ({ processInstances }, identity) => processInstances.deleteProcessInstances(ids, false, identity));
  } catch (cause) {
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
  return response === 'Delete';
}
