/*
 * Collects the topics of service tasks and the form names of user tasks from an open BPMN diagram
 * and runs one low-code command for each. The checks go from the document to its model to the
 * names found, and each one that stops the run reports its own text. An undefined result means
 * that all commands went through; otherwise the caller gets the text of the problem.
 */
import type { Element, ModdleElement } from 'bpmn-js/lib/model/Types';
import { wasCancelled } from '../../base/wasCancelled';
import type { Halvek } from '../../workbench/Halvek';
import { getCustomProperties, getFlowName } from '../bpmn-editor/shared/elements/businessObjects';
import { pickLowCodeUrl } from './pickLowCodeUrl';

/** What is read of a diagram's model. */
interface Diagram {
  isReadyForInteraction(): boolean;
  /**
   * The cast checks nothing at run time, so the test of the document type has to come first.
   */
  bpmnComponentAdapter: {
    getCanvas(): { getRootElement(): Element };
    getElementRegistry(): { getAll(): Element[] };
  };
}

/**
 * Has the low-code editor make all that the diagram of the first editor group names. Never fails: the user is told why it could not go on, and
 * so is the caller.
 */
export async function addAllImplementations(halvek: Halvek): Promise<string | undefined> {
  const { commands, editors } = halvek;
  const report = (text: string) => {
    commands.executeCommand('std.notifications.showError', [text, 'lowcode']);
    return text;
  };
  try {
    const [editorDocument] = editors.getActiveEditorDocuments();
    if (!editorDocument) return report('Please open a BPMN diagram first.');
    if (editorDocument.documentType !== 'bpmn') return report('Please open a BPMN diagram.');
    const diagram = (await editors.getEditorDocumentModel(editorDocument)) as unknown as Diagram;
    if (!diagram.isReadyForInteraction()) return report('Please wait for the diagram to load.');
    const adapter = diagram.bpmnComponentAdapter;
    const flowName = getFlowName(adapter.getCanvas().getRootElement().businessObject);
    const objects = adapter
      .getElementRegistry()
      .getAll()
      .map(({ businessObject }): ModdleElement => businessObject);
    // External tasks come first, then forms; objects without a name drop out. Three service tasks,
    // one of them without a topic, and one user task with a form give three additions.
    const additions = [
      ...objects.map((object) => ['lowcode.addExternalTask', getTopic(object)] as const),
      ...objects.map((object) => ['lowcode.addCustomForm', getFormName(object)] as const),
    ].filter(([, name]) => name);
    if (additions.length === 0) return report('No External Tasks with topics or UserTasks with custom forms found in this diagram.');
    const url = await pickLowCodeUrl(halvek); // asked once, not for each
    // One after the other, as each command works in the same editor page. The first failure ends
    // the loop, and what was added before it stays.
    for (const [command, name] of additions) await commands.executeCommand(command, [flowName, name, url]);
  } catch (error) {
    console.error('Error adding implementations:', error);
    const problem = `Failed to add implementations to LowCode. ${(error as Error).message}`;
    // A user who cancelled the choice of address needs no error message, but the caller still gets
    // the text.
    return wasCancelled(error as Error) ? problem : report(problem);
  }
}

const getTopic = (object: ModdleElement): string | undefined =>
  object.$type === 'bpmn:ServiceTask' ? object.get('camunda:topic') : undefined;

const getFormName = (object: ModdleElement): string | undefined =>
  object.$type === 'bpmn:UserTask'
    ? getCustomProperties(object).find(({ name }) => name === 'customForm' || name === 'preferredControl')?.value
    : undefined;
