import { isBrowserShortcut } from '../../../base/isBrowserShortcut';
import { opensWindow } from '../../../base/opensWindow';

/** Pages can't reach it: they could click and press keys for the user otherwise. */
export const userWorld = 'user';

export type UserReport = [type: 'clicked' | 'focused' | 'linkOpened' | 'pressed', detail: never];

/** Runs in every frame before the scripts of its page, and so hears of everything first. A frame may run it twice in one world. */
export const reportUser = `{
  const report = (type, detail) => reportUser(JSON.stringify([type, detail]));
  addEventListener('focusin', ({ target }) => (globalThis.lastField = target));
  addEventListener('focus', () => report('focused'));
  for (const type of ['click', 'auxclick']) addEventListener(type, (event) => {
    if (!event.isTrusted || event.button === 2) return;
    report('clicked');
    const link = event.composedPath().find((element) => element instanceof HTMLAnchorElement);
    if (!link?.href || !(link.relList.contains('noopener') || link.protocol === 'mailto:' || (${opensWindow})(event, link))) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    report('linkOpened', link.href);
  }, true);
  addEventListener('keydown', (event) => {
    const { key, code, keyCode, location, repeat, shiftKey, ctrlKey, metaKey, altKey } = event;
    if (!event.isTrusted || event.defaultPrevented || !(${isBrowserShortcut})(event)) return;
    if (!shiftKey && 'fgp'.includes(key.toLowerCase())) return; // the browser finds texts, and prints documents
    event.preventDefault();
    report('pressed', { key, code, keyCode, location, repeat, shiftKey, ctrlKey, metaKey, altKey });
  });
  addEventListener('wheel', (event) => event.ctrlKey && event.preventDefault(), { passive: false });
}`;
