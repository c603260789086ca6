import type EventBus from 'diagram-js/lib/core/EventBus';
import HandTool from 'diagram-js/lib/features/hand-tool/HandTool';
import MoveCanvas from 'diagram-js/lib/navigation/movecanvas/MoveCanvas';
import ZoomScroll from 'diagram-js/lib/navigation/zoomscroll/ZoomScroll';
import { MovingCanvas } from './MovingCanvas';

interface ZoomScrollConfig {
  enabled?: boolean;
  scale?: number;
}

/** The wheel moves and zooms a diagram only while the pointer is over it, and otherwise scrolls the page around it. */
class HoverZoomScroll extends ZoomScroll {
  static override readonly $inject = ['config.zoomScroll', 'eventBus', 'canvas'];

  constructor(config: ZoomScrollConfig | null, eventBus: EventBus, canvas: MovingCanvas) {
    super({ ...config, enabled: false }, eventBus, canvas.steps);
    if (config?.enabled === false) return;
    eventBus.on('canvas.mouseover', () => this.toggle(true));
    eventBus.on('canvas.mouseout', () => this.toggle(canvas.isMoving())); // the picture moves away under the pointer
  }
}

class DraggedCanvas extends MoveCanvas {
  static override readonly $inject = ['config.moveCanvas', 'eventBus', 'canvas'];

  constructor(config: { enabled?: boolean }, eventBus: EventBus, canvas: MovingCanvas) {
    super(config, eventBus, canvas.steps);
  }
}

type HandToolServices = ConstructorParameters<typeof HandTool>;

class SteppingHandTool extends HandTool {
  constructor(...[eventBus, canvas, ...others]: HandToolServices) {
    super(eventBus, (canvas as MovingCanvas).steps, ...others);
  }
}

/** For every canvas that shows a diagram, editable or not. */
export const hoverZoomScrollModule = {
  canvas: ['type', MovingCanvas],
  zoomScroll: ['type', HoverZoomScroll],
  moveCanvas: ['type', DraggedCanvas],
  handTool: ['type', SteppingHandTool],
};
