/*
 * Offers the retry of failed process instances: a single one, several at once, or one from a
 * chosen flow node. The three commands share a dialog that confirms and collects the options, and
 * then send their requests through one PendingOperation, whose state `enabled` consults so that no
 * second retry is offered for the same engine meanwhile. When the process model is updated along
 * the way, the open debuggers are refreshed after the work. The batch command leaves choosing,
 * sending and reporting to forEachInstance.
 */
import { escapeMarkdown } from '../../../base/escapeMarkdown';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { type DerivedText, type DialogContentObject, DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { EditorDocumentModel } from '../../../workbench/editors/EditorDocumentModel';
import type { Halvek } from '../../../workbench/Halvek';
import type { Ask } from '../shared/askEngine';
import { getHumanizedDateTime } from '../shared/dateTimes';
import { dedentText } from '../shared/dedentText';
import { nameFailure } from '../shared/failures';
import { getShortProcessInstanceId } from '../shared/shortIds';
import { expectJson, readTypedJson, tokenField } from '../shared/typedJson';
import { PendingOperation } from './PendingOperation';
import { countInstances, findDebuggers, forEachInstance, getAffected, hasFailed, type SingleInstanceArgs } from './processInstances';

interface ManyInstancesArgs {
  engineUrl: string;
  processInstancesToRetry: ProcessInstance[];
}

/**
 * Handed to the engine client as a whole by retryInstance, so a field added here goes out with the
 * request. `flowNodeInstanceId` matters to the retry at a flow node; the other two dialogs show no
 * field for it.
 */
interface RetryOptions {
  newStartToken?: unknown;
  updateProcessModel: boolean;
  flowNodeInstanceId?: string;
}

/**
 * A call creates its own PendingOperation, which the commands of the returned table share.
 * Commands from a second call would not know of a retry started by the first.
 */
export function createRetryCommands(): CommandTable {
  const retry = new PendingOperation();
  // A retry and a deletion on one engine exclude each other here. Only an answer of exactly `true`
  // counts as a pending deletion, so undefined leaves the retry free.
  const isFree = ({ commands }: Halvek, engineUrl: string) =>
    !retry.isPending(engineUrl) && commands.executeCommand('engine.isDeletePending', [engineUrl]) !== true;
  // The refresh comes after `act`, since before it the debuggers would load the old diagram again.
  // If `act` throws, there is no refresh. In the batch command single failures are collected and
  // do not throw, so the refresh follows even when some instances could not be retried.
  const run = (halvek: Halvek, engineUrl: string, ids: string[], options: RetryOptions, act: (ask: Ask) => Promise<void>) =>
    retry.run(halvek, engineUrl, async (ask) => {
      await act(ask);
      if (options.updateProcessModel) await refreshDebuggers(halvek, engineUrl, ids);
    });
  return {
    'engine.isRetryPending': { run: (_halvek, engineUrl?: string) => retry.isPending(engineUrl) },
    'engine.retryProcessInstance': {
      // hasFailed covers the states error and terminated, so a terminated instance can be retried
      // as well.
      enabled: (halvek, { engineUrl, processInstance }: SingleInstanceArgs) =>
        hasFailed(processInstance) && isFree(halvek, engineUrl) && halvek.engines.isCurrentlyOnline(engineUrl),
      async run(halvek, { engineUrl, processInstance: { processInstanceId, processModelId } }: SingleInstanceArgs) {
        const options = await askForOptions(halvek, engineUrl, [
          dedentText(`
            You are about to retry the failed process instance \`${processInstanceId}\`
            for process model **${escapeMarkdown(processModelId)}**.

            Are you sure?`),
        ]);
        if (!options) return;
        await run(halvek, engineUrl, [processInstanceId], options, (ask) => retryInstance(ask, processInstanceId, options));
      },
    },
    'engine.retryMultipleProcessInstances': {
      enabled: (halvek, { engineUrl, processInstancesToRetry }: ManyInstancesArgs) =>
        getAffected(processInstancesToRetry, hasFailed).length > 0 &&
        isFree(halvek, engineUrl) &&
        halvek.engines.isCurrentlyOnline(engineUrl),
      async run(halvek, { engineUrl, processInstancesToRetry }: ManyInstancesArgs) {
        // Uses the same filter as forEachInstance, so the question and the later report count
        // alike. If a failed instance is chosen with a failed embedded sub-process of its own, the
        // latter drops out and the text says "1 failed process instance".
        const { length } = getAffected(processInstancesToRetry, hasFailed);
        const question = `You are about to retry ${countInstances(length, 'failed ')}.\n\nAre you sure?`;
        const options = await askForOptions(halvek, engineUrl, [question]);
        if (!options) return;
        // Takes the ids of all chosen instances, also of the embedded ones that the count leaves
        // out, since any of them may be open in a debugger.
        const ids = processInstancesToRetry.map(({ processInstanceId }) => processInstanceId);
        // All instances get the same options, including the start token. forEachInstance climbs
        // from an instance to the outermost failed one among the chosen and calls the work once
        // for it, so two children of one parent lead to a single request.
        await run(halvek, engineUrl, ids, options, (ask) =>
          forEachInstance(
            halvek,
            'engine.retryMultipleProcessInstances',
            processInstancesToRetry,
            hasFailed,
            ({ processInstanceId }) => retryInstance(ask, processInstanceId, options),
            'retried',
          ),
        );
      },
    },
    'engine.retryAtFlowNodeInstance': {
      // Must cope with being asked without arguments, in which case the command is off. The three
      // further arguments are the instance id, the label and the executions, and an undefined one
      // among them turns it off too.
      enabled: (halvek, engineUrl?: string, ...args: unknown[]) =>
        engineUrl && args.length >= 3 && args.every(Boolean) && isFree(halvek, engineUrl),
      async run(halvek, engineUrl: string, processInstanceId: string, flowNodeLabel: string, instances: FlowNodeInstance[]) {
        const text = dedentText(`
          Are you sure you want to retry process instance \`${processInstanceId}\`?

          The Process will be reset to Flow Node **${escapeMarkdown(flowNodeLabel)}**.`);
        const content = [text, ...buildInstanceChoice(instances)];
        const options = await askForOptions(halvek, engineUrl, content, suggestStartToken(instances));
        if (!options) return;
        // With a single execution the dialog has no select and the form no id, so the first one is
        // taken.
        const chosen = instances.find(({ flowNodeInstanceId }) => flowNodeInstanceId === options.flowNodeInstanceId) ?? instances[0]!;
        // The process instance to retry is read from the chosen execution, while the refresh goes
        // by the id that the caller passed.
        await run(halvek, engineUrl, [processInstanceId], options, (ask) =>
          retryInstance(ask, chosen.processInstanceId, { ...options, flowNodeInstanceId: chosen.flowNodeInstanceId }),
        );
      },
    },
  };
}

/** Null when the user does not want to go on. */
async function askForOptions(
  { dialog, engines }: Halvek,
  engineUrl: string,
  content: (DialogContentObject | string)[],
  value?: DerivedText,
): Promise<RetryOptions | null> {
  // Shown only for engines that can update the model of a failed instance. Without the checkbox
  // the form has no such value, and `=== true` below makes that false.
  const update = { type: 'checkbox', id: 'updateProcessModel', label: 'Update process model to latest version', checked: false } as const;
  const { response, formData } = await dialog.open(
    {
      title: 'Confirm Retry',
      content: [
        ...content,
        { type: 'divider' },
        { ...tokenField, id: 'newStartToken', label: 'New Start Token (Optional)', value },
        ...(engines.engineSupportsProcessModelUpdateForFailedInstances(engineUrl) ? [update] : []),
      ],
      actions: [
        { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
        { label: 'Retry', response: 'retry', default: true },
      ],
    },
    expectJson('newStartToken'),
  );
  // Any other response ends here, before the typed token is read.
  if (response !== 'retry') return null;
  return {
    newStartToken: await readTypedJson(formData, 'newStartToken'),
    updateProcessModel: formData?.updateProcessModel === true,
    flowNodeInstanceId: formData?.flowNodeInstanceId as string | undefined,
  };
}

/**
 * One execution leaves nothing to choose, so no select is added. The id of the select must stay
 * the key that askForOptions reads from the form.
 */
function buildInstanceChoice(instances: FlowNodeInstance[]): DialogContentObject[] {
  if (instances.length < 2) return [];
  const entries = instances.map(({ flowNodeInstanceId, startedAt }) => ({
    label: `${getShortProcessInstanceId(flowNodeInstanceId)} (${getHumanizedDateTime(startedAt)})`,
    value: flowNodeInstanceId,
  }));
  const label = 'Select the Flow Node Instance from which to retry the process:';
  return [{ type: 'divider' }, { type: 'select', id: 'flowNodeInstanceId', label, entries }];
}

/** The token with which the chosen execution began. */
function suggestStartToken(instances: FlowNodeInstance[]): DerivedText {
  // Finds the select by its type, so the dialog should hold just one. Without a select, or with no
  // match, the first execution counts. A start token of null is proposed as the text `null`,
  // whereas an undefined one leaves what was typed.
  return (content, typedText = '') => {
    const select = content.find((item) => item.type === 'select');
    const chosen = instances.find(({ flowNodeInstanceId }) => flowNodeInstanceId === select?.value) ?? instances[0];
    return chosen?.startToken !== undefined ? JSON.stringify(chosen.startToken, null, 2) : typedText;
  };
}

/**
 * `identity` is spread in last, so the options cannot override who is asking.
 */
function retryInstance(ask: Ask, processInstanceId: string, options: RetryOptions): Promise<void> {
  const request = ask(({ processInstances }, identity) =>
    processInstances.retryProcessInstance(processInstanceId, { ...options, identity }),
  );
  return nameFailure(request, `Retry failed for ProcessInstance "${processInstanceId}"`);
}

/** The open views of these instances show the diagram that they ran until now. */
async function refreshDebuggers(halvek: Halvek, engineUrl: string, processInstanceIds: string[]): Promise<void> {
  // Refreshes the views side by side. One that fails rejects the whole, and with it the retry
  // operation around it, although the engine has already done its part.
  await Promise.all(
    findDebuggers(halvek, engineUrl, processInstanceIds).map(async (editorDocument) => {
      // The cast rests on findDebuggers, which returns documents of the process instance viewer
      // alone. The model of that type needs a `refresh` method.
      const model = (await halvek.editors.getEditorDocumentModel(editorDocument)) as EditorDocumentModel & { refresh(): Promise<void> };
      await model.refresh();
    }),
  );
}
