import { randomUUID } from 'node:crypto';
import { AbstractEmitter } from '../../../base/AbstractEmitter';
import { InternalServerError, NotFoundError } from '../../../engine-client/errors/errors';
import { serializeJson } from '../../../engine-client/errors/serializeJson';
import type { SequenceFlow } from '../../../engine-client/process-model/elements';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import type { EngineSettings } from '../Engine';
import { behaviours } from '../flow-nodes/behaviours';
import type { Identities } from '../Identities';
import type { Diagrams } from '../store/Diagrams';
import type { FlowNodeInstance, ProcessInstance } from '../store/records';
import { isActive, type Store } from '../store/Store';
import { type Announcement, type Announcer, flowNodeAnnouncements } from './announcements';
import { armBoundaryEvents, findErrorBoundaryEvent } from './boundaryEvents';
import { writeDataObjects } from './dataObjects';
import { armEventSubProcesses, findErrorSubProcess, startEventSubProcess } from './eventSubProcesses';
import { findLane } from './findLane';
import { endIteration, prepareIterations } from './iterations';
import { endProcessInstance } from './processInstances';
import { type Behaviour, Step, waits } from './Step';
import { setCorrelationMetadata } from './setCorrelationMetadata';
import { Timers } from './Timers';

interface WalkEvents {
  PROCESS_INSTANCE_ENDED: [processInstance: ProcessInstance];
  END_EVENT_REACHED: [flowNodeInstance: FlowNodeInstance];
  EXTERNAL_TASK_FREE: [];
}

/**
 * Walks process instances through their diagrams. A token enters a flow node: a flow node instance begins. Its behaviour says with which
 * token it ends, or that it waits until somebody finishes it. The token goes on along the sequence flow; when no flow node instance is open
 * any more, the process instance has ended.
 *
 * What is open stands in the store and nowhere else, so that another engine can go on from there.
 */
export class Walk extends AbstractEmitter<WalkEvents> {
  readonly timers = new Timers();
  private isStopped = false;

  constructor(
    readonly store: Store,
    readonly diagrams: Diagrams,
    readonly settings: EngineSettings,
    readonly identities: Identities,
    private readonly announcer: Announcer,
  ) {
    super();
  }

  /** Begins a flow node. */
  enter(processInstance: ProcessInstance, node: FlowNode, token: unknown, details: Partial<FlowNodeInstance> = {}): FlowNodeInstance {
    const now = new Date().toISOString();
    const { processInstanceId, processModelId, processDefinitionId, correlationId, ownerId } = processInstance;
    const instance: FlowNodeInstance = {
      flowNodeInstanceId: randomUUID(),
      flowNodeId: node.id,
      flowNodeName: node.name,
      flowNodeLane: findLane(this.diagrams.getScope(processInstance).laneSet, node.id),
      flowNodeType: node.bpmnType,
      eventType: 'eventType' in node ? node.eventType : undefined,
      state: 'running',
      processInstanceId,
      processModelId,
      processDefinitionId,
      embeddedProcessModelId: processInstance.embeddedProcessModelId,
      parentProcessInstanceId: processInstance.parentProcessInstanceId,
      correlationId,
      ownerId,
      createdAt: now,
      startedAt: now,
      startToken: token,
      ...details,
    };
    this.store.addFlowNodeInstance(instance);
    const { reached } = flowNodeAnnouncements[node.bpmnType];
    if (reached) this.announce(reached, instance);
    if (instance.state === 'running') this.schedule(instance);
    return instance;
  }

  /** Runs a flow node that has begun, after what is under way: a diagram that goes round in circles leaves the engine time for others. */
  schedule(instance: FlowNodeInstance): void {
    setImmediate(() => this.run(instance));
  }

  /** Ends an open flow node and goes on from there. Its end token is `result`, unless a post-script makes another one. */
  finish(instance: FlowNodeInstance, result: unknown): void {
    if (!isActive(instance)) return;
    const step = this.getStep(instance);
    this.attempt(instance, () => {
      const outcome = endIteration(step, result);
      if (!outcome) return this.close(instance, 'finished', result); // other iterations are open
      const token = step.node.postScript ? step.runScript(step.node.postScript, outcome.token) : outcome.token;
      writeDataObjects(step, token);
      const targets = this.chooseFlows(step).map((flow) => ({ flowId: flow.id, node: this.getNode(step.processInstance, flow.targetRef) }));
      getBehaviour(step.node).leave?.(step, token);
      this.close(instance, 'finished', instance.multiInstanceMetadataId ? result : token);
      this.cancelActivity(step);
      for (const target of targets) this.goTo(step, target.node, token, target.flowId);
    });
    this.settle(step.processInstance);
  }

  /** Brings a token from one flow node to another one. */
  goTo(from: Step, node: FlowNode, token: unknown, flowId = ''): void {
    const { processInstance, groupId: previousFlowNodeInstanceId } = from;
    const { arrive } = getBehaviour(node);
    if (arrive) arrive(this, { processInstance, node, flowId, token, previousFlowNodeInstanceId });
    else this.enter(processInstance, node, token, { previousFlowNodeInstanceId });
  }

  /** Ends an open flow node with an error. What catches it goes on; otherwise the whole process instance fails. */
  fail(instance: FlowNodeInstance, error: unknown): void {
    if (!isActive(instance)) return;
    const step = this.getStep(instance);
    const { processInstance } = step;
    const reason = error instanceof Error ? error : new Error(String(error));
    const token = { name: reason.name, code: (reason as { code?: unknown }).code, message: reason.message };
    const boundaryEvent = findErrorBoundaryEvent(step, reason);
    const subProcess = boundaryEvent ? null : findErrorSubProcess(this, processInstance, reason);
    instance.error = serializeJson(reason);
    this.close(instance, boundaryEvent ? 'canceled' : 'error');
    this.cancelActivity(step);
    if (boundaryEvent) this.enter(processInstance, boundaryEvent, token, { previousFlowNodeInstanceId: step.groupId });
    else if (subProcess) startEventSubProcess(this, processInstance, subProcess, token);
    else endProcessInstance(this, processInstance, 'error', reason);
  }

  /** Ends an open flow node from outside, with the process instance that it waits for. The walk does not go on from it. */
  cancel(instance: FlowNodeInstance, state: 'canceled' | 'terminated' = 'canceled'): void {
    if (!isActive(instance)) return;
    this.close(instance, state);
    const child = this.store.processInstances.get(instance.childProcessInstanceId ?? '');
    if (child) endProcessInstance(this, child, 'terminated');
  }

  /** Cancels what is still open of an activity: its iterations and the boundary events that watch it. */
  cancelActivity({ groupId, instance: { processInstanceId } }: Pick<Step, 'groupId' | 'instance'>, except?: FlowNodeInstance): void {
    for (const instance of this.store.getActiveFlowNodeInstances(processInstanceId)) {
      const isPart = [instance.flowNodeInstanceId, instance.multiInstanceMetadataId, instance.attachedToInstanceId].includes(groupId);
      if (isPart && instance !== except) this.cancel(instance);
    }
  }

  /** The process instance for which an activity waited has finished. */
  finishWithChild(instance: FlowNodeInstance, child: ProcessInstance): void {
    this.finish(instance, getBehaviour(this.getStep(instance).node).getChildResult?.(child, this.diagrams));
  }

  /** Looks whether a process instance has ended, or something in it no longer has to wait. */
  settle(processInstance: ProcessInstance): void {
    const open = this.store.getActiveFlowNodeInstances(processInstance.processInstanceId);
    if (open.length === 0) endProcessInstance(this, processInstance, 'finished');
    for (const instance of open.filter(({ state }) => state === 'suspended')) {
      const step = this.getStep(instance);
      this.attempt(instance, () => isActive(instance) && getBehaviour(step.node).check?.(step));
    }
  }

  /** Goes on with everything that was open when the store was saved. */
  resume(): void {
    for (const processInstance of this.store.getRunningProcessInstances()) {
      armEventSubProcesses(this, processInstance);
      for (const instance of this.store.getActiveFlowNodeInstances(processInstance.processInstanceId)) {
        const step = this.getStep(instance);
        if (instance.state === 'suspended') getBehaviour(step.node).resume?.(step);
        else if (!instance.childProcessInstanceId) this.schedule(instance);
      }
    }
  }

  /** Leaves everything as it stands. */
  stop(): void {
    this.isStopped = true;
    this.timers.clearAll();
  }

  getStep(instance: FlowNodeInstance): Step {
    return new Step(this, this.getNode(this.store.getProcessInstance(instance.processInstanceId), instance.flowNodeId), instance);
  }

  announce(announcement: Announcement, about: ProcessInstance | FlowNodeInstance): void {
    const { processDefinitionId, processModelId, processInstanceId, correlationId, parentProcessInstanceId, embeddedProcessModelId } =
      about;
    this.store.saveSoon();
    this.announcer(announcement, {
      processDefinitionId,
      processModelId,
      processInstanceId,
      correlationId,
      parentProcessInstanceId,
      embeddedProcessModelId,
      ...('flowNodeInstanceId' in about && { flowNodeInstanceId: about.flowNodeInstanceId, flowNodeId: about.flowNodeId }),
    });
  }

  private run(instance: FlowNodeInstance): void {
    if (this.isStopped || !isActive(instance)) return;
    const { flowNodeInstanceId, dueAt } = instance;
    if (dueAt && Date.parse(dueAt) > Date.now()) {
      this.timers.set(flowNodeInstanceId, dueAt, () => this.run(instance));
      return;
    }
    const step = this.getStep(instance);
    this.attempt(instance, () => {
      if (!instance.currentLoopIndex) {
        if (step.node.preScript) instance.startToken = step.runScript(step.node.preScript);
        setCorrelationMetadata(step);
      }
      if (!prepareIterations(step)) return this.finish(instance, []);
      const result = getBehaviour(step.node).run(step);
      if (result !== waits && !(result instanceof Promise)) return this.finish(instance, result);
      if (!instance.currentLoopIndex) armBoundaryEvents(step);
      if (result instanceof Promise) {
        result.then(
          (token) => this.isStopped || this.finish(instance, token),
          (error) => this.isStopped || this.fail(instance, error),
        );
      } else if (!instance.childProcessInstanceId) {
        instance.state = 'suspended';
        for (const waiting of flowNodeAnnouncements[step.node.bpmnType].waiting ?? []) this.announce(waiting, instance);
      }
    });
    this.settle(step.processInstance);
  }

  private attempt(instance: FlowNodeInstance, action: () => void): void {
    try {
      action();
    } catch (error) {
      this.fail(instance, error);
    }
  }

  private close(instance: FlowNodeInstance, state: FlowNodeInstance['state'], endToken?: unknown): void {
    this.timers.clear(instance.flowNodeInstanceId);
    instance.state = state;
    instance.finishedAt = new Date().toISOString();
    instance.endToken = endToken;
    const { finished, error, canceled } = flowNodeAnnouncements[instance.flowNodeType];
    const announcements = { finished, error: [error], canceled: [canceled], terminated: [canceled], running: [], suspended: [] }[state];
    for (const announcement of announcements) this.announce(announcement ?? finished.at(-1)!, instance);
  }

  private chooseFlows(step: Step): SequenceFlow[] {
    const { sequenceFlows } = this.diagrams.getScope(step.processInstance);
    const flows = sequenceFlows.filter(({ sourceRef }) => sourceRef === step.node.id);
    const { chooseFlows } = getBehaviour(step.node);
    if (chooseFlows) return chooseFlows(step, flows);
    if (flows.length > 1) {
      throw new InternalServerError(`Non-Gateway FlowNode \`${step.node.id}\` has more than one outgoing SequenceFlow!`);
    }
    return flows;
  }

  private getNode(processInstance: ProcessInstance, id: string | undefined): FlowNode {
    const node = this.diagrams.getScope(processInstance).flowNodes.find((candidate) => candidate.id === id);
    if (!node) throw new NotFoundError(`The diagram holds no flow node '${id}'.`);
    return node;
  }
}

/** A behaviour gets only flow nodes of its own type, which the table can't tell the compiler. */
const getBehaviour = (node: FlowNode): Behaviour => behaviours[node.bpmnType] as Behaviour;
