import { useEffect } from 'react';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { WebPage } from '../../webview/shared/WebPage';
import { getAuthorityUrl } from './AuthorityDocumentModel';

export function AuthorityRenderer(props: EditorRendererProps) {
  const { quarrow, editorDocument } = props;
  const address = getAuthorityUrl(editorDocument.uri);
  useEffect(() => void quarrow.editors.getEditorDocumentModel(editorDocument), [quarrow, editorDocument]); // it names the tab
  // the address comes from an engine: only web pages have no rights here
  return /^https?:/i.test(address) ? <WebPage {...props} address={address} /> : <div className="webview__hint">Invalid Authority URL</div>;
}
