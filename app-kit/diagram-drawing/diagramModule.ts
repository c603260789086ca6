import type { Moddle, ModdleElement } from 'bpmn-js/lib/model/Types';
import { isAny } from 'bpmn-js/lib/util/ModelUtil';
import type Canvas from 'diagram-js/lib/core/Canvas';
import { maxBy } from 'es-toolkit';
import { keepForeignContent } from '../../base/diagrams/keepForeignContent';
import { DiagramImporter } from './DiagramImporter';
import { DiagramRenderer } from './DiagramRenderer';
import { DiagramTextRenderer } from './DiagramTextRenderer';

/** For every canvas: diagrams look as they did in the program that drew them. */
export const diagramModule = {
  __init__: [readDiagrams, closeNoticeByKey],
  bpmnImporter: ['type', DiagramImporter],
  bpmnRenderer: ['type', DiagramRenderer],
  textRenderer: ['type', DiagramTextRenderer],
};

interface Viewer {
  open(diagram?: ModdleElement | string): Promise<unknown>;
  getDefinitions(): ModdleElement;
}

readDiagrams.$inject = ['moddle', 'bpmnjs'];

function readDiagrams(moddle: Moddle, viewer: Viewer): void {
  keepForeignContent(moddle);
  const { fromXML } = moddle;
  moddle.fromXML = async (...args: unknown[]) => {
    await document.fonts.load('12px Arimo').catch(() => []); // texts are measured before any is drawn
    return fromXML(...args);
  };
  const { open } = viewer;
  viewer.open = (diagram) => open.call(viewer, diagram ?? findMainDiagram(viewer.getDefinitions()));
}

closeNoticeByKey.$inject = ['canvas'];

/** The kit's logo lays a notice over the whole page, which otherwise only a click beside it closes. */
function closeNoticeByKey(canvas: Canvas): void {
  const close = () => document.querySelector('.bjs-powered-by-lightbox')?.remove();
  canvas.getContainer().parentElement!.addEventListener('click', ({ target }) => {
    if ((target as Element).closest('.bjs-powered-by')) addEventListener('keydown', close, { capture: true, once: true });
  });
}

/** The one that shows most: some programs put called processes before what calls them. */
function findMainDiagram({ diagrams = [] }: ModdleElement): ModdleElement | undefined {
  const candidates: ModdleElement[] = diagrams.filter(({ plane }: ModdleElement) =>
    isAny(plane?.bpmnElement, ['bpmn:Collaboration', 'bpmn:Process']),
  );
  return maxBy(candidates, ({ plane }) => plane.planeElement?.length ?? 0);
}
