// The app kit's one door to the library that draws the diagrams.
import 'bpmn-js/dist/assets/diagram-js.css';
import 'bpmn-js/dist/assets/bpmn-js.css';
import './diagramViewer.css';
import outlineModule from 'bpmn-js/lib/features/outline';
import type { Element, Shape } from 'bpmn-js/lib/model/Types';
import Viewer from 'bpmn-js/lib/Viewer';
import type Canvas from 'diagram-js/lib/core/Canvas';
import type ElementRegistry from 'diagram-js/lib/core/ElementRegistry';
import keepSelectionVisibleModule from 'diagram-js/lib/features/keep-selection-visible';
import type Overlays from 'diagram-js/lib/features/overlays/Overlays';
import type Selection from 'diagram-js/lib/features/selection/Selection';
import moveCanvasModule from 'diagram-js/lib/navigation/movecanvas';
import zoomScrollModule from 'diagram-js/lib/navigation/zoomscroll';
import { diagramModule } from '../diagram-drawing/diagramModule';

/**
 * Types alone leave here, so importing them adds no library code to the importer. `Viewer` is
 * among them too: other modules can name its type but can't construct one from this export, and
 * get theirs from `createViewer`, with the modules and colours set there. `Element` is the
 * diagram's element, not the browser's; a file that imports it hides the global DOM type of that
 * name.
 */
export type { Canvas, Element, ElementRegistry, Overlays, Selection, Shape, Viewer };

/** It draws before it has a place in the page. */
export const createViewer = (): Viewer =>
  new Viewer({
    additionalModules: [diagramModule, keepSelectionVisibleModule, moveCanvasModule, outlineModule, zoomScrollModule],
    canvas: { autoFocus: true },
    bpmnRenderer: {
      defaultFillColor: 'var(--asdk-bv-background-color)',
      defaultStrokeColor: 'var(--asdk-bv-foreground-color)',
    },
  });
