import type { Moddle, ModdleElement } from 'bpmn-js/lib/model/Types';
import { is, isAny } from 'bpmn-js/lib/util/ModelUtil';
import type EventBus from 'diagram-js/lib/core/EventBus';
import { keepForeignContent } from '../../base/diagrams/keepForeignContent';
import { DiagramImporter } from './DiagramImporter';
import { DiagramRenderer } from './DiagramRenderer';
import { DiagramTextRenderer } from './DiagramTextRenderer';

/** For every canvas: diagrams look as they did in the program that drew them. */
export const diagramModule = {
  __init__: [readDiagrams],
  bpmnImporter: ['type', DiagramImporter],
  bpmnRenderer: ['type', DiagramRenderer],
  textRenderer: ['type', DiagramTextRenderer],
};

interface Viewer {
  open(diagram?: ModdleElement | string): Promise<unknown>;
  getDefinitions(): ModdleElement;
}

readDiagrams.$inject = ['moddle', 'bpmnjs', 'eventBus'];

function readDiagrams(moddle: Moddle, viewer: Viewer, eventBus: EventBus): void {
  keepForeignContent(moddle);
  const { fromXML } = moddle;
  moddle.fromXML = async (...args: unknown[]) => {
    await document.fonts.load('12px Arimo').catch(() => []); // texts are measured before any is drawn
    return fromXML(...args);
  };
  const { open } = viewer;
  viewer.open = (diagram) => open.call(viewer, diagram ?? findMainDiagram(viewer.getDefinitions()));
  eventBus.on('import.render.start', 3000, ({ definitions }: { definitions: ModdleElement }) => {
    for (const { plane } of definitions.diagrams ?? []) expandShownProcesses(plane?.planeElement ?? []);
  });
}

/** The one that shows most: other programs put called processes before what calls them. */
function findMainDiagram({ diagrams = [] }: ModdleElement): ModdleElement | undefined {
  const candidates = diagrams.filter(({ plane }: ModdleElement) => isAny(plane?.bpmnElement, ['bpmn:Collaboration', 'bpmn:Process']));
  const getSize = ({ plane }: ModdleElement): number => plane.planeElement?.length ?? 0;
  return candidates.sort((one: ModdleElement, other: ModdleElement) => getSize(other) - getSize(one))[0];
}

/** Some programs don't say that a sub-process is expanded, but draw its contents inside it. */
function expandShownProcesses(drawings: ModdleElement[]): void {
  const byParent = Map.groupBy(drawings, ({ bpmnElement }) => bpmnElement?.$parent);
  for (const di of drawings) {
    if (di.isExpanded !== undefined || !is(di.bpmnElement, 'bpmn:SubProcess') || !di.bounds) continue;
    const { x, y, width, height } = di.bounds;
    const isShown = byParent
      .get(di.bpmnElement)
      ?.some(
        ({ bounds }) =>
          bounds && bounds.x > x && bounds.y > y && bounds.x + bounds.width < x + width && bounds.y + bounds.height < y + height,
      );
    if (isShown) di.isExpanded = true;
  }
}
