import 'diagram-js-minimap/assets/diagram-js-minimap.css';
import './minimap.css';
import type EventBus from 'diagram-js/lib/core/EventBus';
import minimapModule from 'diagram-js-minimap';
import type { MovingCanvas } from './MovingCanvas';

/** What the kit keeps to itself. */
interface Minimap {
  _update(): void;
}

/** For every canvas that shows a diagram: a small picture of all, which opens at the corner. */
export const cornerMinimapModule = {
  __depends__: [minimapModule],
  __init__: [initialize],
};

initialize.$inject = ['canvas', 'eventBus', 'minimap'];

function initialize(canvas: MovingCanvas, eventBus: EventBus, minimap: Minimap): void {
  canvas.getContainer().querySelector('.djs-minimap .toggle')!.classList.add('fal', 'fa-object-group');
  eventBus.on('canvas.picture.moved', () => minimap._update());
}
