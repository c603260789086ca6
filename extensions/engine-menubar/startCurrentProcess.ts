import { waitUntil } from '../../base/waitUntil';
import { DialogResponse } from '../../workbench/dialogs/DialogOptions';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { Halvek } from '../../workbench/Halvek';
import { type ExecutableProcess, getExecutableProcesses, isViewer } from './documents';

/** At once, or after asking for start event and token. */
export type StartKind = 'start' | 'customStart';

/** For the process that the document shows now. What is answered starts it, and opens the new instance in the debugger. */
export async function prepareStart(
  halvek: Halvek,
  editorDocument: EditorDocument,
  engineUrl: string,
  kind: StartKind,
): Promise<() => Promise<void>> {
  if (isViewer(editorDocument)) return () => startViewedProcess(halvek, editorDocument, kind);
  const processes = await getExecutableProcesses(halvek, editorDocument);
  return async () => {
    const process = await chooseProcessToStart(halvek, editorDocument.label, processes);
    if (!process) return;
    const { commands, engines } = halvek;
    // of an engine that was held up, the connection comes back some moments after its answer
    await waitUntil(() => engines.isCurrentlyOnline(engineUrl), `The connection to "${engines.getEngineName(engineUrl)}" was lost.`);
    const args = { engineUrl, processModelId: process.id, processModelName: process.name };
    await commands.executeCommand(`engine.${kind}ProcessAndOpenDebugger`, [args]);
  };
}

const getViewerCommand = (kind: StartKind) => `engineRemoteBpmnViewer.${kind}ProcessAndOpenDebugger`;

/** Whether the focused document is a viewer of one. */
export function canStartViewedProcess({ commands, editors }: Halvek): boolean {
  const focused = editors.getFocusedEditorDocument();
  const model = isViewer(focused) ? editors.getEditorDocumentModelIfPresent(focused!) : null;
  return model !== null && commands.isCommandEnabled(getViewerCommand('start'), [model]);
}

/** On the engine from which the viewer has it. */
export async function startViewedProcess({ commands, editors }: Halvek, editorDocument: EditorDocument, kind: StartKind): Promise<void> {
  const model = await editors.getEditorDocumentModel(editorDocument);
  await commands.executeCommand(getViewerCommand(kind), [model]);
}

/** Null when the user chose none of several. */
async function chooseProcessToStart(halvek: Halvek, label: string, processes: ExecutableProcess[]): Promise<ExecutableProcess | null> {
  const [onlyProcess, ...others] = processes;
  if (!onlyProcess) throw new Error(`Diagram "${label}" does not contain any executable processes.`);
  if (others.length === 0) return onlyProcess;
  const entries = processes.map(({ id, name }) => ({ label: name || id, value: id })).toSorted((a, b) => a.label.localeCompare(b.label));
  const { response, formData } = await halvek.dialog.open({
    title: 'Select ProcessModel to start',
    content: { type: 'select', id: 'processModelToStart', entries },
    actions: [
      { label: 'Cancel', response: DialogResponse.Cancel, cancel: true },
      { label: 'Select', response: DialogResponse.Submit, default: true },
    ],
  });
  if (response !== DialogResponse.Submit) return null;
  return processes.find(({ id }) => id === formData!.processModelToStart) ?? null;
}
