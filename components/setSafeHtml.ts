/** Keeps classes, ids, images and link targets; scripts, event handlers and `javascript:` links go in any case. */
const sanitizer = new Sanitizer({});

export const setSafeHtml = (element: Element, html: string): void => element.setHTML(html, { sanitizer });
