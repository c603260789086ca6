import type { Halvek } from '../../workbench/Halvek';
import { openRandomNotification } from './examples/notifications';

/** Opens one notification after the other, at least one, and says how long they took with their drawing. */
export function measureNotifications(halvek: Halvek, amount: number): void {
  const start = Date.now();
  let count = 0;
  const openNext = () => {
    openRandomNotification(halvek);
    count++;
    if (count < amount) {
      setTimeout(openNext, 1);
      return;
    }
    const duration = Math.max(Date.now() - start, 1);
    const rate = Math.floor((1000 * count) / duration);
    halvek.notifications.open({
      content: `Took ${duration} ms to generate ${count} notifications (${rate} per second).`,
      source: 'contributor-labs',
    });
  };
  setTimeout(openNext, 1);
}
