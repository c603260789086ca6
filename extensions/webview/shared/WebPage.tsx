import { useCallback } from 'react';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import { showWebView } from './webViews';

/** The page of a document, at an address of the web. It goes on where it was when its tab comes back. */
export function WebPage({ quarrow, editorDocument: { uri }, address }: EditorRendererProps & { address: string }) {
  const show = useCallback((container: HTMLElement | null) => showWebView(quarrow, container!, uri, address), [quarrow, uri, address]);
  return <div ref={show} className="webview" />;
}
