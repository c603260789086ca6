/*
 * Holds the executions of a debugged instance and answers what the diagram, the selection and the
 * overlays need to know about them. `setExecutions` stores the lists and groups them by flow node.
 * Most of what reads them sees just the debugged instance and the sub-process runs chosen in
 * `subProcessChoices`. A change of the selected element arrives in `followSelection`, which clears
 * the chosen execution and then applies a choice left by `selectElementAnd`. A change of execution
 * alone goes through `selectFlowNodeInstance`, which sets the state first and then informs
 * listeners and redraws.
 */
import type { Element } from 'bpmn-js/lib/model/Types';
import { assertNotNull } from '../../../base/assertNotNull';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { Process } from '../../../engine-client/process-model/Process';
import type { DataObjectInstance } from '../../../engine-client/records/DataObjectInstance';
import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';
import type { ProcessInstance } from '../../../engine-client/records/ProcessInstance';
import type { BpmnViewerComponentAdapter } from '../../engine-bpmn-viewer/shared/BpmnViewerComponentAdapter';
import { genericTitles } from '../../engine-bpmn-viewer/shared/genericTitles';
import type { DataObjectRecord, DebuggerSelectionRecord, FlowNodeRecord } from '../engineAdapter/DebuggerSelectionRecord';
import { ShapeMappers } from '../engineAdapter/ShapeMappers';
import { DebuggedInstanceModel } from './DebuggedInstanceModel';
import { buildMultiInstances, calculateTokenHistory, findAvailableDataObjectValues, getPreviousIds, isNamedBy } from './executions';
import { SubProcessChoices } from './SubProcessChoices';

/**
 * Merged into the base class's own event map, so that `emit` accepts this name. The event carries
 * no arguments: listeners read the new state from the model. TypeScript merges the two interfaces
 * only if the type parameter is repeated here.
 */
declare module '../../../workbench/editors/EditorDocumentModel' {
  interface EditorDocumentModelEvents<Data> {
    EVENT_DEBUGGER_SELECTED_FLOW_NODE_INSTANCE_CHANGED: [];
  }
}

/**
 * The flow node types to which `getEventsContinuedByFlowNodeInstance` limits its query.
 */
const eventTypes = [BpmnType.boundaryEvent, BpmnType.intermediateCatchEvent, BpmnType.receiveTask, BpmnType.startEvent];

/** What has run, seen through what the user has selected: an element, one of its executions, one run of a sub-process. */
export abstract class DebuggerSelectionModel extends DebuggedInstanceModel {
  /** Null once the document is closed. */
  abstract readonly bpmnViewerComponentAdapter: BpmnViewerComponentAdapter | null;

  /** Of all data objects, the newest first. */
  dataObjectValues: DataObjectInstance[] = [];
  /**
   * Set together with an execution of the group by `selectMultiInstance`, and cleared in
   * `followSelection` when the selected element changes.
   */
  selectedMultiInstanceId: string | null = null;
  /** Null: the user has chosen none, and the newest is shown. A value of a data object goes by the execution that wrote it. */
  protected selectedFlowNodeInstanceId: string | null = null;
  /** Each flow node that has run, whether or not it is shown. */
  protected executedFlowNodes: FlowNodeRecord[] = [];
  /**
   * The lookup runs late and goes in a circle on purpose: `findExecutions` returns executions in
   * shown runs only, and which runs are shown depends on the choices made so far. The candidates
   * for an inner sub-process therefore depend on the run chosen for the outer one.
   */
  protected readonly subProcessChoices = new SubProcessChoices((id) => this.findExecutions(id));
  /**
   * Covers every run, shown or not. The order is the one that `setExecutions` was given, and
   * wherever the first match or index 0 stands for the newest, the code relies on it.
   */
  private sortedFlowNodeInstances: FlowNodeInstance[] = [];
  /** For the next change of the selection: what is chosen together with the element. */
  private nextChoice: ((selection: Element[]) => void) | null = null;

  /**
   * Also called for flow nodes of a sub-process that have not run, so an implementation must cope
   * with an id without executions.
   */
  abstract refreshFlowNodeOverlay(flowNodeId: string): void;
  /**
   * Called after the new execution and the sub-process runs have been set, so an implementation
   * can read both from the model.
   */
  abstract refreshSequenceFlowMarkers(): void;

  /** The debugged one and the chosen runs of its sub-processes. */
  get whitelistedProcessInstanceIds(): string[] {
    // A run that is not chosen is missing here, and with it all its executions drop out of the
    // getters that filter by this list.
    return [...this.subProcessChoices.getProcessInstanceIds(), this.processInstanceId];
  }

  /** All executions in these, the newest first. */
  get flowNodeInstances(): FlowNodeInstance[] {
    // Filtered anew on each access, so keep the result in a variable when it is needed in a loop.
    const shownIds = new Set(this.whitelistedProcessInstanceIds);
    return this.sortedFlowNodeInstances.filter(({ processInstanceId }) => shownIds.has(processInstanceId));
  }

  /** The flow nodes that have run. */
  get flowNodesWithInstances(): FlowNodeRecord[] {
    const shownIds = new Set(this.whitelistedProcessInstanceIds);
    // A record without an execution in the shown runs comes back as null and is dropped here.
    return this.executedFlowNodes.flatMap((record) => filterInstances(record, shownIds) ?? []);
  }

  /**
   * A sequence flow counts as executed when an execution of its target names one of its source as
   * a predecessor. Say a gateway G leads to A and B and only A has run: the execution of A names
   * that of G, so the flow from G to A is returned. B has no record, so its incoming flows are not
   * even looked at. It is not enough that both ends have run, since the token may have come
   * another way.
   */
  get executedSequenceFlows(): Element[] {
    const registry = this.bpmnViewerComponentAdapter?.getElementRegistry();
    const records = new Map(this.flowNodesWithInstances.map((record) => [record.id, record]));
    return [...records.values()].flatMap(({ id, flowNodeInstances }) => {
      // Gathered over all shown executions of the target, so a flow taken in just one round of a
      // loop is found as well.
      const previousIds = new Set(flowNodeInstances.flatMap(getPreviousIds));
      const incoming = ((registry?.get(id) as Element | undefined)?.incoming ?? []) as unknown[] as (Element & { source: Element })[];
      return incoming.filter(
        ({ type, source }) =>
          type === 'bpmn:SequenceFlow' && records.get(source.id)?.flowNodeInstances.some((instance) => isNamedBy(previousIds, instance)),
      );
    });
  }

  /** Before that, nothing is known of what has run. */
  get hasExecutions(): boolean {
    // Asks the unfiltered list, so the answer does not depend on which runs are chosen.
    return this.sortedFlowNodeInstances.length > 0;
  }

  /**
   * Null has two meanings: the flow node has not run at all, or it has run only in runs that are
   * not shown.
   */
  protected findFlowNodeWithInstances(flowNodeId: string): FlowNodeRecord | null {
    const record = this.executedFlowNodes.find(({ id }) => id === flowNodeId);
    return record ? filterInstances(record, new Set(this.whitelistedProcessInstanceIds)) : null;
  }

  /**
   * Both lists must come with the newest first. The steps depend on each other: the records are
   * built from the stored executions, and the choices are revised last because their lookup reads
   * these records.
   */
  protected setExecutions(flowNodeInstances: FlowNodeInstance[], dataObjectInstances: DataObjectInstance[]): void {
    this.sortedFlowNodeInstances = flowNodeInstances;
    this.dataObjectValues = dataObjectInstances;
    this.executedFlowNodes = this.mapFlowNodeInstancesToFlowNodes();
    this.subProcessChoices.reviseAll();
  }

  private mapFlowNodeInstancesToFlowNodes(): FlowNodeRecord[] {
    const { bpmnViewerComponentAdapter, processModel } = this;
    if (!bpmnViewerComponentAdapter) return [];
    // The model must be set before the first executions come in, or this throws.
    assertNotNull(processModel, 'processModel');
    const registry = bpmnViewerComponentAdapter.getElementRegistry();
    // Grouping keeps the order within each group, so index 0 is the newest execution of that flow
    // node.
    const groups = Map.groupBy(this.sortedFlowNodeInstances, ({ flowNodeId }) => flowNodeId);
    return [...groups].flatMap(([flowNodeId, flowNodeInstances]) => {
      const element = registry.get(flowNodeId) as Element | undefined;
      if (!element) return []; // it ran, but the diagram does not draw it
      const record = ShapeMappers.FlowNode(element, processModel, flowNodeInstances[0]);
      // Holds the executions of all runs. The narrowing to shown runs happens on reading, so
      // another choice of run needs no new mapping.
      return { ...record, flowNodeInstances, multiInstanceMetadata: buildMultiInstances(flowNodeInstances) };
    });
  }

  get selectedElements(): DebuggerSelectionRecord[] {
    const elements = (this.bpmnViewerComponentAdapter?.getSelection().get() ?? []) as Element[];
    return elements.map((element) => this.describeElement(element));
  }

  /** Null when the diagram does not hold it. */
  findElement(elementId: string): DebuggerSelectionRecord | null {
    const element = this.bpmnViewerComponentAdapter?.getElementRegistry().get(elementId) as Element | undefined;
    return element ? this.describeElement(element) : null;
  }

  /** Also in a run that is not shown; of a multi-instance group the newest. */
  findExecution(id?: string): FlowNodeInstance | undefined {
    // The list starts with the newest, so for the id of a group the first hit is its newest
    // member.
    return this.sortedFlowNodeInstances.find((instance) => instance.flowNodeInstanceId === id || instance.multiInstanceMetadataId === id);
  }

  /**
   * Only the first selected element counts. The result is null when that is no flow node, when it
   * has no shown execution, or when the chosen id belongs to none of them.
   */
  get selectedFlowNodeInstance(): FlowNodeInstance | null {
    const [record] = this.selectedElements;
    if (record?.type !== 'FlowNode') return null;
    return this.findChosen(record.flowNodeInstances);
  }

  get selectedDataObjectInstance(): DataObjectInstance | null {
    const [record] = this.selectedElements;
    if (record?.type !== 'DataObject') return null;
    return this.findChosen(record.dataObjectValues);
  }

  /** The execution that stands for the flow node on the diagram. */
  getSelectedFlowNodeInstanceByFlowNode({ id, flowNodeInstances }: FlowNodeRecord): FlowNodeInstance | undefined {
    // An undefined or null id matches nothing, which lets the next line try one candidate after
    // the other.
    const find = (flowNodeInstanceId?: string | null) =>
      flowNodeInstances.find((instance) => instance.flowNodeInstanceId === flowNodeInstanceId);
    // A chosen run of a sub-process comes before the selected execution, because it stays in force
    // while something else is selected. With executions e3, e2, e1 and e2 selected the result is
    // e2; if neither choice matches it is e3, the newest.
    return find(this.subProcessChoices.get(id)?.flowNodeInstanceId) ?? find(this.selectedFlowNodeInstanceId) ?? flowNodeInstances[0];
  }

  getSelectedSubProcessInstance(flowNodeId: string): FlowNodeInstance | undefined {
    return this.subProcessChoices.get(flowNodeId);
  }

  /** Of a data object inside a sub-process, the values of the chosen run. */
  getSelectableDataObjectInstancesByDataObject({ id, dataObjectValues }: DataObjectRecord): DataObjectInstance[] {
    const holds = ({ dataObjectReferences }: { dataObjectReferences: { id: string }[] }) =>
      dataObjectReferences.some((reference) => reference.id === id);
    // A data object of the process itself belongs to no sub-process run, so its values need no
    // filter.
    if (this.processModel && holds(this.processModel)) return dataObjectValues;
    const subProcess = this.processModel?.getAllEmbeddedSubProcesses().find(holds);
    const run = subProcess && this.subProcessChoices.get(subProcess.id)?.childProcessInstanceId;
    // Without a chosen run there is nothing to attribute values to.
    if (!run) return [];
    const runs = new Set([run]);
    // Values may also be written in sub-processes nested in the chosen run. If that run is p2 and
    // a sub-process execution in p2 has the child p3, then p3 joins the set and is itself searched
    // for children. The set takes each id once, so the walk ends.
    const subProcessInstances = this.sortedFlowNodeInstances.filter(({ flowNodeType }) => flowNodeType === BpmnType.subProcess);
    // a set hands out what is added while it is walked through
    for (const id of runs)
      for (const { processInstanceId, childProcessInstanceId } of subProcessInstances)
        if (processInstanceId === id && childProcessInstanceId) runs.add(childProcessInstanceId);
    return dataObjectValues.filter(({ processInstanceId }) => runs.has(processInstanceId));
  }

  getSelectedDataObjectInstanceByDataObject(record: DataObjectRecord): DataObjectInstance | undefined {
    const values = this.getSelectableDataObjectInstancesByDataObject(record);
    // The value written by the selected execution, or else the newest. It is undefined when there
    // are no values to select from.
    return values.find(({ flowNodeInstanceId }) => flowNodeInstanceId === this.selectedFlowNodeInstanceId) ?? values[0];
  }

  /** Of several records with the chosen id, the newest. */
  private findChosen<Item extends { flowNodeInstanceId: string }>(items: Item[]): Item | null {
    // An id that is not among the items gives null and not the newest one. The fallback to the
    // newest holds only while nothing is chosen.
    const id = this.selectedFlowNodeInstanceId;
    return (id ? items.find(({ flowNodeInstanceId }) => flowNodeInstanceId === id) : items[0]) ?? null;
  }

  private describeElement(element: Element): DebuggerSelectionRecord {
    const { processInstance, processModel } = this;
    // Comes before the assertions, so these elements can be described even before the engine has
    // answered.
    if (element.type in genericTitles) return ShapeMappers.GenericElement(element);
    // All other elements need the engine's data, and describing one before its first answer
    // throws.
    assertNotNull(processInstance, 'processInstance');
    assertNotNull(processModel, 'processModel');
    switch (element.type) {
      case 'bpmn:Participant':
        return ShapeMappers.Participant(element, processInstance);
      case 'bpmn:DataInputAssociation':
        return ShapeMappers.DataInputAssociation(element, processModel);
      case 'bpmn:DataOutputAssociation':
        return ShapeMappers.DataOutputAssociation(element, processModel);
      case 'bpmn:SequenceFlow':
        return ShapeMappers.SequenceFlow(element, processModel);
      case 'bpmn:DataObjectReference':
        return ShapeMappers.DataObject(element, processModel, this.dataObjectValues);
      default:
        return this.describeFlowNode(element, processModel);
    }
  }

  private describeFlowNode(element: Element, processModel: Process): FlowNodeRecord {
    const record = this.executedFlowNodes.find(({ id }) => id === element.id) ?? ShapeMappers.FlowNode(element, processModel);
    // The list is narrowed to the shown runs and may be empty, unlike in the records from
    // `findFlowNodeWithInstances`.
    return { ...record, flowNodeInstances: this.findExecutions(element.id) };
  }

  private findExecutions(id: string): FlowNodeInstance[] {
    return this.findFlowNodeWithInstances(id)?.flowNodeInstances ?? [];
  }

  /** Also takes the id of a data object's value, for which no execution may be shown. */
  selectFlowNodeInstance(flowNodeInstanceId: string): void {
    const previousId = this.selectedFlowNodeInstanceId;
    // Looked up before the sub-process choice changes, while the execution is still found among
    // the shown runs.
    const instance = this.findFlowNodeInstance(flowNodeInstanceId);
    // Has to happen before anything is drawn, because it decides which runs are shown. Returned
    // are the sub-processes whose overlays need a redraw.
    const changedSubProcessIds = instance?.flowNodeType === BpmnType.subProcess ? this.subProcessChoices.choose(instance) : [];
    this.selectedFlowNodeInstanceId = flowNodeInstanceId;
    this.updateMetadata({ selectedFlowNodeInstanceId: flowNodeInstanceId });
    this.emit('EVENT_DEBUGGER_SELECTED_FLOW_NODE_INSTANCE_CHANGED');
    this.refreshSequenceFlowMarkers();
    for (const id of changedSubProcessIds) this.refreshSubProcessOverlays(id);
    // Takes the mark off the execution chosen before. If its run is no longer shown, nothing is
    // found and nothing is drawn.
    this.refreshFlowNodeOverlayByInstance(previousId);
    if (!instance) return;
    this.refreshFlowNodeOverlay(instance.flowNodeId);
    const { multiInstanceMetadataId } = instance;
    // The comparison also ends the mutual calls: `selectMultiInstance` stores its id before it
    // calls back, so the second pass stops here.
    if (multiInstanceMetadataId && multiInstanceMetadataId !== this.selectedMultiInstanceId)
      this.selectMultiInstance(multiInstanceMetadataId);
  }

  selectDataObjectInstance(flowNodeInstanceId: string): void {
    this.selectFlowNodeInstance(flowNodeInstanceId);
  }

  selectMultiInstance(multiInstanceId: string): void {
    // Stored first, see the check at the end of `selectFlowNodeInstance`.
    this.selectedMultiInstanceId = multiInstanceId;
    this.updateMetadata({ selectedMultiInstanceId: multiInstanceId });
    const isMember = ({ multiInstanceMetadataId }: FlowNodeInstance) => multiInstanceMetadataId === multiInstanceId;
    const current = this.findFlowNodeInstance(this.selectedFlowNodeInstanceId);
    // A member that is already selected stays selected; otherwise the newest shown member is
    // taken.
    if (!current || !isMember(current)) this.selectFlowNodeInstance(this.flowNodeInstances.find(isMember)?.flowNodeInstanceId ?? '');
  }

  /** Selects the flow node with this one of its executions. */
  navigateToFlowNodeInstance(flowNodeInstanceId: string): void {
    // Finds only executions in shown runs and throws for others, whereas `findExecution` searches
    // all runs.
    const targetFlowNodeInstance = this.findFlowNodeInstance(flowNodeInstanceId);
    assertNotNull(targetFlowNodeInstance, 'targetFlowNodeInstance');
    // The execution is chosen in a callback because the change of element clears any choice made
    // before it.
    this.selectElementAnd(targetFlowNodeInstance.flowNodeId, () => this.selectFlowNodeInstance(flowNodeInstanceId));
  }

  /** To the next older execution, or with -1 to the next newer one, and round again at the end. */
  navigateToNextFlowNodeInstance(flowNodeId: string, step = 1): void {
    const record = this.findFlowNodeWithInstances(flowNodeId);
    if (!record) return;
    const { flowNodeInstances } = record;
    const selected = this.selectedFlowNodeInstance;
    // When another element is selected, the first call only goes to the execution that the diagram
    // shows for this flow node, without a step. The record is never empty, so there is one.
    if (selected?.flowNodeId !== flowNodeId) {
      this.navigateToFlowNodeInstance(this.getSelectedFlowNodeInstanceByFlowNode(record)!.flowNodeInstanceId);
      return;
    }
    if (flowNodeInstances.length < 2) return;
    const index = flowNodeInstances.findIndex(({ flowNodeInstanceId }) => flowNodeInstanceId === selected.flowNodeInstanceId);
    // The length is added because the remainder of a negative number is negative in JavaScript.
    // With three executions, step -1 from index 0 gives (0 - 1 + 3) % 3 = 2, the oldest, and step
    // 1 from index 2 gives 6 % 3 = 0, the newest.
    const next = index < 0 ? 0 : (index + step + flowNodeInstances.length) % flowNodeInstances.length;
    this.selectFlowNodeInstance(flowNodeInstances[next]!.flowNodeInstanceId);
  }

  /** Selects the data object with the value that this execution wrote; without an id the first one that it wrote to. */
  navigateToDataObjectInstance(flowNodeInstanceId: string, dataObjectId?: string): void {
    // Needed even when `dataObjectId` is given: the call throws if this execution has written no
    // value.
    const targetDataObjectInstance = this.dataObjectValues.find((value) => value.flowNodeInstanceId === flowNodeInstanceId);
    assertNotNull(targetDataObjectInstance, 'targetDataObjectInstance');
    // Sets only the field, which leaves the sub-process choices alone. `followSelection` then
    // writes the metadata and emits the event.
    this.selectElementAnd(dataObjectId ?? targetDataObjectInstance.dataObjectId, () => {
      this.selectedFlowNodeInstanceId = flowNodeInstanceId;
    });
    // `followSelection` redraws only the flow node chosen before, so the one that wrote the value
    // is redrawn here.
    this.refreshFlowNodeOverlayByInstance(flowNodeInstanceId);
  }

  selectElement(elementId: string): void {
    this.bpmnViewerComponentAdapter?.selectElements([elementId]);
  }

  refreshFlowNodeOverlayByInstance(flowNodeInstanceId: string | null): void {
    const instance = this.findFlowNodeInstance(flowNodeInstanceId);
    if (instance) this.refreshFlowNodeOverlay(instance.flowNodeId);
  }

  /** A plain selection forgets which execution was chosen. */
  protected followSelection(selection: Element[]): void {
    // Taken out before it runs, so that it applies to this one change only.
    const choose = this.nextChoice;
    this.nextChoice = null;
    const previousId = this.selectedFlowNodeInstanceId;
    // Both are cleared before the choice is applied, since the choice sets them again.
    this.selectedFlowNodeInstanceId = null;
    this.selectedMultiInstanceId = null;
    choose?.(selection);
    // A choice made just now found no earlier id to redraw, as it had been cleared, so the old
    // overlay is handled here.
    if (previousId !== this.selectedFlowNodeInstanceId) this.refreshFlowNodeOverlayByInstance(previousId);
    // Emitted for plain selections too. If the choice went through `selectFlowNodeInstance`,
    // listeners hear the event twice for one change.
    this.emit('EVENT_DEBUGGER_SELECTED_FLOW_NODE_INSTANCE_CHANGED');
    this.updateMetadata({
      selection: selection.map(({ id, type }) => ({ id, type })),
      hasSelection: selection.length > 0,
      selectedFlowNodeInstanceId: this.selectedFlowNodeInstanceId,
    });
  }

  private selectElementAnd(elementId: string, choose: () => void): void {
    // Works only if the viewer reports the new selection during the call below. If it reports
    // none, for instance because the document is closed, the choice is dropped afterwards and
    // can't attach itself to a later click.
    this.nextChoice = choose;
    this.selectElement(elementId);
    this.nextChoice = null;
  }

  private refreshSubProcessOverlays(flowNodeId: string): void {
    const subProcess = this.processModel?.getAllEmbeddedSubProcesses().find(({ id }) => id === flowNodeId);
    // Another run changes what is shown for the sub-process and for the flow nodes in it, so both
    // are redrawn. An unknown id redraws nothing.
    for (const { id } of subProcess ? [subProcess, ...subProcess.flowNodes] : []) this.refreshFlowNodeOverlay(id);
  }

  private findFlowNodeInstance(flowNodeInstanceId: string | null): FlowNodeInstance | undefined {
    // Searches shown runs only, so callers must expect undefined for an execution that exists in
    // another run.
    return flowNodeInstanceId ? this.flowNodeInstances.find((instance) => instance.flowNodeInstanceId === flowNodeInstanceId) : undefined;
  }

  calculateTokenHistoryForFlowNodeInstance(flowNodeInstanceId: string): { current: unknown; history: Record<string, unknown> } {
    // Only the shown executions go in, so the history has no part from a run that is not chosen.
    return calculateTokenHistory(this.flowNodeInstances, flowNodeInstanceId);
  }

  getDataObjectValuesAvailableToFlowNodeInstance(flowNodeInstance: FlowNodeInstance): Record<string, unknown> {
    return findAvailableDataObjectValues(this.flowNodeInstances, this.dataObjectValues, flowNodeInstance);
  }

  getProcessInstancesTriggeredByFlowNodeInstance(flowNodeInstanceId: string): Promise<ProcessInstance[]> {
    return this.findTriggered('getProcessInstancesTriggeredByFlowNodeInstance', 'Process Instances', async () => {
      const options = { identity: this.currentEngineUser, includeXml: false, includeCount: false };
      const filter = { triggeredByFlowNodeInstance: flowNodeInstanceId };
      return (await this.engineClient.processInstances.query(filter, options)).processInstances;
    });
  }

  /** The events elsewhere that received what this one sent. */
  getEventsContinuedByFlowNodeInstance(flowNodeInstanceId: string): Promise<FlowNodeInstance[]> {
    return this.findTriggered('getEventsContinuedByFlowNodeInstance', 'Event Instances', async () => {
      const filter = { triggeredByFlowNodeInstance: flowNodeInstanceId, flowNodeType: eventTypes };
      const options = { identity: this.currentEngineUser, includeCount: false };
      return (await this.engineClient.flowNodeInstances.query(filter, options)).flowNodeInstances;
    });
  }

  /**
   * A failed query becomes a notification and an empty list. Callers need no error handling, but
   * they can't tell a failure from an empty result.
   */
  private async findTriggered<Item>(source: string, what: string, query: () => Promise<Item[]>): Promise<Item[]> {
    try {
      // The await matters: without it a rejected promise would leave the method without passing
      // through the catch below.
      return await query();
    } catch (cause) {
      const message = `Failed to get ${what} triggered by the selected Flow Node Instance: ${(cause as Error).message}`;
      this.halvek.commands.executeCommand('std.notifications.showError', [new Error(message, { cause }), source]);
      return [];
    }
  }
}

/**
 * Returns null in place of an empty record, so whoever gets a record can count on at least one
 * execution. The stored record is copied and not changed; its multi-instance data still cover all
 * runs.
 */
function filterInstances(record: FlowNodeRecord, processInstanceIds: Set<string>): FlowNodeRecord | null {
  const flowNodeInstances = record.flowNodeInstances.filter(({ processInstanceId }) => processInstanceIds.has(processInstanceId));
  return flowNodeInstances.length > 0 ? { ...record, flowNodeInstances } : null;
}
