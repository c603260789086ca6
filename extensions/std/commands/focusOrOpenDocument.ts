import type { Halvek } from '../../../workbench/Halvek';

/** Fails for a file that is gone; whatever no editor can show is offered to the system's programs. */
export async function focusOrOpenDocument(halvek: Halvek, uri: string, label?: string): Promise<void> {
  await assertCanBeOpened(halvek, uri);
  try {
    const editorDocument = halvek.editors.focusOrOpenEditorDocument(uri, label);
    if (editorDocument.documentType === 'text') await halvek.editors.showMendedEditorDocument(editorDocument);
  } catch (error) {
    console.warn(error);
    offerExternalProgram(halvek, uri);
  }
}

/** An open document is not looked for on the disk: its text may be all that is left of the file. */
async function assertCanBeOpened({ editors, files, recentlyOpened }: Halvek, uri: string): Promise<void> {
  if (!files.isLocalFilename(uri) || editors.getEditorDocumentByUri(uri)) return;
  const path = files.getLocalFilenameForUri(uri);
  if (await files.doesFileOrDirectoryExist(path)) return;
  recentlyOpened.removeRecentlyOpenedEditorDocumentItem({ uri });
  throw new Error(`Cannot open file, because it was renamed or removed: ${path}`);
}

function offerExternalProgram({ commands, env, notifications }: Halvek, uri: string): void {
  const id = notifications.open(
    {
      content: `Could not open document in ${env.productName}: ${uri}`,
      source: env.productName,
      actions: [{ label: 'Open in external program', action: 'open', default: true }],
    },
    (response) => {
      if (response === 'close') return;
      commands.executeCommand('std.shell.openUrl', [uri]);
      notifications.close(id);
    },
  );
}
