import { textPane } from './PaneForm';

/** Scripts, expressions and values that have a pane of their own. */
export const textPanes = {
  PreScript: textPane('Pre Script', { suffix: 'pre-script', htmlName: 'flow-node-pre-script' }),
  PostScript: textPane('Post Script', { suffix: 'post-script', htmlName: 'flow-node-post-script' }),
  DataContract: textPane('Data Contract', { suffix: 'data-contract', htmlName: 'flow-node-data-Contract' }),
  ScriptTask: textPane('Script', { suffix: 'script-task-script' }),
  ConditionalEventDefinition: textPane('Condition', {
    suffix: 'condition',
    htmlName: 'conditional-event-condition-definition',
    size: 'medium',
  }),
  SendTaskPayload: textPane('SendTask Payload', { suffix: 'send-task-payload' }),
  CallActivityPayload: textPane('Call Activity Payload', { suffix: 'call-activity-payload' }),
  MessageThrowEventPayload: textPane('Message Event Payload', { suffix: 'message-throw-event-payload', label: 'Payload' }),
  SignalThrowEventPayload: textPane('Signal Event Payload', { suffix: 'signal-throw-event-payload', label: 'Payload' }),
  UserTaskFormFields: textPane('Form Fields', { suffix: 'form-fields', htmlName: 'user-task-form-fields', size: 'medium' }),
  UserTaskAssignedUsers: textPane('Assigned Users', { suffix: 'assigned-users', htmlName: 'user-task-assigned-users', size: 'medium' }),
  DefaultCustomStartToken: textPane('Default Custom Start Token', { suffix: 'default-custom-start-token', language: 'json' }),
  DataObjectInitialValue: textPane('Initial Value', { suffix: 'data-object-initial-value', language: 'json' }),
};
