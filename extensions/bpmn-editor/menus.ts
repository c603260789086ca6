import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import { dataObjectDetailLevels, getDataObjectDetailLevel } from './shared/dataObjectDetailLevels';

const divider: MenuItem = { type: 'divider' };

export function registerMenus(halvek: Halvek): void {
  const { menus } = halvek;
  menus.registerMenuModifier('std/application/main', async (items: MenuItem[] | Promise<MenuItem[]>) =>
    menus.insertAfterMenuItem(await items, 'view/editor-tabs', [divider, buildViewMenu(halvek)]),
  );
  menus.registerMenu('bpmn/element', () => [
    command('bpmn/element/copy-selected-elements', 'Copy', 'bpmn.editor.copySelectedElements'),
    command('bpmn/element/paste-elements', 'Paste', 'bpmn.editor.pasteElements'),
    command('bpmn/element/delete-selected-elements', 'Delete', 'bpmn.editor.deleteSelectedElements'),
  ]);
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
}

function buildViewMenu({ settings }: Halvek): MenuItem {
  const toggle = (id: string, label: string, commandId: string, setting: string, isCheckedWhen = true) =>
    command(`view/bpmn-editor/${id}`, label, `bpmn.editor.${commandId}`, { checked: settings.get(setting) === isCheckedWhen });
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

type CommandItem = Extract<MenuItem, { type: 'command' }>;

const command = (id: string, label: string, commandId: string, more: Partial<CommandItem> = {}): MenuItem => ({
  type: 'command',
  id,
  label,
  command: commandId,
  ...more,
});

const submenu = (id: string, label: string, items: MenuItem[]): MenuItem => ({ type: 'menu', id, label, submenu: items });

const arrange = (id: string, label: string, icon: string, commandId: string): MenuItem =>
  command(`bpmn/editor-toolbar/alignment/${id}`, label, `bpmn.editor.${commandId}`, { icon: `mdi mdi-${icon}` });
