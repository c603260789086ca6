/*
 * Keeps the picture of a diagram in step with the settings whose keys start with `bpmn.` and with
 * changes to its elements. Settings are applied only once the canvas is interactive, and end in a
 * full refresh. Changed elements are gathered until the next animation frame and refreshed
 * together, while a replaced diagram is refreshed at once.
 */
import type { Disposable } from '../../../base/AbstractEmitter';
import { DisposableStore } from '../../../base/DisposableStore';
import type { Halvek } from '../../../workbench/Halvek';
import type { BpmnModelerComponentAdapter } from '../modeler/BpmnModelerComponentAdapter';
import { DataObjectVisibility } from '../shared/DataObjectVisibility';

/** Shows a diagram as the settings want it. Nothing of this goes into its XML. */
export class DiagramDisplay implements Disposable {
  private readonly subscriptions = new DisposableStore();
  private readonly dataObjects = new DataObjectVisibility();
  private nextFrame = 0;
  private readonly changedIds = new Set<string>();

  constructor(
    private readonly halvek: Halvek,
    private readonly adapter: BpmnModelerComponentAdapter,
    private readonly refreshOverlays: (elementIds?: Set<string>) => void,
  ) {
    adapter.onceInteractive(() => this.apply());
    adapter.on('EVENT_BPMN_ADAPTER_ELEMENTS_CHANGED', (elementIds) => this.refreshSoon(elementIds));
    adapter.on('EVENT_BPMN_ADAPTER_DIAGRAM_REPLACED', () => this.refresh());
    this.subscriptions.add(
      halvek.events.on('settingsUpdate', (key) => key.startsWith('bpmn.') && adapter.onceInteractive(() => this.apply())),
    );
  }

  /** Once for all changes until the next picture is drawn. */
  private refreshSoon(elementIds: Set<string>): void {
    for (const id of elementIds) this.changedIds.add(id);
    // A frame that is already waiting is kept, so three changes before it add their ids to one set
    // and cause one refresh.
    this.nextFrame ||= requestAnimationFrame(() => this.refresh(this.changedIds));
  }

  dispose(): void {
    cancelAnimationFrame(this.nextFrame);
    this.subscriptions.dispose();
  }

  private apply(): void {
    // The wait for an interactive canvas can outlast this object.
    if (this.subscriptions.isDisposed) return;
    const { settings } = this.halvek;
    this.adapter.setShowUnsupportedElements(settings.get('bpmn.showUnsupportedElements'));
    this.adapter.getGrid().toggle(settings.get('bpmn.showGrid'));
    this.refresh();
  }

  private refresh(elementIds?: Set<string>): void {
    cancelAnimationFrame(this.nextFrame);
    // Zero stands for no waiting frame; with the old handle left here, `refreshSoon` would never
    // ask for another.
    this.nextFrame = 0;
    this.dataObjects.apply(this.adapter.getElementRegistry(), this.halvek.settings.get('bpmn.dataObjectDetailLevel'));
    this.refreshOverlays(elementIds);
    // Emptied last, because `elementIds` can be this very set and the overlays have to read it
    // first.
    this.changedIds.clear();
  }
}
