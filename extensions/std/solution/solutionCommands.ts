/*
 * Ties the names of the solution's commands to the functions that carry them out and to the checks
 * that enable them. Deleting, renaming and opening a directory are put together here from shared
 * steps; the other commands lead straight to their functions. Where a command accepts an element,
 * its argument comes before the selection in the tree. When renaming, the argument also decides
 * whether the selection moves to the result.
 */
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { Halvek } from '../../../workbench/Halvek';
import { isRunnable } from '../commands/forwardToDocumentType';
import { askForName } from './askForName';
import { createDirectory, createFile } from './createElements';
import { duplicateFile, duplicateFileAndTransformContent } from './duplicateFile';
import { askAboutElements, deleteElements, getOutermost, renameElement } from './elements';
import { moveToDirectory } from './moveElements';
import { findSolutionTree, getSelectedUris, selectInSolutionTree } from './solutionTree';

const hasSolution = ({ solution }: Halvek) => solution.hasOpenSolution();
/**
 * An empty list that is passed in disables the command even when the tree has a selection, because
 * `??` falls back just for null and undefined.
 */
const hasElements = (halvek: Halvek, uris?: string[]) => hasSolution(halvek) && (uris ?? getSelectedUris(halvek)).length > 0;

/** Without an argument they are for what is selected in the solution's tree. */
export const solutionCommands: CommandTable = {
  'std.fileExplorer.collapseAll': { run: (halvek) => findSolutionTree(halvek)?.collapseAll() },
  'std.fileExplorer.expandAll': { run: (halvek) => findSolutionTree(halvek)?.expandAll() },
  'std.solution.newFile': { enabled: hasSolution, run: createFile },
  'std.solution.refresh': { enabled: hasSolution, run: ({ solution }) => solution.onRefresh() },
  'std.solution.addDirectory': { enabled: hasSolution, run: createDirectory },
  'std.solution.deleteSelectedElementsInFileExplorer': { search: true, enabled: hasElements, run: deleteWithQuestion },
  'std.solution.compareTo': {
    // The checks run from left to right: a missing URI ends them before the two calls that need
    // one.
    enabled: (halvek, uri?: string) =>
      Boolean(uri) && halvek.files.isLocalFilename(uri!) && isRunnable(halvek, getCompareHook(halvek, uri!), [uri]),
    run: (halvek, uri: string) => halvek.commands.executeCommand(getCompareHook(halvek, uri), [uri]),
  },
  'std.solution.duplicateFile': { enabled: hasSolution, run: duplicateFile },
  'std.solution.duplicateFileAndTransformContent': { enabled: hasSolution, run: duplicateFileAndTransformContent },
  'std.solution.renameFileOrDirectory': { enabled: hasSolution, run: renameFileOrDirectory },
  'std.solution.moveToDirectory': { search: true, enabled: hasElements, run: moveToDirectory },
  'std.solution.openDirectory': { run: openDirectory },
  'std.solution.toggleHiddenFiles': { search: true, enabled: hasSolution, run: ({ solution }) => solution.toggleHiddenFiles() },
};

/**
 * `plan.bpmn` leads to `std.solution.compareTo.bpmn`, so a document type joins in by registering a
 * command for its extension. The table may use this constant from above, as its functions run
 * later.
 */
const getCompareHook = ({ files }: Halvek, uri: string) => `std.solution.compareTo${files.getFileExtension(uri)}`;

async function deleteWithQuestion(halvek: Halvek, uris?: string[]): Promise<void> {
  // A folder selected together with a file in it is listed and deleted once, as the folder.
  const elements = getOutermost(uris ?? getSelectedUris(halvek));
  const names = elements.map((uri) => halvek.files.getLocalBasename(uri));
  // The answer of the deletion is not needed: when the user keeps an open document, there is
  // nothing left to do here.
  if (await askAboutElements(halvek, 'Do you want to delete:', names)) await deleteElements(halvek, elements);
}

async function renameFileOrDirectory(halvek: Halvek, uri?: string): Promise<void> {
  const { files, solution } = halvek;
  const currentUri = uri ?? getSelectedUris(halvek)[0];
  if (!currentUri) return;
  // Settled while the element still has its old address; it serves both the title and the text of
  // an error.
  const kind = files.isDirectory(currentUri) ? 'directory' : 'file';
  const newUri = await askForName(halvek, currentUri, { title: `Rename ${kind}`, action: 'Rename', mayKeepName: true });
  // The dialog accepts the unchanged name, which gives the same URI. That ends here like a cancel,
  // without touching the disk.
  if (!newUri || newUri === currentUri) return;
  if (!(await renameElement(halvek, currentUri, newUri, `rename ${kind}`))) return;
  // Reached just after the rename went through, so the solution does not hear of a name that the
  // user declined to free.
  await solution.onElementRenamed(newUri);
  if (!uri) await selectInSolutionTree(halvek, newUri);
}

/** In the window that has it open already, if there is one. */
async function openDirectory(halvek: Halvek, uri: string): Promise<unknown> {
  const { commands, files, recentlyOpened, solution } = halvek;
  // Checked before any window is asked. A directory that is gone also leaves the recently opened
  // ones, so it is not offered there again.
  if (!(await files.doesFileOrDirectoryExist(files.getLocalFilenameForUri(uri)))) {
    recentlyOpened.removeRecentlyOpenedSolutionItem({ uri });
    throw new Error(`Directory '${uri}' does not exist. It has been removed from the recently opened directories.`);
  }
  const otherWindow = 'std.window.focusOrOpenWithSolution';
  // When that command cannot run for this URI, the directory opens as the solution of this window.
  if (isRunnable(halvek, otherWindow, [uri])) return commands.executeCommand(otherWindow, [uri]);
  return solution.openDirectoryAsSolution(uri);
}
