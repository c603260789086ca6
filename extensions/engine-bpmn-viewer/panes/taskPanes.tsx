/*
 * Draws the read-only details of tasks, call activities and loops, each from the fields of the
 * selected flow node. Short values go through Field or fields, longer ones through drawText, which
 * finds them by their heading in the texts module. Where a detail depends on what the engine can
 * do, the form asks quarrow.engines about the engine at model.engineUrl before drawing it.
 */
import { PaneProperty } from '../../../components/forms/PaneProperty';
import { getCustomProperty } from '../../../engine-client/process-model/parser/convertedElement';
import { CommandLink, Field, fields } from '../../engine-core/shared/panes/fields';
import { TextBlock } from '../../engine-core/shared/panes/TextBlock';
import { describeText, type FlowNodeContext, ofFlowNode } from './PaneForm';
import type { TextName } from './texts';

/** What the engine does at a task, and how often. */
export const taskPanes = {
  HttpServiceTask: ofFlowNode((context) => {
    const { flowNode, selected } = context;
    // Url, Authorization and ContentType are custom properties of the flow node and not fields of
    // their own: parameter('Url') reads quarrow.paramUrl. Without a flowNodeModel the result is
    // undefined.
    const parameter = (name: string) => selected.flowNodeModel && getCustomProperty(selected.flowNodeModel, `quarrow.param${name}`);
    // The method falls back to 'GET' when the invocation names none. The body is a custom property
    // too, but goes through drawText because it can be long; it is the only text here drawn tall.
    return (
      <>
        <Field label="Method" value={flowNode.invocation?.method ?? 'GET'} htmlId="http-task-method-property" />
        <Field label="Url" value={parameter('Url')} htmlId="http-task-url-property" />
        <Field label="Authorization" value={parameter('Authorization')} htmlId="http-task-authorization-property" />
        <Field label="Content Type" value={parameter('ContentType')} htmlId="http-task-content-type-property" />
        {drawText(context, 'Body', 'tall')}
      </>
    );
  }),
  ExternalServiceTask: ofFlowNode((context) => (
    <>
      {fields({ Topic: context.flowNode.topic })}
      {drawText(context, 'Payload')}
      {fields({ 'Is Single Try': String(context.flowNode.isSingleTry === true) })}
    </>
  )),
  BusinessRuleTask: ofFlowNode((context) => {
    const { flowNode, model, quarrow } = context;
    // Asked first, so that an engine without support shows this sentence in place of the topic and
    // payload.
    if (!quarrow.engines.engineSupportsBusinessRuleTasks(model.engineUrl))
      return <p>Engine Version does not support Business Rule Tasks.</p>;
    return (
      <>
        {fields({ Topic: flowNode.topic })}
        {drawText(context, 'Payload')}
      </>
    );
  }),
  ReceiveTask: ofFlowNode(drawMessage),
  SendTask: ofFlowNode(drawMessage),
  ManualTask: ofFlowNode(({ flowNode }) => fields({ Enabled: String(flowNode.requiresConfirmation) })),
  UntypedTask: ofFlowNode(({ flowNode }) => fields({ Enabled: String(flowNode.enabled) })),
  UserTaskCustomForm: ofFlowNode(({ flowNode }) => (
    <PaneProperty type="text" disabled value={flowNode.customForm} htmlAttributes={{ 'aria-label': 'Custom Form ID' }} />
  )),
  CallActivityTargetProcess: ofFlowNode(({ flowNode, model, quarrow }) => {
    const { customCorrelationId, startEventId, targetProcessModelId } = flowNode;
    // Without a target id this is the missing id itself and not a link, so the field below gets
    // nothing to open. The command needs both the engine and the process model, in this order.
    const link = targetProcessModelId && (
      <CommandLink
        quarrow={quarrow}
        command="engineRemoteBpmnViewer.openCallActivityTargetProcess"
        args={[model.engineUrl, targetProcessModelId]}
      >
        Open in new tab
      </CommandLink>
    );
    // The correlation id is left out entirely for an engine that does not support it; React draws
    // nothing for false.
    return (
      <>
        <Field label="Target Process Model" link={link} value={targetProcessModelId} />
        {fields({ 'Start Event ID': startEventId })}
        {quarrow.engines.engineSupportsCallActivityCustomCorrelationId(model.engineUrl) &&
          fields({ 'Custom Correlation ID': customCorrelationId })}
      </>
    );
  }),
  LoopConfiguration: ofFlowNode((context) => (
    <>
      {drawText(context, 'Break Condition')}
      {fields({
        'Timeout between iterations': context.flowNode.timeoutBetweenLoopIterations,
        'Maximum Number of iterations': context.flowNode.maxLoopIterations,
      })}
    </>
  )),
  SequentialMultiInstance: ofFlowNode(({ flowNode }) => fields({ 'Timeout between iterations': flowNode.timeoutBetweenLoopIterations })),
};

/**
 * Shared by ReceiveTask and SendTask. It has to remain a function declaration: taskPanes passes it
 * to ofFlowNode while the module is loading, before this point is reached, and a const would not
 * be initialised by then.
 */
function drawMessage({ flowNode: { messageChannel, messageEventDefinition } }: FlowNodeContext) {
  // The name comes from the message definition, which may be missing, but the channel from the
  // flow node itself.
  return fields({ 'Message Name': messageEventDefinition?.name, 'Message Channel': messageChannel });
}

/**
 * `name` is both the heading and the key of the text, so only names known to the texts module are
 * accepted. The size is 'medium' unless the caller asks for more.
 */
function drawText({ quarrow, editorDocument, selected }: FlowNodeContext, name: TextName, size: 'medium' | 'tall' = 'medium') {
  return <TextBlock quarrow={quarrow} editorDocument={editorDocument} text={describeText(selected, name)} size={size} />;
}
