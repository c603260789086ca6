import type { ExternalTaskData } from '../../../engine-client/records/FlowNodeInstance';
import type { EngineError } from '../../../engine-client/records/queries';
import { getHumanizedDateTime } from '../../engine-core/shared/dateTimes';
import { Field, fields } from '../../engine-core/shared/panes/fields';
import { isActive } from '../document/executions';
import { FlowNodeInstanceJsonPropertyBlock } from './shared/FlowNodeInstanceJsonPropertyBlock';
import { evaluatedFields } from './shared/instanceFields';
import { describeText } from './shared/openableTexts';
import { type InstanceContext, ofInstance, type PaneForm, textPaneOfInstance } from './shared/PaneForm';

/** What only tasks of one kind have. */
export const tasks = {
  HttpServiceTaskMethod: ofInstance(({ element }) => fields({ Method: element.invocation?.method || 'GET' }, 'http-task-method-property')),
  HttpServiceTaskUrl: ofInstance(({ element, instance }) =>
    evaluatedFields('Url', instance.httpServiceTaskData?.url, getParameter(element, 'Url'), 'http-task-url-property'),
  ),
  HttpServiceTaskAuthorization: ofInstance(({ element, instance }) => (
    <>
      <Field label="Authorization (Evaluated)" value={instance.httpServiceTaskData?.headers?.Authorization} isSecret />
      <Field label="Authorization (Definition)" value={getParameter(element, 'Authorization')} />
    </>
  )),
  HttpServiceTaskContentType: ofInstance(({ element, instance: { httpServiceTaskData } }) =>
    evaluatedFields(
      'Content Type',
      httpServiceTaskData?.headers?.['Content-Type'],
      getParameter(element, 'ContentType'),
      'http-task-content-type-property',
    ),
  ),
  HttpServiceTaskBody: evaluatedTexts(
    'Body',
    ({ instance }) => instance.httpServiceTaskData?.body,
    ({ element }) => getParameter(element, 'Body'),
    {
      size: 'tall',
      language: 'javascript',
    },
  ),
  BusinessRuleTaskInstance: taskOfWorker('State', 'businessRuleTaskData'),
  BusinessRuleTaskTopic: ofInstance(({ element, instance }) =>
    evaluatedFields('Topic', instance.businessRuleTaskData?.topic, element.topic),
  ),
  BusinessRuleTaskPayload: evaluatedTexts(
    'Payload',
    ({ instance }) => instance.businessRuleTaskData?.payload,
    ({ element }) => element.payload,
  ),
  ExternalServiceTaskInstance: taskOfWorker('External Task State', 'externalTaskData'),
  ExternalServiceTaskTopic: ofInstance(({ element, instance }) =>
    evaluatedFields('Topic', instance.externalTaskData?.topic, element.topic),
  ),
  ExternalServiceTaskPayload: evaluatedTexts(
    'Payload',
    ({ instance }) => instance.externalTaskData?.payload,
    ({ element }) => element.payload,
  ),
  ExternalServiceTaskSingleTry: ofInstance(({ element, instance: { externalTaskData } }) =>
    evaluatedFields('Is Single Try', externalTaskData?.isSingleTry?.toString(), `${element.isSingleTry === true}`),
  ),
  ReceiveTask: ofInstance(drawMessage),
  SendTask: ofInstance(drawMessage),
  SendTaskPayload: textPaneOfInstance(
    ({ element, instance, owner }) =>
      describeText(owner, 'SendTask Payload', element.payload, {
        language: 'javascript',
        fragmentId: `${instance.flowNodeInstanceId}-send-task-payload`,
        dataTest: 'open-send-task-instance-payload-in-new-tab',
      }),
    { htmlId: 'debugger-send-task-instance-payload-property' },
  ),
  UserTaskCustomForm: ofInstance(({ element: { customForm }, instance }) =>
    customForm?.trim() ? (
      evaluatedFields('Custom Form ID', instance.userTaskConfig?.customForm, customForm)
    ) : (
      <p>No Custom Form has been set.</p>
    ),
  ),
  UserTaskFormFields: evaluatedTexts(
    'Form Fields',
    ({ instance }) => instance.userTaskConfig?.formFields,
    ({ element }) => element.formFields?.length && element.formFields,
    { empty: 'No Form Fields have been configured.' },
  ),
  UserTaskAssignedUsers: evaluatedTexts(
    'Assigned Users',
    ({ instance }) => instance.userTaskConfig?.assignedUserIds,
    ({ element }) => element.assignedUsersConfig,
    { size: 'small', empty: 'No Users have been assigned.' },
  ),
  UserTaskReservation: ofInstance(drawReservation),
  ManualTask: ofInstance(({ element }) => fields({ Enabled: `${element.requiresConfirmation}` })),
  UntypedTask: ofInstance(({ element }) => fields({ Enabled: `${element.enabled}` })),
  ScriptTask: textPaneOfInstance(
    ({ element, instance, owner }) =>
      describeText(owner, 'Script Body', element.script, {
        language: 'javascript',
        fragmentId: `${instance.flowNodeInstanceId}-executed-script`,
        dataTest: 'open-flow-node-instance-executed-script-in-new-tab',
      }),
    { htmlId: 'debugger-flow-node-instance-executed-script-property' },
  ),
} satisfies Record<string, PaneForm>;

/** Of the request that an HTTP task sends. */
const getParameter = ({ extensionElements }: InstanceContext['element'], name: string): string | undefined =>
  extensionElements?.camundaExtensionProperties.find((property) => property.name === `quarrow.param${name}`)?.value;

type Read = (context: InstanceContext) => unknown;

interface EvaluatedTextsOptions {
  size?: 'medium' | 'small' | 'tall';
  /** Of the evaluated text. */
  language?: 'javascript' | 'json';
  /** Shown instead while the diagram defines nothing. */
  empty?: string;
}

/** What the engine made of a longer text in the diagram, above the text. */
function evaluatedTexts(label: string, readEvaluated: Read, readDefinition: Read, options: EvaluatedTextsOptions = {}): PaneForm {
  const { size = 'medium', language, empty } = options;
  return ofInstance((context) => {
    const { quarrow, editorDocument, owner } = context;
    const definition = readDefinition(context);
    if (empty && !definition) return <p>{empty}</p>;
    const block = { quarrow, editorDocument, owner, size };
    return (
      <>
        <FlowNodeInstanceJsonPropertyBlock
          {...block}
          propertyName={`${label} (Evaluated)`}
          value={readEvaluated(context)}
          language={language}
        />
        <FlowNodeInstanceJsonPropertyBlock {...block} propertyName={`${label} (Definition)`} value={definition} language="javascript" />
      </>
    );
  });
}

/** What the engine knows of a task that an external worker does. */
function taskOfWorker(stateLabel: string, field: 'businessRuleTaskData' | 'externalTaskData'): PaneForm {
  return ofInstance(({ instance, quarrow, editorDocument, owner }) => {
    const { externalTaskId, workerId, lockExpirationTime, state, finishedAt, error, result }: Partial<ExternalTaskData> =
      instance[field] ?? {};
    const block = { quarrow, editorDocument, owner };
    return (
      <>
        {fields({
          'External Task ID': externalTaskId,
          'Worker ID': workerId,
          ...(lockExpirationTime && { 'Lock Expiration Time': getHumanizedDateTime(lockExpirationTime) }),
          [stateLabel]: state,
          ...(finishedAt && { 'Finished At': getHumanizedDateTime(finishedAt) }),
        })}
        {error && <FlowNodeInstanceErrorField {...block} error={error} />}
        {result !== undefined && result !== null && <FlowNodeInstanceJsonPropertyBlock {...block} propertyName="Result" value={result} />}
      </>
    );
  });
}

interface ErrorFieldProps extends Pick<InstanceContext, 'editorDocument' | 'owner' | 'quarrow'> {
  error: EngineError;
}

function FlowNodeInstanceErrorField({ error: { message, additionalInformation }, ...block }: ErrorFieldProps) {
  return (
    <>
      <Field label="Error" value={message} />
      {additionalInformation !== undefined && additionalInformation !== null && (
        <FlowNodeInstanceJsonPropertyBlock {...block} propertyName="Error Details:" value={additionalInformation} size="medium" />
      )}
    </>
  );
}

function drawMessage({ element }: InstanceContext) {
  return fields({ 'Message Name': element.messageEventDefinition?.name, 'Message Channel': element.messageChannel });
}

/** Who may take a task is up to its assigned users; the root access identity may always do so. */
function drawReservation({ quarrow, model, instance }: InstanceContext) {
  const { actualOwnerId, userTaskConfig } = instance;
  const assignedUserIds = userTaskConfig?.assignedUserIds ?? [];
  const { userId } = model.currentEngineUser;
  const mayDecide = (isOwnMatter: boolean) => isActive(instance) && (isOwnMatter || model.currentUserIsRootAccessIdentity);
  const drawButton = (label: string, command: string) => (
    <button
      type="button"
      className="btn btn-sm btn-secondary"
      onClick={(event) => quarrow.commands.getClickHandler()(command, [model, instance])(event)}
    >
      {label}
    </button>
  );
  if (!actualOwnerId) {
    return (
      <>
        <p>User Task has not been reserved by anybody.</p>
        {mayDecide(assignedUserIds.length === 0 || assignedUserIds.includes(userId)) &&
          drawButton('Reserve for yourself', 'engineDebugger.reserveUserTask')}
      </>
    );
  }
  return (
    <>
      <Field label="Reserved by User" value={actualOwnerId} />
      {mayDecide(userId === actualOwnerId) && drawButton('Cancel Reservation', 'engineDebugger.cancelUserTaskReservation')}
    </>
  );
}
