import { AbstractEmitter } from '../../base/AbstractEmitter';
import { assertNotNull } from '../../base/assertNotNull';

export interface NotificationAction {
  label: string;
  /** What the callback gets to see. */
  action: string;
  default?: boolean;
  cancel?: boolean;
}

export interface NotificationOptions {
  type?: 'error' | 'info' | 'warning';
  /** A text, or an element of the views. */
  content: string | object;
  source?: string;
  actions?: NotificationAction[];
  /** Listed after all others. */
  sticky?: boolean;
  /** Goes by itself after some seconds: a success that the user sees anyway. */
  brief?: boolean;
}

type NormalizedOptions = Required<Omit<NotificationOptions, 'brief'>> & Pick<NotificationOptions, 'brief'>;

/** The chosen action, or "close" for the close button. */
export type NotificationResponse = NotificationAction | 'close';

export interface NotificationRecord {
  id: string;
  options: NormalizedOptions;
  responseCallbackFn(response: NotificationResponse): void;
  createdAt: Date;
  visible: boolean;
}

interface NotificationEvents {
  /** One was opened or changed, or the list was opened or collapsed. */
  EVENT_OPEN_NOTIFICATION: [];
  EVENT_CLOSE_NOTIFICATION: [];
}

/** Long enough to read it, and to reach its buttons. */
const briefTime = 10_000;

export class NotificationManager extends AbstractEmitter<NotificationEvents> {
  private readonly notifications: NotificationRecord[] = [];
  private maximized = false;

  static normalizeNotificationOptions(options: NotificationOptions | string): NormalizedOptions {
    const given = typeof options === 'string' ? { content: options } : options;
    return { type: 'info', source: 'unknown', actions: [], sticky: false, ...given };
  }

  /** Gives the id for `update` and `close`. */
  open(options: NotificationOptions | string, responseCallbackFn: (response: NotificationResponse) => void = () => {}): string {
    const id = `notification/${this.notifications.length + 1}`;
    this.notifications.push({
      id,
      options: NotificationManager.normalizeNotificationOptions(options),
      responseCallbackFn,
      createdAt: new Date(),
      visible: true,
    });
    this.setMaximized(true);
    if (typeof options === 'object' && options.brief) setTimeout(() => this.close(id), briefTime);
    return id;
  }

  update(id: string, options: NotificationOptions | string): void {
    const existingNotification = this.notifications.find((notification) => notification.id === id);
    assertNotNull(existingNotification, 'existingNotification');
    existingNotification.options = NotificationManager.normalizeNotificationOptions(options);
    this.setMaximized(true);
  }

  close(...ids: string[]): void {
    for (const notification of this.notifications) if (ids.includes(notification.id)) notification.visible = false;
    this.emit('EVENT_CLOSE_NOTIFICATION');
    if (!this.notifications.some(({ visible }) => visible)) this.setMaximized(false);
  }

  toggle(): void {
    this.setMaximized(!this.maximized);
  }

  getViewData(): { maximized: boolean; notifications: NotificationRecord[] } {
    const visible = this.notifications.filter((notification) => notification.visible);
    const [sticky, others] = [visible.filter(({ options }) => options.sticky), visible.filter(({ options }) => !options.sticky)];
    return { maximized: this.maximized, notifications: [...others, ...sticky] };
  }

  /** Those that were closed as well, in the order of opening: not to be changed. */
  getAllNotifications(): NotificationRecord[] {
    return this.notifications;
  }

  private setMaximized(maximized: boolean): void {
    this.maximized = maximized;
    this.emit('EVENT_OPEN_NOTIFICATION');
  }
}
