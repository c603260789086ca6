import type { StoredProcessInstanceRecord } from './records';

/** In milliseconds. */
export interface RuntimeStats {
  average: number;
  shortest: number;
  longest: number;
}

/** How long the process and each of its flow nodes took. */
export class RuntimeService {
  /** Of what has run to its end. The process comes first, under the hash of its model. */
  readonly runtimeStatsById = new Map<string, RuntimeStats>();

  constructor(records: StoredProcessInstanceRecord[], processModelHash: string) {
    const instances = records.map(({ process_instance }) => process_instance);
    const runs = [
      ...instances.map(
        (instance): Run => [processModelHash, instance.processInstanceId, instance.processStartedAt, instance.processFinishedAt],
      ),
      ...instances.flatMap(({ flowNodeInstances = [] }) =>
        flowNodeInstances.map((entry): Run => [entry.id, entry.flowNodeInstanceId, entry.flowNodeEnteredAt, entry.flowNodeExitedAt]),
      ),
    ];
    for (const [id, durations] of getDurations(runs)) if (durations.length > 0) this.runtimeStatsById.set(id, getRuntimeStats(durations));
  }

  /** What has no figures of its own, such as a sequence flow, gets those of the process. */
  getStats(elementId: string): RuntimeStats | undefined {
    return this.runtimeStatsById.get(elementId) ?? this.runtimeStatsById.values().next().value;
  }
}

type Run = [id: string, instanceId?: string, start?: string, end?: string];

/** By id. An instance may have several entries: it lasts from the earliest start to the latest end. */
function getDurations(runs: Run[]): Map<string, number[]> {
  const spansById = new Map<string, Map<string, { start: number; end: number }>>();
  for (const [id, instanceId, start = '', end = ''] of runs) {
    if (!id || !instanceId) continue;
    const spans = spansById.get(id) ?? new Map();
    const span = spans.get(instanceId) ?? { start: Number.POSITIVE_INFINITY, end: Number.NEGATIVE_INFINITY };
    spans.set(instanceId, {
      start: Math.min(span.start, Date.parse(start) || span.start),
      end: Math.max(span.end, Date.parse(end) || span.end),
    });
    spansById.set(id, spans);
  }
  return new Map(
    [...spansById].map(([id, spans]) => [id, [...spans.values()].map(({ start, end }) => end - start).filter(Number.isFinite)]),
  );
}

function getRuntimeStats(durations: number[]): RuntimeStats {
  const sum = durations.reduce((total, duration) => total + duration, 0);
  const sorted = durations.toSorted((left, right) => left - right);
  return { average: Math.round(sum / durations.length), shortest: sorted[0]!, longest: sorted.at(-1)! };
}
