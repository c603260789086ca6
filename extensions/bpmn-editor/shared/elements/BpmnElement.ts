import type { BpmnElementKind as Kind } from './BpmnElementKind';
import type { BpmnFormField } from './BpmnFormField';

export enum BpmnServiceTaskType {
  None = '',
  External = 'external',
  HTTP = 'http',
}

/** Named like the child of the event definition that holds the expression. */
export enum BpmnTimerType {
  Cycle = 'timeCycle',
  Date = 'timeDate',
  Duration = 'timeDuration',
}

export enum MultiInstanceType {
  Loop = 'Loop',
  Parallel = 'Parallel',
  Sequential = 'Sequential',
}

export interface BpmnCustomProperty {
  name: string;
  value: string;
}

/** A kind, or the type in the modelling kit of what has none, such as lanes and labels. */
export type BpmnElementType = Kind | `uncasted<${string}>`;

export interface BpmnElementReference {
  id: string;
  type: BpmnElementType;
}

export interface BpmnFlowReference extends BpmnElementReference {
  source?: BpmnElementReference;
  target?: BpmnElementReference;
}

interface CommonFields {
  __internalModdleId: string;
  id: string;
  name?: string;
  documentation: string;
  /** Null when there are none. */
  customProperties: BpmnCustomProperty[] | null;
  loopCharacteristics?: MultiInstanceType;
  incomingFlows: BpmnFlowReference[];
  outgoingFlows: BpmnFlowReference[];
  /** The boundary events. */
  attachedElements: BpmnElementReference[];
}

/** The kinds whose value fits a template such as `${string}/Message`. */
export type KindLike<Pattern extends string> = { [K in Kind]: `${K}` extends Pattern ? K : never }[Kind];

type WithFields =
  | { type: KindLike<`${string}/Message`> | Kind.ReceiveTask | Kind.SendTask; message?: string }
  | { type: KindLike<`${string}/Signal`>; signal?: string }
  | { type: KindLike<`${string}/Error`>; errorName?: string; errorCode?: string; errorMessage?: string }
  | { type: KindLike<`${string}/Timer`>; timerType?: BpmnTimerType; timerDefinition?: string; enabled?: boolean }
  | { type: KindLike<`${string}Event/Conditional`>; condition?: string; variableName?: string; variableEvent?: string }
  | { type: KindLike<`${string}/Escalation`>; escalationCode?: string }
  | { type: KindLike<`${string}/Link`>; link?: string }
  | { type: Kind.ConditionalFlow; condition?: string }
  | { type: Kind.ScriptTask; script?: string }
  | { type: Kind.CallActivity; processModelId?: string; startEventId?: string; payload?: string }
  | { type: Kind.Process; isExecutable: boolean; version?: string; childrenIds: string[] }
  | { type: Kind.Participant; process: BpmnElementOf<Kind.Process> | null; collapsed: boolean }
  | { type: Kind.TextAnnotation; text?: string }
  | { type: Kind.UserTask; formFields?: BpmnFormField[] }
  | { type: Kind.ServiceTask; serviceTaskType: BpmnServiceTaskType.None }
  | { type: Kind.ExternalServiceTask; serviceTaskType: BpmnServiceTaskType.External; topic?: string; payload?: string }
  | ({ type: Kind.HttpServiceTask; serviceTaskType: BpmnServiceTaskType.HTTP; method?: string } & HttpParameters)
  | { type: Kind.BusinessRuleTask; topic?: string; payload?: string }
  | { type: Kind.Subprocess | Kind.EventSubprocess; childrenIds: string[] }
  | { type: Kind.Group; categoryValue?: string }
  | { type: Kind.Definition; exporter?: string; exporterVersion?: string };

export interface HttpParameters {
  url?: string;
  body?: string;
  contentType?: string;
  authorization?: string;
}

/** An element of a diagram as it was at the moment of reading. Changes are written through the document's `elements`. */
export type BpmnElement = CommonFields & (WithFields | { type: Exclude<BpmnElementType, WithFields['type']> });

export type BpmnElementOf<K extends Kind> = BpmnElement & { type: K };
