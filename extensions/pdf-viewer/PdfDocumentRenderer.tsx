/*
 * Gives a PDF document its place in the editor area; showPdfFile fills the container and answers
 * with the cleanup for it.
 */
import './pdfDocument.css';
import { useCallback } from 'react';
import { EditorContent, EditorFrame } from '../../components/frame/EditorFrame';
import type { EditorRendererProps } from '../../workbench/editors/EditorDocument';
import { showPdfFile } from './pdfDisplays';

/** The browser's own display, with its pages, zoom and search. */
export function PdfDocumentRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  // Kept the same between renders, as React would otherwise run the cleanup and show the file anew
  // each time.
  const show = useCallback((container: HTMLElement | null) => showPdfFile(quarrow, container!, editorDocument), [quarrow, editorDocument]);
  return (
    <EditorFrame>
      <EditorContent>
        <div ref={show} className="pdf-viewer-container" />
      </EditorContent>
    </EditorFrame>
  );
}
