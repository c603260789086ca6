import { buildFragmentUri, isFragmentUri, parseFragmentUri } from '../../../base/fragmentUris';
import type { EditorMediator } from '../../../workbench/editors/EditorMediator';

/** The address of a tab that shows a text of a form field holds the field's id: renaming the field takes the tab along. */
export function moveFormFieldTabs(editors: EditorMediator, diagramUri: string, userTaskId: string, previousId: string, id: string): void {
  for (const { uri } of editors.getOpenEditorDocuments().filter((tab) => isFragmentUri(tab.uri))) {
    const { type, parentUri, fragmentId, data } = parseFragmentUri(uri);
    if (parentUri === diagramUri && fragmentId === userTaskId && data.formFieldId === previousId)
      editors.moveEditorDocument(uri, buildFragmentUri(type, parentUri, fragmentId, { ...data, formFieldId: id }));
  }
}
