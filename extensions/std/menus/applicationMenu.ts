/*
 * Builds the menu of the application as a tree of items, from the File menu to Help. Menus that
 * depend on the focused document, the environment or the last export are put together at each
 * call, while Edit and Go are constants. Parts that exist only on some clients return an array,
 * which is spread into the list, so that an empty one leaves no gap. Entries name their command by
 * id and don't run anything while the menu is built.
 */
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { MenuItem } from '../../../workbench/menus/MenuItem';
import { findLastExport } from '../shared/lastExports';
import { buildHelpMenu } from './helpMenu';
import { command, divider, role, submenu } from './menuItems';
import { buildRecentItems } from './recentItems';
import { buildViewMenu } from './viewMenu';

/** Other extensions insert their entries beside the ids of these. */
export async function buildApplicationMenu(halvek: Halvek): Promise<MenuItem[]> {
  // Read once, before anything is awaited, so that the File and View menus are built for the same
  // document.
  const focused = halvek.editors.getFocusedEditorDocument();
  return [
    ...buildMacMenu(halvek),
    submenu('file', 'File', buildFileMenu(halvek, focused)),
    submenu('edit', 'Edit', editMenu),
    submenu('view', 'View', buildViewMenu(halvek, focused)),
    submenu('go', 'Go', goMenu),
    ...(await buildWindowMenu(halvek)),
    submenu('help', 'Help', buildHelpMenu(halvek)),
  ];
}

function buildMacMenu({ env }: Halvek): MenuItem[] {
  // Both must hold: a browser on a Mac has no application menu to fill, and other systems have no
  // such menu.
  if (!env.isMac || !env.isElectron) return [];
  const product = env.productNameWithReleaseChannel;
  return [
    submenu('app', product, [
      role('app/services', 'services'),
      divider,
      role('app/hide', 'hide', `Hide ${product}`),
      role('app/hide-others', 'hideothers'),
      role('app/unhide', 'unhide'),
      divider,
      command('app/quit', `Close ${product}`, 'std.window.quit'),
    ]),
  ];
}

/**
 * Some commands can be disabled for two reasons, so the text depends on the focus: Save File
 * speaks of missing changes when a document is focused, and of a missing document otherwise.
 */
function buildFileMenu(halvek: Halvek, focused: EditorDocument | null): MenuItem[] {
  // The entries that close several tabs get the document that was focused when the menu was built.
  // Without one the argument is null, and the array still has one element.
  const commandArgs = [focused];
  return [
    command('file/new-file', 'New File', 'std.solution.newFile', { disabledReason: 'Open a solution first: the file is created in it.' }),
    command('file/new-window', 'New Window ...', 'std.window.new', { visible: halvek.env.isElectron }),
    divider,
    command('file/open-document', 'Open File ...', 'std.editor.openDocument'),
    command('file/open-solution', 'Open Solution ...', 'std.editor.openFolderAsSolution'),
    submenu('file/open-recent', 'Open Recent', [
      command('file/open-recent/reopen-closed-document', 'Reopen Closed Document', 'std.editor.reopenRecentlyClosedDocument', {
        disabledReason: 'No document was closed in this window.',
      }),
      divider,
      ...buildRecentItems(halvek),
      command('file/open-recent/more', 'More ...', 'std.workbench.showRecentlyOpened'),
      divider,
      command('file/open-recent/clear-recently-opened', 'Clear Recently Opened', 'std.editor.clearRecentlyOpened'),
    ]),
    divider,
    command('file/save-file', 'Save File', 'std.editor.saveFocusedDocument', {
      disabledReason: focused ? 'This document has no unsaved changes.' : noDocument,
    }),
    command('file/save-file-as', 'Save File as ...', 'std.editor.saveFocusedDocumentAs', { disabledReason: noDocument }),
    command('file/save-all', 'Save All', 'std.editor.saveUnsavedDocuments'),
    command('file/export-file-as', 'Export File as ...', 'std.editor.showExportDialog'),
    command('file/re-export-file-as', getReexportLabel(halvek), 'std.editor.reexportFile', {
      disabledReason: focused ? 'This document was not exported yet.' : noDocument,
    }),
    divider,
    command('file/close-tab', 'Close Tab', 'std.editor.closeFocusedDocument'),
    command('file/close-other-tabs', 'Close Other Tabs', 'std.editor.closeOtherEditorDocuments', { commandArgs }),
    command('file/close-saved-tabs', 'Close Saved Tabs', 'std.editor.closeSavedEditorDocuments', { commandArgs }),
    command('file/close-all-tabs', 'Close All Tabs', 'std.editor.closeAllEditorDocuments', { commandArgs }),
  ];
}

/**
 * It may stand below the function that uses it, because it is read only when a menu is built,
 * after the module has loaded.
 */
const noDocument = 'No document is open.';

/**
 * The target is named only if there is a last export and the command can run now, so a disabled
 * entry doesn't promise a file. If the filename is order.svg, the label reads "Re-Export to
 * 'order.svg'".
 */
function getReexportLabel(halvek: Halvek): string {
  const lastExport = findLastExport(halvek);
  if (!lastExport || !halvek.commands.isCommandEnabled('std.editor.reexportFile')) return 'Re-Export file';
  return `Re-Export to '${halvek.files.getFilename(lastExport.targetFileUri)}'`;
}

/**
 * A constant, since nothing in it depends on the state of the workbench. The clipboard entries and
 * Select All carry a role instead of a command id, so no command of the workbench is named for
 * them.
 */
const editMenu: MenuItem[] = [
  command('edit/undo', 'Undo', 'std.editor.undoInFocusedEditorDocument', { disabledReason: 'There is nothing to undo.' }),
  command('edit/redo', 'Redo', 'std.editor.redoInFocusedEditorDocument', { disabledReason: 'There is nothing to redo.' }),
  divider,
  role('edit/cut', 'cut'),
  role('edit/copy', 'copy'),
  role('edit/paste', 'paste'),
  divider,
  role('edit/select-all', 'selectall'),
  divider,
  command('edit/show-and-focus-inline-search', 'Find', 'std.editor.showAndFocusInlineSearch'),
  command('edit/focus-search', 'Find in Files', 'std.workbench.focusSearch'),
];

/**
 * Back and Forward follow the order in which documents were looked at, Next and Previous Editor go
 * through the open ones. The reasons are fixed texts, as each of the two commands has just one.
 */
const goMenu: MenuItem[] = [
  command('go/history-back', 'Back', 'std.editor.navigateToPreviousEditorDocumentInHistory', {
    disabledReason: 'This is the first document that you have looked at.',
  }),
  command('go/history-forward', 'Forward', 'std.editor.navigateToNextEditorDocumentInHistory', {
    disabledReason: 'This is the last document that you have looked at.',
  }),
  divider,
  command('go/editor-next', 'Next Editor', 'std.editor.focusNextDocument'),
  command('go/editor-previous', 'Previous Editor', 'std.editor.focusPrevDocument'),
  divider,
  command('go/goto-file-in-workspace', 'Go to File in Workspace ...', 'std.quickJump.show'),
  command('go/goto-symbol-in-workspace', 'Go to Symbol in Workspace ...', 'std.workbench.showSymbolsForWorkspace'),
  command('go/goto-symbol-in-editor-document', 'Go to Symbol in Editor ...', 'std.workbench.showSymbolsForFocusedEditorDocument'),
];

/**
 * The shape expected from the command. The type argument of `executeCommand` only states it to the
 * compiler; nothing checks the answer at run time.
 */
interface WindowInfo {
  id: string;
  title: string;
  isCurrentWindow: boolean;
}

/** Only a client that has several windows can tell them. */
async function buildWindowMenu({ commands }: Halvek): Promise<MenuItem[]> {
  // The empty array leaves the whole Window menu out, and the command is then not called.
  if (!commands.isRegistered('std.window.getWindowInfos')) return [];
  // The one step that has to wait, and the reason why the menu as a whole is a promise. If the
  // command rejects, so does the building of the menu.
  const windows = await commands.executeCommand<Promise<WindowInfo[]>>('std.window.getWindowInfos');
  // An entry's own id comes from its position, the argument from the window: the second window
  // gets "window/focus-window-by-id-1", but is focused by its real id. The positions are therefore
  // only as stable as the order of the answer, and the current window is the one with the check
  // mark.
  return [
    submenu('window', 'Window', [
      role('window/minimize', 'minimize'),
      role('window/zoom', 'zoom'),
      divider,
      command('window/switch-choose', 'Switch Window ...', 'std.window.switchChoose'),
      divider,
      ...windows.map(({ id, title, isCurrentWindow: checked }, index) =>
        command(`window/focus-window-by-id-${index}`, title, 'std.window.focusWindowById', { commandArgs: [id], checked }),
      ),
    ]),
  ];
}
