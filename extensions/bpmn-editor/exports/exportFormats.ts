import type { Halvek } from '../../../workbench/Halvek';

interface ExportFormat {
  label: string;
  sublabel: string;
  icon: string;
  /** Of the diagram as it is now, saved or not. A picture shows what lies on the plane. */
  render(xml: string, halvek: Halvek, plane?: string): Promise<string | Uint8Array>;
}

/** What draws pictures is loaded when one is exported. */
const loadRenderer = () => import('../shared/pictures/renderDiagramOffscreen');

/** By the extension of their files. */
export const exportFormats: Record<string, ExportFormat> = {
  svg: {
    label: 'SVG',
    sublabel: 'Higher quality',
    icon: 'fal fa-object-group icon-export-as-svg',
    render: async (xml, _halvek, plane) => (await loadRenderer()).renderDiagramSvgOffscreen(xml, plane),
  },
  png: {
    label: 'PNG',
    sublabel: 'Easier to share',
    icon: 'fad fa-palette icon-export-as-png',
    render: async (xml, _halvek, plane) => (await loadRenderer()).renderDiagramPngOffscreen(xml, plane),
  },
  bpmn: {
    label: 'BPMN',
    sublabel: 'Export as copy',
    icon: 'fad fa-clone icon-export-as-bpmn',
    render: (xml, { commands }) => commands.executeCommand('bpmn.diagram.resetRelevantIds', [xml]),
  },
};
