import '../../bpmn-editor/shared/diagramStyles';
import 'diagram-js-minimap/assets/diagram-js-minimap.css';
import '../../bpmn-editor/shared/minimap.css';
import './viewer.css';
import outlineModule from 'bpmn-js/lib/features/outline';
import NavigatedViewer from 'bpmn-js/lib/NavigatedViewer';
import type Canvas from 'diagram-js/lib/core/Canvas';
import minimapModule from 'diagram-js-minimap';
import { diagramModule } from '../../../app-kit/diagram-drawing/diagramModule';
import { coloredElementsModule } from '../../bpmn-editor/shared/coloredElementsModule';
import { hoverZoomScrollModule } from '../../bpmn-editor/shared/hoverZoomScrollModule';
import { themeOptions } from '../../bpmn-editor/shared/themeOptions';

const viewerModule = {
  drilldownOverlayBehavior: ['value', null], // no button that leads into a collapsed subprocess
};

/** The kit for diagrams that are only looked at, in the colours of the theme. It draws before it has a place in the page. */
export function createViewer(): NavigatedViewer {
  const viewer = new NavigatedViewer({
    additionalModules: [diagramModule, minimapModule, outlineModule, hoverZoomScrollModule, coloredElementsModule, viewerModule],
    canvas: { autoFocus: true },
    keyboard: { bind: false }, // the workbench binds them
    ...themeOptions,
  });
  const container = viewer.get<Canvas>('canvas').getContainer();
  container.classList.add('diagram-viewer');
  container.querySelector('.djs-minimap .toggle')!.classList.add('fal', 'fa-object-group');
  return viewer;
}
