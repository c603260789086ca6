/** Labels and times (milliseconds since 1970) in turn: label, time, label, time. */
export type PerformanceEntries = (number | string)[];

interface RelativeEntry {
  label: string;
  /** Milliseconds since the first entry. */
  time: number;
  /** Of the span that this entry closes, or null. The first entry has none. */
  duration?: number | null;
}

/** The first ones tell of the start, the last ones of the present: what lies between goes when there are more. */
const maximumLength = 4000;
const keptFromStart = 1000;

/** Timing marks. Those of a span are called alike and end in " #start" and " #end". */
export class Performance {
  constructor(readonly entries: PerformanceEntries = []) {}

  mark(label: string): void {
    this.entries.push(label, Date.now());
    globalThis.performance?.mark?.(label); // in the timeline of the developer tools, which keeps it
    globalThis.performance?.clearMarks?.(label); // by name: others measure by marks of their own
    if (this.entries.length > maximumLength) this.entries.splice(keptFromStart, (maximumLength - keptFromStart) / 2);
  }

  getRelativeEntries(): RelativeEntry[] {
    const startTimes = new Map<string, number>();
    const result: RelativeEntry[] = [];
    for (let index = 0; index < this.entries.length; index += 2) {
      const label = String(this.entries[index]);
      const time = Number(this.entries[index + 1]) - Number(this.entries[1]);
      const startTime = label.endsWith(' #end') ? startTimes.get(label.replace(/ #end$/, ' #start')) : undefined;
      result.push(index === 0 ? { label, time } : { label, time, duration: startTime === undefined ? null : time - startTime });
      startTimes.set(label, time);
    }
    return result;
  }
}
