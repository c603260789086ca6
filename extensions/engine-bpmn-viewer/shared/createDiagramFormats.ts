/*
 * Builds the table of formats in which a diagram can be exported: SVG, PNG and BPMN. Each entry
 * has a `write` that makes the content from the model, starting from the XML that `getXml`
 * returns. The generic parameter asks of a model only that it has a viewer adapter, which may be
 * null.
 */
import { assertNotNull } from '../../../base/assertNotNull';
import type { ExportFormat } from '../../std/shared/createExportCommands';
import type { BpmnViewerComponentAdapter } from './BpmnViewerComponentAdapter';

/** How a diagram of an engine is exported, as a picture or as it is. What draws pictures is loaded when one is exported. */
export function createDiagramFormats<Model extends { bpmnViewerComponentAdapter: BpmnViewerComponentAdapter | null }>(
  getXml: (model: Model) => string,
  subject: string,
  progressTitle: string,
) {
  // `satisfies` checks the entries against `ExportFormat` but keeps the three exact keys in the
  // type, so callers can name them.
  return {
    svg: {
      fileKind: 'SVG',
      // Works without a viewer: the plane is then undefined. With one, the plane of the current
      // view is passed along with the XML.
      write: async (model) =>
        (await import('../../bpmn-editor/shared/pictures/renderDiagramOffscreen')).renderDiagramSvgOffscreen(
          getXml(model),
          model.bpmnViewerComponentAdapter?.getCanvas().getView().plane,
        ),
    },
    png: {
      link: { sublabel: `Take a Picture of the ${subject}`, icon: 'fad fa-palette icon-export-as-png' },
      fileKind: 'PNG',
      // Unlike SVG, this needs the live viewer and stops at the assertion when there is none.
      async write(model, { dialog }) {
        const { renderPngWithOverlays } = await import('./renderPngWithOverlays');
        assertNotNull(model.bpmnViewerComponentAdapter, 'model.bpmnViewerComponentAdapter');
        return renderPngWithOverlays(getXml(model), model.bpmnViewerComponentAdapter, dialog, progressTitle);
      },
    },
    bpmn: {
      link: { sublabel: 'Download the diagram', icon: 'fad fa-clone icon-export-as-bpmn' },
      fileKind: 'BPMN',
      write: getXml,
    },
  } satisfies Record<string, ExportFormat<Model>>;
}
