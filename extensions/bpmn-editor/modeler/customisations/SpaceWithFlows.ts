import BpmnSpaceTool from 'bpmn-js/lib/features/space-tool/BpmnSpaceTool';

type Adjustments = Parameters<BpmnSpaceTool['calculateAdjustments']>;
type Space = Parameters<BpmnSpaceTool['makeSpace']>;

/** When a lane makes room for itself, the kit doesn't say where the space begins: elements move then, and their flows stay behind. */
export class SpaceWithFlows extends BpmnSpaceTool {
  private lastStart = 0;

  override calculateAdjustments(...adjustments: Adjustments) {
    this.lastStart = adjustments[3];
    return super.calculateAdjustments(...adjustments);
  }

  override makeSpace(...[movingShapes, resizingShapes, delta, direction, start = this.lastStart]: Space): void {
    super.makeSpace(movingShapes, resizingShapes, delta, direction, start);
  }
}
