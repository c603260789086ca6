/*
 * Holds the pane forms that belong to particular kinds of task, keyed by pane name. Many of them
 * set what the engine evaluated, read from the instance, beside what the diagram defines, read
 * from the element. Forms that several kinds share are built by evaluatedTexts and taskOfWorker.
 * These are function declarations, so the table can call them although they stand below it; as
 * constants they would not be initialized yet.
 */
import type { ExternalTaskData } from '../../../engine-client/records/FlowNodeInstance';
import type { EngineError } from '../../../engine-client/records/queries';
import { getHumanizedDateTime } from '../../engine-core/shared/dateTimes';
import { Field, fields } from '../../engine-core/shared/panes/fields';
import { isActive } from '../document/executions';
import { FlowNodeInstanceJsonPropertyBlock } from './shared/FlowNodeInstanceJsonPropertyBlock';
import { evaluatedFields } from './shared/instanceFields';
import { describeText } from './shared/openableTexts';
import { type InstanceContext, ofInstance, type PaneForm, textPaneOfInstance } from './shared/PaneForm';
import { getParameter, getWorkerData, readElementText } from './shared/texts';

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
  HttpServiceTaskBody: evaluatedTexts('Body', { size: 'tall' }),
  BusinessRuleTaskInstance: taskOfWorker('State'),
  BusinessRuleTaskTopic: ofInstance(({ element, instance }) =>
    evaluatedFields('Topic', instance.businessRuleTaskData?.topic, element.topic),
  ),
  BusinessRuleTaskPayload: evaluatedTexts('Payload'),
  ExternalServiceTaskInstance: taskOfWorker('External Task State'),
  ExternalServiceTaskTopic: ofInstance(({ element, instance }) =>
    evaluatedFields('Topic', instance.externalTaskData?.topic, element.topic),
  ),
  ExternalServiceTaskPayload: evaluatedTexts('Payload'),
  ExternalServiceTaskSingleTry: ofInstance(({ element, instance: { externalTaskData } }) =>
    evaluatedFields('Is Single Try', externalTaskData?.isSingleTry?.toString(), `${element.isSingleTry === true}`),
  ),
  ReceiveTask: ofInstance(drawMessage),
  SendTask: ofInstance(drawMessage),
  SendTaskPayload: textPaneOfInstance(
    (context) =>
      describeText(context, 'SendTask Payload', {
        fragmentId: `${context.instance.flowNodeInstanceId}-send-task-payload`,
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
  UserTaskFormFields: evaluatedTexts('Form Fields', { empty: 'No Form Fields have been configured.' }),
  UserTaskAssignedUsers: evaluatedTexts('Assigned Users', { size: 'small', empty: 'No Users have been assigned.' }),
  UserTaskReservation: ofInstance(drawReservation),
  ManualTask: ofInstance(({ element }) => fields({ Enabled: `${element.requiresConfirmation}` })),
  UntypedTask: ofInstance(({ element }) => fields({ Enabled: `${element.enabled}` })),
  ScriptTask: textPaneOfInstance(
    (context) =>
      describeText(context, 'Script Body', {
        fragmentId: `${context.instance.flowNodeInstanceId}-executed-script`,
        dataTest: 'open-flow-node-instance-executed-script-in-new-tab',
      }),
    { htmlId: 'debugger-flow-node-instance-executed-script-property' },
  ),
} satisfies Record<string, PaneForm>;

interface EvaluatedTextsOptions {
  /**
   * Applies to the evaluated block and the definition block alike.
   */
  size?: 'medium' | 'small' | 'tall';
  /** Shown instead while the diagram defines nothing. */
  empty?: string;
}

/** What the engine made of a longer text in the diagram, above the text. */
function evaluatedTexts(
  label: 'Assigned Users' | 'Body' | 'Form Fields' | 'Payload',
  { size = 'medium', empty }: EvaluatedTextsOptions = {},
): PaneForm {
  // Only the definition decides whether the hint appears, so an evaluated value alone does not
  // prevent it. Without a hint, as for 'Payload', both blocks are drawn even when nothing is
  // defined. The label has to form two names of the table in texts.ts: 'Body' asks for 'Body
  // (Evaluated)' and 'Body (Definition)'.
  return ofInstance((context) =>
    empty && !readElementText(context, `${label} (Definition)`).text ? (
      <p>{empty}</p>
    ) : (
      <>
        <FlowNodeInstanceJsonPropertyBlock context={context} propertyName={`${label} (Evaluated)`} size={size} />
        <FlowNodeInstanceJsonPropertyBlock context={context} propertyName={`${label} (Definition)`} size={size} />
      </>
    ),
  );
}

/** What the engine knows of a task that an external worker does. */
function taskOfWorker(stateLabel: string): PaneForm {
  // Business rule tasks and external service tasks share this form, since getWorkerData returns
  // whichever of the two records the instance has. Only the label of the state differs.
  return ofInstance((context) => {
    // An instance without worker data leaves all of these undefined. The two times, the error and
    // the result are then left out of the drawing.
    const { externalTaskId, workerId, lockExpirationTime, state, finishedAt, error, result }: Partial<ExternalTaskData> =
      getWorkerData(context.instance) ?? {};
    // Spreading an undefined time adds no key, so its row is missing rather than blank. The result
    // is compared with undefined and null instead of being tested for truth, so that 0, false or
    // an empty text still counts as a result.
    return (
      <>
        {fields({
          'External Task ID': externalTaskId,
          'Worker ID': workerId,
          ...(lockExpirationTime && { 'Lock Expiration Time': getHumanizedDateTime(lockExpirationTime) }),
          [stateLabel]: state,
          ...(finishedAt && { 'Finished At': getHumanizedDateTime(finishedAt) }),
        })}
        {error && <FlowNodeInstanceErrorField context={context} error={error} />}
        {result !== undefined && result !== null && <FlowNodeInstanceJsonPropertyBlock context={context} propertyName="Result" />}
      </>
    );
  });
}

/**
 * The error passed in supplies the message and decides whether there are details. The details
 * themselves are read again from the context by the name 'Error Details:', whose colon is part of
 * the key in texts.ts.
 */
function FlowNodeInstanceErrorField({ context, error }: { context: InstanceContext; error: EngineError }) {
  const { message, additionalInformation } = error;
  return (
    <>
      <Field label="Error" value={message} />
      {additionalInformation !== undefined && additionalInformation !== null && (
        <FlowNodeInstanceJsonPropertyBlock context={context} propertyName="Error Details:" size="medium" />
      )}
    </>
  );
}

/**
 * Serves receive and send tasks. Both values come from the diagram, so they are the same for every
 * execution of the task.
 */
function drawMessage({ element }: InstanceContext) {
  return fields({ 'Message Name': element.messageEventDefinition?.name, 'Message Channel': element.messageChannel });
}

/** Who may take a task is up to its assigned users; the root access identity may always do so. */
function drawReservation({ quarrow, model, instance }: InstanceContext) {
  const { actualOwnerId, userTaskConfig } = instance;
  // A missing list counts as an empty one, and an empty one lets every user reserve the task. With
  // ['u1'] the user 'u2' gets no button, unless the engine is used as root.
  const assignedUserIds = userTaskConfig?.assignedUserIds ?? [];
  const { userId } = model.engine.user;
  // The instance has to be active in either case, so not even root gets a button once the task has
  // ended.
  const mayDecide = (isOwnMatter: boolean) => isActive(instance) && (isOwnMatter || model.engine.isUsedAsRoot);
  // The click handler is fetched at the click and then called with the event. The command receives
  // the model first and the instance second.
  const drawButton = (label: string, command: string) => (
    <button
      type="button"
      className="btn btn-sm btn-secondary"
      onClick={(event) => quarrow.commands.getClickHandler()(command, [model, instance])(event)}
    >
      {label}
    </button>
  );
  // Null, undefined and an empty owner all count as not reserved.
  if (!actualOwnerId) {
    return (
      <>
        <p>User Task has not been reserved by anybody.</p>
        {mayDecide(assignedUserIds.length === 0 || assignedUserIds.includes(userId)) &&
          drawButton('Reserve for yourself', 'engineDebugger.reserveUserTask')}
      </>
    );
  }
  // Here the owner counts, not the assignment: if 'u1' holds the task, 'u2' sees the name but
  // can't cancel, even when assigned to it.
  return (
    <>
      <Field label="Reserved by User" value={actualOwnerId} />
      {mayDecide(userId === actualOwnerId) && drawButton('Cancel Reservation', 'engineDebugger.cancelUserTaskReservation')}
    </>
  );
}
