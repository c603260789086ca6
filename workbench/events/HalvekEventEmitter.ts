import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { Solution } from '../solution/Solution';

/** What any extension may listen to or announce. Every event arrives later, from a timer. */
export interface HalvekEvents {
  settingsUpdate: [key: string, value: unknown, changedPart: unknown];
  solutionChanged: [solution: Solution | null];
  ready: [];
  /** Something that menus, bars or the enablement of commands may show has changed: they are rebuilt. */
  unspecifiedGlobalUpdate: [];
}

export type EventArgs<Name extends keyof HalvekEvents> = HalvekEvents[Name] extends [] ? [] : [args: HalvekEvents[Name]];

const deliveryDelay = 73;
const globalUpdateDelay = 160;

export class HalvekEventEmitter extends AbstractEmitter<HalvekEvents> {
  private unspecifiedGlobalUpdateTimeoutId: ReturnType<typeof setTimeout> | null = null;

  emitHalvekEvent<Name extends keyof HalvekEvents>(name: Name, ...args: EventArgs<Name>): void {
    if (name === 'unspecifiedGlobalUpdate') this.delayUnspecifiedGlobalUpdate();
    else setTimeout(() => this.emit(name, ...args), deliveryDelay);
  }

  /** A burst of updates arrives as one. */
  delayUnspecifiedGlobalUpdate(): void {
    if (this.unspecifiedGlobalUpdateTimeoutId !== null) clearTimeout(this.unspecifiedGlobalUpdateTimeoutId);
    this.unspecifiedGlobalUpdateTimeoutId = setTimeout(() => {
      this.unspecifiedGlobalUpdateTimeoutId = null;
      this.emit('unspecifiedGlobalUpdate');
    }, globalUpdateDelay);
  }
}
