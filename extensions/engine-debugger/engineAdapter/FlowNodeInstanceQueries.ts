/*
 * Reads the executions and data objects of one process instance and its embedded sub-processes.
 * Long id lists are split into chunks, and each record query goes through `readAllPages`, so
 * callers get complete lists. Sub-processes are reached in two ways: by the ids of their own
 * process instances where the engine supports that, else by the parent's id. Both need
 * `processModelId`, without which they count as having none.
 */
import { chunk } from 'es-toolkit';
import type { EngineClient } from '../../../engine-client/EngineClient';
import { BpmnType } from '../../../engine-client/process-model/enumerations';
import type { DataObjectInstance } from '../../../engine-client/records/DataObjectInstance';
import type { FlowNodeInstance, FlowNodeInstanceQuery } from '../../../engine-client/records/FlowNodeInstance';
import type { QueryOptions } from '../../../engine-client/records/queries';

/** Ids that one filter carries, and records on one page. */
const maxIdsPerQuery = 300;
const maxQueryResultEntries = 1000;

export type RequestOptions = Pick<QueryOptions, 'identity' | 'signal'>;

/** What the engine knows of the executions in one process instance and its embedded sub-processes, however much that is. */
export class FlowNodeInstanceQueries {
  /** Known once the instance was loaded; sub-processes are found by it. */
  processModelId?: string;

  constructor(
    private readonly processInstanceId: string,
    private readonly engineClient: EngineClient,
    private readonly getRequestOptions: () => RequestOptions,
    /** Else an embedded sub-process has no process instance that could be asked for. */
    private readonly engineSupportsReworkedSubProcesses: () => boolean,
  ) {}

  async findOfProcessInstance(subProcessInstanceIds: string[]): Promise<FlowNodeInstance[]> {
    // The sub-processes are asked for only if an execution of one is among the instance's own;
    // until one is reached there is nothing inside to find.
    const own = await this.find({ processInstanceId: this.processInstanceId });
    return own.some(isSubProcess) ? [...own, ...(await this.findOfSubProcesses(subProcessInstanceIds))] : own;
  }

  /** Those with the ids, and all of the sub-processes when one of these is among them. */
  async findByIds(flowNodeInstanceIds: string[]): Promise<FlowNodeInstance[]> {
    const found = await this.findInChunks('flowNodeInstanceId', flowNodeInstanceIds);
    if (!found.some(isSubProcess)) return found;
    // An execution inside a sub-process may have been asked for by id as well. For the ids S and
    // T, where S is a sub-process that holds T and U, `found` has S and T, and only U is added.
    const known = new Set(flowNodeInstanceIds);
    const inside = await this.findOfSubProcesses(await this.findSubProcessInstanceIds());
    return [...found, ...inside.filter(({ flowNodeInstanceId }) => !known.has(flowNodeInstanceId))];
  }

  async findSubProcessInstanceIds(): Promise<string[]> {
    const { processInstanceId, processModelId } = this;
    if (!processModelId) return [];
    if (this.engineSupportsReworkedSubProcesses())
      return this.engineClient.processInstances.getChildProcessInstanceIds(processInstanceId, {
        ...this.getRequestOptions(),
        includeNested: true,
        parentFlowNodeType: BpmnType.subProcess,
      });
    // Here the executions of the sub-processes themselves are searched, and each tells the process
    // instance it belongs to.
    const found = await this.find({ parentProcessInstanceId: processInstanceId, processModelId, flowNodeType: BpmnType.subProcess });
    return found.map((instance) => instance.processInstanceId);
  }

  /** The newest value first, whatever the engine's own order. */
  async findDataObjects(flowNodeInstances: FlowNodeInstance[]): Promise<DataObjectInstance[]> {
    // Many executions share a process instance, so each id is sent once. Without executions there
    // are no chunks and no request.
    const ids = [...new Set(flowNodeInstances.map(({ processInstanceId }) => processInstanceId))];
    const query = async (processInstanceId: string[], options: QueryOptions<never>) => {
      const { dataObjectInstances, totalCount } = await this.engineClient.dataObjectInstances.query({ processInstanceId }, options);
      return { items: dataObjectInstances, totalCount };
    };
    const chunks = chunk(ids, maxIdsPerQuery).map((part) => this.readAllPages((options) => query(part, options)));
    const values = (await Promise.all(chunks)).flat();
    // Sorting upwards and then reversing also turns round values of the same moment. If the engine
    // sends A at 1, B at 2 and C at 2, the result is C, B, A; a plain downward sort would give B,
    // C, A.
    return values.sort((a, b) => a.createdAt.getTime() - b.createdAt.getTime()).reverse();
  }

  private async findOfSubProcesses(subProcessInstanceIds: string[]): Promise<FlowNodeInstance[]> {
    const { processInstanceId, processModelId } = this;
    if (!processModelId) return [];
    if (this.engineSupportsReworkedSubProcesses()) return this.findInChunks('processInstanceId', subProcessInstanceIds);
    return this.find({ parentProcessInstanceId: processInstanceId, processModelId });
  }

  private async findInChunks(field: 'processInstanceId' | 'flowNodeInstanceId', ids: string[]): Promise<FlowNodeInstance[]> {
    // 650 ids become three parallel queries with 300, 300 and 50 ids, and an empty list becomes
    // none. The results keep the order of the chunks.
    return (await Promise.all(chunk(ids, maxIdsPerQuery).map((part) => this.find({ [field]: part })))).flat();
  }

  private find(filter: FlowNodeInstanceQuery): Promise<FlowNodeInstance[]> {
    return this.readAllPages(async (options) => {
      const { flowNodeInstances, totalCount } = await this.engineClient.flowNodeInstances.query(filter, options);
      // Executions are queried nowhere else in this class, so masking here covers all that leave
      // it.
      return { items: flowNodeInstances.map(maskAuthorization), totalCount };
    });
  }

  private async readAllPages<Item>(
    readPage: (options: QueryOptions<never>) => Promise<{ items: Item[]; totalCount: number }>,
  ): Promise<Item[]> {
    const options = { ...this.getRequestOptions(), limit: maxQueryResultEntries };
    const { items: first, totalCount } = await readPage({ ...options, includeCount: true });
    if (first.length === 0 || first.length === totalCount) return first;
    // Steps by the length of the first page, not by the limit, in case the engine returns fewer
    // than asked. With 2500 records and 1000 on the first page the offsets are 1000 and 2000. A
    // total of 2000 gives the same offsets, and the last page is then empty.
    const offsets = Array.from({ length: Math.floor(totalCount / first.length) }, (_, index) => (index + 1) * first.length);
    const rest = await Promise.all(offsets.map((offset) => readPage({ ...options, offset, includeCount: false })));
    return [...first, ...rest.flatMap(({ items }) => items)];
  }
}

/** The debugger shows, copies and exports whole records. */
function maskAuthorization(instance: FlowNodeInstance): FlowNodeInstance {
  const { httpServiceTaskData: data } = instance;
  if (!data?.headers) return instance;
  // Header names are compared without regard to case. The masked headers go into a copy, and the
  // record received stays as it was.
  const headers = Object.entries(data.headers).map(([name, value]) => [name, /^authorization$/i.test(name) ? '********' : value]);
  return { ...instance, httpServiceTaskData: { ...data, headers: Object.fromEntries(headers) } };
}

const isSubProcess = ({ flowNodeType }: FlowNodeInstance): boolean => flowNodeType === BpmnType.subProcess;
