import { buildCommandLink } from '../../../workbench/commands/commandLinks';
import type { Halvek } from '../../../workbench/Halvek';

/** What an engine says about a process that two diagrams claim. */
interface DeploymentConflict {
  processModelId?: string;
  alreadyExistingProcessDefinitionId?: string;
  newProcessDefinitionId?: string;
}

/** Makes the ids of both diagrams links to the process in the solution's files, as far as these hold it. */
export async function addLinksToErrorDialogContent({ symbolIndex }: Halvek, conflict: DeploymentConflict, text: string): Promise<string> {
  const { processModelId: id, alreadyExistingProcessDefinitionId, newProcessDefinitionId } = conflict;
  if (!id || !alreadyExistingProcessDefinitionId || !newProcessDefinitionId) return text;
  const symbols = (await symbolIndex.getAll({})).filter((symbol) => symbol.id === id);
  let linked = text;
  for (const definitionId of [alreadyExistingProcessDefinitionId, newProcessDefinitionId]) {
    const symbol = symbols.find((other) => other.definitionId === definitionId);
    if (!symbol) continue;
    const link = buildCommandLink('std.editor.gotoSymbolInDocumentAndCloseCurrentDialog', [symbol.uri, symbol.id]);
    linked = linked.replace(`\`${definitionId}\``, (name) => `[${name}](${link})`);
  }
  return linked;
}
