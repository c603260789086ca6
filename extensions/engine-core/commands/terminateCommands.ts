/*
 * Terminates running process instances, one or several, after a warning that this is final. Both
 * commands run through one PendingOperation, so `enabled` turns them off for an engine while a
 * termination is pending there. The single command sends its request directly, and the batch goes
 * through forEachInstance, which also reports the outcome.
 */
import { escapeMarkdown } from '../../../base/escapeMarkdown';
import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import type { Ask } from '../shared/askEngine';
import { dedentText } from '../shared/dedentText';
import { nameFailure } from '../shared/failures';
import { PendingOperation } from './PendingOperation';
import { countInstances, forEachInstance, getAffected, isRunning, type SingleInstanceArgs } from './processInstances';

interface ManyInstancesArgs {
  engineUrl: string;
  processInstancesToTerminate: ProcessInstance[];
}

/**
 * The pending state belongs to the returned table. `engine.isTerminationPending` makes it known to
 * others, so it must read the same PendingOperation that the commands run through.
 */
export function createTerminateCommands(): CommandTable {
  const termination = new PendingOperation();
  return {
    'engine.isTerminationPending': { run: (_halvek, engineUrl?: string) => termination.isPending(engineUrl) },
    'engine.terminateProcessInstance': {
      enabled: ({ engines }, { engineUrl, processInstance }: SingleInstanceArgs) =>
        !termination.isPending(engineUrl) && isRunning(processInstance) && engines.isCurrentlyOnline(engineUrl),
      async run(halvek, { engineUrl, processInstance }: SingleInstanceArgs) {
        const { processInstanceId, processModelId } = processInstance;
        const question = `
          Are you sure you want to terminate process instance \`${processInstanceId}\`
          for process model **${escapeMarkdown(processModelId)}**?`;
        // Pending begins after the confirmation, so an open question does not block the other
        // command.
        if (await confirm(halvek, question)) await termination.run(halvek, engineUrl, (ask) => terminate(ask, processInstance));
      },
    },
    'engine.terminateMultipleProcessInstances': {
      enabled: ({ engines }, { engineUrl, processInstancesToTerminate }: ManyInstancesArgs) =>
        !termination.isPending(engineUrl) &&
        getAffected(processInstancesToTerminate, isRunning).length > 0 &&
        engines.isCurrentlyOnline(engineUrl),
      async run(halvek, { engineUrl, processInstancesToTerminate }: ManyInstancesArgs) {
        // Counts what will really be worked on: of three running instances, one of them embedded
        // in another chosen one, the question names 2.
        const { length } = getAffected(processInstancesToTerminate, isRunning);
        if (!(await confirm(halvek, `Are you sure you want to terminate ${countInstances(length, 'running ')}?`))) return;
        await termination.run(halvek, engineUrl, (ask) =>
          forEachInstance(
            halvek,
            'engine.terminateMultipleProcessInstances',
            processInstancesToTerminate,
            isRunning,
            (processInstance) => terminate(ask, processInstance),
            'terminated',
          ),
        );
      },
    },
  };
}

/**
 * Takes the whole instance but needs just its id, which also goes into the failure text, so that a
 * failure in a batch can be told from the others.
 */
function terminate(ask: Ask, { processInstanceId }: ProcessInstance): Promise<void> {
  const request = ask(({ processInstances }, identity) => processInstances.terminateProcessInstance(processInstanceId, identity));
  return nameFailure(request, `Termination failed for ProcessInstance "${processInstanceId}"`);
}

/**
 * Takes an indented text, which dedentText straightens before the warning is added. Any response
 * but `terminate` counts as a no, so closing the question with Cancel changes nothing.
 */
async function confirm({ dialog }: Halvek, question: string): Promise<boolean> {
  const { response } = await dialog.open({
    title: 'Confirm Termination',
    content: `${dedentText(question)}\n\n**WARNING**: This cannot be undone.`,
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: 'Terminate', response: 'terminate', dangerous: true, default: true },
    ],
  });
  return response === 'terminate';
}
