/*
 * Colours elements of a diagram with a gradient for each, and takes the colours away again. The
 * state lies in the drawings themselves: a saved fill in the dataset both marks a drawing as
 * coloured and tells how to restore it. Gradient ids derive from element ids, so clearing needs
 * nothing but those.
 */
import { type HeatmapStatus, heatmapColors } from './heatmapColors';
import type { ElementRegistry } from './kit';

export function showHeatmap(elementRegistry: ElementRegistry, statusByElementId: Record<string, HeatmapStatus>): void {
  // Must come first: a second colouring would otherwise save the gradient as the drawing's own
  // fill, and leave two gradients with one id. Elements that are not named keep their colours.
  clearHeatmap(elementRegistry, Object.keys(statusByElementId));
  for (const [elementId, status] of Object.entries(statusByElementId)) {
    const [shape, content] = getDrawings(elementRegistry, elementId);
    if (!shape) continue;
    addGradient(shape.ownerSVGElement!, getGradientId(elementId), heatmapColors[status]);
    shape.classList.add(`heatmap-${status.toLowerCase()}`);
    fill(shape, `url(#${getGradientId(elementId)})`);
    if (content) fill(content, '#1d1d1d'); // readable on all three
  }
}

export function clearHeatmap(elementRegistry: ElementRegistry, elementIds: string[]): void {
  for (const elementId of elementIds) {
    const drawings = getDrawings(elementRegistry, elementId);
    drawings[0]?.ownerSVGElement?.getElementById(getGradientId(elementId))?.remove();
    for (const drawing of drawings) {
      // Compared with undefined because a drawing without an inline fill has saved an empty text,
      // which has to be restored too.
      if (drawing.dataset.ownFill === undefined) continue;
      drawing.style.fill = drawing.dataset.ownFill;
      delete drawing.dataset.ownFill;
      // The earlier status is not stored, so the classes of all statuses go.
      drawing.classList.remove(...Object.keys(heatmapColors).map((status) => `heatmap-${status.toLowerCase()}`));
    }
  }
}

/** First the outline of the element, which has its fill, then the text or the marks in it. */
function getDrawings(elementRegistry: ElementRegistry, elementId: string): SVGElement[] {
  // Only direct children count, in the order in which they are drawn. An unknown id gives an empty
  // list.
  return [...(elementRegistry.getGraphics(elementId)?.querySelectorAll<SVGElement>(':scope > .djs-visual > *') ?? [])];
}

/** The drawing itself keeps the fill that it came with: another diagram brings its own. */
function fill(drawing: SVGElement, color: string): void {
  drawing.dataset.ownFill = drawing.style.fill;
  drawing.style.fill = color;
}

const getGradientId = (elementId: string): string => `heatmap-gradient-${elementId}`;

function addGradient(drawing: SVGSVGElement, id: string, color: string): void {
  const gradient = createSvgElement('radialGradient', { id, cx: '50%', cy: '50%', fx: '50%', fy: '50%', r: '90%' });
  gradient.append(...['0%', '50%', '100%'].map((offset) => createSvgElement('stop', { offset, 'stop-color': color })));
  // All gradients of a diagram share the first defs element, which is made only if there is none.
  if (!drawing.querySelector('defs')) drawing.prepend(createSvgElement('defs'));
  drawing.querySelector('defs')!.append(gradient);
}

function createSvgElement(name: string, attributes: Record<string, string> = {}): SVGElement {
  // Without the SVG namespace the browser would make an unknown HTML element, which draws nothing.
  const element = document.createElementNS('http://www.w3.org/2000/svg', name);
  for (const [attribute, value] of Object.entries(attributes)) element.setAttribute(attribute, value);
  return element;
}
