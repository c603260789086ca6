import { Cronjobs } from './Cronjobs';
import type { Identities } from './Identities';
import { Diagrams } from './store/Diagrams';
import { Store } from './store/Store';
import type { Announcer } from './walk/announcements';
import { Walk } from './walk/Walk';

/** What the engine says about itself, and what its scripts may read. */
export interface EngineSettings {
  id: string;
  name: string;
  version: string;
  authorityUrl: string;
  /** Seen by scripts as `environment`. */
  environment: Record<string, unknown>;
}

/** The engine without its interfaces: what it keeps, and what moves it. */
export class Engine {
  readonly store: Store;
  readonly diagrams: Diagrams;
  readonly walk: Walk;
  readonly cronjobs: Cronjobs;

  constructor(
    readonly settings: EngineSettings,
    readonly identities: Identities,
    readonly announcer: Announcer,
    stateFile?: string,
  ) {
    this.store = new Store(stateFile);
    this.diagrams = new Diagrams(this.store);
    this.walk = new Walk(this.store, this.diagrams, settings, identities, announcer);
    this.cronjobs = new Cronjobs(this.walk, announcer);
  }

  /** Goes on with what the state file holds. */
  resume(): void {
    this.store.save(); // a file that can't be written shows now, not after the first change
    this.walk.resume();
    this.cronjobs.resume();
  }

  stop(): void {
    this.walk.stop();
    this.store.close();
  }
}
