import { loadView } from '../../../components/loadView';
import type { Halvek } from '../../../workbench/Halvek';
import { CanvasDocumentModel } from './CanvasDocumentModel';
import type { CanvasContent, CanvasType } from './CanvasType';

/** The files of a canvas open in its view, and new solutions include them. */
export function registerCanvas<Content extends CanvasContent>(halvek: Halvek, canvas: CanvasType<Content>): void {
  const { documentType, fileEnding, modelKey, rendererKey } = canvas;
  const icon = `${documentType}/editor-tab/default`;
  halvek.icons.registerIcons({ [icon]: canvas.icon });
  halvek.editors.registerDocumentType(documentType, {
    uriMatch: new RegExp(`\\${fileEnding}$`, 'i'),
    rendererKey,
    rendererConstructor: loadView(async () => {
      const [{ createCanvasRenderer }, View] = await Promise.all([import('./createCanvasRenderer'), canvas.loadView()]);
      return createCanvasRenderer(View);
    }),
    modelKey,
    modelConstructor: {
      name: modelKey,
      create: (uri, text, metadata, files) => CanvasDocumentModel.create(canvas, uri, text as string | null, metadata, files),
    },
    icon,
  });
  halvek.solution.registerDefaultIncludedFiles([`**/*${fileEnding}`]);
  registerKeys(
    halvek,
    `[data-editor-document-type=${documentType}] .canvas :is(input, select, textarea):not(.canvas__draft:not(:placeholder-shown))`,
  );
}

/**
 * A field takes back only what was typed into it, but the last edit may have been a tick, or the entry to which the field belongs. A draft
 * is not in the document yet, as long as something stands in it.
 */
function registerKeys({ keybindings }: Halvek, fields: string): void {
  const undo = 'std.editor.undoInFocusedEditorDocument';
  const redo = 'std.editor.redoInFocusedEditorDocument';
  const bindings = { [fields]: { 'mod-z': undo, 'mod-shift-z': redo, 'mod-y': redo } };
  keybindings.registerKeyBindings({ client: '*', os: '*', ignoreForFormInput: false, bindings });
}
