import { setTimeout as sleep } from 'node:timers/promises';
import type { HostPopups, PopupEvents } from '../../contract/popups';
import { log } from '../log';
import type { DesktopShell, ShellPopup, ShellWindow } from '../shell/DesktopShell';

interface Popup {
  shellPopup: ShellPopup;
  isVisible: boolean;
  redirectAddress: string;
}

const size = { width: 400, height: 640 };
/** Milliseconds that a window has for leaving the full screen. */
const fullScreenLimit = 1000;
let lastId = 0;

/** The sign-in windows of one window. */
export function createHostPopups(shell: DesktopShell, parent: ShellWindow): HostPopups {
  const popups = new Map<number, Popup>();
  const page = parent.services.tell<PopupEvents>('popupEvents');

  const getPopup = (id: number): Popup => {
    const popup = popups.get(id);
    if (!popup) throw new Error(`Could not find popup window with id ${id}`);
    return popup;
  };

  return {
    async open(isVisible, cookies) {
      const [visibleId, visible] = [...popups].find(([, popup]) => popup.isVisible) ?? [];
      if (isVisible && visible) {
        await visible.shellPopup.setCookies(cookies ?? []);
        await visible.shellPopup.focus();
        return visibleId!;
      }
      const wasFullScreen = isVisible && parent.state === 'fullscreen';
      if (wasFullScreen) await Promise.race([parent.setState('normal'), sleep(fullScreenLimit)]);
      const id = ++lastId;
      const shellPopup = await shell.createPopup({ parent, isVisible, isPrivate: isVisible || cookies !== undefined, ...size });
      await shellPopup.setCookies(cookies ?? []);
      const popup: Popup = { shellPopup, isVisible, redirectAddress: '' };
      popups.set(id, popup);
      shellPopup.on('redirect', (url) => page.redirected(id, url));
      shellPopup.on('failed', (url, reason) => {
        // the address to which an authority returns need not exist
        if (popup.redirectAddress && url.includes(popup.redirectAddress)) page.redirected(id, url);
        else throw new Error(`The sign-in page could not be loaded: ${reason} (${new URL(url).origin})`);
      });
      shellPopup.on('closed', () => {
        popups.delete(id);
        page.closed(id);
        if (wasFullScreen) void parent.setState('fullscreen').catch(() => {}); // it has closed meanwhile
      });
      return id;
    },
    async navigate(id, url, redirectAddress) {
      const popup = getPopup(id);
      popup.redirectAddress = redirectAddress;
      await popup.shellPopup.navigate(url).catch((error: Error) => log('warn', `A sign-in page did not load: ${error.message}`));
    },
    getCookies: async (id, url) => getPopup(id).shellPopup.getCookies(url),
    async close(id) {
      await getPopup(id).shellPopup.close();
    },
    run: async (id, script) => getPopup(id).shellPopup.run(script),
  };
}
