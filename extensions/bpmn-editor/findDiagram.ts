import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import type { BpmnDocumentModel } from './document/BpmnDocumentModel';
import { BPMN_DOCUMENT_TYPE } from './documentType';

/** The model of the document, or of the focused one; null for what is no diagram or was not shown yet. */
export function findDiagram({ editors }: Halvek, editorDocument?: EditorDocument | null): BpmnDocumentModel | null {
  const target = editorDocument ?? editors.getFocusedEditorDocument();
  if (target?.documentType !== BPMN_DOCUMENT_TYPE) return null;
  return editors.getEditorDocumentModelIfPresent(target) as BpmnDocumentModel | null;
}
