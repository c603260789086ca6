import { type ReactNode, useCallback, useEffect, useRef } from 'react';

export interface ScrollPosition {
  x: number;
  y: number;
}

interface Props {
  scrollKey: string;
  /** Saves while the user scrolls, not only when the element goes. */
  precise?: boolean;
  restoreOnUpdate?: boolean;
  /** Takes the place of what this window remembers. */
  customRestore?(): Promise<ScrollPosition | null | undefined>;
  saveCallback?(position: ScrollPosition): void;
  children(props: { connectScrollTarget(element: HTMLElement | null): void }): ReactNode;
}

/** They live as long as the window. */
const positions = new Map<string, ScrollPosition>();
const pauseAfterScrolling = 200;

/** Remembers how far an element was scrolled, and scrolls it there when it is shown again. */
export function ScrollPositionManager({ children, ...props }: Props) {
  const latest = useRef(props);
  latest.current = props;
  const target = useRef<HTMLElement>(null);
  /** The position whose saving waits for a pause, with its timer. */
  const pending = useRef<{ timer: number; position: ScrollPosition }>(null);

  const restore = useCallback(() => {
    requestAnimationFrame(async () => {
      const { customRestore, scrollKey } = latest.current;
      const position = customRestore ? await customRestore() : positions.get(scrollKey);
      if (position) target.current?.scrollTo(position.x, position.y);
    });
  }, []);

  useEffect(() => {
    if (props.restoreOnUpdate) restore();
  });
  useEffect(() => {
    restore();
    return () => {
      if (pending.current) {
        clearTimeout(pending.current.timer);
        save(latest.current, pending.current.position);
      }
    };
  }, [restore]);

  const connectScrollTarget = useCallback((element: HTMLElement | null) => {
    if (!element) return;
    target.current = element;
    const onScroll = () => {
      if (!latest.current.precise) return;
      clearTimeout(pending.current?.timer);
      const position = takePosition(element);
      const timer = window.setTimeout(() => {
        pending.current = null;
        requestAnimationFrame(() => save(latest.current, position));
      }, pauseAfterScrolling);
      pending.current = { timer, position };
    };
    element.addEventListener('scroll', onScroll, { passive: true });
    return () => {
      if (!latest.current.precise) save(latest.current, takePosition(element));
      element.removeEventListener('scroll', onScroll);
      target.current = null;
    };
  }, []);

  return children({ ...props, connectScrollTarget });
}

function save({ scrollKey, saveCallback }: Omit<Props, 'children'>, position: ScrollPosition): void {
  positions.set(scrollKey, position);
  saveCallback?.(position);
}

const takePosition = ({ scrollLeft, scrollTop }: HTMLElement): ScrollPosition => ({ x: scrollLeft, y: scrollTop });
