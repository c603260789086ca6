/*
 * Runs a process whose service task sends an authorization header, then reads the record of that
 * task through the queries of the debugger and expects the header's value to be masked.
 */
import { expect, test } from 'vitest';
import { rootAccessIdentity } from '../../engine-client/identity/Identity';
import { FlowNodeInstanceQueries } from '../../extensions/engine-debugger/engineAdapter/FlowNodeInstanceQueries';
import { connect } from '../engine/connect';
import { diagram, path } from '../engine/diagrams';
import { node, properties } from '../process-model/parseDiagram';

test('no record that the debugger shows, copies or exports holds the authorization of a request', async () => {
  const { client, engine } = await connect();
  // The params are an expression in text form. The request goes to the test's own engine, so no
  // other server is needed.
  const params = `['${engine.url}', { headers: { authorization: 'Basic s3cret' } }]`;
  const request = node('serviceTask', 'Ask', [], [], properties({ module: 'HttpClient', method: 'get', params }));
  await client.processDefinitions.persistProcessDefinitions(
    diagram({ Order: `${node('startEvent', 'Start')}${request}${path('Start -> Ask')}` }),
  );
  const { processInstanceId } = await client.processModels.startProcessInstance({ processModelId: 'Order' });
  const queries = new FlowNodeInstanceQueries(
    processInstanceId,
    client,
    () => ({ identity: rootAccessIdentity }),
    () => true,
  );
  const readHeaders = async () => {
    const found = await queries.findOfProcessInstance([]);
    // Undefined as long as the task or its request data is not recorded yet, which makes the poll
    // below try again.
    return found.find(({ flowNodeId }) => flowNodeId === 'Ask')?.httpServiceTaskData?.headers;
  };
  await expect.poll(readHeaders).toEqual({ authorization: '********' });
});
