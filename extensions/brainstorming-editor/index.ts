/*
 * Registers the canvas for `.brainstorm` files, handing over its default content, its file reader
 * and its view.
 */
import type { Halvek } from '../../workbench/Halvek';
import { registerCanvas } from '../makigami-editor/shared/registerCanvas';
import { getDefaultData, readFile } from './processes';

export function onLoad(halvek: Halvek): void {
  registerCanvas(halvek, {
    name: 'Brainstorming',
    documentType: 'editor-document-brainstorming',
    fileEnding: '.brainstorm',
    icon: 'far fa-lightbulb',
    modelKey: 'EditorDocumentBrainstormingModel',
    rendererKey: 'EditorDocumentBrainstormingRenderer',
    getDefaultData,
    readFile,
    // Imported on demand, so the form's module is not loaded until this function is called.
    loadView: async () => (await import('./BrainstormingForm')).BrainstormingForm,
  });
}
