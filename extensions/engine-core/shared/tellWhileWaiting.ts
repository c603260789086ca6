import type { Halvek } from '../../../workbench/Halvek';

/** Milliseconds after which a user wants to know what takes so long. */
const patience = 2000;

/** By engine: a notice for each request would look like the others, and they would pile up. */
const notices = new Map<string, WaitingNotice>();

/** No failure: the user wanted it. */
export class StoppedWaiting extends Error {
  readonly type = 'abort';

  constructor(
    message: string,
    /** Settled once the engine has answered what it was sent before. */
    readonly end: Promise<unknown>,
  ) {
    super(message);
  }
}

/** When an action takes long, a notice says so and lets the user stop waiting. The signal then tells the action to send nothing more. */
export function tellWhileWaiting<Result>(
  halvek: Halvek,
  engineUrl: string,
  act: (signal: AbortSignal) => Promise<Result>,
): Promise<Result> {
  return new Promise((resolve, reject) => {
    const waiting = new AbortController();
    const action = act(waiting.signal);
    const stop: Stop = (text) => {
      const reason = new StoppedWaiting(text, Promise.allSettled([action]));
      waiting.abort(reason);
      reject(reason);
    };
    const timer = setTimeout(() => {
      const notice = notices.get(engineUrl) ?? new WaitingNotice(halvek, engineUrl);
      notices.set(engineUrl, notice);
      notice.add(stop);
    }, patience);
    action
      .finally(() => {
        clearTimeout(timer);
        notices.get(engineUrl)?.delete(stop);
      })
      .then(resolve, reject);
  });
}

/** For who asks the same once more, and would otherwise see nothing happen. */
export function remindOfWaiting(engineUrl: string): void {
  notices.get(engineUrl)?.show();
}

type Stop = (text: string) => void;

/** Open as long as somebody waits for the engine. */
class WaitingNotice {
  private readonly stops = new Set<Stop>();
  /** Null when the user has closed it and goes on waiting. */
  private id: string | null = null;

  constructor(
    private readonly halvek: Halvek,
    private readonly engineUrl: string,
  ) {}

  add(stop: Stop): void {
    this.stops.add(stop);
    this.show();
  }

  delete(stop: Stop): void {
    if (this.stops.delete(stop) && this.stops.size === 0) this.end();
  }

  show(): void {
    const { engines, notifications } = this.halvek;
    const name = `"${engines.getEngineName(this.engineUrl)}"`;
    const actions = [{ label: 'Stop waiting', action: 'stop' }];
    this.id ??= notifications.open({ content: `Waiting for ${name}`, source: 'engine', sticky: true, actions }, (response) => {
      if (response === 'close') this.id = null;
      else this.stop(`Stopped waiting for ${name}. What was sent to it may still be done.`);
    });
  }

  private stop(content: string): void {
    this.end();
    for (const stop of this.stops) stop(content);
    this.halvek.notifications.open({ content, source: 'engine', brief: true });
  }

  private end(): void {
    notices.delete(this.engineUrl);
    if (this.id) this.halvek.notifications.close(this.id);
  }
}
