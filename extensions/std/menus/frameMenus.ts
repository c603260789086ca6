/*
 * Maps menu ids to builders for editor tabs, the activity bar, the layout menu and text fields. A
 * builder receives the workbench object and whatever the opener passes, wraps the latter in
 * `commandArgs`, and returns the items. Check marks and visibility are worked out during that call
 * from settings or arguments, so they hold for one opening and must not be stored. The builders
 * share no state with each other.
 */
import type { BarItem } from '../../../workbench/bars/BarItem';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import { getFileManagerName } from '../commands/shellCommands';
import { commandsIn, divider } from './menuItems';
import type { MenuTable } from './registerMenus';
import { buildUpdateItems } from './updateItems';
import { toIdPart } from './viewMenu';

/** The menus of tabs, bars and text fields. */
export const frameMenus: MenuTable = {
  'std/editor/editor-tab'({ env }, editorDocument?: Pick<EditorDocument, 'uri'>) {
    const menuId = 'std/editor/editor-tab';
    const item = commandsIn(menuId);
    // Most tab commands take the document itself. The explorer gives
    // 'std.shell.showDocumentInFileManager' and 'std.shell.openDocumentInTextEditor' a uri
    // instead, so a change to either command has to consider both kinds of argument.
    const forDocument = { commandArgs: [editorDocument] };
    // The two copy commands take the uri, as they do from the explorer's file menu. Without a
    // document the argument is undefined, and building the menu still succeeds.
    const forUri = { commandArgs: [editorDocument?.uri] };
    return [
      item('close-editor-document', 'Close', 'std.editor.closeEditorDocument', forDocument),
      item('close-other-editor-documents', 'Close Others', 'std.editor.closeOtherEditorDocuments', forDocument),
      item('close-saved-editor-documents', 'Close Saved', 'std.editor.closeSavedEditorDocuments', forDocument),
      item('close-all-editor-documents', 'Close All', 'std.editor.closeAllEditorDocuments', forDocument),
      { type: 'divider', id: `${menuId}/divider-before-copy-file-uri-commands` },
      item('copy-file-name', 'Copy File Name', 'std.editor.copyEditorDocumentFileName', forUri),
      item('copy-file-path', 'Copy File Path', 'std.editor.copyEditorDocumentFilePath', forUri),
      { type: 'divider', id: `${menuId}/divider-before-file-manager-commands` },
      item(
        'show-document-in-file-manager',
        `Reveal File in ${getFileManagerName(env)}`,
        'std.shell.showDocumentInFileManager',
        forDocument,
      ),
      item('open-in-text-editor', 'Open in Text Editor', 'std.shell.openDocumentInTextEditor', forDocument),
      { type: 'divider', id: `${menuId}/divider-before-split-commands` },
      item('split-to-the-right', 'Split to the Right', 'std.editor.splitToTheRight', forDocument),
      item('split-to-the-bottom', 'Split to the Bottom', 'std.editor.splitToTheBottom', forDocument),
    ];
  },

  'std/editor/editor-tab-list-controls/more'(_halvek, editorDocuments: EditorDocument[]) {
    const item = commandsIn('std/editor/editor-tab-list-controls/more');
    // `commandArgs` is a list of arguments, so the extra brackets make the whole array one
    // argument. Without them each document would become an argument of its own.
    const forDocuments = { commandArgs: [editorDocuments] };
    return [
      item('search-tab', 'Search Tab', 'std.quickJump.show'),
      item('save-all', 'Save all Tabs', 'std.editor.saveAllEditorDocumentsInTabGroup', forDocuments),
      item('close-all', 'Close all Tabs', 'std.editor.closeAllEditorDocumentsInTabGroup', forDocuments),
    ];
  },

  'std/activity-bar/main'(_halvek, activities: BarItem[]) {
    const item = commandsIn('std/activity-bar/main');
    // An activity without `visible` counts as shown. Clicking asks for the opposite of the check
    // mark: an item with `visible` undefined is checked and passes `[id, false]`, a hidden one is
    // unchecked and passes `[id, true]`. The id part comes from the tooltip, while the command
    // gets the activity's real id.
    return [
      ...activities
        .filter(({ type }) => type !== 'divider')
        .map(({ id, tooltip = '', visible: checked = true }) =>
          item(toIdPart(tooltip), tooltip, 'std.workbench.setActivityBarItemVisibility', { commandArgs: [id, !checked], checked }),
        ),
      divider,
      item('hide', 'Hide Activity Bar', 'std.workbench.hideActivityBar'),
    ];
  },

  'std/activity-bar/settings'(halvek) {
    const menuId = 'std/activity-bar/settings';
    const item = commandsIn(menuId);
    // The strict comparison leaves the item unchecked when the setting is absent or holds
    // something other than true.
    const checked = halvek.settings.get('workbench.temporaryTabs') === true;
    // The update items bring their own divider and are an empty list outside the desktop client,
    // so no divider is left dangling at the end.
    return [
      item('choose-theme', 'Choose Theme', 'std.workbench.chooseTheme'),
      item('temporary-tabs', 'Temporary Tabs', 'std.workbench.toggleTemporaryTabs', { checked }),
      ...buildUpdateItems(halvek, menuId),
    ];
  },

  'menu-bar/layout'() {
    const item = commandsIn('menu-bar/layout');
    const icon = 'mdi mdi-view-split-vertical';
    return [
      item('toggle-property-panel', 'Toggle Property Panel', 'std.workbench.togglePropertyPanel', { icon }),
      item('toggle-sidebar', 'Toggle Sidebar', 'std.workbench.toggleSidebar', { icon: `${icon} mdi-flip-h` }),
      divider,
      item('toggle-panels', 'Toggle Both', 'std.workbench.togglePanels'),
    ];
  },

  /** A field that can't be written has no `setText`. */
  'std/component/input/text'(_halvek, input: HTMLInputElement | HTMLTextAreaElement, setText?: ((text: string) => void) | null) {
    const item = commandsIn('std/component/input/text');
    // Items that change the text need `setText`, so null or undefined makes them invisible. Copy
    // and Select All only read or select, get the input alone and stay available for a read-only
    // field.
    const forField = { commandArgs: [input, setText], visible: Boolean(setText) };
    return [
      item('cut', 'Cut', 'std.internal.cutToClipboard', forField),
      item('copy', 'Copy', 'std.internal.copyToClipboard', { commandArgs: [input] }),
      item('paste', 'Paste', 'std.internal.pasteFromClipboard', forField),
      item('clear', 'Clear', 'std.internal.clear', forField),
      item('select-all', 'Select All', 'std.internal.selectAll', { commandArgs: [input] }),
    ];
  },
};
