/*
 * Sets up a test workbench that holds a single file, loads the four canvas extensions into it and
 * hands back the opened document with its model. A test changes the model, calls save and reads
 * the outcome with getFile, or calls writeFile to change the file underneath the open document.
 */
import { onLoad as loadBrainstorming } from '../../extensions/brainstorming-editor';
import { onLoad as loadMakigami } from '../../extensions/makigami-editor';
import { CanvasDocumentModel } from '../../extensions/makigami-editor/shared/CanvasDocumentModel';
import type { CanvasContent } from '../../extensions/makigami-editor/shared/CanvasType';
import { onLoad as loadCollaboration } from '../../extensions/mitarbeiter-einbinden-editor';
import { onLoad as loadPilot } from '../../extensions/pilot-canvas-editor';
import type { Halvek } from '../../workbench/Halvek';
import { createTestHalvek } from '../workbench/createTestHalvek';

export async function loadCanvases(halvek: Halvek): Promise<void> {
  for (const load of [loadMakigami, loadBrainstorming, loadCollaboration, loadPilot]) load(halvek);
}

/** A document of the canvas to which the name belongs. */
export async function openCanvas<Content extends CanvasContent>(name: string, text: string) {
  const path = `/w/${name}`;
  const { halvek, files } = createTestHalvek({ files: { [path]: text } });
  halvek.icons.setComponent(Object.assign(() => null, { registerIcon() {} }));
  await halvek.initialize(loadCanvases);
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(`file://${path}`);
  const model = await halvek.editors.getEditorDocumentModel<CanvasDocumentModel<Content>>(editorDocument, CanvasDocumentModel);
  return {
    halvek,
    editorDocument,
    model,
    // Parsed anew at each call, so it tells what is stored now; a text that is not JSON throws.
    getFile: () => JSON.parse(String(files.texts.get(path))),
    writeFile: (content: unknown) => files.write(path, JSON.stringify(content)),
    save: () => halvek.editors.saveEditorDocument(editorDocument),
  };
}
