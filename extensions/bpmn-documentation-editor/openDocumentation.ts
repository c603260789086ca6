import type { Halvek } from '../../workbench/Halvek';
import type { EditedDiagram } from './diagramModels';

export const paneId = 'inspectors/bpmn_documentation_editor';

/** Of the bottom area, in the unit of its size. */
const size = 50;
/** Milliseconds until the area is drawn, and from then until the diagram has its new place. */
const [drawingTime, resizingTime] = [100, 150];
const zoomToViewport = 'std.editor.zoomToViewport';

/** Shows the pane with half of the height, and the whole diagram in the other half. */
export function openDocumentation({ commands, editors, panes }: Halvek, elementId?: string, model?: EditedDiagram | null): void {
  if (elementId && model) model.selection.selectElement(elementId);
  panes.setVisibilityOfPaneAreaByPaneId(paneId, true);
  setTimeout(() => {
    panes.updatePaneAreaSize('bottom', size);
    setTimeout(() => {
      const commandArgs = [editors.getFocusedEditorDocument()];
      if (commands.isCommandEnabled(zoomToViewport, commandArgs)) commands.executeCommand(zoomToViewport, commandArgs);
    }, resizingTime);
  }, drawingTime);
}
