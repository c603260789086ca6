/*
 * Holds the registered item factories and a small state: which activity is selected, which was
 * toggled last and which are hidden. Factories run only in `build`, which combines their items
 * with that state into view data. Toggling, deselecting and restoring announce themselves by
 * events, whereas registering an item or changing its visibility only alters the data.
 */
import type { Halvek } from '../Halvek';
import type { BarItem, BarViewData } from './BarItem';
import { type BarItemFactory, BarManager } from './BarManager';

export type ActivityBarArea = 'bottom' | 'top';

interface ActivityBarState {
  activeActivityId: string | null;
  /**
   * Outlives deselecting, so that `toggleLast` can bring the activity back.
   */
  lastToggledActivityId: string | null;
  hiddenActivityIds: string[];
}

export type ActivityBarViewData = BarViewData<ActivityBarArea> & ActivityBarState;

/** The activities, of which at most one is selected. */
export class ActivityBarManager extends BarManager<ActivityBarViewData> {
  private readonly factories: Record<ActivityBarArea, { id: string; factory: BarItemFactory }[]> = { top: [], bottom: [] };
  private state: ActivityBarState = { activeActivityId: null, lastToggledActivityId: null, hiddenActivityIds: [] };

  constructor() {
    super({ visible: true, activeActivityId: null, lastToggledActivityId: null, hiddenActivityIds: [], items: { top: [], bottom: [] } });
  }

  registerItem(area: ActivityBarArea, id: string, factory: BarItemFactory): void {
    // Ids are unique across both areas, because selection and hiding go by the id alone.
    if (Object.values(this.factories).some((entries) => entries.some((entry) => entry.id === id))) {
      throw new Error(`ActivityBarItemFactory already registered: ${id}`);
    }
    this.factories[area].push({ id, factory });
  }

  isSelected(activityId: string): boolean {
    return this.state.activeActivityId === activityId;
  }

  /**
   * With 'b' selected, toggling 'a' selects 'a' and announces only 'a' with true, nothing for 'b'.
   * Toggling 'a' again leaves none selected and announces 'a' with false.
   */
  toggle(activityId: string): void {
    const selected = !this.isSelected(activityId);
    // A hidden activity reappears when it is selected; deselecting does not hide it.
    if (selected) this.setItemVisibility(activityId, true);
    this.state.activeActivityId = selected ? activityId : null;
    this.announceToggle(activityId, selected);
    this.state.lastToggledActivityId = activityId;
  }

  toggleLast(): void {
    const { lastToggledActivityId } = this.state;
    if (!lastToggledActivityId) throw new Error('There is no last activity to toggle');
    this.toggle(lastToggledActivityId);
  }

  deselect(): void {
    const { activeActivityId } = this.state;
    if (!activeActivityId) return;
    this.state.activeActivityId = null;
    this.announceToggle(activeActivityId, false);
  }

  setItemVisibility(activityId: string, visible: boolean): void {
    // Taking the id out first keeps it from being listed twice when it is hidden again.
    const others = this.state.hiddenActivityIds.filter((id) => id !== activityId);
    this.state.hiddenActivityIds = visible ? others : [...others, activityId];
  }

  restore({ visible, activeActivityId, lastToggledActivityId, hiddenActivityIds }: ActivityBarViewData): void {
    this.viewData = { ...this.viewData, visible };
    this.state = {
      activeActivityId: renameOlderId(activeActivityId),
      lastToggledActivityId: renameOlderId(lastToggledActivityId),
      hiddenActivityIds: hiddenActivityIds ?? [],
    };
    // Without a selected activity the last toggled one is announced as not selected. With neither,
    // no event is emitted.
    const activityId = this.state.activeActivityId ?? this.state.lastToggledActivityId;
    if (activityId) this.announceToggle(activityId, this.isSelected(activityId));
  }

  protected override build(halvek: Halvek): ActivityBarViewData {
    const buildArea = (area: ActivityBarArea) => this.factories[area].flatMap(({ factory }) => factory(halvek));
    const items = { top: buildArea('top'), bottom: buildArea('bottom') };
    const firstActivityId = items.top[0]?.id;
    // Selects the first top item only as long as nothing was ever toggled or restored. After the
    // user deselects, the last id remains, so a later build does not select anything.
    if (!this.state.lastToggledActivityId && firstActivityId) {
      this.state = { ...this.state, activeActivityId: firstActivityId, lastToggledActivityId: firstActivityId };
    }
    const complete = (item: BarItem): BarItem => {
      const isHidden = item.id !== undefined && this.state.hiddenActivityIds.includes(item.id);
      // An item without an id is never active and cannot be hidden by the state. A missing
      // `visible` counts as shown.
      return { ...item, active: item.id !== undefined && this.isSelected(item.id), visible: !isHidden && item.visible !== false };
    };
    return {
      visible: this.viewData.visible,
      ...this.state,
      items: { top: items.top.map(complete), bottom: items.bottom.map(complete) },
    };
  }

  private announceToggle(activityId: string, selected: boolean): void {
    this.emit('EVENT_ACTIVITY_BAR_ITEM_TOGGLED', [activityId, selected]);
    this.emit('EVENT_BAR_UPDATED');
  }
}

/** The explorer had another id in older versions. */
function renameOlderId(activityId: string | null): string | null {
  return activityId === 'activities/files' ? 'activities/explorer' : activityId;
}
