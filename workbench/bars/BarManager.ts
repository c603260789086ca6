import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { Halvek } from '../Halvek';
import type { BarItem, BarViewData } from './BarItem';

interface BarManagerEvents {
  EVENT_BAR_UPDATED: [];
  /** Of the activity bar. */
  EVENT_ACTIVITY_BAR_ITEM_TOGGLED: [activityId: string, selected: boolean];
}

/** Builds the items of one area. */
export type BarItemFactory = (halvek: Halvek) => BarItem[];

/** What the three bars have in common: they are built anew at every update and announced only when they show something else. */
export abstract class BarManager<ViewData extends BarViewData<string>> extends AbstractEmitter<BarManagerEvents> {
  private shownState: string;

  constructor(protected viewData: ViewData) {
    super();
    this.shownState = JSON.stringify(viewData);
  }

  getViewData(): ViewData {
    return this.viewData;
  }

  setVisible(visible: boolean): void {
    this.viewData = { ...this.viewData, visible };
    this.emit('EVENT_BAR_UPDATED');
  }

  update(halvek: Halvek): void {
    const { commands } = halvek;
    const viewData = this.build(halvek);
    // a button also shows whether its command can run
    const state = JSON.stringify(viewData, (key, value) =>
      key === 'command' && commands.isRegistered(value) ? [value, commands.isCommandEnabled(value)] : value,
    );
    if (state === this.shownState) return;
    this.shownState = state;
    this.viewData = viewData;
    this.emit('EVENT_BAR_UPDATED');
  }

  protected abstract build(halvek: Halvek): ViewData;
}
