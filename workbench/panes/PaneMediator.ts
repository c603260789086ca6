/*
 * Puts the layout and the pane providers behind one interface and adds the storing. Calls go down
 * to the `PaneManager`; its events come back up here, where the whole layout is saved and the same
 * event is passed on to outside listeners. Registering groups and adding panes raise no event and
 * so store nothing by themselves. Groups have to be registered before the last session is
 * restored, since restoring reaches only those that exist.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { LocalStorageItem } from '../storage/LocalStorageItem';
import { type PaneEvents, PaneManager } from './PaneManager';
import type { PaneArea, PaneAreaId, PaneAreas, PaneGroup, PaneObject, PaneProvider, PaneProviderModule } from './PaneProvider';
import { PaneProviderManager } from './PaneProviderManager';

/** The panes around the editors. Their layout is stored after every change. */
export class PaneMediator extends AbstractEmitter<PaneEvents> {
  private readonly manager = new PaneManager();
  private readonly providers = new PaneProviderManager();

  constructor(private readonly storage: LocalStorageItem) {
    super();
    for (const event of ['EVENT_PANE_LAYOUT_UPDATED', 'EVENT_PANE_SIZE_UPDATED'] as const) {
      this.manager.on(event, () => {
        // Saving comes before passing the event on, so a listener that throws can't keep the
        // change from being stored.
        this.storage.save(this.manager.getViewData());
        this.emit(event);
      });
    }
  }

  restoreFromLastSession(): void {
    const stored = this.storage.load<PaneAreas>();
    // Without a stored layout the initial one stays. Restoring emits no event, so it neither
    // writes the layout back nor tells listeners.
    if (stored) this.manager.restore(stored);
  }

  getViewData(): PaneAreas {
    return this.manager.getViewData();
  }

  getPaneAreaVisibility(area: PaneAreaId): boolean {
    return this.getViewData()[area].visible;
  }

  togglePaneArea(area: PaneAreaId): void {
    this.manager.setAreaVisibility(area, !this.getPaneAreaVisibility(area));
  }

  showPaneArea(area: PaneAreaId): void {
    this.manager.setAreaVisibility(area, true);
  }

  hidePaneArea(area: PaneAreaId): void {
    this.manager.setAreaVisibility(area, false);
  }

  setVisibilityOfPaneAreaByPaneId(paneId: string, visible: boolean): void {
    this.manager.setAreaVisibilityByPaneId(paneId, visible);
  }

  togglePaneAreaByPaneId(paneId: string): void {
    this.manager.toggleAreaByPaneId(paneId);
  }

  getPaneAreaAndGroupContainingPane(paneId: string): { area: PaneArea; group: PaneGroup } {
    return this.manager.getPlace(paneId);
  }

  alreadyRegistered(paneId: string): boolean {
    // Asks whether the pane has a place in some group; a registered provider alone doesn't count.
    return this.manager.findPlace(paneId) !== null;
  }

  appendToPaneGroup(area: PaneAreaId, groupId: string, panes: PaneObject[]): void {
    this.manager.appendToGroup(area, groupId, panes);
  }

  prependToPaneGroup(area: PaneAreaId, groupId: string, panes: PaneObject[]): void {
    this.manager.prependToGroup(area, groupId, panes);
  }

  insertInPaneGroupAfter(area: PaneAreaId, groupId: string, paneId: string, panes: PaneObject[]): void {
    // The 1 is the offset past the named pane; 0 in the method below puts the panes in front of
    // it.
    this.manager.insertInGroup(area, groupId, paneId, 1, panes);
  }

  insertInPaneGroupBefore(area: PaneAreaId, groupId: string, paneId: string, panes: PaneObject[]): void {
    this.manager.insertInGroup(area, groupId, paneId, 0, panes);
  }

  registerPaneGroup(area: PaneAreaId, groupId: string, panes: PaneObject[]): void {
    this.manager.registerGroup(area, groupId, panes);
  }

  registerPaneProvider(providerId: string, module: PaneProviderModule): void {
    this.providers.register(providerId, module);
  }

  getPaneViaPaneProvider(paneId: string, providerId: string, module: PaneProviderModule): PaneObject {
    // Registers the provider only. The returned pane has no place yet: the caller still has to put
    // it into a group.
    this.registerPaneProvider(providerId, module);
    return { id: paneId, providerId, collapsed: false };
  }

  updatePaneAreaSize(area: PaneAreaId, size: number): void {
    this.manager.updateAreaSize(area, size);
  }

  setActivePane(area: PaneAreaId, groupIndex: number, paneIndex: number): void {
    this.manager.setActivePane(area, groupIndex, paneIndex);
  }

  setPaneCollapsed(paneId: string, collapsed: boolean): void {
    this.manager.setPaneCollapsed(paneId, collapsed);
  }

  /**
   * Takes its parameters from the manager's method, so the two signatures can't drift apart.
   */
  movePane(...place: Parameters<PaneManager['movePane']>): void {
    this.manager.movePane(...place);
  }

  getPaneProvider(providerId: string): PaneProvider {
    return this.providers.getById(providerId);
  }

  reset(): void {
    // The manager's event has the reset layout saved over the stored one.
    this.manager.reset();
  }

  clearInstance(): void {
    // Concerns the storage only: the layout in memory stays, and the next change saves it again.
    this.storage.clear();
  }

  /** For extensions with splitters of their own: the code editors inside lay themselves out again. */
  emitPaneSizeChanged(): void {
    // Emitted here and not through the manager, so nothing is saved: the sizes of the areas
    // haven't changed.
    this.emit('EVENT_PANE_SIZE_UPDATED');
  }
}
