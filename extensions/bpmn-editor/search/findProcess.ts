import { sortBy, takeWhile } from 'es-toolkit';
import type { SymbolRecord } from '../../../contract/search';
import type { Halvek } from '../../../workbench/Halvek';

const getPath = ({ uri }: { uri: string }): string[] => uri.split('/');

/** What a call activity calls. Of copies it is the one in the diagram in view, or else the nearest in the folders. */
export async function findProcess({ editors, symbolIndex }: Halvek, id: string): Promise<SymbolRecord | undefined> {
  const viewed = getPath(editors.getFocusedEditorDocument() ?? { uri: '' });
  const processes = await symbolIndex.getAll({ type: 'bpmn:Process', id });
  const countSharedFolders = (process: SymbolRecord) => takeWhile(getPath(process), (name, index) => name === viewed[index]).length;
  return sortBy(processes, [(process) => -countSharedFolders(process), (process) => getPath(process).length])[0];
}
