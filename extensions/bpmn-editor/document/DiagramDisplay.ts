import type { Disposable } from '../../../base/AbstractEmitter';
import { DisposableStore } from '../../../base/DisposableStore';
import type { Halvek } from '../../../workbench/Halvek';
import type { BpmnModelerComponentAdapter } from '../modeler/BpmnModelerComponentAdapter';
import { DataObjectVisibility } from '../shared/DataObjectVisibility';

/** Shows a diagram as the settings want it. Nothing of this goes into its XML. */
export class DiagramDisplay implements Disposable {
  private readonly subscriptions = new DisposableStore();
  private readonly dataObjects = new DataObjectVisibility();
  private nextFrame: number | null = null;

  constructor(
    private readonly halvek: Halvek,
    private readonly adapter: BpmnModelerComponentAdapter,
    private readonly refreshOverlays: () => void,
  ) {
    adapter.onceInteractive(() => this.apply());
    adapter.on('EVENT_BPMN_ADAPTER_EDITED', () => this.refreshSoon());
    adapter.on('EVENT_BPMN_ADAPTER_DIAGRAM_REPLACED', () => this.refreshSoon());
    this.subscriptions.add(
      halvek.events.on('settingsUpdate', (key) => key.startsWith('bpmn.') && adapter.onceInteractive(() => this.apply())),
    );
  }

  /** Once for all changes until the next picture is drawn. */
  private refreshSoon(): void {
    this.nextFrame ??= requestAnimationFrame(() => this.refresh());
  }

  dispose(): void {
    if (this.nextFrame !== null) cancelAnimationFrame(this.nextFrame);
    this.subscriptions.dispose();
  }

  private apply(): void {
    if (this.subscriptions.isDisposed) return;
    const { settings } = this.halvek;
    this.adapter.setShowUnsupportedElements(settings.get('bpmn.showUnsupportedElements'));
    this.adapter.getGrid().toggle(settings.get('bpmn.showGrid'));
    this.refresh();
  }

  private refresh(): void {
    this.nextFrame = null;
    this.dataObjects.apply(this.adapter.getElementRegistry(), this.halvek.settings.get('bpmn.dataObjectDetailLevel'));
    this.refreshOverlays();
  }
}
