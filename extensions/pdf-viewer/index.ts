import type { Halvek } from '../../workbench/Halvek';
import { PdfDocumentRenderer } from './PdfDocumentRenderer';

export function onLoad({ editors, icons, solution }: Halvek): void {
  icons.registerIcons({ 'editor-document-pdf/editor-tab/default': 'fas fa-file-pdf' });
  editors.registerDocumentType('editor-document-pdf', {
    uriMatch: /\.pdf$/i,
    rendererKey: 'PdfDocumentRenderer',
    rendererConstructor: PdfDocumentRenderer,
    icon: 'editor-document-pdf/editor-tab/default',
  });
  solution.registerDefaultIncludedFiles(['**/*.pdf']);
}
