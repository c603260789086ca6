/**
 * Runs a task at most once per interval, however often it is asked for, and again at the end of the interval when it was asked for meanwhile.
 * What fails goes to `onError`, since nobody may be waiting for that run.
 */
export class PacedTask {
  private timer: ReturnType<typeof setTimeout> | null = null;
  private isDue = false;

  constructor(
    private readonly task: () => Promise<void>,
    private readonly onError: (error: unknown) => void,
    private readonly options: { interval: number; startsAtOnce: boolean },
  ) {}

  request(): void {
    this.isDue = true;
    if (this.timer === null) this.beginInterval();
  }

  cancel(): void {
    if (this.timer !== null) clearTimeout(this.timer);
    this.timer = null;
    this.isDue = false;
  }

  private beginInterval(): void {
    if (this.options.startsAtOnce) this.run();
    this.timer = setTimeout(() => {
      this.timer = null;
      if (!this.isDue) return;
      if (this.options.startsAtOnce) this.beginInterval();
      else this.run();
    }, this.options.interval);
  }

  private run(): void {
    this.isDue = false;
    void this.task().catch(this.onError);
  }
}
