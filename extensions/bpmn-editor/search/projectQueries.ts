/*
 * Answers questions about the whole solution from the symbol index, mostly as sorted lists without
 * duplicates that an editor can suggest. Most rows come from listValues, which pairs a symbol type
 * with a function that reads the values from a symbol. The others need more than one type and one
 * reader: a process, an element or a file name takes part. One command suggests nothing but jumps
 * to the process that a call activity names.
 */
import type { SymbolFilter, SymbolRecord } from '../../../contract/search';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import { findProcess } from './findProcess';

type CommandRow = CommandTable[string];

/**
 * Holds throw and end events too, so a channel that is only set on a sending event is also
 * suggested.
 */
const catchingEvents = [
  'bpmn:StartEvent',
  'bpmn:EndEvent',
  'bpmn:IntermediateThrowEvent',
  'bpmn:IntermediateCatchEvent',
  'bpmn:BoundaryEvent',
];

/** What the diagrams of the whole solution use already: suggestions for whoever edits one of them. */
export const projectQueries: CommandTable = {
  'bpmn.project.getAllReachableProcesses': {
    async run({ files, symbolIndex }) {
      const processes = await symbolIndex.getAll({ type: 'bpmn:Process' });
      return processes.map(({ id, label, uri }) => ({
        processId: id,
        filename: files.isLocalFilename(uri) ? files.getFilename(uri) : label,
      }));
    },
  },
  'bpmn.project.getAllStartEventsForProcessId': {
    async run({ symbolIndex }, processId: string) {
      const filter = { type: 'bpmn:StartEvent', processId, metadata: { embeddedProcessModelId: null } };
      const startEvents = await symbolIndex.getAll(filter);
      // The process is compared once more on the answer, so an id gets in only if its processId
      // equals the argument exactly.
      return sortUnique(startEvents.filter((startEvent) => startEvent.processId === processId).map(({ id }) => id));
    },
  },
  'bpmn.project.getAllUniqueMessageNames': listValues('bpmn:Message', getName),
  'bpmn.project.getAllUniqueMessageChannels': listValues(
    [...catchingEvents, 'bpmn:ReceiveTask', 'bpmn:SendTask'],
    getProperty('engine.setMessageChannel'),
  ),
  'bpmn.project.getAllUniqueSignalChannels': listValues(catchingEvents, getProperty('engine.setSignalChannel')),
  'bpmn.project.getAllUniqueSignalNames': listValues('bpmn:Signal', getName),
  'bpmn.project.getAllUniqueErrorCodes': listValues('bpmn:Error', ({ metadata }) => metadata?.errorCode),
  'bpmn.project.getAllUniqueErrorMessages': listValues('bpmn:Error', ({ metadata }) => metadata?.errorMessage),
  'bpmn.project.getAllUniqueLinkNames': { run: listLinkNames },
  'bpmn.project.getAllUniqueEscalationNames': listValues('bpmn:Escalation', getName),
  'bpmn.project.getAllUniqueEscalationCodes': listValues('bpmn:Escalation', ({ metadata }) => metadata?.escalationCode),
  'bpmn.project.getAllUniqueEscalationVariables': listValues(
    'bpmn:EscalationEventDefinition',
    ({ metadata }) => metadata?.escalationVariable || undefined,
  ),

  'bpmn.callActivity.openTargetProcess': {
    async run(halvek, processId: string) {
      const target = await findProcess(halvek, processId);
      if (target) return halvek.commands.executeCommand('std.editor.gotoSymbolInDocument', [target.uri, target.id]);
      const content = `Call Activity target process "${processId}" was not found in the opened solution.`;
      return halvek.notifications.open({ type: 'error', content });
    },
  },
};

/**
 * Must stay a function declaration, like getName and getProperty: projectQueries calls them while
 * the module loads, before these lines are reached. sortUnique can be a const because it first
 * runs with a command.
 */
function listValues(type: SymbolFilter['type'], getValues: (symbol: SymbolRecord) => unknown): CommandRow {
  return {
    // A reader may return one value or a list, and flatMap levels both. Three symbols that give
    // ['b'], [] and ['a', 'b'] end as ['a', 'b'].
    run: async ({ symbolIndex }) => sortUnique((await symbolIndex.getAll({ type })).flatMap(getValues)),
  };
}

function getName({ name }: SymbolRecord): unknown {
  return name;
}

function getProperty(propertyName: string): (symbol: SymbolRecord) => unknown {
  return ({ extensions = [] }) =>
    (extensions as { name?: string; value?: string }[]).filter(({ name }) => name === propertyName).map(({ value }) => value);
}

/** A link leads only to places in the same process or, inside a subprocess, in the same subprocess. */
async function listLinkNames({ symbolIndex }: Halvek, uri: string, elementId: string): Promise<string[]> {
  const uris = [uri];
  const [element] = await symbolIndex.getAll({ uris, id: elementId });
  if (!element) return [];
  const links = await symbolIndex.getAll({
    uris,
    type: 'bpmn:LinkEventDefinition',
    processId: element.processId,
    metadata: { embeddedProcessModelId: element.metadata?.embeddedProcessModelId },
  });
  // sortUnique would keep an empty name, so it is turned into undefined here.
  return sortUnique(links.map(({ name }) => name || undefined));
}

/**
 * Drops undefined and null but keeps an empty string. The order is that of character codes, so 'B'
 * comes before 'a'.
 */
const sortUnique = (values: unknown[]): string[] =>
  [...new Set(values.filter((value) => value !== undefined && value !== null))].sort() as string[];
