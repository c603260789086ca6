/*
 * Lists which texts of a diagram element can be opened as fragments, and how each is read and
 * written. Every entry joins the naming data of a tab with a TextAccess, which one of four small
 * factories builds according to where the model keeps the text: a custom property, an element
 * property, one name within a grouped property, or a form field. The accessors hold no state, but
 * get the elements and an ID with each call. Registration and tab naming both work from this
 * table.
 */
import type { BpmnDocumentModel } from '../../document/BpmnDocumentModel';
import type { ElementKindPattern } from '../../shared/elements/assertElementKind';
import { BpmnElementKind as Kind } from '../../shared/elements/BpmnElementKind';
import type { BpmnFormField } from '../../shared/elements/BpmnFormField';
import { getCustomProperty } from '../shared/getCustomProperty';

/**
 * A tuple, so the position carries the meaning: registration and getHeading destructure it with
 * gaps, and a new member belongs at the end or those gaps must be changed, too.
 */
export type FragmentType = [
  documentType: string,
  rendererKey: string,
  /** Stands in front of the element's name. */
  title: string,
  text: TextAccess,
  options?: {
    /** With another type, the element has no such text. */
    kind?: ElementKindPattern;
    /** By default a script. */
    language?: 'json' | 'plaintext';
    /** What the URI has after "fragment+", when it is not the document type. */
    uriType?: string;
    /** Of a form field, whose id stands in the URI, too. */
    isFormField?: boolean;
    /** Also knows the data object that is written. */
    isDataSource?: boolean;
  },
];

/** One text of an element. */
interface TextAccess {
  /**
   * Gives undefined where the element holds no such text. The last argument matters to form fields
   * alone; the other accessors ignore it.
   */
  read(elements: Elements, elementId: string, formFieldId?: string): string | undefined;
  write(elements: Elements, elementId: string, text: string, formFieldId?: string): void;
}

/**
 * Taken from the model by index, so the accessors follow its type without an import of their own.
 */
type Elements = BpmnDocumentModel['elements'];

/**
 * Reading needs the element itself, writing just its ID. The element must exist when read is
 * called, since the result of getById is passed on without a check.
 */
const customProperty = (name: string): TextAccess => ({
  read: (elements, id) => getCustomProperty(elements.getById(id)!, name),
  write: (elements, id, text) => elements.setCustomProperty(id, name, text),
});

/**
 * The same name serves both directions, e.g. 'script' is read from and written to 'script'.
 */
const property = (name: string): TextAccess => ({
  read: (elements, id) => elements.getElementPropertyValue(id, name),
  write: (elements, id, text) => elements.setElementProperty(id, name, text),
});

/** One of several values that are written together. */
const field = (name: string, group: string, writtenGroup = group): TextAccess => ({
  // The group may be absent, in which case the optional chaining gives undefined instead of
  // throwing.
  read: (elements, id) => elements.getElementPropertyValue<Record<string, string>>(id, group)?.[name],
  // The model may name the group differently for writing: field('body', 'httpServiceTask',
  // 'httpTask') reads `body` from 'httpServiceTask', but sets 'httpTask' to { body: text }. With
  // two arguments, as for 'callActivity', both names are equal. The object passed holds just the
  // one edited name.
  write: (elements, id, text) => elements.setElementProperty(id, writtenGroup, { [name]: text }),
});

/**
 * The getter decides what is shown, yet writing goes to defaultValue in either case. A paragraph
 * with an empty defaultValue and the label 'Hello' reads as 'Hello'; once 'Hi' is typed, that is
 * stored as defaultValue and wins over the label from then on.
 */
const formField = (getText: (formField: BpmnFormField) => string | undefined): TextAccess => ({
  read(elements, id, formFieldId) {
    const formFields = elements.getElementPropertyValue<BpmnFormField[]>(id, 'formFields');
    // An element without form fields and an ID that matches none both end in undefined, so read
    // does not throw for a field that has been removed.
    const found = formFields?.find((other) => other.id === formFieldId);
    return found && getText(found);
  },
  // Unlike read, this relies on a form field ID being given; the assertion merely quiets the type
  // checker.
  write: (elements, id, text, formFieldId) => elements.setUserTaskFormFieldProperty(id, formFieldId!, { defaultValue: text }),
});

/**
 * `as const` keeps the literal type 'json', which the options demand; a plain object would widen
 * it to string. It is shared between entries and spread where one needs a further option.
 */
const json = { language: 'json' } as const;

/** The texts of an element that can be edited in a tab of their own. Document types and keys stand in stored layouts. */
export const fragmentTypes: FragmentType[] = [
  ['bpmn.script', 'BpmnScriptRenderer', 'Script for', property('script'), { kind: Kind.ScriptTask }],
  ['bpmn.text', 'BpmnTextRenderer', 'Text for', property('textAnnotation'), { language: 'plaintext' }],
  ['bpmn.data-source', 'BpmnDataSourceRenderer', 'Data Source for', customProperty('dataSource'), { isDataSource: true }],
  [
    'bpmn.http-service-task.body',
    'BpmnHttpServiceTaskBodyRenderer',
    'Text for',
    field('body', 'httpServiceTask', 'httpTask'),
    { kind: Kind.HttpServiceTask },
  ],
  [
    'bpmn.external-service-task.payload',
    'BpmnExternalServiceTaskPayloadRenderer',
    'Payload for',
    field('payload', 'externalServiceTask', 'externalTask'),
    { kind: Kind.ExternalServiceTask },
  ],
  [
    'bpmn.general.example-payload',
    'BpmnExamplePayloadFragmentRenderer',
    'Example Payload for',
    customProperty('quarrow.examplePayload'),
    json,
  ],
  [
    'bpmn.general.example-result',
    'BpmnExampleResultFragmentRenderer',
    'Example Result for',
    customProperty('quarrow.externalTask.exampleResult'),
    json,
  ],
  [
    'bpmn.call-activity.payload',
    'BpmnCallActivityPayloadRenderer',
    'Payload for',
    field('payload', 'callActivity'),
    { kind: Kind.CallActivity },
  ],
  ['bpmn.send-task.payload', 'BpmnSendTaskPayloadRenderer', 'Payload for', customProperty('payload')],
  ['bpmn.sequence-flow.condition', 'BpmnSequenceFlowConditionRenderer', 'Condition for', property('condition')],
  [
    'bpmn.conditional-event',
    'BpmnConditionalEventRenderer',
    'Condition for',
    field('condition', 'conditionalEvent'),
    { kind: '*/Conditional' },
  ],
  [
    'bpmn.messsage-and-signal-event.payload',
    'BpmnMessageAndSignalEventPayloadRenderer',
    'Payload for',
    customProperty('inputValues'),
    { uriType: 'bpmn.(message|signal)-event.payload' },
  ],
  [
    'bpmn.dataContract',
    'BpmnDataContractFragmentRenderer',
    'Data Contract for',
    customProperty('engine.dataContract'),
    { ...json, uriType: 'bpmn.data-contract' },
  ],
  [
    'bpmn.dataObject.initialValue',
    'BpmnDataObjectInitialValueFragmentRenderer',
    'Initial Value for Data Object',
    customProperty('engine.initialValue'),
    json,
  ],
  [
    'bpmn.pre-script.payload',
    'BpmnPreScriptRenderer',
    'Pre Script for',
    customProperty('engine.runPreScript'),
    { uriType: 'bpmn.pre-script' },
  ],
  [
    'bpmn.loop-break-condition.payload',
    'BpmnLoopBreakConditionFragmentRenderer',
    'Loop Break Condition for',
    customProperty('engine.setLoopBreakCondition'),
    { uriType: 'bpmn.loop-break-condition' },
  ],
  ['bpmn.user-task-assignees', 'BpmnUserTaskAssigneesRenderer', 'Assignees for User Task', customProperty('engine.assignUserIds')],
  [
    'bpmn.post-script.payload',
    'BpmnPostScriptRenderer',
    'Post Script for',
    customProperty('engine.runPostScript'),
    { uriType: 'bpmn.post-script' },
  ],
  [
    'bpmn.start-event.default-custom-start-token',
    'BpmnDefaultCustomStartTokenRenderer',
    'Default Custom Start Token for',
    customProperty('quarrow.defaultCustomStartToken'),
    json,
  ],
  [
    'bpmn.user-task.form-field.paragraph',
    'BpmnUserTaskFormFieldParagraphFragmentRenderer',
    'Paragraph FormField',
    formField(({ defaultValue, label }) => defaultValue || label),
    { isFormField: true },
  ],
  [
    'bpmn.user-task.form-field.textarea',
    'BpmnUserTaskFormFieldTextareaFragmentRenderer',
    'Textarea FormField',
    formField(({ defaultValue }) => defaultValue),
    { isFormField: true },
  ],
  [
    'bpmn.business-rule-task.payload',
    'BpmnBusinessRuleTaskPayloadRenderer',
    'Payload for',
    field('payload', 'businessRuleTask', 'businessRule'),
    { kind: Kind.BusinessRuleTask },
  ],
];
