/*
 * Keeps a list of cronjobs in the store and one timer for each enabled one. Deploying a definition
 * merges its cyclic start events into that list, and undeploying takes them out again. When a
 * timer fires, the cronjob first sets its next timer and then starts a process instance. Timers
 * are set and cleared under an id made of process model and start event, so both sides must build
 * it with the same function. Changes that are announced are also saved.
 */
import { randomUUID } from 'node:crypto';
import { NotFoundError } from '../../engine-client/errors/errors';
import { TimerType } from '../../engine-client/process-model/enumerations';
import type { Cronjob, ProcessDefinition } from './store/records';
import type { Announcement, Announcer } from './walk/announcements';
import { getNextCronDate } from './walk/dueDates';
import { startProcessModel } from './walk/startProcessModel';
import type { Walk } from './walk/Walk';

/** Starts processes by the clock: those whose start event has an enabled cyclic timer. */
export class Cronjobs {
  constructor(
    private readonly walk: Walk,
    private readonly announcer: Announcer,
  ) {}

  /**
   * The next date is worked out from the present time, so dates that passed while the engine was
   * stopped are not made up for.
   */
  resume(): void {
    for (const cronjob of this.walk.store.cronjobs) this.setTimer(cronjob);
  }

  /** Takes over the cyclic timers of a definition that was deployed, for the first time or anew. */
  deploy(definition: ProcessDefinition): void {
    const { store, diagrams } = this.walk;
    const { processDefinitionId, hash } = definition;
    const old = store.cronjobs.filter((cronjob) => cronjob.processDefinitionId === processDefinitionId);
    const cronjobs = definition.processModels.flatMap(({ processModelId }) =>
      diagrams
        .getProcess(hash, processModelId)
        .getStartEvents()
        .filter(({ timerEventDefinition }) => timerEventDefinition?.timerType === TimerType.timeCycle)
        .map(({ id: startEventId, timerEventDefinition }): Cronjob => {
          // A start event that was there before the deployment is found again by its process model
          // and its own id.
          const before = old.find((cronjob) => cronjob.processModelId === processModelId && cronjob.startEventId === startEventId);
          const { value: crontab = '', enabled = true } = timerEventDefinition ?? {};
          // The order of the spread matters: a cronjob that has started 7 instances keeps its 7
          // and its last dates, while the crontab and the enabled flag come from the new diagram.
          // A switch made with setEnabled therefore lasts until the next deployment.
          return { startedProcessInstances: 0, ...before, processModelId, processDefinitionId, startEventId, crontab, enabled };
        }),
    );
    const isKept = (cronjob: Cronjob) => cronjobs.some((other) => getId(other) === getId(cronjob));
    // Start events that are gone from the new diagram lose their timer and are announced as
    // removed.
    for (const cronjob of old.filter((cronjob) => !isKept(cronjob))) this.remove(cronjob);
    // Drops the old records of the cronjobs that stay, as the new ones take their place; otherwise
    // they would be listed twice.
    store.cronjobs = [...store.cronjobs.filter((cronjob) => !isKept(cronjob)), ...cronjobs];
    for (const cronjob of cronjobs) {
      this.setTimer(cronjob);
      this.announce(old.some((other) => getId(other) === getId(cronjob)) ? 'cronjobUpdated' : 'cronjobCreated', cronjob);
    }
  }

  undeploy(processDefinitionId: string): void {
    // Removing puts a new array into the store, so this loop goes on undisturbed over the old one.
    for (const cronjob of this.walk.store.cronjobs) if (cronjob.processDefinitionId === processDefinitionId) this.remove(cronjob);
  }

  setEnabled(processModelId: string, startEventId: string, enabled: boolean): void {
    const cronjob = this.walk.store.cronjobs.find(
      (other) => other.processModelId === processModelId && other.startEventId === startEventId,
    );
    if (!cronjob) throw new NotFoundError(`The process model '${processModelId}' has no cyclic timer '${startEventId}'.`);
    cronjob.enabled = enabled;
    // Sets or clears the timer according to the flag that was just changed, so the flag has to
    // come first.
    this.setTimer(cronjob);
    if (!enabled) this.announce('cronjobStopped', cronjob);
    this.announce('cronjobEnabledChanged', cronjob);
  }

  private setTimer(cronjob: Cronjob): void {
    // A disabled cronjob has no next date, which also empties its nextTriggerDate and clears its
    // timer.
    const next = cronjob.enabled ? getNextCronDate(cronjob.crontab, new Date()) : null;
    cronjob.nextTriggerDate = next?.toISOString();
    if (next) this.walk.timers.set(getId(cronjob), next.toISOString(), () => this.trigger(cronjob));
    else this.walk.timers.clear(getId(cronjob));
  }

  private trigger(cronjob: Cronjob): void {
    const { store } = this.walk;
    cronjob.lastTriggerDate = new Date().toISOString();
    // The next timer is set before the start is tried, so that a start that fails does not end the
    // cycle.
    this.setTimer(cronjob);
    try {
      const { processInstanceId } = startProcessModel(this.walk, cronjob.processModelId, {
        startEventId: cronjob.startEventId,
        token: {},
        correlationId: `cronjob_${randomUUID()}`,
        ownerId: store.definitions.get(cronjob.processDefinitionId)?.deployedByUserId ?? '',
        startedByRootAccessToken: false,
      });
      cronjob.lastStartedProcessInstance = processInstanceId;
      // Counts only starts that succeeded; lastTriggerDate above changes with failed ones too.
      cronjob.startedProcessInstances++;
      this.announce('cronjobExecuted', cronjob);
    } catch (error) {
      console.warn(`The cyclic timer '${cronjob.startEventId}' started nothing: ${(error as Error).message}`); // disabled, or a running singleton
    }
  }

  private remove(cronjob: Cronjob): void {
    this.walk.store.cronjobs = this.walk.store.cronjobs.filter((other) => other !== cronjob);
    this.walk.timers.clear(getId(cronjob));
    this.announce('cronjobRemoved', cronjob);
  }

  private announce(announcement: Announcement, { processModelId, processDefinitionId, startEventId }: Cronjob): void {
    this.walk.store.saveSoon();
    this.announcer(announcement, { processModelId, processDefinitionId, startEventId });
  }
}

/**
 * Holds no definition id. That is enough because a deployment is refused when another definition
 * already has the same process model.
 */
const getId = ({ processModelId, startEventId }: Cronjob) => `cronjob/${processModelId}/${startEventId}`;
