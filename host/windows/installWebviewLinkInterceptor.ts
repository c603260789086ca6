import type { DesktopShell } from '../shell/DesktopShell';

/** Runs in every frame of an embedded page, before the page's own scripts. */
const script = `addEventListener('click', (event) => {
  const link = event.composedPath().find((element) => element instanceof HTMLAnchorElement);
  if (!link?.href || (link.target !== '_blank' && !link.relList.contains('noopener'))) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  console.log('__WEBVIEW_OPEN_LINK__:' + link.href);
}, true)`;

/** An embedded page opens no windows: it writes the address of such a link to its console, and the view around it decides. */
export function installWebviewLinkInterceptor(shell: DesktopShell): void {
  shell.addWebViewScript(script);
}
