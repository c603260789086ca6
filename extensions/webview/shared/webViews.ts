import '../webview.css';
import { throttle } from 'es-toolkit';
import type { WebView } from '../../../contract/shell';
import type { Halvek } from '../../../workbench/Halvek';
import { interceptWebviewLinks } from './interceptWebviewLinks';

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
  const webView = known?.webView ?? createWebView(halvek);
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

/** Opens a link that a page has named, in a tab of its own. The page may name it without a click, so it has to be in front. */
export function openLink(halvek: Halvek, webView: HTMLElement, link: string): void {
  if (webView.parentElement !== document.body) openTab(halvek, link);
}

/** One a second: a page could fill the window with tabs otherwise. */
const openTab = throttle(({ commands }: Halvek, link: string) => void commands.executeCommand('webview.openInWebview', [link]), 1000);

function createWebView(halvek: Halvek): WebViewElement {
  const webView = document.createElement('web-view') as WebViewElement;
  webView.className = 'webview__page';
  interceptWebviewLinks(webView, (link) => openLink(halvek, webView, link));
  return webView;
}
