import { buildFragmentUri, findParentUri, parseFragmentUri } from '../../../base/fragmentUris';
import type { EditorMediator } from '../../../workbench/editors/EditorMediator';

/** The address of a tab that shows a text of a form field holds the field's id: renaming the field takes the tab along. */
export function moveFormFieldTabs(editors: EditorMediator, diagramUri: string, userTaskId: string, previousId: string, id: string): void {
  editors.changeUris((uri) => {
    if (findParentUri(uri) !== diagramUri) return uri;
    const { type, fragmentId, data } = parseFragmentUri(uri);
    if (fragmentId !== userTaskId || data.formFieldId !== previousId) return uri;
    return buildFragmentUri(type, diagramUri, fragmentId, { ...data, formFieldId: id });
  });
}
