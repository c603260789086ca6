import { getPathWithin } from '../files/getPathWithin';
import type { Halvek } from '../Halvek';
import type { QuickJumpBadge, QuickJumpEntry } from './QuickJumpView';

/** The recent documents, the open ones and all files of the solution, each once. */
export function listFiles(halvek: Halvek): QuickJumpEntry[] {
  const recentItems = halvek.recentlyOpened.getRecentlyOpenedEditorDocumentItems();
  const recentLabels = new Map(recentItems.map(({ uri = '', label }) => [uri, label]));
  const openLabels = new Map(halvek.editors.getOpenEditorDocuments().map(({ uri, label }) => [uri, label]));
  const solutionUris = halvek.solution.getFileUris();
  const uris = [...new Set([...recentLabels.keys(), ...openLabels.keys(), ...solutionUris])];
  const headings = new Map([
    [recentItems[0]?.uri, 'Recently opened files'],
    [uris.find((uri) => solutionUris.has(uri) && !recentLabels.has(uri)), 'Files in solution'],
  ]);

  return uris.map((uri) => {
    const { label, sublabel } = halvek.files.isLocalFilename(uri) ? describeFile(halvek, uri) : { label: recentLabels.get(uri) ?? uri };
    const heading = headings.get(uri);
    const badges: QuickJumpBadge[] | undefined = heading ? [{ type: 'text', text: heading }] : undefined;
    return {
      type: 'command',
      command: 'std.editor.focusOrOpenDocument',
      commandArgs: [uri],
      label: openLabels.get(uri) ?? label,
      sublabel,
      icon: halvek.fileExplorerView.findIconForFileType(uri) ?? undefined,
      badges,
    };
  });
}

/** By its name and its folder: within the solution as seen from there. */
function describeFile({ files, solution }: Halvek, uri: string): { label: string; sublabel: string } {
  const label = files.getFilename(uri);
  const directoryUri = uri.slice(0, -label.length - 1);
  const baseUri = solution.getSolution()?.baseUri;
  const isInSolution = baseUri !== undefined && solution.getFileUris().has(uri);
  return { label, sublabel: isInSolution ? getPathWithin(baseUri, directoryUri)! : files.getLocalFilenameForUri(directoryUri, true) };
}
