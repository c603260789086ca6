/*
 * Builds the gateways of one process or sub-process from the shared flow node data plus a default
 * flow and a direction. The direction is worked out from the numbers of incoming and outgoing
 * flows that the gateway itself lists. An event-based gateway with fewer than two outgoing flows
 * ends the parse.
 */
import { BpmnType, GatewayDirection } from '../enumerations';
import type { Gateway, GatewayType } from '../flowNodes';
import { type ConvertedElement, getText, refuse } from './convertedElement';
import { createFlowNode, readFlowNodes } from './flowNodes';

/** Read in one order and given in another, like the activities. */
export function parseGatewaysFromProcessData(container: ConvertedElement): Gateway[] {
  const exclusive = readFlowNodes(container, 'exclusiveGateway', (element) => createGateway(element, BpmnType.exclusiveGateway));
  // A faulty event-based gateway is thus reported before a faulty parallel one, though it comes
  // later in the result.
  const eventBased = readFlowNodes(container, 'eventBasedGateway', (element) => {
    const gateway = createGateway(element, BpmnType.eventBasedGateway);
    if (gateway.outgoing.length >= 2) return gateway;
    throw refuse(`EventBasedGateway \`${gateway.id}\` requires at least two follow-up Intermediate Catch Events.`);
  });
  const parallel = readFlowNodes(container, 'parallelGateway', (element) => createGateway(element, BpmnType.parallelGateway));
  const inclusive = readFlowNodes(container, 'inclusiveGateway', (element) => createGateway(element, BpmnType.inclusiveGateway));
  const complex = readFlowNodes(container, 'complexGateway', (element) => createGateway(element, BpmnType.complexGateway));
  return [...parallel, ...exclusive, ...eventBased, ...inclusive, ...complex];
}

function createGateway<Type extends GatewayType>(element: ConvertedElement, bpmnType: Type) {
  const flowNode = createFlowNode(element, bpmnType);
  return {
    ...flowNode,
    defaultOutgoingSequenceFlowId: getText(element, 'default'),
    gatewayDirection: getGatewayDirection(flowNode.incoming.length, flowNode.outgoing.length),
  };
}

/**
 * For example, 2 in and 3 out give Mixed, 2 and 1 Converging, 1 and 3 Diverging, 1 and 1
 * Unspecified. The check for zero comes first, so 0 and 3 is Unspecified and not Diverging.
 */
function getGatewayDirection(incoming: number, outgoing: number): GatewayDirection {
  if (incoming === 0 || outgoing === 0) return GatewayDirection.Unspecified;
  if (incoming > 1 && outgoing > 1) return GatewayDirection.Mixed;
  if (incoming > outgoing) return GatewayDirection.Converging;
  return outgoing > incoming ? GatewayDirection.Diverging : GatewayDirection.Unspecified;
}
