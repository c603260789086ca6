/*
 * Packs a text of an element or of a process instance into the form in which it can be opened as a
 * fragment. The text itself is read by name in texts.ts, and this code adds the fragment's type,
 * its id and the data that says where the text belongs.
 */
import type { ProcessInstance } from '../../../../engine-client/records/ProcessInstance';
import type { OpenableText } from '../../../engine-core/shared/panes/TextBlock';
import { FLOW_NODE_INSTANCE_FRAGMENT_TYPE, PROCESS_INSTANCE_FRAGMENT_TYPE } from '../../documentTypes';
import { type ElementContext, type ElementTextName, type ProcessTextName, readElementText, readProcessText } from './texts';

interface TextOptions {
  /** What the text belongs to, when that is not the execution itself. */
  ownerId?: string;
  /** Otherwise made of the owner and the name of the property. */
  fragmentId?: string;
  dataTest?: string;
}

export function describeText(context: ElementContext, propertyName: ElementTextName, options: TextOptions = {}): OpenableText {
  const { record, instance, value } = context;
  // An owner given by the caller wins, then the flow node instance, then whatever wrote the data
  // object's value. Owner 'a1' and the text 'Result' make the fragment id 'a1-Result', unless the
  // options bring their own.
  const { ownerId = instance?.flowNodeInstanceId ?? value?.flowNodeInstanceId, dataTest } = options;
  const { text, language } = readElementText(context, propertyName);
  return {
    text,
    language,
    type: FLOW_NODE_INSTANCE_FRAGMENT_TYPE,
    fragmentId: options.fragmentId ?? `${ownerId}-${propertyName}`,
    additionalData: {
      ...(ownerId && { flowNodeInstanceId: ownerId }),
      flowNodeId: record.id,
      flowNodeName: record.name || record.id,
      propertyName,
      scriptLanguage: language,
    },
    dataTest,
  };
}

/**
 * The property name selects the text, while name only goes into the fragment id.
 */
export function describeProcessText(processInstance: ProcessInstance, propertyName: ProcessTextName, name: string): OpenableText {
  const { processInstanceId, processModelId, processModelName = '' } = processInstance;
  return {
    text: readProcessText(processInstance, propertyName),
    language: 'json',
    type: PROCESS_INSTANCE_FRAGMENT_TYPE,
    fragmentId: `${processInstanceId}-${name}`,
    additionalData: { processInstanceId, processModelId, processModelName, propertyName },
  };
}
