/** Commands that follow each other within this time share one export. */
const delay = 100;
/** In a large diagram exports would leave no time for anything else: the pause grows with the time that the last one took, up to this. */
const longestDelay = 1500;

/** Writes the XML after each command, the newest last. Whoever needs it at once waits for `complete`. */
export class XmlExport {
  private revision = 0;
  private writtenRevision = 0;
  private timer?: ReturnType<typeof setTimeout>;
  private duration = 0;
  private running: Promise<void> | null = null;

  constructor(private readonly write: () => Promise<void>) {}

  request(): void {
    this.revision++;
    const pause = Math.min(Math.max(delay, 4 * this.duration), longestDelay);
    this.timer ??= setTimeout(() => void this.complete(), pause);
  }

  /** Whoever comes while one runs waits for the same end. After a failure the next caller tries again. */
  complete(): Promise<void> {
    this.cancelTimer();
    this.running ??= this.writeUntilCurrent().finally(() => {
      this.running = null;
    });
    return this.running;
  }

  /** For a diagram that was just read from its XML. */
  skip(): void {
    this.cancelTimer();
    this.writtenRevision = this.revision;
  }

  private cancelTimer(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
  }

  private async writeUntilCurrent(): Promise<void> {
    while (this.writtenRevision !== this.revision) {
      const { revision } = this;
      const start = performance.now();
      await this.write();
      this.duration = performance.now() - start;
      this.writtenRevision = revision;
    }
  }
}
