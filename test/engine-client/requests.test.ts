/*
 * Pins down what the client sends and how it reads what comes back, with a fetch function in place
 * of the network. Requests are recorded as method, path, headers and body and compared with the
 * exact line that the engine expects. Answers are made up for each test, from serialized errors to
 * the HTML page of a proxy, and must come out as typed errors, dates or a clear failure. Other
 * tests watch over what must not happen: deleting without a filter, addresses that grow too long,
 * and private data in the log.
 */
import { expect, test, vi } from 'vitest';
import { EngineClient } from '../../engine-client/EngineClient';
import { ErrorCodes } from '../../engine-client/errors/ErrorCodes';
import { BpmnError, ConflictError, NotFoundError } from '../../engine-client/errors/errors';
import { serializeJson } from '../../engine-client/errors/serializeJson';
import { BpmnType } from '../../engine-client/process-model/enumerations';
import { ProcessInstanceSortableColumns } from '../../engine-client/records/ProcessInstance';

process.env.minLogLevel = 'error';

/**
 * The token begins with secret, like the other private texts used for the log test, so that one
 * search finds them all.
 */
const identity = { token: 'secret-token', userId: 'ann' };

/** A client whose requests are answered here, and the requests that it sent. */
function createClient(answer: { status?: number; body?: unknown } = {}) {
  const requests: { line: string; body?: unknown; headers: Record<string, string> }[] = [];
  const fetch = async (url: string, { method, body, headers }: any) => {
    const path = url.replace('http://engine/dornel_engine/api/v1', '');
    // The body is left out when there is none, so a request without a body differs from one that
    // sends an empty object.
    requests.push({ line: `${method} ${path}`, headers, ...(body !== undefined && { body: JSON.parse(body) }) });
    // The default answer holds an empty list under several names, so that one answer fits the
    // different queries of the table below.
    const {
      status = 200,
      body: sent = { totalCount: 0, processInstances: [], flowNodeInstances: [], processDefinitions: [], cronjobs: [] },
    } = answer;
    // A text goes out as it is, which allows answers that are no JSON and errors that are already
    // serialized.
    return new Response(typeof sent === 'string' ? sent : JSON.stringify(sent), { status });
  };
  return { client: new EngineClient('http://engine', identity, { fetch: fetch as typeof globalThis.fetch }), requests };
}

// Each row is a call, the request line and, if one is sent, the body. In filters null is sent as
// the text null, while undefined is left out. Ids in a path are escaped, so 'a/b c' becomes
// a%2Fb%20c and stays one segment. Lists are joined with a comma in filters but with a semicolon
// when instances are deleted. The user task query keeps to bpmn:UserTask even if the caller asks
// for another type, and the last argument of finishTask chooses between two routes.
test.each<[(client: EngineClient) => Promise<unknown>, string, body?: unknown]>([
  [(c) => c.processDefinitions.getAll(), 'GET /process_definitions?includeXml=false&includeCount=true'],
  [
    (c) => c.processDefinitions.getAll({ offset: 20, limit: 10 }),
    'GET /process_definitions?offset=20&limit=10&includeXml=false&includeCount=true',
  ],
  [(c) => c.processDefinitions.persistProcessDefinitions(['<a/>', '<b/>']), 'POST /process_definitions', { xml: ['<a/>', '<b/>'] }],
  [(c) => c.processDefinitions.deleteById('A b', undefined, true), 'DELETE /process_definitions/A%20b?delete_all_related_data=true'],
  [
    (c) => c.processDefinitions.startProcessInstanceAndAwaitSpecificEndEvent({ processModelId: 'Order' }, 'Done'),
    'POST /process_models/Order/start',
    { processModelId: 'Order', returnOn: 3, endEventId: 'Done' },
  ],
  [(c) => c.processModels.getById('A'), 'GET /process_models/A/'],
  [(c) => c.processModels.enableProcessModel('A'), 'POST /process_models/A/enable'],
  [
    (c) => c.processModels.deleteDefinitionByProcessModelId('A', { deleteAllRelatedData: true, force: true }),
    'DELETE /process_models/A?force=true&delete_all_related_data=true',
  ],
  [
    (c) =>
      c.processInstances.query(
        { parentProcessInstanceId: null, processModelId: undefined, createdAfter: new Date('2024-05-01T08:00Z') },
        { limit: 5, sortSettings: { sortBy: ProcessInstanceSortableColumns.createdAt, sortDir: 'ASC' } },
      ),
    'GET /process_instances/query?parentProcessInstanceId=null&createdAfter=2024-05-01T08%3A00%3A00.000Z' +
      '&sortSettings=%7B%22sortBy%22%3A%22createdAt%22%2C%22sortDir%22%3A%22ASC%22%7D&limit=5&includeCount=true&includeXml=false',
  ],
  [(c) => c.processInstances.deleteProcessInstances(['a', 'b']), 'DELETE /process_instances?process_instance_ids=a;b'],
  [(c) => c.processInstances.retryProcessInstance('a', { updateProcessModel: false }), 'PUT /process_instances/a/retry', {}],
  [
    (c) => c.userTasks.query({ processInstanceId: 'a', flowNodeType: BpmnType.manualTask }),
    'GET /flow_node_instances?processInstanceId=a&flowNodeType=bpmn%3AUserTask&includeCount=true',
  ],
  [
    (c) => c.events.query({ processInstanceId: 'a' }),
    'GET /flow_node_instances?processInstanceId=a&eventType=messageEvent,signalEvent,timerEvent&includeCount=true',
  ],
  [(c) => c.userTasks.reserveUserTaskInstance(identity, 'a', 'ann'), 'PUT /user_tasks/a/reserve', { actualOwnerId: 'ann' }],
  [(c) => c.untypedTasks.finishTask('a'), 'PUT /untyped_tasks/a/finish', {}],
  [(c) => c.untypedTasks.finishTask('a', identity, true), 'PUT /empty_activities/a/finish', {}],
  [(c) => c.events.triggerMessageEvent('a/b c'), 'POST /messages/a%2Fb%20c/trigger'],
  [
    (c) => c.events.triggerSignalEvent('$&', { customCorrelationId: 'c', processInstanceId: 'p', payload: {} }),
    'POST /signals/%24%26/trigger?process_instance_id=p&custom_correlation_id=c',
    {},
  ],
  [(c) => c.cronjobs.enableCronjob('A', 'Start'), 'POST /cronjobs/process_models/A/flow_node/Start/enable'],
  [
    (c) => c.correlations.getAll({ includeProcessInstances: true, limit: 10 }),
    'GET /correlations?includeProcessInstances=true&limit=10&includeCount=true',
  ],
])('the engine is asked as it expects: %s', async (call, line, body) => {
  const { client, requests } = createClient();
  await call(client);
  // Comparing the whole list also proves that one call makes exactly one request.
  expect(requests).toEqual([
    {
      line,
      ...(body !== undefined && { body }),
      headers: expect.objectContaining({ Authorization: 'Bearer secret-token', 'user-id': 'ann' }),
    },
  ]);
});

test('deleting nothing in particular never deletes everything', async () => {
  const { client, requests } = createClient();
  // An empty list of ids succeeds without asking the engine, as there is nothing to delete.
  await client.processInstances.deleteProcessInstances([]);
  await expect(client.processInstances.delete({})).rejects.toThrow('needs a filter');
  // An empty list and undefined put no limit on what is deleted, so they count as no filter, just
  // like {}.
  await expect(client.processInstances.delete({ processInstanceId: [], state: undefined })).rejects.toThrow('needs a filter');
  expect(requests).toEqual([]);
});

test('a filter with more ids than an address can carry still finds one complete page after the other', async () => {
  // 700 ids of 36 characters and the separators between them make about 25900 characters, over
  // three times the 8000 allowed below. The client has to spread them over several requests.
  const records = Array.from({ length: 700 }, (_, index) => ({ flowNodeInstanceId: `${index}`.padStart(36, '0') }));
  let longest = 0;
  const fetch = async (url: string) => {
    longest = Math.max(longest, url.length);
    const { searchParams } = new URL(url);
    const ids = searchParams.get('flowNodeInstanceId')!.split(',');
    // Without an offset in the address this is 0, as Number(null) is, and without a limit all
    // records found are sent.
    const offset = Number(searchParams.get('offset'));
    const found = records.filter(({ flowNodeInstanceId }) => ids.includes(flowNodeInstanceId));
    const limit = Number(searchParams.get('limit') ?? found.length);
    return Response.json({ totalCount: found.length, flowNodeInstances: found.slice(offset, offset + limit) });
  };
  const client = new EngineClient('http://engine', undefined, { fetch: fetch as typeof globalThis.fetch });
  const filter = { flowNodeInstanceId: records.map(({ flowNodeInstanceId }) => flowNodeInstanceId) };
  const found: unknown[] = [];
  // The pages start at 0, 300 and 600, and the last holds the remaining 100. They are cut from the
  // combined result, so a page may cross the border between two requests.
  for (let offset = 0; offset < 700; offset += 300) {
    const page = await client.flowNodeInstances.query(filter, { offset, limit: 300 });
    // Each request sees just a part of the ids and reports the total of that part; the client must
    // give the sum.
    expect(page.totalCount).toBe(700);
    found.push(...page.flowNodeInstances);
  }
  // Equality with the original list rules out gaps, repeats and a changed order.
  expect(found).toEqual(records);
  expect(longest).toBeLessThanOrEqual(8000);
});

test('failures say what the engine said', async () => {
  const fail = (status: number, body: unknown) => createClient({ status, body }).client.applicationInfo.getApplicationInfo();

  // A body that is no JSON gives a general message, with the HTTP status as the code.
  await expect(fail(500, '<html>Oops</html>')).rejects.toMatchObject({ message: 'Failed to execute request', code: 500 });
  await expect(fail(401, { code: 401, message: 'Who?' })).rejects.toMatchObject({
    name: 'UnauthorizedError',
    message: 'Who?',
    isEngineError: false,
  });

  // A serialized plain Error brings no code of its own, so the status fills in.
  await expect(fail(404, serializeJson(new Error('Gone')))).rejects.toMatchObject({ message: 'Gone', code: 404 });

  const conflict = new ConflictError('Exists already', 'Deployment');
  conflict.additionalInformation = { processModelId: 'A' };
  // toMatchObject would accept an object of another class, so the class is checked by itself.
  await expect(fail(409, conflict.serialize())).rejects.toSatisfy((error) => error instanceof ConflictError);
  // Message, code, details and even the stack of the original error must survive the way through
  // text.
  await expect(fail(409, conflict.serialize())).rejects.toMatchObject({
    message: 'Failure in Deployment: Exists already',
    code: ErrorCodes.ConflictError,
    additionalInformation: { processModelId: 'A' },
    stack: conflict.stack,
  });

  const refusal = new NotFoundError('No stock');
  // A BPMN error inside the details takes the place of the error around it: the caller gets
  // SoldOut with its own item, not the NotFoundError.
  refusal.additionalInformation = {
    bpmnError: { name: 'SoldOut', code: 'E1', message: 'Nothing left', additionalInformation: { item: 7 } },
  };
  await expect(fail(400, refusal.serialize())).rejects.toEqual(
    Object.assign(new BpmnError('SoldOut', 'E1', 'Nothing left'), { additionalInformation: { item: 7 } }),
  );
  // JSON.parse makes __proto__ an ordinary key, but copying it by assignment would change the
  // prototype of the error. The code 7 would then show up as inherited, which toHaveProperty would
  // see.
  await expect(fail(400, '{"name":"a","message":"b","stack":"c","errorType":"Error","__proto__":{"code":7}}')).rejects.not.toHaveProperty(
    'code',
    7,
  );
});

test('records carry dates and errors instead of texts', async () => {
  const error = new NotFoundError('No worker').serialize();
  // The error is serialized text both here and on the record itself, so the conversion has to go
  // into the nested data too.
  const externalTaskData = { lockExpirationTime: '2024-05-01T08:00:00.000Z', finishedAt: null, error };
  const body = {
    totalCount: 1,
    flowNodeInstances: [
      { flowNodeType: 'bpmn:ServiceTask', startedAt: '2024-05-01T07:00:00.000Z', finishedAt: '', error, externalTaskData, more: 1 },
    ],
  };
  const [task] = (await createClient({ body }).client.flowNodeInstances.query({})).flowNodeInstances;
  // Times become Date objects and errors become instances of their class. The empty finishedAt
  // values, '' and null, have no value in the result, whereas the unknown field more passes
  // through unchanged.
  expect(task).toEqual({
    flowNodeType: 'bpmn:ServiceTask',
    startedAt: new Date('2024-05-01T07:00Z'),
    error: expect.any(NotFoundError),
    externalTaskData: { lockExpirationTime: new Date('2024-05-01T08:00Z'), error: expect.any(NotFoundError) },
    more: 1,
  });
});

test('the log names requests, but neither what they carry nor who sent them', async () => {
  // Takes away the level set at the top, under which requests would not be logged and the test
  // would have nothing to examine.
  vi.stubEnv('minLogLevel', undefined);
  const log = vi.spyOn(console, 'log').mockReturnValue();
  const { client } = createClient({ status: 500, body: 'secret-answer' });
  // The status 500 makes both calls fail, so the log is examined for failed requests as well; the
  // failures themselves do not matter here.
  await client.userTasks.finishUserTask('a', { pin: 'secret-form' }).catch(() => {});
  await client.processInstances.query({ processInstanceId: 'secret-filter' }).catch(() => {});
  const text = log.mock.calls.join();
  log.mockRestore();
  vi.unstubAllEnvs();
  // Shows first that something was logged, since an empty log would pass the next check without
  // proving anything.
  expect(text).toContain('/user_tasks/a/finish');
  expect(text).not.toContain('secret');
});

test('an engine that sends more than it was asked for is cut short, and a page of a proxy is no list', async () => {
  const processInstances = ['1', '2', '3'].map((processInstanceId) => ({ processInstanceId }));
  const generous = createClient({ body: { totalCount: 3, processInstances } }).client;
  // Three records come back although two were asked for; the client cuts the list to the limit.
  expect((await generous.processInstances.query({}, { limit: 2 })).processInstances).toHaveLength(2);
  const proxy = createClient({ body: '<title>Sign in</title>' }).client;
  // The page arrives with status 200, so the status alone would let it pass. The client has to
  // look at the body and name the address that gave the wrong answer.
  await expect(proxy.processInstances.query({})).rejects.toThrow('http://engine has answered, but not like an engine.');
});
