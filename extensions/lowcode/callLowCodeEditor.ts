import { delay } from 'es-toolkit';
import type { WebView } from '../../contract/shell';
import type { Halvek } from '../../workbench/Halvek';
import { findWebView } from '../webview/shared/webViews';

export type Action = 'addCustomForm' | 'addExternalTask';

/** Milliseconds. */
const openingTime = 1500;
const checkInterval = 500;
const readinessLimit = 50_000; // whoever asked from another program gives up after a minute

/** Fails on every other page. */
const readinessCheck = 'RED.nodes.getWorkspaceOrder().length > 0 && Boolean(RED.quarrow.actions)';

/** Shows the editor at this address and has its page do something. Fails with what the page says against it. */
export async function callLowCodeEditor(halvek: Halvek, url: string, action: Action, values: Record<string, string>): Promise<void> {
  const uri = `lowcode://editor?url=${encodeURIComponent(url)}`;
  await halvek.commands.executeCommand('std.editor.focusOrOpenDocument', [uri]);
  await delay(openingTime);
  const webView = findWebView(uri);
  if (!webView) throw new Error('LowCode editor webview not available.');
  await waitForLowCodeEditorReady(webView);
  const problem = await webView.run(`(async () => {
    try {
      await RED.quarrow.actions.${action}(${JSON.stringify(values)});
    } catch (error) {
      return error?.message || String(error);
    }
  })()`);
  if (problem) throw new Error(String(problem));
}

/** The user may have to sign in first, which leads from page to page. */
async function waitForLowCodeEditorReady(webView: WebView): Promise<void> {
  let isWaiting = true;
  const check = async () => {
    while (isWaiting) {
      if (await webView.run(readinessCheck).catch(() => false)) return true;
      await delay(checkInterval);
    }
  };
  const isReady = await Promise.race([check(), delay(readinessLimit)]);
  isWaiting = false;
  if (!isReady) throw new Error('LowCode editor did not become ready. Please log in and try again.');
}
