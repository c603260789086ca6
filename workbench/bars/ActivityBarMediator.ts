/*
 * Ties the activity bar to the panes, the menus and the state stored for the next session. A
 * toggle in the manager comes back as an event that switches the pane area and then rebuilds the
 * bar. A changed bar comes back as a second event, which stores the view data, refreshes the menus
 * and is passed on to this class's own listeners.
 */
import type { EditorsPanesSettingsSolutionEventMediator } from '../EditorsPanesSettingsSolutionEventMediator';
import type { Halvek } from '../Halvek';
import type { LocalStorageItem } from '../storage/LocalStorageItem';
import type { ActivityBarArea, ActivityBarManager, ActivityBarViewData } from './ActivityBarManager';
import type { BarItemFactory } from './BarManager';
import { BarMediator } from './BarMediator';

interface ActivityBarEvents {
  EVENT_ACTIVITY_BAR_UPDATED: [];
}

/** The selected activity shows the pane of the same id in the left area. */
export class ActivityBarMediator extends BarMediator<ActivityBarEvents, ActivityBarViewData, ActivityBarManager> {
  constructor(
    halvek: Halvek,
    manager: ActivityBarManager,
    contentUpdates: EditorsPanesSettingsSolutionEventMediator,
    private readonly storage: LocalStorageItem,
  ) {
    super(halvek, manager, contentUpdates);
    // Also fires for every `setVisible`, so the stored state covers a hidden bar as well.
    manager.on('EVENT_BAR_UPDATED', () => {
      this.storage.save(this.getViewData());
      this.halvek.menus.updateMenus();
      this.emit('EVENT_ACTIVITY_BAR_UPDATED');
    });
    // The rebuild follows the pane call, so the item factories run after it.
    manager.on('EVENT_ACTIVITY_BAR_ITEM_TOGGLED', (activityId, selected) => {
      this.halvek.panes.setVisibilityOfPaneAreaByPaneId(activityId, selected);
      this.update();
    });
  }

  registerActivityBarItem(area: ActivityBarArea, id: string, factory: BarItemFactory): void {
    this.manager.registerItem(area, id, factory);
  }

  hideActivity(): void {
    this.manager.deselect();
  }

  activityIsSelected(activityId: string): boolean {
    return this.manager.isSelected(activityId);
  }

  toggleActivity(activityId: string): void {
    this.manager.toggle(activityId);
  }

  toggleLastToggledActivity(): void {
    this.manager.toggleLast();
  }

  setActivityBarItemVisibility(activityId: string, visible: boolean): void {
    this.manager.setItemVisibility(activityId, visible);
    this.update();
  }

  restoreFromLastSession(): void {
    const stored = this.storage.load<ActivityBarViewData>();
    // With nothing stored, the manager keeps the state it has.
    if (stored) this.manager.restore(stored);
  }

  updateActivityBarItems(): void {
    this.update();
  }

  clearInstance(): void {
    // The bar itself stays as it is, and its next change is stored again.
    this.storage.clear();
  }
}
