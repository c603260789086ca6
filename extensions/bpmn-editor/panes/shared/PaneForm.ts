import type { ComponentType } from 'react';
import type { EditorDocument } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import type { BpmnDocumentModel } from '../../document/BpmnDocumentModel';
import type { BpmnElement } from '../../shared/elements/BpmnElement';

export interface PaneFormProps {
  quarrow: Halvek;
  editorDocument: EditorDocument;
  model: BpmnDocumentModel;
  /** The selected element, read for this draw. Null only in the panes for the whole diagram or for several elements, which don't ask. */
  element: BpmnElement;
  paneTitle: string;
  /** Of the pane's help text. */
  helpId: string;
}

/** The content of a pane. It is made anew for another element, not when the element gets another name or id. */
export type PaneForm = ComponentType<PaneFormProps>;

/** By the last part of the pane's id. */
export type PaneForms = Record<string, PaneForm>;
