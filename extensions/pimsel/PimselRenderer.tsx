/*
 * Shows the assistant's page once useReadiness reports that it answers, and a waiting notice until
 * then. While the page is shown, listenToPage forwards the links it posts to a command and copies
 * its tagged log lines to the console.
 */
import './pimsel.css';
import { useEffect } from 'react';
import { assistantAddress } from '../../base/assistantAddress';
import { Mark } from '../../components/Mark';
import { useEventValue } from '../../components/useEventValue';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { WebPage } from '../webview/shared/WebPage';
import { findWebView } from '../webview/shared/webViews';
import { useReadiness } from './useReadiness';

const settingsEvents = ['EVENT_SETTINGS_CHANGED', 'EVENT_SETTINGS_MERGED'] as const;

export function PimselRenderer(props: EditorRendererProps) {
  const { quarrow, editorDocument } = props;
  const { uri } = editorDocument;
  const isReady = useReadiness(quarrow, editorDocument);
  const theme = useEventValue(quarrow.settings, settingsEvents, () => quarrow.settings.get<string>('workbench.theme'));
  // Any theme but 'dark' counts as light. A change of theme yields another address for WebPage.
  const address = `${assistantAddress}/?theme=${theme === 'dark' ? 'dark' : 'light'}`;
  // Effects run after the commit, by which time WebPage has been rendered; the non-null assertion
  // relies on its view being found then. The returned function detaches the listeners when a
  // dependency changes or the tab unmounts.
  useEffect(() => (isReady ? listenToPage(quarrow, findWebView(uri)!) : undefined), [quarrow, uri, isReady]);

  if (isReady) {
    return (
      <div className="webview pimsel">
        <WebPage {...props} address={address} />
      </div>
    );
  }
  return (
    <div className="pimsel-waiting">
      <Mark name="assistant" size={72} />
      Waiting for Pimsel to start...
      <small>Checking connection...</small>
    </div>
  );
}

/** Besides its links the page may hand out addresses with `parent.postMessage(['open-external-link', address], '*')`, upon a click into it. */
function listenToPage(halvek: Halvek, view: HTMLElement): () => void {
  const onMessage = ({ origin, data }: MessageEvent) => {
    // An origin consists of scheme, host and port without a closing slash, so assistantAddress
    // must have just that form to match.
    if (origin !== assistantAddress || !Array.isArray(data)) return;
    const [channel, address] = data;
    // Messages arrive at the whole window, so focus must lie in this view, and a recent user
    // gesture is needed as well. A message posted by a timer long after the last click opens
    // nothing.
    const isClicked = navigator.userActivation.isActive && view.contains(document.activeElement);
    if (channel === 'open-external-link' && address && isClicked) halvek.commands.executeCommand('webview.openInWebview', [address]);
  };
  const onLogged = (event: Event) => {
    const { detail: text } = event as CustomEvent<string>;
    if (text.startsWith('[Pimsel')) console.log('[Pimsel webview]', text);
  };
  addEventListener('message', onMessage);
  view.addEventListener('logged', onLogged);
  return () => {
    removeEventListener('message', onMessage);
    view.removeEventListener('logged', onLogged);
  };
}
