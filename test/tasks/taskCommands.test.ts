/*
 * Takes one process instance through a chain of flow nodes, each of which waits for another kind
 * of action, and performs that action with the engineDebugger commands. For each step, reach waits
 * until the engine has come to the node and hands over its records, which then go into the
 * command. Dialogs take their answers from the answers queue, so an answer has to be pushed before
 * the command runs, and their titles gather in questions. A second instance of the same process
 * shows at the end that the commands touched the first one only.
 */
import { expect, test } from 'vitest';
import { registerTasks } from '../../extensions/engine-debugger/tasks/registerTasks';
import { connect } from '../engine/connect';
import { diagram, path } from '../engine/diagrams';
import { openEngineWorkbench } from '../engines/openEngineWorkbench';
import { node, parseXml } from '../process-model/parseDiagram';

/**
 * The order matters, since the sequence flow is built from it: Start -> Confirm -> Look and so on
 * up to Pack.
 */
const ids = ['Confirm', 'Look', 'Price', 'Paid', 'Night', 'Pack'];
const order = diagram(
  {
    Order: `${node('startEvent', 'Start')}${node('manualTask', 'Confirm')}${node('task', 'Look')}
      <bpmn:serviceTask id="Price" camunda:type="external" camunda:topic="prices" />
      <bpmn:intermediateCatchEvent id="Paid"><bpmn:messageEventDefinition messageRef="Paid" /></bpmn:intermediateCatchEvent>
      <bpmn:intermediateCatchEvent id="Night">
        <bpmn:timerEventDefinition><bpmn:timeDuration>P1D</bpmn:timeDuration></bpmn:timerEventDefinition>
      </bpmn:intermediateCatchEvent>
      ${node('userTask', 'Pack')}${path(['Start', ...ids].join(' -> '))}`,
  },
  '<bpmn:message id="Paid" name="Paid" />',
);

test('an instance goes on wherever the user continues, finishes or triggers something', async () => {
  const { engine, client } = await connect();
  const { halvek, run, answers, questions } = await openEngineWorkbench(engine);
  registerTasks(halvek);
  await client.processDefinitions.persistProcessDefinitions(order);
  const { processInstanceId } = await client.processModels.startProcessInstance({ processModelId: 'Order' });
  await client.processModels.startProcessInstance({ processModelId: 'Order' }); // another one, which must stay where it is

  const flowNodes = (await parseXml(order)).processes[0]!.flowNodes;
  const model = {
    engineUrl: engine.url,
    processInstance: { processInstanceId },
    executions: { flowNodesWithInstances: [] },
    getUri: () => 'debugger',
  };
  const findInstance = async (flowNodeId: string) =>
    (await client.flowNodeInstances.query({ processInstanceId, flowNodeId })).flowNodeInstances[0];
  /** Waits until the instance has come to this flow node. */
  const reach = async (flowNodeId: string) => {
    // The engine moves on by itself after a command, so the state is polled. Some kinds of nodes
    // wait as running and others as suspended, and either will do.
    await expect.poll(() => findInstance(flowNodeId)).toMatchObject({ state: /running|suspended/ });
    const instance = (await findInstance(flowNodeId))!;
    const flowNodeModel = flowNodes.find(({ id }) => id === flowNodeId)!;
    return { instance, flowNodeModel, record: { flowNodeModel, flowNodeInstances: [instance] } };
  };
  const go = async (flowNodeId: string) => {
    const { record, instance } = await reach(flowNodeId);
    const click = () => run('engineDebugger.continueInteractiveTask', model, record, instance.flowNodeInstanceId);
    // Promise.all rejects if either run does, so the second click on a task that is already being
    // continued has to pass without an error.
    await Promise.all([click(), click()]); // the diagram shows the effect of the first only after a moment
  };

  await go('Confirm');
  await go('Look');

  const price = await reach('Price');
  const { externalTaskId } = price.instance.externalTaskData!;
  // The result is written as an object literal with an unquoted key, a comment and a trailing
  // comma, which strict JSON would refuse. It has to arrive as { price: 5 } in the start token of
  // the next node.
  answers.push({ response: 'submit', formData: { result: '{ price: 5, /* each */ }' } });
  await run('engineDebugger.finishExternalServiceTask', model, price.flowNodeModel, externalTaskId);

  const paid = await reach('Paid');
  expect(paid.instance.startToken).toEqual({ price: 5 });
  await run('engineDebugger.triggerMessageEvent', model, 'Paid', paid.instance); // cancelled
  // Only the next request is refused, so the attempt after it reaches the engine.
  engine.disturb({ route: 'triggerMessageEvent', times: 1, answer: { status: 503, text: '' } });
  answers.push({
    response: 'submit',
    formData: { triggerEventAs: 'processInstance', customCorrelationId: '', payload: '{ by: "transfer" }' },
  });
  await expect(run('engineDebugger.triggerMessageEvent', model, 'Paid', paid.instance)).rejects.toThrow('"Paid" failed');
  // The listener must be there before the command opens its dialog. That dialog has to offer the
  // payload of the failed attempt again, which is where "transfer" comes from.
  halvek.dialog.once('EVENT_OPEN_DIALOG', ({ options }) => expect(JSON.stringify(options)).toContain('transfer'));
  answers.push({ response: 'submit', formData: { triggerEventAs: 'processInstance', customCorrelationId: '', payload: ' ' } });
  await run('engineDebugger.triggerMessageEvent', model, 'Paid', paid.instance);

  const night = await reach('Night');
  // The timer would run for a day (P1D), so within the test only the command can move the instance
  // on.
  answers.push({ response: 'submit', formData: {} });
  await run('engineDebugger.triggerTimerEvent', model, night.instance);

  const pack = await reach('Pack');
  await run('engineDebugger.reserveUserTask', model, pack.instance);
  expect(await findInstance('Pack')).toMatchObject({ actualOwnerId: halvek.engines.getIdentityForRequest(engine.url).userId });
  await run('engineDebugger.cancelUserTaskReservation', model, pack.instance);
  expect((await findInstance('Pack'))?.actualOwnerId).toBeUndefined();
  await go('Pack');
  // Continuing a user task doesn't finish it but opens its form in a tab.
  expect(halvek.editors.getFocusedEditorDocument()?.label).toMatch(/^UserTask: Pack • /);

  // Continuing and reserving ask nothing, so Confirm, Look and Pack are missing here. Paid comes
  // three times, for the cancelled, the refused and the successful attempt.
  expect(questions).toEqual([
    `Finish External Task "${externalTaskId}"`,
    'Trigger Message Event "Paid"',
    'Trigger Message Event "Paid"',
    'Trigger Message Event "Paid"',
    'Trigger Timer Event "Night"',
  ]);
  // The query names no process instance and so covers both. The first has left Confirm, which
  // leaves the one of the second.
  const { flowNodeInstances } = await client.flowNodeInstances.query({ flowNodeId: 'Confirm', state: 'suspended' });
  expect(flowNodeInstances).toHaveLength(1); // the other instance
});
