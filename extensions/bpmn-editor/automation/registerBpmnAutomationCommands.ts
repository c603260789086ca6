/*
 * Offers the operations on BPMN diagrams as named workbench commands. A table maps each name to a
 * function that takes the diagram first, and registration wraps it so that the caller's URI is
 * resolved to a diagram before the function runs. Creating a document is registered separately,
 * since there is no diagram to resolve yet.
 */
import type { Halvek } from '../../../workbench/Halvek';
import type { BpmnDocumentModel } from '../document/BpmnDocumentModel';
import { BPMN_DOCUMENT_TYPE } from '../documentType';
import { add, addLane, addParticipant, changeType, connect, move, remove } from './changeElements';
import { getElement, listElements } from './readElements';
import { resolveAutomationDocument } from './resolveAutomationDocument';
import { setProperty } from './setProperty';

/**
 * With never[] functions of different parameters fit into one table. The price is that the
 * compiler checks none of the arguments that callers pass.
 */
type Operation = (diagram: BpmnDocumentModel, ...args: never[]) => unknown;

/** What draws pictures, like the arrangement, is loaded when it is first used. */
const loadRenderer = () => import('../shared/pictures/renderDiagramOffscreen');

/**
 * An entry may return a value or a promise; the async wrapper at registration makes a promise of
 * both.
 */
const operations: Record<string, Operation> = {
  'bpmn.elements.list': listElements,
  'bpmn.elements.get': getElement,
  'bpmn.elements.add': add,
  'bpmn.elements.addParticipant': addParticipant,
  'bpmn.elements.addLane': addLane,
  'bpmn.elements.connect': connect,
  'bpmn.elements.setProperty': setProperty,
  'bpmn.elements.changeType': changeType,
  'bpmn.elements.remove': remove,
  'bpmn.elements.move': move,
  'bpmn.elements.arrange': async (diagram) => (await import('./arrangement/arrange')).arrange(diagram),
  'bpmn.document.getXml': ({ bpmnComponentAdapter }) => bpmnComponentAdapter.getXml(),
  'bpmn.document.exportSvg': async ({ bpmnComponentAdapter: adapter }) =>
    (await loadRenderer()).renderDiagramSvgOffscreen(await adapter.getXml(), adapter.getCanvas().getView().plane),
  'bpmn.document.exportPng': async ({ bpmnComponentAdapter: adapter }) =>
    encodeBase64(await (await loadRenderer()).renderDiagramPngOffscreen(await adapter.getXml(), adapter.getCanvas().getView().plane)),
  'bpmn.document.undo'(diagram) {
    // An empty history is an answer, not an error, so a caller can undo repeatedly until success
    // is false.
    if (!diagram.canUndo()) return { success: false, reason: 'Nothing to undo' };
    diagram.bpmnComponentAdapter.getCommandStack().undo(); // that of the user also ends a name that is being typed
    return { success: true };
  },
  'bpmn.document.redo'(diagram) {
    if (!diagram.canRedo()) return { success: false, reason: 'Nothing to redo' };
    diagram.bpmnComponentAdapter.getCommandStack().redo();
    return { success: true };
  },
};

/** Lets programs read and change the diagrams that editors show. The first argument is the document's URI; without it the focused one is meant. */
export function registerBpmnAutomationCommands(halvek: Halvek): void {
  const { commands, editors } = halvek;
  for (const [name, operate] of Object.entries(operations))
    commands.register(name, async (uri?: string, ...args: never[]) => operate(await resolveAutomationDocument(halvek, uri), ...args));
  commands.register('bpmn.document.new', async () => {
    const { uri, label } = editors.createNewEditorDocumentAsBuffer(BPMN_DOCUMENT_TYPE);
    return { uri, label };
  });
}

/**
 * The reader yields a data URL, of which all up to the first comma is cut off. The bytes 1, 2, 3
 * come as 'data:…;base64,AQID' and leave 'AQID'. Base64 itself contains no comma.
 */
function encodeBase64(bytes: Uint8Array): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve((reader.result as string).replace(/^[^,]*,/, ''));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(new Blob([bytes as BlobPart]));
  });
}
