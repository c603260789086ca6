import type EventBus from 'diagram-js/lib/core/EventBus';

/** Tells of a label while it is being typed, since it can be saved already, and when the typing has ended in whatever way. */
export function followTyping(canvas: HTMLElement, eventBus: EventBus, onTyped: () => void, onEnded: () => void): void {
  const isInLabel = ({ target }: Event) => (target as HTMLElement).closest('.djs-direct-editing-parent') !== null;
  let isTyped = false;
  canvas.addEventListener('input', (event) => {
    if (!isInLabel(event)) return;
    isTyped = true;
    onTyped();
  });
  eventBus.on('directEditing.deactivate', () => {
    if (isTyped) onEnded();
    isTyped = false;
  });
  // the kit keeps all keys of the text to itself, but those with Ctrl or Cmd and the function keys are the workbench's
  const letPass = (event: KeyboardEvent) => {
    if (isInLabel(event) && (event.ctrlKey || event.metaKey || /^F\d/.test(event.key))) event.stopPropagation = () => {};
  };
  canvas.addEventListener('keydown', letPass, { capture: true });
}
