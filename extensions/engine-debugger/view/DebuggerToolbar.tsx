/*
 * Draws the toolbar of the debugger: export and navigation to related documents on the left, view
 * controls and the user menu on the right. Buttons run commands, whereas the auto-follow checkbox
 * writes a setting and reads its state back from the model. Buttons that need data of the process
 * instance are left out until it is there.
 */
import { Checkbox } from '../../../components/forms/Checkbox';
import { EditorToolbar, EditorToolbarLeft, EditorToolbarRight } from '../../../components/frame/EditorFrame';
import { EditorToolbarButton, EditorToolbarMenu } from '../../../components/frame/editorToolbarItems';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import type { EngineDebuggerDocumentModel } from '../document/EngineDebuggerDocumentModel';
import { DEBUGGER_DOCUMENT_TYPE } from '../documentTypes';
import { autoFollowSetting } from '../settings';

/**
 * Needs both the editor document and its model, because the commands differ in what they take:
 * zooming works on the document, export and refresh on the model.
 */
export function DebuggerToolbar({ quarrow, editorDocument, model }: EditorRendererProps & { model: EngineDebuggerDocumentModel }) {
  const { engine, engineUrl, processInstance, rootProcessInstanceId } = model;
  // The empty object lets the ids be undefined while no instance is loaded, so the conditions
  // below hide the parent and root buttons instead of failing.
  const { parentProcessInstanceId, processDefinitionId, processInstanceId, processModelId } = processInstance ?? {};
  const button = (label: string, icon: string, command: string, commandArgs: unknown[], tooltip?: string) => (
    <EditorToolbarButton quarrow={quarrow} icon={icon} label={label} tooltip={tooltip} command={command} commandArgs={commandArgs} />
  );
  // The root button appears when the root is not already the parent. In a chain A, B, C the
  // debugger of C offers parent B and root A; that of B offers just the parent, since A is both. A
  // root instance has no parent and shows neither button. Offline, the checkbox is disabled but
  // still shows the model's value. The user menu falls back to "Not logged in" when there is no
  // active user with a display name.
  return (
    <EditorToolbar>
      <EditorToolbarLeft>
        {button('Export as...', 'fad fa-file-export', `std.editor.showExportDialog.${DEBUGGER_DOCUMENT_TYPE}`, [model])}
        {processInstance &&
          button('Open Process Model', 'fad fa-file treeview__icon--fa-file', 'tolvaneBrowser.openRemoteDiagram', [
            { engineUrl, processDefinitionId, processInstanceId, processModelId },
          ])}
        {parentProcessInstanceId &&
          button('Go to Parent Process Instance', 'fal fa-arrow-from-bottom', 'engineDebugger.goToParentProcessInstance', [
            engineUrl,
            parentProcessInstanceId,
          ])}
        {parentProcessInstanceId &&
          rootProcessInstanceId &&
          rootProcessInstanceId !== parentProcessInstanceId &&
          button('Go to Root Process Instance', 'fal fa-arrow-from-bottom', 'engineDebugger.focusOrOpen', [
            engineUrl,
            rootProcessInstanceId,
          ])}
      </EditorToolbarLeft>
      <EditorToolbarRight>
        <span className="editor-toolbar__item">
          <Checkbox
            quarrow={quarrow}
            label="Auto follow"
            checked={model.isAutoFollowEnabled}
            disabled={!engine.isOnline}
            onChange={({ target }) => quarrow.settings.set(autoFollowSetting, target.checked)}
          />
        </span>
        {button('Refresh', 'far fa-sync-alt', 'engineDebugger.refresh', [model], 'Refresh')}
        {button('Zoom to viewport', 'far fa-compress-arrows-alt', 'std.editor.zoomToViewport', [editorDocument], 'Zoom to viewport')}
        <EditorToolbarMenu
          quarrow={quarrow}
          icon="tolvaneBrowser/landing-page/user-selection"
          label={quarrow.engines.getCurrentActiveUser(engineUrl)?.displayName ?? 'Not logged in'}
          menuId="tolvane-browser/user-list/logged-in-users"
          menuArgs={[{ engineUrl, authorityUrl: quarrow.engines.getEngineInfoFromCache(engineUrl)?.authorityAddress }]}
        />
      </EditorToolbarRight>
    </EditorToolbar>
  );
}
