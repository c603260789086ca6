/*
 * Writes the TypeScript declarations that give the expression editor its suggestions for one
 * process instance. The fixed part describes names such as token and identity, while the members
 * of the token history and the data objects are generated from the diagram. A type for each
 * element is chosen by getTypeName, and buildMembers writes them out as an object type.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import { assertNotNull } from '../../../../base/assertNotNull';
import { BpmnType } from '../../../../engine-client/process-model/enumerations';
import { findViewModelName } from '../../../../engine-client/process-model/view-models/FlowNodeViewModelFactory';
import { escapeForComment, flowNodeViewModels } from '../../../bpmn-editor/shared/flowNodeViewModels';
import type { EngineDebuggerDocumentModel } from '../../document/EngineDebuggerDocumentModel';

/** Their results are in the token's history. */
const typesWithResult: string[] = [
  BpmnType.businessRuleTask,
  BpmnType.callActivity,
  BpmnType.manualTask,
  BpmnType.receiveTask,
  BpmnType.scriptTask,
  BpmnType.sendTask,
  BpmnType.serviceTask,
  BpmnType.subProcess,
  BpmnType.untypedTask,
  BpmnType.userTask,
  BpmnType.startEvent,
  BpmnType.intermediateCatchEvent,
  BpmnType.intermediateThrowEvent,
];

/** TypeScript that tells the code editor which names an expression can use; its comments are markdown. */
export function buildDeclarations(model: EngineDebuggerDocumentModel): string {
  // Callers need a selected element and a diagram viewer that exists already; without either the
  // assertions end the call.
  const [selected] = model.selectedElements;
  assertNotNull(selected, 'selectedElement');
  assertNotNull(model.bpmnViewerComponentAdapter, 'bpmnViewerComponentAdapter');
  const elements = model.bpmnViewerComponentAdapter.getElementRegistry().getAll() as Element[];
  // A set of flow node ids, so an element that ran several times still gives one member.
  const executedIds = new Set(model.executions.flowNodeInstances.map(({ flowNodeId }) => flowNodeId));
  // Both conditions must hold: a gateway that was executed is left out because its type is not
  // listed, and a user task that has not run because its id is not in the set.
  const executed = elements.filter(({ id, type }) => executedIds.has(id) && typesWithResult.includes(type));
  const dataObjects = elements.filter(({ type }) => type === 'bpmn:DataObjectReference');
  const flowNodes = model.processModel?.getAllFlowNodes() ?? [];
  // A service task's own type refines the choice of view model, where the process model knows one.
  // Elements that are not found there are judged by their BPMN type alone, and FlowNodeViewModel
  // is the last resort, so the declarations always name some type.
  const getTypeName = (id: string, type: string) => {
    const flowNode = flowNodes.find((candidate) => candidate.id === id);
    const serviceTaskType = flowNode && 'type' in flowNode ? flowNode.type : undefined;
    return findViewModelName(type, serviceTaskType) ?? 'FlowNodeViewModel';
  };
  // The view model declarations come first in the text, and the types below refer to them by name.
  // Text inside this template is shown to the user in the editor, its comments included.
  return `${flowNodeViewModels}
type Token__History = ${buildMembers(executed, ({ id, type }) => getTypeName(id, type))};
type Token = {
  /** The current token */
  current: object;
  /** The token history with Element IDs as keys. */
  history: Token__History;
};
type Identity = {
  /** The user ID of the Process Instance owner */
  userId: string;
  /** The auth token of the Process Instance owner */
  userToken: string;
  /** The token used by the Process Instance to authorize itself at the authority */
  token: string;
  /** A key-value storage of the claims granted to the identity. */
  claims: { [claimName: string]: any };
};
/** The Process Token. */
declare const token: Token;
/** The identity object is available in token expressions and exposes information about the Process Instance's owner. */
declare const identity: Identity;
/** These expressions allow you to access the View Model of the FlowNode currently being executed. */
declare const currentFlowNode: ${getTypeName(selected.id, selected.shapeType)};
/** ProcessInstance Metadata expressions are used to read and write information about a Process Instance. */
declare const processInstanceMetadata: { [key: string]: string };
/** Correlation Metadata expressions are used to read information about a correlation during the execution of a Process Instance. */
declare const correlationMetadata: {
  [key: string]: string;
  /** The Correlation ID */
  id: string;
};
/** The Correlation ID */
declare const correlationId: string;
type DataObjects = ${buildMembers(dataObjects, () => 'object')};
declare const dataObjects: DataObjects;
`;
}

/**
 * Turns elements into an object type with a documented member for each, keyed by element id. An
 * element 'Task_1' without a name gives the member "Task_1" with '*none*' in its comment.
 */
function buildMembers(elements: Element[], getTypeName: (element: Element) => string): string {
  const members = elements.map((element) => {
    // A name of nothing but spaces counts as no name.
    const name: string = element.businessObject.name?.trim() ?? '';
    return `  /**
   * *Element ID:* ${escapeForComment(element.id)}
   *
   * *Element Name:* ${name ? escapeForComment(name) : '*none*'}
   */
  ${JSON.stringify(element.id)}: ${getTypeName(element)};
`;
  });
  // No elements give an object type without members, which is still valid TypeScript.
  return `{\n${members.join('')}}`;
}
