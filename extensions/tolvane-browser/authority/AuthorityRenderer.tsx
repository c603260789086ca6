import { useEffect, useState } from 'react';
import type { WebView } from '../../../contract/shell';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { interceptWebviewLinks } from '../../webview/shared/interceptWebviewLinks';
import { getAuthorityUrl } from './AuthorityDocumentModel';

export function AuthorityRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const [view, setView] = useState<(WebView & HTMLElement) | null>(null);
  const authorityUrl = getAuthorityUrl(editorDocument.uri);

  useEffect(() => void quarrow.editors.getEditorDocumentModel(editorDocument), [quarrow, editorDocument]); // it names the tab
  useEffect(() => {
    if (!view) return;
    return interceptWebviewLinks(view, (link) => quarrow.commands.executeCommand('webview.openInWebview', [link]));
  }, [quarrow, view]);

  // the address comes from an engine: only web pages have no rights here
  if (!/^https?:/i.test(authorityUrl)) return <div className="empty-editor">Invalid Authority URL</div>;
  return (
    <div className="webview">
      <web-view ref={setView} className="webview__page" src={authorityUrl} />
    </div>
  );
}
