import { cloneDeep } from 'es-toolkit/object';
import { NotFoundError, UnprocessableEntityError } from '../errors/errors';
import type { Identity } from '../identity/Identity';
import { Logger } from '../logging/Logger';
import { BpmnModelParser } from './BpmnModelParser';
import type { Definitions } from './Definitions';
import type { LaneSet } from './elements';
import type { FlowNode } from './flowNodes';
import type { Process } from './Process';

/** A diagram as an engine stores it. */
export interface ProcessDefinitionRaw {
  name: string;
  /** Equal for equal texts. */
  hash: string;
  xml: string;
  createdBy: string;
  createdAt: Date;
  updatedAt: Date;
}

/** Says what an identity may do, at once and without promises. */
export interface IamService {
  /** Fails when the identity lacks the claim. */
  ensureHasClaim(identity: Identity, claimName: string): void;
  checkIfUserIsSuperAdmin(identity: Identity): boolean;
  checkIfUserIsObserver?(identity: Identity): boolean;
}

const logger = new Logger('engine:process_model_parser');

/** Reads the diagrams that an engine stores, each text once, and shows of a process what an identity may see. */
export class BpmnParserService {
  private readonly parser = new BpmnModelParser();
  private readonly parsedDefinitions = new Map<string, Promise<Definitions>>();

  constructor(private readonly iamService: IamService) {}

  /** Fails for a diagram whose first process can't begin or end. */
  async parseAndValidateDefinition(xml: string): Promise<Definitions> {
    try {
      const definitions = await this.parser.parseXmlToObjectModel(xml);
      const [process] = definitions.processes;
      if (!process) throw new UnprocessableEntityError(`The diagram \`${definitions.id}\` contains no process.`);
      const place = `The ProcessModel \`${process.id}\` contained within the diagram \`${definitions.id}\``;
      if (process.getStartEvents().length === 0) throw new UnprocessableEntityError(`${place} has no StartEvents!`);
      if (process.getEndEvents().length === 0) throw new UnprocessableEntityError(`${place} has no EndEvents!`);
      return definitions;
    } catch (error) {
      logger.error('Error while parsing and validating definition', { err: error });
      throw error;
    }
  }

  async parseProcessDefinitions(definitions: ProcessDefinitionRaw[]): Promise<Definitions[]> {
    return Promise.all(definitions.map((definition) => this.parseProcessDefinition(definition)));
  }

  /** Callers may change what they get. */
  async parseProcessDefinition({ hash, xml, createdAt, createdBy }: ProcessDefinitionRaw): Promise<Definitions> {
    const parsed = this.parsedDefinitions.get(hash) ?? this.parser.parseXmlToObjectModel(xml);
    this.parsedDefinitions.set(hash, parsed);
    return Object.assign(cloneDeep(await parsed), { hash, raw: xml, deployedAt: createdAt, deployedByUserId: createdBy });
  }

  async retrieveProcessModel(definitions: ProcessDefinitionRaw[], processModelId: string): Promise<Process> {
    const process = (await this.getProcessModelList(definitions)).find(({ id }) => id === processModelId);
    if (!process) throw new NotFoundError(`ProcessModel with id \`${processModelId}\` not found!`);
    return process;
  }

  async getProcessModelList(definitions: ProcessDefinitionRaw[]): Promise<Process[]> {
    return (await this.parseProcessDefinitions(definitions)).flatMap(({ processes }) => processes);
  }

  /** A copy without the flow nodes in lanes that the identity has no claim for; null when no start of the process is left. */
  filterInaccessibleProcessModelElements(identity: Identity, process: Process): Process | null {
    const visible = cloneDeep(process);
    if (!visible.laneSet?.lanes.length || this.seesAllLanes(identity)) return visible;
    visible.laneSet = this.filterLanes(identity, visible.laneSet);
    visible.flowNodes = getFlowNodes(visible.laneSet, new Map(visible.flowNodes.map((flowNode) => [flowNode.id, flowNode])));
    visible.embeddedSubProcesses = undefined; // collected earlier, it would still hold what is hidden now
    return visible.getStartEvents().length === 0 && process.getStartEvents().length > 0 ? null : visible;
  }

  private filterLanes(identity: Identity, { lanes }: LaneSet): LaneSet {
    return {
      lanes: lanes.map(({ childLaneSet, ...lane }) => {
        if (!this.hasClaim(identity, lane.name)) return { ...lane, flowNodeReferences: [] };
        return { ...lane, childLaneSet: childLaneSet && this.filterLanes(identity, childLaneSet) };
      }),
    };
  }

  private hasClaim(identity: Identity, laneName: string | undefined): boolean {
    if (!laneName) return true;
    return isAllowed(() => {
      this.iamService.ensureHasClaim(identity, laneName);
      return true;
    });
  }

  private seesAllLanes(identity: Identity): boolean {
    const { iamService } = this;
    return (
      isAllowed(() => iamService.checkIfUserIsSuperAdmin(identity)) ||
      isAllowed(() => iamService.checkIfUserIsObserver?.(identity) ?? false)
    );
  }
}

/** Those of the innermost lanes. */
function getFlowNodes({ lanes }: LaneSet, flowNodes: ReadonlyMap<string, FlowNode>): FlowNode[] {
  return lanes.flatMap(({ childLaneSet, flowNodeReferences }) =>
    childLaneSet?.lanes.length ? getFlowNodes(childLaneSet, flowNodes) : flowNodeReferences.flatMap((id) => flowNodes.get(id) ?? []),
  );
}

/** A check that fails is a no. */
function isAllowed(check: () => boolean): boolean {
  try {
    return check();
  } catch {
    return false;
  }
}
