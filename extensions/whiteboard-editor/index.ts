/*
 * Makes `.excalidraw` files known to the workbench: their icon, model, renderer, file ending and
 * place among the files included by default. The renderer is imported dynamically, so the drawing
 * component it pulls in is not loaded along with this registration.
 */
import { loadView } from '../../components/loadView';
import type { Halvek } from '../../workbench/Halvek';
import { WhiteboardDocumentModel } from './WhiteboardDocumentModel';

const documentType = 'editor-document-whiteboard';
const fileEnding = '.excalidraw';
const icon = `${documentType}/editor-tab/default`;

export function onLoad(halvek: Halvek): void {
  halvek.icons.registerIcons({ [icon]: 'fal fa-pencil-ruler' });
  halvek.editors.registerDocumentType(documentType, {
    uriMatch: /\.excalidraw$/i,
    rendererKey: 'EditorDocumentWhiteboardRenderer',
    rendererConstructor: loadView(async () => (await import('./WhiteboardRenderer')).WhiteboardRenderer),
    modelKey: 'EditorDocumentWhiteboardModel',
    modelConstructor: WhiteboardDocumentModel,
    icon,
  });
  // `plan` becomes `plan.excalidraw`, and a name that already ends so is returned unchanged.
  halvek.commands.register(`std.editor.addFileExtensionIfMissing.${documentType}`, (name: string) =>
    name.endsWith(fileEnding) ? name : name + fileEnding,
  );
  halvek.solution.registerDefaultIncludedFiles([`**/*${fileEnding}`]);
}
