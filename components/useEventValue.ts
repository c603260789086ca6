import { useCallback, useSyncExternalStore } from 'react';
import type { AbstractEmitter } from '../base/AbstractEmitter';

/**
 * What `read` gives now, and the component is drawn again only when one of the events has changed it: for events that come with every
 * keystroke. `read` gives a plain value, not a record; `events` is a constant.
 */
export function useEventValue<Events extends Record<keyof Events, unknown[]>, Value extends boolean | number | string | null>(
  source: AbstractEmitter<Events>,
  events: readonly (keyof Events)[],
  read: () => Value,
): Value {
  const subscribe = useCallback(
    (draw: () => void) => {
      const subscriptions = events.map((event) => source.on(event, draw));
      return () => {
        for (const subscription of subscriptions) subscription.dispose();
      };
    },
    [source, events],
  );
  return useSyncExternalStore(subscribe, read);
}
