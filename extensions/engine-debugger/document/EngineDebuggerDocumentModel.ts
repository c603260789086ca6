/*
 * Connects one process instance on an engine with the diagram in its tab. `EngineAdapter` loads
 * the data and reports them through callbacks; the model keeps them, hands the executions to
 * `ShownExecutions`, lets `ExecutionDrawing` draw, and publishes the state of the connection as
 * the document's data. Loading starts on creation, on focus, when the diagram is attached and
 * after a reconnect, and it ends when the tab is no longer shown. Closing disposes
 * `subscriptions`, and the asynchronous steps check that flag, because the tab may close while
 * they wait.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import { DisposableStore } from '../../../base/DisposableStore';
import type { Definitions } from '../../../engine-client/process-model/Definitions';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { Process } from '../../../engine-client/process-model/Process';
import type { DataObjectInstance } from '../../../engine-client/records/DataObjectInstance';
import { type FlowNodeInstance, FlowNodeInstanceState } from '../../../engine-client/records/FlowNodeInstance';
import { type ProcessInstance, ProcessInstanceState } from '../../../engine-client/records/ProcessInstance';
import type { DocumentMetadata } from '../../../workbench/editors/EditorDocument';
import { EditorDocumentModel } from '../../../workbench/editors/EditorDocumentModel';
import type { FileHandlingService } from '../../../workbench/files/FileHandlingService';
import type { Halvek } from '../../../workbench/Halvek';
import { publishView } from '../../bpmn-editor/shared/publishView';
import { BpmnViewerComponentAdapter } from '../../engine-bpmn-viewer/shared/BpmnViewerComponentAdapter';
import type { EngineStatus } from '../../engine-bpmn-viewer/shared/EngineStatus';
import { getParametersFromDocumentUrl } from '../../engine-core/shared/documentUris';
import { getShortProcessInstanceId } from '../../engine-core/shared/shortIds';
import type { DebuggerSelectionRecord } from '../engineAdapter/DebuggerSelectionRecord';
import { EngineAdapter } from '../engineAdapter/EngineAdapter';
import { PacedTask } from '../engineAdapter/PacedTask';
import { describeElement, ShapeMappers } from '../engineAdapter/ShapeMappers';
import { DebuggedEngine } from './DebuggedEngine';
import { ExecutionChoice } from './ExecutionChoice';
import { ExecutionDrawing } from './ExecutionDrawing';
import { ShownExecutions } from './ShownExecutions';

/** Short interruptions are none for the user. */
const gracePeriod = 60_000;
const dataUpdateInterval = 250;

/**
 * One process instance, live: its diagram, on it what has run, and how the engine is reached. Its data as a document are the state of the
 * connection, and never count as changed.
 */
export class EngineDebuggerDocumentModel extends EditorDocumentModel<EngineStatus> {
  readonly engineUrl: string;
  readonly processInstanceId: string;
  readonly engine: DebuggedEngine;
  readonly executions: ShownExecutions;
  /**
   * Created before the constructor's body runs, when `engineUrl`, `executions` and `drawing` are
   * not set yet, so `ExecutionChoice` can't use them in its own constructor.
   */
  readonly choice = new ExecutionChoice(this);
  readonly drawing: ExecutionDrawing;
  /** Null once the document is closed. */
  bpmnViewerComponentAdapter: BpmnViewerComponentAdapter | null;

  /** With its XML. These three are null until the engine has answered. */
  processInstance: ProcessInstance | null = null;
  processDefinition: Definitions | null = null;
  processModel: Process | null = null;
  /** The instances whose embedded sub-processes hold this one, the outermost first. */
  ancestorProcessInstances: string[] = [];
  /** The first in a chain of calls that has led here. */
  rootProcessInstanceId: string | null = null;

  private readonly engineAdapter: EngineAdapter;
  private readonly subscriptions = new DisposableStore();
  /**
   * Collects the requests from process, execution and ancestor updates, so that a burst of them
   * need not publish the status each time.
   */
  private readonly dataUpdates = new PacedTask(
    async () => this.dataUpdated(),
    () => {},
    { interval: dataUpdateInterval, startsAtOnce: false },
  );
  /**
   * Starts out resolved, so `onceLoaded` also works before the first load.
   */
  private lastLoad: Promise<void> = Promise.resolve();
  private connectionGracePeriodTimer?: ReturnType<typeof setTimeout>;

  static async create(
    uri: string,
    _currentData: unknown,
    metadata: DocumentMetadata | null,
    _files: FileHandlingService,
    halvek: Halvek,
  ): Promise<EngineDebuggerDocumentModel> {
    const model = new EngineDebuggerDocumentModel(uri, halvek, metadata);
    // Not awaited, so the tab need not wait for the engine. A failed load ends in `showError` and
    // not in an unhandled rejection.
    void model.initialize();
    return model;
  }

  constructor(
    uri: string,
    readonly halvek: Halvek,
    restoredMetadata: DocumentMetadata | null,
  ) {
    super(uri);
    const { engineUrl = '', processInstanceId = '' } = getParametersFromDocumentUrl(uri);
    this.engineUrl = engineUrl;
    this.processInstanceId = processInstanceId;
    this.engine = new DebuggedEngine(halvek, engineUrl);
    this.executions = new ShownExecutions(processInstanceId);
    const adapter = new BpmnViewerComponentAdapter(uri, restoredMetadata);
    this.bpmnViewerComponentAdapter = adapter;
    this.drawing = new ExecutionDrawing(this, adapter);
    this.updateMetadata({ isInitialized: false });
    // The name of the process model is not known yet; `onProcessUpdated` sets the label again with
    // it.
    this.updateLabel(this.getLabel());

    // User and version support are passed as functions because both can change while the document
    // is open, for example when another user signs in.
    this.engineAdapter = new EngineAdapter(
      processInstanceId,
      this.engine.client,
      () => this.engine.user,
      () => this.engine.supportsReworkedSubProcesses,
    );
    // The callbacks are registered before `create` starts the first load, so no result is missed.
    this.engineAdapter.onError((error) => this.showError(error));
    this.engineAdapter.onProcessUpdated((...data) => this.onProcessUpdated(...data));
    this.engineAdapter.onFlowNodeInstancesUpdated((...data) => this.onFlowNodeInstancesUpdated(...data));

    adapter.on('EVENT_BPMN_ADAPTER_SELECTION_CHANGED', (selection) => this.choice.followSelection(selection));
    this.subscriptions.add(publishView(adapter, (view) => this.updateMetadata(view)));
    // The stored selection consists of element ids, which mean something only once the diagram
    // holds these elements.
    adapter.onceInteractive(() => {
      this.restoreMetadata(restoredMetadata);
      this.drawing.refreshDataObjects();
      this.drawing.refresh();
    });

    const { engines, events } = halvek;
    // The events report on every engine, and this document must react to its own only.
    const isOwnEngine = (url: string) => url === this.engineUrl;
    this.subscriptions.add(events.on('settingsUpdate', (key) => this.onSettingsUpdated(key)));
    this.subscriptions.add(engines.on('EVENT_ENGINE_CONNECTION_CONNECTED', ({ url }) => isOwnEngine(url) && void this.onConnected()));
    this.subscriptions.add(engines.on('EVENT_ENGINE_CONNECTION_LOST', ({ url }) => isOwnEngine(url) && this.onConnectionLost()));
    this.subscriptions.add(
      engines.on('EVENT_ENGINE_ACTIVE_USER_CHANGED', ({ engineUrl }) => {
        // Another user may be allowed to see other data. While the engine is offline nothing is
        // asked, since the reconnect loads everything anyway.
        if (isOwnEngine(engineUrl) && this.engine.isOnline) void this.refresh();
      }),
    );
  }

  /** Waits for the engine when it can't be reached yet. */
  async initialize(): Promise<void> {
    // When the engine is offline, `onConnected` does the loading later.
    if (this.engine.isOnline) await this.load(() => this.engineAdapter.initialize());
    else this.startGraceTimerForReconnecting();
  }

  async refresh(): Promise<void> {
    this.drawing.forgetEventReceivers();
    await this.load(() => this.engineAdapter.refresh());
  }

  override onEditorDocumentDidFocus(): void {
    // Losing the focus may have disposed the adapter, so it is initialized again here.
    this.followEngine();
  }

  /** Nobody looks at it any more, unless it is still shown in another part of the window. */
  override onEditorDocumentDidBlur(): void {
    const isShown = this.halvek.editors.getActiveEditorDocuments().some(({ uri }) => uri === this.uri);
    // Not final: `followEngine` initializes the same adapter again when the tab comes back.
    if (!isShown) this.engineAdapter.dispose();
  }

  override onEditorDocumentWillClose(): void {
    // The order matters. Timers and subscriptions go first, so nothing new is triggered, and from
    // then on `isDisposed` stops the loads under way. The drawing works on the viewer and is
    // disposed before it. Setting the viewer to null comes last and turns the methods that use it
    // into no-ops.
    clearTimeout(this.connectionGracePeriodTimer);
    this.dataUpdates.cancel();
    this.subscriptions.dispose();
    this.engineAdapter.dispose();
    this.removeAllListeners();
    this.drawing.dispose();
    this.bpmnViewerComponentAdapter?.dispose();
    this.bpmnViewerComponentAdapter = null;
  }

  private followEngine(): void {
    if (this.engine.isOnline) void this.load(() => this.engineAdapter.initialize());
  }

  private load(run: () => Promise<void>): Promise<void> {
    // Replaces the previous promise even if that load is still running; `onceLoaded` notices this
    // by comparing the two. The promise resolves after a failure as well, because `tryTo` catches
    // it.
    this.lastLoad = this.tryTo(run);
    return this.lastLoad;
  }

  private async tryTo(run: () => Promise<void>): Promise<void> {
    if (this.subscriptions.isDisposed) return; // a closing tab gets the focus once more
    try {
      await run();
      if (this.subscriptions.isDisposed) return; // the tab was closed meanwhile
      // Reached only after a successful load.
      this.updateMetadata({ isInitialized: true });
    } catch (error) {
      this.showError(error);
    }
  }

  private async onProcessUpdated(processInstance: ProcessInstance, definitions: Definitions, process: Process): Promise<void> {
    // Remembered now, because the field is set further down and could not tell any more.
    const isFirst = this.processInstance === null;
    const xml = processInstance.xml ?? '';
    // The import is expensive and resets the view, so it is repeated only when the XML differs.
    if (isFirst) await this.bpmnViewerComponentAdapter?.initialize(xml);
    else if (xml !== this.processInstance?.xml) await this.bpmnViewerComponentAdapter?.updateXml(xml);
    if (this.subscriptions.isDisposed) return;
    // The field still holds the previous instance here. Choosing the plane only for new XML keeps
    // the user on a plane opened by hand while updates come in.
    if (xml !== this.processInstance?.xml) this.showOwnPlane(processInstance, process);
    const isNewModel = process !== this.processModel;
    // Set together and only after the diagram is imported, so no one sees a new model with an old
    // diagram.
    Object.assign(this, { processInstance, processDefinition: definitions, processModel: process });
    if (isNewModel) {
      this.executions.subProcessChoices.setFlowNodes(process.flowNodes);
      this.drawing.refreshDataObjects();
    }
    if (!isFirst) {
      // Later updates can come in quick succession and are published at the pace of `dataUpdates`.
      this.dataUpdates.request();
      return;
    }
    this.dataUpdated(); // the diagram is shown at once
    this.updateLabel(this.getLabel(processInstance.processModelName || process.id));
    // Not awaited: the diagram does not depend on the ancestors, and a failure there is only
    // logged.
    void this.loadAncestors();
  }

  /** Of several diagrams in the file. What runs in a collapsed sub-process is drawn apart from the rest, too. */
  private showOwnPlane({ embeddedProcessModelId }: ProcessInstance, { flowNodes }: Process): void {
    const canvas = this.bpmnViewerComponentAdapter!.getCanvas();
    // For an embedded model with the id Sub_1 this looks for the root Sub_1_plane, where a
    // collapsed sub-process is drawn. If there is none, the root that holds the first flow node is
    // taken, and if that is missing too, the current one stays.
    const plane = canvas.findRoot(`${embeddedProcessModelId}_plane`) ?? canvas.findRoot(flowNodes[0]?.id ?? '');
    if (plane) canvas.setRootElement(plane);
  }

  private onFlowNodeInstancesUpdated(
    flowNodeInstances: FlowNodeInstance[],
    dataObjectInstances: DataObjectInstance[],
    changedInstances?: FlowNodeInstance[],
  ): void {
    if (this.subscriptions.isDisposed) return;
    const registry = this.bpmnViewerComponentAdapter!.getElementRegistry();
    // The callback builds the record for a flow node from its newest execution. Null means that
    // the diagram does not draw it. It needs `processModel`, so the process must have been
    // reported before.
    const haveStatesChanged = this.executions.update(flowNodeInstances, dataObjectInstances, (flowNodeId, newest) => {
      const element = registry.get(flowNodeId) as Element | undefined;
      return element ? ShapeMappers.FlowNode(element, this.processModel!, newest) : null;
    });
    // A few changed executions are redrawn one by one. A changed sub-process can change which runs
    // are shown, so it calls for the full drawing, as does a missing list of changes.
    const isSmall = !haveStatesChanged && changedInstances?.every(({ flowNodeType }) => flowNodeType !== BpmnType.subProcess);
    // The set saves work: two changed executions of Task_A and one of Task_B lead to two redraws,
    // not three.
    if (isSmall) for (const id of new Set(changedInstances!.map(({ flowNodeId }) => flowNodeId))) this.drawing.refreshFlowNode(id);
    else this.drawing.refresh();
    this.dataUpdates.request();
    if (this.isAutoFollowEnabled) void this.focusViewOnCurrentProgress();
  }

  private getLabel(...names: string[]): string {
    // With the name Order and an engine called Local the label ends in "Order • Local"; before the
    // first answer the name is left out.
    return [`Instance: ${getShortProcessInstanceId(this.processInstanceId)}`, ...names, this.engine.displayName].join(' • ');
  }

  private async loadAncestors(): Promise<void> {
    if (!this.engine.supportsReworkedSubProcesses) return;
    const { processInstances } = this.engine.client;
    const identity = this.engine.user;
    // Called with true it asks only for the instances that embed this one, and without an argument
    // for all ancestors.
    const ask = (onlyForEmbeddedProcesses?: boolean) =>
      processInstances.getAncestorProcessInstanceIds(this.processInstanceId, { onlyForEmbeddedProcesses, identity });
    try {
      // If either request fails, both fields keep their values.
      const [embedding, all] = await Promise.all([ask(true), ask()]);
      this.ancestorProcessInstances = embedding;
      // Null when the instance has no ancestors, that is, when it is the root itself.
      this.rootProcessInstanceId = all[0] ?? null;
      this.dataUpdates.request();
    } catch (error) {
      console.warn('The ancestors of a process instance could not be loaded:', (error as Error).message); // there are only links to them
    }
  }

  private dataUpdated(): void {
    // Carries no error, in contrast to the record from `showError`.
    this.publishStatus({ engineIsOnline: this.engine.isOnline, initialConnectionDone: this.engine.wasReached });
  }

  private showError(error: unknown): void {
    if (this.subscriptions.isDisposed || !this.engine.isOnline) return; // the tab tells already that the connection is lost
    // The fields are copied by name because `message` and `stack` of an error are not enumerable
    // and would be lost when spreading it.
    const { code, name, message, stack } = error as NonNullable<EngineStatus['error']>;
    if (name === 'AbortError') return; // everything is loaded anew
    // A pending update would otherwise publish a status without the error right after this one.
    this.dataUpdates.cancel();
    this.publishStatus({
      engineIsOnline: true,
      initialConnectionDone: this.engine.wasReached,
      error: { code, name, message, stack },
    });
  }

  private async onConnected(): Promise<void> {
    // Comes before the loading, so that the tab shows the connection as restored while the data
    // are still on their way.
    this.stopGraceTimerAfterReconnecting();
    await this.refresh();
  }

  private onConnectionLost(): void {
    this.startGraceTimerForReconnecting();
    this.drawing.refresh(); // the buttons need the engine
    // The grace period counts as not expired at first; the timer started above reports its end
    // after 60 seconds.
    this.publishStatus({
      engineIsOnline: false,
      initialConnectionDone: this.engine.wasReached,
      connectionGracePeriodExpired: false,
    });
  }

  private startGraceTimerForReconnecting(): void {
    // At most one timer runs: a further loss starts the period afresh and does not leave an older
    // timer to fire early.
    clearTimeout(this.connectionGracePeriodTimer);
    this.connectionGracePeriodTimer = setTimeout(
      () => this.publishStatus({ engineIsOnline: false, connectionGracePeriodExpired: true }),
      gracePeriod,
    );
  }

  private stopGraceTimerAfterReconnecting(): void {
    clearTimeout(this.connectionGracePeriodTimer);
    this.publishStatus({ engineIsOnline: true, connectionGracePeriodExpired: false }); // what failed before was the connection
    this.drawing.refresh();
  }

  /** The same record on both sides: such a document is never unsaved. */
  private publishStatus(status: EngineStatus): void {
    this.updateOriginalAndCurrentData(status, status);
  }

  /** The engine has it no more: its last known state would say that it still runs. */
  get isGone(): boolean {
    // The code comes from the error that `showError` published.
    return this.currentData?.error?.code === 404;
  }

  get isAutoFollowEnabled(): boolean {
    return this.halvek.settings.get('engineDebugger.autoFollow');
  }

  get dataObjectDetailLevel(): string {
    return this.halvek.settings.get('engineDebugger.dataObjectDetailLevel');
  }

  // What follows does nothing once the document is closed.

  get isReadyForInteraction(): boolean {
    return this.bpmnViewerComponentAdapter?.isReadyForInteraction() ?? false;
  }

  get selectedElements(): DebuggerSelectionRecord[] {
    const elements = (this.bpmnViewerComponentAdapter?.getSelection().get() ?? []) as Element[];
    return elements.map((element) => describeElement(element, this));
  }

  /** Null when the diagram does not hold it. */
  findElement(elementId: string): DebuggerSelectionRecord | null {
    const element = this.bpmnViewerComponentAdapter?.getElementRegistry().get(elementId) as Element | undefined;
    return element ? describeElement(element, this) : null;
  }

  selectElement(elementId: string): void {
    this.bpmnViewerComponentAdapter?.selectElements([elementId]);
  }

  attachToHtmlElement(element: HTMLElement): void {
    // Without a viewer nothing is attached.
    this.bpmnViewerComponentAdapter?.attachToHtmlElement(element);
    this.followEngine(); // it can appear without the focus, when the tab before it is closed
  }

  onceInteractive(callback: () => void): void {
    // After closing, the callback is dropped and not called.
    this.bpmnViewerComponentAdapter?.onceInteractive(callback);
  }

  /** When the diagram is shown with all that has run so far. A newer load ends the one before it. */
  onceLoaded(callback: () => void): void {
    const load = this.lastLoad;
    // If load B starts while A is running, the handler of A sees that `lastLoad` is now B and
    // waits again. The callback thus runs once, after the latest load, and then only when the
    // diagram is interactive.
    void load.then(() => (load === this.lastLoad ? this.onceInteractive(callback) : this.onceLoaded(callback)));
  }

  zoomToViewport(): void {
    this.bpmnViewerComponentAdapter?.zoomToViewport();
  }

  setZoom(zoom: number): void {
    this.bpmnViewerComponentAdapter?.setZoom(zoom);
  }

  async zoomToElements(elementIds: string[]): Promise<void> {
    await this.bpmnViewerComponentAdapter?.focusViewOnElements(elementIds);
  }

  /** To where the process ended, or to all that runs, waits or has failed. */
  async focusViewOnCurrentProgress(): Promise<void> {
    const { processInstance } = this;
    // Called on every update with auto-follow on, so it must do nothing quietly while the diagram
    // is not ready.
    if (!processInstance || !this.isReadyForInteraction) return;
    const { state, endEventId } = processInstance;
    const { error, running, suspended, terminated } = FlowNodeInstanceState;
    // In a failed or terminated process the executions that failed or were terminated are of
    // interest; in any other state those that run or wait.
    const hasFailed = state === ProcessInstanceState.error || state === ProcessInstanceState.terminated;
    const states = hasFailed ? [error, terminated] : [running, suspended];
    const current = this.executions.flowNodeInstances
      .filter((instance) => states.includes(instance.state))
      .map(({ flowNodeId }) => flowNodeId);
    // The end event may be one id, a list or missing. Wrapping and flattening makes a list of
    // each: 'End_1' becomes ['End_1'], a list stays as it is, and a missing value becomes [].
    const elementIds = state === ProcessInstanceState.finished ? [endEventId ?? []].flat() : current;
    const canvas = this.bpmnViewerComponentAdapter!.getCanvas();
    // Elements on another plane are not visible now and are left out. If none remain, the view
    // stays where it is.
    const shownIds = elementIds.filter((id) => canvas.findRoot(id) === canvas.getRootElement());
    if (shownIds.length > 0) await this.zoomToElements(shownIds);
  }

  /** Selects what was selected when the metadata were written. */
  restoreMetadata(metadata: DocumentMetadata | null): void {
    const selection = metadata?.selection as { id: string }[] | undefined;
    // Without a stored selection the current one is left untouched.
    if (selection?.length) this.bpmnViewerComponentAdapter?.selectElements(selection.map(({ id }) => id));
  }

  private onSettingsUpdated(key: string): void {
    if (!key.startsWith('engineDebugger.')) return;
    if (key === 'engineDebugger.autoFollow') {
      // Switching it on jumps to the progress at once; switching it off leaves the view alone.
      // Neither changes what is drawn, so the redraw below is skipped.
      if (this.isAutoFollowEnabled) void this.focusViewOnCurrentProgress();
      return;
    }
    // Any other setting of the debugger may affect the drawing, such as the detail level of the
    // data objects, so both parts are drawn again.
    this.drawing.refreshDataObjects();
    this.drawing.refresh();
  }
}
