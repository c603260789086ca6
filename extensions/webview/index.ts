/*
 * Registers web pages as a document type, recognised by a URI that is `webview+` followed by the
 * address, and a command that opens one. The page's element outlives its renderer, so it is
 * removed when the document closes.
 */
import type { Halvek } from '../../workbench/Halvek';
import { closeWebView } from './shared/webViews';
import { WebviewRenderer } from './WebviewRenderer';

export function onLoad({ commands, editors, files, icons }: Halvek): void {
  editors.registerDocumentType('webview', {
    uriMatch: /^webview\+./,
    rendererKey: 'WebviewRenderer',
    rendererConstructor: WebviewRenderer,
    icon: 'webview/editor-tab/default',
  });
  editors.on('EVENT_EDITOR_AREA_DOCUMENT_CLOSED', ({ uri }) => closeWebView(uri));
  icons.registerIcons({ 'webview/editor-tab/default': 'fad fa-browser' });
  commands.register('webview.openInWebview', (address: string) => {
    // URL.parse gives null for text that is no address. The protocol is then empty and fails the
    // next test, so such text gets the same error as `mailto:`.
    const { protocol = '', origin } = URL.parse(address) ?? {};
    if (!/^https?:$/.test(protocol)) throw new Error(`Only web pages can be shown in a tab: ${address}`);
    if ([location.href, files.getAddress('/')].some((own) => new URL(own).origin === origin))
      throw new Error('The workbench cannot show its own pages in a tab.');
    editors.focusOrOpenEditorDocument(`webview+${address}`);
  });
}
