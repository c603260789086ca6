/*
 * Brings together the diagram, toolbar, token panel and dialogs for one process instance. The
 * outer component starts anew for another instance id, the next one fetches the instance and waits
 * for its diagram, and the view holds the state its parts share. Data flows down from the
 * inspected instance and the map of displayed executions. Clicks below a flow node come back up as
 * a choice to offer, an execution to display or one to retry, and the view opens the palette or
 * the dialog accordingly.
 */
import { type ComponentType, useState } from 'react';
import type { FlowNodeInstance } from '../../engine-client/records/FlowNodeInstance';
import { ProcessInstanceState } from '../../engine-client/records/ProcessInstance';
import { CommandPalette } from '../command-palette/CommandPalette';
import { getPageParameter, setPageParameter } from '../editPageQuery';
import { InspectorPanel } from './InspectorPanel';
import {
  InspectorToolbar,
  InspectorToolbarDivider,
  ProcessRefreshButton,
  RetryProcessButton,
  TerminateProcessButton,
  TokenInspectorButton,
} from './InspectorToolbar';
import { InstanceDiagram } from './InstanceDiagram';
import { type InspectedInstance, isRetryable } from './inspectedInstance';
import { type Choice, type OverlayButtonOptions, OverlayButtonRow } from './OverlayButtonRow';
import { RetryProcessInstanceDialog } from './RetryProcessInstanceDialog';
import { TokenInspector } from './TokenInspector';
import { useDisplayedInstances } from './useDisplayedInstances';
import { useInspectedInstance } from './useInspectedInstance';

/**
 * The switches for the toolbar; those for the buttons on the diagram are inherited, so one set of
 * props controls both.
 */
interface ViewOptions extends OverlayButtonOptions {
  showProcessRefreshButton?: boolean;
  showProcessRetryButton?: boolean;
  showProcessTerminateButton?: boolean;
  showTokenInspectorButton?: boolean;
}

export interface ProcessInstanceInspectorProps extends ViewOptions {
  processInstanceId: string;
  /** Shown until the process instance is there. */
  loadingComponent?: ComponentType;
}

/** Follows a process instance on its diagram. The address of the page holds what is looked at. */
export const ProcessInstanceInspector = (props: ProcessInstanceInspectorProps) => <Inspector key={props.processInstanceId} {...props} />;

function Inspector({ processInstanceId, loadingComponent: Loading, ...options }: ProcessInstanceInspectorProps) {
  // Nothing is there at first, so the view mounts only after an instance with a diagram has
  // arrived.
  const [inspected, refresh] = useInspectedInstance(processInstanceId);
  // another version of the diagram begins anew: it lacks the markers and overlays of the last one
  if (inspected?.processInstance.xml)
    return <InspectorView key={inspected.processInstance.xml} inspected={inspected} refresh={() => void refresh()} {...options} />;
  // Also shown for an instance that came without xml, since there would be no diagram to draw.
  return Loading ? <Loading /> : <p className="app-sdk-inspector-loading">Fetching diagram...</p>;
}

interface ViewProps extends ViewOptions {
  inspected: InspectedInstance;
  refresh(): void;
}

/**
 * The options go on to the button rows as a whole; the row reads its own switches and passes over
 * those of the toolbar.
 */
function InspectorView({ inspected, refresh, ...options }: ViewProps) {
  const { processInstance, flowNodeInstances } = inspected;
  // Maps the id of a flow node to the execution on show; display changes which one that is.
  // Diagram, rows and token panel read the same map and so agree with each other.
  const [displayedInstances, display] = useDisplayedInstances(flowNodeInstances);
  // May contain elements that were not executed. These have no entry in displayedInstances and
  // drop out below, so a selection of one executed and one untouched element gives the token panel
  // a single execution.
  const [selectedElementIds, setSelectedElementIds] = useState<string[]>([]);
  // The address is read once, on mounting; from then on the state leads and the address follows.
  const [isTokenInspectorOpen, setTokenInspectorOpen] = useState(() => getPageParameter('tokenInspector') === 'true');
  // Null keeps the palette closed. The rows fill this in with their entries.
  const [choice, setChoice] = useState<Choice | null>(null);
  // Three cases: null means no dialog, an empty object a retry of the whole process instance, and
  // an object with a flowNodeInstance a retry from there. So the dialog has to test for null and
  // not for a missing flow node.
  const [retried, setRetried] = useState<{ flowNodeInstance?: FlowNodeInstance } | null>(null);

  // State and address must change together, or a reload would bring back the wrong one. Closed is
  // written as null instead of 'false', as only 'true' is read as open.
  const toggleTokenInspector = (isOpen: boolean) => {
    setTokenInspectorOpen(isOpen);
    setPageParameter('tokenInspector', isOpen ? 'true' : null);
  };
  const { showProcessRefreshButton, showProcessRetryButton, showProcessTerminateButton, showTokenInspectorButton } = options;
  // Needed apart from the token button, because the divider belongs only between two groups that
  // are both there.
  const hasActions = showProcessRefreshButton || showProcessRetryButton || showProcessTerminateButton;

  return (
    <div className="app-sdk-inspector">
      <CommandPalette
        isOpen={choice !== null}
        placeholder={choice?.placeholder ?? ''}
        entries={choice?.entries ?? []}
        onConfirm={({ choose }) => {
          // Runs before the palette is closed, and closing has the last word: an entry that
          // offered a further choice from here would see it cleared again by the next line.
          choose();
          setChoice(null);
        }}
        onClose={() => setChoice(null)}
      />
      <RetryProcessInstanceDialog
        isOpen={retried !== null}
        onClose={() => setRetried(null)}
        processInstance={processInstance}
        flowNodeInstance={retried?.flowNodeInstance}
      />
      {(hasActions || showTokenInspectorButton) && (
        <InspectorToolbar>
          {showProcessRefreshButton && <ProcessRefreshButton onClick={refresh} />}
          {showProcessRetryButton && <RetryProcessButton disabled={!isRetryable(processInstance)} onClick={() => setRetried({})} />}
          {showProcessTerminateButton && (
            <TerminateProcessButton
              processInstanceId={processInstance.processInstanceId}
              disabled={processInstance.state !== ProcessInstanceState.running}
            />
          )}
          {hasActions && showTokenInspectorButton && <InspectorToolbarDivider />}
          {showTokenInspectorButton && (
            <TokenInspectorButton
              isOpen={isTokenInspectorOpen}
              open={() => toggleTokenInspector(true)}
              close={() => toggleTokenInspector(false)}
            />
          )}
        </InspectorToolbar>
      )}
      <InspectorPanel isOpen={isTokenInspectorOpen}>
        <TokenInspector
          processInstance={processInstance}
          flowNodeInstances={selectedElementIds.flatMap((id) => displayedInstances.get(id) ?? [])}
          close={() => toggleTokenInspector(false)}
        />
      </InspectorPanel>
      <InstanceDiagram
        inspected={inspected}
        displayedInstances={displayedInstances}
        setSelectedElementIds={setSelectedElementIds}
        drawButtons={(displayed) => (
          <OverlayButtonRow
            {...options}
            inspected={inspected}
            displayed={displayed}
            offerChoice={setChoice}
            display={display}
            retry={(flowNodeInstance) => setRetried({ flowNodeInstance })}
          />
        )}
      />
    </div>
  );
}
