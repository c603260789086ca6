import type { Halvek } from '../../../workbench/Halvek';

export interface LastExport {
  targetFileUri: string;
  /** As the exporter of the document calls it. */
  format: string;
}

/** Shared by all windows and all kinds of documents. */
const getSlot = (halvek: Halvek) => halvek.getLocalStorage('document-exports');

/** Where the focused document was exported to; null when it was not. */
export function findLastExport(halvek: Halvek): LastExport | null {
  const uri = halvek.editors.getFocusedEditorDocument()?.uri;
  return (uri && getSlot(halvek).load<Record<string, LastExport>>()?.[uri]) || null;
}

export function rememberExport(halvek: Halvek, documentUri: string, lastExport: LastExport): void {
  const slot = getSlot(halvek);
  slot.save({ ...slot.load<object>(), [documentUri]: lastExport });
}

export async function writeExport({ files }: Halvek, targetFileUri: string, content: string | Uint8Array): Promise<void> {
  const path = files.getLocalFilenameForUri(targetFileUri);
  const isWritten = await files.save(targetFileUri, content).catch((cause) => {
    throw new Error(`Could not export to ${path}\n\n${cause.message}`, { cause });
  });
  if (!isWritten) throw new Error(`Could not export to ${path}`);
}
