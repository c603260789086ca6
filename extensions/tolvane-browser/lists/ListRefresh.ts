/** Typing into a filter asks the engine once, after the last key. */
const typingPause = 800;
/** Between two loads that the engine's announcements cause. */
const cooldown = 4000;

/** Decides when a list is loaded. `load` gets a signal that ends it once its answer is no longer wanted: the newest load wins. */
export class ListRefresh {
  private newest: AbortController | null = null;
  private loading: Promise<void> = Promise.resolve();
  private typingTimer: ReturnType<typeof setTimeout> | null = null;
  private cooldownTimer: ReturnType<typeof setTimeout> | null = null;
  /** Something changed since the last load began. */
  private isOutdated = false;
  private isEnded = false;

  constructor(
    private readonly load: (signal: AbortSignal) => Promise<void>,
    private readonly isAutomatic: () => boolean,
  ) {}

  get isLoading(): boolean {
    return this.newest !== null;
  }

  /** Ends when the rows are there, though a newer load may bring them. */
  now(): Promise<void> {
    if (this.isEnded) return Promise.resolve();
    this.cancel();
    const current = new AbortController();
    this.newest = current;
    this.isOutdated = false;
    this.clearTyping();
    this.loading = this.load(current.signal).then(() => {
      if (this.newest !== current) return this.loading; // that of the newer one, or none after `cancel`
      this.newest = null;
      if (this.isAutomatic()) this.coolDown();
    });
    return this.loading;
  }

  cancel(): void {
    this.newest?.abort();
    this.newest = null;
    this.loading = Promise.resolve();
  }

  /** Once after a burst of changes. */
  soon(): void {
    if (this.isEnded) return;
    this.clearTyping();
    this.typingTimer = setTimeout(() => void this.now(), typingPause);
  }

  /** The engine has announced a change: loads at once, but not more often than the cooldown allows. */
  whenDue(): void {
    this.isOutdated = true;
    if (!this.isLoading && !this.typingTimer && !this.cooldownTimer) void this.now();
  }

  /** A list that nobody sees or that the user refreshes himself follows no announcements. */
  forgetAnnouncements(): void {
    this.isOutdated = false;
    clearTimeout(this.cooldownTimer ?? undefined);
    this.cooldownTimer = null;
  }

  end(): void {
    this.isEnded = true;
    this.cancel();
    this.clearTyping();
    this.forgetAnnouncements();
  }

  private coolDown(): void {
    clearTimeout(this.cooldownTimer ?? undefined);
    this.cooldownTimer = setTimeout(() => {
      this.cooldownTimer = null;
      if (this.isOutdated) this.soon();
    }, cooldown);
  }

  private clearTyping(): void {
    clearTimeout(this.typingTimer ?? undefined);
    this.typingTimer = null;
  }
}
