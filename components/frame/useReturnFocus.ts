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
  const before = useRef<{ element: HTMLOrSVGElement & Element; documentUri: string | null }>(null);
  useEffect(() => {
    const subscription = source.on(openEvent, () => {
      // a second one that follows the first finds the focus in the first
      const element = (document.activeElement ?? document.body) as HTMLElement;
      before.current ??= { element, documentUri: editors.getViewData().focusedEditorDocumentUri };
    });
    return () => subscription.dispose();
  }, [source, openEvent, editors]);
  useLayoutEffect(() => {
    if (isOpen || !before.current) return;
    const { element, documentUri } = before.current;
    before.current = null;
    const isFree = document.activeElement === document.body;
    const isSameDocument = documentUri === editors.getViewData().focusedEditorDocumentUri;
    if (!isFree || !isSameDocument) return;
    if (!element.isConnected && documentUri) return void editors.focusOrOpenEditorDocument(documentUri); // such as the name of an element
    element.focus({ preventScroll: true });
    return leaveForNextDocument(editors, element);
  }, [isOpen, editors]);
}

/** A chosen file is looked for on the disk before it is shown: it gets the focus all the same, unless the user goes on meanwhile. */
function leaveForNextDocument(editors: Halvek['editors'], element: HTMLOrSVGElement & Element): () => void {
  const listening = new AbortController();
  const stop = () => listening.abort();
  const subscription = editors.on('EVENT_EDITOR_AREA_FOCUS_UPDATED', (focused, previous) => {
    stop();
    // whoever deletes files goes on in their list, though the next tab is shown; a temporary tab takes the place of another
    const isChosen = focused?.isTemporary || !previous || editors.getEditorDocumentByUri(previous.uri) !== null;
    if (focused && isChosen && document.activeElement === element) element.blur();
  });
  listening.signal.addEventListener('abort', () => subscription.dispose());
  for (const event of ['keydown', 'pointerdown']) addEventListener(event, stop, { capture: true, signal: listening.signal });
  return stop;
}
