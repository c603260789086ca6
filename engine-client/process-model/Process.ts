import type {
  Association,
  BaseElement,
  DataObject,
  DataObjectReference,
  DataStoreReference,
  ExtensionElements,
  FlowElementsContainer,
  LaneSet,
  SequenceFlow,
} from './elements';
import { BpmnType } from './enumerations';
import type { EndEvent, FlowNode, FlowNodeOfType, StartEvent, SubProcess } from './flowNodes';

/** One process of a diagram. The lists are its own; the deep queries add what its sub-processes hold, at any depth. */
export class Process implements BaseElement, FlowElementsContainer {
  id = '';
  name?: string;
  version?: string;
  isExecutable = false;
  /** At most one instance of the process is active at a time. */
  isSingleton = false;
  laneSet?: LaneSet;
  flowNodes: FlowNode[] = [];
  sequenceFlows: SequenceFlow[] = [];
  associations: Association[] = [];
  dataStoreReferences: DataStoreReference[] = [];
  dataObjectReferences: DataObjectReference[] = [];
  dataObjects: DataObject[] = [];
  documentation?: string;
  extensionElements: ExtensionElements = { camundaExtensionProperties: [] };
  /** Collected when it is first asked for. */
  embeddedSubProcesses?: SubProcess[];

  getStartEvents(deep = false): StartEvent[] {
    return this.getFlowNodesByType(BpmnType.startEvent, deep);
  }

  getEndEvents(deep = false): EndEvent[] {
    return this.getFlowNodesByType(BpmnType.endEvent, deep);
  }

  getFlowNodesByType<Type extends BpmnType>(type: Type, deep = false): FlowNodeOfType<Type>[] {
    return filterByType(deep ? this.getAllFlowNodes() : this.flowNodes, type);
  }

  /** Every sub-process at any depth, each before those that it holds itself. */
  getAllEmbeddedSubProcesses(): SubProcess[] {
    this.embeddedSubProcesses ??= collectSubProcesses(this.flowNodes);
    return [...this.embeddedSubProcesses];
  }

  getAllFlowNodes(): FlowNode[] {
    return this.collect('flowNodes');
  }

  getAllSequenceFlows(): SequenceFlow[] {
    return this.collect('sequenceFlows');
  }

  getAllDataObjectReferences(): DataObjectReference[] {
    return this.collect('dataObjectReferences');
  }

  private collect<Name extends 'flowNodes' | 'sequenceFlows' | 'dataObjectReferences'>(name: Name): Process[Name][number][] {
    return [this, ...this.getAllEmbeddedSubProcesses()].flatMap((container: FlowElementsContainer) => container[name]);
  }
}

export function filterByType<Type extends BpmnType>(flowNodes: FlowNode[], type: Type): FlowNodeOfType<Type>[] {
  return flowNodes.filter((flowNode): flowNode is FlowNodeOfType<Type> => flowNode.bpmnType === type);
}

function collectSubProcesses(flowNodes: FlowNode[]): SubProcess[] {
  return filterByType(flowNodes, BpmnType.subProcess).flatMap((subProcess) => [subProcess, ...collectSubProcesses(subProcess.flowNodes)]);
}
