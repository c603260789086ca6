/*
 * Opens or focuses the documentation editor, if its command is registered, and selects the element
 * in any case, without waiting for the editor to open.
 */
import type { Halvek } from '../../../workbench/Halvek';
import type { BpmnDocumentSelection } from '../document/BpmnDocumentSelection';

const openDocumentation = 'bpmnDocumentationEditor.workbench.openOrFocusBpmnDocumentationEditor';

/** The documentation editor follows the selection. */
export function showDocumentation({ commands }: Halvek, selection: BpmnDocumentSelection, elementId: string): void {
  if (commands.isRegistered(openDocumentation)) commands.executeCommand(openDocumentation);
  selection.selectElement(elementId);
}
