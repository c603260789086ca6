/*
 * Checks the marks laid over diagram elements in a real browser page: where they sit, when they
 * come and go, and whether they let the pointer through. The early tests use a plain diagram with
 * one documented task, the later ones a pool with a lane, several tasks and a call activity. The
 * last test runs a chain of edits, then undoes and redoes them, comparing the overlays on the
 * canvas with what buildElementOverlays gives for the current model. Most checks poll, since
 * overlays and layout can settle after the edit itself.
 */
import type { Shape } from 'bpmn-js/lib/model/Types';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { buildElementOverlays } from '../../extensions/bpmn-editor/overlays/buildElementOverlays';
import { diagram } from '../bpmn-diff/diagram';
import { buildDiagram } from './diagrams';
import { openDiagram } from './openDiagram';

const documented = buildDiagram({ taskContent: '<documentation>Wrap it well</documentation>' });

test('a marker stays with its element through edits, undo and a changed file, and follows its setting', async () => {
  const { adapter, find, halvek, model, changeFile } = await openDiagram(documented);
  const marker = page.getByTitle('View Element Documentation');
  await expect.element(marker).toBeVisible();
  const element = marker.element();
  adapter.getModeling().resizeShape(find('Task_1') as never, { x: 200, y: 80, width: 160, height: 80 });
  // The limit is computed once, after the resize, while the marker's edge is read anew at each
  // poll. It passes once the marker ends no more than 30 pixels left of the task's right edge.
  await expect.poll(() => element.getBoundingClientRect().right).toBeGreaterThan(getRight('Task_1') - 30);
  // The same DOM node has to survive: the marker is moved along, not removed and built again.
  expect(marker.element()).toBe(element);

  // The click selects the task, which deleteSelectedElements then needs as its target.
  await userEvent.click(adapter.getElementRegistry().getGraphics('Task_1'));
  adapter.deleteSelectedElements();
  await expect.element(marker).not.toBeInTheDocument();
  model.undo();
  await expect.element(marker).toBeVisible();

  // Only the first "Pack" differs in the new text; the documentation stays, so the marker has to
  // be there after the reload too.
  await changeFile(documented.replace('Pack', 'Wrap'));
  await expect.element(marker).toBeVisible();
  halvek.settings.set('bpmn.showDocumentationMarker', false);
  await expect.element(marker).not.toBeInTheDocument();

  function getRight(id: string): number {
    return adapter.getElementRegistry().getGraphics(id).getBoundingClientRect().right;
  }
});

test('an event with a marker is still pressed in its middle, and its tools leave the marker free', async () => {
  // In a replacement string $& stands for the matched text, so the documentation lands right
  // behind the opening tag of the event. Together with the documented task this gives the two
  // markers awaited next.
  const { adapter } = await openDiagram(documented.replace('id="Start_1">', '$&<documentation>By post</documentation>'));
  await expect.poll(() => page.getByTitle('View Element Documentation').elements().length).toBe(2);
  const drawing = adapter.getElementRegistry().getGraphics('Start_1');
  const isPressed = () => {
    const { x, y, width, height } = drawing.getBoundingClientRect();
    // elementFromPoint yields the topmost element at the middle of the event. A marker covering
    // that point would be returned instead, and it does not lie within the drawing.
    return drawing.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  };
  await expect.poll(isPressed).toBe(true); // a busy computer lays the page out later
  adapter.selectElements(['Start_1']);
  const getBounds = (selector: string) => document.querySelector(selector)!.getBoundingClientRect();
  // Two markers share this title, so the container id picks the one that belongs to the event.
  const { right } = getBounds('[data-container-id="Start_1"] [title="View Element Documentation"]');
  await expect.poll(() => getBounds('.djs-context-pad').left).toBeGreaterThanOrEqual(right);
});

test('what is dragged onto a marker reaches the element below', async () => {
  const { adapter, find, halvek } = await openDiagram(documented);
  const marker = page.getByTitle('View Element Documentation');
  await expect.element(marker).toBeVisible();
  halvek.commands.executeCommand('bpmn.editor.useConnectTool');
  await userEvent.dragAndDrop(adapter.getElementRegistry().getGraphics('Task_2'), marker);
  // The drop ends on the marker of Task_1, yet the connection has to end at the task. The exact
  // list also rules out a second connection from Task_2.
  expect((find('Task_2') as Shape).outgoing.map(({ target }) => target?.id)).toEqual(['Task_1']);
});

/**
 * Pay starts with documentation and Print with a called element, while Send and Thank start with
 * neither. The steps of the last test can therefore both add and take away marks.
 */
const shop = diagram(
  `<bpmn:laneSet id="Lanes"><bpmn:lane id="Lane"><bpmn:flowNodeRef>Pay</bpmn:flowNodeRef></bpmn:lane></bpmn:laneSet>
   <bpmn:task id="Pay"><bpmn:documentation>In cash</bpmn:documentation></bpmn:task><bpmn:task id="Send"/><bpmn:task id="Thank"/>
   <bpmn:callActivity id="Print" calledElement="Printing"/>
   <bpmn:sequenceFlow id="Flow" sourceRef="Pay" targetRef="Send"/>`,
  {
    definitions: '<bpmn:collaboration id="Shops"><bpmn:participant id="Shop" processRef="Process_1"/></bpmn:collaboration>',
    plane: 'Shops',
    shapes: { Shop: -50, Lane: -20, Pay: 0, Send: 150, Thank: 300, Print: 450 },
    lines: { Flow: 150 },
  },
);

test('the button below an element keeps the pointer from nothing beside it', async () => {
  await openDiagram(shop);
  const button = page.getByTitle('Open Target Process in new tab');
  await expect.element(button).toBeVisible();
  const isFree = () => {
    const { right, y, height } = button.element().getBoundingClientRect();
    // The point lies 3 pixels right of the button at half its height. With no element there, the
    // optional chain gives undefined, which is not null, so a point outside the window does not
    // pass as free.
    return document.elementFromPoint(right + 3, y + height / 2)?.closest('.djs-overlay') === null;
  };
  await expect.poll(isFree).toBe(true); // a busy computer lays the page out later
});

test('after each step every element has the marks that it would have after opening the diagram anew', async () => {
  const { adapter, find, halvek, model, move } = await openDiagram(shop);
  const [modeling, registry] = [adapter.getModeling(), adapter.getElementRegistry()];
  const { elements } = model;
  const connect = (source: string, target: string) => modeling.connect(find(source), find(target));
  // The order matters, as each step builds on those before. Flow is first bent to run from Send to
  // Send and then removed, Pay becomes Paid before it is moved under that id, and Shop goes last
  // because the step before still changes its process.
  const steps: (() => unknown)[] = [
    () => elements.setElementProperty('Send', 'documentation', 'By post'),
    () => connect('Pay', 'Thank'),
    () => connect('Send', 'Thank'),
    () => modeling.reconnectStart(find('Flow') as never, find('Send') as never, { x: 200, y: 140 }),
    () => modeling.removeConnection(find('Flow') as never),
    () => connect('Pay', 'Send'),
    () => elements.setElementProperty('Pay', 'id', 'Paid'),
    () => elements.setColor('Lane', { backgroundColor: '#ffcccc' }),
    () => move('Paid'),
    () => elements.setCustomProperty('Thank', 'engine.runPreScript', 'true'),
    () => modeling.removeShape(find('Send') as never),
    () => elements.setElementProperty('Shop', 'process', { id: 'Process_1', isExecutable: false }),
    () => modeling.removeShape(find('Shop') as never),
  ];
  const seen = new Set<string>();
  // The 13 steps are followed by 13 undos and 13 redos, so the comparison runs 39 times and also
  // covers each state on the way back and forth.
  for (const step of [...steps, ...steps.map(() => () => model.undo()), ...steps.map(() => () => model.redo())]) {
    step();
    const expected = elements.getAllElements().map((element) => {
      const marks = buildElementOverlays(element, halvek, () => {}).map((mark) => 'overlayProps' in mark && mark.overlayProps);
      // The colour class is expected only for elements with marks, since readMarks looks for it on
      // the overlays and finds none on an element without them.
      const isColored = marks.length > 0 && registry.getGraphics(element.id).closest('.bpmn-element--colored') !== null;
      return [element.id, marks.map((mark) => (mark as { tooltip: string }).tooltip).toSorted(), isColored];
    });
    // The expectation is fixed right after the step, and only the canvas is read repeatedly until
    // it has caught up.
    await expect.poll(readMarks).toEqual(expected);
    seen.add(JSON.stringify(expected));
  }
  // With 13 steps at least 12 different states are needed. Otherwise the comparisons could pass
  // although hardly any mark ever changed.
  expect(seen.size).toBeGreaterThan(steps.length - 2); // nearly each step changes some mark

  function readMarks() {
    return elements.getAllElements().map(({ id }) => {
      // Reads the overlays registered for the element, not the whole page. Titles are sorted here
      // as in the expectation, so the order in which marks were added does not count.
      const views = adapter.getOverlays().get({ element: id } as never) as unknown as { html: HTMLElement }[];
      const titles = views.flatMap(({ html }) => [...html.querySelectorAll<HTMLElement>('[title]')].map(({ title }) => title));
      return [id, titles.toSorted(), views.some(({ html }) => html.classList.contains('bpmn-element--colored'))];
    });
  }
});
