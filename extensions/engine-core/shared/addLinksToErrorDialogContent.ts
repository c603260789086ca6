import { escapeMarkdown } from '../../../base/escapeMarkdown';
import { buildCommandLink } from '../../../workbench/commands/commandLinks';
import type { Halvek } from '../../../workbench/Halvek';

/** What an engine says about a process that two diagrams claim. */
interface DeploymentConflict {
  processModelId?: string;
  alreadyExistingProcessDefinitionId?: string;
  newProcessDefinitionId?: string;
}

/** The engine's text for a dialog. The ids of both diagrams become links to the process in the solution's files, as far as these hold it. */
export async function addLinksToErrorDialogContent({ symbolIndex }: Halvek, conflict: DeploymentConflict, text: string): Promise<string> {
  const { processModelId: id, alreadyExistingProcessDefinitionId, newProcessDefinitionId } = conflict;
  let content = escapeMarkdown(text);
  if (!id || !alreadyExistingProcessDefinitionId || !newProcessDefinitionId) return content;
  const symbols = await symbolIndex.getAll({ id });
  for (const definitionId of [alreadyExistingProcessDefinitionId, newProcessDefinitionId]) {
    const symbol = symbols.find((other) => other.definitionId === definitionId);
    if (!symbol) continue;
    const link = buildCommandLink('std.editor.gotoSymbolInDocumentAndCloseCurrentDialog', [symbol.uri, symbol.id]);
    content = content.replace(escapeMarkdown(`\`${definitionId}\``), (name) => `[${name}](${link})`);
  }
  return content;
}
