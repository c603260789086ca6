/*
 * Adds a form field to the element selected in the diagram.
 */
import type { PaneProps } from '../../../../workbench/panes/PaneProvider';
import type { BpmnDocumentModel } from '../../document/BpmnDocumentModel';

export function AddFormFieldButton({ editorDocumentModel }: PaneProps) {
  const addFormField = () => {
    const model = editorDocumentModel as BpmnDocumentModel | null;
    // With no model yet, or no element returned here, the click does nothing.
    const element = model?.selection.getOnlyElementOrNull();
    if (element) model!.elements.addUserTaskFormField(element.id);
  };
  return (
    <button type="button" className="pane-header__icon" title="Add Form Field" onClick={addFormField}>
      <i className="far fa-plus" />
    </button>
  );
}
