/*
 * Draws the bar above a diagram: commands for the file on the left, those for the drawing on the
 * right. The buttons carry only command names and arguments, so what they do is decided by whoever
 * registers those names. The bar has no state and no subscriptions; it shows the metadata and
 * settings as they are when its parent renders it.
 */
import { Checkbox } from '../../../components/forms/Checkbox';
import { EditorToolbar, EditorToolbarLeft, EditorToolbarRight } from '../../../components/frame/EditorFrame';
import { EditorToolbarButton, EditorToolbarMenu } from '../../../components/frame/editorToolbarItems';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';

export function DiagramToolbar({ quarrow, editorDocument }: EditorRendererProps) {
  const { commands, settings } = quarrow;
  // the changes lead away from the first side
  const compare = editorDocument.metadata.fileChangedFromOutside
    ? 'bpmnDiff.openDiffCurrentDataVsOriginalData'
    : 'bpmnDiff.openDiffOriginalDataVsCurrentData';
  // The comparison is offered only if the command for the chosen direction is registered. For a
  // buffer without a file the tooltip gives the reason instead of the action. The grid checkbox
  // takes its state from the setting, and its handler passes no value on: the command toggles the
  // setting, and the next render shows the result.
  return (
    <EditorToolbar>
      <EditorToolbarLeft>
        {commands.isRegistered(compare) && (
          <EditorToolbarButton
            quarrow={quarrow}
            icon="mdi mdi-file-compare"
            label="Show changes"
            tooltip={quarrow.files.isBufferProtocol(editorDocument.uri) ? 'There is no saved version to compare with' : 'Show changes'}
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
          command="std.editor.zoomToViewport"
          commandArgs={[editorDocument]}
        />
      </EditorToolbarRight>
    </EditorToolbar>
  );
}
