import { wasCancelled } from '../../../base/wasCancelled';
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
  const { notifications } = halvek;
  const failure = `"${flowNodeName || flowNodeId}" was not finished: `;
  // whoever tries again needs no old news
  notifications.close(
    ...notifications.getAllNotifications().flatMap(({ id, options }) => (String(options.content).startsWith(failure) ? id : [])),
  );
  try {
    await askEngine(halvek, engineUrl, send);
  } catch (cause) {
    if (wasCancelled(cause as Error)) throw cause; // the engine may still finish it
    throw new Error(failure + (cause as Error).message, { cause });
  }
}
