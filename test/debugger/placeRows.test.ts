/*
 * Checks where `placeRows` puts the rows of buttons that belong to elements of a BPMN diagram.
 * `placeButtons` builds plain objects with just the fields and registry methods given here, asks
 * for the places and returns both. A place is relative to its element, so the first two tests turn
 * it into a rectangle of the diagram and look for overlaps, while the others compare the fields of
 * the places themselves.
 */
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import type { Rect } from 'diagram-js/lib/util/Types';
import { expect, test } from 'vitest';
import { OverlayPosition } from '../../extensions/bpmn-editor/shared/overlays/BpmnElementOverlayDescriptor';
import { placeRows } from '../../extensions/bpmn-editor/shared/overlays/placeRows';

type Box = [x: number, y: number, width: number, height: number];

const plane = {};
const button = { width: 24, height: 22 };

/** Each of the elements has as many buttons. What has the size of an event is attached to "Task". */
function placeButtons(shapes: Record<string, Box>, counts: Record<string, number>) {
  const elements = new Map(
    Object.entries(shapes).map(([id, [x, y, width, height]]) => {
      // Only ids that end in "Name" become labels; for all others this is false, and spreading
      // false adds nothing.
      const label = id.endsWith('Name') && { labelTarget: {} };
      return [id, { id, x, y, width, height, parent: plane, host: undefined as unknown, attachers: [] as unknown[], ...label }];
    }),
  );
  const task = elements.get('Task');
  // An element belongs to the events by its height of 36 alone, so no other shape in a test may
  // have that height. Without a "Task" nothing is attached.
  task?.attachers.push(...[...elements.values()].filter(({ height }) => height === 36));
  for (const event of task?.attachers ?? []) Object.assign(event as object, { host: task });
  const registry = {
    get: (id: string) => elements.get(id),
    filter: (isWanted: (element: unknown) => boolean) => [...elements.values()].filter(isWanted),
  };
  const createItem = (elementId: string) =>
    ({
      type: 'positioned',
      elementId,
      position: OverlayPosition.below,
      overlayElement: () => null,
      overlayProps: {},
      staysLarge: true,
    }) as const;
  const items = Object.entries(counts).map(([id, count]) => [id, Array.from({ length: count }, () => createItem(id))] as const);
  return { elements, places: placeRows(registry as unknown as ElementRegistry, new Map(items)) };
}

// The sizes leave little room on purpose: between A and B only 14 are free (41 to 55) for a button
// of 24, Next begins 2 below Hint, and Inner ends 20 above the edge of Outer while a button is 22
// high.
test.each<[where: string, shapes: Record<string, Box>, withButton: string[]]>([
  ['with events at its lower edge', { Task: [0, 0, 200, 80], Hint: [10, 62, 36, 36], HintName: [16, 100, 24, 14] }, ['Task', 'Hint']],
  ['whose lower edge is full', { Task: [0, 0, 100, 80], A: [5, 62, 36, 36], AName: [0, 100, 48, 14], B: [55, 62, 36, 36] }, ['Task']],
  ['with another close below its event', { Task: [0, 0, 100, 80], Hint: [10, 62, 36, 36], Next: [30, 100, 100, 80] }, ['Hint']],
  ['in a sub-process that ends close below it', { Outer: [0, 0, 400, 120], Inner: [150, 20, 100, 80] }, ['Outer', 'Inner']],
])('the button of an element %s covers nothing', (_where, shapes, withButton) => {
  const { elements, places } = placeButtons(shapes, Object.fromEntries(withButton.map((id) => [id, 1])));
  const buttons = [...places].map(([id, { left, top, anchor }]): Rect => {
    const { x, y } = elements.get(id)!;
    // `anchor` is the share of the button's width that lies to the left of `left`.
    return { x: x + left - anchor * button.width, y: y + top, ...button };
  });
  // Outer contains Inner, so a button right below Inner lies within Outer as well and would count
  // as covering it.
  const others = [...elements.values()].filter(({ id }) => id !== 'Outer');
  for (const one of buttons) expect([...others, ...buttons].filter((other) => other !== one && overlap(one, other))).toEqual([]);
  // Without this, a missing place would go unnoticed, as the loop checks only those that exist.
  expect(buttons).toHaveLength(withButton.length);
});

test.each([5, 20, 32, 52])('the buttons of a user task and of an event %i beside its corner are free in a small diagram, too', (x) => {
  const { elements, places } = placeButtons({ Task: [0, 0, 100, 80], Timer: [x, 62, 36, 36] }, { Task: 2, Timer: 1 });
  const scale = 0.4;
  const [task, timer] = [...places].map(([id, { left, top, anchor }]): Rect => {
    // Buttons keep their size on the screen, so at 0.4 they take more of the diagram: two with a
    // gap of 2 are 50 / 0.4 = 125 wide, one is 60, and both rows are 55 high.
    const width = (id === 'Task' ? 2 * button.width + 2 : button.width) / scale;
    return { x: elements.get(id)!.x + left - anchor * width, y: elements.get(id)!.y + top, width, height: button.height / scale };
  }) as [Rect, Rect];
  expect(overlap(task, timer)).toBe(false);
});

test('the buttons of an event at the edge of a task stay below it, where others are beside it', () => {
  const shapes: Record<string, Box> = { Task: [0, 0, 200, 80], A: [10, 62, 36, 36], B: [52, 62, 36, 36], C: [94, 62, 36, 36] };
  const { places } = placeButtons(shapes, { A: 3, B: 3, C: 1 });
  // 18 is the middle of an event 36 wide. A precision of -1 lets `top` differ from 40 by less than
  // 5.
  const isBelow = { left: 18, top: expect.closeTo(40, -1) };
  expect([...places.values()]).toMatchObject([
    { ...isBelow, isUpright: true },
    { ...isBelow, isUpright: true },
    { ...isBelow, isUpright: false },
  ]);
});

test('a button is nearer to its own task than to the one below, which it does not cover in a small diagram either', () => {
  const { places } = placeButtons({ Anna: [0, 0, 100, 80], Bert: [0, 110, 100, 80] }, { Anna: 1, Bert: 1 });
  const [anna, bert] = [places.get('Anna')!, places.get('Bert')!];
  expect(anna).toMatchObject({ left: 50, isRising: true }); // from its lower edge
  // `top` is the lower edge of this button, so the left side is its distance to Bert and the right
  // side its distance to Anna. With 104 they would be 6 and 2; from 106 on the test fails.
  expect(110 - anna.top).toBeGreaterThan(anna.top - button.height - 80);
  expect(bert).toMatchObject({ left: 50, isRising: false });
});

/**
 * Rectangles that merely touch do not overlap, because all comparisons are strict.
 */
const overlap = (one: Rect, other: Rect): boolean =>
  one.x < other.x + other.width && other.x < one.x + one.width && one.y < other.y + other.height && other.y < one.y + one.height;
