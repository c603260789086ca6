/*
 * Opens a window with the editor extensions loaded, places a diagram in its file store and opens
 * it as a document. The result bundles the model, its adapter and helpers that act on this one
 * document and its file. Callers get it only after the model reports that it can be used.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import { expect } from 'vitest';
import { userEvent } from 'vitest/browser';
import * as bpmnEditor from '../../extensions/bpmn-editor';
import { BpmnDocumentModel } from '../../extensions/bpmn-editor/document/BpmnDocumentModel';
import * as std from '../../extensions/std';
import { openWindow } from '../frame/openWindow';

const path = '/w/order.bpmn';

export const openEditor = (slots?: Map<string, string>) =>
  openWindow({
    slots,
    load(workbench) {
      std.onLoad(workbench);
      bpmnEditor.onLoad(workbench);
    },
  });

/** A window with the diagram of a file. */
export async function openDiagram(xml: string | Uint8Array, slots?: Map<string, string>) {
  const { halvek, files, close } = await openEditor(slots);
  // The text has to be in the store before the document is opened from the same path.
  files.texts.set(path, xml);
  const editorDocument = halvek.editors.focusOrOpenEditorDocument(`file://${path}`);
  const model = await halvek.editors.getEditorDocumentModel(editorDocument, BpmnDocumentModel);
  await model.waitForInteractivity();
  const adapter = model.bpmnComponentAdapter;
  const find = (id: string) => adapter.getElementRegistry().get(id) as Element;
  return {
    halvek,
    files,
    close,
    editorDocument,
    model,
    adapter,
    find,
    /** Types a label as a user does, without ending it. */
    async typeLabel(id: string, label: string) {
      // The double click starts label editing, and Control+A selects the old label so that typing
      // replaces it. In keyboard input { and [ introduce key names, so a label containing them
      // must double them.
      await userEvent.dblClick(adapter.getElementRegistry().getGraphics(id));
      await userEvent.keyboard(`{Control>}a{/Control}${label}`);
    },
    move: (id: string) => adapter.getModeling().moveElements([find(id)], { x: 10, y: 0 }),
    save: () => halvek.editors.saveEditorDocument(editorDocument),
    readFile: () => files.texts.get(path) as string,
    /** As another program does; null removes the file. */
    async changeFile(text: string | null) {
      // Taken before the change, as the poll below waits for the metadata to differ from it. It
      // also ends when the document's original text equals the new one, which covers metadata that
      // looks the same afterwards.
      const seen = JSON.stringify(editorDocument.metadata);
      if (text === null) await files.deleteFilesAndDirectories([`file://${path}`]);
      else files.write(path, text);
      await expect.poll(() => JSON.stringify(editorDocument.metadata) !== seen || editorDocument.data.original === text).toBe(true);
    },
  };
}
