/*
 * Decides whether the tab shows a full-page error or the diagram with notices above it. An error
 * replaces the diagram when the engine is online and the error is no timeout; otherwise the
 * diagram area stays and hints tell of a lost connection, a timeout, an unsupported engine, an
 * older version or a running load. The canvas element is handed to the model, which attaches the
 * diagram to it, so React draws the surroundings and not the diagram itself.
 */
import './remoteViewer.css';
import { type ReactNode, useEffect, useRef } from 'react';
import { EditorContent } from '../../../components/frame/EditorFrame';
import { EditorLoadingError, EditorLoadingErrorHint } from '../../../components/frame/EditorLoadingError';
import type { Halvek } from '../../../workbench/Halvek';
import { getDataObjectDetailLevel } from '../../bpmn-editor/shared/dataObjectDetailLevels';
import { DeprecatedEngineNotice } from '../../engine-core/shared/DeprecatedEngineNotice';
import { ListLoadingIndicator } from '../../engine-core/shared/ListLoadingIndicator';
import { getShortProcessInstanceId } from '../../engine-core/shared/shortIds';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';
import { detailLevelSetting } from '../markers';

/**
 * Serves both the status view and the version banner.
 */
interface Props {
  quarrow: Halvek;
  model: RemoteBpmnViewerDocumentModel;
}

/**
 * HTTP codes for request timeout, service unavailable and gateway timeout. They are treated as
 * passing, so the user gets a retry in place of an error page.
 */
const timeoutCodes = [408, 503, 504];

/** The diagram, with what the user has to know about it, or why there is none. */
export function RemoteViewerStatusView({ quarrow, model }: Props) {
  const { engines, settings } = quarrow;
  const { engineUrl, engineIsOnline, processDefinition, requestedProcessInstanceId } = model;
  // Without current data all of these are undefined, which reads as no error, not loading and
  // never connected.
  const { connectionGracePeriodExpired, error, initialConnectionDone, isLoadingDiagram } = model.getCurrentData() ?? {};
  // A missing error or code becomes 0, which is not in the list and so is no timeout.
  const isTimeout = timeoutCodes.includes(error?.code ?? 0);
  // While online, code 500 gives the error page, 404 gives "Not found", and 503 falls through to
  // the diagram with a retry hint. While offline, even a 500 falls through, and the connection
  // hint is shown instead.
  if (engineIsOnline && error && !isTimeout) {
    // The fields of the error are picked one by one because message and stack of an Error are not
    // enumerable: JSON.stringify on the error itself would leave them out.
    if (error.code !== 404) {
      return (
        <EditorLoadingError
          title="Loading BPMN failed"
          subtitle="The following error occured while accessing the engine"
          errorMessage={JSON.stringify({ message: error.message, name: error.name, code: error.code, stack: error.stack }, null, 2)}
        />
      );
    }
    // An instance id takes precedence over the definition id, as it is what the user asked for.
    const missing = requestedProcessInstanceId
      ? `BPMN of Process Instance ${requestedProcessInstanceId}`
      : `BPMN ${model.requestedProcessDefinitionId}`;
    return <EditorLoadingError title="Not found" subtitle={`${missing} was not found on the target engine.`} />;
  }
  // The detail level decides which data object types are hidden; the eye icon appears over the
  // diagram as soon as there is at least one.
  const { hiddenTypes, label } = getDataObjectDetailLevel(settings.get(detailLevelSetting));
  return (
    <EditorContent>
      <div className="remote-viewer">
        {!engineIsOnline && <Hint text={getConnectionText(connectionGracePeriodExpired, initialConnectionDone)} />}
        {isTimeout && <EditorLoadingErrorHint errorMessage="Request timed out" retryNowHandler={() => void model.load()} />}
        {engineIsOnline && !engines.connectedEngineIsSupported(engineUrl) && (
          <DeprecatedEngineNotice quarrow={quarrow} engineVersion={engines.getEngineInfoFromCache(engineUrl)?.version} />
        )}
        {!model.isMostRecentDiagramVersion && <VersionBanner quarrow={quarrow} model={model} />}
        {isLoadingDiagram && <ListLoadingIndicator loadingState="loading" />}
        <div className="remote-viewer__diagram">
          {processDefinition ? (
            <Canvas model={model} />
          ) : (
            <div className="editor-loading__backdrop">
              <i className={connectionGracePeriodExpired ? 'fal fa-file-exclamation' : 'fal fa-cog fa-spin'} />
            </div>
          )}
          {hiddenTypes.length > 0 && (
            <div className="remote-viewer__hidden-data-object-elements-hint" title={`Data Object visibility level is set to '${label}'`}>
              <i className="far fa-eye-slash" />
            </div>
          )}
        </div>
      </div>
    </EditorContent>
  );
}

/**
 * Giving up outranks an earlier connection: with both flags true the text is "Engine is not
 * reachable." With both missing, as before the first data arrive, it is "Connecting to engine...".
 */
function getConnectionText(isGivenUp?: boolean, wasConnected?: boolean): string {
  if (isGivenUp) return 'Engine is not reachable.';
  return wasConnected ? 'Connection to engine lost. Attempting to reconnect...' : 'Connecting to engine...';
}

const Hint = ({ text }: { text: string }) => <div className="editor__hint">{text}</div>;

/**
 * Gives the model an empty element to draw in. React fills the ref before it runs effects, so the
 * host exists by then. The value that attachToHtmlElement returns becomes the effect's cleanup,
 * which runs when the model changes or the canvas is unmounted; the arrow function must keep
 * returning it.
 */
function Canvas({ model }: { model: RemoteBpmnViewerDocumentModel }) {
  const host = useRef<HTMLDivElement>(null);
  useEffect(() => model.attachToHtmlElement(host.current!), [model]);
  return <div ref={host} className="remote-viewer__canvas" />;
}

/** The engine starts new instances with another version than the one that is shown. */
function VersionBanner({ quarrow, model }: Props) {
  // An instance id decides both the text and the links: with one, they lead to the instance's
  // debugger and to the definition without that instance; without one, the link refreshes this
  // model.
  const { engineUrl, processDefinition, requestedProcessInstanceId: instanceId } = model;
  // The click handler is fetched at the time of the click, not while rendering, and then called
  // with the event.
  const link = (text: ReactNode, command: string, commandArgs: unknown[]) => (
    <button type="button" className="btn-link" onClick={(event) => quarrow.commands.getClickHandler()(command, commandArgs)(event)}>
      {text}
    </button>
  );
  return (
    <div className="remote-viewer__version-banner">
      <i className="far fa-exclamation-triangle" />
      <div>
        {instanceId ? (
          <>
            You are viewing an older version of this diagram, used by a specific process instance (
            {link(getShortProcessInstanceId(instanceId), 'engineDebugger.focusOrOpen', [engineUrl, instanceId])}).
          </>
        ) : (
          'A new Version of this Diagram has been deployed.'
        )}
        <br />
        {instanceId
          ? link('Click here to see the current version', 'engineRemoteBpmnViewer.focusOrOpen', [engineUrl, processDefinition?.id])
          : link('Click here to refresh', 'engineRemoteBpmnViewer.refreshDiagram', [model])}
      </div>
    </div>
  );
}
