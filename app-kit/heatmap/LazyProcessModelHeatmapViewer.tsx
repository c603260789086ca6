import { lazy } from 'react';
import { BrowserOnly } from '../BrowserOnly';
import type { ProcessModelHeatmapViewerProps } from './ProcessModelHeatmapViewer';

const Viewer = lazy(async () => ({ default: (await import('./ProcessModelHeatmapViewer')).ProcessModelHeatmapViewer }));

export const LazyProcessModelHeatmapViewer = (props: ProcessModelHeatmapViewerProps) => (
  <BrowserOnly>
    <Viewer {...props} />
  </BrowserOnly>
);
