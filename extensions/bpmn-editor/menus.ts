/*
 * Builds the editor's menus: its part of the application's view menu, the context menu of an
 * element, the alignment menu and the menu of a form field. Registration hands over functions, so
 * items are built when a menu is asked for and reflect the settings, focus and elements of that
 * moment. Items do no work themselves; they name a command by its id and may carry arguments for
 * it.
 */
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem, MenuItems } from '../../workbench/menus/MenuItem';
import type { BpmnDocumentModel } from './document/BpmnDocumentModel';
import { findDiagram } from './findDiagram';
import { findProcess } from './search/findProcess';
import { dataObjectDetailLevels, getDataObjectDetailLevel } from './shared/dataObjectDetailLevels';
import { BpmnElementKind } from './shared/elements/BpmnElementKind';

/**
 * The same object stands in several menus, so it must not be changed in place.
 */
const divider: MenuItem = { type: 'divider' };

export function registerMenus(halvek: Halvek): void {
  const { menus } = halvek;
  // The items may arrive as a promise, hence the await before inserting. The divider goes in
  // first, to set the new submenu apart from the editor tabs item above it.
  menus.registerMenuModifier('std/application/main', async (items: MenuItems) =>
    menus.insertAfterMenuItem(await items, 'view/editor-tabs', [divider, buildViewMenu(halvek)]),
  );
  menus.registerMenu('bpmn/element', (elementId: string) => buildElementMenu(halvek, elementId));
  menus.registerMenu('bpmn/editor-toolbar/alignment', () => [
    arrange('align-left', 'Align to the left', 'align-horizontal-left', 'alignSelectedElementsLeft'),
    arrange('align-center', 'Align to the center', 'align-horizontal-center', 'alignSelectedElementsCenter'),
    arrange('align-right', 'Align to the right', 'align-horizontal-right', 'alignSelectedElementsRight'),
    divider,
    arrange('align-top', 'Align to the top', 'align-vertical-top', 'alignSelectedElementsTop'),
    arrange('align-middle', 'Align to the middle', 'align-vertical-center', 'alignSelectedElementsMiddle'),
    arrange('align-bottom', 'Align to the bottom', 'align-vertical-bottom', 'alignSelectedElementsBottom'),
    divider,
    arrange('distribute-horizontally', 'Distribute horizontally', 'distribute-horizontal-center', 'distributeSelectedElementsHorizontally'),
    arrange('distribute-vertically', 'Distribute vertically', 'distribute-vertical-center', 'distributeSelectedElementsVertically'),
  ]);
  menus.registerMenu('bpmn/userTask/formField', (model: BpmnDocumentModel, taskId: string, fieldId: string, index: number) => {
    // The default arguments point at the field the menu was opened for. The id "copy-form-field"
    // with command "copy" becomes "bpmn/user-task/form-field/copy-form-field" and
    // "bpmn.formField.copy".
    const item = (id: string, label: string, commandId: string, commandArgs: unknown[] = [model, taskId, fieldId, index]) =>
      command(`bpmn/user-task/form-field/${id}`, label, `bpmn.formField.${commandId}`, { commandArgs });
    // Paste passes its own arguments without a field id, as it needs a place in the list and not a
    // field.
    return [
      item('move-form-field-up', 'Move up', 'moveUp'),
      item('move-form-field-down', 'Move down', 'moveDown'),
      divider,
      item('copy-form-field', 'Copy', 'copy'),
      item('paste-form-field', 'Paste', 'paste', [model, taskId, index]),
      divider,
      item('delete-form-field', 'Remove form field', 'delete'),
    ];
  });
}

/**
 * Returns a plain array, except for a call activity with a process id: its target has to be looked
 * up, so a promise comes back. Callers have to cope with both.
 */
function buildElementMenu(halvek: Halvek, elementId: string): MenuItems {
  // These three get no element id, unlike the items below.
  const items = [
    command('bpmn/element/copy-selected-elements', 'Copy', 'bpmn.editor.copySelectedElements'),
    command('bpmn/element/paste-elements', 'Paste', 'bpmn.editor.pasteElements'),
    command('bpmn/element/delete-selected-elements', 'Delete', 'bpmn.editor.deleteSelectedElements'),
  ];
  // Without a shown diagram in focus, or with an id it does not hold, the menu ends after the
  // three general items.
  const element = findDiagram(halvek)?.elements.getById(elementId);
  if (!element) return items;
  items.push(divider);
  // Kept aside and not pushed yet, because the item for the called process goes before it.
  const inTextEditor = command(
    'bpmn/element/open-element-in-text-editor',
    'Open element in text editor',
    'bpmn.editor.openElementInTextEditor',
    { commandArgs: [halvek.editors.getFocusedEditorDocument(), elementId] },
  );
  if (element.type !== BpmnElementKind.CallActivity || !element.processModelId) return [...items, inTextEditor];
  const { processModelId, startEventId } = element;
  return findProcess(halvek, processModelId).then((process) => {
    // A process id that leads to no known process gets no link, and the rest of the menu stays as
    // it is.
    if (!process) return [...items, inTextEditor];
    // The first entry is the command, the rest are its arguments. With start event "Start_1" the
    // item jumps to that symbol in the process's document; without one it only opens or focuses
    // the document.
    const [commandId, ...commandArgs] = startEventId
      ? ['std.editor.gotoSymbolInDocument', process.uri, startEventId]
      : ['std.editor.focusOrOpenDocument', process.uri];
    return [...items, command('bpmn/element/go-to-called-process', 'Go to called process', commandId!, { commandArgs }), inTextEditor];
  });
}

function buildViewMenu({ settings }: Halvek): MenuItem {
  // Two items can show opposite states of one setting: with bpmn.showUnsupportedElements at false
  // "Supported" is checked, at true "All" is. The comparison is strict, so a value that is no
  // boolean checks neither.
  const toggle = (id: string, label: string, commandId: string, setting: string, isCheckedWhen = true) =>
    command(`view/bpmn-editor/${id}`, label, `bpmn.editor.${commandId}`, { checked: settings.get(setting) === isCheckedWhen });
  // Compared by identity below, so this has to be an entry of dataObjectDetailLevels itself; an
  // equal copy would leave every level unchecked.
  const currentLevel = getDataObjectDetailLevel(settings.get('bpmn.dataObjectDetailLevel'));
  return submenu('view/bpmn-editor', 'BPMN Editor', [
    submenu('view/bpmn-editor/elements', 'Show BPMN Elements', [
      toggle('show-elements/only-supported', 'Supported', 'showUnsupportedElements', 'bpmn.showUnsupportedElements', false),
      toggle('show-elements/all', 'All', 'showUnsupportedElements', 'bpmn.showUnsupportedElements'),
    ]),
    divider,
    toggle('show-grid', 'Show BPMN Grid', 'toggleShowGrid', 'bpmn.showGrid'),
    toggle(
      'show-internal-custom-properties',
      'Show internal custom properties',
      'toggleShowInternalCustomProperties',
      'bpmn.showInternalCustomProperties',
    ),
    divider,
    submenu('view/bpmn-editor/overlays', 'Overlays', [
      toggle('data-contract-marker', 'Data Contract', 'showDataContractMarker', 'bpmn.showDataContractMarker'),
      toggle(
        'data-object-initial-value-marker',
        'Data Object Initial Value',
        'showDataObjectInitialValueMarker',
        'bpmn.showDataObjectInitialValueMarker',
      ),
      toggle('documentation-marker', 'Documentation', 'showDocumentationMarker', 'bpmn.showDocumentationMarker'),
      toggle(
        'multiple-outgoing-sequence-flows-markers',
        'Multiple Outgoing Sequence Flows',
        'showMultipleOutgoingSequenceFlowsMarkers',
        'bpmn.showMultipleOutgoingSequenceFlowsMarkers',
      ),
      toggle('pre-and-post-script-markers', 'Pre- & Post- Script', 'showPreAndPostScriptMarkers', 'bpmn.showPreAndPostScriptMarkers'),
      toggle('overlays/task-skipped', 'Task Skipped Marker', 'toggleTaskSkippedMarker', 'bpmn.showTaskSkippedMarker'),
    ]),
    submenu(
      'view/bpmn-editor/data-object-details-editor',
      'Data Object Detail Level',
      dataObjectDetailLevels.map((level) =>
        command(
          `view/bpmn-editor/data-object-details-editor/${level.label.toLowerCase().replaceAll(' ', '-')}`,
          level.label,
          'bpmn.editor.setDataObjectDetailLevel',
          { commandArgs: [level.id], checked: level === currentLevel },
        ),
      ),
    ),
  ]);
}

/**
 * Narrowed to command items, so that extra fields such as checked or commandArgs are type-checked.
 */
type CommandItem = Extract<MenuItem, { type: 'command' }>;

/**
 * The extra fields are spread last and would therefore win over the four set here.
 */
const command = (id: string, label: string, commandId: string, more: Partial<CommandItem> = {}): MenuItem => ({
  type: 'command',
  id,
  label,
  command: commandId,
  ...more,
});

const submenu = (id: string, label: string, items: MenuItem[]): MenuItem => ({ type: 'menu', id, label, submenu: items });

/**
 * The icon is named apart from the id because the two differ: "align-left" has the classes "mdi
 * mdi-align-horizontal-left" and runs "bpmn.editor.alignSelectedElementsLeft".
 */
const arrange = (id: string, label: string, icon: string, commandId: string): MenuItem =>
  command(`bpmn/editor-toolbar/alignment/${id}`, label, `bpmn.editor.${commandId}`, { icon: `mdi mdi-${icon}` });
