/*
 * Builds the menu bar from factories registered by area and then lets modifiers rework the
 * finished items. Both lists only grow, and both run again at every build.
 */
import type { Halvek } from '../Halvek';
import type { BarArea, BarItem, BarViewData } from './BarItem';
import { type BarItemFactory, BarManager } from './BarManager';

export type BarItemsByArea = Record<BarArea, BarItem[]>;
export type MenuBarModifier = (items: BarItemsByArea, halvek: Halvek) => BarItemsByArea;

export class MenuBarManager extends BarManager<BarViewData> {
  private readonly factories: Record<BarArea, BarItemFactory[]> = { left: [], center: [], right: [] };
  private readonly modifiers: MenuBarModifier[] = [];

  constructor() {
    super({ visible: true, items: { left: [], center: [], right: [] } });
  }

  /** On the right the first one registered stays outermost. */
  registerItem(area: BarArea, factory: BarItemFactory): void {
    // Registering A and then B gives B, A on the right, but A, B elsewhere.
    if (area === 'right') this.factories.right.unshift(factory);
    else this.factories[area].push(factory);
  }

  registerModifier(modifier: MenuBarModifier): void {
    this.modifiers.push(modifier);
  }

  protected override build(halvek: Halvek): BarViewData {
    const buildArea = (area: BarArea) => this.factories[area].flatMap((factory) => factory(halvek));
    const items = { left: buildArea('left'), center: buildArea('center'), right: buildArea('right') };
    // Modifiers run in the order of registration, each on the result of the one before. The area
    // arrays are new at each build, so changing them in place does not add up over several builds.
    return { visible: this.viewData.visible, items: this.modifiers.reduce((modified, modify) => modify(modified, halvek), items) };
  }
}
