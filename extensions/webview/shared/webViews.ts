import '../webview.css';
import type { WebView } from '../../../contract/shell';
import type { Halvek } from '../../../workbench/Halvek';

export type WebViewElement = WebView & HTMLElement;

interface OpenPage {
  webView: WebViewElement;
  /** Where it began; the user may have gone on since. */
  address: string;
}

/** By the URI of the document. A page lives as long as its tab, covered or not: it may hold what the user has not finished. */
const openPages = new Map<string, OpenPage>();

export const findWebView = (uri: string): WebViewElement | null => openPages.get(uri)?.webView ?? null;

export function closeWebView(uri: string): void {
  findWebView(uri)?.remove();
  openPages.delete(uri);
}

/** Shows the page inside the container until the answered function is called. With another address than before it loads that one. */
export function showWebView(halvek: Halvek, container: HTMLElement, uri: string, address: string): () => void {
  const known = openPages.get(uri);
  const webView = known?.webView ?? createWebView(halvek, uri);
  if (known?.address !== address) webView.setAttribute('src', address);
  openPages.set(uri, { webView, address });
  if (known) container.moveBefore(webView, null);
  else container.append(webView);
  return () => {
    if (findWebView(uri) !== webView) return;
    if (webView.contains(document.activeElement)) (document.activeElement as HTMLElement).blur(); // or keys would go to the covered page
    document.body.moveBefore(webView, null);
  };
}

function createWebView({ commands, editors }: Halvek, uri: string): WebViewElement {
  const webView = document.createElement('web-view') as WebViewElement;
  webView.className = 'webview__page';
  webView.addEventListener('linkOpened', (event) => {
    const { detail: address } = event as CustomEvent<string>;
    commands.executeCommand(address.startsWith('mailto:') ? 'std.editor.openUrlInBrowser' : 'webview.openInWebview', [address]);
  });
  // the empty tab would ask where to save the file again with each start
  webView.addEventListener('downloaded', () => void editors.closeEditorDocument(editors.getEditorDocumentByUri(uri)!));
  return webView;
}
