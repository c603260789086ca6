import type { Element } from 'bpmn-js/lib/model/Types';
import { getLabel, setLabel } from 'bpmn-js/lib/util/LabelUtil';
import type EventBus from 'diagram-js/lib/core/EventBus';
import type DirectEditing from 'diagram-js-direct-editing/lib/DirectEditing';

/**
 * Tells of a label while it is being typed, since it can be saved already, and when the typing has ended in whatever way. XML that is written
 * in between has what was typed, so that a crash doesn't cost it; the diagram gets it at the end, by one command.
 */
export function followTyping(canvas: HTMLElement, eventBus: EventBus, directEditing: DirectEditing, onChanged: () => void): void {
  const isInLabel = ({ target }: Event) => (target as HTMLElement).closest('.djs-direct-editing-parent') !== null;
  let element: Element | null = null;
  let isTyped = false;
  let label: string | undefined;
  eventBus.on('directEditing.activate', ({ active }: { active: { element: Element } }) => {
    element = active.element;
  });
  canvas.addEventListener('input', (event) => {
    if (!isInLabel(event)) return;
    isTyped = true;
    onChanged();
  });
  eventBus.on('saveXML.start', () => {
    if (!isTyped) return;
    label = getLabel(element!) || undefined;
    setLabel(element!, directEditing.getValue());
  });
  eventBus.on('saveXML.done', () => {
    if (isTyped) setLabel(element!, label!);
  });
  eventBus.on('directEditing.deactivate', () => {
    if (isTyped) onChanged();
    isTyped = false;
  });
  // the kit keeps all keys of the text to itself, but those with Ctrl or Cmd and the function keys are the workbench's
  const letPass = (event: KeyboardEvent) => {
    if (isInLabel(event) && (event.ctrlKey || event.metaKey || /^F\d/.test(event.key))) event.stopPropagation = () => {};
  };
  canvas.addEventListener('keydown', letPass, { capture: true });
}
