/*
 * Runs the engine lists' models and commands against a test engine, without drawing them.
 * `openList` deploys diagrams, opens a workbench on the engine and returns helpers that start
 * instances, open the list and tick rows. Answers to dialogs are queued before the command that
 * asks, and questions and notifications are read back afterwards. `engine.disturb` makes a route
 * fail or holds its answer, which is how partial failures and races are brought about. Results are
 * checked both in the model's rows and by asking the engine itself.
 */
import { maxBy } from 'es-toolkit';
import { expect, test } from 'vitest';
import type { EngineListModel } from '../../extensions/tolvane-browser/lists/EngineListModel';
import { connect } from '../engine/connect';
import { diagram, path, script } from '../engine/diagrams';
import { openEngineWorkbench } from '../engines/openEngineWorkbench';
import { node } from '../process-model/parseDiagram';

/**
 * The user task is not completed by anyone, so an instance stays running until a test ends it.
 */
const waiting = `${node('startEvent', 'Start')}${node('userTask', 'Pack')}${path('Start -> Pack')}`;
const cyclic = (crontab: string) =>
  `<bpmn:startEvent id="Clock"><bpmn:timerEventDefinition id="T"><bpmn:timeCycle xsi:type="bpmn:tFormalExpression">${crontab}</bpmn:timeCycle>
  </bpmn:timerEventDefinition></bpmn:startEvent>`;

/**
 * The waiting part lies within a sub-process, which the engine lists as an instance of its own:
 * one started `Order` gives two rows.
 */
const nested = `${node('startEvent', 'Begin')}<bpmn:subProcess id="Sub">${waiting}</bpmn:subProcess>${path('Begin -> Sub')}`;

/**
 * `kind` becomes part of a command's name: `CyclicTimersList` runs
 * `tolvaneBrowser.openCyclicTimersListPage`.
 */
async function openList(kind: string, xml: string[]) {
  const { engine, client } = await connect();
  await client.processDefinitions.persistProcessDefinitions(xml);
  const workbench = await openEngineWorkbench(engine);
  const { halvek, run } = workbench;
  const start = async (processModelId: string, initialToken: unknown = {}) =>
    (await client.processModels.startProcessInstance({ processModelId, initialToken })).processInstanceId;
  // The page just opened has the focus, which is how its model is found. The awaited refresh makes
  // sure that rows are there when the model is returned.
  const open = async () => {
    await run(`tolvaneBrowser.open${kind}Page`, { engineUrl: engine.url });
    const model = (await halvek.editors.getEditorDocumentModel(
      halvek.editors.getFocusedEditorDocument()!,
    )) as unknown as EngineListModel<any>;
    await model.refresh();
    return model;
  };
  // Toggles, so naming a row that is already ticked unticks it. An id that is not listed is passed
  // over silently.
  const check = (model: EngineListModel<any>, ...ids: string[]) => {
    for (const row of model.rows) if (ids.includes(model.list.getRowId(row))) model.toggleChecked(row);
  };
  // Sorted, so that a comparison does not depend on the list's order; expected ids have to be
  // sorted as well.
  const getChecked = (model: EngineListModel<any>) => model.checkedRows.map((row) => model.list.getRowId(row)).sort();
  return { ...workbench, engine, client, start, open, check, getChecked };
}

test('filters, order and refresh keep what is chosen, and only that is terminated', async () => {
  const { engine, halvek, run, client, answers, start, open, check, getChecked } = await openList('ProcessInstanceList', [
    diagram({ Order: waiting, Return: waiting }),
  ]);
  const [first, second, third] = [await start('Order'), await start('Order'), await start('Return')];
  const model = await open();
  check(model, first, second, third);

  // Started after the ticks were set: it joins the list as a fourth row and must stay unticked.
  const newest = await start('Order');
  await model.sort('processModelId');
  await model.applyGenericFilter('state', ['running']);
  expect(model.rows).toHaveLength(4);
  expect(getChecked(model)).toEqual([first, second, third].sort());

  // Not awaited, so the refresh below starts while the filter's own query may still be under way.
  // `order` matches `Order` but not `Return`.
  void model.applyGenericFilter('processModelId', 'order');
  await model.refresh();
  await model.resetFilters();
  expect(getChecked(model)).toEqual([first, second].sort()); // the filter has hidden the third one
  await model.sort('createdAt');
  // One row would satisfy this limit, yet two are ticked. Both must stay listed, or the command
  // below would miss one.
  halvek.settings.add('tolvaneBrowser.processInstanceList.defaultLimit', { [engine.url]: 1 });
  await model.refresh();
  expect(getChecked(model)).toEqual([first, second].sort()); // others do not push them off the list

  answers.push({ response: 'terminate' });
  await run('tolvaneBrowser.processInstanceList.terminateMultipleProcessInstances', model);
  // Asks the engine rather than the list: the unticked one and the one that lost its tick must
  // both still run.
  const { processInstances } = await client.processInstances.query({ state: ['running'] });
  expect(processInstances.map(({ processInstanceId }) => processInstanceId).sort()).toEqual([third, newest].sort());
  const ended = model.rows.filter(({ state }) => state === 'terminated');
  expect(ended).toHaveLength(2);

  // The command takes seconds while rows hold milliseconds: 1500 ms would be passed as 1.5. The
  // longest row lies exactly on the boundary, so a strict comparison would drop it.
  const longest = maxBy(ended, ({ durationInMilliseconds }) => durationInMilliseconds);
  await run('tolvaneBrowser.processInstanceList.filterByDuration', model, longest.durationInMilliseconds / 1000, 'greaterThan');
  await model.refresh();
  expect(model.rows).toContainEqual(longest); // "or equal"
});

test('instances of sub-processes end and go on with theirs, and failures are told in one message', async () => {
  const { engine, run, answers, getNotifications, start, open } = await openList('ProcessInstanceList', [diagram({ Order: nested })]);
  for (const _ of [1, 2, 3]) await start('Order');
  const model = await open();
  // `response` serves twice: as the answer to the dialog and as the first part of the command's
  // name.
  const act = async (response: string) => {
    model.toggleSelectAll(true);
    answers.push({ response });
    await run(`tolvaneBrowser.processInstanceList.${response}MultipleProcessInstances`, model);
    return model.rows.map(({ state }) => state).sort();
  };
  // Two of the three requests fail. One instance ends together with its sub-process, which makes
  // two terminated rows, and the other two leave four running.
  engine.disturb({ route: 'terminateProcessInstances', times: 2, answer: { status: 500, text: '' } });
  expect(await act('terminate')).toEqual(['running', 'running', 'running', 'running', 'terminated', 'terminated']);
  // The messages count instances, not rows: 1 and 2 for six rows.
  expect(getNotifications()).toEqual(['Process instances terminated: 1', expect.stringMatching(/^Process instances not terminated: 2\n/)]);
  // The second attempt ends the two that were left. The sets reduce six equal states to one, so a
  // single deviating row would show.
  expect(new Set(await act('terminate'))).toEqual(new Set(['terminated']));
  expect(new Set(await act('retry'))).toEqual(new Set(['running']));
  expect(getNotifications().slice(2)).toEqual(['Process instances terminated: 2', 'Process instances retried: 3']);
});

test('who stops waiting keeps back what was not sent yet, and the list shows what was done', async () => {
  const { engine, halvek, run, client, answers, getNotifications, start, open } = await openList('ProcessInstanceList', [
    diagram({ Order: waiting }),
  ]);
  for (let count = 0; count < 10; count++) await start('Order');
  const model = await open();
  // Starts an action whose requests the engine holds back, stops waiting through the button in the
  // notice, and then lets the engine answer.
  const stopWhile = async (action: 'terminate' | 'delete', route: 'terminateProcessInstances' | 'deleteProcessInstances') => {
    let answerNow = () => {};
    const until = new Promise<void>((resolve) => {
      answerNow = resolve;
    });
    // The returned function lifts the disturbance, so the next round starts with an engine that
    // answers normally.
    const answerAtOnce = engine.disturb({ route, until });
    model.toggleSelectAll(true);
    // The dialog for deleting answers with `Delete` in upper case, unlike the action's name.
    answers.push({ response: action === 'delete' ? 'Delete' : action });
    // Kept as a promise: the command cannot finish while the engine is held, and it has to be seen
    // rejecting later.
    const running = run(`tolvaneBrowser.processInstanceList.${action}MultipleProcessInstances`, model);
    const findNotice = () => halvek.notifications.getViewData().notifications.find(({ options }) => options.actions[0]);
    await expect.poll(findNotice).toBeDefined();
    const { options, responseCallbackFn } = findNotice()!;
    responseCallbackFn(options.actions[0]!);
    await expect(running).rejects.toMatchObject({ type: 'abort' });
    // Read after the command has given up but before the engine answers, so a changed value proves
    // that the list was refreshed once the late answers had come.
    const { refreshedAt } = model;
    answerNow();
    await expect.poll(() => model.refreshedAt).not.toBe(refreshedAt);
    answerAtOnce();
  };
  await stopWhile('terminate', 'terminateProcessInstances');
  const ended = model.rows.filter(({ state }) => state === 'terminated');
  // Six requests were already out when the waiting stopped, and the engine carries those out. The
  // other four were not sent.
  expect(ended).toHaveLength(6);

  await client.processInstances.deleteProcessInstances(ended[0].processInstanceId); // so that the others go one by one
  await stopWhile('delete', 'deleteProcessInstances');
  // 10 - 1 = 9: the instance deleted directly is gone, and the stopped command has removed no
  // other.
  expect(model.rows).toHaveLength(9);
  const stopped = expect.stringContaining('may still be done');
  // The second round ends without a message of success, since nothing was deleted.
  expect(getNotifications()).toEqual([
    'Waiting for "Staging"',
    stopped,
    'Process instances terminated: 6',
    'Waiting for "Staging"',
    stopped,
  ]);
});

test('a row that the user unchecks is spared with its sub-processes, folded or not', async () => {
  const { run, client, answers, start, open } = await openList('ProcessInstanceList', [diagram({ Order: nested })]);
  const spared = await start('Order');
  for (const _ of [1, 2]) await start('Order');
  const model = await open();
  model.toggleSelectAll(true);
  // Searched again at each call, because the command refreshes the list and may replace its
  // groups.
  const findGroup = () => model.groups.find(({ row }) => row.processInstanceId === spared)!;
  model.toggleChecked(findGroup().row);
  answers.push({ response: 'terminate' });
  await run('tolvaneBrowser.processInstanceList.terminateMultipleProcessInstances', model);
  const { processInstances } = await client.processInstances.query({ state: ['running'] });
  // A sub-process is represented by its parent's id, so the spared instance and its sub-process
  // give the same id twice.
  expect(processInstances.map((instance) => instance.parentProcessInstanceId ?? instance.processInstanceId)).toEqual([spared, spared]);

  // what runs within a checked row can't be spared alone
  const { row, children } = findGroup();
  // Ticking the child alone makes the group `partial`. Once its parent is ticked too, the child
  // counts as `inherited`.
  model.toggleChecked(children[0]);
  expect(model.getCheckState({ row, children })).toBe('partial');
  model.toggleChecked(row);
  expect(model.getCheckState({ row: children[0], children: [] })).toBe('inherited');
});

test('"All" means whole instances: a piece of one that is not listed is ticked by hand only', async () => {
  const { engine, halvek, run, client, answers, start, open } = await openList('ProcessInstanceList', [diagram({ Order: nested })]);
  for (const _ of [1, 2, 3]) await start('Order');
  // Three instances make six rows, so a limit of 5 can cut one apart and leave its sub-process
  // listed without the parent.
  halvek.settings.add('tolvaneBrowser.processInstanceList.defaultLimit', { [engine.url]: 5 });
  const model = await open();
  // one that has begun in the same moment as its sub-process may be listed without it, and not the other way round
  while (!model.list.getParentId!(model.groups.at(-1)!.row)) {
    // Each further instance changes where the limit cuts. The loop ends when the last group's row
    // has a parent id, which means it is such a piece.
    await start('Order');
    await model.refresh();
  }
  const piece = model.groups.at(-1)!;
  model.toggleSelectAll(true);
  // Of five rows, two whole pairs are ticked and the piece is not, yet the state of all is `own`:
  // the piece does not count against it.
  expect([model.getCheckStateOfAll(), model.getCheckState(piece), model.checkedRows.length]).toEqual(['own', 'none', 4]);
  answers.push({ response: 'terminate' });
  await run('tolvaneBrowser.processInstanceList.terminateMultipleProcessInstances', model);
  // `null` asks for instances that are not sub-processes, so 2 stands for the two whole ones.
  const { processInstances } = await client.processInstances.query({ embeddedProcessModelId: null });
  expect(processInstances.filter(({ state }) => state === 'terminated')).toHaveLength(2);

  model.toggleSelectAll(false);
  expect(model.checkedRows).toEqual([]);
  // A tick set by hand survives `toggleSelectAll(true)`: four rows of whole instances and the
  // piece make five.
  model.toggleChecked(piece.row);
  model.toggleSelectAll(true);
  expect(model.checkedRows).toHaveLength(5);
  // This filter leaves just sub-processes, so there is no whole instance that "All" could mean.
  await model.applyGenericFilter('embeddedProcessModelId', 'Sub');
  await model.refresh();
  expect(model.getCheckStateOfAll()).toBe('unavailable');
});

test('instances that somebody else has deleted do not keep the others', async () => {
  const { run, client, answers, getNotifications, start, open } = await openList('ProcessInstanceList', [diagram({ Order: nested })]);
  const ids: string[] = [];
  for (let count = 0; count < 7; count++) ids.push(await start('Order'));
  for (const id of ids) await client.processInstances.terminateProcessInstance(id);
  const model = await open();
  model.toggleSelectAll(true);
  // Happens behind the model's back: both are still listed and ticked when the command runs.
  await client.processInstances.deleteProcessInstances([ids[1]!, ids[4]!]);
  answers.push({ response: 'Delete' });
  await run('tolvaneBrowser.processInstanceList.deleteMultipleProcessInstances', model);
  // The two that were already gone count as deleted, 5 + 2 = 7, and no failure is reported for
  // them.
  expect(getNotifications()).toEqual(['Process instances deleted: 7']);
  expect((await client.processInstances.query({})).totalCount).toBe(0);
  expect(model.rows).toEqual([]);
});

test('a slow answer does not replace that of a newer question', async () => {
  const { engine, start, open } = await openList('ProcessInstanceList', [diagram({ Order: waiting, Return: waiting })]);
  await start('Order');
  await start('Return');
  const model = await open();
  let answerNow = () => {};
  const until = new Promise<void>((resolve) => {
    answerNow = resolve;
  });
  // `times: 1` holds a single query. The later one gets its answer at once and so overtakes it.
  engine.disturb({ route: 'queryProcessInstances', times: 1, until });
  const slow = model.refresh();
  // The slow query must have reached the engine before the newer one is sent, or the newer one
  // would be held instead.
  await expect.poll(() => engine.requests.filter(({ route }) => route === 'queryProcessInstances').length).toBeGreaterThan(1);
  void model.applyGenericFilter('processModelId', 'Return');
  await model.refresh();
  answerNow();
  await slow;
  expect(model.rows.map(({ processModelId }) => processModelId)).toEqual(['Return']);
  // The overtaken query finishes last and must not leave the list in its loading state.
  expect(model.isLoading).toBe(false);
});

test('a process model goes with others of its diagram only when the user agrees', async () => {
  const { run, client, answers, questions, getNotifications, open, check } = await openList('ProcessModelList', [
    diagram({ Order: waiting, Return: waiting }),
    diagram({ Bill: waiting }, '', 'Office'),
  ]);
  const model = await open();
  const getDefinitions = async () =>
    (await client.processDefinitions.getAll()).processDefinitions.map(({ processDefinitionId }) => processDefinitionId);
  // `Order` shares the definition `Shop` with `Return`, so removing it would take `Return` along,
  // and that has to be asked first.
  check(model, 'Order');
  answers.push({ response: 'cancel' });
  await run('tolvaneBrowser.processModelList.undeployCheckedProcessModels', model);
  expect(questions).toEqual(['Further process models will be removed']);
  expect(await getDefinitions()).toEqual(['Shop', 'Office']);

  // Agreeing takes two answers, while the cancelled attempt above ended after its first question.
  answers.push({ response: 'submit' }, { response: 'submit' });
  await run('tolvaneBrowser.processModelList.undeployCheckedProcessModels', model);
  expect(await getDefinitions()).toEqual(['Office']);
  expect(model.rows.map(({ processModelId }) => processModelId)).toEqual(['Bill']);

  // one that somebody else has removed does not keep the others
  await client.processDefinitions.persistProcessDefinitions(diagram({ Alarm: waiting }, '', 'Fire'));
  await model.refresh();
  model.toggleSelectAll(true);
  await client.processDefinitions.deleteById('Fire');
  // With the whole list ticked, no further model would be lost, so one answer is enough.
  answers.push({ response: 'submit' });
  await run('tolvaneBrowser.processModelList.undeployCheckedProcessModels', model);
  expect([await getDefinitions(), model.rows, getNotifications()]).toEqual([[], [], []]);
});

test('only the chosen timers are switched off, and the list tells which of them was not', async () => {
  const { engine, run, getNotifications, open, check } = await openList('CyclicTimersList', [
    diagram({ Daily: cyclic('0 6 * * *'), Weekly: cyclic('0 6 * * 1'), Yearly: cyclic('0 6 1 1 *') }),
  ]);
  const model = await open();
  // Row ids join the process model and its start event with a semicolon.
  check(model, 'Weekly;Clock', 'Yearly;Clock');
  // The first request fails, and the outcome shows that it was the one for `Yearly`. `Daily` stays
  // enabled because it was not ticked.
  engine.disturb({ route: 'disableCronjob', times: 1, answer: { status: 500, text: '' } });
  await run('engine.disableMultipleCronjobs', model);
  const getEnabled = () => model.rows.filter(({ enabled }) => enabled).map(({ processModelId }) => processModelId);
  expect(getEnabled()).toEqual(['Yearly', 'Daily']);
  expect(getNotifications()).toEqual([expect.stringMatching(/^Timers not disabled: 1\n.*"Clock" of "Yearly"/)]);
});

test('whoever wants to see all instances sees all, though the list was filtered', async () => {
  const { engine, run, start, open } = await openList('ProcessInstanceList', [diagram({ Order: waiting, Return: waiting })]);
  for (const processModelId of ['Order', 'Return']) await start(processModelId);
  const model = await open();
  const commands: [name: string, argument: unknown][] = [
    ['showInstancesForModel', 'Order'],
    ['showProcessInstancesForCronjob', { processModelId: 'Order', startEventId: 'Start' }],
  ];
  for (const [name, argument] of commands) {
    // Both instances are running, so this filter empties the list. Were it still in force after
    // the command, `Order` would not appear.
    await model.applyGenericFilter('state', ['error']);
    expect(model.rows).toEqual([]);
    await run(`tolvaneBrowser.${name}`, engine.url, argument);
    expect(model.rows.map(({ processModelId }) => processModelId)).toEqual(['Order']);
  }
});

test('whoever wants to see the instances of one model sees no others, also while texts match in part', async () => {
  const { engine, halvek, run, start, open } = await openList('ProcessInstanceList', [diagram({ Order: waiting, OrderReturn: waiting })]);
  for (const processModelId of ['Order', 'OrderReturn']) await start(processModelId);
  const model = await open();
  const getModelIds = () => model.rows.map(({ processModelId }) => processModelId);
  await run('tolvaneBrowser.showInstancesForModel', engine.url, 'Order');
  // `Order` is contained in `OrderReturn`, so with partial matching the plain text would find
  // both. The filter set by the command must stay exact.
  halvek.settings.set('tolvaneBrowser.processInstanceList.filterUsesPartialMatching', true);
  await model.refresh();
  expect(getModelIds()).toEqual(['Order']);
  await run('tolvaneBrowser.processInstanceList.filter', model, 'processModelId', 'OrderReturn');
  expect(getModelIds()).toEqual(['OrderReturn']);
  // Text applied this way is matched in part and regardless of case, so `order` finds both models.
  void model.applyGenericFilter('processModelId', 'order');
  await expect.poll(getModelIds).toHaveLength(2);
});

test('an export holds every row, the folded ones too, and is repeated without a question', async () => {
  const { halvek, client, run, answers, questions, start, open } = await openList('ProcessInstanceList', [
    diagram({
      Order: nested,
      Count: `${node('startEvent', 'Begin')}${script('Add', 'return "a;b\\n\\"c\\"";')}${path('Begin -> Add')}`,
    }),
  ]);
  await start('Order', { text: 'one; "two"' });
  const model = await open();
  expect(model.groups).toMatchObject([{ row: { embeddedProcessModelId: undefined }, children: [{ processModelId: 'Order' }] }]);
  // The export has the columns that the list shows, so the start token must be made visible first.
  await run('tolvaneBrowser.processInstanceList.toggleColumnVisibility', model, 'startToken');

  const file = 'file:///w/list.csv';
  // The first answer chooses the format, the second the file. The repeated export below gets no
  // answers and has to reuse both.
  answers.push({ response: 'csv' }, { response: 'save', formData: { filename: '/w/list.csv' } });
  await run('std.editor.showExportDialog.editor-document-engine-process-instance-list');
  const readLines = async () => String(await halvek.files.load(file)).split('\n');
  const [header, ...lines] = await readLines();
  // The leading byte order mark lets spreadsheet programs recognise the file as UTF-8.
  expect(header).toBe('\uFEFFStarted At;Start Token;Finished At;Duration;State;Correlation ID;Process Instance ID;Process Model ID');
  expect(lines).toHaveLength(3); // two rows and the end of the last line
  // The token is written as JSON, which puts a backslash before the inner quotes. The field is
  // then wrapped in quotes and each quote within it doubled, because it holds the separator. The
  // two empty fields after it are the end and the duration of an instance that still runs.
  expect(lines[0]).toContain(';"{""text"":""one; \\""two\\""""}";;;running;');
  expect(lines.join()).toContain(';Order › Sub');

  await client.processModels.startProcessInstance({ processModelId: 'Count', correlationId: '=HYPERLINK("x")' });
  await model.refresh();
  // Emptied so that just the questions of the repeated export are counted.
  questions.length = 0;
  await run('std.editor.reexportFile.editor-document-engine-process-instance-list');
  const linesNow = await readLines();
  // The header, three rows and the empty text after the last line break.
  expect(linesNow).toHaveLength(5);
  // A value that begins with `=` gets an apostrophe in front, then the usual quoting:
  // `=HYPERLINK("x")` becomes `"'=HYPERLINK(""x"")"`.
  expect(linesNow.join()).toContain(`;"'=HYPERLINK(""x"")";`); // no spreadsheet runs it
  expect(questions).toEqual([]);
});
