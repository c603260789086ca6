/*
 * Runs the inspector's server actions against a test engine and a small session endpoint.
 * `openApplication` starts both, loads the actions afresh and gives them a sign-in whose cookies
 * live in an array. One test leads a process instance from start to end; the table after it varies
 * the cookies and checks what reaches the session endpoint and the engine.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, onTestFinished, test, vi } from 'vitest';
import { connect } from '../engine/connect';
import { diagram, path, script } from '../engine/diagrams';
import { node } from '../process-model/parseDiagram';

type SetCookie = (cookie: string) => void;

/**
 * The engine actions of a web application. Its cookies hold the parts of the session token, such as "accessToken=ada; sub=ada", and its
 * session endpoint answers with the given ones. The engine knows the token "ada".
 */
async function openApplication(cookies: string, renewedCookies: string[] = [], setCookie?: SetCookie) {
  const { engine, client } = await connect({ users: { ada: { userId: 'ada' } } });
  // Every request to the session endpoint is noted, so that a test can tell whether a renewal was
  // tried and with which cookies.
  const asked: unknown[] = [];
  const server = createServer(({ method, headers }, response) => {
    asked.push([method, headers.cookie]);
    response.writeHead(200, { 'Set-Cookie': renewedCookies }).end();
  });
  // Port 0 lets the system choose a free one, which `sessionUrl` reads from the server afterwards.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  onTestFinished(() => void server.close());

  vi.resetModules(); // the actions read the address of the engine when they are loaded
  vi.stubEnv('TOLVANE_ENGINE_URL', engine.url);
  onTestFinished(() => void vi.unstubAllEnvs());
  // Imported after the reset, as the actions are below, so both share one set of modules. A static
  // import would configure another copy than the one the actions use.
  const { provideSignIn } = await import('../../app-kit/process-instance-inspector/resolveSessionIdentity');
  const jar = [cookies];
  provideSignIn({
    sessionUrl: `http://127.0.0.1:${(server.address() as AddressInfo).port}/session`,
    getRequest: async () => ({
      headers: new Headers(),
      // Only the part before the first semicolon is kept: "accessToken=ada; Path=/; HttpOnly" goes
      // into the jar as "accessToken=ada".
      getCookies: () => jar.join('; '),
      setCookie: setCookie ?? ((cookie) => jar.push(cookie.split(';')[0]!)),
    }),
    // For a name that occurs twice the later cookie wins, so a renewed "accessToken=ada" overrides
    // "accessToken=old" before it. An empty text yields neither accessToken nor sub.
    readToken: async (text) => {
      const { expiresAt, ...token } = Object.fromEntries(text.split('; ').map((cookie) => cookie.split('=')));
      return { ...token, ...(expiresAt && { expiresAt: Number(expiresAt) }) };
    },
  });
  return { engine, client, asked, actions: await import('../../app-kit/process-instance-inspector/inspectorEngineActions') };
}

const message = '<bpmn:messageEventDefinition messageRef="Sent" />';
/**
 * "Order" stops at three kinds of task, then fails in "Book" unless the token has a limit. Its end
 * sends the message that starts "Delivery", which waits at "Drive".
 */
const processes = diagram(
  {
    Order: `${node('startEvent', 'Start')}${node('userTask', 'Approve')}${node('manualTask', 'Pack')}${node('task', 'Send')}
      ${script('Book', 'if (!token.current.limit) throw new Error("No limit"); return token.current;')}${node('endEvent', 'End', [], [], message)}
      ${path('Start -> Approve -> Pack -> Send -> Book -> End')}`,
    Delivery: `${node('startEvent', 'Ordered', [], [], message)}${node('userTask', 'Drive')}${path('Ordered -> Drive')}`,
  },
  '<bpmn:message id="Sent" name="Sent" />',
);

test('the signed-in user leads a process instance through its tasks, a failure and a retry, and ends what it has triggered', async () => {
  const { client, engine, actions } = await openApplication('accessToken=ada; sub=ada');
  await client.processDefinitions.persistProcessDefinitions(processes);
  const { processInstanceId } = await client.processModels.startProcessInstance({ processModelId: 'Order' });
  // The client's own requests come first and are left out of the check of the authorization at the
  // end.
  const ownRequests = engine.requests.length;
  // The actions return the newest flow node instance first.
  const getNewest = async () => (await actions.getFlowNodeInstances(processInstanceId))[0]!;
  for (const flowNodeId of ['Approve', 'Pack', 'Send']) {
    await expect.poll(getNewest).toMatchObject({ flowNodeId, state: 'suspended' });
    const { flowNodeInstanceId, flowNodeType } = await getNewest();
    await actions.finishTask(flowNodeInstanceId, flowNodeType);
  }
  const getState = async (id: string) => (await actions.getProcessInstance(id))?.state;
  // Nothing has put a limit into the token so far, so the script throws.
  await expect.poll(() => getState(processInstanceId)).toBe('error');
  const { flowNodeInstanceId } = await getNewest();
  // The retry starts at the failed "Book" with a new token. The script returns that token, which
  // is why the limit of 5 turns up in the end token.
  await actions.retryProcess(processInstanceId, flowNodeInstanceId, { limit: 5 });
  await expect.poll(() => getState(processInstanceId)).toBe('finished');
  expect(await actions.getProcessInstance(processInstanceId)).toMatchObject({ endToken: { limit: 5 }, xml: processes });

  const ids = (await actions.getFlowNodeInstances(processInstanceId)).map((instance) => instance.flowNodeInstanceId);
  const triggered = await actions.getTriggeredFlowNodeInstances(ids);
  expect(triggered).toMatchObject([{ flowNodeId: 'Ordered' }]);
  // No ids must mean no results, not an unfiltered query.
  expect(await actions.getTriggeredFlowNodeInstances([])).toEqual([]);
  await actions.terminateProcess(triggered[0]!.processInstanceId);
  await expect.poll(() => getState(triggered[0]!.processInstanceId)).toBe('terminated');
  expect(new Set(engine.requests.slice(ownRequests).map(({ headers }) => headers.authorization))).toEqual(new Set(['Bearer ada']));
});

const renewed = ['accessToken=ada; Path=/; HttpOnly', 'sub=ada'];

// In the first two rows the expired token leads to one renewal. In the third the session endpoint
// answers with an error cookie, whose text becomes the message of the failure. In the last there
// is nothing to renew, so the endpoint is not asked, although it would hand out a token.
test.each([
  { name: 'a token that has expired is renewed', cookies: 'accessToken=old; expiresAt=1', renewed },
  {
    name: 'a renewed token counts even when it is too late for cookies',
    cookies: 'accessToken=old; expiresAt=1',
    renewed,
    // Storing the cookie fails here, yet the action must still use the renewed token for its own
    // request.
    setCookie: () => {
      throw new Error('The answer has begun.');
    },
  },
  { name: 'a session that cannot be renewed', cookies: 'expiresAt=1', renewed: ['error=Sign in again'], refused: 'Sign in again' },
  { name: 'nobody is signed in', cookies: '', renewed, refused: 'AccessToken or Sub could not be determined!' },
])('$name', async ({ cookies, renewed, setCookie, refused }) => {
  const { engine, actions, asked } = await openApplication(cookies, renewed, setCookie);
  const action = actions.getProcessInstance('any');
  if (refused) await expect(action).rejects.toThrow(refused);
  else expect(await action).toBeUndefined();
  // A refused action must fail before it reaches the engine.
  expect(engine.requests.map(({ headers }) => headers.authorization)).toEqual(refused ? [] : ['Bearer ada']);
  expect(asked).toEqual(cookies ? [['GET', cookies]] : []);
});
