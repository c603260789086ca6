import type { EngineClient } from '../../../engine-client/EngineClient';
import type { Identity } from '../../../engine-client/identity/Identity';
import type { Definitions } from '../../../engine-client/process-model/Definitions';
import type { Process } from '../../../engine-client/process-model/Process';
import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import { EditorDocumentModel } from '../../../workbench/editors/EditorDocumentModel';
import type { EngineInfo } from '../../../workbench/engines/EngineInfo';
import type { Halvek } from '../../../workbench/Halvek';
import type { EngineStatus } from '../../engine-bpmn-viewer/shared/EngineStatus';
import { getParametersFromDocumentUrl } from '../../engine-core/shared/documentUris';

/** Why the engine's last answer was none. */
export type DebuggerError = NonNullable<EngineStatus['error']>;

/** What the tab shows of the connection. The document's data, which never count as changed. */
export type DebuggerStatus = EngineStatus;

/** Which process instance on which engine a document shows, and what is known of the two. */
export abstract class DebuggedInstanceModel extends EditorDocumentModel<DebuggerStatus> {
  readonly engineUrl: string;
  readonly processInstanceId: string;
  readonly engineClient: EngineClient;

  /** With its XML. These three are null until the engine has answered. */
  processInstance: ProcessInstance | null = null;
  processDefinition: Definitions | null = null;
  processModel: Process | null = null;
  /** The instances whose embedded sub-processes hold this one, the outermost first. */
  ancestorProcessInstances: string[] = [];
  /** The first in a chain of calls that has led here. */
  rootProcessInstanceId: string | null = null;

  constructor(
    uri: string,
    readonly halvek: Halvek,
  ) {
    super(uri);
    const { engineUrl = '', processInstanceId = '' } = getParametersFromDocumentUrl(uri);
    this.engineUrl = engineUrl;
    this.processInstanceId = processInstanceId;
    this.engineClient = halvek.engines.getClient(engineUrl);
  }

  /** The id that the document was opened with. */
  get calledProcessInstanceId(): string {
    return this.processInstanceId;
  }

  /** The engine has it no more: its last known state would say that it still runs. */
  get isGone(): boolean {
    return this.getCurrentData()?.error?.code === 404;
  }

  get engineIsOnline(): boolean {
    return this.engineClient.applicationInfo.connected;
  }

  get engineInfo(): EngineInfo | undefined {
    return this.halvek.engines.getEngineInfoFromCache(this.engineUrl);
  }

  get engineDisplayName(): string {
    return this.halvek.engines.getEngineName(this.engineUrl);
  }

  get engineVersionIsSupported(): boolean {
    return this.halvek.engines.connectedEngineIsSupported(this.engineUrl);
  }

  get initialConnectionSuccessful(): boolean {
    return this.halvek.engines.isInitialConnectionSuccessful(this.engineUrl);
  }

  get currentEngineUser(): Identity {
    return this.halvek.engines.getIdentityForRequest(this.engineUrl);
  }

  get currentUserIsRootAccessIdentity(): boolean {
    return this.halvek.engines.currentUserIsRootAccessIdentity(this.engineUrl);
  }

  get engineSupportsRetryingInParallelBranches(): boolean {
    return this.halvek.engines.engineSupportsRetryingInParallelBranches(this.engineUrl);
  }

  get engineSupportsRuntimeExpressionInErrorMessage(): boolean {
    return this.halvek.engines.engineSupportsRuntimeExpressionInErrorMessage(this.engineUrl);
  }

  get engineSupportsTriggeringReceiveTasks(): boolean {
    return this.halvek.engines.engineSupportsTriggeringReceiveTasks(this.engineUrl);
  }

  get engineSupportsReworkedSubProcesses(): boolean {
    return this.halvek.engines.engineSupportsReworkedSubProcesses(this.engineUrl);
  }

  get engineSupportsManualTimerTriggering(): boolean {
    return this.halvek.engines.engineSupportsManualTimerTriggering(this.engineUrl);
  }

  get engineSupportsBusinessRuleTasks(): boolean {
    return this.halvek.engines.engineSupportsBusinessRuleTasks(this.engineUrl);
  }

  get engineSupportsCallActivityCustomCorrelationId(): boolean {
    return this.halvek.engines.engineSupportsCallActivityCustomCorrelationId(this.engineUrl);
  }

  get engineSupportsRetryAtMultiInstanceFlowNode(): boolean {
    return this.halvek.engines.engineSupportsRetryAtMultiInstanceFlowNode(this.engineUrl);
  }

  get isAutoFollowEnabled(): boolean {
    return this.halvek.settings.get('engineDebugger.autoFollow');
  }

  get dataObjectDetailLevel(): string {
    return this.halvek.settings.get('engineDebugger.dataObjectDetailLevel');
  }
}
