import { AbstractEmitter } from '../../base/AbstractEmitter';
import type { QueuedDialog } from './DialogOptions';

export interface DialogServiceEvents {
  EVENT_OPEN_DIALOG: [dialog: QueuedDialog];
  EVENT_CLOSE_DIALOG: [];
}

/** Leaves every dialog to the window's dialog view. */
export class DialogService extends AbstractEmitter<DialogServiceEvents> {
  open(dialog: QueuedDialog): void {
    this.emit('EVENT_OPEN_DIALOG', [dialog]);
  }

  close(): void {
    this.emit('EVENT_CLOSE_DIALOG');
  }
}
