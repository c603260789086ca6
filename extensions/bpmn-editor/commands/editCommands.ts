/*
 * Declares the commands that edit the focused diagram: clipboard, moving, aligning, distributing
 * and the canvas tools. Copy and cut leave a text in local storage for paste to read. Commands for
 * a single direction or alignment hand their value to a common command, and small helpers build
 * the rows that differ in little else.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { findDiagram } from '../findDiagram';
import { omitProcessIds } from '../modeler/clipboardText';

type CommandRow = CommandTable[string];

/** Shared by all windows, and still there after a restart. */
const clipboardKey = 'bpmnClipboard';
/** Of arrow keys that follow each other faster, the last one counts. */
const moveDelay = 16;
/**
 * One timer for the whole module, so a new move cancels a waiting one whichever diagram it was
 * meant for.
 */
let pendingMove: ReturnType<typeof setTimeout> | undefined;

const capitalize = (text: string) => text[0]!.toUpperCase() + text.slice(1);

export const editCommands: CommandTable = {
  'bpmn.editor.deleteSelectedElements': onSelection((diagram) => diagram.bpmnComponentAdapter.deleteSelectedElements()),
  'bpmn.editor.copySelectedElements': onSelection(({ bpmnComponentAdapter }, { localStorageInstance }) => {
    const text = bpmnComponentAdapter.copySelectedElements();
    // Without a copied text, the clipboard keeps what it had.
    if (text) localStorageInstance.setItem(clipboardKey, omitProcessIds(text));
  }),
  'bpmn.editor.cutSelectedElements': onSelection(({ bpmnComponentAdapter }, { localStorageInstance }) => {
    const text = bpmnComponentAdapter.copySelectedElements();
    // Stored unchanged, unlike a copy: what becomes of the process ids is decided on pasting. The
    // text must be taken before the elements are deleted.
    if (text) localStorageInstance.setItem(clipboardKey, text);
    bpmnComponentAdapter.deleteSelectedElements();
  }),
  'bpmn.editor.pasteElements': {
    enabled: ({ editors }) => editors.getFocusedEditorDocument() !== null,
    run(halvek) {
      const { editors, localStorageInstance } = halvek;
      const text = localStorageInstance.getItem(clipboardKey);
      const diagram = findDiagram(halvek);
      if (!text || !diagram) return;
      // the cut may have been undone
      const isKnown = (id: string) =>
        editors.getOpenEditorDocuments().some((document) => findDiagram(halvek, document)?.elements.isIdTaken(id));
      // The test for known ids goes through all open documents and not just the target, because
      // the elements may have been cut from another one.
      diagram.bpmnComponentAdapter.pasteElements(omitProcessIds(text, isKnown));
      localStorageInstance.setItem(clipboardKey, omitProcessIds(text)); // a second paste is a copy
    },
  },
  'bpmn.editor.moveSelectedElements': {
    run(halvek, direction: string, accelerated = false) {
      // Looked up when the key is pressed, so a change of focus during the delay doesn't send the
      // move to another diagram.
      const diagram = findDiagram(halvek);
      // Of two calls at 0 and 10 ms, the first is cancelled and the second moves the elements at
      // 26 ms.
      clearTimeout(pendingMove);
      pendingMove = setTimeout(() => diagram?.bpmnComponentAdapter.moveSelectedElements(direction, accelerated), moveDelay);
    },
  },
  ...Object.fromEntries(
    ['left', 'right', 'up', 'down'].flatMap((direction) =>
      [false, true].map((accelerated) => [
        `bpmn.editor.moveSelectedElements${capitalize(direction)}${accelerated ? 'Accelerated' : ''}`,
        {
          enabled: hasSelection,
          // Four directions with two speeds make eight rows, with names that end in `Left` and
          // `LeftAccelerated`, for instance.
          run: ({ commands }: Halvek) => commands.executeCommand('bpmn.editor.moveSelectedElements', [direction, accelerated]),
        },
      ]),
    ),
  ),
  'bpmn.editor.hasMoreThanOneSelectedElement': { run: hasSeveralSelected },
  'bpmn.editor.alignSelectedElements': {
    run: (halvek, alignment: string) => findDiagram(halvek)?.bpmnComponentAdapter.alignSelectedElements(alignment),
  },
  ...forSeveral('bpmn.editor.alignSelectedElements', {
    Left: 'left',
    Center: 'center',
    Right: 'right',
    Top: 'top',
    Middle: 'middle',
    Bottom: 'bottom',
  }),
  'bpmn.editor.distributeSelectedElements': {
    run: (halvek, distribution: string) => findDiagram(halvek)?.bpmnComponentAdapter.distributeSelectedElements(distribution),
  },
  ...forSeveral('bpmn.editor.distributeSelectedElements', { Horizontally: 'horizontal', Vertically: 'vertical' }),
  'bpmn.editor.duplicateSelectedElements': triggerOnCanvas('duplicate'),
  'bpmn.editor.selectAllElements': triggerOnCanvas('selectElements'),
  'bpmn.editor.zoomIn': triggerOnCanvas('stepZoom', 1),
  'bpmn.editor.zoomOut': triggerOnCanvas('stepZoom', -1),
  'bpmn.editor.useSpaceTool': triggerOnCanvas('spaceTool'),
  'bpmn.editor.useLassoTool': triggerOnCanvas('lassoTool'),
  'bpmn.editor.useHandTool': triggerOnCanvas('handTool'),
  'bpmn.editor.useConnectTool': triggerOnCanvas('globalConnectTool'),
  'bpmn.editor.editLabel': triggerOnCanvas('directEditing'),
  'bpmn.editor.replaceElement': {
    withContext: true,
    // The action receives the key event that started the command, or an empty object if there was
    // none.
    run: (halvek, context?: { keyboardEvent?: KeyboardEvent }) =>
      findDiagram(halvek)
        ?.bpmnComponentAdapter.getEditorActions()
        .trigger('replaceElement', context?.keyboardEvent ?? {}),
  },
};

/**
 * False without a focused document too, because undefined is not true.
 */
function hasSelection({ editors }: Halvek): boolean {
  return editors.getFocusedEditorDocument()?.metadata.hasSelection === true;
}

function hasSeveralSelected({ editors }: Halvek): boolean {
  const { hasSelection, selection } = editors.getFocusedEditorDocument()?.metadata ?? {};
  // The length is read only after hasSelection holds, since the metadata may lack a selection
  // otherwise.
  return hasSelection === true && (selection as unknown[]).length > 1;
}

function onSelection(act: (diagram: BpmnDocumentModel, halvek: Halvek) => void): CommandRow {
  return {
    enabled: hasSelection,
    run(halvek) {
      // Looked up anew, because `enabled` tells only that something is selected, not that a
      // diagram can be found.
      const diagram = findDiagram(halvek);
      if (diagram) act(diagram, halvek);
    },
  };
}

/** Commands that each hand one value to a common one. */
function forSeveral(command: string, values: Record<string, string>): CommandTable {
  // The key is appended to the command's name and its value becomes the only argument: `Left`
  // yields 'bpmn.editor.alignSelectedElementsLeft', which runs the common command with 'left'.
  // Each row needs more than one selected element, as there is nothing to line up otherwise.
  return Object.fromEntries(
    Object.entries(values).map(([name, value]) => [
      command + name,
      { enabled: hasSeveralSelected, run: ({ commands }: Halvek) => commands.executeCommand(command, [value]) },
    ]),
  );
}

/**
 * Runs an action of the kit by name. The value matters to `stepZoom`, where 1 zooms in and -1 out;
 * the other rows leave it undefined. Without a diagram nothing happens.
 */
function triggerOnCanvas(action: string, value?: number): CommandRow {
  return { run: (halvek) => void findDiagram(halvek)?.bpmnComponentAdapter.getEditorActions().trigger(action, { value }) };
}
