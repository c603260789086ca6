import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { Halvek } from '../../../workbench/Halvek';
import { askEngine } from '../../engine-core/shared/askEngine';

/** Finishes a task on the engine; a refusal names it. */
export async function finishTask(
  halvek: Halvek,
  engineUrl: string,
  { flowNodeId, flowNodeName }: FlowNodeInstance,
  send: Parameters<typeof askEngine<void>>[2],
): Promise<void> {
  try {
    await askEngine(halvek, engineUrl, send);
  } catch (cause) {
    throw new Error(`"${flowNodeName || flowNodeId}" was not finished: ${(cause as Error).message}`, { cause });
  }
}
