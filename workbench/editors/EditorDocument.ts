import type { ComponentType } from 'react';
import type { Halvek } from '../Halvek';
import type { PaneProps } from '../panes/PaneProvider';
import type { EditorDocumentModelClass } from './EditorDocumentModel';

export type DocumentMetadata = Record<string, unknown>;

/** One open document. It is stored with the layout: every value in it is JSON. */
export interface EditorDocument {
  label: string;
  icon: string;
  hasUnsavedChanges: boolean;
  uri: string;
  documentType: string;
  rendererKey: string;
  modelKey: string | null;
  data: { original: unknown; current: unknown };
  metadata: DocumentMetadata;
  isTemporary: boolean;
  /** The storage slot that holds the data while they are unsaved. */
  dataSlot?: string;
}

export interface EditorRendererProps {
  quarrow: Halvek;
  editorDocument: EditorDocument;
}

/** What an extension registers for the documents that it shows. The first registered type whose pattern is found in a URI serves it. */
export type DocumentTypeDefinition = {
  uriMatch: RegExp;
  rendererKey: string;
  rendererConstructor: ComponentType<EditorRendererProps>;
  icon: string;
  canOpen?(uri: string): { documentCanBeOpened: boolean; error?: string };
  /** Whether a fragment can be shown while its document is closed. Otherwise that is opened with it. */
  isIndependent?(uri: string): boolean;
} & (
  | { modelKey: string; modelConstructor: EditorDocumentModelClass }
  | { modelKey?: null; modelConstructor?: EditorDocumentModelClass | null }
) &
  ({ inspectorKey: string; inspectorConstructor: ComponentType<PaneProps> } | { inspectorKey?: null; inspectorConstructor?: null });

export type RegisteredDocumentType = DocumentTypeDefinition & { documentType: string };

export interface EditorNode {
  type: 'editor';
  editorId: string;
  editorDocuments: EditorDocument[];
  activeEditorDocumentIndex: number;
}

interface EditorContainer {
  /** The shares of all children in percent, once the user has dragged them. They hold while the number of children is the same. */
  sizes?: number[];
}

/** Children side by side. */
export interface RowNode extends EditorContainer {
  type: 'row';
  columns: EditorLayoutNode[];
}

/** Children one above the other. */
export interface ColumnNode extends EditorContainer {
  type: 'column';
  rows: EditorLayoutNode[];
}

export type EditorLayoutNode = RowNode | ColumnNode | EditorNode;

export interface EditorAreaViewData {
  layout: RowNode;
  focusedEditorId: string | null;
  focusedEditorDocumentUri: string | null;
  editorTabsVisible: boolean;
}

export interface EditorAreaEvents {
  EVENT_EDITOR_AREA_LAYOUT_UPDATED: [];
  EVENT_EDITOR_AREA_FOCUS_UPDATED: [focused: EditorDocument | null, previous: EditorDocument | null];
  EVENT_EDITOR_AREA_DOCUMENT_CLOSED: [editorDocument: EditorDocument];
  EVENT_EDITOR_DOCUMENT_METADATA_UPDATED: [];
  /** Whoever remembers documents calls the function with each. */
  EVENT_EDITOR_DOCUMENT_URIS_CHANGED: [update: (item: { uri: string; label: string }) => void];
}

export interface EditorDocumentModelManagerEvents {
  EVENT_EDITOR_DOCUMENT_DATA_UPDATED: [editorDocument: EditorDocument];
  EVENT_EDITOR_DOCUMENT_METADATA_UPDATED: [editorDocument: EditorDocument, partialMetadata: DocumentMetadata];
  EVENT_EDITOR_DOCUMENT_URI_UPDATED: [previousUri: string, uri: string];
  EVENT_EDITOR_DOCUMENT_LABEL_UPDATED: [editorDocument: EditorDocument, label: string];
  EVENT_EDITOR_DOCUMENT_FRAGMENT_ID_UPDATED: [parentUri: string, previousId: string, id: string];
}

/** What everybody else listens to, on `halvek.editors`. */
export interface EditorEvents
  extends Omit<EditorAreaEvents, 'EVENT_EDITOR_DOCUMENT_METADATA_UPDATED' | 'EVENT_EDITOR_DOCUMENT_URIS_CHANGED'> {
  EVENT_EDITOR_DOCUMENT_DATA_UPDATED: [editorDocument: EditorDocument];
  EVENT_EDITOR_DOCUMENT_METADATA_UPDATED: [editorDocument: EditorDocument, partialMetadata: DocumentMetadata];
  EVENT_EDITOR_DOCUMENT_URI_UPDATED: [previousUri: string, uri: string];
  EVENT_EDITOR_DOCUMENT_TITLE_UPDATED: [editorDocument: EditorDocument];
}

/** A record for an error message, without the texts of the document. */
export function describeEditorDocument(editorDocument: EditorDocument, indent = 2): string {
  return JSON.stringify({ ...editorDocument, data: { original: null, current: null } }, null, indent);
}

/** True also for a document that was never shown and so has no model that could tell. */
export function hasUnsavedData({ data }: EditorDocument): boolean {
  return data.current !== data.original;
}
