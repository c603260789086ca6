/*
 * Defers loading the inspector to a dynamic import, run through loadInBrowser.
 */
import { loadInBrowser } from '../loadInBrowser';

export const LazyProcessInstanceInspector = loadInBrowser(
  async () => (await import('./ProcessInstanceInspector')).ProcessInstanceInspector,
);
