import Viewer from 'bpmn-js/lib/Viewer';
import type Canvas from 'diagram-js/lib/core/Canvas';
import { diagramModule } from '../../../../app-kit/diagram-drawing/diagramModule';
import { addLogo } from './addLogo';
import { renderSvgToPng } from './renderSvgToPng';
import './diagramPicture.css';

/** The diagram as its XML has it, on no ground: neither theme nor selection shows in it. Of several diagrams it is the one on this plane. */
export async function renderDiagramSvgOffscreen(xml: string, plane = ''): Promise<string> {
  const container = document.createElement('div');
  container.className = 'diagram-picture__canvas';
  document.body.append(container);
  const viewer = new Viewer({ container, additionalModules: [diagramModule], bpmnRenderer: { defaultLabelColor: 'black' } });
  try {
    await viewer.importXML(xml);
    const canvas = viewer.get<Canvas>('canvas');
    canvas.setRootElement(canvas.findRoot(plane) ?? canvas.getRootElement());
    return addLogo((await viewer.saveSVG()).svg);
  } finally {
    viewer.destroy();
    container.remove();
  }
}

export async function renderDiagramPngOffscreen(xml: string, plane?: string): Promise<Uint8Array> {
  return renderSvgToPng(await renderDiagramSvgOffscreen(xml, plane), 'image/png');
}
