/*
 * Opens the viewer for one process instance, addressed by a URI made of the document type, the
 * engine and the instance.
 */
import type { EditorDocument } from '../../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../../workbench/Halvek';

const documentType = 'ProcessInstanceViewerEditorDocument';

/** Null when it can't be opened: the reason was shown. */
export function openInDebugger({ editors, notifications }: Halvek, engineUrl: string, processInstanceId: string): EditorDocument | null {
  if (!editors.hasDocumentTypeDefinitionForUri(documentType)) {
    notifications.open({ type: 'error', content: 'No document type capable of displaying Process Instances is registered.' });
    return null;
  }
  // The engine's URL is encoded because its own colons, slashes or ampersands would otherwise mix
  // with the parameters of this URI.
  const uri = `${documentType}?engineUrl=${encodeURIComponent(engineUrl)}&processInstanceId=${processInstanceId}`;
  const editorDocument = editors.focusOrOpenEditorDocument(uri);
  // A document with another URI isn't the requested one, so the caller gets null.
  return editorDocument.uri === uri ? editorDocument : null;
}
