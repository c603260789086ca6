import type { Halvek } from '../../../../workbench/Halvek';
import type { PaneProvider } from '../../../../workbench/panes/PaneProvider';
import type { BpmnDocumentModel } from '../../document/BpmnDocumentModel';
import { BPMN_DOCUMENT_TYPE } from '../../documentType';
import type { BpmnElement } from '../../shared/elements/BpmnElement';
import type { BpmnElementKind } from '../../shared/elements/BpmnElementKind';

/** Asked of every pane whenever the group is drawn: reads no more than it needs. */
export type DisplayTest = Required<PaneProvider>['shouldBeDisplayed'];

/** Exactly one element is selected, of one of these kinds. */
export function forOne(
  kinds: BpmnElementKind | BpmnElementKind[],
  condition?: (element: BpmnElement, halvek: Halvek) => boolean,
): DisplayTest {
  const types: unknown[] = [kinds].flat();
  return (editorDocument, editorDocumentModel, halvek) => {
    if (editorDocument?.documentType !== BPMN_DOCUMENT_TYPE || !editorDocumentModel) return false;
    const { selection } = editorDocumentModel as BpmnDocumentModel;
    if (!types.includes(selection.getOnlyElementType())) return false;
    return !condition || condition(selection.getOnlyElementOrNull()!, halvek);
  };
}

/** So many elements are selected, of any kind. */
export function forSelection(
  isRight: (count: number) => boolean,
  condition: (model: BpmnDocumentModel) => boolean = () => true,
): DisplayTest {
  return (editorDocument, editorDocumentModel) => {
    if (editorDocument?.modelKey !== 'BpmnDocumentModel' || !editorDocumentModel) return false;
    const model = editorDocumentModel as BpmnDocumentModel;
    return isRight(model.selection.countElements()) && condition(model);
  };
}

export const forAny =
  (...tests: DisplayTest[]): DisplayTest =>
  (...args) =>
    tests.some((test) => test(...args));
