import { useEffect, useState } from 'react';
import { assistantAddress } from '../../base/assistantAddress';
import type { AssistantInstaller } from '../../contract/assistant';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { findWebView } from '../webview/shared/webViews';

/** Milliseconds between two looks whether the assistant answers. */
const interval = 1000;

/** Whether the assistant has answered since its tab was opened. It is set up when it does not do so at once. */
export function useReadiness(halvek: Halvek, editorDocument: EditorDocument): boolean {
  const [isReady, setReady] = useState(() => findWebView(editorDocument.uri) !== null);
  useEffect(() => {
    if (isReady) return;
    const closing = new AbortController();
    let timer: ReturnType<typeof setTimeout>;
    const check = async () => {
      const answer = await fetch(assistantAddress, { cache: 'no-store', signal: closing.signal }).catch(() => null); // it does not run yet
      if (closing.signal.aborted) return;
      if (answer?.ok) return setReady(true);
      setUp(halvek, editorDocument);
      timer = setTimeout(check, interval);
    };
    void check();
    return () => {
      closing.abort();
      clearTimeout(timer);
    };
  }, [halvek, editorDocument, isReady]);
  return isReady;
}

/** The settings with which each tab has asked for the assistant. */
const requests = new WeakMap<EditorDocument, string>();

/** Once for each tab, or whoever switches between tabs would be told of the same failure again and again; and once more with new settings. */
function setUp({ commands, settings }: Halvek, editorDocument: EditorDocument): void {
  const installer: AssistantInstaller = {
    url: String(settings.get('pimsel.installerUrl')),
    sha256: String(settings.get('pimsel.installerSha256')),
  };
  const request = JSON.stringify(installer);
  if (requests.get(editorDocument) === request) return;
  requests.set(editorDocument, request);
  commands.executeCommand('std.shell.setUpPimsel', [installer]);
}
