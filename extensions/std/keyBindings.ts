/*
 * Maps keys to command ids and registers them per client and operating system. Each set groups its
 * keys by a CSS selector, with `body` for those that belong to no particular part of the page.
 * `registerKeys` first registers what is the same on all systems, then goes through the systems
 * for the keys that differ, and also says what a modifier does when held during a click.
 */
import type { Halvek } from '../../workbench/Halvek';
import type { KeyBindingSet } from '../../workbench/key-bindings/KeybindingsManager';

type Bindings = KeyBindingSet['bindings'];

/**
 * These ids are plain strings, which the compiler doesn't compare with the registered commands.
 */
const everywhere: Bindings = {
  body: {
    'mod-1': 'std.editor.zoomToActualSize',
    'mod-2': 'std.editor.zoomToViewport',
    'mod-3': 'std.editor.zoomToSelectedElement',
    'mod-alt-p': 'std.workbench.focusPerformanceInspector',
    'mod-shift-b': 'std.workbench.toggleFocusMode',
    'mod-shift-e': 'std.workbench.focusExplorer',
    'mod-shift-f': 'std.workbench.focusSearch',
    'mod-shift-j': 'std.workbench.showSymbolsForWorkspace',
    'mod-shift-p': 'std.quickJump.showCommands',
    'mod-b': 'std.workbench.togglePanels',
    'mod-f': 'std.editor.showAndFocusInlineSearch',
    'mod-j': 'std.quickJump.show',
    'mod-n': 'bpmn.editor.newBpmnDocument',
    'mod-o': 'std.editor.openDocument',
    'mod-s': 'std.editor.saveFocusedDocument',
    'mod-w': 'std.editor.closeFocusedDocumentOrWindow',
    'mod-z': 'std.editor.undoInFocusedEditorDocument',
    'mod-y': 'std.editor.redoInFocusedEditorDocument',
    'mod-k mod-t': 'std.workbench.chooseTheme',
    'mod-shift-o': 'std.workbench.showSymbolsForFocusedEditorDocument',
    'mod-shift-s': 'std.editor.saveFocusedDocumentAs',
    'mod-shift-t': 'std.editor.reopenRecentlyClosedDocument',
    'mod-alt-s': 'std.editor.saveUnsavedDocuments',
    'mod-r': 'std.window.reload',
  },
  '.kbm-treeview': {
    up: 'std.treeview.selectPrevious',
    down: 'std.treeview.selectNext',
    left: 'std.treeview.collapseSelected',
    right: 'std.treeview.expandSelected',
  },
  '.kbm-dialog': { esc: 'std.dialog.close' },
  '.kbm-editor-inline-search': { esc: 'std.editor.closeInlineSearch' },
};

/** They work while the focus is in the input of the list. */
const quickJump: Bindings = {
  '.kbm-quick-jump': {
    up: 'std.quickJump.selectPrevious',
    down: 'std.quickJump.selectNext',
    enter: 'std.quickJump.openSelected',
    esc: 'std.quickJump.hide',
  },
};

/**
 * Named once because the systems put different keys on the same two commands: backspace deletes on
 * macOS and Linux, but has no binding for the solution's tree on Windows.
 */
const deleteEntries = 'std.solution.deleteSelectedElementsInFileExplorer';
const renameEntry = 'std.solution.renameFileOrDirectory';
/** Not for other trees: the files are out of sight there. */
const solutionKeys: Record<string, Bindings> = {
  macos: { '.solution-tree': { backspace: deleteEntries, enter: renameEntry } },
  windows: { '.solution-tree': { delete: deleteEntries, f2: renameEntry } },
  linux: { '.solution-tree': { delete: deleteEntries, backspace: deleteEntries, f2: renameEntry } },
};

/**
 * A browser uses many of these combinations for its own tabs and windows, so they are registered
 * for the desktop client only.
 */
const desktopKeysOfWindowsAndLinux: Bindings = {
  body: {
    'ctrl-tab': 'std.editor.focusNextDocument',
    'ctrl-shift-tab': 'std.editor.focusPrevDocument',
    'ctrl-shift-n': 'std.window.new',
    'alt-f4': 'std.window.quit',
    'ctrl-f4': 'std.editor.closeFocusedDocument',
  },
};
/**
 * Windows and Linux share one object, so a change to it applies to both.
 */
const desktopKeys: Record<string, Bindings> = {
  macos: {
    body: {
      'cmd-alt-right': 'std.editor.focusNextDocument',
      'cmd-alt-left': 'std.editor.focusPrevDocument',
      'cmd-shift-n': 'std.window.new',
      'cmd-q': 'std.window.quit',
    },
  },
  windows: desktopKeysOfWindowsAndLinux,
  linux: desktopKeysOfWindowsAndLinux,
};

/**
 * Each name must be a key of `solutionKeys` and of `desktopKeys`. The `!` in the loop silences the
 * compiler, so a name without an entry would register undefined bindings.
 */
const systems = ['macos', 'windows', 'linux'];

export function registerKeys({ clickModifierKeys, keybindings }: Halvek): void {
  // The only set that turns `ignoreForFormInput` off: its keys are pressed in a text input, where
  // the arrows and enter would otherwise be left to the input.
  keybindings.registerKeyBindings({ client: '*', os: '*', ignoreForFormInput: false, bindings: quickJump });
  keybindings.registerKeyBindings({ client: '*', os: '*', bindings: everywhere });
  for (const os of systems) {
    keybindings.registerKeyBindings({ client: '*', os, bindings: solutionKeys[os]! });
    keybindings.registerKeyBindings({ client: 'electron', os, bindings: desktopKeys[os]! });
    // The computed key picks the modifier of the system: "linux" gives `ctrl` and `shift`, "macos"
    // gives `cmd` and `shift`. On a Mac, ctrl with a click opens the context menu and so isn't
    // free for selecting.
    clickModifierKeys.registerModifierKeys({
      client: '*',
      os,
      modifiers: {
        '.kbm-treeview': { [os === 'macos' ? 'cmd' : 'ctrl']: 'selectMultipleItemsIndividually', shift: 'selectMultipleItemsByRange' },
      },
    });
  }
  // Registered for macOS alone and therefore outside the loop.
  clickModifierKeys.registerModifierKeys({
    client: '*',
    os: 'macos',
    modifiers: { '.kbm-quick-jump': { cmd: 'open-in-new-window', alt: 'open-in-new-split-editor' } },
  });
}
