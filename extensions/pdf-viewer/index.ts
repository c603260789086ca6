/*
 * Registers PDF files as a document type, whatever the case of their ending, and includes them in
 * the solution by default.
 */
import type { Halvek } from '../../workbench/Halvek';
import { PdfDocumentRenderer } from './PdfDocumentRenderer';
import { dropClosedDisplays } from './pdfDisplays';

export function onLoad(halvek: Halvek): void {
  const { editors, icons, solution } = halvek;
  icons.registerIcons({ 'editor-document-pdf/editor-tab/default': 'fas fa-file-pdf' });
  editors.registerDocumentType('editor-document-pdf', {
    uriMatch: /\.pdf$/i,
    rendererKey: 'PdfDocumentRenderer',
    rendererConstructor: PdfDocumentRenderer,
    icon: 'editor-document-pdf/editor-tab/default',
  });
  // Covered tabs keep their display, so those of closed documents have to be dropped here.
  editors.on('EVENT_EDITOR_AREA_LAYOUT_UPDATED', () => dropClosedDisplays(halvek));
  solution.registerDefaultIncludedFiles(['**/*.pdf']);
}
