import { useEffect } from 'react';
import type { Halvek } from '../../workbench/Halvek';
import type { PerformRole } from './MenuEntries';
import { openMenu } from './openMenu';

const applicationMenuId = 'std/application/main';

/** F10, and Alt when it is pressed alone, open the application menu, and F11 fills the screen; on macOS these keys have other tasks. */
export function useApplicationMenuKeys(quarrow: Halvek, performRole?: PerformRole): void {
  useEffect(() => {
    if (quarrow.env.isMac) return;
    const listening = new AbortController();
    const { signal } = listening;
    let altIsAlone = false;
    const forget = () => {
      altIsAlone = false;
    };
    const onKeyDown = (event: KeyboardEvent) => {
      const isPlain = !event.ctrlKey && !event.shiftKey && !event.metaKey;
      altIsAlone = event.key === 'Alt' && isPlain && !event.repeat;
      if (event.key === 'F10' && isPlain && !event.altKey) open(quarrow, event);
      if (event.key === 'F11' && isPlain && !event.altKey && !event.repeat) performRole?.('togglefullscreen');
    };
    const onKeyUp = (event: KeyboardEvent) => {
      if (event.key === 'Alt' && altIsAlone) open(quarrow, event);
      forget();
    };
    addEventListener('keydown', onKeyDown, { signal, capture: true });
    addEventListener('keyup', onKeyUp, { signal, capture: true });
    for (const event of ['pointerdown', 'wheel', 'blur']) addEventListener(event, forget, { signal, capture: true, passive: true });
    return () => listening.abort();
  }, [quarrow, performRole]);
}

/** It hangs under its button, or in the corner of the window when the menu bar is hidden. */
function open(quarrow: Halvek, event: Event): void {
  if (!quarrow.menus.isMenuRegistered(applicationMenuId) || document.querySelector('.kbm-dialog')) return;
  event.preventDefault();
  const button = document.querySelector(`[data-menu="${applicationMenuId}"]`);
  openMenu({ anchor: button ?? { x: 8, y: 8 }, content: { menuId: applicationMenuId, args: [quarrow] }, byKeyboard: true });
}
