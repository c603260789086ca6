/*
 * Decides when a bar is rebuilt and passes visibility through to its manager. Content updates only
 * set a timer, while subclasses can also rebuild at once; both end in the same update, which hands
 * the workbench to the manager.
 */
import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { EditorsPanesSettingsSolutionEventMediator } from '../EditorsPanesSettingsSolutionEventMediator';
import type { Halvek } from '../Halvek';
import type { BarViewData } from './BarItem';
import type { BarManager } from './BarManager';

/** One frame. A timer, since hidden windows have no animation frames. */
const updateDelay = 16;

/** What the three bars offer alike. However much changes within a frame, a bar is built once. */
export abstract class BarMediator<
  Events extends Record<keyof Events, unknown[]>,
  ViewData extends BarViewData<string>,
  Manager extends BarManager<ViewData>,
> extends AbstractEmitter<Events> {
  private updateTimer?: ReturnType<typeof setTimeout>;

  constructor(
    protected readonly halvek: Halvek,
    protected readonly manager: Manager,
    contentUpdates: EditorsPanesSettingsSolutionEventMediator,
  ) {
    super();
    contentUpdates.on('EVENT_CONTENT_UPDATE', () => this.scheduleUpdate());
  }

  show(): void {
    this.manager.setVisible(true);
  }

  hide(): void {
    this.manager.setVisible(false);
  }

  toggleVisibility(): void {
    this.manager.setVisible(!this.isVisible());
  }

  isVisible(): boolean {
    return this.getViewData().visible;
  }

  getViewData(): ViewData {
    return this.manager.getViewData();
  }

  protected update(): void {
    // A direct update replaces the waiting one, which would otherwise build the bar again.
    clearTimeout(this.updateTimer);
    // `scheduleUpdate` takes any value here for a running timer, so a stale one would block all
    // later scheduling.
    this.updateTimer = undefined;
    this.manager.update(this.halvek);
  }

  protected scheduleUpdate(): void {
    // Later requests do not push the timer back.
    this.updateTimer ??= setTimeout(() => this.update(), updateDelay);
  }
}
