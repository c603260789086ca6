import { assertNotNull } from '../../base/assertNotNull';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import type { BpmnElementOf } from '../bpmn-editor/shared/elements/BpmnElement';
import { BpmnElementKind } from '../bpmn-editor/shared/elements/BpmnElementKind';
import { extractEngineUrlFromDocumentUrl } from '../engine-core/shared/documentUris';

/** What is read here of the model of a diagram. */
interface Diagram {
  elements: { getByType<Kind extends BpmnElementKind>(kind: Kind): BpmnElementOf<Kind>[] };
}

export const isDiagram = (editorDocument: EditorDocument | null): boolean => editorDocument?.documentType === 'bpmn';

/** A definition that is deployed on an engine. */
export const isViewer = (editorDocument: EditorDocument | null): boolean => editorDocument?.documentType === 'RemoteBpmnViewerDocument';

/** Null for other documents. */
export const findViewedEngineUrl = (editorDocument: EditorDocument | null): string | null =>
  (isViewer(editorDocument) && extractEngineUrlFromDocumentUrl(editorDocument!.uri)) || null;

export function isSolutionDiagram({ solution }: Halvek, editorDocument: EditorDocument | null): boolean {
  return isDiagram(editorDocument) && solution.hasOpenSolution() && solution.containsEditorDocumentWithUri(editorDocument!.uri);
}

/** The id by which the engine knows the file once it is deployed. */
export async function getDefinitionsId({ editors }: Halvek, editorDocument: EditorDocument): Promise<string> {
  const { elements } = (await editors.getEditorDocumentModel(editorDocument)) as unknown as Diagram;
  const [processDefinition] = elements.getByType(BpmnElementKind.Definition);
  assertNotNull(processDefinition, 'processDefinition');
  return processDefinition.id;
}

export interface ExecutableProcess {
  id: string;
  name?: string;
}

/** The executable processes, whether a pool shows them or the whole diagram is one. */
export async function getExecutableProcesses({ editors }: Halvek, editorDocument: EditorDocument): Promise<ExecutableProcess[]> {
  const { elements } = (await editors.getEditorDocumentModel(editorDocument)) as unknown as Diagram;
  const inPools = elements.getByType(BpmnElementKind.Participant).flatMap(({ process }) => process ?? []);
  return [...inPools, ...elements.getByType(BpmnElementKind.Process)].filter(({ isExecutable }) => isExecutable);
}
