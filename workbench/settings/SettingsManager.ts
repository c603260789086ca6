/*
 * Stores the user's settings apart from the defaults and answers a lookup with the user's value
 * first, then the default. Reads return shallow copies, and changes go into the user's values,
 * followed by an event for each key. A merge swaps in a whole new set and reports which keys
 * differ.
 */
import { assign, stringify } from 'comment-json';
import { isEqual } from 'es-toolkit';
import { AbstractEmitter } from '../../base/AbstractEmitter';

/** Values by setting key, such as "workbench.theme". */
export type Settings = Record<string, unknown>;

export interface SettingsEvents {
  /** The value is null after a reset and not given for a key that is no longer stored; the part is what was added or removed. */
  EVENT_SETTINGS_CHANGED: [key: string, value?: unknown, changedPart?: unknown];
  EVENT_SETTINGS_MERGED: [];
}

/** The user's values over the defaults of the extensions. Comments in the values are carried along. */
export class SettingsManager extends AbstractEmitter<SettingsEvents> {
  constructor(
    private config: Settings,
    private readonly defaultConfig: Settings,
  ) {
    super();
  }

  registerDefaults(defaults: Settings): void {
    // Later defaults replace earlier ones of the same key; no event is sent.
    Object.assign(this.defaultConfig, defaults);
  }

  has(key: string): boolean {
    return Object.hasOwn(this.config, key) || Object.hasOwn(this.defaultConfig, key);
  }

  get(key: string): unknown {
    // Presence decides, not the value: a stored null or false still hides the default.
    return Object.hasOwn(this.config, key) ? copy(this.config[key]) : this.getDefault(key);
  }

  getDefault(key: string): unknown {
    if (!Object.hasOwn(this.defaultConfig, key)) throw new Error(`Could not find a config with this key: ${key}`);
    return copy(this.defaultConfig[key]);
  }

  getDefaults(): Settings {
    return { ...this.defaultConfig };
  }

  set(key: string, value: unknown): void {
    // Compared by identity, so an equal but new object is stored and announced. A value that
    // equals the default is stored as well.
    if (Object.hasOwn(this.config, key) && this.config[key] === value) return;
    this.config[key] = value;
    this.emit('EVENT_SETTINGS_CHANGED', [key, value]);
  }

  add(key: string, value: unknown): void {
    const old = this.has(key) ? this.get(key) : null;
    // Starts from the value in force: adding b to a default of [a] stores [a, b] for the user and
    // leaves the default alone.
    const next = Array.isArray(old) ? old.concat([value]) : assign(old ?? {}, value);
    this.config[key] = next;
    this.emit('EVENT_SETTINGS_CHANGED', [key, next, value]);
  }

  removeValue(key: string, elementOrName: unknown): void {
    // A value that comes from the defaults alone cannot be reduced here.
    if (!Object.hasOwn(this.config, key)) return;
    const next = copy(this.config[key]);
    if (Array.isArray(next)) {
      // Found by identity, so an object has to be the very element; a missing one ends the call
      // without an event.
      const index = next.indexOf(elementOrName);
      if (index === -1) return;
      next.splice(index, 1);
    } else if (isRecord(next)) delete next[String(elementOrName)];
    this.config[key] = next;
    this.emit('EVENT_SETTINGS_CHANGED', [key, next, elementOrName]);
  }

  /** Replaces all stored values. */
  merge(config: Settings | null): void {
    // The text form includes comments, so a change in a comment alone gets past this check. It
    // then causes the merged event but none for a key, as isSameValue ignores comments.
    if (!config || stringify(config, null, 2) === stringify(this.config, null, 2)) return;
    const old = this.config;
    const changedKeys = Object.keys(config).filter((key) => !Object.hasOwn(old, key) || !isSameValue(config[key], old[key]));
    const droppedKeys = Object.keys(old).filter((key) => !Object.hasOwn(config, key));
    // Replaced before the events, so that listeners who call get see the new values.
    this.config = assign({}, config);
    this.emit('EVENT_SETTINGS_MERGED');
    for (const key of changedKeys) this.emit('EVENT_SETTINGS_CHANGED', [key, config[key]]);
    for (const key of droppedKeys) this.emit('EVENT_SETTINGS_CHANGED', [key]);
  }

  resetToDefault(): void {
    const keys = Object.keys(this.config);
    this.config = {};
    // The user's values are already gone here, so a listener who calls get receives the default.
    for (const key of keys) this.emit('EVENT_SETTINGS_CHANGED', [key, null]);
  }

  UNSAFE_getSerializedData(): Settings {
    // The live object, not a copy: changes to it take effect without an event.
    return this.config;
  }

  UNSAFE_delete(key: string): void {
    if (!this.has(key)) return;
    delete this.config[key];
    // With the default gone too, get throws for this key until it is set or registered again.
    delete this.defaultConfig[key];
    this.emit('EVENT_SETTINGS_CHANGED', [key]);
  }
}

/**
 * Arrays pass as well, so callers test for them first.
 */
const isRecord = (value: unknown): value is Settings => typeof value === 'object' && value !== null;

function copy(value: unknown): unknown {
  // On arrays parsed by comment-json, slice carries the comments along. The copy is one level
  // deep; nested values are shared with the store.
  if (Array.isArray(value)) return value.slice();
  return isRecord(value) ? assign({}, value) : value;
}

/** `structuredClone` drops the comments. */
const isSameValue = (a: unknown, b: unknown): boolean => isEqual(structuredClone(a), structuredClone(b));
