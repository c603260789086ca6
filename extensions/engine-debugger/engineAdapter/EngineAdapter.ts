/*
 * Keeps the data of one process instance current and hands it to three callbacks, which must be
 * registered before `initialize`. A session first subscribes and then loads everything; afterwards
 * a notification either asks for a full load or queues the id of one execution. Both kinds of work
 * are paced and then share one queue, so that only one at a time replaces the executions held
 * here. A full load also sets the model, correlation and sub-process ids by which later messages
 * are recognised, while a partial one merges its answer into the held executions.
 */
import { DisposableStore } from '../../../base/DisposableStore';
import type { EngineClient } from '../../../engine-client/EngineClient';
import type { Identity } from '../../../engine-client/identity/Identity';
import type { EngineNotificationMessage } from '../../../engine-client/notifications/EngineSocketIoSettings';
import type { SubscriptionMethod } from '../../../engine-client/notifications/subscriptions';
import { BpmnModelParser } from '../../../engine-client/process-model/BpmnModelParser';
import type { Definitions } from '../../../engine-client/process-model/Definitions';
import type { Process } from '../../../engine-client/process-model/Process';
import type { DataObjectInstance } from '../../../engine-client/records/DataObjectInstance';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import { FlowNodeInstanceQueries, type RequestOptions } from './FlowNodeInstanceQueries';
import { flowNodeNotifications, processNotifications } from './notifications';
import { PacedTask } from './PacedTask';
import { sortFlowNodeInstances } from './sortFlowNodeInstances';

type ProcessCallback = (processInstance: ProcessInstance, definitions: Definitions, process: Process) => unknown;
type FlowNodeCallback = (
  flowNodeInstances: FlowNodeInstance[],
  dataObjectInstances: DataObjectInstance[],
  /** Missing after everything was loaded anew. */
  changedInstances?: FlowNodeInstance[],
) => void;

interface Session {
  subscriptions: DisposableStore;
  isLoaded: Promise<void>;
}

const debounceTime = 500;

/**
 * The live data of one process instance. It never polls: it listens to the engine's notifications and asks only for what they name, at
 * most every half second for everything and every second for single executions.
 */
export class EngineAdapter {
  private readonly queries: FlowNodeInstanceQueries;
  private readonly xmlParser = new BpmnModelParser();
  private parsed: { xml: string; definitions: Definitions } | null = null;
  private processModelId?: string;
  private correlationId?: string;
  private subProcessInstanceIds = new Set<string>();
  /**
   * The list last delivered. A partial update is merged into it, so it is replaced only in
   * `deliver`.
   */
  private flowNodeInstances: FlowNodeInstance[] = [];
  private readonly flowNodeInstanceIdsToUpdate = new Set<string>();

  private updateError?: (error: unknown) => void;
  private updateProcess?: ProcessCallback;
  private updateFlowNodeInstances?: FlowNodeCallback;

  /** While the engine is listened to. */
  private session: Session | null = null;
  /** Of the newest session. */
  private requests = new AbortController();
  private isFound = false;
  /**
   * The first request runs at once and later ones wait for the end of the interval: requests at 0,
   * 100 and 300 ms give runs at 0 and 500 ms. `updateAll` queues itself with `inTurn`, whereas the
   * task below has to be wrapped in it.
   */
  private readonly allUpdates = this.createPacedTask(() => this.updateAll(), { interval: debounceTime, startsAtOnce: true });
  private readonly queueUpdates = this.createPacedTask(() => this.inTurn(() => this.handleFlowNodeInstancesQueue()), {
    interval: 2 * debounceTime,
    startsAtOnce: true,
  });
  private nextUpdateAll: Promise<void> | null = null;
  private lastTurn: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly processInstanceId: string,
    private readonly engineClient: EngineClient,
    private readonly getIdentity: () => Identity,
    /** Known only while the engine is connected. */
    private readonly engineSupportsReworkedSubProcesses: () => boolean,
  ) {
    // Passed as a function because the signal is replaced with each session and the identity may
    // change between requests.
    const getOptions = () => this.getRequestOptions();
    this.queries = new FlowNodeInstanceQueries(processInstanceId, engineClient, getOptions, engineSupportsReworkedSubProcesses);
  }

  onError(callback: (error: unknown) => void): void {
    this.updateError = callback;
  }

  /** What the callback returns is waited for before the executions are loaded. */
  onProcessUpdated(callback: ProcessCallback): void {
    this.updateProcess = callback;
  }

  onFlowNodeInstancesUpdated(callback: FlowNodeCallback): void {
    this.updateFlowNodeInstances = callback;
  }

  /** Listens to the engine and loads everything. While it listens already, it only waits for what was loaded then. */
  initialize(): Promise<void> {
    // Assigned before anything is awaited, so callers who come at the same time share one session
    // and one first load.
    this.session ??= this.startSession();
    return this.session.isLoaded;
  }

  /** Loads everything anew, as the user who is active now. */
  async refresh(): Promise<void> {
    // Without this, `initialize` would return the promise of the existing session and nothing
    // would be loaded anew.
    this.dispose();
    await this.initialize();
    if (this.isFound) return;
    const message = `ProcessInstance with id ${this.processInstanceId} not found.`;
    this.updateError?.({ code: 404, name: 'ProcessInstanceNotFoundError', message });
  }

  /** Stops listening. `initialize` may follow. */
  dispose(): void {
    this.session?.subscriptions.dispose();
    this.session = null;
    this.allUpdates.cancel();
    this.queueUpdates.cancel();
    this.flowNodeInstanceIdsToUpdate.clear();
  }

  private startSession(): Session {
    this.requests.abort(); // what was asked over a connection that is lost is never answered, and the next in turn would wait for it
    this.requests = new AbortController();
    const subscriptions = new DisposableStore();
    const load = async () => {
      if (!this.updateError || !this.updateProcess || !this.updateFlowNodeInstances)
        throw new Error('EngineAdapter is not properly configured.');
      try {
        // Subscribing comes before loading, so that a change made while the load is under way is
        // still announced. The other way round, it would fall between the two and go unnoticed.
        await this.subscribe(subscriptions);
        await this.updateAll();
      } catch (error) {
        // By now `dispose` and another `initialize` may have put a newer session in place, which
        // the failure of this one must not end.
        if (this.session === session) this.dispose(); // the next call begins anew
        throw error;
      }
    };
    // `load` starts in a later microtask, when both `session` and `this.session` are set; its
    // catch block compares the two.
    const session = { subscriptions, isLoaded: Promise.resolve().then(load) };
    return session;
  }

  private async subscribe(subscriptions: DisposableStore): Promise<void> {
    const { notification } = this.engineClient;
    const identity = this.getIdentity(); // a subscription can only be ended with the identity that it was made with
    const subscribe = async (method: SubscriptionMethod, handle: (message: EngineNotificationMessage) => void) => {
      const subscription = await notification[method](handle, { subscribeOnce: false, identity });
      subscriptions.add({ dispose: () => notification.removeSubscription(subscription, identity) });
    };
    await Promise.all([
      ...processNotifications.map((method) => subscribe(method, (message) => this.onProcessNotification(message))),
      ...flowNodeNotifications.map((method) => subscribe(method, (message) => this.onFlowNodeNotification(message))),
      subscribe('onCorrelationMetadataChanged', ({ correlationId }) => {
        if (correlationId === this.correlationId) this.allUpdates.request();
      }),
    ]);
  }

  private onProcessNotification(message: EngineNotificationMessage): void {
    if (this.isEventFromSameProcessInstance(message)) this.allUpdates.request();
  }

  private onFlowNodeNotification(message: EngineNotificationMessage): void {
    if (!this.isEventFromSameProcessInstance(message)) return;
    // A set, so several messages about one execution cost one lookup. A message without an id
    // still requests a run, which ends without asking the engine if nothing is queued.
    if (message.flowNodeInstanceId) this.flowNodeInstanceIdsToUpdate.add(message.flowNodeInstanceId);
    this.queueUpdates.request();
  }

  /** An embedded sub-process runs in a process instance of its own, which is learned here. */
  private isEventFromSameProcessInstance(message: EngineNotificationMessage): boolean {
    const isKnown = (id?: string) => id !== undefined && (id === this.processInstanceId || this.subProcessInstanceIds.has(id));
    const { processInstanceId, embeddedProcessModelId, parentProcessInstanceId } = message;
    if (isKnown(processInstanceId)) return true;
    // Both ids come from the last full load. A message from an unknown process instance must match
    // them before its parent is looked at.
    if (message.processModelId !== this.processModelId || message.correlationId !== this.correlationId) return false;
    const isEmbedded = Boolean(embeddedProcessModelId) && isKnown(parentProcessInstanceId);
    if (!isEmbedded && this.engineSupportsReworkedSubProcesses()) return false;
    // Learning the id makes nesting work: once S1 with the known parent P1 is added, a message
    // from S2 with the parent S1 is recognised too. For an engine without reworked sub-processes,
    // matching model and correlation ids are enough to get here.
    if (processInstanceId) this.subProcessInstanceIds.add(processInstanceId);
    return true;
  }

  /** A run that has not begun yet serves everybody who asks before it does. */
  private updateAll(): Promise<void> {
    this.nextUpdateAll ??= this.inTurn(async () => {
      // Cleared as the run begins, not when it ends: whoever asks from now on may know of a change
      // that this run's query misses, and so needs another run.
      this.nextUpdateAll = null;
      await this.loadAll();
    });
    return this.nextUpdateAll;
  }

  private async loadAll(): Promise<void> {
    const { processInstanceId, queries } = this;
    // Remembered for the catch block. The set is emptied before the first await, so ids announced
    // during the load stay in it and get a run of their own.
    const queued = [...this.flowNodeInstanceIdsToUpdate];
    this.flowNodeInstanceIdsToUpdate.clear(); // they are among all
    try {
      const { processInstances } = await this.engineClient.processInstances.query(
        { processInstanceId },
        { ...this.getRequestOptions(), includeXml: true, includeCount: false },
      );
      const processInstance = processInstances[0];
      // A missing instance is no exception here: no callback is called, and `refresh` reports it
      // from this flag.
      this.isFound = Boolean(processInstance);
      if (!processInstance) return;
      const definitions = await this.parse(processInstance.xml ?? '');
      const process = definitions.processes.find(({ id }) => id === processInstance.processModelId);
      if (!process)
        throw new Error(`The diagram of process instance ${processInstanceId} holds no process "${processInstance.processModelId}".`);
      // Must be set before the sub-processes are looked up below, since `queries` answers with an
      // empty list while it has no model id.
      this.processModelId = queries.processModelId = process.id;
      this.correlationId = processInstance.correlationId;
      await this.updateProcess?.(processInstance, definitions, process);

      const subProcessInstanceIds = process.getAllEmbeddedSubProcesses().length > 0 ? await queries.findSubProcessInstanceIds() : [];
      this.subProcessInstanceIds = new Set(subProcessInstanceIds);
      await this.deliver(await queries.findOfProcessInstance(subProcessInstanceIds));
    } catch (error) {
      for (const id of queued) this.flowNodeInstanceIdsToUpdate.add(id);
      throw error;
    }
  }

  private async handleFlowNodeInstancesQueue(): Promise<void> {
    const ids = [...this.flowNodeInstanceIdsToUpdate];
    this.flowNodeInstanceIdsToUpdate.clear();
    if (ids.length === 0) return;
    try {
      const changed = await this.queries.findByIds(ids);
      const changedIds = new Set(changed.map(({ flowNodeInstanceId }) => flowNodeInstanceId));
      // What the engine returned replaces what is held, by id. With A and B held and B and C asked
      // for, A stays and the new B and C are appended; `deliver` restores the order. An id that
      // the engine did not return keeps its held record.
      const unchanged = this.flowNodeInstances.filter(({ flowNodeInstanceId }) => !changedIds.has(flowNodeInstanceId));
      await this.deliver([...unchanged, ...changed], changed);
    } catch (error) {
      for (const id of ids) this.flowNodeInstanceIdsToUpdate.add(id); // nobody would announce them again
      throw error;
    }
  }

  private async deliver(flowNodeInstances: FlowNodeInstance[], changedInstances?: FlowNodeInstance[]): Promise<void> {
    const sorted = sortFlowNodeInstances(flowNodeInstances);
    // Asked for before the list is stored, so that a failure here leaves the previous list as the
    // base for the next merge.
    const dataObjectInstances = await this.queries.findDataObjects(sorted);
    this.flowNodeInstances = sorted;
    this.updateFlowNodeInstances?.(sorted, dataObjectInstances, changedInstances);
  }

  private getRequestOptions(): RequestOptions {
    // Built for each request, so a run that waited in the queue while a new session began uses the
    // signal of that session.
    return { identity: this.getIdentity(), signal: this.requests.signal };
  }

  private async parse(xml: string): Promise<Definitions> {
    // The same XML yields the same `Definitions` object, and full loads parse again only when the
    // diagram differs. A failed parse leaves the earlier result in place.
    if (this.parsed?.xml !== xml) this.parsed = { xml, definitions: await this.xmlParser.parseXmlToObjectModel(xml) };
    return this.parsed.definitions;
  }

  /** One after the other: an older answer that arrived last would stay on the screen. */
  private inTurn(task: () => Promise<void>): Promise<void> {
    // The caller gets the failure through `turn`, while `lastTurn` swallows it so that the next
    // task still runs. A task must not wait for another `inTurn` call, because that one would wait
    // for the task itself.
    const turn = this.lastTurn.then(task);
    this.lastTurn = turn.catch(() => {});
    return turn;
  }

  private createPacedTask(task: () => Promise<void>, options: { interval: number; startsAtOnce: boolean }): PacedTask {
    // The callback is looked up when a run fails, since the paced tasks are created before
    // `onError` can have been called.
    return new PacedTask(task, (error) => this.updateError?.(error), options);
  }
}
