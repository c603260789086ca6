import './webview.css';
import { useEffect, useState } from 'react';
import type { WebView } from '../../contract/shell';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { interceptWebviewLinks } from './shared/interceptWebviewLinks';

export function WebviewRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  const address = editorDocument.uri.replace(/^webview\+/, '');
  return <WebPage key={address} quarrow={quarrow} address={address} />;
}

function WebPage({ quarrow, address }: { quarrow: Halvek; address: string }) {
  const [view, setView] = useState<(WebView & HTMLElement) | null>(null);
  const [{ pages, index }, setHistory] = useState({ pages: [address], index: 0 });
  const Icon = quarrow.icons.getComponent();

  useEffect(() => {
    if (!view) return;
    return interceptWebviewLinks(view, (link) => quarrow.commands.executeCommand('webview.openInWebview', [link]));
  }, [quarrow, view]);

  // the history of the browser is common to all pages of the window
  const goTo = (target: number) => {
    setHistory({ pages, index: target });
    view?.setAttribute('src', pages[target]!);
  };
  const remember = (url: string) =>
    setHistory((history) => {
      if (isSamePage(url, history.pages[history.index]!)) return history;
      return { pages: [...history.pages.slice(0, history.index + 1), url], index: history.index + 1 };
    });
  const buttons: [label: string, icon: string, isEnabled: boolean, run: () => unknown][] = [
    ['Back', 'fal fa-chevron-left', index > 0, () => goTo(index - 1)],
    ['Forward', 'fal fa-chevron-right', index < pages.length - 1, () => goTo(index + 1)],
    ['Reload', 'fal fa-sync', true, () => view?.run('location.reload()')],
  ];
  return (
    <div className="webview">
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
            onClick={() => quarrow.commands.executeCommand('std.editor.openUrlInBrowser', [pages[index]])}
          >
            {pages[index]}
          </button>
        </div>
      </div>
      <web-view ref={setView} className="webview__page" src={address} onnavigated={({ detail }) => remember(detail)} />
    </div>
  );
}

/** "https://example.org" is reported as "https://example.org/". */
const isSamePage = (a: string, b: string): boolean => URL.parse(a)?.href === URL.parse(b)?.href;
