/*
 * Lists symbols in the quick jump, each entry leading to its element in the document. The list is
 * passed to show as a promise, so the call itself does not wait for the index.
 */
import type { SymbolRecord } from '../../../contract/search';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { QuickJumpEntry } from '../../../workbench/views/QuickJumpView';

/** The named elements of one document, or of the whole solution. */
export function showSymbols(halvek: Halvek, editorDocument?: EditorDocument | null): void {
  halvek.quickJump.show({ prompt: 'Jump to any symbol by typing ...', entries: listSymbols(halvek, editorDocument) });
}

async function listSymbols({ files, symbolIndex }: Halvek, editorDocument?: EditorDocument | null): Promise<QuickJumpEntry[]> {
  // Without a document, uris is undefined or null and the filter names no document.
  const filter = { uris: editorDocument && [editorDocument.uri], metadata: { isSelectable: true } };
  const symbols = await symbolIndex.getAll(filter, ['id', 'name', 'type']);
  // The id 'Task_1' with the type 'bpmn:UserTask' in a.bpmn gives 'Task_1 • UserTask • a.bpmn'.
  // Empty parts drop out, and the file name is left out when one document was asked for.
  const describe = ({ id, type, uri }: SymbolRecord) => {
    const filename = files.isLocalFilename(uri) && files.getFilename(uri);
    return [id, type?.replace('bpmn:', ''), !editorDocument && filename].filter(Boolean).join(' • ');
  };
  // A missing name drops the symbol, while an empty one stays and is shown by its id.
  return symbols
    .filter(({ name }) => name !== undefined && name !== null)
    .map(
      (symbol): QuickJumpEntry => ({
        type: 'command',
        label: (symbol.name || symbol.id || '').replace(/\s+/g, ' '), // the list would end a name at its first line
        sublabel: describe(symbol),
        command: 'std.editor.gotoSymbolInDocument',
        commandArgs: [symbol.uri, symbol.id],
      }),
    );
}
