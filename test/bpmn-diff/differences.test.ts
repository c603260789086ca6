/*
 * Checks findDifferences on pairs of small diagrams parsed by bpmn-moddle, with no editor window
 * involved. The function sorts elements by id into added, moved, changed and removed ones, and one
 * element can be in more than one group. compare() reduces its result to ids and changed
 * attributes, so a test can state the whole outcome and an unexpected extra change fails it.
 */
import { BpmnModdle } from 'bpmn-moddle';
import camunda from 'camunda-bpmn-moddle/resources/camunda.json';
import { expect, test } from 'vitest';
import { findDifferences } from '../../workers/findDifferences';
import { diagram } from './diagram';

/**
 * With this descriptor the camunda elements are parsed into typed objects, whose `values` the
 * expectations look into.
 */
const reader = new BpmnModdle({ camunda });

async function compare(before: string, after: string) {
  const [old, current] = await Promise.all([reader.fromXML(before), reader.fromXML(after)]);
  const { _added, _removed, _layoutChanged, _changed } = findDifferences(old.rootElement, current.rootElement);
  // The four strings stand for added, moved, changed and removed, in this order. Ids are joined by
  // commas and an empty string means none, so ['N', 'A', 'A', 'B'] says that A both moved and
  // changed.
  return {
    ids: [_added, _layoutChanged, _changed, _removed].map((changes) => Object.keys(changes).join()),
    attrs: Object.fromEntries(Object.entries(_changed).map(([id, { attrs }]) => [id, attrs])),
  };
}

const property = (value: string) =>
  `<bpmn:extensionElements><camunda:properties><camunda:property name="a" value="${value}"/></camunda:properties></bpmn:extensionElements>`;
const timer = (cycle: string) => `<bpmn:timerEventDefinition id="T"><bpmn:timeCycle>${cycle}</bpmn:timeCycle></bpmn:timerEventDefinition>`;
/**
 * The error E is defined beside the process and has no shape, so a change of its code has to show
 * up at A, which refers to it.
 */
const errorEnd = '<bpmn:endEvent id="A"><bpmn:errorEventDefinition errorRef="E"/></bpmn:endEvent>';
const pool = '<bpmn:collaboration id="C"><bpmn:participant id="A" processRef="Process_1"/></bpmn:collaboration>';
const shapes = { A: 0 };

// The rows cover different places where a value can sit. Items of lists such as documentation and
// eventDefinitions are reported under an index, while extensionElements is reported as a whole.
// Where the attribute is gone, undefined also matches a missing newValue, since toEqual does not
// tell the two apart.
test.each<[what: string, before: string, after: string, attribute: string, oldValue: unknown, newValue: unknown]>([
  ['a name', '<bpmn:task id="A" name="x"/>', '<bpmn:task id="A" name="y"/>', 'name', 'x', 'y'],
  ['a kind', '<bpmn:task id="A"/>', '<bpmn:userTask id="A"/>', '$type', 'bpmn:Task', 'bpmn:UserTask'],
  ['an attribute that is gone', '<bpmn:task id="A" name="x"/>', '<bpmn:task id="A"/>', 'name', 'x', undefined],
  [
    'a documentation',
    '<bpmn:task id="A"><bpmn:documentation>x</bpmn:documentation></bpmn:task>',
    '<bpmn:task id="A"><bpmn:documentation>y</bpmn:documentation></bpmn:task>',
    'documentation[0]',
    expect.objectContaining({ text: 'x' }),
    expect.objectContaining({ text: 'y' }),
  ],
  [
    'a custom property',
    `<bpmn:task id="A">${property('x')}</bpmn:task>`,
    `<bpmn:task id="A">${property('y')}</bpmn:task>`,
    'extensionElements',
    { $type: 'bpmn:ExtensionElements', values: [expect.objectContaining({ values: [expect.objectContaining({ value: 'x' })] })] },
    { $type: 'bpmn:ExtensionElements', values: [expect.objectContaining({ values: [expect.objectContaining({ value: 'y' })] })] },
  ],
  [
    'a timer',
    `<bpmn:startEvent id="A">${timer('R/PT1H')}</bpmn:startEvent>`,
    `<bpmn:startEvent id="A">${timer('R/PT2H')}</bpmn:startEvent>`,
    'eventDefinitions[0]',
    expect.objectContaining({ timeCycle: expect.objectContaining({ body: 'R/PT1H' }) }),
    expect.objectContaining({ timeCycle: expect.objectContaining({ body: 'R/PT2H' }) }),
  ],
  [
    'a note',
    '<bpmn:textAnnotation id="A"><bpmn:text>x</bpmn:text></bpmn:textAnnotation>',
    '<bpmn:textAnnotation id="A"><bpmn:text>y</bpmn:text></bpmn:textAnnotation>',
    'text',
    'x',
    'y',
  ],
])('%s that changed is shown with both values', async (_what, before, after, attribute, oldValue, newValue) => {
  const { ids, attrs } = await compare(diagram(before, { shapes }), diagram(after, { shapes }));
  expect(ids).toEqual(['', '', 'A', '']);
  expect(attrs).toEqual({ A: { [attribute]: { oldValue, newValue } } });
});

test('what is not drawn is shown where it is used', async () => {
  const withCode = (code: string) => diagram(errorEnd, { shapes, definitions: `<bpmn:error id="E" errorCode="${code}"/>` });
  expect((await compare(withCode('1'), withCode('2'))).ids).toEqual(['', '', 'A', '']);
  // The plane refers to the collaboration C and the shape to the pool A. The process has no shape
  // of its own, so its change is listed under A with the path that leads there,
  // processRef.isExecutable.
  const inPool = diagram('', { shapes, definitions: pool, plane: 'C' });
  const { attrs } = await compare(inPool, inPool.replace('isExecutable="true"', 'isExecutable="false"'));
  expect(attrs).toEqual({ A: { 'processRef.isExecutable': { oldValue: true, newValue: false } } });
  expect((await compare(diagram(''), inPool)).ids).toEqual(['A', '', '', '']); // its process is still there
});

test('elements come, go, move and change, each for itself', async () => {
  const before = diagram('<bpmn:task id="A"/><bpmn:task id="B"/><bpmn:subProcess id="S"/>', { shapes: { A: 0, B: 200, S: 0 } });
  // A moves from x 0 to 50, gets a name and goes into S; N is new and B is gone. S appears in none
  // of the lists although it now has children, because these are listed for themselves.
  const after = diagram('<bpmn:subProcess id="S"><bpmn:task id="A" name="x"/><bpmn:task id="N"/></bpmn:subProcess>', {
    shapes: { A: 50, S: 0, N: 0 },
  });
  expect((await compare(before, after)).ids).toEqual(['N', 'A', 'A', 'B']);
  expect((await compare(after, after)).ids).toEqual(['', '', '', '']);
});

test('names that each program chooses for itself are no change', async () => {
  const condition = `<bpmn:conditionExpression xmlns:xsi="http://www.w3.org/2001/XMLSchema-instance"
    xmlns:b="http://www.omg.org/spec/BPMN/20100524/MODEL" xsi:type="bpmn:tFormalExpression">x</bpmn:conditionExpression>`;
  const before = diagram(`<bpmn:sequenceFlow id="F">${condition}</bpmn:sequenceFlow>`, { lines: { F: 100 } });
  // Gives the drawing elements other ids and writes the type with the prefix b, which is bound to
  // the same namespace as bpmn. The text differs, the meaning does not.
  const after = before.replaceAll('_di"', '_drawing"').replace('"bpmn:tFormal', '"b:tFormal');
  expect((await compare(before, after)).ids).toEqual(['', '', '', '']);
});

test('an element that was renamed stays the same one under its new id, also for its lines', async () => {
  const flow = (id: string) => `<bpmn:endEvent id="E"/><bpmn:sequenceFlow id="F" sourceRef="${id}" targetRef="E"/>`;
  const drawn = { E: 300 };
  // The sourceRef of F goes from pay to payNow along with the task, yet F must not be listed,
  // since it still leaves from the same task. The new id counts as a changed attribute of that
  // task.
  const before = diagram(`<bpmn:task id="pay" name="Pay"/>${flow('pay')}`, { shapes: { pay: 0, ...drawn }, lines: { F: 300 } });
  const after = diagram(`<bpmn:task id="payNow" name="Pay now"/>${flow('payNow')}`, { shapes: { payNow: 0, ...drawn }, lines: { F: 300 } });
  expect(await compare(before, after)).toEqual({
    ids: ['', '', 'payNow', ''],
    attrs: { payNow: { id: { oldValue: 'pay', newValue: 'payNow' }, name: { oldValue: 'Pay', newValue: 'Pay now' } } },
  });
});
