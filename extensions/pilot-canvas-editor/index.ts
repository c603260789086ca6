/*
 * Registers the canvas document type for files ending in .prozess-canvas, supplying its empty data
 * and its file reader.
 */
import type { Halvek } from '../../workbench/Halvek';
import { registerCanvas } from '../makigami-editor/shared/registerCanvas';
import { getDefaultData, readFile } from './pilotData';

export function onLoad(halvek: Halvek): void {
  registerCanvas(halvek, {
    name: 'Pilot Canvas',
    documentType: 'editor-document-pilot-canvas',
    fileEnding: '.prozess-canvas',
    icon: 'far fa-rocket',
    modelKey: 'EditorDocumentPilotCanvasModel',
    rendererKey: 'EditorDocumentPilotCanvasRenderer',
    getDefaultData,
    readFile,
    // Imported on demand, so the view's code is loaded when loadView is called and not with the
    // extension.
    loadView: async () => (await import('./PilotCanvas')).PilotCanvas,
  });
}
