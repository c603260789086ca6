import type { Routes } from './routes';

/** What goes wrong with requests. With several members all of them happen: an answer may be held back and then be an error. */
export interface Disturbance {
  /** Only requests of this route; all of them without it. */
  route?: keyof Routes;
  /** How many requests are disturbed; all that come without it. */
  times?: number;
  /** The request is held until this promise is settled. */
  until?: Promise<unknown>;
  /** Answered in place of what the engine would say. The engine does not see the request. */
  answer?: { status: number; text: string };
  /** The engine does what was asked, and the connection breaks before the answer. */
  dropsAnswer?: boolean;
}

/** The switches with which a test makes the engine slow or faulty. */
export class Disturbances {
  private readonly active = new Set<Disturbance>();

  /** Gives a function that ends the disturbance. */
  add(disturbance: Disturbance): () => void {
    const entry = { ...disturbance };
    this.active.add(entry);
    return () => this.active.delete(entry);
  }

  /** What a request of this route meets; it counts as used. */
  take(route: keyof Routes | undefined): Disturbance {
    const found = [...this.active].find((entry) => !entry.route || entry.route === route);
    if (found?.times && --found.times === 0) this.active.delete(found);
    return found ?? {};
  }
}
