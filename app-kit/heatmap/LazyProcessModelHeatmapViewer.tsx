/*
 * Defers the viewer's module to a dynamic import, run through loadInBrowser.
 */
import { loadInBrowser } from '../loadInBrowser';

export const LazyProcessModelHeatmapViewer = loadInBrowser(
  async () => (await import('./ProcessModelHeatmapViewer')).ProcessModelHeatmapViewer,
);
