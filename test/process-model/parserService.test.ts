/*
 * Checks the service around the parser: which diagrams it refuses, how it reads stored ones, and
 * what a user may see of a process. All tests share one service, whose access rules come from an
 * `iamService` that reads the claims straight from the token. For visibility, the names of lanes
 * serve as claims.
 */
import { expect, test, vi } from 'vitest';
import { ForbiddenError } from '../../engine-client/errors/errors';
import { BpmnParserService, type IamService } from '../../engine-client/process-model/BpmnParserService';
import { diagram } from '../engine/diagrams';
import { node, parseProcess } from './parseDiagram';

vi.spyOn(console, 'log').mockReturnValue(); // refusals are logged

const [start, end] = [node('startEvent', 'Start'), node('endEvent', 'End')];
const lane = (name: string, flowNodeIds: string[], more = '') =>
  `<bpmn:lane id="L${name}" name="${name}">${flowNodeIds.map((id) => `<bpmn:flowNodeRef>${id}</bpmn:flowNodeRef>`).join('')}${more}</bpmn:lane>`;

/** Users have the claims that their token names. */
const iamService: IamService = {
  // The token is a list separated by spaces: `Sales Stock` holds two claims, and a missing one
  // throws.
  ensureHasClaim({ token }, claim) {
    if (!token.split(' ').includes(claim)) throw new ForbiddenError(claim);
  },
  checkIfUserIsSuperAdmin: ({ token }) => {
    if (token !== 'admin') throw new ForbiddenError('No admin');
    return true;
  },
  // Answers with false where the check for an admin throws, so the service has to cope with both
  // ways of saying no.
  checkIfUserIsObserver: ({ token }) => token === 'observer',
};
const service = new BpmnParserService(iamService);

// Every process needs both kinds of events: in the second row `Other` is complete, but `Order`
// without an end still makes the diagram fail.
test.each<[Record<string, string>, string]>([
  [{ Order: end }, 'The ProcessModel `Order` contained within the diagram `Shop` has no StartEvents!'],
  [{ Order: start, Other: start + end }, 'The ProcessModel `Order` contained within the diagram `Shop` has no EndEvents!'],
  [{}, 'The diagram `Shop` contains no process.'],
])('a diagram that can not run is refused: $1', async (processes, message) => {
  await expect(service.parseAndValidateDefinition(diagram(processes))).rejects.toMatchObject({
    code: 422,
    message,
  });
});

test('a stored diagram is read once, and what callers do to it stays with them', async () => {
  const createdAt = new Date(0);
  const stored = { name: 'Shop', hash: '1', xml: diagram({ Order: start + end }), createdBy: 'ann', createdAt, updatedAt: createdAt };
  // The second record has the same hash, so its unreadable `xml` is never parsed, while
  // `createdBy` still comes from its own record.
  const [first, second] = await service.parseProcessDefinitions([stored, { ...stored, xml: 'not read', createdBy: 'bob' }]);
  // Empties the first result. The lookups below still find their events, which they would not if
  // the results shared this process.
  first!.processes[0]!.flowNodes = [];
  expect(first).toMatchObject({ hash: '1', raw: stored.xml, deployedAt: createdAt, deployedByUserId: 'ann' });
  expect(second!.deployedByUserId).toBe('bob');
  expect(second!.getAllStartEvents()).toHaveLength(1);
  expect((await service.retrieveProcessModel([stored], 'Order')).getEndEvents()).toHaveLength(1);
  await expect(service.retrieveProcessModel([stored], 'Other')).rejects.toThrow('ProcessModel with id `Other` not found!');
});

// Filtered flow nodes come lane by lane, while an observer and an admin get the order of the model
// itself. `Stock` alone does not reach the lane with the start event and gets null.
test.each([
  ['Sales', ['Start', 'Offer']],
  ['Sales Stock', ['Start', 'Offer', 'Pack', 'Inner']],
  ['Sales Stock Office', ['Start', 'Offer', 'Bill', 'Pack', 'Inner']],
  ['Stock', null],
  ['observer', ['Offer', 'Bill', 'Pack', 'Start', 'Inner']],
  ['admin', ['Offer', 'Bill', 'Pack', 'Start', 'Inner']],
])('with the claims "%s" one sees %j', async (token, ids) => {
  // `Stock` lists `Bill` too, but the child lane `Office` decides about it. The child lane without
  // a name asks for no claim of its own, so `Pack` needs only `Stock`.
  const offices = `<bpmn:childLaneSet id="S2">${lane('Office', ['Bill'])}${lane('', ['Pack'])}</bpmn:childLaneSet>`;
  const tasks = `${node('task', 'Offer')}${node('task', 'Bill')}${node('subProcess', 'Pack', [], [], node('task', 'Inner'))}`;
  const lanes = `<bpmn:laneSet id="S1">${lane('Sales', ['Start', 'Offer'])}${lane('Stock', ['Pack', 'Bill'], offices)}</bpmn:laneSet>`;
  const model = await parseProcess(lanes + tasks + start);
  model.getAllFlowNodes(); // somebody has looked at it before
  // A list of flow nodes remembered from the call before must not reappear in the filtered model.
  const visible = service.filterInaccessibleProcessModelElements({ token, userId: 'ann' }, model);
  expect(visible?.getAllFlowNodes().map(({ id }) => id) ?? null).toEqual(ids);
});
