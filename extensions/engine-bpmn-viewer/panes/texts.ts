/*
 * Finds the longer texts of a selected element by their display names. Each entry is a small
 * reader that takes the text from the flow node, from a custom property or from the record's own
 * model, and readText runs the one asked for. Callers get a string in every case where the reader
 * returns, empty if there is no such text.
 */
import { getCustomProperty } from '../../../engine-client/process-model/parser/convertedElement';
import type { FlowNodeFields } from '../../engine-core/shared/panes/FlowNodeFields';
import type { SelectedElementRecord } from '../document/SelectedElementRecord';

/**
 * The flow node is partial because readText passes an empty object for other elements; a reader
 * must cope with each field being absent.
 */
type Read = (flowNode: Partial<FlowNodeFields>, element: SelectedElementRecord) => string | undefined;

/** The longer texts of an element, by the names that stand above them. */
const texts = {
  'Assigned Users': ({ assignedUsersConfig }) => assignedUsersConfig,
  Body: (_, element) => getProperty(element, 'quarrow.paramBody'),
  'Break Condition': ({ loopInstanceBreakCondition }) => loopInstanceBreakCondition,
  'Call Activity Payload': ({ payload }) => payload,
  // One name for two kinds of element: a sequence flow has its condition in an expression, an
  // event in its definition.
  Condition: ({ conditionalEventDefinition }, element) =>
    element.type === 'SequenceFlow' ? element.sequenceFlowModel?.conditionExpression?.expression : conditionalEventDefinition?.condition,
  'Data Contract': ({ dataContract }) => dataContract,
  'Data Source': (_, element) => (element.type === 'DataOutputAssociation' ? element.associationModel?.dataSource : undefined),
  'Default Custom Start Token': (_, element) => getProperty(element, 'quarrow.defaultCustomStartToken'),
  'Form Fields': ({ formFields = [] }) => JSON.stringify(formFields, null, 2),
  'Initial Value': (_, element) => (element.type === 'DataObjectReference' ? element.dataObjectReferenceModel?.initialValue : undefined),
  'Message Event Payload': ({ inputValues }) => inputValues,
  // Reads the same field as the send task and call activity payloads; the entries differ only in
  // name.
  Payload: ({ payload }) => payload,
  'Post Script': ({ postScript }) => postScript,
  'Pre Script': ({ preScript }) => preScript,
  Script: ({ script }) => script,
  'SendTask Payload': ({ payload }) => payload,
  'Signal Event Payload': ({ inputValues }) => inputValues,
} satisfies Record<string, Read>;

export type TextName = keyof typeof texts;

export function readText(element: SelectedElementRecord, name: TextName): string {
  const read: Read | undefined = texts[name]; // the name may come from an address
  // The empty object keeps the destructuring in the readers from failing on elements without a
  // flow node model. 'Form Fields' then still yields '[]' through its default, not an empty
  // string.
  return read?.((element.type === 'FlowNode' && element.flowNodeModel) || {}, element) ?? '';
}

const getProperty = (element: SelectedElementRecord, name: string): string | undefined =>
  element.type === 'FlowNode' && element.flowNodeModel ? getCustomProperty(element.flowNodeModel, name) : undefined;
