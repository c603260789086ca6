/*
 * Builds the status bar from factories that are registered by area under an id. The id belongs to
 * the registration, not to the items that the factory returns.
 */
import type { Halvek } from '../Halvek';
import type { BarArea, BarViewData } from './BarItem';
import { type BarItemFactory, BarManager } from './BarManager';

export class StatusBarManager extends BarManager<BarViewData> {
  private readonly factories: Record<BarArea, { id: string; factory: BarItemFactory }[]> = { left: [], center: [], right: [] };

  constructor() {
    super({ visible: true, items: { left: [], center: [], right: [] } });
  }

  registerItem(area: BarArea, id: string, factory: BarItemFactory, position: 'end' | 'start'): void {
    // An id is unique over all three areas, so the same one cannot be used on the left and on the
    // right.
    if (Object.values(this.factories).some((entries) => entries.some((entry) => entry.id === id))) {
      throw new Error(`StatusBarItemFactory already registered: ${id}`);
    }
    // Registering A and then B, both with 'start', gives B, A.
    if (position === 'start') this.factories[area].unshift({ id, factory });
    else this.factories[area].push({ id, factory });
  }

  protected override build(halvek: Halvek): BarViewData {
    const buildArea = (area: BarArea) => this.factories[area].flatMap(({ factory }) => factory(halvek));
    return { visible: this.viewData.visible, items: { left: buildArea('left'), center: buildArea('center'), right: buildArea('right') } };
  }
}
