/*
 * Asks for a name and creates a file or a folder in the solution. Both ways find the directory
 * first, check the name while the dialog is still open, create the element, tell the solution
 * about it and then deal with the selection in the tree. For files, commands named after the
 * extension may complete the name and supply the first content. The directory is settled before
 * the dialog opens, so a selection that changes meanwhile does not redirect the new element.
 */
import type { DialogResult, DialogSelectEntry } from '../../../workbench/dialogs/DialogOptions';
import type { Halvek } from '../../../workbench/Halvek';
import { isRunnable } from '../commands/forwardToDocumentType';
import { combineDialogValidators, createFieldValidator, fieldError } from './dialogValidators';
import { assertExists } from './elements';
import { isBlank, isUsableName } from './names';
import { getSelectedUris, selectInSolutionTree } from './solutionTree';

/**
 * The order counts: the first type that can be opened here is preselected in the dialog.
 */
const fileTypes: [label: string, extension: string][] = [
  ['BPMN Diagram', '.bpmn'],
  ['Markdown', '.md'],
  ['Whiteboard', '.excalidraw'],
  ['Brainstorming', '.brainstorm'],
  ['Makigami', '.makigami'],
  ['Prozess-Canvas', '.prozess-canvas'],
  ['Collab-Canvas', '.collab-canvas'],
];

export async function createFile(halvek: Halvek, targetUri?: string): Promise<void> {
  const { commands, dialog, editors, files, solution } = halvek;
  const directory = await getDirectory(halvek, targetUri);
  // Null means that no such command can run, which lets the callers fall back with `??`.
  const runHook = <Result>(name: string, args: unknown[]): Result | null =>
    isRunnable(halvek, name) ? commands.executeCommand<Result>(name, args) : null;
  // Without a hook, `order` becomes `order.bpmn` for the extension `.bpmn`, while `order.bpmn`
  // stays as it is.
  const addExtension = (name: string, extension: string) =>
    runHook<string>(`std.editor.addFileExtensionIfMissing${extension}`, [name]) ??
    (name.endsWith(extension) ? name : `${name}${extension}`);

  const entries = getFileTypeEntries(halvek);
  // The check in the dialog and the creation afterwards both take the path from here, so the path
  // found free is the one that is written.
  const readFields = ({ filename, filetype }: NonNullable<DialogResult['formData']>) => {
    const name = String(filename ?? '');
    // `Plan.MD` is taken as `.md` even while the list shows `.bpmn`. An extension that is not
    // among the entries is not recognised, so the one from the list applies.
    const typed = entries.find(({ value }) => name.toLowerCase().endsWith(value)); // says more than the list beside it
    const extension = typed?.value ?? String(filetype || '.bpmn');
    return { name, extension, path: files.joinPaths(directory, addExtension(name, extension)) };
  };
  const { wasCancelled, formData } = await dialog.open(
    {
      title: 'Filename',
      content: {
        type: 'row',
        fields: [
          { type: 'text_input', id: 'filename', placeholder: 'Enter a filename', focus: true },
          { type: 'select', id: 'filetype', value: entries[0]?.value, compact: true, entries },
        ],
      },
      actions: [{ label: 'Create', response: 'submit', default: true }],
    },
    combineDialogValidators(
      createFieldValidator('filename', "Filename can't be blank", (name) => name === undefined || !isBlank(name)),
      createFieldValidator('filename', "Filename can't contain illegal characters", (name) => isUsableName(halvek, String(name ?? ''))),
      async (fields) =>
        (await files.doesFileOrDirectoryExist(readFields(fields).path))
          ? fieldError('filename', 'Filename already exists')
          : { closeDialog: true },
    ),
  );
  if (wasCancelled || !formData) return;

  const { name, extension, path } = readFields(formData);
  const uri = files.getUriForFilename(path);
  // The hook gets the name as it was typed, perhaps without its extension, and may answer with
  // text or a promise of it.
  const content = (await runHook<Promise<string> | string>(`std.solution.newFile${extension}`, [name, uri])) ?? '';
  // A save can fail by answering false. Throwing here keeps an editor from being opened for a file
  // that was not written.
  if (!(await files.save(uri, content))) throw new Error(`Could not create file at URI: ${uri}`);
  editors.focusOrOpenEditorDocument(uri);
  await solution.onElementAdded(uri);
  await selectInSolutionTree(halvek, uri);
}

export async function createDirectory(halvek: Halvek, directoryUri?: string): Promise<void> {
  const { dialog, files, solution } = halvek;
  const directory = await getDirectory(halvek, directoryUri);
  const getPath = (name: unknown) => files.joinPaths(directory, String(name));
  const { wasCancelled, formData } = await dialog.open(
    {
      title: 'Directory name',
      content: { type: 'text_input', id: 'name', placeholder: 'Enter a name, e.g. myFolder', focus: true },
      actions: [{ label: 'Create', response: 'submit', default: true }],
    },
    combineDialogValidators(async ({ name }) => {
      // This comes first because `String` would turn a missing name into the usable name
      // `undefined`.
      if (isBlank(name)) return fieldError('name', "Name can't be blank");
      // A name with a separator is refused before it is joined to the directory, where it would
      // lead to another folder.
      if (!isUsableName(halvek, String(name))) return fieldError('name', "Name can't contain illegal characters");
      return (await files.doesFileOrDirectoryExist(getPath(name))) ? fieldError('name', 'Name already exists') : { closeDialog: true };
    }),
  );
  if (wasCancelled || !formData) return;

  const uri = files.getUriForFilename(getPath(formData.name));
  await files.createDirectory(uri);
  await solution.onElementAdded(uri);
  // A caller that names the directory keeps its selection; otherwise the new folder is selected.
  if (!directoryUri) await selectInSolutionTree(halvek, uri);
}

/** Of the given entry, else of the first selected one, else the solution's. One that is gone would pass for a file, and lead to its parent. */
async function getDirectory(halvek: Halvek, uri?: string): Promise<string> {
  const { files, solution } = halvek;
  // The last choice needs an open solution with at least one project. An entry given by the caller
  // wins even when something else is selected.
  const place = uri ?? getSelectedUris(halvek)[0] ?? solution.getSolution()!.projects[0]!.baseUri;
  await assertExists(halvek, place);
  return files.getLocalDirectory(place);
}

/** Only files that can be opened here. */
function getFileTypeEntries({ editors }: Halvek): DialogSelectEntry[] {
  const openable = fileTypes.filter(([, extension]) => editors.hasDocumentTypeDefinitionForUri(`file:///new${extension}`));
  return openable.map(([label, extension]) => ({ label: `${label} (${extension})`, value: extension, shortLabel: extension }));
}
