/*
 * Commands for timers: they open lists filtered by a timer, show the process instance it started
 * last, filter or copy from the list, and switch timers on or off. The switching commands, for one
 * row or for the checked ones, all end in `setEnabled`, which sends the requests, reports what
 * failed and hands the work to `refreshAfter`. Each `run` relies on what its `enabled` has tested,
 * such as an id being there.
 */
import type { CronjobConfiguration as Row } from '../../../../engine-client/records/CronjobConfiguration';
import type { CommandTable } from '../../../../workbench/commands/registerCommands';
import type { EditorDocumentModel } from '../../../../workbench/editors/EditorDocumentModel';
import type { Halvek } from '../../../../workbench/Halvek';
import { actOnEngine } from '../../../engine-core/shared/askEngine';
import { getErrors, nameFailure, reportFailures } from '../../../engine-core/shared/failures';
import { isEngineOnline } from '../../../engine-core/shared/isEngineOnline';
import { copyProperty } from '../copyProperty';
import { refreshAfter, showFilteredList } from '../listCommands';
import { openInDebugger } from '../process-instances/openInDebugger';
import { processInstanceList } from '../process-instances/processInstanceList';
import { cyclicTimersList } from './cyclicTimersList';
import type { EditorDocumentCyclicTimersList as Model } from './EditorDocumentCyclicTimersList';

/**
 * Just what `showLastStartedProcessInstance` needs of the model it gets. The cast there is not
 * checked at run time, so these signatures have to be kept in step by hand.
 */
interface Debugger extends EditorDocumentModel {
  onceInteractive(callback: () => void): void;
  selectElement(id: string): void;
}

export const cyclicTimerCommands: CommandTable = {
  'tolvaneBrowser.showCronjobsForStartEvent': {
    run: (halvek, engineUrl: string, processModelId: string, startEventId: string) =>
      showFilteredList(halvek, cyclicTimersList, engineUrl, { processModelId, startEventId }, true),
  },
  'tolvaneBrowser.showProcessInstancesForCronjob': {
    run: (halvek, engineUrl: string, { processModelId, startEventId }: Row) =>
      showFilteredList(halvek, processInstanceList, engineUrl, { processModelId, startEventId }),
  },
  'tolvaneBrowser.showLastStartedProcessInstance': {
    enabled: (halvek, engineUrl: string | undefined, { lastStartedProcessInstance }: Row) =>
      engineUrl && lastStartedProcessInstance && isEngineOnline(halvek, engineUrl),
    run: showLastStartedProcessInstance,
  },
  'tolvaneBrowser.cyclicTimersList.filter': {
    // False and 0 pass, so a list can be filtered for disabled timers. An empty value is refused
    // because `applyGenericFilter` would remove the filter instead of setting one.
    enabled: (_, _model: Model, key?: string, value?: unknown) => key && value !== undefined && value !== null && value !== '',
    run: (_, model: Model, key: string, value: unknown) => model.applyGenericFilter(key, value),
  },
  'tolvaneBrowser.cyclicTimersList.copyCronjobProperty': copyProperty,
  'engine.enableMultipleCronjobs': setChecked(true),
  'engine.disableMultipleCronjobs': setChecked(false),
  'engine.toggleCronjobEnabled': {
    enabled: (halvek, { engineUrl }: Model, row?: Row) => row && isEngineOnline(halvek, engineUrl),
    // The new state is the opposite of what the row said when it was last loaded, not of what the
    // engine holds by now.
    run: (halvek, model: Model, row: Row) => setEnabled(halvek, model, [row], !row.enabled),
  },
};

function setChecked(isEnabled: boolean): CommandTable[string] {
  return {
    // One row in the other state is enough: with one timer on and two off, enabling is offered,
    // and `run` then sends requests for all three. With nothing checked, `some` gives false.
    enabled: (halvek, { engineUrl, checkedRows }: Model) =>
      checkedRows.some(({ enabled }) => enabled !== isEnabled) && isEngineOnline(halvek, engineUrl),
    run: (halvek, model: Model) => setEnabled(halvek, model, model.checkedRows, isEnabled),
  };
}

function setEnabled(halvek: Halvek, model: Model, rows: Row[], isEnabled: boolean): Promise<void> {
  const action = actOnEngine(halvek, model.engineUrl, async (ask) => {
    // All requests start at once, and none waits for the one before it.
    const requests = rows.map(({ processModelId, startEventId }) => {
      const request = ask(({ cronjobs }, identity) =>
        isEnabled
          ? cronjobs.enableCronjob(processModelId, startEventId, identity)
          : cronjobs.disableCronjob(processModelId, startEventId, identity),
      );
      // One report covers all rows, so each failure has to name its own timer.
      return nameFailure(request, `${isEnabled ? 'Enabling' : 'Disabling'} failed for timer "${startEventId}" of "${processModelId}"`);
    });
    // `allSettled` waits for every request even when one fails: if the second of three is refused,
    // the other two still take effect and one error is reported.
    const errors = getErrors(await Promise.allSettled(requests));
    reportFailures(halvek, 'cyclicTimersList', `Timers not ${isEnabled ? 'enabled' : 'disabled'}`, errors);
  });
  return refreshAfter(model, action);
}

async function showLastStartedProcessInstance(halvek: Halvek, engineUrl: string, { lastStartedProcessInstance, startEventId }: Row) {
  // The `!` rests on the command's `enabled`, which requires the id.
  const editorDocument = openInDebugger(halvek, engineUrl, lastStartedProcessInstance!);
  if (!editorDocument) return;
  const model = (await halvek.editors.getEditorDocumentModel(editorDocument)) as Debugger;
  // The element is selected in the callback, not right after the model is there, because the model
  // may not be interactive yet.
  model.onceInteractive(() => model.selectElement(startEventId));
}
