/*
 * Lists every debugger pane with its title, its display test and, for many, a further string, and
 * thereby fixes both the set of panes and their order. A title is plain text except for the
 * generic properties, whose title is worked out from the selection when asked for. Several rows
 * share one test, so that related panes come and go together, as the four for external service
 * tasks do. Titles may repeat, for instance 'Payload' or 'Error'; the key is what tells rows
 * apart. The matching content is held under the same keys in paneForms.
 */
import type { PaneProvider } from '../../../workbench/panes/PaneProvider';
import { genericTitles } from '../../engine-bpmn-viewer/shared/genericTitles';
import type { PaneRow } from '../../engine-core/shared/panes/registerPaneTable';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import * as show from './displayTests';

/** By the last part of the pane's id, in the order in which they stand below each other. */
export const paneTable = {
  DataObject: ['Data Object', show.isDataObjectSelected, 'data_object'],
  DataObjectValues: ['Data Object Value History', show.hasSelectableDataObjectInstances],

  FlowNodeInstance: ['Flow Node Instance', show.isExecutedFlowNodeSelected],
  FlowNodeInfo: ['Flow Node', show.isFlowNodeSelected],
  LoopConfiguration: ['Loop Configuration', show.isLoopTaskSelected, 'loop'],
  SequentialMultiInstance: ['Sequential Multi Instance', show.isSequentialMultiInstanceSelected, 'sequential-multi-instance'],
  NextFlowNodeInstances: ['Next Flow Node Instances', show.hasNextFlowNodeInstances],
  PreviousFlowNodeInstances: ['Previous Flow Node Instances', show.hasPreviousFlowNodeInstance],
  EventTriggerSource: ['Event Source', show.isTriggeredFlowNodeInstance],
  TriggeredProcessInstances: ['Started Process Instances', show.canStartProcessInstances],
  ContinuedEvents: ['Continued Flow Node Instances', show.canContinueFlowNodeInstances],
  FlowNodeInstanceError: ['Error', show.hasFlowNodeInstanceError],
  EndToken: ['End Token', show.hasEndToken],
  StartToken: ['Start Token', show.hasStartToken],
  MultiInstanceStartToken: ['Multi Instance Start Token', show.hasMultiInstanceStartToken],
  MultiInstanceEndToken: ['Multi Instance End Token', show.hasMultiInstanceEndToken],
  PostScript: ['Post Script', show.hasPostScript, 'post_script'],
  DataContract: ['Data Contract', show.hasDataContract],
  PreScript: ['Pre Script', show.hasPreScript, 'pre_script'],
  WrittenDataObjectValues: ['Written Data Object Values', show.hasWrittenDataObjectValues, 'data_object'],
  DataObjectInitialValue: ['Initial Value', show.showsDataObjectInitialValue, 'data_object_initial_value'],
  CallActivityChildProcessInstance: ['Child Process Instance', show.isCallActivityInstance, 'call_activity'],
  SubProcessChildProcessInstance: ['Child Process Instance', show.isSubProcessInstance, 'subprocess'],
  CallActivityDefinition: ['Call Activity Definition', show.isCallActivityInstance, 'call_activity'],
  CallActivityPayload: ['Payload', show.isCallActivityInstance, 'call_activity'],
  ExclusiveSplitGateway: ['Outgoing Flows & Conditions', show.isDivergingDecisionGateway],
  HttpServiceTaskMethod: ['Http Service Task Method', show.isHttpServiceTaskInstance, 'http_service_task'],
  HttpServiceTaskUrl: ['Http Service Task URL', show.isHttpServiceTaskInstance, 'http_service_task'],
  HttpServiceTaskAuthorization: ['Http Service Task Authorization', show.isHttpServiceTaskInstance, 'http_service_task'],
  HttpServiceTaskContentType: ['Http Service Task Content Type', show.isHttpServiceTaskInstance, 'http_service_task'],
  HttpServiceTaskBody: ['Http Service Task Body', show.isHttpServiceTaskWithBody, 'http_service_task'],
  BusinessRuleTaskInstance: ['Business Rule Task Instance', show.isBusinessRuleTaskInstance, 'business_rule_task'],
  BusinessRuleTaskTopic: ['Business Rule Task Topic', show.isBusinessRuleTaskInstance, 'business_rule_task'],
  BusinessRuleTaskPayload: ['Business Rule Task Payload', show.isBusinessRuleTaskInstance, 'business_rule_task'],
  ExternalServiceTaskInstance: ['External Task Instance', show.isExternalServiceTaskInstance, 'external_service_task'],
  ExternalServiceTaskTopic: ['External Task Topic', show.isExternalServiceTaskInstance, 'external_service_task'],
  ExternalServiceTaskPayload: ['External Task Payload', show.isExternalServiceTaskInstance, 'external_service_task'],
  ExternalServiceTaskSingleTry: ['External Task Is Single Try', show.isExternalServiceTaskInstance, 'external_service_task'],
  ReceiveTask: ['Receive Task', show.isReceiveTaskInstance, 'receive_task'],
  SendTask: ['Send Task', show.isSendTaskInstance, 'send_task'],
  SendTaskPayload: ['Payload', show.isSendTaskInstance, 'send_task'],
  ConditionalEventDefinition: ['Condition', show.isConditionalEventInstance],
  ErrorBoundaryEventDefinition: ['Error Boundary Event', show.isErrorBoundaryEventInstance, 'error_boundary_event'],
  ErrorEndEventDefinition: ['Error End Event', show.isErrorEndEventInstance, 'error_end_event'],
  LinkCatchEventDefinition: ['Intermediate Link Catch Event', show.isLinkCatchEventInstance, 'link_intermediate-catch_event'],
  LinkThrowEventDefinition: ['Intermediate Link Throw Event', show.isLinkThrowEventInstance, 'link_intermediate-throw_event'],
  MessageEventName: ['Message Event', show.isMessageEventInstance],
  MessageEventPayload: ['Message Payload', show.isMessageThrowEventInstance],
  SignalEventName: ['Signal Event', show.isSignalEventInstance],
  SignalEventPayload: ['Signal Payload', show.isSignalThrowEventInstance],
  EscalationThrowEvent: ['Escalation Event', show.isEscalationThrowEventInstance],
  EscalationBoundaryEvent: ['Escalation Event', show.isEscalationBoundaryEventInstance],
  TimerEventDefinition: ['Timer Event', show.isTimerEventInstance],
  CustomCorrelationId: ['Custom Correlation ID', show.usesCustomCorrelationId],
  EventTriggerCondition: ['Trigger Condition', show.isMessageOrSignalReceiverInstance],
  UserTaskCustomForm: ['User Task Custom Form', show.isUserTaskInstance],
  UserTaskFormFields: ['User Task Form Fields', show.isUserTaskInstance, 'user_task_form_fields'],
  UserTaskAssignedUsers: ['User Task Assigned Users', show.isUserTaskInstance, 'user_task_assignees_display'],
  UserTaskReservation: ['Reservation Status', show.isUserTaskInstance],
  ManualTask: ['Requires Confirmation', show.isManualTaskInstance, 'manual_task_requires_confirmation'],
  UntypedTask: ['Breakpoint', show.isUntypedTaskInstance, 'untyped_task_breakpoint'],
  ScriptTask: ['Script Task', show.isScriptTaskInstance, 'script_task'],

  SequenceFlow: ['Sequence Flow', show.isSequenceFlowSelected, 'sequence_flow'],
  DataInputAssociation: ['Data Input Association', show.isDataInputAssociationSelected],
  DataOutputAssociation: ['Data Output Association', show.isDataOutputAssociationSelected, 'data_output_association'],

  ProcessModelInfo: ['Process Model', show.isProcessOrPoolView, 'process'],
  ProcessDefinitionInfo: ['Process Definition', show.isProcessOrPoolView, 'process'],
  CollapsedPool: ['Collapsed Pool', show.isCollapsedPoolSelected],
  ProcessInstanceInfo: ['Process Instance', show.isProcessInstanceView],
  ProcessInstanceTriggeredBy: ['Triggered by Event', show.isTriggeredProcessInstanceView],
  ProcessInstanceError: ['Error', show.isFailedProcessInstanceView],
  ProcessInstanceStartEvent: ['Start Event', show.isProcessInstanceView, 'start_event'],
  ProcessInstanceEndEvent: ['End Event', show.isEndedProcessInstanceView, 'end_event'],
  ProcessInstanceRuntime: ['Runtime', show.isProcessInstanceView],
  ProcessInstanceUser: ['User Info', show.isProcessInstanceView],
  CorrelationMetadata: ['Correlation Metadata', show.isProcessInstanceView, 'correlation_metadata_portal'],
  ProcessInstanceMetadata: ['Process Instance Metadata', show.isProcessInstanceView],

  GenericProperties: [getElementTitle, show.isGenericElementSelected],
  MultipleSelections: ['Selected Elements', show.isMultipleSelection],
} satisfies Record<string, PaneRow>;

/**
 * Works because the table is checked with satisfies and not annotated as a Record, which would
 * widen the keys to string. The record of pane forms is typed over these names, so a new row
 * demands a form before the code compiles. The reverse is not checked: a form without a row
 * arrives there through a spread and raises no error. Since a key is also the last part of a
 * pane's id, renaming one changes that id as well.
 */
export type PaneName = keyof typeof paneTable;

/**
 * Takes its parameter types from PaneProvider, so a change of that signature shows up here at
 * compile time. The leading comma skips the first argument, as the title depends on the model
 * alone. It must remain a function declaration, because the table above refers to it while the
 * module loads.
 */
function getElementTitle(...[, model]: Parameters<PaneProvider['getPaneTitle']>): string {
  // The cast checks nothing at run time, so the line has to cope by itself: a null model or
  // missing selection falls back to an empty list, and element is then undefined. Taking the first
  // element is enough, since the pane's own test passes only when exactly one generic element is
  // selected.
  const [element] = (model as EngineDebuggerDocumentModel | null)?.selectedElements ?? [];
  // Looks the title up by the element's shape type. A type without an entry ends in 'Basic
  // Properties', so an unfamiliar element still gets a readable heading. The inner default only
  // provides a string to index with when there is no element or no shape type, which keeps the
  // lookup from failing to compile on undefined.
  return genericTitles[element?.shapeType ?? ''] ?? 'Basic Properties';
}
