/*
 * Binds one engine URL to the workbench's engine services, so that callers need not pass the URL
 * along. The client is fetched once, in the constructor, while the other getters ask anew at each
 * read and keep no answer. Both searches run through `findTriggered`, which shows a failure to the
 * user and gives back an empty list.
 */
import type { EngineClient } from '../../../engine-client/EngineClient';
import type { Identity } from '../../../engine-client/identity/Identity';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import type { Halvek } from '../../../workbench/Halvek';

/**
 * Narrows `findEventsContinuedBy` to these types, so that other flow nodes with the same trigger
 * stay out of its result.
 */
const eventTypes = [BpmnType.boundaryEvent, BpmnType.intermediateCatchEvent, BpmnType.receiveTask, BpmnType.startEvent];

/** The engine of a debugged process instance: how it is reached, as whom, and what it can do. */
export class DebuggedEngine {
  readonly client: EngineClient;

  constructor(
    private readonly halvek: Halvek,
    private readonly url: string,
  ) {
    this.client = halvek.engines.getClient(url);
  }

  get isOnline(): boolean {
    return this.client.applicationInfo.connected;
  }

  /**
   * Concerns the first connection, where `isOnline` gives the present state, so the two can
   * differ.
   */
  get wasReached(): boolean {
    return this.halvek.engines.isInitialConnectionSuccessful(this.url);
  }

  get displayName(): string {
    return this.halvek.engines.getEngineName(this.url);
  }

  /**
   * Read again for each query, so a change of user takes effect with the next one.
   */
  get user(): Identity {
    return this.halvek.engines.getIdentityForRequest(this.url);
  }

  get isUsedAsRoot(): boolean {
    return this.halvek.engines.currentUserIsRootAccessIdentity(this.url);
  }

  get supportsRetryingInParallelBranches(): boolean {
    return this.halvek.engines.engineSupportsRetryingInParallelBranches(this.url);
  }

  get supportsRuntimeExpressionInErrorMessage(): boolean {
    return this.halvek.engines.engineSupportsRuntimeExpressionInErrorMessage(this.url);
  }

  get supportsTriggeringReceiveTasks(): boolean {
    return this.halvek.engines.engineSupportsTriggeringReceiveTasks(this.url);
  }

  get supportsReworkedSubProcesses(): boolean {
    return this.halvek.engines.engineSupportsReworkedSubProcesses(this.url);
  }

  get supportsManualTimerTriggering(): boolean {
    return this.halvek.engines.engineSupportsManualTimerTriggering(this.url);
  }

  get supportsBusinessRuleTasks(): boolean {
    return this.halvek.engines.engineSupportsBusinessRuleTasks(this.url);
  }

  get supportsCallActivityCustomCorrelationId(): boolean {
    return this.halvek.engines.engineSupportsCallActivityCustomCorrelationId(this.url);
  }

  get supportsRetryAtMultiInstanceFlowNode(): boolean {
    return this.halvek.engines.engineSupportsRetryAtMultiInstanceFlowNode(this.url);
  }

  findProcessInstancesTriggeredBy(flowNodeInstanceId: string): Promise<ProcessInstance[]> {
    return this.findTriggered('Process Instances', async () => {
      // Only the instances are returned, so neither their XML nor a count is requested.
      const options = { identity: this.user, includeXml: false, includeCount: false };
      return (await this.client.processInstances.query({ triggeredByFlowNodeInstance: flowNodeInstanceId }, options)).processInstances;
    });
  }

  /** The events elsewhere that received what this one sent. */
  findEventsContinuedBy(flowNodeInstanceId: string): Promise<FlowNodeInstance[]> {
    // The query is handed over as a function, so that an error thrown while preparing it is caught
    // as well.
    return this.findTriggered('Event Instances', async () => {
      const filter = { triggeredByFlowNodeInstance: flowNodeInstanceId, flowNodeType: eventTypes };
      const options = { identity: this.user, includeCount: false };
      return (await this.client.flowNodeInstances.query(filter, options)).flowNodeInstances;
    });
  }

  /**
   * A failed query does not reject: an empty list can mean that nothing was triggered or that the
   * search failed, and only the error shown tells them apart.
   */
  private async findTriggered<Item>(what: string, query: () => Promise<Item[]>): Promise<Item[]> {
    try {
      // Without the `await` a rejection would go straight to the caller, past the catch.
      return await query();
    } catch (cause) {
      // With `Event Instances` and a cause saying `timeout`, the text begins `Failed to get Event
      // Instances` and ends in `timeout`.
      const message = `Failed to get ${what} triggered by the selected Flow Node Instance: ${(cause as Error).message}`;
      this.halvek.showError(new Error(message, { cause }), 'Engine Debugger');
      return [];
    }
  }
}
