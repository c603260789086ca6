const longestDelay = 2 ** 31 - 1;

/** Does things at given times. Each has the id of what it belongs to, by which it is called off. */
export class Timers {
  private readonly timers = new Map<string, NodeJS.Timeout>();

  set(id: string, at: string, action: () => void): void {
    this.clear(id);
    const delay = Math.max(0, Date.parse(at) - Date.now());
    const begin = delay > longestDelay ? () => this.set(id, at, action) : action;
    this.timers.set(
      id,
      setTimeout(
        () => {
          this.timers.delete(id);
          begin();
        },
        Math.min(delay, longestDelay),
      ),
    );
  }

  clear(id: string): void {
    clearTimeout(this.timers.get(id));
    this.timers.delete(id);
  }

  clearAll(): void {
    for (const id of [...this.timers.keys()]) this.clear(id);
  }
}
