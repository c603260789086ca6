import { lazy, type Ref } from 'react';
import { BrowserOnly } from '../BrowserOnly';
import type { BPMNViewerHandle, BPMNViewerProps } from './BPMNViewer';

const Viewer = lazy(async () => ({ default: (await import('./BPMNViewer')).BPMNViewer }));

export function LazyBPMNViewer({ viewerRef, ...props }: Omit<BPMNViewerProps, 'ref'> & { viewerRef?: Ref<BPMNViewerHandle> }) {
  return (
    <BrowserOnly>
      <Viewer {...props} ref={viewerRef} />
    </BrowserOnly>
  );
}
