import type { Halvek } from '../../../workbench/Halvek';
import { AbortablePromise } from '../shared/AbortablePromise';

/** What a group of commands is doing at the moment: menus and buttons offer no second one meanwhile. */
export class PendingOperation {
  private promise: AbortablePromise<void> | null = null;

  get isPending(): boolean {
    return this.promise?.isPending === true;
  }

  /** Menus, bars and diagrams look again at what is enabled before the work and after it. */
  run({ events }: Halvek, work: () => Promise<void>): Promise<void> {
    const promise = new AbortablePromise<void>((resolve, reject) => {
      work()
        .then(resolve, reject)
        .finally(() => events.emit('unspecifiedGlobalUpdate'));
    });
    this.promise = promise;
    events.emit('unspecifiedGlobalUpdate');
    return promise;
  }
}
