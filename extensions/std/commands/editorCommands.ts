/*
 * Defines the commands that act on editor documents: history, opening, splitting, saving, closing,
 * searching, undo and zoom. Each row pairs a run function with an optional check, and several run
 * functions rely on their check having passed, as they use the focused document without testing
 * for null. Rows that differ in one detail come from the small builders at the end, and what
 * depends on the document type is forwarded to a command named after that type. Rows also call
 * each other by command name, so a renamed key has to be changed there too.
 */
import { parseFragmentUri } from '../../../base/fragmentUris';
import { findDocumentText } from '../../../components/code-editor/findDocumentText';
import type { InlineSearchMediator } from '../../../components/frame/InlineSearchMediator';
import type { CommandTable } from '../../../workbench/commands/registerCommands';
import { commitFocusedInput } from '../../../workbench/editors/commitFocusedInput';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import { focusOrOpenDocument } from './focusOrOpenDocument';
import { forwardToDocumentType } from './forwardToDocumentType';
import { openUrlInBrowser } from './openUrlInBrowser';

type CommandRow = CommandTable[string];

export const editorCommands: CommandTable = {
  'std.editor.navigateToPreviousEditorDocumentInHistory': {
    enabled: ({ editors }) => editors.hasPreviousEditorDocument(),
    run: ({ editors }) => editors.navigateToPreviousEditorDocument(),
  },
  'std.editor.navigateToNextEditorDocumentInHistory': {
    enabled: ({ editors }) => editors.hasNextEditorDocument(),
    run: ({ editors }) => editors.navigateToNextEditorDocument(),
  },
  'std.editor.openDocument': {
    search: 'Editor: Open Document ...',
    run: (halvek) => halvek.showOpenFileDialogAndFocusOrOpenFileOrDirectory(),
  },
  'std.editor.openFolderAsSolution': {
    search: 'Editor: Open Directory as Solution...',
    run: (halvek) => halvek.showOpenDirectoryDialogAndOpenDirectoryAsSolution(),
  },
  'std.editor.reopenRecentlyClosedDocument': {
    search: true,
    enabled: ({ recentlyClosed }) => recentlyClosed.hasMostRecentByType('editor_document'),
    async run({ commands, editors, recentlyClosed }) {
      // Entries are taken off the list as they are looked at. With A closed last but open again
      // and B closed before it, A is dropped and B is opened. When all of them are open again the
      // list runs empty and nothing happens.
      let item = recentlyClosed.shiftMostRecentByType('editor_document');
      while (item && editors.getEditorDocumentByUri(item.uri)) item = recentlyClosed.shiftMostRecentByType('editor_document'); // open again
      if (!item) return;
      // Awaited, since the tab can be made permanent only once the document is open. If opening
      // fails, the line below is not reached.
      await commands.executeCommand('std.editor.focusOrOpenDocument', [item.uri, item.label]);
      commands.executeCommand('std.editor.persistTemporaryTabIfExists', [item.uri]); // the next one would take its place, and bring only it back
    },
  },
  'std.editor.clearRecentlyOpened': {
    search: true,
    enabled: ({ recentlyOpened }) => recentlyOpened.hasRecentlyOpenedSolutionsOrFiles(),
    run: ({ recentlyOpened }) => recentlyOpened.resetRecentlyOpenedSolutionsAndEditorDocumentItems(),
  },
  'std.editor.splitToTheRight': split('Editor: Split Focused Editor to the Right', 'splitEditorDocumentToTheRight'),
  'std.editor.splitToTheBottom': split('Editor: Split Focused Editor to the Bottom', 'splitEditorDocumentToTheBottom'),
  'std.editor.openUrlInBrowser': { run: openUrlInBrowser },
  'std.editor.focusOrOpenDocument': { run: focusOrOpenDocument },
  'std.editor.persistTemporaryTabIfExists': {
    run({ editors }, uri: string) {
      const editorDocument = editors.getEditorDocumentByUri(uri);
      // Does nothing for a uri that is not open or a tab that is already permanent, so callers
      // need not check first.
      if (editorDocument?.isTemporary) editors.persistEditorDocument(editorDocument);
    },
  },
  'std.editor.openDocumentToTheSide': {
    enabled: (_halvek, uri?: string) => Boolean(uri),
    run({ editors }, uri: string, label?: string) {
      // Without a focused editor there is nothing to split, so the document opens in the ordinary
      // way. The void turns the result into undefined.
      if (!editors.getFocusedEditorDocument()) return void editors.focusOrOpenEditorDocument(uri, label);
      editors.getDocumentTypeDefinitionByUri(uri); // fails before there is an editor that would stay empty
      editors.openEditorDocumentByUriInEditor(editors.splitFocusedEditorToTheRight(), uri, label);
    },
  },
  'std.editor.saveFocusedDocument': {
    search: true,
    enabled({ editors, files }) {
      // For a fragment this is the diagram around it, which is why the flag of the focused
      // document is asked separately below: either of the two having changes is enough.
      const editorDocument = findDocumentToSave(editors);
      if (editorDocument && files.isBufferProtocol(editorDocument.uri)) return true; // it has no file yet
      return editors.getFocusedEditorDocument()?.hasUnsavedChanges || editorDocument?.hasUnsavedChanges;
    },
    run({ editors }) {
      const editorDocument = findDocumentToSave(editors);
      // False tells the caller that there was nothing to save, as with a fragment whose diagram is
      // not open.
      return editorDocument ? editors.saveEditorDocument(editorDocument) : false;
    },
  },
  'std.editor.showAndFocusInlineSearch': {
    enabled({ editors, views }) {
      const focused = editors.getFocusedEditorDocument();
      // The order matters: getInlineSearchId reads the uri of the focused document and would throw
      // on null. A text editor brings its own search; other documents need a registered search
      // view.
      return focused && (findDocumentText(focused) !== null || views.isRegistered(getInlineSearchId(editors)));
    },
    run({ editors, views }) {
      const text = findDocumentText(editors.getFocusedEditorDocument()!);
      // Without a text editor the search view registered for this document's uri takes over. The
      // check has made sure that one of the two exists.
      if (!text) return views.getById<InlineSearchMediator>(getInlineSearchId(editors)).showAndFocus();
      text.focus();
      // Runs the find action of the text editor itself, after it was given the focus.
      text.trigger('menu', 'actions.find', null);
    },
  },
  'std.editor.closeInlineSearch': {
    enabled: hasFocusedDocument,
    run: ({ editors, views }) => views.getById<InlineSearchMediator>(getInlineSearchId(editors)).hide(),
  },
  'std.editor.showExportDialog': forwardToDocumentType('std.editor.showExportDialog', true),
  'std.editor.reexportFile': forwardToDocumentType('std.editor.reexportFile', true),
  'std.editor.saveFocusedDocumentAs': {
    search: true,
    enabled({ editors, files }) {
      const focused = editors.getFocusedEditorDocument();
      return focused !== null && files.canSave(focused.uri);
    },
    run: ({ editors }) => editors.saveEditorDocumentAs(editors.getFocusedEditorDocument()!),
  },
  'std.editor.saveUnsavedDocuments': {
    search: true,
    run({ editors }) {
      void editors.saveEditorDocumentsUntilUserCancels(editors.getOpenEditorDocuments());
    },
  },
  'std.editor.closeEditorDocument': {
    run({ editors }, { uri }: Pick<EditorDocument, 'uri'>) {
      // Null here means that the document is closed already, and the command then does nothing.
      const editorDocument = editors.getEditorDocumentByUri(uri); // callers may hold a copy, which does not know what is unsaved
      if (editorDocument) void editors.closeEditorDocument(editorDocument);
    },
  },
  'std.editor.closeOtherEditorDocuments': closeDocuments(({ uri }, editorDocument) => uri !== editorDocument?.uri),
  'std.editor.closeAllEditorDocuments': closeDocuments(() => true),
  'std.editor.closeSavedEditorDocuments': closeDocuments(({ hasUnsavedChanges }) => !hasUnsavedChanges),
  'std.editor.closeAllEditorDocumentsInTabGroup': {
    run: ({ editors }, editorDocuments: EditorDocument[]) => editors.closeEditorDocumentsUntilUserCancels(editorDocuments),
  },
  'std.editor.saveAllEditorDocumentsInTabGroup': {
    run: ({ editors }, editorDocuments: EditorDocument[]) =>
      editors.saveEditorDocumentsUntilUserCancels(editorDocuments.filter(({ hasUnsavedChanges }) => hasUnsavedChanges)),
  },
  'std.editor.closeFocusedDocumentOrWindow': {
    search: true,
    run({ commands, editors }) {
      const focused = editors.getFocusedEditorDocument();
      // Goes through the command, which looks the document up again by its uri. With no document
      // focused, the same key closes the window instead.
      if (focused) commands.executeCommand('std.editor.closeEditorDocument', [focused]);
      else commands.executeCommand('std.window.close');
    },
  },
  'std.editor.closeFocusedDocument': {
    search: true,
    run({ commands, editors }) {
      const focused = editors.getFocusedEditorDocument();
      if (focused) commands.executeCommand('std.editor.closeEditorDocument', [focused]);
    },
  },
  'std.editor.focusNextDocument': { search: true, run: ({ editors }) => editors.focusNextEditorDocument() },
  'std.editor.copyEditorDocumentFileName': copyOfFile(({ files }, uri) => files.getFilename(uri)),
  'std.editor.copyEditorDocumentFilePath': copyOfFile(({ files }, uri) => files.getLocalFilenameForUri(uri)),
  'std.editor.focusPrevDocument': { search: true, run: ({ editors }) => editors.focusPreviousEditorDocument() },
  'std.editor.undoInFocusedEditorDocument': changeHistory('Editor: Undo', 'canUndo', 'undo'),
  'std.editor.redoInFocusedEditorDocument': changeHistory('Editor: Redo', 'canRedo', 'redo'),
  'std.editor.zoomToActualSize': forwardToDocumentType('std.editor.zoomToActualSize', 'Editor: Zoom to actual size (100%)', true),
  'std.editor.zoomToViewport': forwardToDocumentType(
    'std.editor.zoomToViewport',
    ['Editor: Zoom to viewport', 'Editor: Fit document onto screen'],
    true,
  ),
  'std.editor.zoomToSelectedElement': forwardToDocumentType(
    'std.editor.zoomToSelectedElement',
    ['Editor: Zoom to element', 'Editor: Fit element onto screen'],
    true,
  ),
  'std.editor.gotoSymbolInDocument': {
    run({ commands, editors }, uri: string, symbolId: string) {
      // Opening comes first because the document type, which names the command to run, is read
      // from the opened document: for the type 'text' it is
      // 'std.editor.gotoSymbolInDocument.text'.
      const editorDocument = editors.focusOrOpenEditorDocument(uri);
      commands.executeCommand(`std.editor.gotoSymbolInDocument.${editorDocument.documentType}`, [editorDocument, symbolId]);
    },
  },
  'std.editor.gotoSymbolInDocumentAndCloseCurrentDialog': {
    run({ commands, dialog }, uri: string, symbolId: string) {
      dialog.close();
      return commands.executeCommand('std.editor.gotoSymbolInDocument', [uri, symbolId]);
    },
  },
  'std.editor.addFileExtensionIfMissing': {
    run({ commands }, { documentType }: EditorDocument, filename: string) {
      // A document type may register this hook to complete the name. Without one the filename
      // comes back as it was given.
      const hook = `std.editor.addFileExtensionIfMissing.${documentType}`;
      return commands.isRegistered(hook) ? commands.executeCommand(hook, [filename]) : filename;
    },
  },
};

/**
 * Needs a focused document and throws without one. The uri in the id gives each document a search
 * view of its own.
 */
const getInlineSearchId = (editors: Halvek['editors']) => `std/inline-search:${editors.getFocusedEditorDocument()!.uri}`;

function hasFocusedDocument({ editors }: Halvek): boolean {
  return editors.getFocusedEditorDocument() !== null;
}

/** Part of a diagram is saved with the diagram; null when that is not open. */
function findDocumentToSave(editors: Halvek['editors']): EditorDocument | null {
  const focused = editors.getFocusedEditorDocument();
  // Also covers the case of no focused document: the optional chaining yields undefined, and null
  // is returned.
  if (!focused?.uri.includes('fragment+bpmn')) return focused;
  return editors.getEditorDocumentByUri(parseFragmentUri(focused.uri).parentUri);
}

/**
 * Builds a row for one direction; the method name picks the call on editors. The target is the
 * given document, as from a tab's menu, or else the focused one. Of a given document only the uri
 * is used, to find the open one.
 */
function split(search: string, method: 'splitEditorDocumentToTheBottom' | 'splitEditorDocumentToTheRight'): CommandRow {
  const findTarget = (editors: Halvek['editors'], given?: Pick<EditorDocument, 'uri'> | null) =>
    given ? editors.getEditorDocumentByUri(given.uri) : editors.getFocusedEditorDocument();
  return {
    search,
    // The target may be null here and is passed on as it is. Run relies on this check when it
    // asserts that there is a target.
    enabled: ({ editors }, given?: EditorDocument) => editors.canSplitEditor(findTarget(editors, given)),
    run({ editors }, given?: EditorDocument) {
      editors[method](findTarget(editors, given)!);
    },
  };
}

/**
 * Builds a row that closes the open documents for which isClosed holds. The second argument is the
 * document the command was called with: with A, B and C open and B given, closing the others picks
 * A and C. The list is complete before the first one is closed, so closing can't disturb the
 * selection.
 */
function closeDocuments(isClosed: (open: EditorDocument, given?: EditorDocument | null) => boolean): CommandRow {
  return {
    run: ({ editors }, editorDocument?: EditorDocument | null) =>
      editors.closeEditorDocumentsUntilUserCancels(editors.getOpenEditorDocuments().filter((open) => isClosed(open, editorDocument))),
  };
}

function copyOfFile(getText: (halvek: Halvek, uri: string) => string): CommandRow {
  return {
    search: true,
    // Without a uri, or for one that is no local file, there is no name or path to copy.
    enabled: ({ files }, uri?: string) => uri !== undefined && files.isLocalFilename(uri),
    run: (halvek, uri: string) => navigator.clipboard.writeText(getText(halvek, uri)),
  };
}

/** A text has steps of its own. The check never makes a model: what was not shown yet has nothing to undo. */
function changeHistory(search: string, isPossible: 'canRedo' | 'canUndo', change: 'redo' | 'undo'): CommandRow {
  return {
    search,
    enabled({ editors }) {
      const focused = editors.getFocusedEditorDocument();
      // Asks the text's model first, then a document model that exists already. When there is
      // neither, the result is undefined and the command counts as disabled.
      return focused && (findDocumentText(focused)?.getModel() ?? editors.getEditorDocumentModelIfPresent(focused))?.[isPossible]();
    },
    async run({ editors }) {
      commitFocusedInput(); // what was typed last is the first to be taken back
      const focused = editors.getFocusedEditorDocument()!;
      // Unlike the check, this may have to wait for the model to be made. The focused document is
      // therefore read before the wait, so a change of focus meanwhile does not redirect the step.
      const model = findDocumentText(focused)?.getModel() ?? (await editors.getEditorDocumentModel(focused));
      // Asked again on the model at hand, as the commit above may have changed which steps there
      // are.
      if (model[isPossible]()) model[change]();
    },
  };
}
