import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { TreeViewMediator } from '../../../workbench/tree/TreeViewMediator';
import { dataObjectDetailLevels } from '../../bpmn-editor/shared/dataObjectDetailLevels';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { DEBUGGER_DOCUMENT_TYPE } from '../documentTypes';
import { inspectorTreeId } from '../inspector/inspectorTree';
import { detailLevelSetting, markers } from '../settings';

const isDebuggerFocused = ({ editors }: Halvek) => editors.getFocusedEditorDocument()?.documentType === DEBUGGER_DOCUMENT_TYPE;
const showInspector = ({ panes }: Halvek) => panes.setVisibilityOfPaneAreaByPaneId('inspectors/editor_document_inspector', true);

/** What the diagram and its inspector show, and where. */
export const viewCommands: CommandTable = {
  'engineDebugger.workbench.openOrFocusInspector': {
    search: ['Debugger: Open Inspector', 'Debugger: Show Inspector', 'Debugger: Toggle Inspector'],
    enabled: isDebuggerFocused,
    run: showInspector,
  },
  'engineDebugger.workbench.openAndFocusExpressionRunner': {
    search: ['Debugger: Open Expression Runner', 'Debugger: Show Expression Runner'],
    enabled: isDebuggerFocused,
    async run(halvek) {
      await showInspectorView(halvek, 'show-expression-runner');
      document.getElementById('debugger-expression-runner-expression-input')?.dispatchEvent(new FocusEvent('focus'));
    },
  },
  'engineDebugger.workbench.openAndFocusDebuggerSettings': {
    search: ['Debugger: Open Settings', 'Debugger: Show Settings'],
    enabled: isDebuggerFocused,
    run: (halvek) => showInspectorView(halvek, 'show-settings'),
  },
  ...Object.fromEntries(
    markers.map(({ command, search, setting }) => [
      command,
      { search, run: ({ settings }: Halvek) => settings.set(setting, !settings.get(setting)) },
    ]),
  ),
  'engineDebugger.startSettingDataObjectDetailLevel': {
    search: 'Debugger: Set Data Object Detail Level',
    run: ({ commands }) => commands.executeCommand('engineDebugger.showDataObjectDetailLevels'),
  },
  'engineDebugger.showDataObjectDetailLevels': {
    run({ quickJump }) {
      const command = 'engineDebugger.setDataObjectDetailLevel';
      quickJump.show({
        prompt: 'Debugger: Set Data Object Detail Level ...',
        entries: dataObjectDetailLevels.map(({ id, label }) => ({ type: 'command', label, command, commandArgs: [id] })),
      });
    },
  },
  'engineDebugger.setDataObjectDetailLevel': { run: ({ settings }, level: string) => settings.set(detailLevelSetting, level) },
  'engineDebugger.refresh': { run: (_halvek, model: EngineDebuggerDocumentModel) => model.refresh() },
  ...forShownDiagram('zoomToActualSize', (model) => model.setZoom(1)),
  ...forShownDiagram('zoomToViewport', (model) => model.zoomToViewport()),
  ...forShownDiagram('zoomToSelectedElement', (model) => model.zoomToElements(model.selectedElements.slice(0, 1).map(({ id }) => id))),
};

/** Before the inspector was first shown, there is no view to choose. */
async function showInspectorView(halvek: Halvek, action: string): Promise<void> {
  showInspector(halvek);
  if (!halvek.views.isRegistered(inspectorTreeId)) return;
  const tree = halvek.views.getById<TreeViewMediator>(inspectorTreeId);
  await tree.waitForAndSelectEntriesByMetadataFilter((metadata) => metadata?.action === action);
}

/** A hook by which the editor's command of that name reaches debuggers. */
function forShownDiagram(name: string, zoom: (model: EngineDebuggerDocumentModel) => unknown): CommandTable {
  return {
    [`std.editor.${name}.${DEBUGGER_DOCUMENT_TYPE}`]: {
      async run({ editors }, editorDocument: EditorDocument) {
        const model = (await editors.getEditorDocumentModel(editorDocument)) as EngineDebuggerDocumentModel;
        if (model.isReadyForInteraction) await zoom(model);
      },
    },
  };
}
