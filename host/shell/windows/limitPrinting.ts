/**
 * Runs in every frame before the scripts of its page, which can't change what it has taken by then. While the question of the printer is open
 * the window gets no key and no click, so that a page may ask it only shortly after a click into it.
 */
export const limitPrinting = `{
  const { frameElement, parent, print } = window;
  const { apply } = Reflect;
  const { toLowerCase } = String.prototype;
  const { execCommand, hasFocus } = Document.prototype;
  const { get: isActive } = Object.getOwnPropertyDescriptor(UserActivation.prototype, 'isActive');
  const page = frameElement ? parent : window; // pages print what they put into a new frame
  // a click counts for all pages of its site; the focus tells which one it has met
  const isClicked = () => apply(isActive, page.navigator.userActivation, []) && apply(hasFocus, page.document, []);
  window.print = () => { if (isClicked()) print(); };
  Document.prototype.execCommand = function (name, ...rest) {
    const command = name + '';
    return (apply(toLowerCase, command, []) !== 'print' || isClicked()) && apply(execCommand, this, [command, ...rest]);
  };
}`;
