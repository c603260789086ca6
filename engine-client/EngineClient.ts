/*
 * Builds one client for each kind of engine resource, all on the same engine URL, identity
 * accessor and options object. The constructor wraps the identity once and creates a single socket
 * manager. Clients that can listen for events get this manager directly; the others reach it only
 * through the `onIdentity` callback in the shared options. Because there is one manager for the
 * whole object, `dispose` can go through a single client.
 */
import { ApplicationInfoHttpClient } from './clients/ApplicationInfoHttpClient';
import { CorrelationHttpClient } from './clients/CorrelationHttpClient';
import { CronjobHttpClient } from './clients/CronjobHttpClient';
import { DataObjectInstanceHttpClient } from './clients/DataObjectInstanceHttpClient';
import { EventHttpClient } from './clients/EventHttpClient';
import { FlowNodeInstanceHttpClient } from './clients/FlowNodeInstanceHttpClient';
import { ManualTaskHttpClient } from './clients/ManualTaskHttpClient';
import { NotificationHttpClient } from './clients/NotificationHttpClient';
import { ProcessDefinitionHttpClient } from './clients/ProcessDefinitionHttpClient';
import { ProcessInstanceHttpClient } from './clients/ProcessInstanceHttpClient';
import { ProcessModelHttpClient } from './clients/ProcessModelHttpClient';
import { UntypedTaskHttpClient } from './clients/UntypedTaskHttpClient';
import { UserTaskHttpClient } from './clients/UserTaskHttpClient';
import { ExternalTaskClient } from './external-tasks/ExternalTaskClient';
import type { ClientOptions } from './http/BaseClient';
import { IdentityAccessor, type IdentityLike } from './identity/IdentityAccessor';
import { SocketIoManager } from './notifications/SocketIoManager';

/**
 * One engine. Each member covers one of its resources; every call can name an identity of its own and else goes out with that of the
 * client, or with the engine's root access when it has none.
 */
export class EngineClient {
  readonly applicationInfo: ApplicationInfoHttpClient;
  readonly correlations: CorrelationHttpClient;
  readonly cronjobs: CronjobHttpClient;
  readonly dataObjectInstances: DataObjectInstanceHttpClient;
  readonly events: EventHttpClient;
  /**
   * Does not get the socket manager: its constructor takes only the address, the accessor and the
   * shared options.
   */
  readonly externalTasks: ExternalTaskClient;
  readonly flowNodeInstances: FlowNodeInstanceHttpClient;
  readonly manualTasks: ManualTaskHttpClient;
  /**
   * Built with the socket manager like the clients of events and tasks, but has subscriptions only
   * and no query of its own.
   */
  readonly notification: NotificationHttpClient;
  readonly processDefinitions: ProcessDefinitionHttpClient;
  readonly processInstances: ProcessInstanceHttpClient;
  readonly processModels: ProcessModelHttpClient;
  readonly untypedTasks: UntypedTaskHttpClient;
  readonly userTasks: UserTaskHttpClient;

  /**
   * Of the client options only `fetch` can be set from outside, since `onIdentity` is filled in
   * here. The last argument may be missing as a whole; `fetch` is then undefined.
   */
  constructor(
    private readonly engineUrl: string,
    identity?: IdentityLike,
    { fetch }: Pick<ClientOptions, 'fetch'> = {},
  ) {
    // Wrapped once, so that the clients share one accessor object instead of each making its own
    // from the identity.
    const accessor = IdentityAccessor.wrap(identity, engineUrl);
    // There must be only one manager for each engine client. `dispose` reaches it through one of
    // the clients, so a second manager would not be ended with it.
    const socketIoManager = new SocketIoManager(engineUrl);
    // The callback hands the manager the accessor it is called with. Since every client gets this
    // same object, clients without a socket manager of their own can offer an identity to it as
    // well.
    const options = { fetch, onIdentity: (used: IdentityAccessor) => socketIoManager.offerIdentity(used) };
    this.applicationInfo = new ApplicationInfoHttpClient(engineUrl, accessor, socketIoManager, options);
    this.correlations = new CorrelationHttpClient(engineUrl, accessor, options);
    this.cronjobs = new CronjobHttpClient(engineUrl, accessor, options);
    this.dataObjectInstances = new DataObjectInstanceHttpClient(engineUrl, accessor, options);
    this.events = new EventHttpClient(engineUrl, accessor, socketIoManager, options);
    this.externalTasks = new ExternalTaskClient(engineUrl, accessor, options);
    this.flowNodeInstances = new FlowNodeInstanceHttpClient(engineUrl, accessor, options);
    this.manualTasks = new ManualTaskHttpClient(engineUrl, accessor, socketIoManager, options);
    this.notification = new NotificationHttpClient(engineUrl, accessor, socketIoManager, options);
    this.processDefinitions = new ProcessDefinitionHttpClient(engineUrl, accessor, options);
    this.processInstances = new ProcessInstanceHttpClient(engineUrl, accessor, options);
    this.processModels = new ProcessModelHttpClient(engineUrl, accessor, options);
    this.untypedTasks = new UntypedTaskHttpClient(engineUrl, accessor, socketIoManager, options);
    this.userTasks = new UserTaskHttpClient(engineUrl, accessor, socketIoManager, options);
  }

  getEngineUrl(): string {
    return this.engineUrl;
  }

  /** Ends every connection and timer. All clients share them, so that ending one that listens ends them all. */
  dispose(): void {
    // Any client built with `socketIoManager` would do here; one that was built without it would
    // not.
    this.applicationInfo.dispose();
  }
}
