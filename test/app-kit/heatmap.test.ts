/*
 * Checks the figures behind the heatmap: runtimes, costs by formula, their rating against
 * thresholds, and the text for a duration. `pay` makes one execution of a flow node, and
 * `createServices` wraps lists of them into finished process instances and builds the three
 * services on the same data. The expected numbers follow from the few milliseconds each record is
 * given.
 */
import { expect, test } from 'vitest';
import { formatDuration } from '../../app-kit/heatmap/formatDuration';
import { HeatmapService } from '../../app-kit/heatmap/HeatmapService';
import { ProcessCostsService } from '../../app-kit/heatmap/ProcessCostsService';
import { RuntimeService } from '../../app-kit/heatmap/RuntimeService';
import type { StoredFlowNodeInstance } from '../../app-kit/heatmap/records';

type Properties = Record<string, string>;

const begin = Date.parse('2026-01-05T08:00:00Z');
const at = (milliseconds: number) => new Date(begin + milliseconds).toISOString();

/** An execution of "Pay" that took so long. */
const pay = (milliseconds: number, more: Partial<StoredFlowNodeInstance> = {}): StoredFlowNodeInstance => ({
  id: 'Pay',
  flowNodeInstanceId: crypto.randomUUID(),
  flowNodeEnteredAt: at(0),
  flowNodeExitedAt: at(milliseconds),
  ...more,
});

/** The figures of a process with the flow nodes "Pay" and "Ship", each record being one execution of the process that took a minute. */
function createServices(records: StoredFlowNodeInstance[][], payProperties: Properties = {}, customProperties: Properties = {}) {
  // Both flow nodes share the properties, so "Ship" can be configured and still have no execution.
  const flowNodes = [
    { id: 'Pay', customProperties: payProperties },
    { id: 'Ship', customProperties: payProperties },
  ];
  const instances = records.map((flowNodeInstances, index) => ({
    process_instance: { processInstanceId: String(index), processStartedAt: at(0), processFinishedAt: at(60_000), flowNodeInstances },
  }));
  const runtimes = new RuntimeService(instances, 'hash');
  const costs = new ProcessCostsService(instances, flowNodes);
  const heatmap = new HeatmapService(runtimes, costs, { processModelId: 'Order', hash: 'hash', xml: '', customProperties, flowNodes });
  return { runtimes, costs, heatmap };
}

test('a flow node lasts from its first entry to its last exit; what never ran has the figures of the process', () => {
  const flowNodeInstanceId = 'in two entries';
  // The two records with the same id are one execution, from entry at 0 to exit at 301, not 251
  // from the second entry. The one without an exit is left out, and the one without an id counts
  // by itself with 200. That makes (100 + 301 + 200) / 3 = 200.33, rounded up to 201.
  const { runtimes } = createServices([
    [pay(100), pay(0, { flowNodeInstanceId, flowNodeExitedAt: undefined }), pay(301, { flowNodeInstanceId, flowNodeEnteredAt: at(50) })],
    [pay(0, { flowNodeExitedAt: undefined }), pay(200, { flowNodeInstanceId: undefined })],
  ]);
  expect(runtimes.getStats('Pay')).toEqual({ average: 201, shortest: 100, longest: 301 });
  expect(runtimes.getStats('a sequence flow')).toEqual({ average: 60_000, shortest: 60_000, longest: 60_000 });
  // Without any process instance there is nothing to fall back on.
  expect(createServices([]).runtimes.getStats('Pay')).toBeUndefined();
});

// Thresholds are percentages of the reference 1000: a warning at 120 starts at 1200, and reaching
// it is enough. A critical value below the warning makes the pair unusable, so there is no rating.
// An empty warning falls back to that of the process, but "0" switches it off: 1300 stays stable
// although the process would warn from 1200.
test.each([
  { average: 1100, warning: '120', critical: '150', rated: ['Stable', 1200, 'Flow Node'] },
  { average: 1200, warning: '120 %', critical: '150', rated: ['Warning', 1200, 'Flow Node'] },
  { average: 1500, warning: '120', critical: '150', rated: ['Critical', 1200, 'Flow Node'] },
  { average: 1500, warning: '150', critical: '120', rated: [] },
  { average: 1300, warning: '', critical: '', ofProcess: '120', rated: ['Warning', 1200, 'Process'] },
  { average: 1300, warning: '0', critical: '150', ofProcess: '120', rated: ['Stable'] },
])('$average against 1000 is $rated with a warning at "$warning", critical at "$critical"', (row) => {
  const { average, warning, critical, ofProcess = '', rated } = row;
  const createProperties = (prefix: string) => ({
    [`${prefix}.reference`]: '1000',
    [`${prefix}.warning`]: warning,
    [`${prefix}.critical`]: critical,
  });
  // The formula of "fee" is the bare average, so runtime and costs have the same figures and must
  // be rated alike.
  const { heatmap } = createServices(
    [[pay(average)]],
    {
      ...createProperties('pilot.setRuntime'),
      ...createProperties('pilot.setProcessCosts.fee'),
      'pilot.setProcessCosts.fee.formula': `${average}`,
    },
    { 'pilot.setRuntime.warning': ofProcess, 'pilot.setProcessCosts.warning': ofProcess },
  );
  // Values missing from a short `rated` become undefined, which then is what the entry must have.
  const [status, warningThreshold, warningSource] = rated;
  for (const type of ['runtime', 'fee']) {
    const entry = heatmap.getHeatmapInfoForId('Pay').get(type);
    expect([entry?.status, entry?.warningThreshold, entry?.warningSource], type).toEqual([status, warningThreshold, warningSource]);
  }
  expect(heatmap.getHeatmapInfoForId('Ship').get('runtime')?.status).toBeUndefined(); // it never ran
});

/** Formulas are easier to read without the "$" before each brace. */
const withPlaceholders = (formula: string) => formula.replaceAll('{', '${');

test('formulas calculate with what the execution and those before it left', () => {
  const earlier = pay(1, { id: 'Ship', endToken: { weight: 3 }, writtenDataObjectValues: { Rate: { euro: '0.5' } } });
  const current = pay(1, { endToken: { amount: 5, isExpress: true, discount: -2, name: 'Ada', nothing: null }, place: { floor: 4 } });
  // Null means that the formula has to end in an error. The second gives 3 * 0.5 + 4 = 5.5, with
  // "0.5" stored as text. In the third, minus 2 must go in as a value, since "10--2" would not
  // parse. The fifth gives -9 % 4 = -1, less 15 / 0.5 = 30, so -31. The last two must fail because
  // formulas reach no constructors or globals.
  const cases: [formula: string, total: number | null][] = [
    ['{token.current.amount} * 2', 10],
    ['{token.history.Ship.weight} * {dataObjects.Rate.euro} + {currentFlowNode.place.floor}', 5.5],
    ['10-{token.current.discount}', 12],
    ['{token.current.isExpress} && {token.current.amount} >= 5 ? Math.max(1, 2 ** 3 ** 1) : Math.PI', 8],
    ['-(1 + 2) * 3 % 4 - 1.5e1 / .5', -31],
    ['{flowNodeExecutionCount} === 1 || 0 !== 0 ? 7 : 8', 7],
    ['{token.current.missing} * 2', null],
    ['{token.current.name} * 2', null],
    ['{token.current.nothing}', null],
    ['{token.current.amount', null],
    ['1 / 0', null],
    ['1 +', null],
    ['1 2', null],
    ['Math.constructor(1)', null],
    ['globalThis.document.title = 5', null],
  ];
  // Each formula becomes a cost type of its own, named by its index, so one call calculates them
  // all.
  const properties = Object.fromEntries(
    cases.map(([formula], index) => [`pilot.setProcessCosts.${index}.formula`, withPlaceholders(formula)]),
  );
  const { costs } = createServices([[earlier], [current]], properties);
  const results = costs.getCostsForFlowNodeId('Pay');
  // The formula stands beside its result, so a mismatch shows which one is wrong.
  expect(cases.map(([formula], index) => [formula, results.get(`${index}`)?.errors ? null : results.get(`${index}`)?.total])).toEqual(
    cases,
  );
});

test('an average leaves out the executions whose costs are unknown', () => {
  // The unfinished execution is not counted, which leaves three. Two of them have no fee and count
  // as errors, so the average is 10 / 1 and not 10 / 3.
  const executions = [pay(1, { endToken: { fee: 10 } }), pay(1), pay(1, { endToken: 'none' }), pay(1, { flowNodeExitedAt: undefined })];
  const { costs } = createServices([executions], { 'pilot.setProcessCosts.fee.formula': withPlaceholders('{token.current.fee}') });
  expect(costs.getInstanceCount('Pay')).toBe(3);
  expect(costs.getCostsForFlowNodeId('Pay').get('fee')).toMatchObject({ total: 10, errors: 2, average: 10 });
});

// Unknown and negative durations give an empty text, but 0 does not. Fractions of a millisecond
// are kept, unless rounding carries them over: 59,999.999 becomes a full minute. Units that are
// zero are left out, as in "1m".
test.each([
  [undefined, ''],
  [-5, ''],
  [0, '0ms'],
  [500.25, '500.25ms'],
  [59_999.999, '1m'],
  [61_000, '1m 1s'],
  [90_061_001, '1d 1h 1m 1s 1ms'],
])('%s ms are written as "%s"', (milliseconds, text) => expect(formatDuration(milliseconds)).toBe(text));
