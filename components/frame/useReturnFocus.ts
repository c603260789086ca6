import { useEffect, useLayoutEffect, useRef } from 'react';
import type { AbstractEmitter } from '../../base/AbstractEmitter';
import type { Halvek } from '../../workbench/Halvek';

/**
 * Gives the focus back when something that took it has closed: to what had it at `openEvent`, unless another document is shown
 * meanwhile, which then gets it.
 */
export function useReturnFocus<Events extends Record<keyof Events, unknown[]>>(
  { editors }: Halvek,
  source: AbstractEmitter<Events>,
  openEvent: keyof Events,
  isOpen: boolean,
): void {
  const before = useRef<{ element: Element | null; documentUri: string | null }>(null);
  useEffect(() => {
    const subscription = source.on(openEvent, () => {
      // a second one that follows the first finds the focus in the first
      before.current ??= { element: document.activeElement, documentUri: editors.getViewData().focusedEditorDocumentUri };
    });
    return () => subscription.dispose();
  }, [source, openEvent, editors]);
  useLayoutEffect(() => {
    if (isOpen || !before.current) return;
    const { element, documentUri } = before.current;
    before.current = null;
    const isFree = document.activeElement === document.body;
    const isSameDocument = documentUri === editors.getViewData().focusedEditorDocumentUri;
    if (isFree && isSameDocument && element instanceof HTMLElement) element.focus({ preventScroll: true });
  }, [isOpen, editors]);
}
