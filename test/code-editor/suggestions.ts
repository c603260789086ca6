import { userEvent } from 'vitest/browser';

export const getSuggestions = () => [...document.querySelectorAll('.suggest-widget.visible .label-name')].map((label) => label.textContent);

/** For `expect.poll`: an editor that was asked before its language service had started shows nothing, and is asked again. */
export async function askForSuggestions(): Promise<(string | null)[]> {
  if (getSuggestions().length === 0) await userEvent.keyboard('{Control>} {/Control}');
  return getSuggestions();
}

/** Leaves the service time for its answer. */
export const patient = { interval: 2000 };
