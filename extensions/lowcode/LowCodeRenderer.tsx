/*
 * Shows the web page whose address is carried in the document's uri, and uses that address as the
 * label in both the editors and the recent list.
 */
import './lowcode.css';
import { useEffect } from 'react';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { WebPage } from '../webview/shared/WebPage';

export function LowCodeRenderer(props: EditorRendererProps) {
  const { quarrow, editorDocument } = props;
  const url = readEditorUrl(editorDocument.uri);
  useEffect(() => {
    const label = url || editorDocument.uri;
    quarrow.editors.updateEditorDocumentLabel(editorDocument, label);
    quarrow.recentlyOpened.updateRecentlyOpenedEditorDocumentLabel(editorDocument.uri, label);
  }, [quarrow, editorDocument, url]);
  return url ? <WebPage {...props} address={url} /> : <div className="webview__hint">No LowCode URL provided.</div>;
}

function readEditorUrl(uri: string): string {
  // The match keeps its leading "?" or "&", which URLSearchParams tolerates, and get decodes the
  // value. No match ends in an empty string.
  const [query] = /[?&]url=[^&#]*/.exec(uri) ?? [];
  return new URLSearchParams(query).get('url') ?? '';
}
