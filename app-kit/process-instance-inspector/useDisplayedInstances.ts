import { useEffect, useMemo, useState } from 'react';
import type { FlowNodeInstance } from '../../engine-client/records/FlowNodeInstance';
import { editPageQuery } from '../editPageQuery';

type DisplayedInstances = Map<string, FlowNodeInstance>;

/**
 * The execution that the diagram shows of each flow node, by its id, and a function that shows another one. It is the newest (the first in
 * the list) unless the address of the page names another.
 */
export function useDisplayedInstances(
  flowNodeInstances: FlowNodeInstance[],
): [displayed: DisplayedInstances, display: (flowNodeInstance: FlowNodeInstance) => void] {
  const [chosenIds, setChosenIds] = useState(() => new URLSearchParams(location.search).getAll('instance'));
  const displayedInstances = useMemo(() => {
    const chosen = flowNodeInstances.filter(({ flowNodeInstanceId }) => chosenIds.includes(flowNodeInstanceId));
    return new Map([...flowNodeInstances.toReversed(), ...chosen].map((instance) => [instance.flowNodeId, instance]));
  }, [flowNodeInstances, chosenIds]);

  useEffect(() => {
    const known = flowNodeInstances.map(getId).filter((id) => chosenIds.includes(id));
    if (known.length === chosenIds.length) return;
    setChosenIds(known);
    writeChosenIds(known, { keepsFragment: false });
  }, [flowNodeInstances, chosenIds]);

  const display = (chosen: FlowNodeInstance) => {
    const executions = flowNodeInstances.filter(({ flowNodeId }) => flowNodeId === chosen.flowNodeId).map(getId);
    const ids = chosenIds.filter((id) => !executions.includes(id));
    if (getId(chosen) !== executions[0]) ids.push(getId(chosen));
    setChosenIds(ids);
    writeChosenIds(ids);
  };
  return [displayedInstances, display];
}

const getId = ({ flowNodeInstanceId }: FlowNodeInstance): string => flowNodeInstanceId;

function writeChosenIds(ids: string[], options?: { keepsFragment: boolean }): void {
  editPageQuery((query) => {
    query.delete('instance');
    for (const id of ids) query.append('instance', id);
  }, options);
}
