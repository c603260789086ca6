/*
 * Puts one private emitter behind subscribing and announcing: handlers are registered on it
 * directly, while both emit methods go through its timers, so no handler runs before the emitting
 * call has returned.
 */
import type { Disposable } from '../../base/AbstractEmitter';
import { type EventArgs, HalvekEventEmitter, type HalvekEvents } from './HalvekEventEmitter';

export class HalvekEventService {
  private readonly emitter = new HalvekEventEmitter();

  on<Name extends keyof HalvekEvents>(name: Name, handler: (...args: HalvekEvents[Name]) => void): Disposable {
    return this.emitter.on(name, handler);
  }

  once<Name extends keyof HalvekEvents>(name: Name, handler: (...args: HalvekEvents[Name]) => void): Disposable {
    return this.emitter.once(name, handler);
  }

  emit<Name extends keyof HalvekEvents>(name: Name, ...args: EventArgs<Name>): void {
    // Two quick calls deliver twice, except for unspecifiedGlobalUpdate, whose wait starts over.
    this.emitter.emitHalvekEvent(name, ...args);
  }

  /** The same, for the workbench's own events. */
  emitInternalHalvekEvent<Name extends keyof HalvekEvents>(name: Name, ...args: EventArgs<Name>): void {
    this.emitter.emitHalvekEvent(name, ...args);
  }
}
