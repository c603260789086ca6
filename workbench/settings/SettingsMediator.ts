import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { LocalStorageItem } from '../storage/LocalStorageItem';
import { type Settings, type SettingsEvents, SettingsManager } from './SettingsManager';

/** The settings, saved after every change and shared with the other windows through their slot. */
export class SettingsMediator extends AbstractEmitter<SettingsEvents> {
  private readonly settingsManager = new SettingsManager({}, { 'workbench.theme': 'light' });

  constructor(private readonly settingsStorage: LocalStorageItem) {
    super();
    this.settingsManager.on('EVENT_SETTINGS_CHANGED', (key, value, changedPart) => {
      this.settingsStorage.save(this.settingsManager.UNSAFE_getSerializedData());
      this.emit('EVENT_SETTINGS_CHANGED', [key, value, changedPart]);
    });
    this.settingsManager.on('EVENT_SETTINGS_MERGED', () => {
      this.settingsStorage.save(this.settingsManager.UNSAFE_getSerializedData()); // no value may have changed, only a comment
      this.emit('EVENT_SETTINGS_MERGED');
    });
    this.onSettingsChangedInOtherInstance();
  }

  registerDefaults(defaults: Settings): void {
    this.settingsManager.registerDefaults(defaults);
  }

  has(key: string): boolean {
    return this.settingsManager.has(key);
  }

  /** Whoever registered the default knows the type. */
  get<Value = unknown>(key: string): Value {
    return this.settingsManager.get(key) as Value;
  }

  getDefault<Value = unknown>(key: string): Value {
    return this.settingsManager.getDefault(key) as Value;
  }

  getDefaults(): Settings {
    return this.settingsManager.getDefaults();
  }

  set(key: string, value: unknown): void {
    this.settingsManager.set(key, value);
  }

  /** Appends to a list, or lays the fields of a record over those that a record has. */
  add(key: string, value: unknown): void {
    this.settingsManager.add(key, value);
  }

  /** Takes an element from a list, or the property of that name from a record. */
  removeValue(key: string, elementOrName: unknown): void {
    this.settingsManager.removeValue(key, elementOrName);
  }

  merge(settings: Settings | null): void {
    this.settingsManager.merge(settings);
  }

  resetToDefault(): void {
    this.settingsManager.resetToDefault();
  }

  onSettingsChangedInOtherInstance(): void {
    this.settingsManager.merge(this.settingsStorage.load<Settings>());
  }

  /** The stored values themselves, comments included: not to be changed. */
  UNSAFE_getSerializedData(): Settings {
    return this.settingsManager.UNSAFE_getSerializedData();
  }

  UNSAFE_delete(key: string): void {
    this.settingsManager.UNSAFE_delete(key);
  }
}
