/*
 * Builds the object that scripts and expressions read, from a step and the records in the store.
 * The scopes are worked out once and shared: token history and data objects are both gathered from
 * the process instance and the ones it is embedded in. Where several records share a key, the last
 * one stays, because the entries are turned into an object in order.
 */
import { FlowNodeViewModelFactory } from '../../../engine-client/process-model/view-models/FlowNodeViewModelFactory';
import type { ProcessInstance } from '../store/records';
import type { Step } from './Step';
import type { Walk } from './Walk';

/** What scripts and expressions see. */
export function getVariables({ walk, node, instance, processInstance }: Step, token: unknown = instance.startToken): object {
  const scopes = getScopes(walk, processInstance);
  // Counts runs of this flow node in this process instance only, whatever their state; enclosing
  // scopes do not add to it.
  const executions = walk.store.getFlowNodeInstances(instance.processInstanceId).filter(({ flowNodeId }) => flowNodeId === node.id);
  const { correlationId, processModelId, processModelName, processModelVersion, processDefinitionId, hash } = processInstance;
  // The correlation id is set after the spread, so a metadata entry called 'id' cannot hide it.
  // Loop results are limited to finished runs with the same multiInstanceMetadataId: if runs of
  // loops A, A and B have finished, an instance of B sees one result.
  return {
    token: { current: token, history: getHistory(walk, scopes) },
    currentFlowNode: FlowNodeViewModelFactory.getViewModel(node, processInstance),
    dataObjects: getDataObjects(walk, scopes),
    correlationMetadata: { ...walk.store.correlations.get(correlationId)?.metadata, id: correlationId },
    processInstanceMetadata: processInstance.metadata,
    flowNodeExecutionCount: executions.length,
    identity: walk.identities.getUser(processInstance.ownerId),
    engine: { id: walk.settings.id, name: walk.settings.name },
    environment: walk.settings.environment,
    processModel: {
      id: processModelId,
      name: processModelName,
      version: processModelVersion,
      definitionId: processDefinitionId,
      definitionHash: hash,
    },
    processModelVersion,
    currentLoopIndex: instance.currentLoopIndex,
    totalLoopElements: instance.totalLoopElements,
    loopResults: executions
      .filter((other) => other.multiInstanceMetadataId === instance.multiInstanceMetadataId && other.state === 'finished')
      .map(({ endToken }) => endToken),
  };
}

/** The instance and, when it runs a sub-process, those around it, the outermost first. */
export function getScopes(walk: Walk, processInstance: ProcessInstance): ProcessInstance[] {
  // An instance that has a parent but no embeddedProcessModelId ends the chain, so it sees no
  // tokens or data objects of its parent.
  const parent = processInstance.embeddedProcessModelId && walk.store.processInstances.get(processInstance.parentProcessInstanceId!);
  return parent ? [...getScopes(walk, parent), processInstance] : [processInstance];
}

/** The newest end token of each flow node that has run. */
function getHistory(walk: Walk, scopes: ProcessInstance[]): Record<string, unknown> {
  const finished = scopes
    .flatMap(({ processInstanceId }) => walk.store.getFlowNodeInstances(processInstanceId))
    .filter(({ state }) => state === 'finished');
  // Scopes come outermost first, so an inner result replaces an outer one with the same flow node
  // id. If 'Pack' finished with 1 and later in the list with 2, the history holds 2. The
  // multi-instance token is chosen by the presence of its key, even if its value is undefined.
  return Object.fromEntries(
    finished.map((instance) => [
      instance.flowNodeId,
      'multiInstanceEndToken' in instance ? instance.multiInstanceEndToken : instance.endToken,
    ]),
  );
}

function getDataObjects(walk: Walk, scopes: ProcessInstance[]): Record<string, unknown> {
  const ids = scopes.map(({ processInstanceId }) => processInstanceId);
  // The order is that of the store's list and not that of the scopes, so for a repeated
  // dataObjectId the later record counts.
  const values = walk.store.dataObjectInstances.filter(({ processInstanceId }) => ids.includes(processInstanceId));
  return Object.fromEntries(values.map(({ dataObjectId, value }) => [dataObjectId, value]));
}
