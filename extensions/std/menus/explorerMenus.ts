/*
 * Builds the context menus for four kinds of entry: solution, project, directory and file. When
 * the module loads, each kind's function is wrapped in a builder that takes the clicked entry's
 * uri, binds the id prefix and appends the item for hidden files. The wrapped functions thus only
 * list what is special to their kind. They get the uri ready-made as `forEntry` and add it to
 * those items whose command needs the clicked entry.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import type { Halvek } from '../../../workbench/Halvek';
import type { MenuItem } from '../../../workbench/menus/MenuItem';
import type { TreeEntryMetadata } from '../../../workbench/tree/TreeEntry';
import { getFileManagerName } from '../commands/shellCommands';
import { command, commandsIn, divider } from './menuItems';
import type { MenuTable } from './registerMenus';

/** The menus of the explorer's entries. Commands without arguments act on its selection. */
export const explorerMenus: MenuTable = Object.fromEntries(
  Object.entries({
    solution: buildSolutionMenu,
    project: buildProjectMenu,
    directory: buildDirectoryMenu,
    file: buildFileMenu,
  }).map(([kind, build]) => {
    // The key of the table above becomes the end of the menu id and the prefix of its items:
    // `file` gives 'std/file-explorer/file', and its item 'rename' gets
    // 'std/file-explorer/file/rename'. Renaming a key changes all these ids.
    const menuId = `std/file-explorer/${kind}`;
    const buildMenu = (halvek: Halvek, { uri }: TreeEntryMetadata): MenuItem[] => {
      // Metadata may come without a uri, but the items below are built around one, so this has to
      // stand before `build`.
      assertNotNull(uri, 'uri');
      // Read at each opening, so the check mark follows the present state. With no solution open
      // the comparison gives false and the item is unchecked.
      const checked = halvek.solution.getSolution()?.showHiddenFiles === true;
      const item = commandsIn(menuId);
      return [
        ...build(item, { commandArgs: [uri] }, getFileManagerName(halvek.env)),
        divider,
        item('show-hidden-files', 'Show Hidden Files', 'std.solution.toggleHiddenFiles', { checked }),
      ];
    };
    return [menuId, buildMenu];
  }),
);

/** Adds an item to the menu that is built. */
type Item = typeof command;
/** Hands the clicked entry to a command. */
interface ForEntry {
  /**
   * A list of arguments, here just the uri. The items of one menu share this array, because
   * `command` copies only the reference, so it must not be changed in place.
   */
  commandArgs: unknown[];
}

/**
 * 'std.solution.addDirectory' is also behind 'New Directory ...' in the other three menus. Only
 * label and id differ, so a change to the command reaches all four.
 */
function buildSolutionMenu(item: Item, forEntry: ForEntry, fileManager: string): MenuItem[] {
  return [
    item('add-directory', 'Add Directory to Solution ...', 'std.solution.addDirectory'),
    divider,
    item('reveal-solution-in-file-manager', `Reveal Solution in ${fileManager}`, 'std.shell.showDocumentInFileManager', forEntry),
    item('open-in-terminal', 'Open in Terminal', 'std.shell.openTerminalInDirectory', forEntry),
  ];
}

function buildProjectMenu(item: Item, forEntry: ForEntry, fileManager: string): MenuItem[] {
  return [
    item('new-file', 'New File ...', 'std.solution.newFile'),
    item('new-directory', 'New Directory ...', 'std.solution.addDirectory'),
    item('reveal-project-in-file-manager', `Reveal Project in ${fileManager}`, 'std.shell.showDocumentInFileManager', forEntry),
    item('open-in-terminal', 'Open in Terminal', 'std.shell.openTerminalInDirectory', forEntry),
    divider,
    item('rename-project', 'Rename Project', 'std.internal.empty', forEntry),
    item('delete-project', 'Delete Project', 'std.internal.empty', forEntry),
  ];
}

function buildDirectoryMenu(item: Item, forEntry: ForEntry, fileManager: string): MenuItem[] {
  return [
    item('new-file', 'New File ...', 'std.solution.newFile'),
    item('new-directory', 'New Directory ...', 'std.solution.addDirectory'),
    item('reveal-directory-in-file-manager', `Reveal Directory in ${fileManager}`, 'std.shell.showDocumentInFileManager', forEntry),
    item('open-in-terminal', 'Open in Terminal', 'std.shell.openTerminalInDirectory', forEntry),
    divider,
    ...buildChangeItems(item),
  ];
}

/**
 * The copy items call `command` with a full id, because `item` would put 'std/file-explorer/file/'
 * before it. The first divider is written out since the shared `divider` has no id.
 */
function buildFileMenu(item: Item, forEntry: ForEntry, fileManager: string): MenuItem[] {
  return [
    item('open-to-the-side', 'Open to the Side', 'std.editor.openDocumentToTheSide', forEntry),
    item('reveal-file-in-file-manager', `Reveal File in ${fileManager}`, 'std.shell.showDocumentInFileManager', forEntry),
    item('open-in-text-editor', 'Open in Text Editor', 'std.shell.openDocumentInTextEditor', forEntry),
    { type: 'divider', id: 'std/file-explorer/file/divider-before-new-file-commands' },
    item('new-file', 'New File ...', 'std.solution.newFile'),
    item('new-directory', 'New Directory ...', 'std.solution.addDirectory'),
    divider,
    item('compare-to/external-file', 'Compare to ...', 'std.solution.compareTo', forEntry),
    divider,
    // their ids are those of the same items in the menu of a tab
    command('std/editor/editor-tab/copy-file-name', 'Copy File Name', 'std.editor.copyEditorDocumentFileName', forEntry),
    command('std/editor/editor-tab/copy-file-path', 'Copy File Path', 'std.editor.copyEditorDocumentFilePath', forEntry),
    divider,
    item('duplicate', 'Duplicate', 'std.solution.duplicateFile'),
    ...buildChangeItems(item),
  ];
}

/**
 * Shared by directories and files. The caller's `item` carries the prefix, so the same line yields
 * 'std/file-explorer/directory/delete' in one menu and 'std/file-explorer/file/delete' in the
 * other.
 */
function buildChangeItems(item: Item): MenuItem[] {
  return [
    item('rename', 'Rename', 'std.solution.renameFileOrDirectory'),
    item('move-to-directory', 'Move to Folder ...', 'std.solution.moveToDirectory'),
    item('delete', 'Delete', 'std.solution.deleteSelectedElementsInFileExplorer'),
  ];
}
