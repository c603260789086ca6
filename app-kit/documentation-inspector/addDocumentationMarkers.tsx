/*
 * Puts a marker on each documented element of an imported diagram, as an overlay whose place and
 * background depend on the element's type.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import type { BPMNViewerHandle } from '../diagram-viewer/BPMNViewer';
import type { Element } from '../diagram-viewer/kit';
import { DocumentationMarker } from './DocumentationMarker';
import { hasDocumentation } from './documentation';

/** The first row that fits the kind of an element counts. Distances are in pixels from the element's edges. */
export const DocumentationMarkerPosition = {
  DEFAULT: {
    kinds: /Task$|^bpmn:(CallActivity|Collaboration|Group|Lane|SubProcess)$/,
    position: { top: 4, right: 21 },
    showBackground: false,
  },
  PARTICIPANT: { kinds: /^bpmn:Participant$/, position: { top: 3, left: 3 }, showBackground: false },
  GATEWAY: { kinds: /Gateway$/, position: { bottom: 17, right: 17 }, showBackground: true },
  ANNOTATION: { kinds: /^bpmn:TextAnnotation$/, position: { bottom: 10, left: 10 }, showBackground: true },
  OTHER: { kinds: /./, position: { bottom: 12, right: 12 }, showBackground: true },
};

/**
 * Each call adds overlays without looking for earlier ones, so it belongs after an import.
 */
export function addDocumentationMarkers(viewer: BPMNViewerHandle): void {
  for (const element of viewer.getElementRegistry().filter((element) => hasDocumentation(element as Element)) as Element[]) {
    // "bpmn:UserTask" ends in "Task" and gets the first row; "bpmn:StartEvent" falls through to
    // the last, which fits every type that isn't empty.
    const { position, showBackground } = Object.values(DocumentationMarkerPosition).find(({ kinds }) => kinds.test(element.type))!;
    // The overlay gets finished HTML, so no React root has to be unmounted later.
    const html = renderToStaticMarkup(<DocumentationMarker showBackground={showBackground} />);
    viewer.getOverlays().add(element, { position, html });
  }
}
