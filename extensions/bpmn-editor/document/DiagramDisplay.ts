import type { Element } from 'bpmn-js/lib/model/Types';
import type { Disposable } from '../../../base/AbstractEmitter';
import { DisposableStore } from '../../../base/DisposableStore';
import type { Halvek } from '../../../workbench/Halvek';
import type { BpmnModelerComponentAdapter } from '../modeler/BpmnModelerComponentAdapter';
import { getDataObjectDetailLevel } from '../shared/dataObjectDetailLevels';
import './diagramDisplay.css';

type DrawnElement = Omit<Element, 'label' | 'outgoing'> & { label?: DrawnElement; outgoing?: (DrawnElement & { target: DrawnElement })[] };

/** Shows a diagram as the settings want it. Nothing of this goes into its XML. */
export class DiagramDisplay implements Disposable {
  private readonly subscriptions = new DisposableStore();
  private hidden = new Set<DrawnElement>();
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
    this.hideDataObjects();
    this.refreshOverlays();
  }

  private hideDataObjects(): void {
    const types = getDataObjectDetailLevel(this.halvek.settings.get('bpmn.dataObjectDetailLevel')).hiddenTypes;
    if (types.length === 0 && this.hidden.size === 0) return;
    const registry = this.adapter.getElementRegistry();
    const elements = registry.filter((element) => types.includes((element as Element).type)) as unknown as DrawnElement[];
    const hidden = new Set(elements.flatMap(withCompanions));
    for (const element of new Set([...this.hidden, ...hidden]))
      registry.getGraphics(element.id)?.classList.toggle('bpmn-element--hidden', hidden.has(element));
    this.hidden = hidden;
  }
}

/** Its label, and the annotations that speak of it. */
function withCompanions(element: DrawnElement): DrawnElement[] {
  const lines = (element.outgoing ?? []).filter(({ type }) => type === 'bpmn:Association');
  return [element, ...(element.label ? [element.label] : []), ...lines.flatMap((line) => [line, line.target])];
}
