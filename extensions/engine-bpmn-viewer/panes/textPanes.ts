import { getCustomProperty } from '../../../engine-client/process-model/parser/convertedElement';
import { textPane } from './PaneForm';

/** Scripts, expressions and values that have a pane of their own. */
export const textPanes = {
  PreScript: textPane({
    suffix: 'pre-script',
    htmlName: 'flow-node-pre-script',
    propertyName: 'Pre Script',
    getValue: (_, { preScript }) => preScript,
  }),
  PostScript: textPane({
    suffix: 'post-script',
    htmlName: 'flow-node-post-script',
    propertyName: 'Post Script',
    getValue: (_, { postScript }) => postScript,
  }),
  DataContract: textPane({
    suffix: 'data-contract',
    htmlName: 'flow-node-data-Contract',
    propertyName: 'Data Contract',
    getValue: (_, { dataContract }) => dataContract,
  }),
  ScriptTask: textPane({ suffix: 'script-task-script', propertyName: 'Script', getValue: (_, { script }) => script }),
  ConditionalEventDefinition: textPane({
    suffix: 'condition',
    htmlName: 'conditional-event-condition-definition',
    propertyName: 'Condition',
    getValue: (_, { conditionalEventDefinition }) => conditionalEventDefinition?.condition,
    size: 'medium',
  }),
  SendTaskPayload: textPane({ suffix: 'send-task-payload', propertyName: 'SendTask Payload', getValue: (_, { payload }) => payload }),
  CallActivityPayload: textPane({
    suffix: 'call-activity-payload',
    propertyName: 'Call Activity Payload',
    getValue: (_, { payload }) => payload,
  }),
  MessageThrowEventPayload: textPane({
    suffix: 'message-throw-event-payload',
    propertyName: 'Message Event Payload',
    getValue: (_, { inputValues }) => inputValues,
    label: 'Payload',
  }),
  SignalThrowEventPayload: textPane({
    suffix: 'signal-throw-event-payload',
    propertyName: 'Signal Event Payload',
    getValue: (_, { inputValues }) => inputValues,
    label: 'Payload',
  }),
  UserTaskFormFields: textPane({
    suffix: 'form-fields',
    htmlName: 'user-task-form-fields',
    propertyName: 'Form Fields',
    getValue: (_, { formFields = [] }) => JSON.stringify(formFields, null, 2),
    size: 'medium',
  }),
  UserTaskAssignedUsers: textPane({
    suffix: 'assigned-users',
    htmlName: 'user-task-assigned-users',
    propertyName: 'Assigned Users',
    getValue: (_, { assignedUsersConfig }) => assignedUsersConfig,
    size: 'medium',
  }),
  DefaultCustomStartToken: textPane({
    suffix: 'default-custom-start-token',
    propertyName: 'Default Custom Start Token',
    getValue: (selected) =>
      selected.type === 'FlowNode' && selected.flowNodeModel
        ? getCustomProperty(selected.flowNodeModel, 'quarrow.defaultCustomStartToken')
        : undefined,
    language: 'json',
  }),
  DataObjectInitialValue: textPane({
    suffix: 'data-object-initial-value',
    propertyName: 'Initial Value',
    getValue: (selected) => (selected.type === 'DataObjectReference' ? selected.dataObjectReferenceModel?.initialValue : undefined),
    language: 'json',
  }),
};
