import type { EditorMediator } from '../../workbench/editors/EditorMediator';

/** Where a tab stands, and what its drag carries. */
export interface TabPlace {
  editorId: string;
  index: number;
}

type DraggedTab = TabPlace & { type: 'editor-tab' } & Record<string | symbol, unknown>;

export const isDraggedTab = (data: Record<string | symbol, unknown>): data is DraggedTab => data.type === 'editor-tab';

/** Puts a tab before the one that stands at the index, and shows its document. */
export function moveTab(editors: EditorMediator, { editorId, index }: TabPlace, toEditorId: string, toIndex: number): void {
  const editorDocument = editors.getEditorById(editorId)!.editorDocuments[index]!;
  // the service counts the places after the tab was taken out
  const destination = editorId === toEditorId && index < toIndex ? toIndex - 1 : toIndex;
  editors.moveAndActivateEditorDocumentByEditorIdAndIndex(editorId, index, toEditorId, destination);
  editors.focusOrOpenEditorDocument(editorDocument);
}

export type DropZone = 'bottom' | 'right' | 'whole';

/** Puts a tab into the editor, or into a new one beside or below it. */
export function moveTabToZone(editors: EditorMediator, tab: TabPlace, editorId: string, zone: DropZone): void {
  const editorDocument = editors.getEditorById(tab.editorId)!.editorDocuments[tab.index]!;
  if (tab.editorId !== editorId) moveTab(editors, tab, editorId, editors.getEditorById(editorId)!.editorDocuments.length);
  if (zone === 'right') editors.splitEditorDocumentToTheRight(editorDocument);
  if (zone === 'bottom') editors.splitEditorDocumentToTheBottom(editorDocument);
  editors.focusOrOpenEditorDocument(editorDocument);
}
