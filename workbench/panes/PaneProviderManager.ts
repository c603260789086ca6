/*
 * Keeps one pane provider per id for lookup; a second registration under an id and a lookup of an
 * unknown id both throw, so registration has to come first.
 */
import type { PaneProvider, PaneProviderModule } from './PaneProvider';

export class PaneProviderManager {
  private readonly providers = new Map<string, PaneProvider>();

  register(providerId: string, { paneProvider }: PaneProviderModule): void {
    if (this.providers.has(providerId)) throw new Error(`There is already a pane provider registered with this key: ${providerId}`);
    this.providers.set(providerId, paneProvider);
  }

  getById(providerId: string): PaneProvider {
    const provider = this.providers.get(providerId);
    if (!provider) throw new Error(`Could not find a pane provider with this key: ${providerId}`);
    return provider;
  }
}
