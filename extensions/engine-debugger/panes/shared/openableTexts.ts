import type { ProcessInstance } from '../../../../engine-client/records/ProcessInstance';
import type { EngineError } from '../../../../engine-client/records/queries';
import type { OpenableText } from '../../../engine-core/shared/panes/TextButtons';
import { FLOW_NODE_INSTANCE_FRAGMENT_TYPE, PROCESS_INSTANCE_FRAGMENT_TYPE } from '../../documentTypes';

/** The flow node, or other element, that a text belongs to. */
export interface TextOwner {
  flowNodeInstanceId?: string;
  /** Where the text comes from the diagram alone. */
  flowNodeId?: string;
  /** Or its id. */
  flowNodeName: string;
}

interface TextOptions {
  language?: OpenableText['language'];
  /** Otherwise made of the instance and the name of the property. */
  fragmentId?: string;
  dataTest?: string;
}

/** Of a flow node: a text stays as it is, other values are written as JSON. */
export function describeText(owner: TextOwner, propertyName: string, value: unknown, options: TextOptions = {}): OpenableText {
  const { language = 'json', fragmentId = `${owner.flowNodeInstanceId}-${propertyName}`, dataTest } = options;
  const text = typeof value === 'string' ? value : toJson(value);
  return {
    text,
    language,
    type: FLOW_NODE_INSTANCE_FRAGMENT_TYPE,
    fragmentId,
    additionalData: { ...owner, propertyName, value: text, scriptLanguage: language },
    dataTest,
  };
}

export function describeProcessText(processInstance: ProcessInstance, propertyName: string, value: unknown, name: string): OpenableText {
  const { processInstanceId, processModelId, processModelName = '' } = processInstance;
  const text = toJson(value);
  return {
    text,
    language: 'json',
    type: PROCESS_INSTANCE_FRAGMENT_TYPE,
    fragmentId: `${processInstanceId}-${name}`,
    additionalData: { processInstanceId, processModelId, processModelName, propertyName, value: text },
  };
}

const writtenTexts = new WeakMap<object, string>();

/** Empty when there is no value. Records never change, and panes are drawn with every move of the diagram: each is written once. */
export function toJson(value: unknown): string {
  if (typeof value !== 'object' || !value) return JSON.stringify(value) ?? '';
  const text = writtenTexts.get(value) ?? JSON.stringify(value instanceof Error ? toRecord(value) : value, null, 2);
  writtenTexts.set(value, text);
  return text;
}

/** Errors that came as texts are objects, whose message and stack JSON leaves out. */
const toRecord = ({ name, message, stack, ...others }: Error) => ({ name, message, ...others, stack });

/** What is worth reading of an error. */
export function summarizeError({ message, code, name, additionalInformation, stack }: EngineError, showsStack: boolean): string {
  const details = additionalInformation ?? {};
  return toJson({ message, code, name, additionalInformation: details, stack: showsStack ? stack : undefined });
}
