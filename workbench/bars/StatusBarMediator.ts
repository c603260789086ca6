/*
 * Offers the status bar to the rest of the workbench and sends the manager's update event on under
 * its own name. Besides content updates, opened and closed notifications lead to a rebuild.
 */
import type { EditorsPanesSettingsSolutionEventMediator } from '../EditorsPanesSettingsSolutionEventMediator';
import type { Halvek } from '../Halvek';
import type { BarArea, BarViewData } from './BarItem';
import type { BarItemFactory } from './BarManager';
import { BarMediator } from './BarMediator';
import type { StatusBarManager } from './StatusBarManager';

interface StatusBarEvents {
  EVENT_STATUS_BAR_UPDATED: [];
}

export class StatusBarMediator extends BarMediator<StatusBarEvents, BarViewData, StatusBarManager> {
  constructor(halvek: Halvek, manager: StatusBarManager, contentUpdates: EditorsPanesSettingsSolutionEventMediator) {
    super(halvek, manager, contentUpdates);
    manager.on('EVENT_BAR_UPDATED', () => this.emit('EVENT_STATUS_BAR_UPDATED'));
    // Scheduled rather than run at once, so several notifications within a frame cost one build.
    halvek.notifications.on('EVENT_OPEN_NOTIFICATION', () => this.scheduleUpdate());
    halvek.notifications.on('EVENT_CLOSE_NOTIFICATION', () => this.scheduleUpdate());
  }

  registerStatusBarItem(area: BarArea, id: string, factory: BarItemFactory, position: 'end' | 'start' = 'end'): void {
    this.manager.registerItem(area, id, factory, position);
  }

  updateStatusBarItems(): void {
    // Builds at once and drops a scheduled update that is still waiting.
    this.update();
  }
}
