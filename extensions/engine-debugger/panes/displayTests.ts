/*
 * Decides for each pane of the debugger whether it is shown for the current document and
 * selection. The tests are built in layers: forSelection checks the document, the engine and the
 * process instance, forOne narrows to a single selected record of one type, forInstance looks up
 * the chosen instance of a flow node, and forElement also requires the node's definition from the
 * diagram. A layer runs its predicate after its own checks have passed, so predicates can read the
 * model without repeating them. Nothing is remembered between calls; an answer follows from the
 * document and the model as they are at that moment.
 */
import { BpmnType, EventType, GatewayDirection, LoopMarker, ServiceTaskType } from '../../../engine-client/process-model/enumerations';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import { type ProcessInstance, ProcessInstanceState } from '../../../engine-client/records/ProcessInstance';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { EditorDocumentModel } from '../../../workbench/editors/EditorDocumentModel';
import type { FlowNodeFields } from '../../engine-core/shared/panes/FlowNodeFields';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { DEBUGGER_DOCUMENT_TYPE } from '../documentTypes';
import type { DebuggerSelectionRecord, FlowNodeRecord } from '../engineAdapter/DebuggerSelectionRecord';
import { getNextFlowNodeInstances, getWrittenDataObjectValues } from './shared/instanceLookups';

/** Asked of every pane whenever the group is drawn. */
export type DisplayTest = (editorDocument: EditorDocument | null, editorDocumentModel: EditorDocumentModel | null) => boolean;

/**
 * The narrowing rests on the document's type alone, as the model itself is not inspected beyond
 * being there. Callers must therefore pass a document together with its own model, otherwise later
 * code would read debugger fields from another kind of model.
 */
export function isDebuggerDocument(
  editorDocument: EditorDocument | null,
  editorDocumentModel: EditorDocumentModel | null,
): editorDocumentModel is EngineDebuggerDocumentModel {
  return Boolean(editorDocumentModel) && editorDocument?.documentType === DEBUGGER_DOCUMENT_TYPE;
}

/**
 * Comparing with true makes a null model count as offline, because the optional chain then yields
 * undefined.
 */
export function isDebuggerEngineOnline(model: EngineDebuggerDocumentModel | null): boolean {
  return model?.engine.isOnline === true;
}

// The selection

const forSelection =
  (isRight: (selection: DebuggerSelectionRecord[], model: EngineDebuggerDocumentModel) => boolean): DisplayTest =>
  (editorDocument, model) =>
    isDebuggerDocument(editorDocument, model) &&
    isDebuggerEngineOnline(model) &&
    Boolean(model.processInstance) &&
    !model.isGone &&
    isRight(model.selectedElements, model);

/**
 * Picks the member of the record union with the given type literal, so that a predicate for
 * 'Participant' can destructure processModelId without a cast.
 */
type RecordOfType<Type> = Extract<DebuggerSelectionRecord, { type: Type }>;

/**
 * Passes for exactly one selected record; two selected flow nodes fail even though both have the
 * right type. The cast holds because the record's type is compared just before it. Without a
 * predicate the type alone decides.
 */
const forOne = <Type extends DebuggerSelectionRecord['type']>(
  type: Type,
  isRight: (record: RecordOfType<Type>, model: EngineDebuggerDocumentModel) => boolean = () => true,
): DisplayTest =>
  forSelection(
    (selection, model) => selection.length === 1 && selection[0]!.type === type && isRight(selection[0] as RecordOfType<Type>, model),
  );

/**
 * Stops at the first test that passes. The arguments go on unchanged, so each test still makes its
 * own checks of document and engine.
 */
const forAny =
  (...tests: DisplayTest[]): DisplayTest =>
  (...args) =>
    tests.some((test) => test(...args));

/**
 * An empty selection stands for the process instance as a whole, which is why the panes about it
 * disappear as soon as an element is selected.
 */
export const isProcessInstanceView = forSelection(({ length }) => length === 0);
export const isMultipleSelection = forSelection(({ length }) => length > 1);
/**
 * A pool with a process model is treated like the process itself, so its panes show both with
 * nothing selected and with that pool selected.
 */
export const isProcessOrPoolView = forAny(
  isProcessInstanceView,
  forOne('Participant', ({ processModelId }) => Boolean(processModelId)),
);
/**
 * The counterpart of the pool case above: a participant passes exactly one of the two, and an
 * empty processModelId counts as collapsed.
 */
export const isCollapsedPoolSelected = forOne('Participant', ({ processModelId }) => !processModelId);
export const isGenericElementSelected = forOne('Generic');
export const isSequenceFlowSelected = forOne('SequenceFlow');
export const isDataInputAssociationSelected = forOne('DataInputAssociation');
export const isDataOutputAssociationSelected = forOne('DataOutputAssociation');
export const isDataObjectSelected = forOne('DataObject');
export const hasSelectableDataObjectInstances = forOne(
  'DataObject',
  (record, model) => model.choice.getSelectableDataObjectInstancesByDataObject(record).length > 0,
);
/**
 * The same function under a second name, so the initial value and the value history appear and
 * disappear together.
 */
export const showsDataObjectInitialValue = hasSelectableDataObjectInstances;
export const isFlowNodeSelected = forOne('FlowNode');
/**
 * Stricter than the test before it: a flow node that was never reached has a record but an empty
 * list of instances.
 */
export const isExecutedFlowNodeSelected = forOne('FlowNode', ({ flowNodeInstances }) => flowNodeInstances.length > 0);

// The process instance

const forProcessInstance = (isRight: (processInstance: ProcessInstance) => boolean) =>
  forSelection(({ length }, { processInstance }) => length === 0 && Boolean(processInstance) && isRight(processInstance!));

/**
 * Like the two tests below, this needs an empty selection, so these panes never stand beside those
 * of a selected element.
 */
export const isTriggeredProcessInstanceView = forProcessInstance(({ triggeredByFlowNodeInstance }) => Boolean(triggeredByFlowNodeInstance));
/**
 * Everything but running counts as ended, including any state that may be added to the enumeration
 * later.
 */
export const isEndedProcessInstanceView = forProcessInstance(({ state }) => state !== ProcessInstanceState.running);
export const isFailedProcessInstanceView = forProcessInstance(({ error }) => Boolean(error));

// The chosen instance of the selected flow node

const forInstance = (
  isRight: (instance: FlowNodeInstance, model: EngineDebuggerDocumentModel, record: FlowNodeRecord) => boolean,
): DisplayTest =>
  forOne('FlowNode', (record, model) => {
    // With no instances this is false and the choice is not asked. A lookup that finds nothing
    // also ends in false on the next line, before the cast value reaches the predicate.
    const instance = record.flowNodeInstances.length > 0 && model.choice.getSelectedFlowNodeInstanceByFlowNode(record);
    return Boolean(instance) && isRight(instance as FlowNodeInstance, model, record);
  });

/**
 * One combination of flow node and event types. A null or omitted list sets no condition, so
 * [null, [timerEvent]] accepts a timer on a start event as well as on a boundary event.
 */
type Kind = [flowNodeTypes: BpmnType[] | null, eventTypes?: EventType[]];

/**
 * Both parts must match. A boundary event with a message fails [throwingEvents, [messageEvent]] on
 * the first part. An instance without an event type fails whenever event types are listed, as
 * undefined is not among them.
 */
const isOfKind = ({ flowNodeType, eventType }: FlowNodeInstance, [flowNodeTypes, eventTypes]: Kind) =>
  (!flowNodeTypes || flowNodeTypes.includes(flowNodeType)) && (!eventTypes || eventTypes.includes(eventType!));

/**
 * Several kinds are alternatives: matching one is enough.
 */
const forKind = (...kinds: Kind[]) => forInstance((instance) => kinds.some((kind) => isOfKind(instance, kind)));

const throwingEvents = [BpmnType.endEvent, BpmnType.intermediateThrowEvent];
const catchingEvents = [BpmnType.startEvent, BpmnType.intermediateCatchEvent, BpmnType.boundaryEvent];
/**
 * Named because two tests below build on it and have to agree on what a send task is.
 */
const sendTask: Kind = [[BpmnType.sendTask]];

export const isUserTaskInstance = forKind([[BpmnType.userTask]]);
export const isManualTaskInstance = forKind([[BpmnType.manualTask]]);
export const isUntypedTaskInstance = forKind([[BpmnType.untypedTask]]);
export const isScriptTaskInstance = forKind([[BpmnType.scriptTask]]);
export const isReceiveTaskInstance = forKind([[BpmnType.receiveTask]]);
export const isSendTaskInstance = forKind(sendTask);
export const isCallActivityInstance = forKind([[BpmnType.callActivity]]);
/**
 * Needs a check of the engine besides the type, which forKind cannot express; without that support
 * the pane stays hidden.
 */
export const isSubProcessInstance = forInstance(
  ({ flowNodeType }, model) => flowNodeType === BpmnType.subProcess && model.engine.supportsReworkedSubProcesses,
);
export const isConditionalEventInstance = forKind([null, [EventType.conditionalEvent]]);
export const isTimerEventInstance = forKind([null, [EventType.timerEvent]]);
export const isMessageEventInstance = forKind([null, [EventType.messageEvent]]);
export const isSignalEventInstance = forKind([null, [EventType.signalEvent]]);
export const isMessageThrowEventInstance = forKind([throwingEvents, [EventType.messageEvent]]);
export const isSignalThrowEventInstance = forKind([throwingEvents, [EventType.signalEvent]]);
export const isEscalationThrowEventInstance = forKind([throwingEvents, [EventType.escalationEvent]]);
export const isEscalationBoundaryEventInstance = forKind([[BpmnType.boundaryEvent], [EventType.escalationEvent]]);
export const isErrorBoundaryEventInstance = forKind([[BpmnType.boundaryEvent], [EventType.errorEvent]]);
export const isErrorEndEventInstance = forKind([[BpmnType.endEvent], [EventType.errorEvent]]);
export const isLinkCatchEventInstance = forKind([[BpmnType.intermediateCatchEvent], [EventType.linkEvent]]);
export const isLinkThrowEventInstance = forKind([[BpmnType.intermediateThrowEvent], [EventType.linkEvent]]);
/**
 * The first kind lists no event types, so receive tasks pass regardless of theirs, while catching
 * events must wait for a message or a signal. A timer start event fails both.
 */
export const isMessageOrSignalReceiverInstance = forKind(
  [[BpmnType.receiveTask]],
  [catchingEvents, [EventType.messageEvent, EventType.signalEvent]],
);
export const canStartProcessInstances = forKind(sendTask, [throwingEvents, [EventType.messageEvent, EventType.signalEvent]]);
/**
 * Wider than the test before it by escalation: an escalation throw event shows the continued
 * instances but not the started process instances.
 */
export const canContinueFlowNodeInstances = forAny(canStartProcessInstances, isEscalationThrowEventInstance);
/**
 * Call activities join the senders only if the engine supports custom correlation IDs for them.
 */
export const usesCustomCorrelationId = forAny(
  canStartProcessInstances,
  forInstance(({ flowNodeType }, model) => flowNodeType === BpmnType.callActivity && model.engine.supportsCallActivityCustomCorrelationId),
);

/**
 * Only undefined and null count as absent. A token of 0, false or an empty string is a real value
 * and keeps its pane, which a plain truthiness check would hide.
 */
const isPresent = (value: unknown) => value !== undefined && value !== null;

export const hasStartToken = forInstance(({ startToken }) => isPresent(startToken));
export const hasEndToken = forInstance(({ endToken }) => isPresent(endToken));
export const hasFlowNodeInstanceError = forInstance(({ error }) => isPresent(error));
export const isTriggeredFlowNodeInstance = forInstance(({ triggeredByFlowNodeInstance }) => isPresent(triggeredByFlowNodeInstance));
/**
 * Checks the ID alone and looks no instance up; an ID of blanks counts as none.
 */
export const hasPreviousFlowNodeInstance = forInstance(({ previousFlowNodeInstanceId }) => Boolean(previousFlowNodeInstanceId?.trim()));
/**
 * Runs the same lookup that fills the pane, so the pane is not offered for an empty list.
 */
export const hasNextFlowNodeInstances = forInstance((instance, model) => getNextFlowNodeInstances(model, instance).length > 0);
export const hasWrittenDataObjectValues = forInstance((instance, model) => getWrittenDataObjectValues(model, instance).length > 0);

// The flow node as the diagram defines it

const forElement = (isRight: (element: FlowNodeFields, model: EngineDebuggerDocumentModel, instance: FlowNodeInstance) => boolean) =>
  forInstance((instance, model, { flowNodeModel }) => Boolean(flowNodeModel) && isRight(flowNodeModel!, model, instance));

/**
 * Joins two sources: the loop marker comes from the diagram, the token from the chosen instance.
 * Both are needed.
 */
export const hasMultiInstanceStartToken = forElement(
  ({ loopMarker }, _model, { multiInstanceStartToken }) => Boolean(loopMarker) && isPresent(multiInstanceStartToken),
);
export const hasMultiInstanceEndToken = forElement(
  ({ loopMarker }, _model, { multiInstanceEndToken }) => Boolean(loopMarker) && isPresent(multiInstanceEndToken),
);
export const isLoopTaskSelected = forElement(({ loopMarker }) => loopMarker === LoopMarker.Loop);
export const isSequentialMultiInstanceSelected = forElement(({ loopMarker }) => loopMarker === LoopMarker.Sequential);
/**
 * Gateways that only join flows are left out, as are diverging gateways of other types.
 */
export const isDivergingDecisionGateway = forElement(
  ({ bpmnType, gatewayDirection }) =>
    gatewayDirection === GatewayDirection.Diverging && [BpmnType.exclusiveGateway, BpmnType.inclusiveGateway].includes(bpmnType),
);
export const isExternalServiceTaskInstance = forElement(
  ({ bpmnType, type }) => bpmnType === BpmnType.serviceTask && type === ServiceTaskType.external,
);

/**
 * The optional chain lets an internal service task without an invocation fail the comparison
 * instead of throwing.
 */
const isHttpServiceTask = ({ bpmnType, type, invocation }: FlowNodeFields) =>
  bpmnType === BpmnType.serviceTask && type === ServiceTaskType.internal && invocation?.module === 'HttpClient';

export const isHttpServiceTaskInstance = forElement(isHttpServiceTask);
/**
 * The order matters: the first check proves that an invocation exists, which the access to its
 * method relies on. Methods are compared in lower case, so 'put' passes and 'get' does not.
 */
export const isHttpServiceTaskWithBody = forElement(
  (element) => isHttpServiceTask(element) && ['post', 'put'].includes(element.invocation!.method),
);
export const isBusinessRuleTaskInstance = forElement(
  ({ bpmnType }, model) => bpmnType === BpmnType.businessRuleTask && model.engine.supportsBusinessRuleTasks,
);
/**
 * A script of nothing but white space counts as none, here as for the post script and the data
 * contract.
 */
export const hasPreScript = forElement(({ preScript }) => Boolean(preScript?.trim()));
export const hasPostScript = forElement(({ postScript }) => Boolean(postScript?.trim()));
export const hasDataContract = forElement(({ dataContract }) => Boolean(dataContract?.trim()));
