import { parseFragmentUri } from '../../../../base/fragmentUris';
import type { EditorDocument } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';
import type { BpmnDocumentModel } from '../../document/BpmnDocumentModel';
import { BPMN_DOCUMENT_TYPE } from '../../documentType';
import { type FragmentType, fragmentTypes } from './fragmentTypes';

/** The tabs bear the names of their elements, also those that are not shown. */
export function nameFragmentTabs({ editors }: Halvek): void {
  const update = () => {
    for (const tab of editors.getOpenEditorDocuments()) {
      const label = getLabel(editors, tab);
      if (label !== tab.label) editors.updateEditorDocumentLabel(tab, label);
    }
  };
  editors.on('EVENT_EDITOR_AREA_LAYOUT_UPDATED', update); // a tab has just been opened, or its element has another id
  editors.on('EVENT_EDITOR_DOCUMENT_DATA_UPDATED', update);
}

/** Stands in front of the element's name. */
export function getHeading([, , title, , { isFormField } = {}]: FragmentType, formFieldId?: string): string {
  return isFormField ? `${title} (${formFieldId}) for` : title;
}

function getLabel(editors: Halvek['editors'], { documentType, label, uri }: EditorDocument): string {
  const type = fragmentTypes.find(([fragmentType]) => fragmentType === documentType);
  if (!type) return label;
  const { parentUri, fragmentId, data } = parseFragmentUri(uri);
  const diagram = editors.getEditorDocumentByUri(parentUri);
  if (diagram?.documentType !== BPMN_DOCUMENT_TYPE) return label;
  const element = (editors.getEditorDocumentModelIfPresent(diagram) as BpmnDocumentModel | null)?.elements.getById(fragmentId);
  return element ? `↳ ${getHeading(type, data.formFieldId)} ${element.name || fragmentId}` : label;
}
