/*
 * Runs the commands on deployed diagrams and their process models: switching models on and off,
 * deleting diagrams and saving them as files. The handlers first stand in a plain table, which is
 * then wrapped so that its entries share one check of the engine. Work on the engine goes through
 * actOnEngine, which hands an `ask` to small helpers such as undeploy and loadXml, and the batch
 * commands build on the same helpers as the single ones. Switching works on process model ids,
 * deleting and downloading on process definition ids, and one definition may hold several models.
 */
import { escapeMarkdown } from '../../../base/escapeMarkdown';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { DialogResponse } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import { type Ask, actOnEngine } from '../shared/askEngine';
import { getErrors, nameFailure, reportFailures } from '../shared/failures';

interface EngineArgs {
  engineUrl: string;
}

/**
 * The definition id picks what is deleted or downloaded. The model's id and name serve just the
 * wording of the question, so they may be missing.
 */
interface DefinitionArgs extends EngineArgs {
  processDefinitionId: string;
  processModelId?: string;
  processModelName?: string;
}

/**
 * With `never` as the argument type, handlers that want different arguments fit into one table, as
 * parameters are compared the other way round. In return, nothing can call a handler with real
 * arguments through this type.
 */
type Commands = Record<string, (halvek: Halvek, args: never) => Promise<void>>;

const commands: Commands = {
  'engine.enableMultipleProcessModels': setAllExecutable(true),
  'engine.disableMultipleProcessModels': setAllExecutable(false),
  'engine.toggleProcessModelEnabled': (
    halvek,
    { engineUrl, processModelId, isExecutable }: EngineArgs & { processModelId: string; isExecutable: boolean },
  ) => actOnEngine(halvek, engineUrl, (ask) => setExecutable(ask, processModelId, isExecutable !== true)),

  async 'engine.undeployProcess'(halvek, args: DefinitionArgs) {
    // `||` lets an empty name fall back to the id too. Escaping keeps a `*` in the name from
    // upsetting the bold text of the question.
    const name = escapeMarkdown(args.processModelName || args.processModelId || '');
    const question = `Are you sure you want to delete the Process Model **${name}**.`;
    if (!(await confirmRemoval(halvek, question))) return;
    await actOnEngine(halvek, args.engineUrl, (ask) => undeploy(ask, args.processDefinitionId));
  },
  async 'engine.undeployMultipleProcesses'(
    halvek,
    { engineUrl, processDefinitionIds, processModelIds }: EngineArgs & { processDefinitionIds: string[]; processModelIds: string[] },
  ) {
    // Counts models, while the work counts diagrams: three models that lie in two diagrams are
    // asked about as 3 and lead to two deletions.
    const question = `Are you sure you want to delete **${processModelIds.length} process models**?`;
    if (await confirmRemoval(halvek, question))
      await actOnEngine(halvek, engineUrl, (ask) => undeployAll(halvek, ask, processDefinitionIds));
  },

  async 'engine.downloadProcess'(halvek, args: DefinitionArgs) {
    await downloadDefinitionToFile(halvek, args);
  },
  async 'engine.downloadAndOpen'(halvek, args: DefinitionArgs) {
    const uri = await downloadDefinitionToFile(halvek, args);
    // A null means that the user left the save dialog, so no file exists that could be opened.
    if (uri) halvek.editors.focusOrOpenEditorDocument(uri);
  },
  'engine.downloadMultipleProcesses': downloadDefinitionsToDirectory,
};

/** All of them need an engine that is online. */
export const processModelCommands: CommandTable = Object.fromEntries(
  Object.entries(commands).map(([name, run]) => [
    name,
    { enabled: ({ engines }: Halvek, { engineUrl }: EngineArgs) => engines.isCurrentlyOnline(engineUrl), run },
  ]),
);

/**
 * Makes the handler for one direction. The requests run side by side and allSettled waits for all
 * of them, so one failing model does not keep the others from being switched.
 */
function setAllExecutable(isExecutable: boolean) {
  const [command, text] = isExecutable ? ['enable', 'enabled'] : ['disable', 'disabled'];
  return (halvek: Halvek, { engineUrl, processModelIds }: EngineArgs & { processModelIds: string[] }) =>
    actOnEngine(halvek, engineUrl, async (ask) => {
      const results = await Promise.allSettled(processModelIds.map((id) => setExecutable(ask, id, isExecutable)));
      // The source has to match the command's key in the table: for false it becomes
      // `engine.disableMultipleProcessModels`, with the text "Process models not disabled".
      reportFailures(halvek, `engine.${command}MultipleProcessModels`, `Process models not ${text}`, getErrors(results));
    });
}

/**
 * Sets the wanted state and does not flip it. The toggle command does the flipping by passing
 * `isExecutable !== true`, so a model that is now executable gets disabled here.
 */
function setExecutable(ask: Ask, processModelId: string, isExecutable: boolean): Promise<void> {
  const request = ask(({ processModels }, identity) =>
    isExecutable ? processModels.enableProcessModel(processModelId, identity) : processModels.disableProcessModel(processModelId, identity),
  );
  return nameFailure(request, `${isExecutable ? 'Enabling' : 'Disabling'} failed for process model "${processModelId}"`);
}

/**
 * True just for the Delete button, which is also the default one. Callers must stop on false,
 * since there is no second question before the deletion.
 */
async function confirmRemoval({ dialog }: Halvek, question: string): Promise<boolean> {
  const { response } = await dialog.open({
    title: 'Confirm Removal',
    content: question,
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: 'Delete', response: DialogResponse.Submit, dangerous: true, default: true },
    ],
  });
  return response === DialogResponse.Submit;
}

/**
 * Deletes one diagram after the other. An error is put aside and the loop goes on: for the ids A,
 * A, B two requests are sent, and if A fails, B is still tried and one error is reported.
 */
async function undeployAll(halvek: Halvek, ask: Ask, processDefinitionIds: string[]): Promise<void> {
  const errors: Error[] = [];
  // several processes may have been chosen that lie in one diagram
  for (const id of new Set(processDefinitionIds)) await undeploy(ask, id).catch((error: Error) => errors.push(error));
  reportFailures(halvek, 'engine.undeployMultipleProcesses', 'Diagrams not removed', errors);
}

/**
 * A 404 counts as success, because the diagram is gone either way. This has to be sorted out
 * before nameFailure, where the error still carries the engine's code.
 */
function undeploy(ask: Ask, processDefinitionId: string): Promise<void> {
  const request = ask(({ processDefinitions }, identity) => processDefinitions.deleteById(processDefinitionId, identity)).catch((error) => {
    if (error.code !== 404) throw error; // else somebody else has removed it
  });
  return nameFailure(request, `Removal failed for diagram "${processDefinitionId}"`);
}

/** The URI of the file; null when the user chose none. */
async function downloadDefinitionToFile(halvek: Halvek, { engineUrl, processDefinitionId }: DefinitionArgs): Promise<string | null> {
  const { dialog, files } = halvek;
  // The diagram is fetched before the dialog opens, so a place is chosen once there is something
  // to save.
  const xml = await actOnEngine(halvek, engineUrl, (ask) => loadXml(ask, processDefinitionId));
  // The id is cleaned for use as a name: `orders/v1:2` is proposed as `orders_v1_2.bpmn`.
  const path = await dialog.showSaveFile({
    defaultPath: getFileName(processDefinitionId),
    filters: [{ name: 'BPMN', extensions: ['bpmn'] }],
  });
  if (!path?.trim()) return null;
  const uri = files.getUriForFilename(path);
  await files.save(uri, xml);
  return uri;
}

/**
 * Asks for everything before it fetches anything: first the directory, then a single question
 * about all files that would be replaced. A cancel at either point leaves the directory as it was.
 */
async function downloadDefinitionsToDirectory(
  halvek: Halvek,
  { engineUrl, processDefinitionIds }: EngineArgs & { processDefinitionIds: string[] },
): Promise<void> {
  const { dialog, files } = halvek;
  const [directory] = (await dialog.showOpenDirectory()) ?? [];
  if (!directory) return;
  const targets = [...new Set(processDefinitionIds)].map((id) => ({ id, path: files.joinPaths(directory, getFileName(id)) }));
  // Promise.all keeps the order, so `exist[index]` belongs to `targets[index]`. The filter below
  // relies on that.
  const exist = await Promise.all(targets.map(({ path }) => files.doesFileOrDirectoryExist(path)));
  const existingNames = targets.filter((_, index) => exist[index]).map(({ id }) => getFileName(id));
  if (existingNames.length > 0 && !(await mayReplace(halvek, existingNames))) return;
  await actOnEngine(halvek, engineUrl, async (ask) => {
    // Fetches and writes one diagram at a time. An error ends the loop, and the files written up
    // to then stay.
    for (const { id, path } of targets) await files.save(files.getUriForFilename(path), await loadXml(ask, id));
  });
}

/**
 * The XML has to be requested with `includeXml`. An answer without it becomes an error here, so no
 * caller writes an empty file.
 */
async function loadXml(ask: Ask, processDefinitionId: string): Promise<string> {
  const { xml } = await ask(({ processDefinitions }, identity) =>
    processDefinitions.getById(processDefinitionId, { includeXml: true, identity }),
  );
  if (!xml) throw new Error(`The engine has sent no diagram for '${processDefinitionId}'.`);
  return xml;
}

/** An id comes from the engine: it may name a file, but no other directory. */
const getFileName = (processDefinitionId: string): string => `${processDefinitionId.replaceAll(/[/\\:*?"<>|]/g, '_')}.bpmn`;

/**
 * Neither button is the default, unlike in confirmRemoval, so replacing takes a deliberate choice.
 */
async function mayReplace({ dialog }: Halvek, names: string[]): Promise<boolean> {
  const { response } = await dialog.open({
    title: 'Files already exist',
    content: [{ type: 'text', text: `The folder already holds ${names.join(', ')}. Do you want to replace what is there?` }],
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: 'Replace', response: 'replace', dangerous: true },
    ],
  });
  return response === 'replace';
}
