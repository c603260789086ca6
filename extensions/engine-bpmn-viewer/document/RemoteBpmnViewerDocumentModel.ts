/*
 * Holds one deployed diagram: it fetches the definition, draws it on the canvas adapter and
 * publishes connection state and errors as the document's data. The constructor wires up the
 * listeners, and create() starts the first load. Later loads follow a new connection, a change of
 * user, an announcement or refreshDiagram(). Each load draws first and then replaces definition,
 * label, status and markers. A counter discards loads that were overtaken, and a promise chain
 * keeps the imports in sequence.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import { DisposableStore } from '../../../base/DisposableStore';
import type { EngineNotificationMessage } from '../../../engine-client/notifications/EngineSocketIoSettings';
import type { SubscriptionMethod } from '../../../engine-client/notifications/subscriptions';
import type { DocumentMetadata } from '../../../workbench/editors/EditorDocument';
import { EditorDocumentModel } from '../../../workbench/editors/EditorDocumentModel';
import type { FileHandlingService } from '../../../workbench/files/FileHandlingService';
import type { Halvek } from '../../../workbench/Halvek';
import { DataObjectVisibility } from '../../bpmn-editor/shared/DataObjectVisibility';
import { BpmnElementOverlayManager } from '../../bpmn-editor/shared/overlays/BpmnElementOverlayManager';
import { publishView } from '../../bpmn-editor/shared/publishView';
import { getParametersFromDocumentUrl } from '../../engine-core/shared/documentUris';
import { EngineAnnouncements } from '../../engine-core/shared/EngineAnnouncements';
import type { ProcessDefinition } from '../../engine-core/shared/ProcessDefinition';
import { buildViewerOverlays } from '../overlays/buildViewerOverlays';
import { BpmnViewerComponentAdapter } from '../shared/BpmnViewerComponentAdapter';
import type { EngineStatus } from '../shared/EngineStatus';
import { fetchDefinition } from './fetchDefinition';
import { createSelectedElementRecord, type SelectedElementRecord } from './SelectedElementRecord';

/** The document's data. */
export interface ViewerStatus extends EngineStatus {
  /** The user has asked for the newest version, and waits. */
  isLoadingDiagram?: boolean;
}

/**
 * One minute in milliseconds: the time an engine may be offline before the status says that the
 * grace period has expired.
 */
const gracePeriod = 60_000;

/** A definition as it is deployed on an engine. It is looked at, and never unsaved. */
export class RemoteBpmnViewerDocumentModel extends EditorDocumentModel<ViewerStatus> {
  readonly engineUrl: string;
  readonly requestedProcessDefinitionId: string;
  /**
   * When set, the version this instance runs with is shown, which may be older than the newest.
   */
  readonly requestedProcessInstanceId?: string;
  readonly bpmnViewerComponentAdapter: BpmnViewerComponentAdapter;
  /** It stays when it can't be loaded again. */
  processDefinition: ProcessDefinition | null = null;
  /**
   * Set by each finished load, and turned to false when a newer version is announced.
   */
  isMostRecentDiagramVersion = true;
  private selection: Element[] = [];
  /**
   * Built on first use by selectedElements. The records depend on the selection and on the
   * definition, so this must go back to null whenever either changes.
   */
  private selectionRecords: SelectedElementRecord[] | null = null;
  /**
   * Null until a first import has succeeded; showDiagram uses that to choose between initialize
   * and updateXml.
   */
  private shownXml: string | null = null;
  /**
   * The end of the queue of imports: the next one is chained to it.
   */
  private imports: Promise<void> = Promise.resolve();
  /**
   * The number of the latest load. A load holding a smaller number has been overtaken.
   */
  private loads = 0;
  private graceTimer?: ReturnType<typeof setTimeout>;
  private readonly dataObjects = new DataObjectVisibility();
  private readonly overlays: BpmnElementOverlayManager;
  private readonly announcements: EngineAnnouncements;
  private readonly subscriptions = new DisposableStore();

  static async create(
    uri: string,
    _status: unknown,
    metadata: DocumentMetadata | null,
    _files: FileHandlingService,
    halvek: Halvek,
  ): Promise<RemoteBpmnViewerDocumentModel> {
    const model = new RemoteBpmnViewerDocumentModel(uri, halvek, metadata);
    // Not awaited, so the document opens before the engine has answered. load() turns its own
    // failures into status, so none is lost here.
    void model.load();
    return model;
  }

  constructor(
    uri: string,
    private readonly halvek: Halvek,
    metadata: DocumentMetadata | null,
  ) {
    super(uri);
    const { engineUrl, processDefinitionId, processInstanceId } = getParametersFromDocumentUrl(uri);
    this.engineUrl = engineUrl!;
    this.requestedProcessDefinitionId = processDefinitionId!;
    this.requestedProcessInstanceId = processInstanceId;
    const adapter = new BpmnViewerComponentAdapter(uri, metadata);
    this.bpmnViewerComponentAdapter = adapter;
    this.overlays = new BpmnElementOverlayManager(adapter);
    this.announcements = new EngineAnnouncements(
      halvek.engines,
      this.engineUrl,
      ['onProcessDeployed', 'onProcessUndeployed', 'onProcessIsExecutableChanged'],
      (...announcement) => this.onAnnounced(...announcement),
    );
    this.subscriptions.add(publishView(adapter, (view) => this.updateMetadata(view)));
    adapter.on('EVENT_BPMN_ADAPTER_SELECTION_CHANGED', (elements) => {
      this.selection = [...elements];
      this.selectionRecords = null;
      this.updateMetadata({ selection: elements.map(({ id }) => ({ id })), hasSelection: elements.length > 0 });
    });
    // The selection listener above stores ids in the metadata; here they come back when the
    // document is opened again.
    const selectedIds = ((metadata?.selection ?? []) as { id: string }[]).map(({ id }) => id);
    if (selectedIds.length > 0) adapter.onceInteractive(() => adapter.selectElements(selectedIds));
    this.updateLabel(this.getLabel());
    // Comes last because it uses the announcements and the subscription store, and may start the
    // timer.
    this.followEngine();
  }

  override onEditorDocumentWillClose(): void {
    this.loads++; // what is still asked for is of no use
    clearTimeout(this.graceTimer);
    // Also tells refreshMarkers, whose callback may still be waiting, that the document is closed.
    this.subscriptions.dispose();
    this.removeAllListeners();
    this.announcements.stop();
    this.overlays.dispose();
    this.bpmnViewerComponentAdapter.dispose();
  }

  get engineIsOnline(): boolean {
    return this.halvek.engines.isCurrentlyOnline(this.engineUrl);
  }

  get engineDisplayName(): string {
    return this.halvek.engines.getEngineName(this.engineUrl);
  }

  get isReadyForInteraction(): boolean {
    return this.bpmnViewerComponentAdapter.isReadyForInteraction();
  }

  /** In the order of their selection. */
  get selectedElements(): SelectedElementRecord[] {
    this.selectionRecords ??= this.selection.map((element) => createSelectedElementRecord(element, this.processDefinition));
    return this.selectionRecords;
  }

  /** Null when the diagram does not hold it. */
  findElement(elementId: string): SelectedElementRecord | null {
    const element = this.bpmnViewerComponentAdapter.getElementRegistry().get(elementId) as Element | undefined;
    return element ? createSelectedElementRecord(element, this.processDefinition) : null;
  }

  attachToHtmlElement(element: HTMLElement): void {
    this.bpmnViewerComponentAdapter.attachToHtmlElement(element);
  }

  onceInteractive(callback: () => void): void {
    this.bpmnViewerComponentAdapter.onceInteractive(callback);
  }

  selectElement(elementId: string): void {
    this.bpmnViewerComponentAdapter.selectElements([elementId]);
  }

  /** Selects the pool that shows the process, in the middle of the view. Without one the process has a diagram of its own. */
  selectProcessModel(processModelId: string): void {
    // With a pool "Pool_1" that refers to process "Order", "Pool_1" is selected. Without such a
    // pool "Order" itself is used, as the id of the diagram's root.
    const pool = this.processDefinition?.participants.find(({ processReference }) => processReference === processModelId);
    const shownId = pool?.id ?? processModelId;
    this.selectElement(shownId);
    void this.zoomToElements([shownId]);
  }

  setZoom(zoom: number): void {
    this.bpmnViewerComponentAdapter.setZoom(zoom);
  }

  zoomToViewport(): void {
    this.bpmnViewerComponentAdapter.zoomToViewport();
  }

  zoomToElements(elementIds: string[]): Promise<void> {
    return this.bpmnViewerComponentAdapter.focusViewOnElements(elementIds);
  }

  /** Shows the newest version to a user who waits for it. */
  async refreshDiagram(): Promise<void> {
    // The flag needs no reset: the status written at the end of the load is built anew without it.
    this.updateStatus({ isLoadingDiagram: true });
    await this.load();
  }

  /** Asks the engine again. The newest answer counts; a failure is part of the status. */
  async load(): Promise<void> {
    // If this load is number 5 and another begins meanwhile, loads becomes 6 and number 5 drops
    // its result, whether it is an answer or an error.
    const load = ++this.loads;
    const isOutdated = () => load !== this.loads;
    try {
      const { definition, isMostRecent } = await fetchDefinition(this.halvek, {
        engineUrl: this.engineUrl,
        processDefinitionId: this.requestedProcessDefinitionId,
        processInstanceId: this.requestedProcessInstanceId,
      });
      if (isOutdated()) return;
      // Drawn before the fields below change: if the import fails, the former definition stays and
      // the error goes into the status.
      await this.showDiagram(definition.xml!);
      // Checked again because the import takes time too, and the document may have been closed or
      // reloaded during it.
      if (isOutdated()) return;
      this.processDefinition = definition;
      this.selectionRecords = null;
      this.isMostRecentDiagramVersion = isMostRecent;
      this.updateLabel(this.getLabel());
      this.updateStatus({});
      // Needs the new definition, from which the overlays are built.
      this.refreshMarkers();
    } catch (error) {
      if (isOutdated()) return;
      const { code, name, message, stack } = error as Error & { code?: number };
      // Only a 404 discards the definition. After other failures the last one stays usable beside
      // the error.
      if (code === 404) {
        this.processDefinition = null; // nothing can be started or read any more
        this.selectionRecords = null;
      }
      this.updateStatus({ error: { code, name, message, stack } });
    }
  }

  private followEngine(): void {
    const { engines, events } = this.halvek;
    void this.announcements.follow();
    // An engine that is offline from the start may send no event for it, so the timer is started
    // here.
    if (!this.engineIsOnline) this.startGracePeriod();
    this.subscriptions.add(
      engines.on('EVENT_ENGINE_CONNECTION_CONNECTED', ({ url }) => {
        // The events concern all engines, and a document follows just its own.
        if (url !== this.engineUrl) return;
        clearTimeout(this.graceTimer);
        this.updateStatus({}); // what failed before was the connection
        void this.load();
      }),
    );
    this.subscriptions.add(
      engines.on('EVENT_ENGINE_CONNECTION_LOST', ({ url }) => {
        if (url !== this.engineUrl) return;
        this.startGracePeriod();
        // Publishes that the engine is offline at once; the expiry of the grace period follows
        // later if no connection comes back.
        this.updateStatus({});
      }),
    );
    // Another user may be allowed to see other things, so announcements and definition are both
    // requested again.
    this.subscriptions.add(
      engines.on('EVENT_ENGINE_ACTIVE_USER_CHANGED', ({ engineUrl }) => {
        if (engineUrl !== this.engineUrl) return;
        void this.announcements.follow();
        void this.load();
      }),
    );
    this.subscriptions.add(events.on('settingsUpdate', (key) => key.startsWith('engineRemoteBpmnViewer.') && this.refreshMarkers()));
  }

  private onAnnounced(method: SubscriptionMethod, { processDefinitionId, processModelId }: EngineNotificationMessage): void {
    if (method === 'onProcessIsExecutableChanged') {
      // Older versions are left alone: a change of executability matters only while the newest
      // version is shown.
      const isShown = this.isMostRecentDiagramVersion && this.processDefinition?.processes.some(({ id }) => id === processModelId);
      if (isShown) void this.load();
    } else if ([processDefinitionId].flat().includes(this.requestedProcessDefinitionId)) {
      // A deployment does not replace a diagram someone is looking at; it is only marked as
      // outdated until refreshDiagram(). With nothing shown yet, or after an undeployment, the
      // engine is asked at once.
      if (method === 'onProcessDeployed' && this.processDefinition) this.announceNewerVersion();
      else void this.load();
    }
  }

  private startGracePeriod(): void {
    // Restarts the minute, so at most one timer is pending.
    clearTimeout(this.graceTimer);
    this.graceTimer = setTimeout(() => this.updateStatus({ connectionGracePeriodExpired: true }), gracePeriod);
  }

  private announceNewerVersion(): void {
    this.isMostRecentDiagramVersion = false;
    this.updateStatus({});
  }

  private updateStatus(status: Partial<ViewerStatus>): void {
    const initialConnectionDone = this.halvek.engines.isInitialConnectionSuccessful(this.engineUrl);
    // Built from scratch rather than merged: fields not passed, such as an earlier error,
    // disappear. updateStatus({}) therefore clears everything but the two connection fields.
    const data = { engineIsOnline: this.engineIsOnline, initialConnectionDone, ...status };
    // The same object as original and current data leaves no difference between them, so the
    // document does not become unsaved.
    this.updateOriginalAndCurrentData(data, data);
  }

  /** One after the other: the canvas can't read two texts at once. */
  private showDiagram(xml: string): Promise<void> {
    const show = async () => {
      // Compared when its turn comes, not when it is queued, so the imports before it are taken
      // into account.
      if (xml === this.shownXml) return;
      const adapter = this.bpmnViewerComponentAdapter;
      // After a failed first import the value is still null, and the next attempt initializes
      // again.
      if (this.shownXml === null) await adapter.initialize(xml);
      else {
        this.shownXml = ''; // a text that can't be drawn leaves the canvas empty
        await adapter.updateXml(xml);
      }
      // Recorded only after success. Following a failed update, even the text shown before is
      // drawn anew instead of being skipped as unchanged.
      this.shownXml = xml;
    };
    // Passed for both outcomes, so a failed import does not block the ones after it. Its error
    // still reaches the load that asked for it.
    this.imports = this.imports.then(show, show);
    return this.imports;
  }

  private refreshMarkers(): void {
    const adapter = this.bpmnViewerComponentAdapter;
    adapter.onceInteractive(() => {
      // The callback may run much later, when the document is closed or a 404 has taken the
      // definition away.
      if (this.subscriptions.isDisposed || !this.processDefinition) return;
      this.dataObjects.apply(adapter.getElementRegistry(), this.halvek.settings.get('engineRemoteBpmnViewer.dataObjectDetailLevel'));
      this.overlays.updateAll(buildViewerOverlays(this.halvek, this, this.processDefinition));
    });
  }

  /**
   * Before the first load it shows the requested id in place of the name. With an instance it
   * reads like "BPMN: Order (Process Instance ID: 42) • Engine".
   */
  private getLabel(): string {
    const instance = this.requestedProcessInstanceId ? ` (Process Instance ID: ${this.requestedProcessInstanceId})` : '';
    return `BPMN: ${this.processDefinition?.displayName ?? this.requestedProcessDefinitionId}${instance} • ${this.engineDisplayName}`;
  }
}
