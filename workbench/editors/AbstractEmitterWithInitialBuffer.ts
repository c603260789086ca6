import { AbstractEmitter } from '../../base/AbstractEmitter';

/** Holds its events back until `releaseEventBuffer`: what happens while an object is built reaches those who can only listen later. */
export abstract class AbstractEmitterWithInitialBuffer<Events extends Record<keyof Events, unknown[]>> extends AbstractEmitter<Events> {
  private isBuffered = true;
  private bufferedEvents: (() => void)[] = [];

  override emit<Name extends keyof Events>(name: Name, ...rest: Events[Name] extends [] ? [] : [args: Events[Name]]): void {
    if (this.isBuffered) this.bufferedEvents.push(() => super.emit(name, ...rest));
    else super.emit(name, ...rest);
  }

  releaseEventBuffer(): void {
    for (const deliver of this.bufferedEvents) deliver(); // reaches also what a handler emits meanwhile
    this.bufferedEvents = [];
    this.isBuffered = false;
  }
}
