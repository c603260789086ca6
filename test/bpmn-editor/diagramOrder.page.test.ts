import BpmnOrderingProvider from 'bpmn-js/lib/features/ordering/BpmnOrderingProvider';
import type { Element } from 'bpmn-js/lib/model/Types';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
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
  const getOrders = ({ getOrdering }: Orders) =>
    elements.map((element) => {
      const { parent, index } = getOrdering(element, element.parent as Element);
      return [element.id, parent.id, index];
    });
  const expected = getOrders(kit); // now the kit has looked everything up
  expect(expected.length).toBeGreaterThan(6);
  expect(getOrders(own)).toEqual(expected);
});
