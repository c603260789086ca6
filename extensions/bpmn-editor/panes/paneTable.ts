/*
 * Defines the table of property panes for the diagram editor: which panes exist, what they are
 * called, when they show and where their forms come from. A row joins an id, a title, a display
 * test, a help text and a function that imports the module with the form. Rows whose names follow
 * from their element kind are built by helper functions, the others are written out.
 * registerPropertyPanes goes through the finished table in order and registers a pane for each
 * row. The types tie an id to a form name, so most mismatches between a row and its module show up
 * at compile time.
 */
import type { ComponentType } from 'react';
import type { PaneProps } from '../../../workbench/panes/PaneProvider';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import type { HelpTextName } from '../help/registerHelpTexts';
import { type BpmnElement, MultiInstanceType } from '../shared/elements/BpmnElement';
import { BpmnElementKind as Kind } from '../shared/elements/BpmnElementKind';
import { AddFormFieldButton } from './formFields/AddFormFieldButton';
import {
  activityKinds,
  correlationKinds,
  dataContractKinds,
  examplePayloadKinds,
  messageKinds,
  postScriptKinds,
  preScriptKinds,
  serviceTaskKinds,
  signalKinds,
  startTokenKinds,
} from './kinds';
import { type DisplayTest, forAny, forOne, forSelection } from './shared/displayTests';
import type { PaneForm } from './shared/PaneForm';

/**
 * A row is a tuple and is read by position: registerPropertyPanes takes pane[0] for the ids, and
 * paneOf borrows the types at [4] and [5]. A new member in the middle shifts those positions, so
 * add it at the end or adjust them too.
 */
export type PropertyPane<Id extends string = string> = [
  /** After "bpmn/panes/". Its last part names the form. */
  id: Id,
  title: string,
  shouldBeDisplayed: DisplayTest,
  /** After "bpmn/properties/". */
  help: HelpTextName | null,
  loadForms: LoadForms<LastPart<Id>>,
  icons?: {
    /**
     * In the table this is set only together with a fragment. A fragment can stand without it
     * where the text is no expression, as for a text annotation.
     */
    takesExpression?: boolean;
    /** Opens this part of the element in a tab. */
    fragment?: string;
    /** Any other icon. */
    Icon?: ComponentType<PaneProps>;
    /** The content links to the help text instead. */
    hidesHelp?: boolean;
  },
];

/**
 * Cuts off everything up to the last slash by calling itself on the rest:
 * "properties/PropertiesUserTask" gives "PropertiesUserTask", while "properties_process" has no
 * slash and stays whole. A plain string also comes out as string.
 */
type LastPart<Id extends string> = Id extends `${string}/${infer Rest}` ? LastPart<Rest> : Id;
/**
 * The imported module must export an object named forms with an entry under the pane's name. It
 * may hold further entries, which is why many rows can share one module.
 */
type LoadForms<Name extends string> = () => Promise<{ forms: Record<Name, PaneForm> }>;

/**
 * Each loader wraps its import in a function, so that building the table loads none of the forms.
 * Rows may share a loader, since importing the same module again gives the same instance. The path
 * must stay a literal, because the compiler takes the form names from it.
 */
const basics = () => import('./basics');
const processes = () => import('./processes');
const customProperties = () => import('./customProperties');
const customPropertyTexts = () => import('./customPropertyTexts');
const information = () => import('./information');
const formFields = () => import('./formFields');
const userTasks = () => import('./userTasks');
const serviceTasks = () => import('./serviceTasks');
const otherTasks = () => import('./otherTasks');
const messagesAndSignals = () => import('./messagesAndSignals');
const errorsAndEscalations = () => import('./errorsAndEscalations');
const channelsAndLinks = () => import('./channelsAndLinks');
const timers = () => import('./timers');
const conditions = () => import('./conditions');
const gateways = () => import('./gateways');

/**
 * Receives the number of selected elements, so panes with this test belong to the diagram as a
 * whole.
 */
const isNone = (count: number) => count === 0;
/**
 * A single pool is enough, but without pools there must be at least two processes. A diagram with
 * one process and no pool therefore gets no list of processes.
 */
const hasSeveralProcesses = ({ elements }: BpmnDocumentModel) =>
  elements.getByType(Kind.Participant).length > 0 || elements.getByType(Kind.Process).length > 1;
/**
 * Follows the two sources from which the Process form takes its process: the shown process when
 * nothing is selected, or the selected pool. The form asserts that it finds one, so a change here
 * has to fit the form as well. Comparing the type again inside the second test lets the compiler
 * accept collapsed, which not every element has.
 */
const isProcessShown = forAny(
  forSelection(isNone, ({ elements }) => elements.findShownProcess() !== null),
  forOne(Kind.Participant, (element) => element.type === Kind.Participant && !element.collapsed),
);
/**
 * Makes a test for one loop type. An element has a single loopCharacteristics value, so at most
 * one of the three loop panes shows for it.
 */
const hasLoop = (type: MultiInstanceType) => (element: BpmnElement) => element.loopCharacteristics === type;
/**
 * True if the list of properties, the entry or its text is missing, and also for a text of blanks,
 * since "  " is trimmed to an empty string. The type selection in serviceTasks trims the same
 * property, so both agree on what counts as no custom type.
 */
const hasNoCustomType = ({ customProperties }: BpmnElement) =>
  !customProperties?.find(({ name }) => name === 'quarrow.externalTask.customType')?.value.trim();
/** Another extension may bring one. */
const hasNoEditorOfItsOwn: Parameters<typeof forOne>[1] = (_element, { panes }) => !panes.alreadyRegistered('CustomServiceTaskEditorPane');

/** In the order in which they stand below each other. */
export const paneTable = withForms([
  paneOf('UntypedTask', information, { hidesHelp: true }),
  ['properties/PropertiesUntypedTaskBreakpoint', 'Breakpoint', forOne(Kind.UntypedTask), 'untyped_task_breakpoint', otherTasks],
  paneOf('ManualTask', information),
  [
    'properties/PropertiesManualTaskRequiresConfirmation',
    'Requires Confirmation',
    forOne(Kind.ManualTask),
    'manual_task_requires_confirmation',
    otherTasks,
  ],
  paneOf('UserTask', userTasks, { hidesHelp: true }),
  ['properties/PropertiesUserTaskFormDisplay', 'Form Display', forOne(Kind.UserTask), 'user_task_form_display', userTasks],
  [
    'properties/PropertiesUserTaskFormFields',
    'Form Fields',
    forOne(Kind.UserTask),
    'user_task_form_fields',
    formFields,
    { Icon: AddFormFieldButton },
  ],
  [
    'properties/PropertiesUserTaskAssignees',
    'Assigned Users',
    forOne(Kind.UserTask),
    'user_task_assignees_display',
    userTasks,
    { takesExpression: true, fragment: 'bpmn.user-task-assignees' },
  ],
  paneOf('ReceiveTask', messagesAndSignals),
  triggerConditionOf('ReceiveTask', 'message'),
  paneOf('SendTask', messagesAndSignals),
  ['properties/PropertiesSendTaskRetrySettings', 'Retry Settings', () => false, 'send_task', otherTasks],
  paneOf('MessageBoundaryEvent', messagesAndSignals),
  paneOf('MessageStartEvent', messagesAndSignals),
  paneOf('MessageEndEvent', messagesAndSignals),
  paneOf('MessageIntermediateThrowEvent', messagesAndSignals),
  paneOf('MessageIntermediateCatchEvent', messagesAndSignals),
  paneOf('CompensationEndEvent', information),
  paneOf('CancelEndEvent', information),
  paneOf('CancelBoundaryEvent', information),
  ['properties/PropertiesTerminationEndEvent', 'Terminate End Event', forOne(Kind.TerminateEndEvent), 'terminate_end_event', information],
  paneOf('CompensationIntermediateThrowEvent', information),
  paneOf('CompensationBoundaryEvent', information),
  paneOf('CompensationStartEvent', information),
  paneOf('SignalBoundaryEvent', messagesAndSignals),
  paneOf('SignalStartEvent', messagesAndSignals),
  paneOf('SignalEndEvent', messagesAndSignals),
  paneOf('SignalIntermediateThrowEvent', messagesAndSignals),
  paneOf('SignalIntermediateCatchEvent', messagesAndSignals),
  paneOf('ErrorEndEvent', errorsAndEscalations),
  paneOf('ErrorBoundaryEvent', errorsAndEscalations),
  paneOf('ErrorStartEvent', errorsAndEscalations),
  paneOf('ParallelGateway', gateways),
  paneOf('EndEvent', information),
  paneOf('StartEvent', information),
  paneOf('IntermediateEvent', information),
  paneOf('ExclusiveGateway', gateways),
  paneOf('TimerStartEvent', timers),
  paneOf('BoundaryEvent', information),
  paneOf('ConditionalFlow', conditions, { takesExpression: true, fragment: 'bpmn.sequence-flow.condition' }),
  paneOf('DefaultFlow', information),
  paneOf('MessageFlow', information),
  paneOf('SequenceFlow', information),
  paneOf('TimerBoundaryEvent', timers),
  paneOf('TimerIntermediateEvent', timers),
  [
    'properties/PropertiesLinkIntermediateThrowEvent',
    'Link Intermediate Throw Event',
    forOne(Kind.LinkIntermediateThrowEvent),
    'link_intermediate-throw_event',
    channelsAndLinks,
  ],
  [
    'properties/PropertiesLinkIntermediateCatchEvent',
    'Link Intermediate Catch Event',
    forOne(Kind.LinkIntermediateCatchEvent),
    'link_intermediate-catch_event',
    channelsAndLinks,
  ],
  paneOf('ScriptTask', serviceTasks, { takesExpression: true, fragment: 'bpmn.script' }),
  paneOf('CallActivity', otherTasks),
  paneOf('ConditionalStartEvent', conditions),
  paneOf('ConditionalBoundaryEvent', conditions),
  paneOf('ConditionalIntermediateCatchEvent', conditions),
  paneOf('EscalationBoundaryEvent', errorsAndEscalations),
  paneOf('EscalationStartEvent', errorsAndEscalations),
  paneOf('EscalationIntermediateThrowEvent', errorsAndEscalations),
  paneOf('EscalationEndEvent', errorsAndEscalations),
  paneOf('TextAnnotation', information, { fragment: 'bpmn.text' }),
  paneOf('DataObject', information),
  [
    'properties/PropertiesInitialValueDataObject',
    'Initial Value',
    forOne(Kind.DataObject),
    'data_object_initial_value',
    customPropertyTexts,
    { fragment: 'bpmn.dataObject.initialValue' },
  ],
  paneOf('DataInputAssociation', information),
  paneOf('DataOutputAssociation', information),
  [
    'properties/PropertiesDataOutputAssociationDataSource',
    'Data Source',
    forOne(Kind.DataOutputAssociation),
    'data_output_association_data_source',
    customPropertyTexts,
    { takesExpression: true, fragment: 'bpmn.data-source' },
  ],
  ['properties/PropertiesServiceTask', 'Service Task', forOne(serviceTaskKinds), 'service_task', serviceTasks],
  [
    'properties/PropertiesExternalTask',
    'External Service Task',
    forOne(Kind.ExternalServiceTask, hasNoCustomType),
    'external_service_task',
    serviceTasks,
  ],
  [
    'properties/PropertiesCustomServiceTask',
    'Service Task Type',
    forOne(Kind.ServiceTask, hasNoEditorOfItsOwn),
    'custom_service_task',
    serviceTasks,
  ],
  ['properties/PropertiesHttpTask', 'HTTP Service Task', forOne(Kind.HttpServiceTask, hasNoEditorOfItsOwn), 'service_task', serviceTasks],
  paneOf('Transaction', information),
  paneOf('BusinessRuleTask', serviceTasks),
  paneOf('Subprocess', information),
  paneOf('EventSubprocess', information),
  paneOf('ComplexGateway', gateways),
  paneOf('InclusiveGateway', gateways),
  paneOf('EventBasedGateway', gateways),
  paneOf('DataStore', information),
  paneOf('Group', information),
  triggerConditionOf('MessageBoundaryEvent', 'message'),
  triggerConditionOf('MessageStartEvent', 'message'),
  triggerConditionOf('MessageIntermediateCatchEvent', 'message'),
  triggerConditionOf('SignalBoundaryEvent', 'signal'),
  triggerConditionOf('SignalStartEvent', 'signal'),
  triggerConditionOf('SignalIntermediateCatchEvent', 'signal'),
  ['properties/MessageChannel', 'Message Channel', forOne(messageKinds), 'message_channel', channelsAndLinks],
  ['properties/SignalChannel', 'Signal Channel', forOne(signalKinds), 'signal_channel', channelsAndLinks],
  [
    'properties/DefaultCustomStartToken',
    'Default Custom Start Token',
    forOne(startTokenKinds),
    'default_custom_start_token',
    customPropertyTexts,
    { fragment: 'bpmn.start-event.default-custom-start-token' },
  ],
  [
    'properties/DataContract',
    'Data Contract',
    forOne(dataContractKinds),
    'data_contract',
    customPropertyTexts,
    { takesExpression: true, fragment: 'bpmn.data-contract' },
  ],
  [
    'properties/PropertiesExamplePayload',
    'Example Payload',
    forOne(examplePayloadKinds),
    'example_payload',
    customPropertyTexts,
    { fragment: 'bpmn.general.example-payload' },
  ],
  [
    'properties/PropertiesExampleResult',
    'Example Result',
    forOne([Kind.ExternalServiceTask, Kind.BusinessRuleTask], hasNoCustomType),
    'example_result',
    customPropertyTexts,
    { fragment: 'bpmn.general.example-result' },
  ],
  ['properties/PropertiesLoop', 'Loop Configuration', forOne(activityKinds, hasLoop(MultiInstanceType.Loop)), 'loop', customPropertyTexts],
  [
    'properties/PropertiesSequentialMultiInstance',
    'Sequential Multi Instance',
    forOne(activityKinds, hasLoop(MultiInstanceType.Sequential)),
    'sequential-multi-instance',
    customPropertyTexts,
  ],
  [
    'properties/PropertiesParallelMultiInstance',
    'Parallel Multi Instance',
    forOne(activityKinds, hasLoop(MultiInstanceType.Parallel)),
    'parallel-multi-instance',
    information,
  ],
  ['properties/PropertiesDefinition', 'Definition', forSelection(isNone), 'definition', processes],
  ['properties/PropertiesProcesses', 'Processes', forSelection(isNone, hasSeveralProcesses), 'process', processes],
  ['properties_process', 'Process', isProcessShown, 'process', processes],
  ['selected_elements', 'Selected Elements', forSelection((count) => count > 1), null, basics],
  ['properties_basic', 'Basic Properties', forSelection((count) => count === 1), 'basic', basics],
  ['properties/CorrelationMetadata', 'Correlation Metadata', forOne(correlationKinds), 'correlation_metadata_portal', customPropertyTexts],
  [
    'properties/PreScript',
    'Pre Script',
    forOne(preScriptKinds),
    'pre_script',
    customPropertyTexts,
    { takesExpression: true, fragment: 'bpmn.pre-script' },
  ],
  [
    'properties/PostScript',
    'Post Script',
    forOne(postScriptKinds),
    'post_script',
    customPropertyTexts,
    { takesExpression: true, fragment: 'bpmn.post-script' },
  ],
  ['PropertiesCustomAttributes', 'Custom properties', forSelection((count) => count === 1), 'custom_attributes', customProperties],
]);

/** Lets the compiler look for the form of each pane. */
function withForms<const Ids extends string[]>(panes: { [Index in keyof Ids]: PropertyPane<Ids[Index]> }): PropertyPane[] {
  // Returns the rows unchanged; the work lies in the signature. It infers the literal id of each
  // row and checks the row against PropertyPane for that id, so a row with the id
  // "properties/DataContract" compiles only if its module has a form named DataContract. The
  // result is widened to plain PropertyPane for the code that reads the table.
  return panes;
}

/** "UserTask" → "user_task" */
type HelpTextOf<Name extends string> = Name extends `${infer First}${infer Rest}`
  ? `${Lowercase<First>}${Rest extends Uncapitalize<Rest> ? '' : '_'}${HelpTextOf<Rest>}`
  : '';

/** The pane that bears the name of its kind, as its help text does. */
function paneOf<Name extends keyof typeof Kind>(
  kind: Name & (HelpTextOf<Name> extends HelpTextName ? Name : never),
  loadForms: PropertyPane<`properties/Properties${Name}`>[4],
  icons?: PropertyPane[5],
): PropertyPane<`properties/Properties${Name}`> {
  // Puts a space at each step from a small to a capital letter. Both parts of the pattern only
  // look around, so no letter is lost: "MessageStartEvent" becomes "Message Start Event".
  const title = kind.replace(/(?<=[a-z])(?=[A-Z])/g, ' ');
  // Turns "Message Start Event" into "message_start_event". The compiler can't follow the string
  // calls, hence the cast; the parameter type has already checked the name through HelpTextOf, so
  // the two derivations must stay in step. A kind whose help text is spelled differently, such as
  // "link_intermediate-throw_event", needs a row of its own in the table.
  const help = title.toLowerCase().replaceAll(' ', '_') as HelpTextName;
  // The kind serves three times: in the id, and so in the form's name, as the title and as the
  // element kind to test for.
  return [`properties/Properties${kind}`, title, forOne(Kind[kind]), help, loadForms, icons];
}

/**
 * The row is returned with a plain string as its id, so withForms can't check the form's name
 * here. For each kind passed in, customPropertyTexts needs a form with the matching name.
 */
function triggerConditionOf(kind: keyof typeof Kind, event: 'message' | 'signal'): PropertyPane {
  // "ReceiveTask" leads to the form PropertiesReceiveTaskTriggerCondition.
  const id = `properties/Properties${kind}TriggerCondition`;
  // The event only picks the help text, for example "signal_event_trigger_condition"; title and
  // module are the same for all kinds.
  return [id, 'Trigger Condition', forOne(Kind[kind]), `${event}_event_trigger_condition`, customPropertyTexts];
}
