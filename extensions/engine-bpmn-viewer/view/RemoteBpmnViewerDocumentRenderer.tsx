/*
 * Draws the editor tab of a deployed definition: toolbar, title with start buttons, and the
 * diagram area with its loading, error and not-found content. The model supplies the ids, the
 * definition and the load status, while engines and settings are read during rendering, which is
 * why the component listens to events of editors, engines and settings. Until a definition is
 * there, the title uses the requested id and the start buttons are left out. Everything that
 * changes state goes through commands or model.load().
 */
import { EditorFrame, EditorTitle, EditorTitleLeft, EditorTitleRight } from '../../../components/frame/EditorFrame';
import { EditorLoadingError } from '../../../components/frame/EditorLoadingError';
import { EditorTitleIcon, EditorTitleText } from '../../../components/frame/editorTitleItems';
import { useEditorDocumentModel } from '../../../components/useEditorDocumentModel';
import { useEvent } from '../../../components/useEvent';
import type { EditorRendererProps } from '../../../workbench/editors/EditorDocument';
import type { Halvek } from '../../../workbench/Halvek';
import { ListLoadingIndicator } from '../../engine-core/shared/ListLoadingIndicator';
import { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { getDetailLevelSetting } from '../shared/DiagramKind';
import { EngineDiagramContent } from '../shared/EngineDiagramContent';
import { viewerKind } from '../viewerKind';
import { VersionBanner } from './VersionBanner';
import { ViewerToolbar } from './ViewerToolbar';

/** The tab of a deployed definition. */
export function RemoteBpmnViewerDocumentRenderer({ quarrow, editorDocument }: EditorRendererProps) {
  // Gives the model, an Error when there is none to show, or something falsy while there is
  // nothing to draw yet; the two early returns below handle the latter cases.
  const model = useEditorDocumentModel(quarrow, editorDocument, RemoteBpmnViewerDocumentModel);
  useEvent(quarrow.editors, 'EVENT_EDITOR_DOCUMENT_DATA_UPDATED');
  useEvent(quarrow.editors, 'EVENT_EDITOR_DOCUMENT_METADATA_UPDATED');
  useEvent(quarrow.engines, 'EVENT_ENGINE_INFO_UPDATED');
  useEvent(quarrow.settings, 'EVENT_SETTINGS_CHANGED');
  // These returns must stay below the hooks above: React needs the same hooks in the same order on
  // each render.
  if (!model) return null;
  if (model instanceof Error) return <EditorLoadingError errorMessage={model} />;
  const { engineUrl, engineDisplayName, processDefinition, requestedProcessDefinitionId, requestedProcessInstanceId } = model;
  // May be undefined, hence the optional access to it further down.
  const status = model.getCurrentData();
  // The instance id wins when the tab was requested for an instance. A request for instance "42"
  // reads "BPMN of Process Instance 42 was not found on the target engine.", one for definition
  // "Order" reads "BPMN Order was not found on the target engine."
  const missing = requestedProcessInstanceId
    ? `BPMN of Process Instance ${requestedProcessInstanceId}`
    : `BPMN ${requestedProcessDefinitionId}`;
  // This builds the click handler and opens nothing yet; the list page gets the engine's URL and
  // display name when the link is clicked.
  const openList = quarrow.commands.getClickHandler()('tolvaneBrowser.openProcessModelListPage', [
    { engineUrl, displayName: engineDisplayName },
  ]);
  return (
    <EditorFrame>
      <ViewerToolbar quarrow={quarrow} editorDocument={editorDocument} model={model} />
      <EditorTitle>
        <EditorTitleLeft>
          <EditorTitleIcon quarrow={quarrow} icon="RemoteBpmnViewer/document/MainView/HeroIcon" />
          <EditorTitleText
            label={`BPMN: ${processDefinition?.id ?? requestedProcessDefinitionId}`}
            sublabel={
              <>
                {engineDisplayName} /{' '}
                <button type="button" className="btn-link" onClick={openList}>
                  Process Models
                </button>
              </>
            }
          />
        </EditorTitleLeft>
        {processDefinition && (
          <EditorTitleRight>
            <StartButton quarrow={quarrow} model={model} label="Start" command="engineRemoteBpmnViewer.startProcessAndOpenDebugger" />
            <StartButton
              quarrow={quarrow}
              model={model}
              label="Custom Start"
              command="engineRemoteBpmnViewer.customStartProcessAndOpenDebugger"
            />
          </EditorTitleRight>
        )}
      </EditorTitle>
      <EngineDiagramContent
        quarrow={quarrow}
        engineUrl={engineUrl}
        status={status}
        diagram={processDefinition && model}
        dataObjectDetailLevel={quarrow.settings.get(getDetailLevelSetting(viewerKind))}
        errorTitle="Loading BPMN failed"
        notFound={<EditorLoadingError title="Not found" subtitle={`${missing} was not found on the target engine.`} />}
        retry={() => void model.load()}
      >
        {!model.isMostRecentDiagramVersion && <VersionBanner quarrow={quarrow} model={model} />}
        {status?.isLoadingDiagram && <ListLoadingIndicator loadingState="loading" />}
      </EngineDiagramContent>
    </EditorFrame>
  );
}

/**
 * The command must accept the model as its sole argument, because the button passes nothing else.
 */
interface StartButtonProps {
  quarrow: Halvek;
  model: RemoteBpmnViewerDocumentModel;
  label: string;
  command: string;
}

/**
 * Checks and runs the command with the same arguments, so the enabled rule judges exactly the
 * model that would be started. The check happens while rendering: the button changes between
 * enabled and disabled when the tab is drawn again, not by itself.
 */
const StartButton = ({ quarrow: { commands }, model, label, command }: StartButtonProps) => (
  <button
    type="button"
    className="btn btn-sm btn-secondary"
    title="Starts a new Process Instance for one of the diagrams processes and opens it in the debugger"
    disabled={!commands.isCommandEnabled(command, [model])}
    onClick={() => commands.executeCommand(command, [model])}
  >
    {label}
  </button>
);
