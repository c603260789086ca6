/*
 * Supplies the commands that trigger message, signal and timer events on an engine and that finish
 * an external task. All of them need the engine to be online, and all go through askEngine, which
 * provides the client and the identity for the request. Message and signal share the way their
 * options are built; the external task needs a client of its own.
 */
import { ExternalTaskApiClient } from '../../../engine-client/clients/ExternalTaskApiClient';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import { askEngine } from '../shared/askEngine';

interface EngineArgs {
  engineUrl: string;
}

interface TriggerArgs extends EngineArgs {
  /** Without it the event is for every instance that waits for it. */
  processInstanceId?: string;
  customCorrelationId?: string;
  payload?: Record<string, unknown>;
}

const isOnline = ({ engines }: Halvek, { engineUrl }: EngineArgs): boolean => engines.isCurrentlyOnline(engineUrl);

export const eventCommands: CommandTable = {
  'engine.triggerMessageEvent': {
    enabled: isOnline,
    // The name is split off and goes to the engine as its own argument; the remaining arguments
    // become the options.
    run(halvek, { messageName, ...args }: TriggerArgs & { messageName: string }) {
      return askEngine(halvek, args.engineUrl, ({ events }, identity) =>
        events.triggerMessageEvent(messageName, { ...getTriggerOptions(halvek, args), identity }),
      );
    },
  },
  'engine.triggerSignalEvent': {
    enabled: isOnline,
    run(halvek, { signalName, ...args }: TriggerArgs & { signalName: string }) {
      return askEngine(halvek, args.engineUrl, ({ events }, identity) =>
        events.triggerSignalEvent(signalName, { ...getTriggerOptions(halvek, args), identity }),
      );
    },
  },
  'engine.triggerTimerEvent': {
    // Being online is not enough here, as not every engine can trigger timers by hand.
    enabled: (halvek, args: EngineArgs) => isOnline(halvek, args) && halvek.engines.engineSupportsManualTimerTriggering(args.engineUrl),
    run(halvek, { engineUrl, flowNodeInstanceId }: EngineArgs & { flowNodeInstanceId: string }) {
      return askEngine(halvek, engineUrl, ({ events }, identity) => events.triggerTimerEvent(flowNodeInstanceId, { identity }));
    },
  },
  'engine.finishExternalServiceTask': {
    enabled: isOnline,
    run: (
      halvek,
      { engineUrl, workerId, externalTaskId, payload }: EngineArgs & { workerId: string; externalTaskId: string; payload?: unknown },
    ) =>
      askEngine(halvek, engineUrl, async (_client, identity) => {
        // The client offered by askEngine is not used for this; a separate one is made with the
        // same identity and belongs to this call.
        const client = new ExternalTaskApiClient(engineUrl, identity);
        try {
          // The await matters: without it the client would be disposed while the request is still
          // under way.
          await client.finishExternalTask(workerId, externalTaskId, payload);
        } finally {
          client.dispose();
        }
      }),
  },
};

/** Older engines look for the correlation id in the payload. */
function getTriggerOptions({ engines }: Halvek, { engineUrl, processInstanceId, customCorrelationId, payload }: TriggerArgs) {
  // False or empty when there is no id, in which case the payload passes through unchanged.
  const isInPayload = customCorrelationId && !engines.engineSupportsCustomCorrelationidsForApiRequests(engineUrl);
  // For an older engine, payload { a: 1 } with id "x" becomes { a: 1, customCorrelationId: "x" }.
  // The id is spread last, so it replaces a payload field of that name; the caller's payload
  // object is not modified.
  return { processInstanceId, customCorrelationId, payload: isInPayload ? { ...payload, customCorrelationId } : payload };
}
