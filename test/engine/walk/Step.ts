import type { SequenceFlow } from '../../../engine-client/process-model/elements';
import type { FlowNode } from '../../../engine-client/process-model/flowNodes';
import type { Diagrams } from '../store/Diagrams';
import type { FlowNodeInstance, ProcessInstance } from '../store/records';
import { evaluate, interpolate, runScript } from './expressions';
import { getVariables } from './variables';
import type { Walk } from './Walk';

/** A flow node together with one execution of it: what a behaviour works on. */
export class Step<Node extends FlowNode = FlowNode> {
  constructor(
    readonly walk: Walk,
    readonly node: Node,
    readonly instance: FlowNodeInstance,
  ) {}

  get processInstance(): ProcessInstance {
    return this.walk.store.getProcessInstance(this.instance.processInstanceId);
  }

  /** The id under which what follows names this execution: all iterations of an activity count as one. */
  get groupId(): string {
    return this.instance.multiInstanceMetadataId ?? this.instance.flowNodeInstanceId;
  }

  /** The value of an expression; `token` is its current token, `more` holds variables besides the usual ones. */
  evaluate(expression: string, token = this.instance.startToken, more: object = {}): unknown {
    return evaluate(expression, { ...getVariables(this, token), ...more });
  }

  /** For conditions: anything but true or false is a mistake in the diagram. */
  evaluateCondition(condition: string, token?: unknown, more?: object): boolean {
    const result = this.evaluate(condition, token, more);
    if (typeof result !== 'boolean')
      throw new Error(`The condition of '${this.node.id}' gave ${JSON.stringify(result)}, not true or false.`);
    return result;
  }

  /** What a payload expression gives; the current token when there is none. */
  evaluatePayload(payload: string | undefined): unknown {
    return payload?.trim() ? this.evaluate(payload) : this.instance.startToken;
  }

  interpolate(text: string, write?: (value: unknown) => string, more: object = {}): string {
    return interpolate(text, { ...getVariables(this), ...more }, write);
  }

  runScript(script: string, token = this.instance.startToken): unknown {
    const result = runScript(script, getVariables(this, token));
    return result === undefined ? token : result;
  }
}

/** Says that a flow node stays open until somebody calls `finish` or `fail` of the walk for it. */
export const waits = Symbol('waits');

/** What the engine does at one kind of flow node. */
export interface Behaviour<Node extends FlowNode = FlowNode> {
  /** Gives the token with which the walk goes on, now or later, or `waits`. */
  run(step: Step<Node>): unknown;
  /** A token has come along a sequence flow. Without this the flow node begins. */
  arrive?(walk: Walk, arrival: Arrival<Node>): void;
  /** Called while the flow node waits, whenever something has changed in its process instance. */
  check?(step: Step<Node>): void;
  /** The flow node is about to end with this token. */
  leave?(step: Step<Node>, token: unknown): void;
  /** The sequence flows to go on along. Without this there is only one. */
  chooseFlows?(step: Step<Node>, flows: SequenceFlow[]): SequenceFlow[];
  /** The process instance for which the flow node waited has ended: gives the token to go on with. */
  getChildResult?(child: ProcessInstance, diagrams: Diagrams): unknown;
  /** The engine has started again while the flow node waits: timers have to be set anew. */
  resume?(step: Step<Node>): void;
}

export interface Arrival<Node extends FlowNode = FlowNode> {
  processInstance: ProcessInstance;
  node: Node;
  flowId: string;
  token: unknown;
  previousFlowNodeInstanceId: string;
}
