import { type RefObject, useLayoutEffect } from 'react';
import type { EditorDocument } from '../../workbench/editors/EditorDocument';
import type { EditorMediator } from '../../workbench/editors/EditorMediator';

/** While a document is shown in the focused editor, `content` holds it and keys mean it, unless the user has gone on to something else. */
export function useDocumentFocus(
  editors: EditorMediator,
  content: RefObject<HTMLElement | null>,
  editorDocument: EditorDocument | null,
): void {
  useLayoutEffect(() => {
    if (!editorDocument) return;
    const element = content.current!;
    // what had the focus may have closed, or shows another document
    const { activeElement } = document;
    const otherEditor = activeElement?.closest('.editor');
    if (activeElement === document.body || (otherEditor && !otherEditor.contains(element))) focusDocument(element);
    return keepFocus(editors, element, editorDocument);
  }, [editors, content, editorDocument]);
}

/** Keys go to the text, the drawing or the form of the document, if it has one. */
export function focusDocument(content: HTMLElement): void {
  (content.querySelector<HTMLElement>(input) ?? content).focus({ preventScroll: true });
}

const textInput = '[role="textbox"]:not(.canvas *)'; // notes far below: what is typed would go there unseen
const textPlace = '[data-takes-text]:not(.canvas *)';
const input = [
  textInput,
  '.djs-container svg[tabindex]',
  '.excalidraw[tabindex]',
  '[data-dynamic-ui] :is(input, select, textarea, button)',
  '[data-entered]', // a web page or PDF file in which the user was
].join();

/** What was typed before the text of a document was there, and waits for it. */
const earlyTexts = new WeakMap<EditorDocument, string>();

/** Text and drawing may take a while to appear, and others may take their place. */
function keepFocus(editors: EditorMediator, content: HTMLElement, editorDocument: EditorDocument): () => void {
  // a field of a panel may be left with Enter, or go with what it showed: Tab leads from there to the next one, and no key means the drawing
  let lastPanel: Element | null = null;
  let timer: ReturnType<typeof setTimeout>;
  const takeFocus = () => {
    const { activeElement } = document;
    const text = content.querySelector<HTMLElement>(textInput);
    const earlyText = earlyTexts.get(editorDocument);
    if (earlyText && text) {
      insert(text, earlyText);
      earlyTexts.delete(editorDocument);
      if (activeElement !== content) (activeElement as HTMLElement).focus();
    } else if (activeElement === content || (activeElement === document.body && !lastPanel?.isConnected)) focusDocument(content);
  };
  const takeFocusSoon = () => {
    clearTimeout(timer);
    timer = setTimeout(takeFocus); // while the focus moves from one field to the next, nothing has it
  };
  const observer = new MutationObserver(takeFocusSoon);
  observer.observe(content, { childList: true, subtree: true });
  const subscription = editors.on('EVENT_EDITOR_AREA_FOCUS_UPDATED', takeFocusSoon); // somebody asks for it though it is shown
  const listening = new AbortController();
  const onFocusIn = ({ target }: FocusEvent) => {
    lastPanel = (target as Element).closest('.pane-area:not(.pane-area--left)');
  };
  const keepKey = (event: KeyboardEvent) => {
    if (event.target !== content || !content.querySelector(textPlace)) return;
    earlyTexts.set(editorDocument, type(earlyTexts.get(editorDocument) ?? '', event));
    takeFocusSoon();
  };
  addEventListener('focus', takeFocusSoon, listening); // the window has it in place of a web page that has gone on to another site
  addEventListener('focusin', onFocusIn, listening);
  content.addEventListener('keydown', keepKey, listening);
  takeFocusSoon();
  return () => {
    clearTimeout(timer);
    observer.disconnect();
    subscription.dispose();
    listening.abort();
  };
}

function type(text: string, { key, ctrlKey, metaKey, altKey }: KeyboardEvent): string {
  if (key === 'Enter') return `${text}\n`;
  if (key === 'Backspace') return text.slice(0, -1);
  return key.length !== 1 || ctrlKey || metaKey || altKey ? text : text + key;
}

/** As if it was pasted: editors of every kind take that. */
function insert(element: HTMLElement, text: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', text);
  element.focus({ preventScroll: true });
  element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}
