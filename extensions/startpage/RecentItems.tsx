/*
 * Lists recently opened documents, folders and files on the start page, or a hint with two
 * commands when there are none. The three sources are brought into one shape, RecentItem, which
 * carries the command that opens it, so the drawing code need not tell them apart.
 */
import { useEvent } from '../../components/useEvent';
import type { Halvek } from '../../workbench/Halvek';
import { CommandLink } from './CommandLink';

interface RecentItem {
  uri: string;
  icon: string;
  label: string;
  /** Where it lies. */
  path?: string;
  /**
   * Run with commandArgs on a click; folders use another command than documents and files.
   */
  command: string;
  commandArgs: unknown[];
}

export function RecentItems({ quarrow }: { quarrow: Halvek }) {
  // The lists are read afresh in each render, so this subscription is what makes the page follow
  // later changes.
  useEvent(quarrow.recentlyOpened, 'EVENT_RECENTLY_OPENED_CHANGED');
  // Drops empty groups, so no title stands without items; if none is left, the hint is shown.
  const lists = listRecentItems(quarrow).filter(([, items]) => items.length > 0);
  if (lists.length === 0) {
    return (
      <p>
        After opening{' '}
        <CommandLink quarrow={quarrow} command="std.editor.openDocument">
          files
        </CommandLink>{' '}
        or{' '}
        <CommandLink quarrow={quarrow} command="std.editor.openFolderAsSolution">
          directories
        </CommandLink>
        , the most recent ones will show up here.
      </p>
    );
  }
  return lists.map(([title, items]) => (
    <section key={title}>
      <h3>{title}</h3>
      <ul>
        {items.map(({ uri, icon, label, path, command, commandArgs }) => (
          <li key={uri} title={path || label}>
            <CommandLink quarrow={quarrow} icon={icon} command={command} commandArgs={commandArgs}>
              {label}
            </CommandLink>{' '}
            {path && <span className="text-muted">{path}</span>}
          </li>
        ))}
      </ul>
    </section>
  ));
}

function listRecentItems({ fileExplorerView, files, recentlyOpened }: Halvek): [title: string, items: RecentItem[]][] {
  // An empty icon counts as missing too and is replaced by the one for the file type.
  const getIcon = (uri: string, icon?: string) => icon || fileExplorerView.getIconForFileType(uri);
  const openDocument = (uri: string, label: string) => ({ command: 'std.editor.focusOrOpenDocument', commandArgs: [uri, label] });
  // The start page itself is left out. Documents carry no path, so their tooltip falls back to the
  // label.
  const documents = recentlyOpened
    .getRecentlyOpenedEditorDocumentItems()
    .filter(({ uri }) => uri !== 'about:start' && !uri.startsWith('ProcessInstanceViewerTaskViewEditorDocument'))
    .map(({ uri, label, icon }) => ({ uri, label, icon: getIcon(uri, icon), ...openDocument(uri, label) }));
  const folders = recentlyOpened
    .getRecentlyOpenedSolutions()
    .filter(({ uri }) => uri.startsWith('file:'))
    .map(({ uri }) => ({
      uri,
      icon: 'fad fa-folder treeview__icon--fa-folder',
      label: files.getFilename(uri),
      path: files.getLocalFilenameForUri(uri, true),
      command: 'std.solution.openDirectory',
      commandArgs: [uri],
    }));
  // The path is that of the containing directory, since the label already gives the file name:
  // b.txt in folder a shows b.txt with the path of a.
  const recentFiles = recentlyOpened.getRecentlyOpenedFiles().map(({ uri, label, icon }) => ({
    uri,
    icon: getIcon(uri, icon),
    label: files.getFilename(uri),
    path: files.getLocalFilenameForUri(files.getUriForFilename(files.getContainingDirectory(uri)), true),
    ...openDocument(uri, label),
  }));
  // Cuts after the filters, so entries left out take no place: of seven documents with two
  // filtered out, five remain. It takes the front of the list and thus relies on the newest coming
  // first.
  const newest = (items: RecentItem[]) => items.slice(0, 5);
  return [
    ['Documents', newest(documents)],
    ['Folders', newest(folders)],
    ['Files', newest(recentFiles)],
  ];
}
