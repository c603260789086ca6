import BpmnSpaceTool from 'bpmn-js/lib/features/space-tool/BpmnSpaceTool';
import type { Element, Shape } from 'bpmn-js/lib/model/Types';
import { isExpanded } from 'bpmn-js/lib/util/DiUtil';
import { is } from 'bpmn-js/lib/util/ModelUtil';
import { asTRBL, getMid } from 'diagram-js/lib/layout/LayoutUtil';

type Start = Parameters<BpmnSpaceTool['init']>;
type Adjustments = Parameters<BpmnSpaceTool['calculateAdjustments']>;
type Space = Parameters<BpmnSpaceTool['makeSpace']>;

/** Of what moves in a direction, and which way that is. */
const nearSides = { e: ['left', 1], s: ['top', 1], w: ['right', -1], n: ['bottom', -1] } as const;

const isContainer = (element: Element): boolean =>
  element.children?.length > 0 || is(element, 'bpmn:Participant') || (is(element, 'bpmn:SubProcess') && isExpanded(element));

/** Only what holds others becomes larger or smaller. Tasks keep their size: where the line crosses one, its middle decides whether it moves. */
export class SpaceWithFlows extends BpmnSpaceTool {
  private lastStart = 0;

  /** The kit moves what lies in the element under the pointer, and so nothing when that is a flow or a task. */
  override init(...[event, context]: Start): boolean {
    const { hover } = event as unknown as { hover?: Element & { labelTarget?: Element } };
    let container = hover?.labelTarget ?? hover;
    while (container?.parent && !isContainer(container)) container = container.parent as Element;
    return super.init(Object.assign(event, { hover: container }), context);
  }

  override calculateAdjustments(...adjustments: Adjustments) {
    const [elements, , , start] = adjustments;
    this.lastStart = start;
    // the kit resizes what the user may resize, and moves what lies beyond the line: to it, a task is no more than its middle
    const tasks = (elements as Shape[]).filter((element) => is(element, 'bpmn:Activity') && !isContainer(element));
    const bounds = tasks.map(({ x, y, width, height }) => ({ x, y, width, height }));
    for (const task of tasks) Object.assign(task, getMid(task), { width: 0, height: 0 });
    try {
      return super.calculateAdjustments(...adjustments);
    } finally {
      for (const [index, task] of tasks.entries()) Object.assign(task, bounds[index]);
    }
  }

  /** When a lane makes room for itself, the kit doesn't say where the space begins: elements move then, and their flows stay behind. */
  override makeSpace(...[movingShapes, resizingShapes, delta, direction, start = this.lastStart]: Space): void {
    // of a flow, too, the kit moves what lies beyond the line: that has to begin before every element that moves
    const edges = (movingShapes as Shape[]).filter(({ labelTarget }) => !labelTarget).map(asTRBL);
    const [side, sign] = nearSides[direction as keyof typeof nearSides];
    const line = sign * Math.min(sign * start, ...edges.map((edge) => sign * edge[side] - 1));
    super.makeSpace(movingShapes, resizingShapes, delta, direction, line);
  }
}
