/*
 * Starts process instances. The three public methods differ only in `returnOn`, which tells the
 * engine at which point to answer: on creation, at the end, or at a certain end event. All go
 * through `start`, which sends the one request.
 */
import { BaseClient } from '../http/BaseClient';
import type { IdentityLike } from '../identity/IdentityAccessor';
import {
  StartCallbackType,
  type StartProcessInstanceParameters,
  type StartProcessInstanceResult,
} from '../records/DeployedProcessDefinition';

/** Starts processes; both the client of the definitions and that of the process models do. */
export class ProcessStartingClient extends BaseClient {
  async startProcessInstance(parameters: StartProcessInstanceParameters, identity?: IdentityLike): Promise<StartProcessInstanceResult> {
    // `returnOn` follows the spread, so a field of that name in the parameters can't change when
    // the answer comes.
    return this.start({ ...parameters, returnOn: StartCallbackType.CallbackOnProcessInstanceCreated }, identity);
  }

  async startProcessInstanceAndAwaitEndEvent(
    parameters: StartProcessInstanceParameters,
    identity?: IdentityLike,
  ): Promise<StartProcessInstanceResult> {
    return this.start({ ...parameters, returnOn: StartCallbackType.CallbackOnProcessInstanceFinished }, identity);
  }

  async startProcessInstanceAndAwaitSpecificEndEvent(
    parameters: StartProcessInstanceParameters,
    endEventId: string,
    identity?: IdentityLike,
  ): Promise<StartProcessInstanceResult> {
    // Only this way of starting needs `endEventId`; the other two leave it out.
    return this.start({ ...parameters, returnOn: StartCallbackType.CallbackOnEndEventReached, endEventId }, identity);
  }

  private start(body: StartProcessInstanceParameters & { returnOn: StartCallbackType; endEventId?: string }, identity?: IdentityLike) {
    // The process model id names the target of the route and also stays in the body.
    const ids = { processModelId: body.processModelId };
    return this.send<StartProcessInstanceResult>('POST', 'startProcessInstance', { ids, body, identity });
  }
}
