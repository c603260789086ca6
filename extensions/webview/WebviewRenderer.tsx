/*
 * Shows a web page in a tab, with a toolbar above it. The first render holds only WebPage, whose
 * ref callback puts the element into the map of open pages. The layout effect then finds it there
 * by the document's URI, and a second render adds the toolbar. From then on the toolbar steers the
 * element through its PageHistory and shows what that reports.
 */
import { useLayoutEffect, useState } from 'react';
import { useEvent } from '../../components/useEvent';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { PageHistory } from './PageHistory';
import { WebPage } from './shared/WebPage';
import { findWebView, type WebViewElement } from './shared/webViews';

export function WebviewRenderer(props: EditorRendererProps) {
  const { quarrow, editorDocument } = props;
  const address = editorDocument.uri.replace(/^webview\+/, '');
  const [webView, setWebView] = useState<WebViewElement | null>(null);
  // React attaches the refs of children before it runs a parent's layout effects, so showWebView
  // has stored the element by now. Looked up during the first render, it would still be missing
  // for a new tab. A state set here renders again before the browser paints, so the tab is not
  // seen without its toolbar.
  useLayoutEffect(() => setWebView(findWebView(editorDocument.uri)), [editorDocument.uri]);
  return (
    <div className="webview">
      {webView && <PageToolbar quarrow={quarrow} webView={webView} history={PageHistory.of(webView, address)} />}
      <WebPage {...props} address={address} />
    </div>
  );
}

function PageToolbar({ quarrow, webView, history }: { quarrow: Halvek; webView: WebViewElement; history: PageHistory }) {
  // Address, enabled buttons and the notice are read from the history during rendering, so they
  // are as old as the last render.
  useEvent(history, 'changed');
  const Icon = quarrow.icons.getComponent();
  // The same step, -1 or 1, goes to the test and to the move: change both together. Reload has no
  // test and stays enabled.
  const buttons: [label: string, icon: string, isEnabled: boolean, run: () => unknown][] = [
    ['Back', 'fal fa-chevron-left', history.has(-1), () => history.go(-1)],
    ['Forward', 'fal fa-chevron-right', history.has(1), () => history.go(1)],
    // what the browser shows in place of a page that can't be reached, or that has crashed, does not try again by itself
    ['Reload', 'fal fa-sync', true, () => (history.isUnreachable ? history.go(0) : webView.reload().catch(() => history.go(0)))],
  ];
  return (
    <div className="editor-toolbar">
      <div className="editor-toolbar__left">
        {buttons.map(([label, icon, isEnabled, run]) => (
          <button
            key={label}
            type="button"
            className={`editor-toolbar__button ${isEnabled ? '' : 'editor-toolbar__button--disabled'}`}
            title={label}
            aria-label={label}
            disabled={!isEnabled}
            onClick={run}
          >
            <Icon id={icon} />
          </button>
        ))}
        <button
          type="button"
          className="webview__address"
          title="Open in the browser"
          onClick={() => quarrow.commands.executeCommand('std.editor.openUrlInBrowser', [history.address])}
        >
          {history.address}
        </button>
        {history.isUnreachable && (
          <span className="webview__problem" role="status">
            The page can't be reached.
          </span>
        )}
      </div>
    </div>
  );
}
