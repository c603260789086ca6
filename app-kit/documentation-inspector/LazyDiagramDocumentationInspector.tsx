/*
 * Puts the inspector behind a dynamic import; the static import of its module brings in types
 * alone and so doesn't load it.
 */
import type { Ref } from 'react';
import { loadInBrowser } from '../loadInBrowser';
import type { DiagramDocumentationInspectorHandle, DiagramDocumentationInspectorProps } from './DiagramDocumentationInspector';

const Inspector = loadInBrowser(async () => (await import('./DiagramDocumentationInspector')).DiagramDocumentationInspector);

interface Props extends Omit<DiagramDocumentationInspectorProps, 'ref'> {
  /**
   * Passed on as the inspector's `ref`.
   */
  viewerRef?: Ref<DiagramDocumentationInspectorHandle>;
}

export const LazyDiagramDocumentationInspector = ({ viewerRef, ...props }: Props) => <Inspector {...props} ref={viewerRef} />;
