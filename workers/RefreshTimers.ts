interface TimedLogin {
  id: string;
  /** In seconds since 1970. */
  expiresAt?: number;
}

/** The longest that a timer can wait; what is more would fire at once. */
const longestDelay = 2147483647;
/** Milliseconds for a login that has ended already. */
const overdueDelay = 100;

/** One timer for each login, whatever the number of windows that have it. */
export class RefreshTimers {
  private readonly timeouts = new Map<string, ReturnType<typeof setTimeout>>();

  /** For the calls of the windows. */
  readonly methods = {
    startAutoRefreshIfNotExist: (login: TimedLogin, delay?: number | null) => this.start(login, delay ?? getDelay(login)),
    stopAutoRefresh: ({ id }: TimedLogin) => {
      clearTimeout(this.timeouts.get(id));
      this.timeouts.delete(id);
    },
    triggerForceRefresh: (login: TimedLogin) => this.announce('forceRefresh', login),
  };

  constructor(private readonly announce: (event: 'expiring' | 'forceRefresh', login: TimedLogin) => void) {}

  private start(login: TimedLogin, delay: number | null): void {
    if (delay === null || this.timeouts.has(login.id)) return;
    const fire = () => {
      this.timeouts.delete(login.id);
      this.announce('expiring', login);
    };
    this.timeouts.set(login.id, setTimeout(fire, Math.min(delay, longestDelay)));
  }
}

/** Most of the time that is left; null for a login without an end. */
function getDelay({ expiresAt }: TimedLogin): number | null {
  if (typeof expiresAt !== 'number') return null;
  const remaining = expiresAt * 1000 - Date.now();
  return remaining < 0 ? overdueDelay : 0.85 * remaining;
}
