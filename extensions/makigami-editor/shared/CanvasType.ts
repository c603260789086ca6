import type { ComponentType } from 'react';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';

/** What every canvas file holds. */
export interface CanvasContent {
  version: number;
  /** When the file was last written to; none in a new document. */
  letzteAenderung?: string;
}

export interface CanvasProps<Content extends CanvasContent> extends EditorRendererProps {
  content: Content;
  edit(change: (content: Content) => Content): void;
}

/** What one canvas has of its own. */
export interface CanvasType<Content extends CanvasContent> {
  /** In messages. */
  name: string;
  documentType: string;
  fileEnding: string;
  icon: string;
  modelKey: string;
  rendererKey: string;
  getDefaultData(): Content;
  /** Gives a file what it lacks. Whatever else it holds stays, in its order. */
  readFile(file: Record<string, unknown>): Content;
  loadView(): Promise<ComponentType<CanvasProps<Content>>>;
}
