import '../../bpmn-editor/shared/diagramStyles';
import './viewer.css';
import outlineModule from 'bpmn-js/lib/features/outline';
import NavigatedViewer from 'bpmn-js/lib/NavigatedViewer';
import type Canvas from 'diagram-js/lib/core/Canvas';
import { diagramModule } from '../../../app-kit/diagram-drawing/diagramModule';
import { coloredElementsModule } from '../../bpmn-editor/shared/coloredElementsModule';
import { cornerMinimapModule } from '../../bpmn-editor/shared/cornerMinimapModule';
import { hoverZoomScrollModule } from '../../bpmn-editor/shared/hoverZoomScrollModule';
import { themeOptions } from '../../bpmn-editor/shared/themeOptions';

const viewerModule = {
  drilldownOverlayBehavior: ['value', null], // no button that leads into a collapsed subprocess
};

/** The kit for diagrams that are only looked at, in the colours of the theme. It draws before it has a place in the page. */
export function createViewer(): NavigatedViewer {
  const viewer = new NavigatedViewer({
    additionalModules: [diagramModule, cornerMinimapModule, outlineModule, hoverZoomScrollModule, coloredElementsModule, viewerModule],
    canvas: { autoFocus: true },
    keyboard: { bind: false }, // the workbench binds them
    ...themeOptions,
  });
  viewer.get<Canvas>('canvas').getContainer().classList.add('diagram-viewer');
  return viewer;
}
