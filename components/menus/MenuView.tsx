import { Menu } from '@base-ui/react/menu';
import type { Halvek } from '../../workbench/Halvek';
import type { MenuItem } from '../../workbench/menus/MenuItem';
import { type MenuClick, MenuEntries, type PerformRole } from './MenuEntries';
import { MenuPopup } from './MenuPopup';
import { isInOpenMenu, type MenuRequest } from './openMenu';

interface MenuViewProps extends MenuRequest {
  quarrow: Halvek;
  performRole: PerformRole | undefined;
  items: MenuItem[];
  /** What had the focus: the menu gives it back, and copy and paste act there. */
  focused: HTMLElement | null;
  isOpen: boolean;
  close(): void;
  rebuild(): void;
}

export function MenuView({ quarrow, performRole, items, focused, anchor, byKeyboard, isOpen, close, rebuild }: MenuViewProps) {
  const choose = (click: MenuClick, action: () => void, staysOpen = false) => {
    click.preventBaseUIHandler(); // it would give the focus to the entry, and so take it from what the entry opens
    if (staysOpen) {
      action();
      return rebuild();
    }
    close();
    focused?.focus({ preventScroll: true });
    action();
  };
  return (
    // keys that the menu understands are no key bindings of the workbench
    <div onKeyDown={(event) => event.stopPropagation()}>
      <Menu.Root
        open={isOpen}
        modal={false}
        onOpenChange={(open, details) => {
          if (open) return;
          // the click that follows a press on the opener closes the menu itself
          if (details.reason === 'outside-press' && anchor instanceof Element && anchor.contains(details.event.target as Node))
            return details.cancel();
          close();
          // the library leaves out drawings, such as a diagram, and a field hands over its text when the press takes the focus from it
          if (['escape-key', 'outside-press'].includes(details.reason)) focused?.focus({ preventScroll: true });
        }}
      >
        <MenuPopup anchor={anchor} chooseFirst={byKeyboard} finalFocus={() => !hasFocusElsewhere() && focused}>
          <MenuEntries quarrow={quarrow} items={items} performRole={performRole} choose={choose} />
        </MenuPopup>
      </Menu.Root>
    </div>
  );
}

/** A search that was chosen has taken it, or the field that was clicked beside the menu. */
const hasFocusElsewhere = (): boolean => document.activeElement !== document.body && !isInOpenMenu(document.activeElement);
