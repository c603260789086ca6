import type { BpmnServiceTaskType, BpmnTimerType } from '../shared/elements/BpmnElement';

/** The name of a message or signal, as a text or as the choice of an input with suggestions. */
type ChosenName = string | { value?: string };

/** What can be written of elements. In a record, what is left out stays as it is; an empty text removes. */
export interface ElementPropertyChanges {
  businessRule: { topic?: string; payload?: string };
  callActivity: { processModelId?: string; startEventId?: string; payload?: string };
  categoryValue: string;
  condition: string;
  conditionalEvent: { condition?: string; variableName?: string; variableEvent?: string };
  /** The id of the definitions. */
  definition: string;
  documentation: string;
  error: { errorCode?: string; errorMessage?: string };
  escalation: { name?: string; escalationCode?: string };
  externalTask: { topic?: string; payload?: string };
  httpTask: { method?: string; url?: string; body?: string; contentType?: string; authorization?: string };
  id: string;
  link: string;
  message: ChosenName;
  name: string;
  /** Of a pool: its process. */
  process: { id?: string; name?: string; version?: string; isExecutable?: boolean };
  script: string;
  /** `newSubType` is the `subType` of a type of external tasks that an extension registered. */
  serviceTaskType: { newType: BpmnServiceTaskType; newSubType?: string };
  signal: ChosenName;
  textAnnotation: string;
  timer: { timerType?: BpmnTimerType; timerDefinition?: string; enabled?: boolean };
}

/** Any other name with a prefix is an attribute of the element, such as `camunda:type`. Without one, BPMN would have to know it. */
export type ElementPropertyChange<Property extends string> =
  Uncapitalize<Property> extends keyof ElementPropertyChanges
    ? ElementPropertyChanges[Uncapitalize<Property>]
    : string extends Property // a name that is known at run time only
      ? unknown
      : Property extends `${string}:${string}`
        ? unknown
        : never;
