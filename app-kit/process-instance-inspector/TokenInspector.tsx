/*
 * Shows the start and end token of one execution or of the process instance, each of which can be
 * maximized into a dialog. With several flow nodes selected a list decides whose tokens are seen,
 * and that focus is mirrored in the address of the page. The focus belongs to one particular
 * selection, which is why it is stored together with it and dropped when the selection changes.
 */
import { useEffect, useState } from 'react';
import type { FlowNodeInstance } from '../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance } from '../../engine-client/records/ProcessInstance';
import { getPageParameter, setPageParameter } from '../editPageQuery';
import { JsonEditor } from '../JsonEditor';
import { ModalDialog } from '../ModalDialog';
import { InspectorIcon } from './InspectorIcon';
import { InspectorHeading } from './InspectorPanel';

interface Props {
  processInstance: ProcessInstance;
  /** The displayed executions of the selected elements. */
  flowNodeInstances: FlowNodeInstance[];
  close(): void;
}

/** The tokens of a selected flow node, or of the process instance while none is selected. */
export function TokenInspector({ processInstance, flowNodeInstances, close }: Props) {
  const [focus, setFocus] = useFocus(flowNodeInstances.map(({ flowNodeId }) => flowNodeId));
  // The label of the maximized token, so that at most one is maximized at a time.
  const [maximized, setMaximized] = useState<string | null>(null);
  // The focus is null unless several flow nodes are selected, so a single one is found by the
  // fallback. With nothing selected this is undefined, and the process instance steps in.
  const shown = flowNodeInstances.find(({ flowNodeId }) => flowNodeId === focus) ?? flowNodeInstances[0];
  // The defaults apply to undefined only; a token that is null is shown as null.
  const { startToken = {}, endToken = {} } = shown ?? processInstance;
  const tokens = { 'Start Token': startToken, 'End Token': endToken };

  return (
    <>
      <header className="app-sdk-inspector-panel__header">
        {flowNodeInstances.length > 1 ? (
          <label>
            Select Flow Node:
            <select className="app-sdk-input" value={shown?.flowNodeId} onChange={({ target }) => setFocus(target.value)}>
              {flowNodeInstances.map(({ flowNodeId, flowNodeName }) => (
                <option key={flowNodeId} value={flowNodeId}>
                  {flowNodeName ? `${flowNodeName} (${flowNodeId})` : flowNodeId}
                </option>
              ))}
            </select>
          </label>
        ) : (
          <InspectorHeading flowNode={shown && { id: shown.flowNodeId, name: shown.flowNodeName }} process={processInstance} />
        )}
        <button type="button" title="Close Token Inspector" className="app-sdk-inspector-button" onClick={close}>
          <InspectorIcon name="cross" />
        </button>
      </header>
      {Object.entries(tokens).map(([label, token]) => {
        const isMaximized = label === maximized;
        // The same section serves both places. A maximized token moves into the dialog and leaves
        // the panel, instead of being shown twice.
        const view = (
          <section key={label} className="app-sdk-token">
            <header className="app-sdk-token__header">
              {label}
              <button
                type="button"
                title={isMaximized ? 'Minimize' : 'Maximize'}
                className="app-sdk-inspector-button"
                onClick={() => setMaximized(isMaximized ? null : label)}
              >
                <InspectorIcon name={isMaximized ? 'minimize' : 'maximize'} />
              </button>
            </header>
            <JsonEditor readOnly aria-label={label} value={token} />
          </section>
        );
        if (!isMaximized) return view;
        return (
          <ModalDialog key={label} className="app-sdk-maximized-token" onClose={() => setMaximized(null)}>
            {view}
          </ModalDialog>
        );
      })}
    </>
  );
}

/** Whose tokens are shown when several flow nodes are selected; the address of the page holds it. Another selection begins with its first. */
function useFocus(flowNodeIds: string[]): [flowNodeId: string | null, setFocus: (flowNodeId: string) => void] {
  // Joined to a string because the array is a new one on every render and could not be compared by
  // identity.
  const selection = flowNodeIds.join(' ');
  // The empty selection marks the focus from the address as not yet used, so it waits until flow
  // nodes are selected.
  const [chosen, setChosen] = useState(() => ({ flowNodeId: getPageParameter('tokenInspectorFocus'), selection: '' }));
  // Setting state while rendering makes React render again at once, and it ends there as the
  // selections then match. With B in the address, the first selection of A and B keeps B; a later
  // one of A and C drops it and begins with A.
  if (selection !== chosen.selection) setChosen({ flowNodeId: chosen.selection ? null : chosen.flowNodeId, selection });
  const [first = null, ...others] = flowNodeIds;
  // Only ids of the current selection can win, so an unknown id from the address falls back to the
  // first. For fewer than two flow nodes the focus is null, as there is nothing to choose.
  const focus = others.find((id) => id === chosen.flowNodeId) ?? (others.length > 0 ? first : null);
  useEffect(() => {
    setPageParameter('tokenInspectorFocus', focus);
    // Removes the focus from the address when the inspector goes away. This happens for a closed
    // panel, too, since hiding it undoes its effects; the chosen id stays in state and is written
    // again on opening.
    return () => setPageParameter('tokenInspectorFocus', null);
  }, [focus]);
  // Stored with the current selection, or the comparison above would take it for an outdated one
  // and discard it.
  return [focus, (flowNodeId) => setChosen({ flowNodeId, selection })];
}
