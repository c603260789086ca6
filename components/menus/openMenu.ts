import type { MenuItem } from '../../workbench/menus/MenuItem';

export interface Point {
  x: number;
  y: number;
}

/** A registered menu with its arguments, or items that are already built. */
type MenuContent = { menuId: string; args?: unknown[] } | { items: MenuItem[] };

/** A menu hangs under the element that opened it, or lies at a point. */
export interface MenuRequest {
  anchor: Element | Point;
  content: MenuContent;
  /** The first entry is chosen, so that the arrow keys go on from there. */
  byKeyboard?: boolean;
}

type ShowMenu = (request: MenuRequest) => void;

/** The window's one menu host, while it is drawn. */
let showMenu: ShowMenu | null = null;

/** Ends what it began when the returned function is called. */
export function connectMenuHost(show: ShowMenu): () => void {
  showMenu = show;
  return () => {
    if (showMenu === show) showMenu = null;
  };
}

export function openMenu(request: MenuRequest): void {
  if (!showMenu) throw new Error('No menu can open: the window is not drawn yet.');
  showMenu(request);
}

/** Shows the registered menu at the pointer, or at the element when a key opened it. */
export function openContextMenu(event: ContextMenuEvent, menuId: string, args: unknown[] = []): void {
  event.preventDefault();
  event.stopPropagation(); // the menu of what lies around the element would follow
  const byKeyboard = event.clientX === 0 && event.clientY === 0;
  openMenu({
    anchor: byKeyboard ? (event.target as Element) : { x: event.clientX, y: event.clientY },
    content: { menuId, args },
    byKeyboard,
  });
}

/** Hangs the registered menu under the button that was clicked. */
export function openMenuBelow({ currentTarget, detail }: ClickEvent, menuId: string, args: unknown[] = []): void {
  openMenu({ anchor: currentTarget as Element, content: { menuId, args }, byKeyboard: detail === 0 });
}

/** React's events and the page's own. */
type ClickEvent = Pick<MouseEvent, 'currentTarget' | 'detail'>;
type ContextMenuEvent = Pick<MouseEvent, 'clientX' | 'clientY' | 'preventDefault' | 'stopPropagation' | 'target'>;

/** Whether the focus or a click went to an open menu: a field keeps its text open then, and a tree its selection. */
export function isInOpenMenu(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest('.dropdown-menu') !== null;
}
