/*
 * Finds the longer texts of elements and process instances by their labels and turns them into
 * strings. For an element, the label selects a language and a reader, the context is completed
 * with the flow node's definition, and what the reader returns goes through toText. Texts of a
 * process instance go straight to toJson. Both ways share one cache of written objects, so a
 * record has to be replaced, not changed in place, for a new text to appear.
 */
import type { DataObjectInstance } from '../../../../engine-client/records/DataObjectInstance';
import type { FlowNodeInstance } from '../../../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance } from '../../../../engine-client/records/ProcessInstance';
import type { FlowNodeFields } from '../../../engine-core/shared/panes/FlowNodeFields';
import type { EngineDebuggerDocumentModel } from '../../document/EngineDebuggerDocumentModel';
import type { DebuggerSelectionRecord } from '../../engineAdapter/DebuggerSelectionRecord';
import { buildExpressionScope } from '../../inspector/expression-runner/buildExpressionScope';
import { findCreatingFlowNodeInstance, findFlowNode } from './instanceLookups';

/** What the texts of an element are read from. */
export interface ElementContext {
  model: EngineDebuggerDocumentModel;
  record: DebuggerSelectionRecord;
  /** Of a flow node. */
  instance?: FlowNodeInstance;
  /** Of a data object. */
  value?: DataObjectInstance;
}

/**
 * Element and instance are always present here, if only as empty objects, so that a reader can ask
 * for their fields without checking first.
 */
interface Source extends Omit<ElementContext, 'instance'> {
  /** The flow node as the deployed diagram defines it. */
  element: Partial<FlowNodeFields>;
  instance: Partial<FlowNodeInstance>;
}

/**
 * A reader may return a value of any kind. Null and undefined both end as an empty text, which is
 * why the row for Value writes a null itself: a data object that holds null shows 'null', one
 * without a value shows nothing.
 */
type Row = [language: 'javascript' | 'json', read: (source: Source) => unknown];

/** The longer texts of an element and of its executions, by the names that stand above them. */
const elementTexts = {
  'Assigned Users (Definition)': ['javascript', ({ element }) => element.assignedUsersConfig],
  'Assigned Users (Evaluated)': ['json', ({ instance }) => instance.userTaskConfig?.assignedUserIds],
  'Body (Definition)': ['javascript', ({ element }) => getParameter(element, 'Body')],
  'Body (Evaluated)': ['javascript', ({ instance }) => instance.httpServiceTaskData?.body],
  'Break Condition': ['javascript', ({ element }) => element.loopInstanceBreakCondition],
  'Call Activity Payload': ['javascript', ({ element }) => element.payload],
  Condition: ['javascript', readCondition],
  'Data Contract': ['javascript', ({ element }) => element.dataContract],
  'Data Source': ['javascript', ({ record }) => (record.type === 'DataOutputAssociation' ? record.associationModel?.dataSource : null)],
  'Data Source Expression': ['javascript', readDataSource],
  'End Token': ['json', ({ instance }) => toJson(instance.endToken)],
  Error: ['json', ({ instance }) => instance.error],
  'Error Details:': ['json', ({ instance }) => getWorkerData(instance)?.error?.additionalInformation],
  'Form Fields (Definition)': ['javascript', ({ element }) => (element.formFields?.length ? element.formFields : null)],
  'Form Fields (Evaluated)': ['json', ({ instance }) => instance.userTaskConfig?.formFields],
  'Initial Value': ['json', ({ record }) => (record.type === 'DataObject' ? record.dataObjectModel?.initialValue : null)],
  'Message Event Payload': ['javascript', ({ element }) => element.inputValues],
  'Multi Instance End Token': ['json', ({ instance }) => toJson(instance.multiInstanceEndToken)],
  'Multi Instance Start Token': ['json', ({ instance }) => toJson(instance.multiInstanceStartToken)],
  'Payload (Definition)': ['javascript', ({ element }) => element.payload],
  'Payload (Evaluated)': ['json', ({ instance }) => getWorkerData(instance)?.payload],
  'Post Script': ['javascript', ({ element }) => element.postScript],
  'Pre Script': ['javascript', ({ element }) => element.preScript],
  Result: ['json', ({ instance }) => getWorkerData(instance)?.result],
  'Script Body': ['javascript', ({ element }) => element.script],
  'SendTask Payload': ['javascript', ({ element }) => element.payload],
  'Signal Event Payload': ['javascript', ({ element }) => element.inputValues],
  'Start Token': ['json', ({ instance }) => toJson(instance.startToken)],
  'Test Expression Payload': ['json', readExpressionScope],
  Value: ['json', ({ value }) => (value?.value === null ? 'null' : value?.value)],
} satisfies Record<string, Row>;

/**
 * The table is checked with satisfies and not annotated, so its keys stay literal and a label that
 * isn't in it fails to compile.
 */
export type ElementTextName = keyof typeof elementTexts;

/** A text stays as it is, other values are written as JSON. Empty when there is none. */
export function readElementText(context: ElementContext, name: ElementTextName): { text: string; language: Row[0] } {
  const { record, instance = {} } = context;
  // For a record of another type, or a flow node without a model, the definition is empty and the
  // readers that use it find undefined.
  const element = (record.type === 'FlowNode' && record.flowNodeModel) || {};
  const [language, read]: Row = elementTexts[name];
  // The context is spread first, so that the completed instance replaces one that is undefined.
  return { text: toText(read({ ...context, element, instance })), language };
}

/** The longer texts of a process instance, by their names. */
const processTexts = {
  'Correlation Metadata': ({ correlation }) => correlation?.metadata,
  'End Token': ({ endToken }) => endToken,
  Error: ({ error }) => error,
  'Process Instance Metadata': ({ metadata }) => metadata,
  'Start Token': ({ startToken }) => startToken,
} satisfies Record<string, (processInstance: ProcessInstance) => unknown>;

export type ProcessTextName = keyof typeof processTexts;

/**
 * Without toText in between, a string gets quotes and null is written as null. Undefined gives an
 * empty text.
 */
export const readProcessText = (processInstance: ProcessInstance, name: ProcessTextName): string =>
  toJson(processTexts[name](processInstance));

/** Of the request that an HTTP task sends. */
export const getParameter = ({ extensionElements }: Partial<FlowNodeFields>, name: string): string | undefined =>
  extensionElements?.camundaExtensionProperties.find((property) => property.name === `quarrow.param${name}`)?.value;

/** Of a task that an external worker does. */
export const getWorkerData = ({ businessRuleTaskData, externalTaskData }: Partial<FlowNodeInstance>) =>
  businessRuleTaskData ?? externalTaskData;

/**
 * A sequence flow carries its condition on its own model, and the element is empty for it. A flow
 * node can only have one through its conditional event definition.
 */
function readCondition({ element, record }: Source) {
  if (record.type === 'SequenceFlow') return record.sequenceFlowModel?.conditionExpression?.expression;
  return element.conditionalEventDefinition?.condition;
}

/** By which the value of a data object was written. */
function readDataSource({ model, value }: Source) {
  // Goes from the value to the instance that wrote it, from there to the flow node in the diagram,
  // and then to the output association that targets this data object. A value without a known
  // writer, such as an initial one, ends as undefined and so as an empty text.
  const writer = value && findCreatingFlowNodeInstance(model, value);
  const flowNode: Partial<FlowNodeFields> | undefined = writer && findFlowNode(model, writer.flowNodeId);
  return flowNode?.dataOutputAssociations?.find(({ targetRef }) => targetRef === value?.dataObjectId)?.dataSource;
}

/**
 * The cast changes only the type: without an instance in the context, an empty object is passed
 * on.
 */
function readExpressionScope({ model, record, instance }: Source) {
  return record.type === 'FlowNode' ? buildExpressionScope(model, record, instance as FlowNodeInstance) : null;
}

/**
 * Null is made undefined first, because JSON.stringify would write it as 'null'. So 'abc' stays
 * abc without quotes, 5 becomes '5' and null becomes ''.
 */
const toText = (value: unknown): string => (typeof value === 'string' ? value : toJson(value ?? undefined));

/**
 * Keyed weakly by the object itself, so a text can be collected together with its record.
 */
const writtenTexts = new WeakMap<object, string>();

/** Empty when there is no value. Records never change, and panes are drawn with every move of the diagram: each is written once. */
export function toJson(value: unknown): string {
  // Primitives can't be keys of a WeakMap and are written anew each time. Null needs its own test
  // because its typeof is 'object', and JSON.stringify returns undefined for undefined, hence the
  // fallback.
  if (typeof value !== 'object' || !value) return JSON.stringify(value) ?? '';
  const text = writtenTexts.get(value) ?? JSON.stringify(value, null, 2);
  writtenTexts.set(value, text);
  return text;
}
