/*
 * Maps each flow node type to the names announced at the stages of its instance. Two templates
 * carry the common part: one builds a fresh entry per activity, the other is a single object that
 * all five gateway types share. Events list their own names and leave out the stages they don't
 * announce, so whoever reads the table has to cope with a missing stage as well as an empty list.
 */
import type { EngineNotificationMessage, EngineSocketIoSettings } from '../../../engine-client/notifications/EngineSocketIoSettings';
import { BpmnType } from '../../../engine-client/process-model/enumerations';

export type Announcement = keyof typeof EngineSocketIoSettings.paths;

/** Tells everybody who listens to the engine. */
export type Announcer = (announcement: Announcement, message: EngineNotificationMessage & Record<string, unknown>) => void;

/** What the engine announces in the life of a flow node instance. */
interface FlowNodeAnnouncements {
  reached?: Announcement;
  /**
   * Undefined for gateways, but an empty list for activities such as a script task that add no
   * name of their own.
   */
  waiting?: Announcement[];
  finished: Announcement[];
  /** When it was ended from outside. */
  canceled?: Announcement;
  error?: Announcement;
}

/**
 * The general name comes first, then those of the type: a user task finishes with
 * `activityFinished`, `userTaskFinished`.
 */
const activity = (waiting: Announcement[] = [], finished: Announcement[] = []): FlowNodeAnnouncements => ({
  reached: 'activityReached',
  waiting,
  finished: ['activityFinished', ...finished],
  canceled: 'activityCanceled',
  error: 'activityError',
});

const gateway: FlowNodeAnnouncements = { reached: 'gatewayReached', finished: ['gatewayFinished'] };

/**
 * The `Record` type makes the compiler reject the table when a `BpmnType` has no entry.
 */
export const flowNodeAnnouncements: Record<BpmnType, FlowNodeAnnouncements> = {
  [BpmnType.untypedTask]: activity(['untypedTaskWaiting', 'emptyActivityWaiting'], ['untypedTaskFinished', 'emptyActivityFinished']),
  [BpmnType.manualTask]: activity(['manualTaskWaiting'], ['manualTaskFinished']),
  [BpmnType.userTask]: activity(['userTaskWaiting'], ['userTaskFinished']),
  [BpmnType.serviceTask]: activity(['externalTaskCreated']),
  [BpmnType.businessRuleTask]: activity(['externalTaskCreated']),
  [BpmnType.scriptTask]: activity(),
  [BpmnType.sendTask]: activity(),
  [BpmnType.receiveTask]: activity(),
  [BpmnType.callActivity]: activity(),
  [BpmnType.subProcess]: activity(),
  [BpmnType.exclusiveGateway]: gateway,
  [BpmnType.parallelGateway]: gateway,
  [BpmnType.inclusiveGateway]: gateway,
  [BpmnType.complexGateway]: gateway,
  [BpmnType.eventBasedGateway]: gateway,
  [BpmnType.startEvent]: { finished: ['startEventFinished'] },
  [BpmnType.endEvent]: { finished: ['endEventFinished'] },
  [BpmnType.intermediateThrowEvent]: { finished: ['intermediateThrowEventTriggered'] },
  [BpmnType.intermediateCatchEvent]: { waiting: ['intermediateCatchEventReached'], finished: ['intermediateCatchEventFinished'] },
  [BpmnType.boundaryEvent]: { waiting: ['boundaryEventWaiting'], finished: ['boundaryEventTriggered', 'boundaryEventFinished'] },
};
