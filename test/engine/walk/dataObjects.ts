import type { ProcessInstance } from '../store/records';
import type { Step } from './Step';
import { getScopes } from './variables';
import type { Walk } from './Walk';

/** Gives the data objects of a process instance the values that the diagram sets. */
export function seedDataObjects(walk: Walk, processInstance: ProcessInstance): void {
  for (const { id, initialValue } of walk.diagrams.getScope(processInstance).dataObjectReferences) {
    if (initialValue?.trim()) write(walk, id, processInstance.processInstanceId, 'initial-value', JSON.parse(initialValue));
  }
}

/** Writes what a flow node puts into data objects when it ends: what its association says, else its end token. */
export function writeDataObjects(step: Step, token: unknown): void {
  const { walk, node, instance, processInstance } = step;
  if (!('dataOutputAssociations' in node)) return;
  for (const { targetRef, dataSource } of node.dataOutputAssociations) {
    // a sub-process may write a data object of the process around it
    const owner = getScopes(walk, processInstance).findLast((scope) =>
      walk.diagrams.getScope(scope).dataObjectReferences.some(({ id }) => id === targetRef),
    );
    if (!targetRef || !owner) continue; // a data store: nobody reads it
    const currentDataObject = walk.store.dataObjectInstances.findLast(
      ({ dataObjectId, processInstanceId }) => dataObjectId === targetRef && processInstanceId === owner.processInstanceId,
    )?.value;
    const value = dataSource?.trim() ? step.evaluate(dataSource, token, { currentDataObject }) : token;
    write(walk, targetRef, owner.processInstanceId, instance.flowNodeInstanceId, value);
  }
}

function write(walk: Walk, dataObjectId: string, processInstanceId: string, flowNodeInstanceId: string, value: unknown): void {
  const now = new Date().toISOString();
  walk.store.dataObjectInstances.push({ dataObjectId, processInstanceId, flowNodeInstanceId, value, createdAt: now, updatedAt: now });
}
