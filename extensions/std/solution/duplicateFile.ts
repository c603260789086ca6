/*
 * Duplicates a file under a name that the user chooses. A command registered for the document type
 * takes over the whole job if there is one; otherwise the file is copied here, with its content
 * passed through a transform when the caller gives one. The copy is saved before it is opened and
 * reported to the solution.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import type { Halvek } from '../../../workbench/Halvek';
import { askForName } from './askForName';
import { getSelectedUris, selectInSolutionTree } from './solutionTree';

/** Makes the text of the copy. */
type ContentTransform = (content: string, uri: string, sourceUri: string) => Promise<string> | string;

/** A document type may give its copies another content. */
export async function duplicateFile(halvek: Halvek, uri?: string): Promise<void> {
  const { commands, editors } = halvek;
  const currentUri = uri ?? getSelectedUris(halvek)[0];
  assertNotNull(currentUri, 'currentUri');
  const type = editors.hasDocumentTypeDefinitionForUri(currentUri) ? editors.getDocumentTypeDefinitionByUri(currentUri) : null;
  const hook = `std.solution.duplicateFile.${type?.documentType}`;
  // The hook gets the argument as it came, so without one it has to find the selection itself.
  if (commands.isRegistered(hook)) await commands.executeCommand(hook, [uri]);
  else await duplicateFileAndTransformContent(halvek, currentUri);
}

/** Without a transform the copy has the same bytes, which need be no text. */
export async function duplicateFileAndTransformContent(
  halvek: Halvek,
  uri?: string | null,
  transform?: ContentTransform | null,
): Promise<void> {
  const { commands, files, solution } = halvek;
  const currentUri = uri ?? getSelectedUris(halvek)[0];
  assertNotNull(currentUri, 'currentUri');
  // `mayKeepName` is left out, so the source's own name is refused as existing and the copy cannot
  // overwrite it.
  const copyUri = await askForName(halvek, currentUri, { title: 'Duplicate file', action: 'Duplicate' });
  if (!copyUri) return;

  const content = transform ? await transform(await files.load(currentUri), copyUri, currentUri) : await files.loadBytes(currentUri);
  if (!(await files.save(copyUri, content))) throw new Error(`Could not duplicate at URI: ${currentUri}`);
  // Not awaited: the solution learns of the copy while the editor may still be opening.
  void commands.executeCommand('std.editor.focusOrOpenDocument', [copyUri]);
  await solution.onElementAdded(copyUri);
  if (!uri) await selectInSolutionTree(halvek, copyUri);
}
