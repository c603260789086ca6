/*
 * Runs the documentation inspector in a real page, on a diagram to which the tests add
 * documentation. `openInspector` sets the page's address, renders and waits for the import; its
 * `draw` renders the same root again with other properties. The tests follow the state kept in the
 * address, the markers and heatmap colours across new properties, and the report of an unreadable
 * diagram.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type {
  DiagramDocumentationInspectorHandle,
  DiagramDocumentationInspectorProps,
  DiagramHeatmapService,
} from '../../app-kit/documentation-inspector/DiagramDocumentationInspector';
import { LazyDiagramDocumentationInspector } from '../../app-kit/documentation-inspector/LazyDiagramDocumentationInspector';
import orders from '../engine-viewer/orders.bpmn?raw';
import { createPageRoot } from '../frame/createPageRoot';

/** The texts by the id of the element. */
const documentDiagram = (documentations: Record<string, string>): string =>
  Object.entries(documentations).reduce(
    (xml, [id, text]) => xml.replace(new RegExp(`<\\w+ id="${id}"[^>]*>`), `$&<documentation>${text}</documentation>`),
    orders,
  );

/**
 * Each text is put in right after the opening tag of its element. Once the XML is parsed, the one
 * for "Pay" contains a real `<b onclick>`, to see what the rendering leaves of it. The one for
 * "Deliver" is only blanks and has to count as no documentation.
 */
const xml = documentDiagram({
  Pay: '## By card\n\n&lt;b onclick="fail()">Never&lt;/b> in cash',
  IsLarge: 'Above 100',
  Flow_3: 'A flow',
  Deliver: '  ',
});

/** With this at the end of the page's address, which the test gets back afterwards. */
async function openInspector(address = '', props: Partial<DiagramDocumentationInspectorProps> = {}) {
  const { href } = location;
  onTestFinished(() => history.replaceState(null, '', href));
  // `theirs` stands for a parameter of the surrounding application, which the inspector must keep
  // when it rewrites the address.
  history.replaceState(null, '', `?theirs=1${address}`);
  const { root } = createPageRoot('height: 600px');
  const { promise, resolve } = Promise.withResolvers<DiagramDocumentationInspectorHandle>();
  // React also calls the ref with null when it detaches, which must not settle the promise.
  const viewerRef = (handle: DiagramDocumentationInspectorHandle | null) => void (handle && resolve(handle));
  // Properties of an earlier `draw` are not remembered: only those given to `openInspector`
  // persist, so each call repeats what should stay.
  const draw = (more: Partial<DiagramDocumentationInspectorProps> = {}) =>
    root.render(<LazyDiagramDocumentationInspector viewerRef={viewerRef} xml={xml} {...props} {...more} />);
  draw();
  const { bpmnViewerRef: viewer } = await promise;
  await new Promise<void>((resolve) => viewer.onImportDone(resolve));
  return { draw, viewer };
}

const click = (elementId: string) => userEvent.click(document.querySelector(`[data-element-id="${elementId}"] .djs-hit`)!);
const getMarkedElements = () =>
  [...document.querySelectorAll('.djs-overlays:has(.app-sdk-documentation-marker)')].map((overlays) =>
    overlays.getAttribute('data-container-id'),
  );

test('a reload brings back selection, documentation and size of the panes, which the address holds', async () => {
  const onSelected = vi.fn();
  // "Gone" is no element of the diagram and has to drop out of the address, while the two known
  // ids stay selected.
  await openInspector('&selected=Gone&selected=Pay&selected=IsLarge&splitterSize=45#by-card', { setSelectedElementIds: onSelected });
  await expect.element(page.getByRole('heading', { name: 'By card' })).toBeVisible();
  await expect.element(page.getByText('Above 100')).toBeVisible();
  // The formatting survives, the event handler does not.
  expect(document.querySelector('.app-sdk-markdown b')!.outerHTML).toBe('<b>Never</b>');
  await expect.poll(() => location.search + location.hash).toBe('?theirs=1&splitterSize=45&selected=Pay&selected=IsLarge#by-card');

  await click('Deliver');
  await expect.element(page.getByText('No documentation available')).toBeVisible();
  // A new selection replaces both old ids and drops the hash, which pointed to a heading of the
  // old text.
  await expect.poll(() => location.search + location.hash).toBe('?theirs=1&splitterSize=45&selected=Deliver');
  expect(onSelected.mock.lastCall).toEqual([['Deliver']]);

  const handle = document.querySelector('.app-sdk-layout-splitter__inner')!;
  await userEvent.dragAndDrop(handle, document.querySelector('.app-sdk-bpmn-viewer')!);
  // At 45 percent for the lower pane the viewer fills the upper 55. Its middle, where the drag
  // ends, lies about 27 percent from the top, which leaves some 72 for the lower pane.
  await expect.poll(() => location.search).toMatch(/splitterSize=7\d&/);
  await userEvent.dblClick(handle);
  await expect.poll(() => document.querySelector<HTMLElement>('.app-sdk-layout-pane:last-child')!.style.height).toBe('30%');
});

test('every diagram gets its markers and the colours of the heatmap', async () => {
  const applied: string[] = [];
  const heatmapService: DiagramHeatmapService = {
    hasRuntimeEntry: () => false,
    applyHeatmap(isShown, type, { viewer }) {
      applied.push(type);
      // "Gone" has no shape, so the viewer must cope with ids that the diagram lacks.
      if (isShown) viewer.showHeatmap({ Pay: 'Critical', Gone: 'Stable' });
      else viewer.clearHeatmap(['Pay', 'Gone']);
    },
  };
  const { draw, viewer } = await openInspector('', { heatmapService, heatmapType: 'runtime' });
  const getFills = () =>
    [...viewer.getElementRegistry().getGraphics('Pay').querySelectorAll('.djs-visual > *')].map(
      (drawing) => getComputedStyle(drawing).fill,
    );
  // While the heatmap is off, the service is expected to be called with 'processcosts' although
  // 'runtime' was given; switching it on brings 'runtime'.
  await expect.poll(() => applied).toEqual(['processcosts']);
  // "Check" is documented in the file itself. The flow "Flow_3" and the blank "Deliver" get no
  // marker.
  expect(getMarkedElements().sort()).toEqual(['Check', 'IsLarge', 'Pay']);
  const fills = getFills();

  draw({ showHeatmap: true });
  await expect.poll(getFills).toContain('url("#heatmap-gradient-Pay")');
  expect(applied).toEqual(['processcosts', 'runtime']);
  // Rating an element again must replace its gradient and class, not add a second of each.
  viewer.showHeatmap({ Pay: 'Warning' });
  expect(document.querySelectorAll('[id="heatmap-gradient-Pay"]')).toHaveLength(1);
  expect(document.querySelectorAll('[class*="heatmap-"]')).toHaveLength(1);

  // A new diagram loses the markers of the old one, but the heatmap has to be applied to it again.
  draw({ xml: orders, showHeatmap: true });
  await expect.poll(getMarkedElements).toEqual(['Check']);
  await expect.poll(() => document.querySelectorAll('.heatmap-critical')).toHaveLength(1);
  draw({ xml: orders, showHeatmap: false });
  await expect.poll(getFills).toEqual(fills);
});

test('a diagram that cannot be read is reported', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => report.mockRestore());
  const { root } = createPageRoot();
  root.render(<LazyDiagramDocumentationInspector xml="no diagram" />);
  // Ends at the quotation mark, so the test does not depend on the wording of the parser's error.
  const message = '[@brisolm/tolvane_app_sdk:BPMNViewer]\t\tError while importing BPMN XML: "';
  await expect.poll(() => report.mock.calls.join()).toContain(message);
});
