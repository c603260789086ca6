/*
 * Draws the parts of a flow node's pane that come from the design of the diagram: caught errors
 * and escalations, and the flows that lead out. The functions take partial fields, so a missing
 * definition is a normal case and not a failure. `timerTypes` adds the words for kinds of timers.
 */
import type { SequenceFlow } from '../../../engine-client/process-model/elements';
import { TimerType } from '../../../engine-client/process-model/enumerations';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import type { FlowNodeFields } from '../../engine-core/shared/panes/FlowNodeFields';
import { fields } from '../../engine-core/shared/panes/fields';
import { ConditionalSequenceFlowLink, DefaultSequenceFlowLink } from '../../engine-core/shared/panes/flowLinks';

// What a deployed diagram says of a flow node, whether or not it has run.

type Fields = Partial<FlowNodeFields>;

/**
 * As a `Record` over the enumeration, it stops compiling when a timer type has no label.
 */
export const timerTypes: Record<TimerType, string> = {
  [TimerType.timeCycle]: 'Cronjob',
  [TimerType.timeDate]: 'Date',
  [TimerType.timeDuration]: 'Duration',
};

/**
 * One of the two is enough to make the catch specific. Without a definition, or with both empty,
 * it counts as catching everything.
 */
export function drawCaughtErrors({ errorEventDefinition }: Fields) {
  const { code, message } = errorEventDefinition ?? {};
  if (!code && !message) return <p>Catches all Errors</p>;
  return (
    <>
      <p>Catches specific Errors</p>
      {fields({ 'Error Code': code, 'Error Message': message })}
    </>
  );
}

/**
 * Follows the same rule as errors, with code and name. The fields come from `drawEscalation`,
 * which can also be used alone.
 */
export function drawCaughtEscalations(flowNode: Fields) {
  const { escalationCode, name } = flowNode.escalationEventDefinition ?? {};
  if (!escalationCode && !name) return <p>Catches all Escalations</p>;
  return (
    <>
      <p>Catches specific Escalation</p>
      {drawEscalation(flowNode)}
    </>
  );
}

export const drawEscalation = ({ escalationEventDefinition: escalation }: Fields) =>
  fields({ 'Escalation Code': escalation?.escalationCode, 'Escalation Name': escalation?.name });

interface Diagram {
  getAllFlowNodes(): FlowNode[];
  getAllSequenceFlows(): SequenceFlow[];
}

/**
 * Keeps the order of `outgoing`, which holds ids of flows. With ['f1', 'f2'] and 'f2' as the
 * default, 'f1' gets the conditional link and 'f2' the default one. Without a default, every flow
 * drawn gets the conditional link, even a single one.
 */
export function drawOutgoingFlows(
  model: { selectElement(elementId: string): void },
  diagram: Diagram,
  { defaultOutgoingSequenceFlowId, outgoing = [] }: Fields,
) {
  const flows = diagram.getAllSequenceFlows();
  const flowNodes = diagram.getAllFlowNodes();
  return outgoing.map((flowId) => {
    const flow = flows.find(({ id }) => id === flowId);
    // If the flow is not found, `targetRef` is undefined and matches no node, so the check below
    // covers both cases.
    const target = flowNodes.find(({ id }) => id === flow?.targetRef);
    if (!flow || !target) return null; // the engine runs no such way either
    const FlowLink = flowId === defaultOutgoingSequenceFlowId ? DefaultSequenceFlowLink : ConditionalSequenceFlowLink;
    return <FlowLink key={flowId} model={model} flow={flow} target={target} />;
  });
}
