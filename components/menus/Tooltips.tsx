import { useEffect, useState } from 'react';
import { isInOpenMenu } from './openMenu';

interface Tooltip {
  text: string;
  rect: DOMRect;
}

/** Time over an element until its tooltip shows; while one is shown the next comes at once. */
const delay = 350;

/**
 * Shows the `title` of whatever lies under the pointer, sooner and better to read than the browser does. While a tooltip is shown its
 * element has no `title`, or there would be two.
 */
export function Tooltips() {
  const [tooltip, setTooltip] = useState<Tooltip | null>(null);
  useEffect(() => watchTitles(setTooltip), []);
  if (!tooltip) return null;
  const { text, rect } = tooltip;
  const isLow = rect.bottom > innerHeight - 60;
  const centre = rect.left + rect.width / 2;
  const side = centre < 160 ? 'start' : centre > innerWidth - 160 ? 'end' : 'middle';
  const left = { start: Math.max(rect.left, 4), middle: centre, end: Math.min(rect.right, innerWidth - 4) }[side];
  return (
    <div
      role="tooltip"
      className={`tooltip tooltip--${side}${isLow ? ' tooltip--above' : ''}`}
      style={{ left, top: isLow ? rect.top - 4 : rect.bottom + 4 }}
    >
      {text}
    </div>
  );
}

function watchTitles(show: (tooltip: Tooltip | null) => void): () => void {
  const listening = new AbortController();
  const { signal } = listening;
  let owner: Element | null = null;
  let giveBack: (() => void) | null = null;
  let timer = 0;

  const hide = () => {
    clearTimeout(timer);
    giveBack?.();
    giveBack = null;
    show(null);
  };
  const showNow = () => {
    const title = owner?.getAttribute('title');
    if (!owner?.isConnected || !title) return;
    if (document.querySelector('.dropdown-menu[data-open]') && !isInOpenMenu(owner)) return; // it would cover the menu
    giveBack = borrowTitle(owner, title);
    if (!isReadable(owner as HTMLElement, title)) show({ text: title, rect: owner.getBoundingClientRect() });
  };
  const onPointerOver = ({ target, pointerType }: PointerEvent) => {
    const next = pointerType === 'touch' ? null : (target as Element).closest('[title], [data-borrowed-title]');
    if (next === owner) return;
    const wasShown = giveBack !== null;
    hide();
    owner = next;
    if (owner && wasShown) showNow();
    else if (owner) timer = window.setTimeout(showNow, delay);
  };
  document.addEventListener('pointerover', onPointerOver, { signal, passive: true });
  for (const event of ['pointerdown', 'keydown', 'wheel', 'dragstart'])
    addEventListener(event, hide, { signal, capture: true, passive: true });
  const onPointerLeave = () => {
    hide();
    owner = null;
  };
  document.documentElement.addEventListener('pointerleave', onPointerLeave, { signal });
  return () => {
    listening.abort();
    hide();
  };
}

/** The element itself says it, and nothing in it is cut off. */
function isReadable(element: HTMLElement, text: string): boolean {
  // biome-ignore lint/performance/useDomNodeTextContent: a narrow window hides some labels
  const isShown = element.innerText?.includes(text);
  return isShown && [element, ...element.querySelectorAll('*')].every(({ scrollWidth, clientWidth }) => scrollWidth <= clientWidth);
}

/** Takes the title away, but keeps the name that it gives to buttons without a text; the returned function puts it back. */
function borrowTitle(element: Element, title: string): () => void {
  const needsName = !element.hasAttribute('aria-label') && element.textContent === '';
  if (needsName) element.setAttribute('aria-label', title);
  element.setAttribute('data-borrowed-title', '');
  element.removeAttribute('title');
  return () => {
    if (needsName) element.removeAttribute('aria-label');
    element.removeAttribute('data-borrowed-title');
    if (!element.hasAttribute('title')) element.setAttribute('title', title); // else it was drawn with a new one meanwhile
  };
}
