import type { Halvek } from '../../workbench/Halvek';
import { getDefaultData, readFile } from './board';
import { registerCanvas } from './shared/registerCanvas';

export function onLoad(halvek: Halvek): void {
  registerCanvas(halvek, {
    name: 'Makigami',
    documentType: 'editor-document-makigami',
    fileEnding: '.makigami',
    icon: 'far fa-stream',
    modelKey: 'EditorDocumentMakigamiModel',
    rendererKey: 'EditorDocumentMakigamiRenderer',
    getDefaultData,
    readFile,
    loadView: async () => (await import('./MakigamiBoard')).MakigamiBoard,
  });
}
