/*
 * Puts the viewer behind a dynamic import, with only its types imported directly, and hands
 * viewerRef on as its ref.
 */
import type { Ref } from 'react';
import { loadInBrowser } from '../loadInBrowser';
import type { BPMNViewerHandle, BPMNViewerProps } from './BPMNViewer';

const Viewer = loadInBrowser(async () => (await import('./BPMNViewer')).BPMNViewer);

export const LazyBPMNViewer = ({ viewerRef, ...props }: Omit<BPMNViewerProps, 'ref'> & { viewerRef?: Ref<BPMNViewerHandle> }) => (
  <Viewer {...props} ref={viewerRef} />
);
