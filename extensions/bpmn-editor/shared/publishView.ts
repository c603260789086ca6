import type { Disposable } from '../../../base/AbstractEmitter';
import { delayedWrites } from '../../../workbench/editors/commitFocusedInput';
import type { DocumentMetadata } from '../../../workbench/editors/EditorDocument';
import type { MovingCanvas } from './MovingCanvas';

/** Of an editor or a viewer. */
interface DiagramAdapter {
  getCanvas(): MovingCanvas;
  on(name: 'EVENT_BPMN_ADAPTER_LOCATION_CHANGED', handler: () => void): Disposable;
}

/** After the last movement of the canvas: nobody follows it while it moves. */
const delay = 100;

/** Puts what is seen of a diagram into the metadata of its document, at the latest when the tab is left. */
export function publishView(adapter: DiagramAdapter, publish: (metadata: DocumentMetadata) => void): Disposable {
  const canvas = adapter.getCanvas();
  let timer: ReturnType<typeof setTimeout>;
  const write = () => {
    clearTimeout(timer);
    if (!canvas.isMoving()) delayedWrites.delete(write);
    const view = canvas.getView();
    publish({ ...view, zoom: view.viewbox.scale });
  };
  const subscription = adapter.on('EVENT_BPMN_ADAPTER_LOCATION_CHANGED', () => {
    clearTimeout(timer);
    delayedWrites.add(write);
    timer = setTimeout(() => !canvas.isMoving() && write(), delay);
  });
  return {
    dispose() {
      subscription.dispose();
      clearTimeout(timer);
      delayedWrites.delete(write);
    },
  };
}
