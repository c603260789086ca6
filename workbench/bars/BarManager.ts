import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { Halvek } from '../Halvek';
import type { BarItem, BarViewData } from './BarItem';

export interface BarManagerEvents {
  EVENT_BAR_UPDATED: [];
  /** Of the activity bar. */
  EVENT_ACTIVITY_BAR_ITEM_TOGGLED: [activityId: string, selected: boolean];
}

/** Builds the items of one area. */
export type BarItemFactory = (halvek: Halvek) => BarItem[];

/** What the three bars have in common: they are built anew at every update and announced only when they show something else. */
export abstract class BarManager<ViewData extends BarViewData<string>> extends AbstractEmitter<BarManagerEvents> {
  constructor(protected viewData: ViewData) {
    super();
  }

  getViewData(): ViewData {
    return this.viewData;
  }

  setVisible(visible: boolean): void {
    this.viewData = { ...this.viewData, visible };
    this.emit('EVENT_BAR_UPDATED');
  }

  update(halvek: Halvek): void {
    const viewData = this.build(halvek);
    if (JSON.stringify(viewData) === JSON.stringify(this.viewData)) return;
    this.viewData = viewData;
    this.emit('EVENT_BAR_UPDATED');
  }

  protected abstract build(halvek: Halvek): ViewData;
}
