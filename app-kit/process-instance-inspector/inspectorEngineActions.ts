'use server';

import { EngineClient } from '../../engine-client/EngineClient';
import { BpmnType } from '../../engine-client/process-model/enumerations';
import type { FlowNodeInstance } from '../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance } from '../../engine-client/records/ProcessInstance';
import { resolveSessionIdentity } from './resolveSessionIdentity';

/**
 * Read off `globalThis` because a bare `process` throws a ReferenceError where no such global
 * exists; here it is merely undefined.
 */
const { process } = globalThis as { process?: { env: Record<string, string | undefined> } };
/**
 * `||` rather than `??`, so a variable set to an empty text also falls back to the local address.
 * All requests share this one client, which is why each action passes the identity of its own
 * caller.
 */
const client = new EngineClient(process?.env.TOLVANE_ENGINE_URL || 'http://localhost:56100');

/**
 * The query answers with a list. An empty one gives undefined, which `loadInstance` turns into
 * null.
 */
export async function getProcessInstance(processInstanceId: string): Promise<ProcessInstance | undefined> {
  const identity = await resolveSessionIdentity();
  const { processInstances } = await client.processInstances.query({ processInstanceId }, { identity, includeXml: true });
  return processInstances[0];
}

/** The newest comes first. */
export async function getFlowNodeInstances(processInstanceId: string): Promise<FlowNodeInstance[]> {
  const identity = await resolveSessionIdentity();
  // `useDisplayedInstances` relies on this order: it takes the first entry of a flow node for its
  // newest execution.
  const sortSettings = { sortBy: 'createdAt', sortDir: 'DESC' } as const;
  return (await client.flowNodeInstances.query({ processInstanceId }, { identity, sortSettings })).flowNodeInstances;
}

/** What any of the given flow node instances has triggered, in whichever process instance. */
export async function getTriggeredFlowNodeInstances(flowNodeInstanceIds: string[]): Promise<FlowNodeInstance[]> {
  // Resolved before the check for an empty list, so the call rejects without a signed-in user even
  // when there is nothing to ask for.
  const identity = await resolveSessionIdentity();
  if (flowNodeInstanceIds.length === 0) return []; // an empty filter would match others
  return (await client.flowNodeInstances.query({ triggeredByFlowNodeInstance: flowNodeInstanceIds }, { identity })).flowNodeInstances;
}

export async function retryProcess(
  processInstanceId: string,
  flowNodeInstanceId: string | undefined,
  newStartToken: unknown,
): Promise<void> {
  const identity = await resolveSessionIdentity();
  await client.processInstances.retryProcessInstance(processInstanceId, { flowNodeInstanceId, newStartToken, identity });
}

/**
 * The identity is awaited as an argument, so a failed sign-in rejects before the engine is told to
 * terminate anything.
 */
export async function terminateProcess(processInstanceId: string): Promise<void> {
  await client.processInstances.terminateProcessInstance(processInstanceId, await resolveSessionIdentity());
}

/**
 * The type picks the engine call, as each kind of task has its own. Another type is logged and the
 * promise still resolves, so a caller cannot tell it from a finished task.
 */
export async function finishTask(flowNodeInstanceId: string, flowNodeType: string): Promise<void> {
  const identity = await resolveSessionIdentity();
  if (flowNodeType === BpmnType.userTask) await client.userTasks.finishUserTask(flowNodeInstanceId, {}, identity);
  else if (flowNodeType === BpmnType.manualTask) await client.manualTasks.finishManualTask(flowNodeInstanceId, identity);
  else if (flowNodeType === BpmnType.untypedTask) await client.untypedTasks.finishTask(flowNodeInstanceId, identity);
  else console.error(`[@brisolm/tolvane_app_sdk:handlePlay]\t\tUnsupported flow node type: ${flowNodeType}`);
}
