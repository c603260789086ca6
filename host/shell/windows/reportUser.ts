import { getHistoryStep } from '../../../base/getHistoryStep';
import { isBrowserShortcut } from '../../../base/isBrowserShortcut';
import { opensWindow } from '../../../base/opensWindow';

/** Pages can't reach it: they could click and press keys for the user otherwise. */
export const userWorld = 'user';

export type UserReport = [type: 'clicked' | 'entered' | 'focused' | 'linkOpened' | 'posting' | 'pressed' | 'stepped', detail: never];

/** Runs in every frame before the scripts of its page, and so hears of everything first. A frame may run it twice in one world. */
export const reportUser = `{
  const report = (type, detail) => reportUser(JSON.stringify([type, detail]));
  // above a page there is only the workbench: its links and forms that go there would have no effect
  const keepBelow = (...elements) => {
    if (parent !== top) return;
    for (const element of [...elements, document.querySelector('base')])
      for (const name of ['target', 'formtarget'])
        if (/^_(top|parent)$/i.test(element?.getAttribute(name))) element.setAttribute(name, '_self');
  };
  const onClick = (event) => {
    const link = event.composedPath().find((element) => element instanceof HTMLAnchorElement);
    keepBelow(link);
    if (!event.isTrusted || event.button === 2) return;
    report('clicked');
    if (!/^(https?|mailto):/.test(link?.href)) return; // a script, or a file that the page has made
    if (link.protocol !== 'mailto:') {
      if (link.hasAttribute('download') && link.origin === origin) return; // the browser saves it
      if (!link.relList.contains('noopener') && !(${opensWindow})(event, link)) return;
    }
    event.preventDefault();
    event.stopImmediatePropagation();
    report('linkOpened', link.href);
  };
  const onFormData = ({ target }) => {
    if (!/^post$/i.test(target.getAttribute('method'))) return;
    report('posting', true);
    setTimeout(() => report('posting', false));
  };
  // who comes back without a click goes on where they were: in a field, or in a frame of the page
  const isIdle = () => document.hasFocus() && document.activeElement === document.body;
  const goOn = () => { if (isIdle()) globalThis.lastPlace?.focus(); };
  const onFocusOut = ({ target }) => {
    globalThis.lastPlace = target;
    setTimeout(() => { if (isIdle()) lastPlace = null; });
  };
  const onBlur = () => {
    const frame = document.activeElement?.contentWindow; // one of another site can't say so by itself
    if (frame) globalThis.lastPlace = frame;
  };
  const onFocus = () => {
    if (frameElement) parent.lastPlace = window;
    goOn();
    setTimeout(() => {
      goOn(); // a frame can't follow another one at once
      if (document.hasFocus()) report('focused'); // in a busy page the user may have gone on
    });
  };
  const onPointerDown = ({ isTrusted }) => {
    globalThis.lastPlace = null;
    if (isTrusted) report('entered');
    if (isTrusted && parent === top && !document.hasFocus()) focus(); // a page may keep its buttons from taking it
  };
  const onKey = (event) => {
    const { key, code, keyCode, location, repeat, shiftKey, ctrlKey, metaKey, altKey } = event;
    if (!event.isTrusted || event.defaultPrevented || !(${isBrowserShortcut})(event)) return;
    if (!shiftKey && 'fgp'.includes(key.toLowerCase())) return; // the browser finds texts, and prints documents
    event.preventDefault();
    report('pressed', { key, code, keyCode, location, repeat, shiftKey, ctrlKey, metaKey, altKey });
  };
  const onStep = (event) => {
    const step = (${getHistoryStep})(event, navigator.platform);
    if (step === 0 || !event.isTrusted || event.defaultPrevented) return;
    event.preventDefault();
    report('stepped', step);
  };
  const listeners = [
    ['focusout', onFocusOut],
    ['blur', onBlur],
    ['focus', onFocus],
    ['pointerdown', onPointerDown, true],
    ['click', onClick, true],
    ['auxclick', onClick, true],
    ['submit', ({ target, submitter }) => keepBelow(target, submitter), true],
    ['formdata', onFormData, true],
    ['keydown', onKey],
    ['keydown', onStep],
    ['mouseup', onStep],
    ['wheel', (event) => event.ctrlKey && event.preventDefault(), { passive: false }],
    // the question of a page that wants to keep its visitor would take the place of the window's own
    ['beforeunload', (event) => event.stopImmediatePropagation(), true],
  ];
  const listen = () => { for (const listener of listeners) addEventListener(...listener); };
  listen();
  new MutationObserver(listen).observe(document, { childList: true }); // a page that writes itself anew drops all listeners
}`;
