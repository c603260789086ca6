import type { Element } from 'bpmn-js/lib/model/Types';
import { assertNotNull } from '../../../base/assertNotNull';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { DataObjectInstance } from '../../../engine-client/records/DataObjectInstance';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { DataObjectRecord, FlowNodeRecord } from '../engineAdapter/DebuggerSelectionRecord';
import type { EngineDebuggerDocumentModel } from './EngineDebuggerDocumentModel';

declare module '../../../workbench/editors/EditorDocumentModel' {
  interface EditorDocumentModelEvents<Data> {
    EVENT_DEBUGGER_SELECTED_FLOW_NODE_INSTANCE_CHANGED: [];
  }
}

/** Which execution of the selected flow node the user looks at, or which value of the selected data object. */
export class ExecutionChoice {
  selectedMultiInstanceId: string | null = null;
  /** Null: the user has chosen none, and the newest is shown. A value of a data object goes by the execution that wrote it. */
  private selectedFlowNodeInstanceId: string | null = null;
  /** For the next change of the selection: what is chosen together with the element. */
  private nextChoice: (() => void) | null = null;

  constructor(private readonly model: EngineDebuggerDocumentModel) {}

  get selectedFlowNodeInstance(): FlowNodeInstance | null {
    const [record] = this.model.selectedElements;
    if (record?.type !== 'FlowNode') return null;
    return this.findChosen(record.flowNodeInstances);
  }

  get selectedDataObjectInstance(): DataObjectInstance | null {
    const [record] = this.model.selectedElements;
    if (record?.type !== 'DataObject') return null;
    return this.findChosen(record.dataObjectValues);
  }

  /** The execution that stands for the flow node on the diagram. */
  getSelectedFlowNodeInstanceByFlowNode({ id, flowNodeInstances }: FlowNodeRecord): FlowNodeInstance | undefined {
    const find = (flowNodeInstanceId?: string | null) =>
      flowNodeInstances.find((instance) => instance.flowNodeInstanceId === flowNodeInstanceId);
    return (
      find(this.model.executions.subProcessChoices.get(id)?.flowNodeInstanceId) ??
      find(this.selectedFlowNodeInstanceId) ??
      flowNodeInstances[0]
    );
  }

  /** Of a data object inside a sub-process, the values of the chosen run. */
  getSelectableDataObjectInstancesByDataObject({ id, dataObjectValues }: DataObjectRecord): DataObjectInstance[] {
    const { executions, processModel } = this.model;
    const holds = ({ dataObjectReferences }: { dataObjectReferences: { id: string }[] }) =>
      dataObjectReferences.some((reference) => reference.id === id);
    if (processModel && holds(processModel)) return dataObjectValues;
    const subProcess = processModel?.getAllEmbeddedSubProcesses().find(holds);
    if (!subProcess) return [];
    const shownIds = executions.findProcessInstanceIdsIn(subProcess.id);
    return dataObjectValues.filter(({ processInstanceId }) => shownIds.has(processInstanceId));
  }

  getSelectedDataObjectInstanceByDataObject(record: DataObjectRecord): DataObjectInstance | undefined {
    const values = this.getSelectableDataObjectInstancesByDataObject(record);
    return values.find(({ flowNodeInstanceId }) => flowNodeInstanceId === this.selectedFlowNodeInstanceId) ?? values[0];
  }

  /** Also takes the id of a data object's value, for which no execution may be shown. */
  selectFlowNodeInstance(flowNodeInstanceId: string): void {
    const previousId = this.selectedFlowNodeInstanceId;
    const instance = this.findFlowNodeInstance(flowNodeInstanceId);
    const changedSubProcessIds =
      instance?.flowNodeType === BpmnType.subProcess ? this.model.executions.subProcessChoices.choose(instance) : [];
    this.selectedFlowNodeInstanceId = flowNodeInstanceId;
    this.model.updateMetadata({ selectedFlowNodeInstanceId: flowNodeInstanceId });
    this.model.emit('EVENT_DEBUGGER_SELECTED_FLOW_NODE_INSTANCE_CHANGED');
    this.model.drawing.refreshSequenceFlows();
    for (const id of changedSubProcessIds) this.refreshSubProcess(id);
    this.refreshInstance(previousId);
    if (!instance) return;
    this.model.drawing.refreshFlowNode(instance.flowNodeId);
    const { multiInstanceMetadataId } = instance;
    if (multiInstanceMetadataId && multiInstanceMetadataId !== this.selectedMultiInstanceId)
      this.selectMultiInstance(multiInstanceMetadataId);
  }

  selectDataObjectInstance(flowNodeInstanceId: string): void {
    this.selectFlowNodeInstance(flowNodeInstanceId);
  }

  selectMultiInstance(multiInstanceId: string): void {
    this.selectedMultiInstanceId = multiInstanceId;
    this.model.updateMetadata({ selectedMultiInstanceId: multiInstanceId });
    const isMember = ({ multiInstanceMetadataId }: FlowNodeInstance) => multiInstanceMetadataId === multiInstanceId;
    const current = this.findFlowNodeInstance(this.selectedFlowNodeInstanceId);
    if (!current || !isMember(current))
      this.selectFlowNodeInstance(this.model.executions.flowNodeInstances.find(isMember)?.flowNodeInstanceId ?? '');
  }

  /** Selects the flow node with this one of its executions. */
  navigateToFlowNodeInstance(flowNodeInstanceId: string): void {
    const targetFlowNodeInstance = this.findFlowNodeInstance(flowNodeInstanceId);
    assertNotNull(targetFlowNodeInstance, 'targetFlowNodeInstance');
    this.selectElementAnd(targetFlowNodeInstance.flowNodeId, () => this.selectFlowNodeInstance(flowNodeInstanceId));
  }

  /** From the execution that the diagram shows to the next older one, or with -1 to the next newer one, and round again at the end. */
  navigateToNextFlowNodeInstance(flowNodeId: string, step = 1): void {
    const record = this.model.executions.findFlowNode(flowNodeId);
    if (!record) return;
    const { flowNodeInstances } = record;
    const shown = flowNodeInstances.indexOf(this.getSelectedFlowNodeInstanceByFlowNode(record)!);
    const { flowNodeInstanceId } = flowNodeInstances.at((shown + step) % flowNodeInstances.length)!;
    if (this.selectedFlowNodeInstance?.flowNodeId === flowNodeId) this.selectFlowNodeInstance(flowNodeInstanceId);
    else this.navigateToFlowNodeInstance(flowNodeInstanceId);
  }

  /** Selects the data object with the value that this execution wrote; without an id the first one that it wrote to. */
  navigateToDataObjectInstance(flowNodeInstanceId: string, dataObjectId?: string): void {
    const targetDataObjectInstance = this.model.executions.dataObjectValues.find(
      (value) => value.flowNodeInstanceId === flowNodeInstanceId,
    );
    assertNotNull(targetDataObjectInstance, 'targetDataObjectInstance');
    this.selectElementAnd(dataObjectId ?? targetDataObjectInstance.dataObjectId, () => {
      this.selectedFlowNodeInstanceId = flowNodeInstanceId;
    });
    this.refreshInstance(flowNodeInstanceId);
  }

  /** A plain selection forgets which execution was chosen. */
  followSelection(selection: Element[]): void {
    const choose = this.nextChoice;
    this.nextChoice = null;
    const previousId = this.selectedFlowNodeInstanceId;
    this.selectedFlowNodeInstanceId = null;
    this.selectedMultiInstanceId = null;
    choose?.();
    if (previousId !== this.selectedFlowNodeInstanceId) this.refreshInstance(previousId);
    this.model.emit('EVENT_DEBUGGER_SELECTED_FLOW_NODE_INSTANCE_CHANGED');
    this.model.updateMetadata({
      selection: selection.map(({ id, type }) => ({ id, type })),
      hasSelection: selection.length > 0,
      selectedFlowNodeInstanceId: this.selectedFlowNodeInstanceId,
    });
  }

  private refreshInstance(flowNodeInstanceId: string | null): void {
    const instance = this.findFlowNodeInstance(flowNodeInstanceId);
    if (instance) this.model.drawing.refreshFlowNode(instance.flowNodeId);
  }

  private selectElementAnd(elementId: string, choose: () => void): void {
    this.nextChoice = choose;
    this.model.selectElement(elementId);
    this.nextChoice = null;
  }

  private refreshSubProcess(flowNodeId: string): void {
    const subProcess = this.model.processModel?.getAllEmbeddedSubProcesses().find(({ id }) => id === flowNodeId);
    for (const { id } of subProcess ? [subProcess, ...subProcess.flowNodes] : []) this.model.drawing.refreshFlowNode(id);
  }

  private findFlowNodeInstance(flowNodeInstanceId: string | null): FlowNodeInstance | undefined {
    return flowNodeInstanceId
      ? this.model.executions.flowNodeInstances.find((instance) => instance.flowNodeInstanceId === flowNodeInstanceId)
      : undefined;
  }

  /** Of several records with the chosen id, the newest. */
  private findChosen<Item extends { flowNodeInstanceId: string }>(items: Item[]): Item | null {
    const id = this.selectedFlowNodeInstanceId;
    return (id ? items.find(({ flowNodeInstanceId }) => flowNodeInstanceId === id) : items[0]) ?? null;
  }
}
