import type { CommandTable } from '../../../workbench/commands/registerCommands';
import type { EditorDocument } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import type { TreeViewMediator } from '../../../workbench/tree/TreeViewMediator';
import { dataObjectDetailLevels } from '../../bpmn-editor/shared/dataObjectDetailLevels';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { inspectorTreeId, REMOTE_BPMN_VIEWER_DOCUMENT_TYPE } from '../documentTypes';
import { detailLevelSetting, markers } from '../markers';

const inspectorPane = 'inspectors/editor_document_inspector';
const showInspector = ({ panes }: Halvek) => panes.setVisibilityOfPaneAreaByPaneId(inspectorPane, true);
const mayInspect = ({ editors, settings }: Halvek) =>
  settings.get('workbench.contributorMode') === true &&
  editors.getFocusedEditorDocument()?.documentType === REMOTE_BPMN_VIEWER_DOCUMENT_TYPE;

/** What the canvas shows, and where. */
export const viewCommands: CommandTable = {
  'engineRemoteBpmnViewer.workbench.openOrFocusInspector': {
    search: ['Remote BPMN Viewer: Open Inspector', 'Remote BPMN Viewer: Show Inspector', 'Remote BPMN Viewer: Toggle Inspector'],
    enabled: mayInspect,
    run: showInspector,
  },
  'engineRemoteBpmnViewer.workbench.openAndFocusRemoteBpmnViewerSettings': {
    search: ['Remote BPMN Viewer: Open Settings', 'Remote BPMN Viewer: Show Settings'],
    enabled: mayInspect,
    async run(halvek) {
      showInspector(halvek);
      if (!halvek.views.isRegistered(inspectorTreeId)) return;
      const tree = halvek.views.getById<TreeViewMediator>(inspectorTreeId);
      await tree.waitForAndSelectEntriesByMetadataFilter((metadata) => metadata?.action === 'show-settings');
    },
  },
  ...Object.fromEntries(
    markers.map(({ command, search, setting }) => [
      command,
      { search, run: ({ settings }: Halvek) => settings.set(setting, !settings.get(setting)) },
    ]),
  ),
  'engineRemoteBpmnViewer.startSettingDataObjectDetailLevel': {
    search: 'Remote BPMN Viewer: Set Data Object Detail Level',
    run: ({ commands }) => commands.executeCommand('engineRemoteBpmnViewer.showDataObjectDetailLevels'),
  },
  'engineRemoteBpmnViewer.showDataObjectDetailLevels': {
    run({ quickJump }) {
      quickJump.show({
        prompt: 'Remote BPMN Viewer: Set Data Object Detail Level ...',
        entries: dataObjectDetailLevels.map(({ id, label }) => ({
          type: 'command',
          label,
          command: 'engineRemoteBpmnViewer.setDataObjectDetailLevel',
          commandArgs: [id],
        })),
      });
    },
  },
  'engineRemoteBpmnViewer.setDataObjectDetailLevel': {
    run: ({ settings }, level: string) => settings.set(detailLevelSetting, level),
  },
  ...forShownDiagram('zoomToActualSize', ({ bpmnViewerComponentAdapter }) => bpmnViewerComponentAdapter.setZoom(1)),
  ...forShownDiagram('zoomToViewport', ({ bpmnViewerComponentAdapter }) => bpmnViewerComponentAdapter.zoomToViewport()),
  ...forShownDiagram('zoomToSelectedElement', (model) => model.zoomToElements(model.selectedElements.slice(0, 1).map(({ id }) => id))),
};

/** A hook by which the editor's command of that name reaches viewers. */
function forShownDiagram(name: string, zoom: (model: RemoteBpmnViewerDocumentModel) => unknown): CommandTable {
  return {
    [`std.editor.${name}.${REMOTE_BPMN_VIEWER_DOCUMENT_TYPE}`]: {
      async run({ editors }, editorDocument: EditorDocument) {
        const model = (await editors.getEditorDocumentModel(editorDocument)) as RemoteBpmnViewerDocumentModel;
        if (model.isReadyForInteraction) await zoom(model);
      },
    },
  };
}
