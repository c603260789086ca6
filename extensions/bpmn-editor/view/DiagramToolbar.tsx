import { Checkbox } from '../../../components/forms/Checkbox';
import { EditorToolbar, EditorToolbarLeft, EditorToolbarRight } from '../../../components/frame/EditorFrame';
import { EditorToolbarButton, EditorToolbarMenu } from '../../../components/frame/editorToolbarItems';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';

/** The first side is the one that the changes lead away from. */
export const compareCommands = {
  currentToSaved: 'bpmnDiff.openDiffCurrentDataVsOriginalData',
  savedToCurrent: 'bpmnDiff.openDiffOriginalDataVsCurrentData',
};

export function DiagramToolbar({ quarrow, editorDocument }: EditorRendererProps) {
  const { commands, settings } = quarrow;
  const compare = editorDocument.metadata.fileChangedFromOutside ? compareCommands.currentToSaved : compareCommands.savedToCurrent;
  return (
    <EditorToolbar>
      <EditorToolbarLeft>
        {commands.isRegistered(compare) && (
          <EditorToolbarButton
            quarrow={quarrow}
            icon="mdi mdi-file-compare"
            label="Show changes"
            tooltip="Show changes"
            command={compare}
            commandArgs={[editorDocument]}
          />
        )}
        <EditorToolbarButton quarrow={quarrow} icon="fad fa-file-export" label="Export as..." command="std.editor.showExportDialog.bpmn" />
      </EditorToolbarLeft>
      <EditorToolbarRight>
        <span className="editor-toolbar__item">
          <Checkbox
            quarrow={quarrow}
            label="Show Grid"
            checked={settings.get('bpmn.showGrid')}
            onChange={() => commands.executeCommand('bpmn.editor.toggleShowGrid')}
          />
        </span>
        <EditorToolbarMenu
          quarrow={quarrow}
          icon="fad fa-send-back"
          label="Arrange"
          tooltip="Arrange selected elements"
          menuId="bpmn/editor-toolbar/alignment"
          menuArgs={[]}
        />
        <EditorToolbarButton
          quarrow={quarrow}
          icon="far fa-compress-arrows-alt"
          label="Zoom to viewport"
          tooltip="Zoom to viewport"
          command="std.editor.zoomToViewport"
          commandArgs={[editorDocument]}
        />
      </EditorToolbarRight>
    </EditorToolbar>
  );
}
