import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import { isWithin } from '../../../workbench/files/getPathWithin';
import type { Halvek } from '../../../workbench/Halvek';
import { findSolutionTree } from './solutionTree';

// Files and directories of the solution together with the documents that are open from them.

/** Without those that go along with a directory in the list. */
export const getOutermost = (uris: string[]): string[] =>
  uris.filter((uri) => !uris.some((other) => other !== uri && isWithin(uri, other)));

/** Another program may have taken the place away since it was shown. */
export async function assertExists({ files }: Halvek, uri: string): Promise<void> {
  const path = files.getLocalFilenameForUri(uri);
  if (await files.doesFileOrDirectoryExist(path)) return;
  throw new Error(`"${files.getLocalBasename(uri)}" was renamed or removed: nothing can be put there.\n${path}`);
}

/**
 * Open documents go on under the new name, with what is unsaved in them. False: the user keeps another one that has this name.
 * `action` is what an error says.
 */
export async function renameElement(halvek: Halvek, uri: string, newUri: string, action: string): Promise<boolean> {
  const { editors, files } = halvek;
  const documents = findOpenDocuments(halvek, uri);
  if (!(await editors.freeAddresses([newUri], documents))) return false;
  return editors.runBetweenSaves(documents, async () => {
    if (!(await files.renameFileOrDirectory(uri, newUri))) throw new Error(`Could not ${action} at URI: ${uri}`);
    findSolutionTree(halvek)?.movePathIds(uri, newUri); // an open folder stays open
    for (const editorDocument of findOpenDocuments(halvek, uri)) {
      const movedUri = newUri + editorDocument.uri.slice(uri.length);
      const model = editors.getEditorDocumentModelIfPresent(editorDocument);
      if (model) model.updateUri(movedUri);
      else editors.moveEditorDocument(editorDocument.uri, movedUri);
    }
    editors.changeUris((other) => (isWithin(other, uri) ? newUri + other.slice(uri.length) : other));
    return true;
  });
}

/** The names are shown as they are. */
export async function askAboutElements({ dialog }: Halvek, question: string, names: string[]): Promise<boolean> {
  const { response } = await dialog.open({
    title: 'Confirmation',
    content: [question, ...names].map((text) => ({ type: 'text', text })),
    actions: [
      { response: 'no', label: 'No', cancel: true },
      { response: 'yes', label: 'Yes', default: true },
    ],
  });
  return response === 'yes';
}

/** Moves to the trash. False when the user wants to keep an open document. */
export async function deleteElements(halvek: Halvek, uris: string[]): Promise<boolean> {
  const { editors, files, solution } = halvek;
  const documents = uris.flatMap((uri) => findOpenDocuments(halvek, uri));
  if (!(await editors.closeEditorDocumentsUntilUserCancels(documents))) return false;
  await editors.runBetweenSaves(documents, () => files.deleteFilesAndDirectories(uris)); // a write would bring its file back
  await solution.onElementsRemoved(uris);
  return true;
}

function findOpenDocuments({ editors }: Halvek, elementUri: string): EditorDocument[] {
  return editors.getOpenEditorDocuments().filter(({ uri }) => isWithin(uri, elementUri));
}
