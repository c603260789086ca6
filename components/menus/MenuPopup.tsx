import { Menu } from '@base-ui/react/menu';
import { type ReactNode, useCallback } from 'react';
import type { Point } from './openMenu';

interface Props {
  /** A submenu has none: it opens beside its entry. */
  anchor?: Element | Point;
  finalFocus?: () => HTMLElement | false | null;
  /** The arrow keys go on from the first entry. */
  chooseFirst?: boolean;
  lang?: string;
  children: ReactNode;
}

export function MenuPopup({ anchor, finalFocus, chooseFirst, lang, children }: Props) {
  const popup = useCallback(
    (element: HTMLElement | null) => {
      if (!element || !chooseFirst) return;
      const frame = requestAnimationFrame(() => element.querySelector<HTMLElement>('.dropdown-item')?.focus());
      return () => cancelAnimationFrame(frame);
    },
    [chooseFirst],
  );
  const isPoint = anchor && 'x' in anchor;
  const place = anchor && (isPoint ? { getBoundingClientRect: () => new DOMRect(anchor.x, anchor.y, 0, 0) } : anchor);
  return (
    <Menu.Portal>
      <Menu.Positioner
        className="menu-layer"
        anchor={place}
        align="start"
        sideOffset={anchor ? 2 : 0}
        alignOffset={anchor ? 0 : -5}
        // a menu may lie over a point, so the whole height of the window is there for it
        collisionAvoidance={isPoint ? { side: 'shift', align: 'shift', fallbackAxisSide: 'none' } : undefined}
      >
        <Menu.Popup ref={popup} className="dropdown-menu" lang={lang} finalFocus={finalFocus}>
          {children}
        </Menu.Popup>
      </Menu.Positioner>
    </Menu.Portal>
  );
}
