/*
 * Draws the notice that the shown diagram is not the current version, in one of two forms. For a
 * tab opened for a process instance it links to that instance in the debugger and to the current
 * version; otherwise it offers to refresh the model. It does not check the version itself: the
 * caller renders it when the model is not the most recent one.
 */
import './remoteViewer.css';
import type { Halvek } from '../../../workbench/Halvek';
import { CommandLink } from '../../engine-core/shared/panes/fields';
import { getShortProcessInstanceId } from '../../engine-core/shared/shortIds';
import type { RemoteBpmnViewerDocumentModel } from '../document/RemoteBpmnViewerDocumentModel';

/** The engine starts new instances with another version than the one that is shown. */
export function VersionBanner({ quarrow, model }: { quarrow: Halvek; model: RemoteBpmnViewerDocumentModel }) {
  // The link to the current version passes the definition id without the instance id, as the
  // instance stays bound to its older version.
  const { engineUrl, requestedProcessDefinitionId, requestedProcessInstanceId: instanceId } = model;
  return (
    <div className="remote-viewer__version-banner">
      <i className="far fa-exclamation-triangle" />
      {instanceId ? (
        <div>
          You are viewing an older version of this diagram, used by a specific process instance (
          <CommandLink quarrow={quarrow} command="engineDebugger.focusOrOpen" args={[engineUrl, instanceId]}>
            {getShortProcessInstanceId(instanceId)}
          </CommandLink>
          ).
          <br />
          <CommandLink quarrow={quarrow} command="engineRemoteBpmnViewer.focusOrOpen" args={[engineUrl, requestedProcessDefinitionId]}>
            Click here to see the current version
          </CommandLink>
        </div>
      ) : (
        <div>
          A new Version of this Diagram has been deployed.
          <br />
          <CommandLink quarrow={quarrow} command="engineRemoteBpmnViewer.refreshDiagram" args={[model]}>
            Click here to refresh
          </CommandLink>
        </div>
      )}
    </div>
  );
}
