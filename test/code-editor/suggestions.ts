import { beforeAll, vi } from 'vitest';
import { userEvent } from 'vitest/browser';

// the first answer needs a whole compiler: that may take longer than a test
beforeAll(async () => {
  const { monaco, typescript } = await import('../../components/code-editor/monaco');
  const model = monaco.editor.createModel('', 'javascript'); // the language is loaded for its first text
  const getLanguageService = await vi.waitFor(typescript.getJavaScriptWorker, { timeout: 60_000 });
  await (await getLanguageService(model.uri)).getCompletionsAtPosition(String(model.uri), 0);
  model.dispose();
});

export const getSuggestions = () => [...document.querySelectorAll('.suggest-widget.visible .label-name')].map((label) => label.textContent);

/** For `expect.poll`: an editor that was asked before its declarations had arrived shows nothing, and is asked again. */
export async function askForSuggestions(): Promise<(string | null)[]> {
  if (getSuggestions().length === 0) await userEvent.keyboard('{Control>} {/Control}');
  return getSuggestions();
}

/** Leaves the service time for its answer. */
export const patient = { interval: 2000 };
