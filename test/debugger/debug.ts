/*
 * Brings a process to the screen of the running application: it deploys the diagram to an engine,
 * starts an instance, registers the engine in the settings and opens the debugger on that
 * instance. The caller gets the app and the client back, with helpers to compare the states in the
 * diagram and to finish user tasks.
 */
import { expect } from 'vitest';
import { startApp } from '../driver/startApp';
import { connect } from '../engine/connect';
import { diagram } from '../engine/diagrams';
import { drawn } from './drawn';

/** The application shows a process instance of an engine. */
export async function debug(process: string, { id = 'Order', token = {} as unknown, draw = drawn } = {}) {
  const [{ engine, client }, app] = [await connect(), startApp()];
  await client.processDefinitions.persistProcessDefinitions(draw(diagram({ [id]: process })));
  const { processInstanceId } = await client.processModels.startProcessInstance({ processModelId: id, initialToken: token });
  await app.driver.run(`halvek.settings.set('engines.installations', [{ engineUrl: '${engine.url}' }])`);
  // The debugger is opened only once the engine counts as online.
  await app.waitFor(`halvek.engines.isCurrentlyOnline('${engine.url}')`);
  // The void drops the command's result, so the driver does not wait for the debugger to finish
  // loading.
  await app.driver.run(`void halvek.commands.executeCommand('engineDebugger.focusOrOpen', ['${engine.url}', '${processInstanceId}'])`);
  // Reads one state per element from the class of its backdrop. Elements without a backdrop are
  // left out, so tests list only what the process has reached.
  const readStates = () =>
    app.driver.run<Record<string, string>>(`Object.fromEntries([...document.querySelectorAll('.djs-overlays')].flatMap((overlays) => {
      const [, state] = /backdrop--(running|suspended|finished|error|terminated|canceled)/.exec(overlays.innerHTML) ?? [];
      return state ? [[overlays.dataset.containerId, state]] : [];
    }))`);
  return {
    ...app,
    engine,
    client,
    processInstanceId,
    /** What the colours of the diagram say. */
    shows: (states: Record<string, string>) => expect.poll(readStates).toEqual(states),
    // Needs a waiting execution of the task. The filter on suspended matters in loops, where
    // earlier executions of the same flow node are already finished.
    finish: async (flowNodeId: string, result: object = {}) => {
      const filter = { processInstanceId, flowNodeId, state: 'suspended' };
      const { flowNodeInstances } = await client.flowNodeInstances.query(filter);
      await client.userTasks.finishUserTask(flowNodeInstances[0]!.flowNodeInstanceId, result);
    },
  };
}
