/*
 * Moves elements into another folder, which the user picks in a dialog or the caller names. The
 * dialog checks each element against the chosen folder before it closes, and then the elements are
 * renamed one by one and the solution is told once at the end. The move itself does not look for
 * taken names, so its callers have to settle those first.
 */
import type { DialogSelectEntry } from '../../../workbench/dialogs/DialogOptions';
import type { ExplorerEntry } from '../../../workbench/explorer/FileExplorerView';
import { isWithin } from '../../../workbench/files/getPathWithin';
import type { Halvek } from '../../../workbench/Halvek';
import { combineDialogValidators, fieldError } from './dialogValidators';
import { assertExists, getOutermost, renameElement } from './elements';
import { getSelectedUris, selectInSolutionTree } from './solutionTree';

/** Asks for the folder. */
export async function moveToDirectory(halvek: Halvek, uris?: string[]): Promise<void> {
  const { dialog, files } = halvek;
  // With `/s/a` and `/s/a/b` just the first is moved. The second goes along and would no longer be
  // found at its old URI.
  const elements = getOutermost(uris ?? getSelectedUris(halvek));
  const entries = listFolders(halvek.fileExplorerView.getViewData().solution?.entries);
  if (elements.length === 0 || entries.length === 0) return;
  const { wasCancelled, formData } = await dialog.open(
    {
      title: elements.length === 1 ? 'Move to folder' : `Move ${elements.length} elements to folder`,
      content: { type: 'select', id: 'targetDirectory', label: 'Target folder', value: entries[0]!.value, entries },
      actions: [{ label: 'Move', response: 'submit', default: true }],
    },
    combineDialogValidators(async ({ targetDirectory }) => {
      if (!targetDirectory) return fieldError('targetDirectory', 'Please choose a target folder');
      // The first obstacle keeps the dialog open, so one element that does not fit holds back the
      // whole group before anything is moved.
      for (const uri of elements) {
        const message = await validateMoveTarget(halvek, uri, files.getLocalFilenameForUri(String(targetDirectory)));
        if (message) return fieldError('targetDirectory', message);
      }
      return { closeDialog: true };
    }),
  );
  if (wasCancelled || !formData) return;
  const movedUri = await moveElements(halvek, elements, files.getLocalFilenameForUri(String(formData.targetDirectory)));
  // The selection follows the move when it was also its source; elements passed as an argument
  // leave it alone.
  if (movedUri && !uris) await selectInSolutionTree(halvek, movedUri);
}

/** Why the element can't be moved there; null when it can. */
export async function validateMoveTarget(halvek: Halvek, uri: string, targetDirectory: string): Promise<string | null> {
  const { files } = halvek;
  const name = files.getLocalBasename(uri);
  // Asked first, because an element that already lies in the folder would otherwise be reported as
  // a name taken by another.
  if (files.getContainingDirectory(uri) === targetDirectory) return `'${name}' is already in the selected folder`;
  // This refuses `/s/a/b` as the target for `/s/a`, and also `/s/a` itself.
  if (isWithin(files.getUriForFilename(targetDirectory), uri)) return `Cannot move '${name}' into itself`;
  const isTaken = await files.doesFileOrDirectoryExist(files.joinPaths(targetDirectory, name));
  return isTaken ? `'${name}' already exists in the selected folder` : null;
}

/** Answers the new URI of the last one that was moved. Those before a failure, or a "Cancel", stay where they are then. */
export async function moveElements(halvek: Halvek, uris: string[], targetDirectory: string): Promise<string | null> {
  const { files, solution } = halvek;
  // Checked before the loop, so that no element is renamed towards a folder that is gone.
  await assertExists(halvek, files.getUriForFilename(targetDirectory));
  let movedUri: string | null = null;
  for (const uri of uris) {
    const newUri = files.getUriForFilename(files.joinPaths(targetDirectory, files.getLocalBasename(uri)));
    // An element that stays in place does not count as moved. If this holds for the whole list,
    // the answer is null and the solution is not told.
    if (newUri === uri) continue;
    // Leaves the loop but not the function, so the elements moved before the user's refusal are
    // still reported below.
    if (!(await renameElement(halvek, uri, newUri, 'move element'))) break;
    movedUri = newUri;
  }
  if (movedUri) await solution.onElementMoved(movedUri);
  return movedUri;
}

/** Each after the one that holds it, named by its path. */
function listFolders(entries: ExplorerEntry[] = [], path = ''): DialogSelectEntry[] {
  // An entry of another type, or one without a URI, is dropped together with its children. A
  // project `app` with a folder `src` gives the labels `app` and `app/src`.
  return entries.flatMap(({ type, label, metadata, entries: children }) => {
    if ((type !== 'project' && type !== 'directory') || !metadata?.uri) return [];
    return [{ value: String(metadata.uri), label: path + label }, ...listFolders(children, `${path}${label}/`)];
  });
}
