import { useCallback, useEffect, useRef, useState } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import { loadView, useLoadWhenIdle } from '../loadView';
import type { PerformRole } from './MenuEntries';
import { connectMenuHost, isInOpenMenu, type MenuRequest } from './openMenu';
import { useApplicationMenuKeys } from './useApplicationMenuKeys';

const loadMenuView = async () => (await import('./MenuView')).MenuView;
const MenuView = loadView(loadMenuView);

interface BuiltMenu extends MenuRequest {
  items: MenuItem[];
  focused: HTMLElement | null;
}

/** Shows the one menu of the window that is open, whoever asked for it. */
export function MenuHost({ quarrow, performRole }: { quarrow: Halvek; performRole?: PerformRole }) {
  const [menu, setMenu] = useState<BuiltMenu | null>(null);
  const [isOpen, setIsOpen] = useState(false); // the menu keeps its entries until it is gone
  const latestRequest = useRef<MenuRequest>(null);
  const opener = useRef<Element>(null);

  const show = useCallback(
    async (request: MenuRequest) => {
      latestRequest.current = request;
      if (request.anchor === opener.current) return setIsOpen(false); // the second click on the button of an open menu
      const focused = document.activeElement as HTMLElement | null;
      const items = await build(quarrow, request);
      if (latestRequest.current !== request || items.length === 0) return; // another menu was asked for while this one was built
      // a menu that follows another one gives the focus back to what had it before both
      setMenu((before) => ({ ...request, items, focused: isInOpenMenu(focused) ? (before?.focused ?? null) : focused }));
      setIsOpen(true);
    },
    [quarrow],
  );
  useEffect(() => connectMenuHost((request) => void show(request)), [show]);
  useApplicationMenuKeys(quarrow, performRole);
  useLoadWhenIdle(loadMenuView);

  const anchor = menu?.anchor;
  useEffect(() => {
    if (!isOpen || !(anchor instanceof Element)) return;
    opener.current = anchor;
    anchor.setAttribute('aria-expanded', 'true');
    return () => {
      opener.current = null;
      anchor.removeAttribute('aria-expanded');
    };
  }, [isOpen, anchor]);

  if (!menu) return null;
  const rebuild = async () => {
    const items = await build(quarrow, menu);
    setMenu((current) => (current === menu ? { ...menu, items } : current));
  };
  return (
    <MenuView {...menu} quarrow={quarrow} performRole={performRole} isOpen={isOpen} close={() => setIsOpen(false)} rebuild={rebuild} />
  );
}

const build = async ({ menus }: Halvek, { content }: MenuRequest): Promise<MenuItem[]> =>
  'items' in content ? content.items : menus.getMenu(content.menuId, content.args);
