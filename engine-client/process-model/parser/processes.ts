/*
 * Assembles Process objects from the definitions element, down through nested sub-processes. For
 * each process, errors and event references are collected and handed with its XML to the readers
 * of its flow nodes. Sub-processes call back into the same reading with the same two lists, so
 * they can be nested in one another. The collaboration must already be parsed, since a process
 * with a pool takes its custom properties from there.
 */
import type { Definitions } from '../Definitions';
import type { ErrorDefinition } from '../elements';
import { BpmnType } from '../enumerations';
import type { Activity, FlowNode, SubProcess } from '../flowNodes';
import { Process } from '../Process';
import {
  parseBusinessRuleTasks,
  parseCallActivities,
  parseManualTasks,
  parseReceiveTasks,
  parseScriptTasks,
  parseSendTasks,
  parseServiceTasks,
  parseUntypedTasks,
} from './activities';
import {
  type ConvertedElement,
  createObjectWithCommonProperties,
  getChildren,
  getCustomProperty,
  getText,
  readAt,
  setCommonObjectPropertiesFromData,
} from './convertedElement';
import { parseEventsFromProcessData } from './events';
import { parseFlowElements } from './flowElements';
import { createActivityInstance, type EventReference, readFlowNodes } from './flowNodes';
import { parseGatewaysFromProcessData } from './gateways';
import { parseUserTasks } from './userTasks';

export function parseProcesses(definitionsElement: ConvertedElement, { collaboration }: Definitions): Process[] {
  return getChildren(definitionsElement, 'process').map((element) =>
    readAt({ processModelId: getText(element, 'id') }, () => {
      const process = setCommonObjectPropertiesFromData(element, new Process());
      process.name = getText(element, 'name');
      // An empty version also falls back to the version tag.
      process.version = getText(element, 'version') || getText(element, 'camunda:versionTag');
      // A process without the attribute counts as not executable.
      process.isExecutable = getText(element, 'isExecutable') === 'true';
      // read afresh for each process: events write into the error records
      const errors = parseErrors(definitionsElement);
      Object.assign(process, parseFlowElements(element));
      process.flowNodes = parseProcessFlowNodes(element, errors, parseEventReferences(definitionsElement));
      // the editor stores the custom properties of a process on its pool
      const participant = collaboration.participants.find(({ processReference }) => processReference === process.id);
      // Replaces the process's own extension elements as a whole rather than merging them, so
      // isSingleton has to be read afterwards. The copy is shallow: the property array is shared
      // with the participant.
      if (participant) process.extensionElements = { ...participant.extensionElements };
      process.isSingleton = getCustomProperty(process, 'engine.isSingleton') === 'true';
      return process;
    }),
  );
}

function parseErrors(definitionsElement: ConvertedElement): ErrorDefinition[] {
  // An error without an id ends the parse; a message, signal or escalation without one gets ''
  // instead.
  return getChildren(definitionsElement, 'error').map((element) => ({
    ...createObjectWithCommonProperties(element),
    code: getText(element, 'errorCode'),
    name: getText(element, 'name'),
    message: getText(element, 'camunda:errorMessage'),
  }));
}

function parseEventReferences(definitionsElement: ConvertedElement): EventReference[] {
  return ['message', 'signal', 'escalation'].flatMap((kind) =>
    getChildren(definitionsElement, kind).map((element) => ({
      id: getText(element, 'id') ?? '',
      name: getText(element, 'name'),
      escalationCode: getText(element, 'escalationCode'),
    })),
  );
}

/**
 * Looks only at direct children of the container; what lies in a sub-process ends up in that
 * sub-process's own flowNodes.
 */
export function parseProcessFlowNodes(container: ConvertedElement, errors: ErrorDefinition[], references: EventReference[]): FlowNode[] {
  return [
    ...parseActivitiesFromProcessData(container, errors, references),
    ...parseEventsFromProcessData(container, errors, references),
    ...parseGatewaysFromProcessData(container),
  ];
}

/** Read in one order and given in another: the first failure ends the parse, so the order of reading decides which one is reported. */
export function parseActivitiesFromProcessData(
  container: ConvertedElement,
  errors: ErrorDefinition[],
  references: EventReference[],
): Activity[] {
  const businessRuleTasks = parseBusinessRuleTasks(container);
  const callActivities = parseCallActivities(container);
  const untypedTasks = parseUntypedTasks(container);
  const manualTasks = parseManualTasks(container);
  const receiveTasks = parseReceiveTasks(container, references);
  const scriptTasks = parseScriptTasks(container);
  const sendTasks = parseSendTasks(container, references);
  const serviceTasks = parseServiceTasks(container);
  // Nested events are read here, before those of the container itself, so they get the first
  // chance to fill an empty error message. A failure inside a sub-process is likewise reported
  // ahead of one in a user task next to it.
  const subProcesses = parseSubProcesses(container, errors, references);
  const userTasks = parseUserTasks(container);
  return [
    ...businessRuleTasks,
    ...callActivities,
    ...untypedTasks,
    ...manualTasks,
    ...scriptTasks,
    ...serviceTasks,
    ...sendTasks,
    ...subProcesses,
    ...receiveTasks,
    ...userTasks,
  ];
}

export function parseSubProcesses(container: ConvertedElement, errors: ErrorDefinition[], references: EventReference[]): SubProcess[] {
  // A failure in Task_1 inside Sub_1 first gets flowNodeId 'Task_1'; the readAt around the
  // sub-process then overwrites it with 'Sub_1'.
  return readFlowNodes(container, 'subProcess', (element) => ({
    ...createActivityInstance(element, BpmnType.subProcess),
    ...parseFlowElements(element),
    flowNodes: parseProcessFlowNodes(element, errors, references),
    triggeredByEvent: getText(element, 'triggeredByEvent') === 'true',
  }));
}
