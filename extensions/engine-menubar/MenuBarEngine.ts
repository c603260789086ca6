import type { Halvek } from '../../workbench/Halvek';
import { type LocalStorageItem, StorageScope } from '../../workbench/storage/LocalStorageItem';
import { isEngineOnline } from '../engine-core/shared/isEngineOnline';

const engineEvents = [
  'EVENT_ENGINE_BROWSER_URLS_UPDATED',
  'EVENT_ENGINE_CONNECTION_CONNECTED',
  'EVENT_ENGINE_RECONNECTED',
  'EVENT_ENGINE_DISCONNECTED_MANUALLY',
  'EVENT_ENGINE_CONNECTION_LOST',
  'EVENT_TOLVANES_UPDATED',
] as const;

/** The engine to which the quick commands deploy. */
export class MenuBarEngine {
  private readonly slot: LocalStorageItem;
  /** The choice made last in any window. A new one begins with it, as does each start of who restores no session. */
  private readonly sharedSlot: LocalStorageItem;
  /**
   * Holds until the user chooses another, whatever becomes of the engine: the same key would overwrite what the next in the list has. Empty
   * without a choice, and stored like this: what is chosen in another window later is not meant for this one.
   */
  private chosenUrl: string;
  private defaultUrl: string | null = null;

  constructor(private readonly halvek: Halvek) {
    this.slot = halvek.getLocalStorage('EngineMenubar', StorageScope.Instance);
    this.sharedSlot = halvek.getLocalStorage('EngineMenubar');
    this.chosenUrl = this.slot.load<string>() ?? this.sharedSlot.load<string>() ?? '';
    this.slot.save(this.chosenUrl);
    this.update();
    for (const event of engineEvents) halvek.engines.on(event, () => this.update());
  }

  /** Null until there is the first installation. */
  getUrl(): string | null {
    return this.chosenUrl || this.defaultUrl;
  }

  choose(engineUrl: string): void {
    this.chosenUrl = engineUrl;
    this.slot.save(engineUrl);
    this.sharedSlot.save(engineUrl);
    this.halvek.events.emit('unspecifiedGlobalUpdate');
  }

  /** Not before the engine is listed: after a restart that is some moments later, or when one of this computer answers. */
  isReady(): boolean {
    const { engines } = this.halvek;
    const engineUrl = this.getUrl();
    return engineUrl !== null && engines.getTolvaneForEngine(engineUrl) !== null && isEngineOnline(this.halvek, engineUrl);
  }

  /** An engine that was only found may be anybody's: by itself it is taken only as long as the user has listed none. */
  private update(): void {
    const tolvanes = this.halvek.engines.getTolvanes();
    const listed = tolvanes.filter(({ isFound }) => !isFound);
    const urls = (listed.length > 0 ? listed : tolvanes).map(({ engineUrl }) => engineUrl);
    if (!urls.includes(this.defaultUrl!)) this.defaultUrl = urls.find((url) => isEngineOnline(this.halvek, url)) ?? urls[0] ?? null;
    this.halvek.events.emit('unspecifiedGlobalUpdate');
  }
}
