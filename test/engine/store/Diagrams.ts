/*
 * Turns BPMN XML into object models, keeps each under the SHA-256 hash of its text, and finds in
 * them what a process instance walks through. Reading is asynchronous and fills a map in memory;
 * the lookups are synchronous and see only what was read before. So `loadAll` has to be done
 * before the engine goes on with instances from a saved state.
 */
import { createHash } from 'node:crypto';
import { NotFoundError } from '../../../engine-client/errors/errors';
import { BpmnModelParser } from '../../../engine-client/process-model/BpmnModelParser';
import type { Definitions } from '../../../engine-client/process-model/Definitions';
import type { FlowElementsContainer } from '../../../engine-client/process-model/elements';
import type { Process } from '../../../engine-client/process-model/Process';
import type { ProcessInstance } from './records';
import type { Store } from './Store';

/** The deployed diagrams, read. An instance keeps the version with which it started, so they are known by the hash of their XML. */
export class Diagrams {
  private readonly definitions = new Map<string, Definitions>();

  constructor(private readonly store: Store) {}

  async loadAll(): Promise<void> {
    for (const xml of this.store.diagrams.values()) await this.read(xml);
  }

  async read(xml: string): Promise<{ hash: string; definitions: Definitions }> {
    const hash = createHash('sha256').update(xml).digest('hex');
    // The same text gives the same hash, so deploying it again costs no second parsing. When
    // parsing fails, nothing is kept under the hash.
    const definitions = this.definitions.get(hash) ?? (await new BpmnModelParser().parseXmlToObjectModel(xml));
    this.definitions.set(hash, definitions);
    return { hash, definitions };
  }

  getProcess(hash: string, processModelId: string): Process {
    // An unknown hash ends in the same error as an unknown process.
    const process = this.definitions.get(hash)?.processes.find(({ id }) => id === processModelId);
    if (!process) throw new NotFoundError(`The diagram holds no process '${processModelId}'.`);
    return process;
  }

  /** What an instance walks through: its process, or the sub-process that it runs. */
  getScope({ hash, processModelId, embeddedProcessModelId }: ProcessInstance): FlowElementsContainer {
    const process = this.getProcess(hash, processModelId);
    if (!embeddedProcessModelId) return process;
    const subProcess = process.getAllEmbeddedSubProcesses().find(({ id }) => id === embeddedProcessModelId);
    if (!subProcess) throw new NotFoundError(`The process '${processModelId}' holds no sub-process '${embeddedProcessModelId}'.`);
    return subProcess;
  }
}
