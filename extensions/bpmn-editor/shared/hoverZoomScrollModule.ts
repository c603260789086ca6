import HandTool from 'diagram-js/lib/features/hand-tool/HandTool';
import MoveCanvas from 'diagram-js/lib/navigation/movecanvas/MoveCanvas';
import ZoomScroll from 'diagram-js/lib/navigation/zoomscroll/ZoomScroll';
import { MovingCanvas } from './MovingCanvas';

/** For every canvas that shows a diagram, editable or not. */
export const hoverZoomScrollModule = {
  canvas: ['type', MovingCanvas],
  zoomScroll: ['factory', createMover(ZoomScroll)],
  moveCanvas: ['factory', createMover(MoveCanvas)],
  handTool: ['factory', createMover(HandTool)],
};

/** The kit's own, which gets `steps` in place of the canvas. */
function createMover(Mover: { $inject?: string[]; new (...services: never[]): object }): unknown[] {
  const create = (...services: unknown[]) =>
    new Mover(...(services.map((service) => (service instanceof MovingCanvas ? service.steps : service)) as never[]));
  return [...Mover.$inject!, create];
}
