import { ConflictError } from '../../../engine-client/errors/errors';
import type { FlowNodeInstance, ProcessInstance } from '../store/records';
import { armEventSubProcesses } from './eventSubProcesses';
import type { Walk } from './Walk';

interface RetryOptions {
  /** Another version of the diagram to go on with. */
  hash?: string;
  /** Goes back to this flow node instance and forgets what came after it. */
  flowNodeInstance?: FlowNodeInstance;
  newStartToken?: unknown;
}

/** Lets a failed or terminated process instance go on: what was open when it ended runs again. The instances around it ended with it. */
export function retryProcessInstance(walk: Walk, processInstance: ProcessInstance, options: RetryOptions): void {
  const { flowNodeInstance, hash } = options;
  if (hash) changeDiagram(walk, processInstance, hash, flowNodeInstance);
  if (flowNodeInstance) forgetFollowers(walk, flowNodeInstance);
  let outermost = processInstance;
  while (outermost.parentProcessInstanceId) {
    const parent = walk.store.getProcessInstance(outermost.parentProcessInstanceId);
    if (parent.state === 'running') break;
    outermost = parent;
  }
  restart(walk, outermost, options);
}

function restart(walk: Walk, processInstance: ProcessInstance, options: RetryOptions): void {
  const { flowNodeInstance, newStartToken } = options;
  const stopped = walk.store
    .getFlowNodeInstances(processInstance.processInstanceId)
    .filter((instance) => instance === flowNodeInstance || isStopped(instance));
  Object.assign(processInstance, { ...nothing, state: 'running', restartedAt: new Date().toISOString() });
  armEventSubProcesses(walk, processInstance);
  for (const instance of stopped) {
    const child = walk.store.processInstances.get(instance.childProcessInstanceId ?? '');
    Object.assign(instance, { ...nothing, state: 'running' });
    if (newStartToken !== undefined && (!flowNodeInstance || instance === flowNodeInstance)) instance.startToken = newStartToken;
    if (child && isStopped(child) && instance !== flowNodeInstance) {
      restart(walk, child, options);
    } else if (instance.arrivedFlowIds) {
      instance.state = 'suspended'; // a join: it waited for more tokens when the others ended
    } else {
      walk.schedule(Object.assign(instance, { childProcessInstanceId: undefined }));
    }
  }
  walk.announce('processResumed', processInstance);
}

/** What a process instance or a flow node instance has only when it has ended, or gets anew when it begins. */
const nothing = {
  error: undefined,
  finishedAt: undefined,
  endToken: undefined,
  durationInMilliseconds: undefined,
  terminatedByUserId: undefined,
  externalTaskData: undefined,
  businessRuleTaskData: undefined,
};

const isStopped = ({ state }: ProcessInstance | FlowNodeInstance) => state === 'error' || state === 'terminated';

/** The other version has to hold everything that is to run again, the sub-processes included. */
function changeDiagram(walk: Walk, processInstance: ProcessInstance, hash: string, flowNodeInstance?: FlowNodeInstance): void {
  const { flowNodes } = walk.diagrams.getScope({ ...processInstance, hash });
  for (const instance of walk.store.getFlowNodeInstances(processInstance.processInstanceId)) {
    const isNeeded = instance === flowNodeInstance || isStopped(instance);
    if (isNeeded && !flowNodes.some(({ id }) => id === instance.flowNodeId)) {
      throw new ConflictError(`The newest version of the process has no '${instance.flowNodeId}', which is to run again.`);
    }
  }
  const embedded = walk.store.getChildren(processInstance.processInstanceId).filter((child) => child.embeddedProcessModelId);
  for (const child of embedded) if (isStopped(child)) changeDiagram(walk, child, hash);
  processInstance.hash = hash;
}

/** Forgets every flow node instance that came to be because of this one. */
function forgetFollowers(walk: Walk, first: FlowNodeInstance): void {
  const all = walk.store.getFlowNodeInstances(first.processInstanceId);
  const followers = new Set([first]);
  const ids = new Set<string | undefined>();
  for (const follower of followers) {
    ids.add(follower.flowNodeInstanceId).add(follower.multiInstanceMetadataId);
    for (const other of all) if (other.previousFlowNodeInstanceId?.split(';').some((id) => ids.has(id))) followers.add(other);
  }
  followers.delete(first);
  walk.store.removeFlowNodeInstances([...followers].filter((instance) => !keepArrivals(instance, ids)));
}

/** A join keeps the tokens that came from other branches, and waits again. */
function keepArrivals(join: FlowNodeInstance, forgottenIds: Set<string | undefined>): boolean {
  const previousIds = join.previousFlowNodeInstanceId?.split(';') ?? [];
  const isKept = (_: string, index: number) => !forgottenIds.has(previousIds[index]);
  const arrivedFlowIds = join.arrivedFlowIds?.filter(isKept) ?? [];
  if (arrivedFlowIds.length === 0) return false;
  Object.assign(join, { arrivedFlowIds, previousFlowNodeInstanceId: previousIds.filter(isKept).join(';'), state: 'terminated' });
  return true;
}
