import { lazy, type Ref } from 'react';
import { BrowserOnly } from '../BrowserOnly';
import type { DiagramDocumentationInspectorHandle, DiagramDocumentationInspectorProps } from './DiagramDocumentationInspector';

const Inspector = lazy(async () => ({ default: (await import('./DiagramDocumentationInspector')).DiagramDocumentationInspector }));

interface Props extends Omit<DiagramDocumentationInspectorProps, 'ref'> {
  viewerRef?: Ref<DiagramDocumentationInspectorHandle>;
}

export function LazyDiagramDocumentationInspector({ viewerRef, ...props }: Props) {
  return (
    <BrowserOnly>
      <Inspector {...props} ref={viewerRef} />
    </BrowserOnly>
  );
}
