/*
 * Reads and checks the diagrams first and changes the store only when all of them have passed.
 * Until then the results are gathered in two local lists, so an error in the last diagram leaves
 * nothing behind from the first. The second half stores the diagrams, replaces the definitions,
 * hands them to the cronjobs and announces them one by one. Nothing is awaited there, so no other
 * request sees a half finished deployment.
 */
import { ConflictError } from '../../../engine-client/errors/errors';
import type { Definitions } from '../../../engine-client/process-model/Definitions';
import type { ExtensionElements } from '../../../engine-client/process-model/elements';
import type { Process } from '../../../engine-client/process-model/Process';
import type { Engine } from '../Engine';
import type { ProcessDefinition, ProcessModel } from '../store/records';

/** Takes over diagrams: all of them, or none when one is refused. */
export async function deploy(engine: Engine, xmls: string[], overwriteExisting: boolean, userId: string): Promise<void> {
  const { store, diagrams, cronjobs, announcer } = engine;
  const definitions: ProcessDefinition[] = [];
  const versions: [hash: string, xml: string][] = [];
  for (const xml of xmls) {
    const diagram = await diagrams.read(xml);
    // The definitions gathered so far count as existing, so two diagrams of one call can be in
    // conflict with each other too.
    checkConflicts([...store.definitions.values(), ...definitions], diagram.definitions, overwriteExisting);
    versions.push([diagram.hash, xml]);
    definitions.push({
      processDefinitionId: diagram.definitions.id,
      hash: diagram.hash,
      deployedAt: new Date().toISOString(),
      deployedByUserId: userId,
      processModels: diagram.definitions.processes.map((process) => createProcessModel(diagram.definitions.id, process)),
    });
  }
  // The diagrams come before the definitions because the cronjobs look up the start events by the
  // hash of the diagram.
  for (const [hash, xml] of versions) store.diagrams.set(hash, xml);
  for (const definition of definitions) {
    const { processDefinitionId } = definition;
    store.definitions.set(processDefinitionId, definition);
    cronjobs.deploy(definition);
    store.saveSoon();
    announcer('processDeployed', { processDefinitionId });
  }
}

/**
 * Overwriting is allowed only within the same definition. If A holds the process model P, a new A
 * with P passes with overwriteExisting, but B with P is refused either way.
 */
function checkConflicts(existing: ProcessDefinition[], { id, processes }: Definitions, overwriteExisting: boolean): void {
  for (const { processDefinitionId, processModels } of existing) {
    if (processDefinitionId === id && !overwriteExisting) throw new ConflictError(`The process definition \`${id}\` already exists.`);
    const shared = processModels.find(({ processModelId }) => processes.some((process) => process.id === processModelId));
    // The same definition may share its process models with its older self, so only other
    // definitions go on to the error.
    if (processDefinitionId === id || !shared) continue;
    const { processModelId } = shared;
    const message = `The process model \`${processModelId}\` of \`${id}\` already exists in the process definition \`${processDefinitionId}\`.`;
    // The ids travel with the error as data, so a client need not read them out of the message.
    throw Object.assign(new ConflictError(message), {
      additionalInformation: { processModelId, alreadyExistingProcessDefinitionId: processDefinitionId, newProcessDefinitionId: id },
    });
  }
}

/**
 * Copies from the diagram what lists of process models show. For a start event without a message,
 * signal or timer the matching field stays undefined.
 */
function createProcessModel(processDefinitionId: string, process: Process): ProcessModel {
  return {
    processDefinitionId,
    processModelId: process.id,
    processModelName: process.name,
    version: process.version,
    isExecutable: process.isExecutable,
    customProperties: getCustomProperties(process.extensionElements),
    startEvents: process.getStartEvents().map((event) => ({
      id: event.id,
      name: event.name,
      messageId: event.messageEventDefinition?.id,
      signalId: event.signalEventDefinition?.id,
      timerType: event.timerEventDefinition?.timerType,
      customProperties: getCustomProperties(event.extensionElements),
    })),
  };
}

/**
 * A property without a value becomes an empty text; of several with the same name the last one
 * counts.
 */
const getCustomProperties = ({ camundaExtensionProperties }: ExtensionElements): Record<string, string> =>
  Object.fromEntries(camundaExtensionProperties.map(({ name, value = '' }) => [name, value]));
