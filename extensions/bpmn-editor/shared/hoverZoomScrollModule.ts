import type Canvas from 'diagram-js/lib/core/Canvas';
import type EventBus from 'diagram-js/lib/core/EventBus';
import ZoomScroll from 'diagram-js/lib/navigation/zoomscroll/ZoomScroll';

interface ZoomScrollConfig {
  enabled?: boolean;
  scale?: number;
}

/** The wheel moves and zooms a diagram only while the pointer is over it, and otherwise scrolls the page around it. */
class HoverZoomScroll extends ZoomScroll {
  static override readonly $inject = ['config.zoomScroll', 'eventBus', 'canvas'];

  constructor(config: ZoomScrollConfig | null, eventBus: EventBus, canvas: Canvas) {
    super({ ...config, enabled: false }, eventBus, canvas);
    if (config?.enabled === false) return;
    eventBus.on('canvas.mouseover', () => this.toggle(true));
    eventBus.on('canvas.mouseout', () => this.toggle(false));
  }
}

/** For every canvas that shows a diagram, editable or not. */
export const hoverZoomScrollModule = { zoomScroll: ['type', HoverZoomScroll] };
