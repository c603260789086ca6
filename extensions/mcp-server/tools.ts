/*
 * Defines the tools that AI clients can call, as a table from tool name to description, arguments
 * and `run`. Entries built by `onDocument` pass their arguments on to a workbench command; the
 * others work on the editors, files and solution themselves or shape a command's result. `run`
 * reports failure by throwing, and the caller turns that into an error answer. Tools that take a
 * document accept its URI or fall back to the focused one, and `bpmn_open_document` first has its
 * target checked by `findDiagram`.
 */
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import { getPathOfAddress } from '../../workbench/files/getPathOfAddress';
import { isWithin } from '../../workbench/files/getPathWithin';
import type { Halvek } from '../../workbench/Halvek';

/** As the client gave them, checked against the table. */
export type Arguments = Record<string, unknown>;

/**
 * Describes one argument without depending on zod. `registerTools` turns `type` into a schema, so
 * a new kind needs an entry there too; `place` admits 'top' or 'bottom'.
 */
interface Argument {
  type: 'any' | 'number' | 'place' | 'text';
  description: string;
  /**
   * Left out means required: the client's call must then carry the argument.
   */
  optional?: boolean;
}

/**
 * What a tool may work with, handed over on each call so that the table itself holds no state.
 */
interface Context {
  halvek: Halvek;
  /**
   * Resolves to the command's own value and rejects when the command fails. While a diagram is not
   * drawn yet it tries again for a limited time, so tools need no waiting of their own.
   */
  execute(command: string, args?: unknown[]): Promise<unknown>;
}

/**
 * `run` may return a value or a promise. For tools that are no picture, `undefined` is answered as
 * 'OK', a string as it is and anything else as JSON.
 */
interface Tool {
  description: string;
  /**
   * The order of the keys matters for tools made by `onDocument`, because it becomes the order of
   * the command's arguments.
   */
  args?: Record<string, Argument>;
  run(args: Arguments, context: Context): unknown;
  /** Its value is a PNG in base64. */
  isPicture?: boolean;
}

const text = (description: string): Argument => ({ type: 'text', description });
const optional = (description: string): Argument => ({ type: 'text', description, optional: true });

/**
 * Wording for the descriptions of two tools. The type arguments themselves are checked only as
 * strings.
 */
const types =
  'bpmn:Task, bpmn:UserTask, bpmn:ServiceTask, bpmn:ScriptTask, bpmn:SendTask, bpmn:ReceiveTask, bpmn:ManualTask, bpmn:BusinessRuleTask, bpmn:CallActivity, bpmn:SubProcess, bpmn:ExclusiveGateway, bpmn:ParallelGateway, bpmn:InclusiveGateway, bpmn:StartEvent, bpmn:EndEvent, bpmn:IntermediateThrowEvent, bpmn:IntermediateCatchEvent';

/** What AI clients can do, in the order in which they see it. They choose by the descriptions. */
export const tools: Record<string, Tool> = {
  bpmn_list_documents: {
    description: 'List all open BPMN documents in Tolvane Quarrow',
    // The focused document is looked up once and compared by URI. With none focused, no entry is
    // marked.
    run(_args, { halvek: { editors } }) {
      const focusedUri = editors.getFocusedEditorDocument()?.uri;
      return editors
        .getActiveEditorDocuments()
        .map(({ uri, label, documentType: type }) => ({ uri, label, type, isFocused: uri === focusedUri }));
    },
  },
  bpmn_list_solution_files: {
    description: 'List all BPMN files in the currently open solution folder',
    run: (_args, { halvek }) => listSolutionFiles(halvek),
  },
  bpmn_open_document: {
    description: 'Open an existing BPMN file in the editor. Use bpmn_list_solution_files to find available files.',
    args: { uri: text('File URI of the BPMN document (e.g. file:///path/to/diagram.bpmn)') },
    // `findDiagram` may return another spelling than the client sent. The answer carries the URI
    // of the opened document, which is the one to use in later calls, as `getDocument` compares
    // URIs exactly.
    async run({ uri: target }, { halvek }) {
      const { uri, label } = halvek.editors.focusOrOpenEditorDocument(await findDiagram(halvek, target as string));
      return { uri, label };
    },
  },
  bpmn_new_document: {
    description: 'Create a new empty BPMN document in Tolvane Quarrow',
    run: (_args, { execute }) => execute('bpmn.document.new'),
  },
  bpmn_list_elements: onDocument(
    'bpmn.elements.list',
    'List all elements in a BPMN document. Returns element IDs, types, names, positions, and connections.',
  ),
  bpmn_get_element: onDocument('bpmn.elements.get', 'Get details of a specific BPMN element by ID', {
    elementId: text('ID of the element to get details for'),
  }),
  bpmn_add_element: onDocument(
    'bpmn.elements.add',
    `Add a new BPMN element to the diagram. Supports auto-layout: if afterElementId is specified, the new element is placed to the right and automatically connected. Supported types: ${types}.`,
    {
      type: text('BPMN element type, e.g. "bpmn:UserTask", "bpmn:ExclusiveGateway", "bpmn:EndEvent"'),
      name: optional('Display name/label for the element'),
      afterElementId: optional('ID of an existing element. The new element will be placed to the right and connected automatically.'),
      laneId: optional('ID of a lane to place the element in. The element will be positioned inside the lane bounds.'),
    },
  ),
  bpmn_add_participant: onDocument(
    'bpmn.elements.addParticipant',
    'Add a participant (pool) to the BPMN diagram. Converts a simple process into a collaboration.',
    { name: optional('Name of the participant (pool)') },
  ),
  bpmn_add_lane: onDocument('bpmn.elements.addLane', 'Add a lane (swimlane) to an existing participant or lane.', {
    targetId: optional('ID of the participant or lane to add the new lane to. If omitted, uses the first participant.'),
    location: { type: 'place', optional: true, description: 'Position of the new lane relative to the target (default: bottom)' },
    name: optional('Name of the lane'),
  }),
  bpmn_connect_elements: onDocument('bpmn.elements.connect', 'Connect two BPMN elements with a SequenceFlow', {
    sourceId: text('ID of the source element'),
    targetId: text('ID of the target element'),
    name: optional('Optional label for the connection (e.g. condition name)'),
  }),
  bpmn_set_property: onDocument(
    'bpmn.elements.setProperty',
    'Set a property on a BPMN element. Common properties: "name" (label), "id", "documentation", "message", "signal", or any Camunda property.',
    {
      elementId: text('ID of the element to modify'),
      propertyName: text('Name of the property to set'),
      value: { type: 'any', description: 'New value for the property' },
    },
  ),
  bpmn_change_element_type: onDocument(
    'bpmn.elements.changeType',
    `Change the type of a BPMN element (e.g. from bpmn:Task to bpmn:ServiceTask). Supported types: ${types}.`,
    { elementId: text('ID of the element to change'), newType: text('New BPMN element type, e.g. "bpmn:ServiceTask"') },
  ),
  bpmn_remove_element: onDocument('bpmn.elements.remove', 'Remove a BPMN element from the diagram', {
    elementId: text('ID of the element to remove'),
  }),
  bpmn_move_element: onDocument(
    'bpmn.elements.move',
    'Move a BPMN element to an absolute position (x, y). For clean connection routing, move elements before connecting them.',
    {
      elementId: text('ID of the element to move'),
      x: { type: 'number', description: 'Target X position' },
      y: { type: 'number', description: 'Target Y position' },
    },
  ),
  bpmn_arrange_elements: onDocument('bpmn.elements.arrange', 'Auto-arrange all elements in a BPMN document using topological ordering'),
  bpmn_undo: onDocument('bpmn.document.undo', 'Undo the last change in the BPMN editor'),
  bpmn_redo: onDocument('bpmn.document.redo', 'Redo the last undone change in the BPMN editor'),
  bpmn_save_document: {
    description: 'Save a BPMN document to disk',
    args: { documentUri: optional('URI of the BPMN document. If omitted, saves the focused document.') },
    // A document that is not found throws here at once, before a promise exists. The handler calls
    // `run` inside its `try`, so this too becomes an error answer.
    run: ({ documentUri }, { halvek }) => halvek.editors.saveEditorDocument(getDocument(halvek, documentUri)),
  },
  bpmn_close_document: {
    description: 'Close a BPMN document in the editor',
    args: { documentUri: optional('URI of the BPMN document. If omitted, closes the focused document.') },
    // The URI is read before closing, so that the answer and the error do not depend on the
    // document afterwards. A falsy result means it stayed open, and is reported as a failure so
    // that the client does not carry on as if it were gone.
    async run({ documentUri }, { halvek }) {
      const editorDocument = getDocument(halvek, documentUri);
      const { uri } = editorDocument;
      if (!(await halvek.editors.closeEditorDocument(editorDocument))) throw new Error(`The user keeps the document open: ${uri}`);
      return { success: true, uri };
    },
  },
  lowcode_add_all_implementations: {
    description: 'Add LowCode implementations for all External Tasks and custom UserTask forms in the current BPMN diagram',
    // The command returns its problem as a value instead of throwing. It is thrown here, since
    // otherwise the client would get the problem as a successful answer; without one the tool
    // answers 'OK'.
    async run(_args, { execute }) {
      const problem = await execute('lowcode.addAllImplementations');
      if (problem) throw new Error(String(problem));
    },
  },
  lowcode_add_external_task: {
    description: 'Add a LowCode implementation for a single External Task',
    args: { processModelName: text('Name of the process model'), topic: text('External Task topic') },
    // `void` drops the command's value, so success is answered as 'OK'. The command takes the
    // process model before the topic.
    run: async ({ processModelName, topic }, { execute }) => void (await execute('lowcode.addExternalTask', [processModelName, topic])),
  },
  bpmn_get_xml: onDocument('bpmn.document.getXml', 'Export the current BPMN XML of a document'),
  bpmn_export_svg: onDocument('bpmn.document.exportSvg', 'Export the current BPMN diagram as an SVG string.'),
  bpmn_export_png: {
    ...onDocument(
      'bpmn.document.exportPng',
      'Export the current BPMN diagram as a PNG image. Returns the image so you can visually inspect the diagram.',
    ),
    isPicture: true,
  },
};

/** Hands its arguments to a command in the order of the table, the document first. */
function onDocument(command: string, description: string, ownArgs: Record<string, Argument> = {}): Tool {
  // Spreading `ownArgs` last keeps `documentUri` as the first key, which is the place where the
  // commands expect the document.
  const args = { documentUri: optional('URI of the BPMN document. If omitted, uses the focused document.'), ...ownArgs };
  const names = Object.keys(args);
  return {
    description,
    args,
    // Arguments left out stay in the list as `undefined`, so that later ones keep their position.
    // For `bpmn_get_element` with only `elementId: 'Task_1'`, the command gets `[undefined,
    // 'Task_1']`.
    run: (given, { execute }) =>
      execute(
        command,
        names.map((name) => given[name]),
      ),
  };
}

/**
 * Searches the projects side by side; the result still follows their order. Without an open
 * solution it throws, whereas a solution without diagrams gives an empty list.
 */
async function listSolutionFiles({ files, solution }: Halvek): Promise<{ uri: string; name: string }[]> {
  const projects = solution.getSolution()?.projects;
  if (!projects) throw new Error('No solution (folder) is currently open');
  const uris = await Promise.all(projects.map(({ baseUri }) => files.getAllFileUrisInDirectoryTree(baseUri)));
  return uris
    .flat()
    .filter((uri) => uri.endsWith('.bpmn'))
    .map((uri) => ({ uri, name: files.getLocalBasename(uri) }));
}

/**
 * The URI of an open diagram or of a file. Clients may write it as addresses are written elsewhere, with `%20` and with a slash before the
 * drive; the workbench puts the path behind `file://` as it is.
 */
async function findDiagram(halvek: Halvek, target: string): Promise<string> {
  const { editors, files } = halvek;
  // An open diagram needs no look at the disk, so one that has no file yet is found as well.
  if (editors.getEditorDocumentByUri(target)?.documentType === 'bpmn') return target;
  const address = URL.parse(target);
  const isLocal = address?.protocol === 'file:' && address.host === '';
  // The target is tried as written first, so a file whose name really contains `%20` wins over the
  // decoded path. `isDiagramFile` has to stay in front of the lookup, because the lookup alone
  // would already contact another computer.
  for (const uri of isLocal ? [target, files.getUriForFilename(getPathOfAddress(address))] : [])
    if (isDiagramFile(halvek, uri) && (await files.doesFileOrDirectoryExist(files.getLocalFilenameForUri(uri)))) return uri;
  throw new Error(`This is neither a BPMN file nor an open diagram: ${target}`);
}

/** Another computer would learn who the user is as soon as a file is looked for there, so that it has to be that of the open folder. */
function isDiagramFile({ solution }: Halvek, uri: string): boolean {
  if (!uri.startsWith('file://') || !/\.bpmn$/i.test(uri)) return false;
  return !/^file:\/\/[/\\]{2}/.test(uri) || Boolean(solution.getSolution()?.projects.some(({ baseUri }) => isWithin(uri, baseUri)));
}

/** Only what an editor shows: the user sees what happens to it. */
function getDocument({ editors }: Halvek, uri: unknown): EditorDocument {
  // Only `undefined` stands for the focused document. A URI that matches nothing is an error and
  // never falls back to the focused one, which would change the wrong diagram.
  const editorDocument =
    uri === undefined ? editors.getFocusedEditorDocument() : editors.getActiveEditorDocuments().find((other) => other.uri === uri);
  if (editorDocument) return editorDocument;
  throw new Error(uri === undefined ? 'No focused document' : `Document not found: ${uri}`);
}
