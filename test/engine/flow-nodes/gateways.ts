import { InternalServerError } from '../../../engine-client/errors/errors';
import type { SequenceFlow } from '../../../engine-client/process-model/elements';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type {
  ComplexGateway,
  EventBasedGateway,
  ExclusiveGateway,
  FlowNode,
  Gateway,
  InclusiveGateway,
  ParallelGateway,
} from '../../../engine-client/process-model/flowNodes';
import type { FlowNodeInstance } from '../store/records';
import type { Arrival, Behaviour, Step } from '../walk/Step';
import type { Walk } from '../walk/Walk';

const passOn = ({ instance }: Step) => instance.startToken;

/** Takes the first way whose condition holds. */
export const exclusiveGateway: Behaviour<ExclusiveGateway> = {
  run: passOn,
  chooseFlows: (step, flows) => chooseByConditions(step, flows).slice(0, 1),
};

/** Waits for a token from each side, then takes every way. */
export const parallelGateway: Behaviour<ParallelGateway> = {
  run: passOn,
  arrive: (walk, arrival) => join(walk, arrival),
  chooseFlows: (_, flows) => flows,
};

/** Waits until no other token can come any more, then takes every way whose condition holds. */
export const inclusiveGateway: Behaviour<InclusiveGateway | ComplexGateway> = {
  run: passOn,
  arrive: (walk, arrival) => join(walk, arrival),
  check: (step) => canStillArrive(step) || step.walk.finish(step.instance, step.instance.startToken),
  chooseFlows: chooseByConditions,
};

/** Takes every way up to the event behind it; the first event that happens ends the others. */
export const eventBasedGateway: Behaviour<EventBasedGateway> = {
  run: passOn,
  chooseFlows: (_, flows) => flows,
};

/** To be called for an event that has happened: it may be one of those that an event-based gateway offered. */
export function cancelAlternatives({ walk, instance }: Step): void {
  const { previousFlowNodeInstanceId, processInstanceId } = instance;
  const previous = walk.store.findFlowNodeInstance(previousFlowNodeInstanceId ?? '');
  if (previous?.flowNodeType !== BpmnType.eventBasedGateway) return;
  for (const other of walk.store.getActiveFlowNodeInstances(processInstanceId)) {
    if (other !== instance && other.previousFlowNodeInstanceId === previousFlowNodeInstanceId) walk.cancel(other);
  }
}

function chooseByConditions(step: Step<Gateway>, flows: SequenceFlow[]): SequenceFlow[] {
  const { id, defaultOutgoingSequenceFlowId } = step.node;
  const others = flows.filter((flow) => flow.id !== defaultOutgoingSequenceFlowId);
  const chosen = others.filter(({ conditionExpression }) => {
    const expression = conditionExpression?.expression.trim();
    return expression ? step.evaluate(expression) : true;
  });
  const taken = chosen.length > 0 ? chosen : flows.filter((flow) => flow.id === defaultOutgoingSequenceFlowId);
  if (taken.length === 0 && flows.length > 0) {
    throw new InternalServerError(`No condition behind the gateway \`${id}\` holds, and it has no default flow.`);
  }
  return taken;
}

/** One flow node instance collects the tokens of a join. It begins to run when there is one from each side. */
function join(walk: Walk, { processInstance, node, flowId, token, previousFlowNodeInstanceId }: Arrival): void {
  const count = walk.diagrams.getScope(processInstance).sequenceFlows.filter(({ targetRef }) => targetRef === node.id).length;
  const isCollecting = (instance: FlowNodeInstance) => instance.flowNodeId === node.id && !instance.arrivedFlowIds?.includes(flowId);
  const open = walk.store
    .getActiveFlowNodeInstances(processInstance.processInstanceId)
    .find((instance) => instance.state === 'suspended' && isCollecting(instance));
  if (!open) {
    const state = count > 1 ? 'suspended' : 'running';
    walk.enter(processInstance, node, token, { previousFlowNodeInstanceId, arrivedFlowIds: [flowId], state });
    return;
  }
  open.arrivedFlowIds!.push(flowId);
  open.previousFlowNodeInstanceId += `;${previousFlowNodeInstanceId}`;
  open.startToken = mergeTokens(open.startToken, token);
  if (open.arrivedFlowIds!.length < count) return;
  open.state = 'running';
  walk.schedule(open);
}

/** The members of both tokens, the later one winning; what is no record gives way to what came later. */
function mergeTokens(first: unknown, second: unknown): unknown {
  const isRecord = (token: unknown) => typeof token === 'object' && token !== null && !Array.isArray(token);
  return isRecord(first) && isRecord(second) ? { ...(first as object), ...(second as object) } : second;
}

/** Follows the sequence flows backwards from a join: does anything still run or wait there? */
function canStillArrive({ walk, node, instance, processInstance }: Step): boolean {
  const { flowNodes, sequenceFlows } = walk.diagrams.getScope(processInstance);
  const getHost = (id: string) =>
    flowNodes.find((other): other is FlowNode & { attachedToRef: string } => other.id === id && 'attachedToRef' in other)?.attachedToRef;
  const before = new Set<string>();
  const pending = [node.id];
  for (const id of pending) {
    const host = getHost(id);
    const sources = sequenceFlows.filter(({ targetRef }) => targetRef === id).map(({ sourceRef }) => sourceRef!);
    for (const source of host ? [...sources, host] : sources) {
      if (before.has(source) || source === node.id) continue;
      before.add(source);
      pending.push(source);
    }
  }
  return walk.store.getActiveFlowNodeInstances(instance.processInstanceId).some(({ flowNodeId }) => before.has(flowNodeId));
}
