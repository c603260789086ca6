/*
 * Lists the property panes of the viewer as rows of a title, a display test and, for some, the
 * last part of a help id. The title is a string, or a function where it depends on the selection.
 * The tests look at the current selection independently of each other, so one element can match
 * several rows: a send task meets those of SendTask and SendTaskPayload. The keys double as the
 * names under which paneForms holds what each pane draws, so a row and its form must be renamed
 * together.
 */
import { BpmnType, EventType, GatewayDirection, LoopMarker, ServiceTaskType } from '../../../engine-client/process-model/enumerations';
import type { PaneProvider } from '../../../workbench/panes/PaneProvider';
import type { PaneRow } from '../../engine-core/shared/panes/registerPaneTable';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { genericTitles } from '../shared/genericTitles';
import { catchingEvents, forEvent, forFlowNode, forKind, forOne, forSelection, throwingEvents } from './displayTests';

/**
 * One test serves both the event's own row and its payload row, so the two appear and vanish
 * together. Like the other constants up to the table, it must be defined above it, because the
 * rows use it while the table is being built.
 */
const isMessageThrown = forEvent(throwingEvents, 'messageEventDefinition');
/**
 * Shared in the same way by SignalThrowEvent and SignalThrowEventPayload.
 */
const isSignalThrown = forEvent(throwingEvents, 'signalEventDefinition');
/**
 * Gets the whole selection and looks only at its length. At 0 the two ProcessDefinition panes
 * show; MultipleSelections starts at 2, so the two cases can't overlap, and with exactly 1 neither
 * applies.
 */
const isNothingSelected = forSelection(({ length }) => length === 0);
/**
 * Used for the panes that do not depend on the kind of flow node: FlowNodeInfo near the top and
 * CustomProperties further down.
 */
const isFlowNode = forOne('FlowNode');
/**
 * The trimmed text itself is the result of the test. A missing text gives undefined and one of
 * blanks or line breaks gives an empty string; both count as no, so a script of two spaces opens
 * no pane.
 */
const hasText = (name: 'dataContract' | 'postScript' | 'preScript') => forFlowNode((flowNode) => flowNode[name]?.trim());
/**
 * Compares with exactly one marker, so a flow node shows either the Loop or the Sequential pane,
 * or neither when its marker is another one or missing.
 */
const hasLoop = (marker: LoopMarker) => forFlowNode(({ loopMarker }) => loopMarker === marker);
/**
 * Takes the kinds as separate arguments, hence the spread of throwingEvents in its second use.
 * Kind and event type must both match: a boundary event whose eventType is not escalationEvent
 * fails although its kind is in the list. Unlike the rows built with forEvent, this one goes by
 * eventType and not by the name of a definition.
 */
const isEscalation = (...kinds: BpmnType[]) =>
  forFlowNode(({ bpmnType, eventType }) => kinds.includes(bpmnType) && eventType === EventType.escalationEvent);

/** In the order in which they stand below each other. */
export const paneTable = {
  GenericProperties: [getGenericTitle, forOne('Generic', 'DataObjectReference')],
  DataObjectInitialValue: ['Initial Value', forOne('DataObjectReference'), 'data_object_initial_value'],
  FlowNodeInfo: ['Flow Node', isFlowNode],
  LoopConfiguration: ['Loop Configuration', hasLoop(LoopMarker.Loop), 'loop'],
  SequentialMultiInstance: ['Sequential Multi Instance', hasLoop(LoopMarker.Sequential), 'sequential-multi-instance'],
  CallActivityTargetProcess: ['Target Process', forKind(BpmnType.callActivity), 'call_activity'],
  CallActivityPayload: ['Payload', forKind(BpmnType.callActivity), 'call_activity'],
  ExclusiveSplitGateway: [
    'Outgoing Flows & Conditions',
    forFlowNode(
      ({ bpmnType, gatewayDirection }) =>
        [BpmnType.exclusiveGateway, BpmnType.inclusiveGateway].includes(bpmnType) && gatewayDirection === GatewayDirection.Diverging,
    ),
  ],
  BusinessRuleTask: ['Business Rule Task', forKind(BpmnType.businessRuleTask), 'business_rule_task'],
  HttpServiceTask: [
    'Http Service Task',
    forFlowNode(({ type, invocation }) => type === ServiceTaskType.internal && invocation?.module === 'HttpClient'),
    'http_service_task',
  ],
  ExternalServiceTask: ['External Service Task', forFlowNode(({ type }) => type === ServiceTaskType.external), 'external_service_task'],
  ReceiveTask: ['Receive Task', forKind(BpmnType.receiveTask), 'receive_task'],
  SendTask: ['Send Task', forKind(BpmnType.sendTask), 'send_task'],
  SendTaskPayload: ['Payload', forKind(BpmnType.sendTask), 'send_task'],
  ConditionalEventDefinition: ['Condition', forFlowNode(({ conditionalEventDefinition }) => conditionalEventDefinition)],
  ErrorBoundaryEventDefinition: [
    'Error Boundary Event',
    forEvent([BpmnType.boundaryEvent], 'errorEventDefinition'),
    'error_boundary_event',
  ],
  ErrorEndEventDefinition: ['Error End Event', forEvent([BpmnType.endEvent], 'errorEventDefinition'), 'error_end_event'],
  LinkCatchEventDefinition: [
    'Intermediate Link Catch Event',
    forEvent([BpmnType.intermediateCatchEvent], 'linkEventDefinition'),
    'link_intermediate-catch_event',
  ],
  LinkThrowEventDefinition: [
    'Intermediate Link Throw Event',
    forEvent([BpmnType.intermediateThrowEvent], 'linkEventDefinition'),
    'link_intermediate-throw_event',
  ],
  MessageCatchEvent: ['Message Event', forEvent(catchingEvents, 'messageEventDefinition'), 'message_intermediate_catch_event'],
  MessageThrowEvent: ['Message Event', isMessageThrown, 'message_intermediate_throw_event'],
  MessageThrowEventPayload: ['Message Payload', isMessageThrown, 'message_intermediate_throw_event'],
  SignalCatchEvent: ['Signal Event', forEvent(catchingEvents, 'signalEventDefinition'), 'signal_intermediate_catch_event'],
  SignalThrowEvent: ['Signal Event', isSignalThrown, 'signal_intermediate_throw_event'],
  EscalationBoundaryEvent: ['Escalation Event', isEscalation(BpmnType.boundaryEvent)],
  EscalationThrowEvent: ['Escalation Event', isEscalation(...throwingEvents)],
  SignalThrowEventPayload: ['Signal Payload', isSignalThrown, 'signal_intermediate_throw_event'],
  TimerEventDefinition: ['Timer Event', forFlowNode(({ timerEventDefinition }) => timerEventDefinition)],
  EventTriggerCondition: [
    'Event Trigger Condition',
    forFlowNode(
      ({ bpmnType, messageEventDefinition, signalEventDefinition }) =>
        catchingEvents.includes(bpmnType) && (messageEventDefinition || signalEventDefinition),
    ),
  ],
  UserTaskCustomForm: ['Custom Form ID', forKind(BpmnType.userTask)],
  UserTaskFormFields: ['Form Fields', forKind(BpmnType.userTask), 'user_task_form_fields'],
  UserTaskAssignedUsers: ['Assigned Users', forKind(BpmnType.userTask), 'user_task_assignees_display'],
  ManualTask: ['Requires Confirmation', forKind(BpmnType.manualTask), 'manual_task_requires_confirmation'],
  UntypedTask: ['Breakpoint', forKind(BpmnType.untypedTask), 'untyped_task_breakpoint'],
  ScriptTask: ['Script Task', forKind(BpmnType.scriptTask), 'script_task'],
  DefaultCustomStartToken: ['Default Custom Start Token', forKind(BpmnType.startEvent), 'default_custom_start_token'],
  DataContract: ['Data Contract', hasText('dataContract')],
  PreScript: ['Pre Script', hasText('preScript'), 'pre_script'],
  PostScript: ['Post Script', hasText('postScript'), 'post_script'],
  CustomProperties: ['Custom Properties', isFlowNode, 'custom_attributes'],
  SequenceFlow: ['Sequence Flow', forOne('SequenceFlow'), 'sequence_flow'],
  DataInputAssociation: ['Data Input Association', forOne('DataInputAssociation')],
  DataOutputAssociation: ['Data Output Association', forOne('DataOutputAssociation'), 'data_output_association'],
  ProcessDefinitionInfo: ['BPMN', isNothingSelected],
  ProcessDefinitionProcesses: ['Process Models', isNothingSelected],
  ProcessModelInfo: ['Process Model', forOne('Participant'), 'process'],
  ProcessModelStartEvents: [
    'Start Events',
    forSelection(([selected, ...others]) => selected?.type === 'Participant' && others.length === 0 && selected.processModel !== undefined),
    'start_event',
  ],
  MultipleSelections: ['Selected Elements', forSelection(({ length }) => length > 1)],
} satisfies Record<string, PaneRow>;

/**
 * The union of the keys above. It stays exact because the table is checked with `satisfies`; a
 * type annotation of Record<string, PaneRow> would widen it to string. A new row thereby becomes a
 * valid name at once, and a removed one turns its remaining uses into type errors.
 */
export type PaneName = keyof typeof paneTable;

/**
 * The title function of the GenericProperties row. It skips the first argument and takes the types
 * of its parameters from getPaneTitle, so it follows that signature. As a function declaration it
 * is hoisted, which lets the table above refer to it.
 */
function getGenericTitle(...[, model]: Parameters<PaneProvider['getPaneTitle']>): string {
  // The model may be null and the selection empty. Both leave `selected` undefined, which the
  // steps below allow for with `?.`.
  const [selected] = (model as unknown as RemoteBpmnViewerDocumentModel | null)?.selectedElements ?? [];
  // Decided by the type of the record before the shape is looked up, so a data object gets this
  // title whatever its shapeType is.
  if (selected?.type === 'DataObjectReference') return 'Data Object';
  // Other elements are titled by their shape; a shape without an entry in genericTitles becomes
  // 'Basic Properties'.
  return genericTitles[selected?.shapeType ?? ''] ?? 'Basic Properties';
}
