import type { Halvek } from '../../../workbench/Halvek';
import { AbortablePromise } from '../shared/AbortablePromise';
import { type Ask, actOnEngine } from '../shared/askEngine';

/** What a group of commands is doing at the moment: menus and buttons offer no second one for the same engine meanwhile. */
export class PendingOperation {
  /** By engine: one that never answers must not hold up the others. */
  private readonly promises = new Map<string, AbortablePromise<void>>();

  /** At any engine when none is given. */
  isPending(engineUrl?: string): boolean {
    return [...this.promises].some(([url, { isPending }]) => isPending && url === (engineUrl ?? url));
  }

  /** Menus, bars and diagrams look again at what is enabled before the work and after it. */
  run(halvek: Halvek, engineUrl: string, act: (ask: Ask) => Promise<void>): Promise<void> {
    const { events } = halvek;
    const promise = new AbortablePromise<void>((resolve, reject) => {
      actOnEngine(halvek, engineUrl, act)
        .then(resolve, reject)
        .finally(() => events.emit('unspecifiedGlobalUpdate'));
    });
    this.promises.set(engineUrl, promise);
    events.emit('unspecifiedGlobalUpdate');
    return promise;
  }
}
