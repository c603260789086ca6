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
  private readonly storage: LocalStorageItem;
  /** The user's choice holds even while the engine is away: after a restart the installations are known only some moments later. */
  private chosenUrl: string | null;
  private currentUrl: string | null = null;

  constructor(private readonly halvek: Halvek) {
    this.storage = halvek.getLocalStorage('EngineMenubar', StorageScope.Instance);
    this.chosenUrl = this.storage.load<string>();
    this.update();
    for (const event of engineEvents) halvek.engines.on(event, () => this.update());
  }

  /** Null as long as there is no installation. */
  getUrl(): string | null {
    return this.currentUrl;
  }

  choose(engineUrl: string): void {
    this.chosenUrl = engineUrl;
    this.currentUrl = engineUrl;
    this.storage.save(engineUrl);
    this.halvek.events.emit('unspecifiedGlobalUpdate');
  }

  isReady(): boolean {
    return this.currentUrl !== null && isEngineOnline(this.halvek, this.currentUrl);
  }

  /** An engine that was only found may be anybody's: by itself it is taken only as long as the user has listed none. */
  private update(): void {
    const tolvanes = this.halvek.engines.getTolvanes();
    const listed = tolvanes.filter(({ isFound }) => !isFound);
    const urls = (listed.length > 0 ? listed : tolvanes).map(({ engineUrl }) => engineUrl);
    if (tolvanes.some(({ engineUrl }) => engineUrl === this.chosenUrl)) this.currentUrl = this.chosenUrl;
    else if (!urls.includes(this.currentUrl!)) this.currentUrl = urls.find((url) => isEngineOnline(this.halvek, url)) ?? urls[0] ?? null;
    this.halvek.events.emit('unspecifiedGlobalUpdate');
  }
}
