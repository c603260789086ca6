/*
 * Checks both sides of a comparison URI and then reads their texts, from the file or from the open
 * document. The checks go from the URI itself to the existence of the files and then to their
 * type, so the message names the first thing that is wrong. A failure rejects the promise, and the
 * model either fails to open or stores the message on a reload.
 */
import type { Halvek } from '../../../workbench/Halvek';
import { loadXml } from '../../bpmn-editor/shared/loadXml';
import { parseBpmnDiffUri } from '../comparisonUri';

const reader = 'BpmnDiffDocumentModel.create';

/** The two texts that a comparison URI names. Says what is wrong with it when there are none. */
export async function readComparedTexts(halvek: Halvek, uri: string): Promise<[before: string, after: string]> {
  const { editors, files } = halvek;
  const { beforeUri, beforeData, afterUri, afterData } = parseBpmnDiffUri(uri);
  if (!beforeUri) throw new Error(`${reader}: Missing search param 'beforeUri' in: ${uri}`);
  if (!afterUri) throw new Error(`${reader}: Missing search param 'afterUri' in: ${uri}`);
  if (files.isBufferProtocol(beforeUri)) {
    throw new Error(
      `The beforeUri "${beforeUri}" is a buffer document (not persisted on the file system) so there is no data to create a diff against`,
    );
  }
  const sides = [
    ['before', beforeUri],
    ['after', afterUri],
  ] as const;
  for (const [side, sideUri] of sides) {
    // Only local files are looked up on the disk; other URIs go on to the check of their type.
    if (files.isLocalFilename(sideUri) && !(await files.doesFileOrDirectoryExist(files.getLocalFilenameForUri(sideUri))))
      throw new Error(`The ${side} file "${files.getLocalBasename(sideUri)}" does not exist`);
  }
  for (const [side, sideUri] of sides) {
    // Asks first whether there is a definition, so that a URI without one gets the same message as
    // a file of another type.
    const isDiagram =
      editors.hasDocumentTypeDefinitionForUri(sideUri) && editors.getDocumentTypeDefinitionByUri(sideUri).documentType === 'bpmn';
    if (!isDiagram) throw new Error(`The ${side} file "${files.getLocalBasename(sideUri)}" is not a BPMN file`);
  }
  return [await readComparedText(halvek, beforeUri, beforeData), await readComparedText(halvek, afterUri, afterData)];
}

/** An edit whose XML is still being written shows as a line end, which is no change. */
export async function readComparedText(halvek: Halvek, uri: string, data?: string): Promise<string> {
  // Anything but 'current', also a missing value, means the saved file.
  const xml = data === 'current' ? await getCurrentXml(halvek.editors, uri) : await loadXml(halvek.files, uri);
  return xml.trimEnd();
}

async function getCurrentXml(editors: Halvek['editors'], uri: string): Promise<string> {
  const editorDocument = editors.getEditorDocumentByUri(uri);
  if (!editorDocument) throw new Error(`${reader}: Could not retrieve current data: ${uri}`);
  // The model is needed to complete pending edits, and the data is read only after that wait.
  const model = await editors.getEditorDocumentModel(editorDocument);
  // who types in the document beside its comparison goes on
  if (editors.getFocusedEditorDocument() !== editorDocument) await model.completeEdits();
  const { current } = editorDocument.data;
  // An empty text counts as missing, too.
  if (!current) throw new Error(`${reader}: Could not retrieve current xml: ${uri}`);
  return current as string;
}
