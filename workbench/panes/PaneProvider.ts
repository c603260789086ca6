import type { ComponentType, ReactNode } from 'react';
import type { EditorDocument } from '../editors/EditorDocument';
import type { EditorDocumentModel } from '../editors/EditorDocumentModel';
import type { Halvek } from '../Halvek';

export type PaneAreaId = 'left' | 'right' | 'bottom';

/** A place in a pane area; what is drawn there comes from its provider. */
export interface PaneObject {
  id: string;
  providerId: string;
  /** Only the header is shown. */
  collapsed: boolean;
}

export interface PaneGroup {
  groupId: string;
  /** One group of an area is shown at a time. */
  visible: boolean;
  panes: PaneObject[];
  activePaneIndex: number;
}

export interface PaneArea {
  visible: boolean;
  sizeInPixels: number;
  paneGroups: PaneGroup[];
}

export type PaneAreas = Record<PaneAreaId, PaneArea>;

export interface PaneProps {
  quarrow: Halvek;
  paneId: string;
  collapsed: boolean;
  /** The focused document. */
  editorDocument: EditorDocument | null;
  /** Null until somebody needed it. */
  editorDocumentModel: EditorDocumentModel | null;
  /** Wraps the element by which the pane is dragged to another place. */
  connectDragSource(element: ReactNode): ReactNode;
  /** What the component `PaneTabOptions` passed last, such as a filter text. */
  dataFromPaneTabOptions: unknown;
  onChangeDataFromPaneTabOptions(data: unknown): void;
}

type DocumentArguments = [editorDocument: EditorDocument | null, editorDocumentModel: EditorDocumentModel | null, halvek: Halvek];

export interface PaneProvider {
  getPaneTitle(...args: DocumentArguments): string;
  /** Header and content. */
  Pane: ComponentType<PaneProps>;
  PaneContent: ComponentType<PaneProps>;
  /** Drawn beside the pane's tab. */
  PaneTabOptions?: ComponentType<PaneProps>;
  classNames?: string;
  /** Without it the pane is always shown. */
  shouldBeDisplayed?(...args: DocumentArguments): boolean;
}

/** The module that exports a provider. */
export interface PaneProviderModule {
  paneProvider: PaneProvider;
}
