/*
 * Starts processes, either at once or after a dialog for start event, token and correlation ID,
 * and can show the new instance in a debugger. The quick start hands over to the dialog command
 * when the start event is not clear. Both look the model up on the engine first and send their
 * request through `start`. The debugger variants wrap one of the two commands by name and use its
 * result, so those commands must return what the engine answered.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import type {
  ProcessModel,
  ProcessModelStartEvent,
  StartProcessInstanceParameters,
  StartProcessInstanceResult,
} from '../../../engine-client/records/DeployedProcessDefinition';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { type DerivedText, DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import { askEngine } from '../shared/askEngine';
import { getShortProcessInstanceId } from '../shared/shortIds';
import { expectJsonObject, readTypedJson, tokenField } from '../shared/typedJson';

interface StartArgs {
  engineUrl: string;
  processModelId: string;
  /** Unknown to callers that have not asked the engine. */
  isExecutable?: boolean;
}

/**
 * Undefined stands for a start that did not take place without being an error thrown, such as a
 * cancelled dialog.
 */
type StartResult = StartProcessInstanceResult | undefined;

/**
 * The quick start has no `enabled` check of its own; the other three are off while the engine is
 * offline.
 */
export const startCommands: CommandTable = {
  'engine.startProcess': { run: startProcess },
  'engine.customStartProcess': {
    enabled: ({ engines }, { engineUrl }: StartArgs) => engines.isCurrentlyOnline(engineUrl),
    run: customStartProcess,
  },
  'engine.startProcessAndOpenDebugger': andOpenDebugger('engine.startProcess'),
  'engine.customStartProcessAndOpenDebugger': andOpenDebugger('engine.customStartProcess'),
};

/** Asks only when there is a choice of start events. */
async function startProcess(halvek: Halvek, args: StartArgs): Promise<StartResult> {
  const { engineUrl, processModelId } = args;
  assertNotNull(processModelId, 'metadata.processModelId');
  const processModel = await findProcessModel(halvek, args);
  if (!processModel.isExecutable)
    throw new Error(`Process Model '${processModelId}' on engine "${halvek.engines.getEngineName(engineUrl)}" is not executable.`);
  const [startEvent, ...others] = processModel.startEvents;
  // One start event is started directly. Two or more need a choice, and none at all goes the same
  // way, because customStartProcess tells the user about it.
  if (!startEvent || others.length > 0) return halvek.commands.executeCommand<Promise<StartResult>>('engine.customStartProcess', [args]);
  return start(halvek, engineUrl, { processModelId, startEventId: startEvent.id });
}

async function customStartProcess(halvek: Halvek, args: StartArgs): Promise<StartResult> {
  const { engineUrl, processModelId } = args;
  const { dialog, engines, notifications } = halvek;
  const processModel = await findProcessModel(halvek, args);
  // The message names the user because the engine was asked with that identity, and another user
  // may see other start events.
  if (processModel.startEvents.length === 0) {
    const { userId } = engines.getIdentityForRequest(engineUrl);
    const content = `ProcessModel \`${processModelId}\` has no Start Event accessible to user \`${userId}\`.`;
    notifications.open({ type: 'error', content, source: 'engine.customStartProcess' });
    return;
  }
  // toSorted copies, so the model's own list keeps its order. The dialog preselects the first
  // plain event in this order: with a timer event "A" and a plain event "B", the list shows A, B
  // and B is selected. If there is no plain one, no value is given.
  const startEvents = processModel.startEvents.toSorted((a, b) => getLabel(a).localeCompare(getLabel(b)));
  const { response, formData } = await dialog.open(
    {
      title: `Start Process "${processModel.processModelName || processModelId}"`,
      content: [
        {
          type: 'select',
          id: 'startEventId',
          label: 'Start Event',
          entries: startEvents.map((event) => ({ label: getLabel(event), value: event.id })),
          value: startEvents.find(isPlain)?.id,
        },
        { ...tokenField, id: 'startToken', label: 'Start Token (optional)', value: suggestStartToken(startEvents) },
        { type: 'text_input', id: 'correlationId', label: 'Correlation ID (optional)' },
      ],
      actions: [
        { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
        { label: 'Start', response: DialogResponse.Submit, default: true },
      ],
    },
    expectJsonObject('startToken'),
  );
  if (response !== DialogResponse.Submit) return;
  // The form exists once the dialog was submitted, hence the `!`. An empty correlation ID becomes
  // undefined and so counts as not given.
  return start(halvek, engineUrl, {
    processModelId,
    startEventId: String(formData!.startEventId),
    correlationId: String(formData!.correlationId ?? '') || undefined,
    initialToken: await readTypedJson(formData, 'startToken'),
  });
}

function start(halvek: Halvek, engineUrl: string, parameters: StartProcessInstanceParameters): Promise<StartProcessInstanceResult> {
  return askEngine(halvek, engineUrl, ({ processDefinitions }, identity) => processDefinitions.startProcessInstance(parameters, identity));
}

/**
 * Looks up the definition that holds the model and then the model within it, since a diagram can
 * contain several. Callers get a model or an error, so they need no null check.
 */
async function findProcessModel(halvek: Halvek, { engineUrl, processModelId }: StartArgs): Promise<ProcessModel> {
  const definition = await askEngine(halvek, engineUrl, ({ processDefinitions }, identity) =>
    processDefinitions.getByProcessModelId(processModelId, { identity }),
  ).catch((error) => {
    // An unknown process takes the same path as a definition without the model and ends in the
    // message below. Other errors keep their own text.
    if (error.code === 404) return null;
    throw error;
  });
  const processModel = definition?.processModels.find((other) => other.processModelId === processModelId);
  if (processModel) return processModel;
  const name = halvek.engines.getEngineName(engineUrl);
  throw new Error(`The engine "${name}" has no process '${processModelId}'. Deploy its diagram first.`);
}

/**
 * An empty name falls back to the id, so no entry in the list is blank.
 */
const getLabel = ({ name, id }: ProcessModelStartEvent): string => name || id;
/**
 * Tells the events that wait for no message, signal or timer, which suit a start by hand.
 */
const isPlain = ({ messageId, signalId, timerType }: ProcessModelStartEvent): boolean => !messageId && !signalId && !timerType;

/** The token that the diagram proposes for the chosen start event. */
function suggestStartToken(startEvents: ProcessModelStartEvent[]): DerivedText {
  // Reads the select on each call, so the proposal fits the event chosen at that time. If nothing
  // matches, the first event of the sorted list counts. Without a proposal in the diagram the
  // typed text stays.
  return (content, typedText = '') => {
    const select = content.find((item) => item.type === 'select');
    const chosen = startEvents.find(({ id }) => id === select?.value);
    return (chosen ?? startEvents[0])?.customProperties?.['quarrow.defaultCustomStartToken'] || typedText;
  };
}

function andOpenDebugger(startCommand: string): CommandTable[string] {
  return {
    // A missing `isExecutable` lets the command through, as the caller may not know it. Only an
    // explicit false turns it off.
    enabled: ({ engines }, { engineUrl, isExecutable }: StartArgs) => engines.isCurrentlyOnline(engineUrl) && isExecutable !== false,
    async run({ commands, editors }, args: StartArgs) {
      const result = await commands.executeCommand<Promise<StartResult>>(startCommand, [args]);
      // No result means that nothing was started. If no viewer is registered, the process runs but
      // no document is opened.
      if (!result || !editors.hasDocumentTypeDefinitionForUri('ProcessInstanceViewerEditorDocument')) return;
      // The engine's URL is encoded because its own `?` or `&` would cut the query short. The
      // parameter names must stay those that findDebuggers reads, or open views would not be found
      // again.
      const query = `engineUrl=${encodeURIComponent(args.engineUrl)}&processInstanceId=${result.processInstanceId}`;
      const label = `Instance: ${getShortProcessInstanceId(result.processInstanceId)}`; // until the debugger knows more
      editors.focusOrOpenEditorDocument(`ProcessInstanceViewerEditorDocument?${query}`, label);
    },
  };
}
