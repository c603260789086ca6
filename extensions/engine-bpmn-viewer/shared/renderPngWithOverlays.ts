/*
 * Builds a second, temporary viewer for the same XML, copies the overlays and taken-flow markers
 * of the live viewer into it, and turns its container into PNG bytes. An SVG rendered off screen
 * supplies the bounds, the live adapter supplies the open plane, and snapdom paints the container
 * onto a canvas. The import has to finish before overlays and markers are added, because they
 * attach to elements by id. Viewer and container are removed even when a step fails.
 */
import './renderPngWithOverlays.css';
import { snapdom } from '@zumer/snapdom';
import type { DialogManager } from '../../../workbench/dialogs/DialogManager';
import { renderDiagramSvgOffscreen } from '../../bpmn-editor/shared/pictures/renderDiagramOffscreen';
import { canvasToImageBuffer } from '../../bpmn-editor/shared/pictures/renderSvgToPng';
import { type BpmnViewerComponentAdapter, takenFlowMarker } from './BpmnViewerComponentAdapter';
import { createViewer } from './createViewer';

/** So far the signs beside an event at the edge of the diagram reach out of it. */
const margin = 30;

/** A picture of the whole diagram with what lies over its elements now, in light colours. A dialog covers the time that it takes. */
export async function renderPngWithOverlays(
  xml: string,
  adapter: BpmnViewerComponentAdapter,
  dialog: DialogManager,
  dialogTitle: string,
): Promise<Uint8Array> {
  let isDone = false;
  // Answers no until the rendering has ended, whether it succeeded or threw.
  const validate = () => (isDone ? ({ closeDialog: true } as const) : { closeDialog: false as const, validationErrors: [] });
  void dialog.open({ title: dialogTitle, content: 'This may take a while, please be patient.', actions: [] }, validate);
  try {
    return await render(xml, adapter);
  } finally {
    // Set before close(), so that a validation from here on permits closing.
    isDone = true;
    if (dialog.isActive()) dialog.close();
  }
}

async function render(xml: string, adapter: BpmnViewerComponentAdapter): Promise<Uint8Array> {
  const { plane } = adapter.getCanvas().getView();
  const [x, y, diagramWidth, diagramHeight] = /viewBox="([^"]*)"/
    .exec(await renderDiagramSvgOffscreen(xml, plane))![1]!
    .split(' ')
    .map(Number) as [number, number, number, number];
  // The margin counts on both sides: a viewBox of "100 50 400 300" gives 460 by 360 here, and the
  // view below starts at 70, 20.
  const [width, height] = [diagramWidth + 2 * margin, diagramHeight + 2 * margin];
  const container = document.createElement('div');
  container.className = 'diagram-with-overlays';
  container.style.setProperty('--width', `${width}px`);
  container.style.setProperty('--height', `${height}px`);
  adapter.getCanvas().getContainer().parentElement!.append(container); // where the styles of the tab apply
  const viewer = createViewer();
  try {
    await viewer.importXML(xml);
    viewer.attachTo(container);
    const canvas = viewer.get<ReturnType<typeof adapter.getCanvas>>('canvas');
    // The live viewer may have a subprocess plane open. The same plane must be the root here,
    // since the bounds above were measured on it.
    canvas.setRootElement(canvas.findRoot(plane)!);
    canvas.viewbox({ x: x - margin, y: y - margin, width, height });
    copyOverlays(adapter, viewer.get('overlays'));
    for (const { id } of adapter.getElementRegistry().getAll())
      if (adapter.getCanvas().hasMarker(id, takenFlowMarker)) canvas.addMarker(id, takenFlowMarker);
    return await canvasToImageBuffer(await snapdom.toCanvas(container, { dpr: 1 }), 'image/png');
  } finally {
    viewer.destroy();
    container.remove();
  }
}

/**
 * The nodes are cloned because a DOM node has one parent: adding the original would pull it out of
 * the live diagram. Wrapping the result of get() and flattening it treats a single overlay and an
 * array alike.
 */
function copyOverlays(adapter: BpmnViewerComponentAdapter, target: ReturnType<typeof adapter.getOverlays>): void {
  for (const element of adapter.getElementRegistry().getAll())
    for (const { html, position, type } of [adapter.getOverlays().get({ element: element.id })].flat())
      target.add(element.id, type ?? '', { html: (html as HTMLElement).cloneNode(true) as HTMLElement, position: { ...position } });
}
