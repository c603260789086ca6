import type { WebView } from '../../../contract/shell';

/** Reports the links of an embedded page that would open another window. The page writes them to its console behind the prefix. */
export function interceptWebviewLinks(
  webview: WebView & EventTarget,
  openLink: (address: string) => void,
  prefix = '__WEBVIEW_OPEN_LINK__',
): () => void {
  const onLogged = (event: Event) => {
    const { detail: text } = event as CustomEvent<string>;
    if (text.startsWith(`${prefix}:`)) openLink(text.slice(prefix.length + 1));
  };
  webview.addEventListener('logged', onLogged);
  return () => webview.removeEventListener('logged', onLogged);
}
