/*
 * Fills the quick jump list with recently opened solutions, then documents, each entry carrying
 * the command that reopens it and its URI.
 */
import type { Halvek } from '../../../workbench/Halvek';
import type { QuickJumpEntry } from '../../../workbench/views/QuickJumpView';

export function showRecentlyOpened({ files, quickJump, recentlyOpened }: Halvek): void {
  // Solutions with other URI schemes are left out; documents are not filtered.
  const solutions = recentlyOpened.getRecentlyOpenedSolutions().filter(({ uri }) => uri.startsWith('file:'));
  const solutionEntries = solutions.map(
    ({ uri }): QuickJumpEntry => ({
      type: 'command',
      label: files.getFilename(uri),
      sublabel: files.getLocalFilenameForUri(uri, true),
      command: 'std.solution.openDirectory',
      commandArgs: [uri],
    }),
  );
  const fileEntries = recentlyOpened.getRecentlyOpenedFiles().map(({ uri }): QuickJumpEntry => {
    const label = files.getFilename(uri);
    // Cuts off the file name and the separator before it: '/docs/a.bpmn' with the label 'a.bpmn'
    // loses 7 characters and becomes '/docs'.
    const directory = files.getLocalFilenameForUri(uri, true).slice(0, -label.length - 1);
    return { type: 'command', label, sublabel: directory, command: 'std.editor.focusOrOpenDocument', commandArgs: [uri] };
  });
  quickJump.show({
    prompt: 'Select to open ...',
    entries: [...addHeading('Recent Solutions', solutionEntries), ...addHeading('Recent Documents', fileEntries)],
  });
}

function addHeading(text: string, entries: QuickJumpEntry[]): QuickJumpEntry[] {
  // The heading is a badge on the first entry, so an empty list gets none. That entry is copied,
  // not changed.
  return entries.map((entry, index) => (index === 0 ? { ...entry, badges: [{ type: 'text', text }] } : entry));
}
