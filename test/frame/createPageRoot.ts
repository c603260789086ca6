import { createRoot, type RootOptions } from 'react-dom/client';
import { onTestFinished } from 'vitest';

/** A place at the end of the page to draw into, until the test is over. */
export function createPageRoot(style = '', options?: RootOptions) {
  const element = document.body.appendChild(document.createElement('div'));
  element.style.cssText = style;
  const root = createRoot(element, options);
  const close = () => {
    root.unmount();
    element.remove();
  };
  onTestFinished(close);
  return { root, element, close };
}
