/*
 * Registers the collaboration canvas as a document type, with its file ending, its data functions
 * and its view.
 */
import type { Halvek } from '../../workbench/Halvek';
import { registerCanvas } from '../makigami-editor/shared/registerCanvas';
import { getDefaultData, readFile } from './collabData';

export function onLoad(halvek: Halvek): void {
  registerCanvas(halvek, {
    name: 'Collab Canvas',
    documentType: 'editor-document-collab-canvas',
    fileEnding: '.collab-canvas',
    icon: 'far fa-users',
    modelKey: 'EditorDocumentCollabCanvasModel',
    rendererKey: 'EditorDocumentCollabCanvasRenderer',
    getDefaultData,
    readFile,
    // Imported on demand, so the code of the view is not loaded along with this module.
    loadView: async () => (await import('./CollabCanvas')).CollabCanvas,
  });
}
