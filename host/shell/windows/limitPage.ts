/**
 * Runs in every frame before the scripts of its page, which can't change what it has taken by then. What would reach beyond the page waits for
 * its user: scripts move the focus only while the page has it, or they would take the keys from another document. And while the question of the
 * printer is open the window gets no key and no click, so that a page may ask it only shortly after a click into it.
 */
export const limitPage = `{
  const { apply } = Reflect;
  const { replace, toLowerCase } = String.prototype;
  const { matches } = Element.prototype;
  const { execCommand, hasFocus } = Document.prototype;
  const { get: isActive } = Object.getOwnPropertyDescriptor(UserActivation.prototype, 'isActive');
  const { get: getActiveElement } = Object.getOwnPropertyDescriptor(Document.prototype, 'activeElement');
  let page = window;
  while (page.frameElement) page = page.parent; // pages print what they put into a new frame, and write in it
  const isFocused = () => apply(hasFocus, page.document, []);
  const isClicked = () => isFocused() && apply(isActive, page.navigator.userActivation, []); // a click counts for all pages of its site
  const isUsed = () => {
    const element = apply(getActiveElement, page.document, []);
    return isFocused() || (element && !apply(matches, element, ['body, iframe'])); // the user has gone to another program, and comes back
  };

  const limit = (owner, name, isAllowed, replace = () => {}) => {
    const method = owner[name];
    owner[name] = function (...args) { return isAllowed() ? apply(method, this, args) : replace(this, method, args); };
  };
  limit(window, 'print', isClicked);
  limit(window, 'focus', isUsed);
  for (const { prototype } of [HTMLElement, SVGElement, MathMLElement]) limit(prototype, 'focus', isUsed);
  // what moves the focus beside its task does the rest
  const runWithoutFocus = (element, method, args) => {
    const { inert } = element;
    element.inert = true;
    try {
      return apply(method, element, args);
    } finally {
      element.inert = inert;
    }
  };
  for (const [{ prototype }, ...names] of [
    [HTMLElement, 'showPopover', 'togglePopover'],
    [HTMLDialogElement, 'show', 'showModal'],
    [HTMLFormElement, 'reportValidity', 'requestSubmit'],
    [HTMLInputElement, 'reportValidity', 'select'],
    [HTMLSelectElement, 'reportValidity'],
    [HTMLTextAreaElement, 'reportValidity', 'select'],
  ]) for (const name of names) limit(prototype, name, isUsed, runWithoutFocus);
  // in a frame the browser refuses cookies that are for the site's own pages only, also when a script of the site sets them
  const cookie = Object.getOwnPropertyDescriptor(Document.prototype, 'cookie');
  const setCookie = function (text) { apply(cookie.set, this, [apply(replace, text + '', [/; *samesite=(lax|strict)/i, ''])]); };
  if (page.parent === top) Object.defineProperty(Document.prototype, 'cookie', { ...cookie, set: setCookie });
  Document.prototype.execCommand = function (name, ...rest) {
    const command = name + '';
    return (apply(toLowerCase, command, []) !== 'print' || isClicked()) && apply(execCommand, this, [command, ...rest]);
  };
}`;
