/*
 * Wires the documentation pane into the workbench when the extension is loaded: a command, the
 * pane among the bottom inspectors, and two menu items that run the command. The item in the main
 * menu passes no arguments, so openDocumentation leaves the selection alone; the one on an element
 * passes its id and the diagram's model, so that the element is selected first.
 */
import { assertNotNull } from '../../base/assertNotNull';
import { registerCommands } from '../../workbench/commands/registerCommands';
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem, MenuItems } from '../../workbench/menus/MenuItem';
import { paneProvider } from './documentationPane';
import { openDocumentation, paneId } from './openDocumentation';

const command = 'bpmnDocumentationEditor.workbench.openOrFocusBpmnDocumentationEditor';

export function onLoad(halvek: Halvek): void {
  const { editors, menus, panes } = halvek;
  registerCommands(halvek, {
    [command]: {
      search: ['BPMN: Open Documentation Editor', 'Debugger: Open Documentation Viewer', 'Remote BPMN Viewer: Open Documentation Viewer'],
      run: openDocumentation,
    },
  });
  panes.appendToPaneGroup('bottom', 'inspectors', [
    panes.getPaneViaPaneProvider(paneId, 'bpmn-documentation-editor/pane-providers/inspectors/BpmnDocumentationEditor', { paneProvider }),
  ]);
  menus.registerMenuModifier('std/application/main', async (items: MenuItems) =>
    menus.insertAfterMenuItem(await items, 'view/document-inspector', [
      { type: 'command', id: 'view/bpmn-documentation-editor', label: 'Bpmn Documentation Editor', command },
    ]),
  );
  // The id and the model are bound when the menu is built. Their order in commandArgs must match
  // the parameters of openDocumentation after the first.
  menus.registerMenuModifier('bpmn/element', (items: MenuItems, elementId: string) => {
    const editorDocument = editors.getFocusedEditorDocument();
    assertNotNull(editorDocument, 'editorDocument');
    const item: MenuItem = {
      type: 'command',
      id: 'bpmn/element/view-documentation-of-the-bpmn-element',
      label: 'View documentation of the bpmn element',
      command,
      commandArgs: [elementId, editors.getEditorDocumentModelIfPresent(editorDocument)],
    };
    // The answer takes the form of what came in: an array is extended at once, a promise when it
    // resolves.
    return Array.isArray(items) ? menus.appendToMenu(items, [item]) : items.then((others) => menus.appendToMenu(others, [item]));
  });
}
