/*
 * Turns the recently opened lists into menu items, solutions first and then files.
 */
import type { Halvek } from '../../../workbench/Halvek';
import type { MenuItem } from '../../../workbench/menus/MenuItem';
import { command, divider } from './menuItems';

const solutionLimit = 7;
const fileLimit = 11;

/** The folders and files that were opened last, each kind with a divider behind it. */
export function buildRecentItems({ files, recentlyOpened }: Halvek): MenuItem[] {
  const build = (items: { uri: string }[], idPrefix: string, commandId: string): MenuItem[] => {
    // Ids count positions, not files: the first entry is always 0, whatever it points to.
    const entries = items.map(({ uri }, index) =>
      command(`${idPrefix}${index}`, files.getLocalFilenameForUri(uri, true), commandId, { commandArgs: [uri] }),
    );
    return entries.length > 0 ? [...entries, divider] : [];
  };
  // Filtering comes before the cut, so solutions from elsewhere use up none of the seven places.
  const solutions = recentlyOpened.getRecentlyOpenedSolutions().filter(({ uri }) => uri.startsWith('file:'));
  return [
    ...build(solutions.slice(0, solutionLimit), 'file/open-recent/open-recent-doc-item-as-directory-', 'std.solution.openDirectory'),
    ...build(
      recentlyOpened.getRecentlyOpenedFiles().slice(0, fileLimit),
      'file/open-recent/open-recent-doc-item-',
      'std.editor.focusOrOpenDocument',
    ),
  ];
}
