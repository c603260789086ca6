import type { Halvek } from '../../workbench/Halvek';
import { closeWebView } from './shared/webViews';
import { WebviewRenderer } from './WebviewRenderer';

export function onLoad({ commands, editors, icons }: Halvek): void {
  editors.registerDocumentType('webview', {
    uriMatch: /^webview\+./,
    rendererKey: 'WebviewRenderer',
    rendererConstructor: WebviewRenderer,
    icon: 'webview/editor-tab/default',
  });
  editors.on('EVENT_EDITOR_AREA_DOCUMENT_CLOSED', ({ uri }) => closeWebView(uri));
  icons.registerIcons({ 'webview/editor-tab/default': 'fad fa-browser' });
  // the pages in web views name the addresses: a "javascript:" or "file:" among them would have rights that they have not
  commands.register('webview.openInWebview', (address: string) => {
    if (!/^https?:/i.test(address)) throw new Error(`Only web pages can be shown in a tab: ${address}`);
    editors.focusOrOpenEditorDocument(`webview+${address}`);
  });
}
