/*
 * Builds the property panes of the gateways from one factory, which differs per gateway in its
 * text and in whether conditions are shown. The numbers of incoming and outgoing sequence flows
 * decide which lists appear and whether the gateway is reported as unusable for the engine. Rows
 * do not edit anything; they change the selection, which leads to the neighbouring element or to
 * the flow.
 */
import { ElementRow } from '../../../components/panes/ElementRow';
import './gateways.css';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { assertElementKind } from '../shared/elements/assertElementKind';
import type { BpmnFlowReference } from '../shared/elements/BpmnElement';
import { BpmnElementKind as Kind } from '../shared/elements/BpmnElementKind';
import { HelpSentence } from './shared/HelpSentence';
import type { PaneForm, PaneForms } from './shared/PaneForm';

/** What a gateway does, and the ways to the flows that matter for it. */
export const forms = {
  PropertiesExclusiveGateway: createForm(
    'Exclusive Gateways take the process to a specific direction, based on a set of conditions. You can configure the condition of each outgoing sequence flow, by clicking on it.',
    true,
  ),
  PropertiesParallelGateway: createForm(
    'The parallel gateway splits a path into a number of new paths. All divergent paths must be merged back with a parallel gateway. The joining parallel gateway waits for all incoming paths to arrive.',
  ),
  PropertiesInclusiveGateway: createForm(
    'Inclusive Gateways are a mix of Exclusive Gateways and Parallel Gateways. They can be used to model a decision where multiple paths can be taken in parallel.',
  ),
  PropertiesComplexGateway: createForm(
    'Complex Gateways can be used for splitting or merging a complicated process flow scenario. It is currently not supported by the Engine.',
  ),
  PropertiesEventBasedGateway: createForm(
    'Event Based Gateways take the process to a specific direction, based on a set of connected catch events.',
  ),
} satisfies PaneForms;

/**
 * Must stay a function declaration: `forms` calls it further up while the module is still loading,
 * when a const would not be initialised yet.
 */
function createForm(introduction: string, showsConditions = false): PaneForm {
  return ({ quarrow, helpId, model, element }) => {
    const incoming = element.incomingFlows.filter(isSequenceFlow);
    const outgoing = element.outgoingFlows.filter(isSequenceFlow);
    // Splitting and joining at once. With 2 in and 3 out, the warning and both lists appear; with
    // 2 in and 1 out just the incoming list, with 1 in and 3 out just the outgoing one, and with 1
    // in and 1 out neither.
    const isMixed = incoming.length > 1 && outgoing.length > 1;
    const note = showsConditions ? (flow: BpmnFlowReference) => getConditionNote(model, flow, isMixed) : undefined;
    return (
      <>
        <HelpSentence quarrow={quarrow} helpId={helpId}>
          {introduction}
        </HelpSentence>
        {isMixed && <InvalidGatewayUsageItem />}
        {(isMixed || incoming.length > outgoing.length) && <FlowList title="Incoming Flows" flows={incoming} model={model} />}
        {(isMixed || outgoing.length > incoming.length) && <FlowList title="Outgoing Flows" flows={outgoing} model={model} note={note} />}
      </>
    );
  };
}

/**
 * Keeps other kinds of connections out of the counts, which would otherwise change the lists
 * shown.
 */
const isSequenceFlow = ({ type }: BpmnFlowReference) =>
  type === Kind.SequenceFlow || type === Kind.ConditionalFlow || type === Kind.DefaultFlow;

interface Note {
  text: string;
  isMissing: boolean;
}

/**
 * For a mixed gateway the caller passes true, so its empty conditions are not marked on top of the
 * warning about the gateway itself.
 */
function getConditionNote({ elements }: BpmnDocumentModel, { id }: BpmnFlowReference, mayBeMissing: boolean): Note {
  const flow = elements.getById(id);
  assertElementKind(flow, Kind.ConditionalFlow, Kind.DefaultFlow);
  // The default flow needs no condition, so it is never marked as missing one.
  if (flow.type === Kind.DefaultFlow) return { text: 'Default Flow', isMissing: false };
  const { condition = '' } = flow;
  // A condition of nothing but blanks counts as missing: '  ' is trimmed to '', which gives
  // isMissing true unless mayBeMissing is set.
  return { text: condition, isMissing: !mayBeMissing && !condition.trim() };
}

interface FlowListProps {
  title: string;
  flows: BpmnFlowReference[];
  model: BpmnDocumentModel;
  note?(flow: BpmnFlowReference): Note;
}

/** Each row leads to the element at the other end, its icon to the flow itself. */
function FlowList({ title, flows, model: { elements, selection }, note }: FlowListProps) {
  return (
    <>
      <h3 className="pane__heading">{title}</h3>
      {flows.map((flow) => {
        // The reference is expected to name at least one end; the source wins if both are there.
        const neighbour = (flow.source ?? flow.target)!;
        // Without a note function both values are undefined, which gives the plain dot and no
        // sublabel.
        const { text, isMissing } = note?.(flow) ?? {};
        return (
          <ElementRow
            key={flow.id}
            icon={<i className={isMissing ? warningIcon : 'fas fa-circle flow-list__dot'} />}
            iconButton={{
              label: 'Select flow',
              title: isMissing ? 'Missing condition' : undefined,
              onClick: () => selection.selectElement(flow.id),
            }}
            label={elements.getById(neighbour.id)?.name || neighbour.id}
            sublabel={text}
            onClick={() => selection.selectElement(neighbour.id)}
          />
        );
      })}
    </>
  );
}

const InvalidGatewayUsageItem = () => (
  <div className="pane-item">
    <i className={warningIcon} title="Invalid Gateway usage" />
    <span>
      Using Gatways with mixed Split- and Join- Purpose is not supported by the engine.
      <br />
      Trying to execute this gateway will cause a process error.
    </span>
  </div>
);

/**
 * May stand below the components that use it, because they read it when they render, after the
 * module has loaded.
 */
const warningIcon = 'far fa-exclamation-triangle pane-item__options-icon--warning';
