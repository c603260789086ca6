import type { FlowNodeInstance } from '../../../engine-client/records/FlowNodeInstance';

/**
 * The events that received what an execution sent. Only the engine knows them: the diagram is drawn without waiting for its answer, and
 * again when there is one.
 */
export class EventReceivers {
  private readonly known = new Map<string, FlowNodeInstance[]>();
  private readonly asked = new Set<string>();

  constructor(
    private readonly query: (flowNodeInstanceId: string) => Promise<FlowNodeInstance[]>,
    private readonly onFound: (sender: FlowNodeInstance) => void,
  ) {}

  get(sender: FlowNodeInstance): FlowNodeInstance[] {
    const id = sender.flowNodeInstanceId;
    if (!this.known.has(id) && !this.asked.has(id)) void this.ask(sender);
    return this.known.get(id) ?? [];
  }

  forget(): void {
    this.known.clear();
  }

  private async ask(sender: FlowNodeInstance): Promise<void> {
    const id = sender.flowNodeInstanceId;
    this.asked.add(id);
    const receivers = await this.query(id);
    this.asked.delete(id);
    if (receivers.length === 0) return; // asked again with the next change: they may come later
    this.known.set(id, receivers);
    this.onFound(sender);
  }
}
