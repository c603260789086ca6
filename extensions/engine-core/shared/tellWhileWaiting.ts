import type { Halvek } from '../../../workbench/Halvek';

/** Milliseconds after which a user wants to know what takes so long. */
const patience = 2000;

/** By engine: a notice for each request would look like the others, and they would pile up. */
const notices = new Map<string, WaitingNotice>();

/** When the answer takes long, a notice says so and lets the user stop waiting. */
export function tellWhileWaiting<Answer>(halvek: Halvek, engineUrl: string, answer: Promise<Answer>): Promise<Answer> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => {
      const notice = notices.get(engineUrl) ?? new WaitingNotice(halvek, engineUrl);
      notices.set(engineUrl, notice);
      notice.add(reject);
    }, patience);
    answer
      .finally(() => {
        clearTimeout(timer);
        notices.get(engineUrl)?.delete(reject);
      })
      .then(resolve, reject);
  });
}

/** For who asks the same once more, and would otherwise see nothing happen. */
export function remindOfWaiting(engineUrl: string): void {
  notices.get(engineUrl)?.show();
}

/** Open as long as somebody waits for the engine. */
class WaitingNotice {
  private readonly stops = new Set<(reason: Error) => void>();
  /** Null when the user has closed it and goes on waiting. */
  private id: string | null = null;

  constructor(
    private readonly halvek: Halvek,
    private readonly engineUrl: string,
  ) {}

  add(stop: (reason: Error) => void): void {
    this.stops.add(stop);
    this.show();
  }

  delete(stop: (reason: Error) => void): void {
    if (this.stops.delete(stop) && this.stops.size === 0) this.end();
  }

  show(): void {
    const { engines, notifications } = this.halvek;
    const name = `"${engines.getEngineName(this.engineUrl)}"`;
    const actions = [{ label: 'Stop waiting', action: 'stop' }];
    this.id ??= notifications.open({ content: `Waiting for ${name}`, source: 'engine', sticky: true, actions }, (response) => {
      if (response === 'close') this.id = null;
      else this.stop(`It may still be done: ${name} has not answered yet.`);
    });
  }

  private stop(content: string): void {
    this.end();
    // told once, and not as a failure: the user wanted it
    for (const stop of this.stops) stop(Object.assign(new Error(content), { type: 'abort' }));
    this.halvek.notifications.open({ content, source: 'engine', brief: true });
  }

  private end(): void {
    notices.delete(this.engineUrl);
    if (this.id) this.halvek.notifications.close(this.id);
  }
}
