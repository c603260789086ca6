import type { Halvek } from '../../../workbench/Halvek';
import type { TreeViewMediator } from '../../../workbench/tree/TreeViewMediator';

export const solutionTreeId = 'std/file-explorer/open-solution';

/** Null until the explorer was shown. */
export function findSolutionTree({ views }: Halvek): TreeViewMediator | null {
  return views.isRegistered(solutionTreeId) ? views.getById<TreeViewMediator>(solutionTreeId) : null;
}

export function getSelectedUris(halvek: Halvek): string[] {
  const selected = findSolutionTree(halvek)?.getSelectedMetadata() ?? [];
  return selected.flatMap((metadata) => (metadata?.uri ? [String(metadata.uri)] : []));
}

/** Shows the entry that was just made, as soon as the folder is read again. */
export async function selectInSolutionTree(halvek: Halvek, uri: string): Promise<void> {
  halvek.panes.setPaneCollapsed('activities/explorer', false);
  try {
    await findSolutionTree(halvek)?.waitForAndSelectEntriesByMetadataFilter((metadata) => metadata?.uri === uri);
  } catch {
    // the solution leaves out files of this name: it is there all the same
  }
}
