/*
 * Compares two diagrams in a web worker, so that the calling thread stays free meanwhile, and ends
 * the worker once the result is there.
 */
import type { BpmnDiffingResult } from '../../../contract/diagramDifferences';
import { AbstractWorkerClient } from '../../../workbench/background-workers/AbstractWorkerClient';
import CompareWorker from '../../../workers/compareDiagrams?worker';

/** A worker for one comparison. */
export class BpmnDiffingWorkerClient extends AbstractWorkerClient {
  constructor() {
    super(new CompareWorker({ name: 'Bpmn Diffing Worker' }), '/BpmnDiffingWorkerClient');
  }

  /** Nothing when a text can't be read. */
  async diff(beforeXml: string, afterXml: string): Promise<BpmnDiffingResult | null | undefined> {
    const result = await this.invoke<BpmnDiffingResult | null>('diff', beforeXml, afterXml);
    // From here on this instance can't compare again; BpmnDiff makes a new client for each run.
    (this.worker as Worker).terminate();
    return result;
  }
}
