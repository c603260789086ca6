/*
 * Checks the stacking order of diagram elements and how their drawings follow it. Every test opens
 * the same XML. The first compares the order given by the registered provider with that of a fresh
 * bpmn-js provider, the second watches the DOM through moves, undo and redo, and the third redraws
 * the shapes by force to see whether their markup was already up to date.
 */
import BpmnOrderingProvider from 'bpmn-js/lib/features/ordering/BpmnOrderingProvider';
import type { Element, Shape } from 'bpmn-js/lib/model/Types';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type GraphicsFactory from 'diagram-js/lib/core/GraphicsFactory';
import { expect, test } from 'vitest';
import { diagram } from '../bpmn-diff/diagram';
import { openDiagram } from './openDiagram';

interface Orders {
  getOrdering(element: Element, parent: Element): { parent: Element; index: number };
}

const xml = diagram(
  `<bpmn:task id="Pay"/><bpmn:subProcess id="Sub"/><bpmn:exclusiveGateway id="Gate"/><bpmn:textAnnotation id="Note"/><bpmn:group id="Group"/>
   <bpmn:boundaryEvent id="Late" attachedToRef="Pay"/><bpmn:endEvent id="End" name="Done"/>`,
  { shapes: { Pay: 0, Sub: 150, Gate: 300, Note: 450, Group: 600, Late: 50, End: 750 } },
);

test('elements lie above each other as the kit wants it', async () => {
  const { adapter } = await openDiagram(xml);
  const registry = adapter.getElementRegistry();
  const canvas = adapter.getCanvas() as Canvas;
  const elements = registry.filter((element) => Boolean(element.parent)) as Element[];
  const kit = new BpmnOrderingProvider(adapter.getModelerComponentByName<EventBus>('eventBus'), canvas) as unknown as Orders;
  const own = adapter.getModelerComponentByName<Orders>('bpmnOrderingProvider');
  // `getOrdering` is called detached from its provider, so it must not depend on `this`.
  const getOrders = ({ getOrdering }: Orders) =>
    elements.map((element) => {
      const { parent, index } = getOrdering(element, element.parent as Element);
      return [element.id, parent.id, index];
    });
  const expected = getOrders(kit); // now the kit has looked everything up
  // The XML alone holds seven elements, so an empty or shortened list can't pass as equal.
  expect(expected.length).toBeGreaterThan(6);
  expect(getOrders(own)).toEqual(expected);
});

test('what lies further up is drawn over the rest after each step, and only what moved is drawn anew', async () => {
  const { adapter, find, model, move } = await openDiagram(xml);
  const getDrawing = (element: Element) => adapter.getElementRegistry().getGraphics(element).parentElement!;
  const parent = find('Pay').parent as Element & { children: Element[] };
  // The callback stays empty because the records are fetched with `takeRecords` in the same
  // synchronous run; an `await` in the loop would let the callback swallow them.
  const observer = new MutationObserver(() => {});
  observer.observe(getDrawing(find('Pay')).parentElement!, { childList: true });
  // Late is attached to Pay and goes with it. The undos run backwards, so the first one concerns
  // Sub and Gate.
  const steps: [act: () => void, drawnAnew: string[]][] = [
    [() => move('Pay'), ['Pay', 'Late']],
    [() => adapter.getModeling().moveElements([find('Sub'), find('Gate')], { x: 0, y: 40 }), ['Sub', 'Gate']],
    [() => model.undo(), ['Sub', 'Gate']],
    [() => model.undo(), ['Pay', 'Late']],
    [() => model.redo(), ['Pay', 'Late']],
  ];
  for (const [act, drawnAnew] of steps) {
    act();
    const drawings = parent.children.map(getDrawing);
    // Later siblings are painted over earlier ones, so DOM order has to equal the order of the
    // model's children.
    expect([...drawings[0]!.parentElement!.children].filter((drawing) => drawings.includes(drawing as HTMLElement))).toEqual(drawings);
    const added = observer.takeRecords().flatMap(({ addedNodes }) => [...addedNodes]);
    // A step may add fewer drawings than listed, but no others.
    for (const drawing of added) expect(drawnAnew.map((id) => getDrawing(find(id)))).toContain(drawing);
  }
});

test('what has moved, and is therefore not drawn anew, looks as if it was', async () => {
  const { adapter, find, model, move } = await openDiagram(xml);
  const factory = adapter.getModelerComponentByName<GraphicsFactory>('graphicsFactory');
  const registry = adapter.getElementRegistry();
  const shapes = registry.filter(({ parent, type }) => Boolean(parent) && type !== 'bpmn:SequenceFlow') as Shape[];
  const draw = () => shapes.map((shape) => registry.getGraphics(shape).outerHTML);
  const rename = () => adapter.getModeling().updateProperties(find('Pay'), { name: 'Paid' });
  for (const act of [() => move('Pay'), () => move('Late'), rename, () => model.undo(), () => model.undo(), () => model.redo()]) {
    act();
    const drawn = draw();
    // The forced redraw must change nothing compared with the markup taken before it.
    for (const shape of shapes) factory.update('shape', shape, registry.getGraphics(shape) as unknown as SVGElement);
    expect(drawn).toEqual(draw());
  }
});
