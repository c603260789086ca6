/*
 * Draws the toolbar above the diagram: export on the left, zoom and the user menu on the right.
 * The buttons hold no logic of their own but name a command and its arguments. Note the difference
 * in arguments: export gets the model, zoom gets the editor document.
 */
import { EditorToolbar, EditorToolbarLeft, EditorToolbarRight } from '../../../components/frame/EditorFrame';
import { EditorToolbarButton, EditorToolbarMenu } from '../../../components/frame/editorToolbarItems';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { REMOTE_BPMN_VIEWER_DOCUMENT_TYPE } from '../documentTypes';

/**
 * The export command's name ends in the document type, so it must be registered under the same
 * constant.
 */
export function ViewerToolbar({ quarrow, editorDocument, model }: EditorRendererProps & { model: RemoteBpmnViewerDocumentModel }) {
  const { engineUrl } = model;
  // Comes from the cache and is undefined while no information about the engine is held; the menu
  // then gets the engine URL with no authority.
  const authorityUrl = quarrow.engines.getEngineInfoFromCache(engineUrl)?.authorityAddress;
  return (
    <EditorToolbar>
      <EditorToolbarLeft>
        <EditorToolbarButton
          quarrow={quarrow}
          icon="fad fa-file-export"
          label="Export as..."
          command={`std.editor.showExportDialog.${REMOTE_BPMN_VIEWER_DOCUMENT_TYPE}`}
          commandArgs={[model]}
        />
      </EditorToolbarLeft>
      <EditorToolbarRight>
        <EditorToolbarButton
          quarrow={quarrow}
          icon="far fa-compress-arrows-alt"
          label="Zoom to viewport"
          command="std.editor.zoomToViewport"
          commandArgs={[editorDocument]}
        />
        <EditorToolbarMenu
          quarrow={quarrow}
          icon="tolvaneBrowser/landing-page/user-selection"
          label={quarrow.engines.getCurrentActiveUser(engineUrl)?.displayName ?? 'Not logged in'}
          menuId="tolvane-browser/user-list/logged-in-users"
          menuArgs={[{ engineUrl, authorityUrl }]}
        />
      </EditorToolbarRight>
    </EditorToolbar>
  );
}
